/*
 * Declares the state of tasks, achievements, online rewards and the income search as static
 * members of TaskStore, one copy for the whole program. This table mixes the login rules more than
 * a plain record store: task lists and search states start again, some records lose a single field
 * or list, and the rest stay. Several members depend on one another, so changing the rule of one
 * row can leave another member pointing at cleared data.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct Packet_S2C_ActivityDay;
struct Packet_S2C_ActivityInfo;
struct Packet_S2C_CityBuildTime;
struct Packet_S2C_DrawNewDayTaskReward;
struct Packet_S2C_DrawOnlineReward;
// The two members of this type are reset differently. If both hold kind 3 and form 2, a new login
// leaves s_curFindInfo with 0 and 0, but s_incomeFind with kind 0 and form still 2, so test kind
// before trusting form.
struct Packet_S2C_IncomeFind;
struct Packet_S2C_LoadAchievement;
struct Packet_S2C_LoadDayTask;
struct Packet_S2C_LoadNewDayTask;
struct Packet_S2C_LoadNewTask;
struct Packet_S2C_NewDayTaskNotice;
// Five members share this type. A new login zeroes ident in offlineReward, onlineReward,
// onceReward and loginReward and leaves their other fields stale; firstPayReward keeps its ident
// as well.
struct Packet_S2C_OnlineRewardIndex;
struct Packet_S2C_OnlineRewardStatus;
struct Packet_S2C_SelectTaskDoubleReward;
struct Packet_S2C_VitalityInfo;
struct Packet_S2C_VitalityRewardGet;
// taskInfos and taskInfoMap each store tasks by value, so an update must be made in both. The map
// key is a u16: 65537 would be stored as 1.
struct TaskInfo;
// vitalityOnDo borrows these records from vitalityInfo, so it is fresh and not freed. Clearing
// vitalityInfo.items requires emptying this map too, or its pointers would dangle.
struct VitalityItem;
}  // namespace Protocol

// clang-format off
#define TASK_MEMBERS(M) \
  M(daylyTaskRewardCostType,       {},   kept,  u8) \
  M(daylyTaskEtchedRewardCostType, {},   kept,  u8) \
  M(s_isFirstLoadTask,             true, kept,  u8) \
  M(daylyTaskRewardValue,          {},   kept,  i32) \
  M(daylyTaskEtchedRewardValue,    {},   kept,  i32) \
  M(dayTask,                       {},   kept,  Protocol::Packet_S2C_LoadDayTask) \
  M(s_LoadNewDayTask,              {},   kept,  Protocol::Packet_S2C_LoadNewDayTask) \
  M(s_DrawNewDayTaskReward,        {},   kept,  Protocol::Packet_S2C_DrawNewDayTaskReward) \
  M(s_NewDayTaskNotice,            {},   kept,  Protocol::Packet_S2C_NewDayTaskNotice) \
  M(s_SelectTaskDoubleReward,      {},   kept,  Protocol::Packet_S2C_SelectTaskDoubleReward) \
  M(targetTask,                    {},   kept,  Protocol::Packet_S2C_LoadNewTask) \
  M(buildTime,                     {},   kept,  Protocol::Packet_S2C_CityBuildTime) \
  M(taskInfos,                     {},   fresh, std::vector<Protocol::TaskInfo>) \
  M(taskInfoMap,                   {},   fresh, std::map<u16, Protocol::TaskInfo>) \
  M(s_bOnlineRewardStatus,         {},   kept,  u8) \
  M(vitalityInfo,                  {},   only(it.items.clear()), Protocol::Packet_S2C_VitalityInfo) \
  M(offlineReward,                 {},   only(it.ident = 0), Protocol::Packet_S2C_OnlineRewardIndex) \
  M(onlineReward,                  {},   only(it.ident = 0), Protocol::Packet_S2C_OnlineRewardIndex) \
  M(onceReward,                    {},   only(it.ident = 0), Protocol::Packet_S2C_OnlineRewardIndex) \
  M(loginReward,                   {},   only(it.ident = 0), Protocol::Packet_S2C_OnlineRewardIndex) \
  M(firstPayReward,                {},   kept,  Protocol::Packet_S2C_OnlineRewardIndex) \
  M(onlineRewardStatus,            {},   kept,  Protocol::Packet_S2C_OnlineRewardStatus) \
  M(s_drawOnlineReward,            {},   kept,  Protocol::Packet_S2C_DrawOnlineReward) \
  M(s_onlineRewardActivity,        {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_onlineRewardActivityInfo,    {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_vitalityrewardget,           {},   kept,  Protocol::Packet_S2C_VitalityRewardGet) \
  M(vitalityOnDo,                  {},   fresh, std::map<i32, Protocol::VitalityItem*>) /* points into vitalityInfo */ \
  M(achieveBool,                   1,    kept,  i32) \
  M(achievementInfo,               {},   kept,  Protocol::Packet_S2C_LoadAchievement) \
  M(s_curFindInfo,                 {},   only(it.kind = it.form = 0), Protocol::Packet_S2C_IncomeFind) \
  M(s_incomeFind,                  {},   only(it.kind = 0), Protocol::Packet_S2C_IncomeFind) \
  /* which answers of the income search have come */ \
  M(s_findInfoState,               {},   fresh, std::array<i32, 15>) \
  M(s_findInfoShowState,           {},   fresh, std::array<u8, 14>) /* which incomes can be had */
// clang-format on

// Main and daily tasks, achievements and rewards for being online.
struct TaskStore {
  // s_findInfoState has 15 slots and s_findInfoShowState only 14, so index 14 is valid in the
  // first and out of range in the second.
  TASK_MEMBERS(DECLARE_MEMBER)
};
