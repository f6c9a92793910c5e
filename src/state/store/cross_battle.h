/*
 * Declares the state of the battle between countries across servers, expanded from
 * CROSS_BATTLE_MEMBERS into one struct. Flags and counters come first, then single packets, then
 * the containers that hold the skills, the fight reports and the grid of map cells. The grid is
 * one flat array, so code that reads or writes it must compute the same index. Some rows concern
 * the city battle rather than this one, such as s_isAutoCityBattle, so a change here can reach
 * both.
 */
#pragma once

#include "state/store/rows.h"

// A global type, since the cs_battleMoveCDTimes row names it without Protocol. It is distinct from
// CityBattleCDtimes, which serves the city defence table.
struct CSBattleCDTimes;

namespace Protocol {
// Element of s_csMapCells, whose 1152 entries are 8 maps of 12 by 12 cells. Map 2, row 3, column 4
// is 288 + 36 + 4 = 328, and the last cell, map 7, row 11, column 11, is 1008 + 132 + 11 = 1151.
// All three numbers count from 0; a column of 12 would silently land in the next row.
struct Cell;
struct Packet_S2C_CrossServerBattleAttendResponse;
struct Packet_S2C_CrossServerBattleBurnNotice;
// The packet that ends a streak has its own member, s_csTerminateContinuousBeat. Storing that one
// leaves s_csContinuousBeat as it was.
struct Packet_S2C_CrossServerBattleContinuousBeat;
struct Packet_S2C_CrossServerBattleFieldBegin;
// A packet held singly in s_csBattleFieldCell, not an element of the grid, which is made of Cell.
struct Packet_S2C_CrossServerBattleFieldCell;
// Serves both s_csFightNotice, one notice, and s_csMyBattlesReport, a list. The list is kept, so
// it grows with each notice added until some code removes entries.
struct Packet_S2C_CrossServerBattleFightNotice;
struct Packet_S2C_CrossServerBattleFinalReward;
struct Packet_S2C_CrossServerBattleMoveResponse;
// The choice of skills to buy is s_selectBuySkill, a fixed array of 5 with valid indexes 0 to 4.
// cs_curSkills is a vector<bool> that starts empty, so check its size before indexing it.
struct Packet_S2C_CrossServerBattlePurchaseSkillResponse;
struct Packet_S2C_CrossServerBattleRankResponse;
struct Packet_S2C_CrossServerBattleReward;
struct Packet_S2C_CrossServerBattleSkillReward;
// Held in taskRewardResponse, which has neither the s_ nor the cs_ prefix of its neighbours.
struct Packet_S2C_CrossServerBattleTakeTaskRewardResponse;
struct Packet_S2C_CrossServerBattleTasks;
struct Packet_S2C_CrossServerBattleTerminateContinuousBeat;
struct Packet_S2C_CrossServerBattleUpdateCity;
struct Packet_S2C_CrossServerBattleUpdatePlayerResponse;
struct Packet_S2C_CrossServerBattleUseSkillResponse;
}  // namespace Protocol

// clang-format off
#define CROSS_BATTLE_MEMBERS(M) \
  M(s_isInCSBattle,                  {},   kept,  u8) \
  M(s_isLeave,                       {},   kept,  u8) \
  M(s_isCSDraft,                     {},   kept,  u8) \
  M(s_isChangeMap,                   {},   kept,  u8) \
  M(s_isInfoTaskComplete,            {},   kept,  u8) \
  M(s_csIsCityChangeMaster,          {},   kept,  u8) \
  M(s_csIsSelfAttackCityCamp,        {},   kept,  u8) \
  M(s_csChatTip,                     {},   kept,  u8) \
  M(s_isStartCityBattleHangUp,       {},   fresh, u8) \
  M(s_isAutoStartCityBattleHangUp,   {},   kept,  u8) \
  M(s_isAutoCityBattle,              {},   kept,  u8) \
  M(s_isAutoEnterCityBattle,         {},   kept,  u8) \
  M(s_cityBattleFightNeedCoolDown5S, {},   kept,  u8) \
  M(s_isStartCSBattleHangUp,         {},   fresh, u8) \
  M(s_isNeedChangeMap,               {},   kept,  u8) \
  M(s_csInspireRet,                  true, kept,  u8) \
  M(s_csCurInfoTaskAniCountryId,     {},   kept,  i32) \
  M(s_csSelfCountryCredit,           {},   kept,  i32) \
  M(s_csResult,                      {},   kept,  i32) \
  M(s_selectWay,                     {},   kept,  i32) \
  M(s_selectReward,                  {},   kept,  i32) \
  M(s_csMsgContent,                  {},   kept,  std::string) \
  M(s_csAttendResponse,              {},   kept,  Protocol::Packet_S2C_CrossServerBattleAttendResponse) \
  M(s_csFieldBegin,                  {},   kept,  Protocol::Packet_S2C_CrossServerBattleFieldBegin) \
  M(s_csRankResponse,                {},   kept,  Protocol::Packet_S2C_CrossServerBattleRankResponse) \
  M(s_csBattleFieldCell,             {},   kept,  Protocol::Packet_S2C_CrossServerBattleFieldCell) \
  M(s_csUpdatePlayerResponse,        {},   kept,  Protocol::Packet_S2C_CrossServerBattleUpdatePlayerResponse) \
  M(cs_battleMoveResponse,           {},   kept,  Protocol::Packet_S2C_CrossServerBattleMoveResponse) \
  M(s_csBattleReward,                {},   kept,  Protocol::Packet_S2C_CrossServerBattleReward) \
  M(s_csUpdateCity,                  {},   kept,  Protocol::Packet_S2C_CrossServerBattleUpdateCity) \
  M(s_csTask,                        {},   kept,  Protocol::Packet_S2C_CrossServerBattleTasks) \
  M(taskRewardResponse,              {},   kept,  Protocol::Packet_S2C_CrossServerBattleTakeTaskRewardResponse) \
  M(s_csPurchaseSkillResponse,       {},   kept,  Protocol::Packet_S2C_CrossServerBattlePurchaseSkillResponse) \
  M(s_csUseSkillResponse,            {},   kept,  Protocol::Packet_S2C_CrossServerBattleUseSkillResponse) \
  M(s_csFightNotice,                 {},   kept,  Protocol::Packet_S2C_CrossServerBattleFightNotice) \
  M(s_csBurnNotice,                  {},   kept,  Protocol::Packet_S2C_CrossServerBattleBurnNotice) \
  M(s_csContinuousBeat,              {},   kept,  Protocol::Packet_S2C_CrossServerBattleContinuousBeat) \
  M(s_csTerminateContinuousBeat,     {},   kept,  Protocol::Packet_S2C_CrossServerBattleTerminateContinuousBeat) \
  M(s_csSkillReward,                 {},   kept,  Protocol::Packet_S2C_CrossServerBattleSkillReward) \
  M(s_csFinalReward,                 {},   kept,  Protocol::Packet_S2C_CrossServerBattleFinalReward) \
  M(s_csCityLifeNumMap,              {},   kept,  std::map<i32, i32>) \
  M(cs_curSkills,                    {},   kept,  std::vector<bool>) \
  M(s_csMapIdAndBelongToCountryId,   {},   kept,  std::map<i32, i32>) \
  M(s_csMyBattlesReport,             {},   kept,  std::list<Protocol::Packet_S2C_CrossServerBattleFightNotice>) \
  M(cs_battleMoveCDTimes,            {},   kept,  CSBattleCDTimes) \
  /* map * 144 + row * 12 + column */ \
  M(s_csMapCells,                    {},   kept,  std::array<Protocol::Cell, 1152>) \
  M(s_selectBuySkill,                {},   kept,  std::array<bool, 5>)
// clang-format on

// The battle of the countries across servers.
struct CrossBattleStore {
  // Only s_isStartCityBattleHangUp and s_isStartCSBattleHangUp are fresh; the flags with Auto in
  // their names are kept, so a setting can outlive the run it started. s_csInspireRet starts as
  // true, stored as 1, and so reads as true before anything has been written to it. The index note
  // inside the table has to remain a block comment: after a // the joined lines would swallow the
  // remaining rows.
  CROSS_BATTLE_MEMBERS(DECLARE_MEMBER)
};
