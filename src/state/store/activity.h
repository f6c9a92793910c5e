/*
 * Lists the state of the activity centre once, as rows of a macro table, so that declaring,
 * defining and resetting the members work from the same list. A row gives the name, the first
 * value, a mark for what a reset does to the member, and the type; the macro passed as M picks the
 * columns it needs. ActivityStore expands the rows to declare the members, and ALL_MEMBERS takes
 * in the same rows where the whole types are known. Open flags and the packets beside them can
 * carry different marks, so after a reset a flag may be back at zero while its packet still holds
 * old contents.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// Names alone are enough here: a static member may be declared with a type that is still
// incomplete, and only its definition needs the whole struct. That keeps the protocol headers out
// of files that merely include the store, but code that touches a packet's fields must include the
// header that defines it. The spelling has to match that header to the letter, however odd,
// because a changed name would quietly declare a different type.
struct Packet_S2C_ActivityConsumeOrderReward;
struct Packet_S2C_ActivityDailyRechargeInfo;
struct Packet_S2C_ActivityDailyRechargeNewInfo1;
// Many rows share this type, so a packet is told apart by the member it sits in.
// g_activityContunityPay is the one among them with a reset of its own: only(it.value = -1) writes
// that single field and leaves the rest of the packet as it was. The expression calls the member
// "it", so a macro that runs the third column has to bring that name into scope.
struct Packet_S2C_ActivityDay;
struct Packet_S2C_ActivityInfo;
struct Packet_S2C_ActivityRewardInfo;
struct Packet_S2C_ActivityRotaryDrawThird;
struct Packet_S2C_ActivityRotaryDrawThirdLoad;
struct Packet_S2C_ActivityStatusInfo;
struct Packet_S2C_CropsRewardGet;
struct Packet_S2C_CropsRewardStatus;
struct Packet_S2C_GetConsumeRewardReply;
struct Packet_S2C_LoadConsumeReward;
// Stored by value in a vector. Declaring the static member does not instantiate the vector's
// functions, so the incomplete element type matters only once code reads, fills or clears it.
struct haixianExchangInfo;
}  // namespace Protocol

// clang-format off
#define ACTIVITY_MEMBERS(M) \
  M(activityIsOpen,                   {},   fresh, u8) \
  M(activityClose,                    {},   kept,  u8) \
  M(upLevel,                          {},   fresh, u8) \
  M(advancement,                      {},   fresh, u8) \
  M(bubugaosheng,                     {},   fresh, u8) /* "step by step" is open */ \
  M(shilianta,                        {},   fresh, u8) /* the tower activity is open */ \
  M(loadreward,                       {},   fresh, u8) \
  M(g_costactivity,                   {},   kept,  u8) \
  M(g_costactivityExt,                {},   kept,  u8) \
  M(g_costActivityThenGive,           {},   kept,  u8) \
  M(g_vipLevelRecharge,               {},   kept,  u8) \
  M(g_cropActivityFlag,               {},   kept,  u8) \
  M(g_activityExchangeFlag,           {},   kept,  u8) \
  M(g_HardArmyDoubleReward,           {},   kept,  u8) \
  M(g_masterUpLvl,                    {},   kept,  u8) \
  M(g_activityContunityStatus,        {},   kept,  u8) \
  M(s_isDiscountActivity,             {},   kept,  u8) \
  M(s_isGetDiscountInfo,              {},   kept,  u8) \
  M(g_smeltingActivity,               {},   kept,  u8) \
  M(activityIsCanGet,                 true, kept,  u8) \
  M(isShowActivityInfo,               true, kept,  u8) \
  M(activityInfo,                     {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(activityRewardInfo,               {},   kept,  Protocol::Packet_S2C_ActivityRewardInfo) \
  M(activityStatusInfo,               {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(g_activityRotaryDrawThirdLoad,    {},   kept,  Protocol::Packet_S2C_ActivityRotaryDrawThirdLoad) \
  M(g_activityRotaryDrawThird,        {},   kept,  Protocol::Packet_S2C_ActivityRotaryDrawThird) \
  M(activityUpLevel,                  {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(activityadvancement,              {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(activitybubugaosheng,             {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(activityshilianta,                {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(activityloadreward,               {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activityCost,                   {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activityCostExt,                {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activityCostThenGive,           {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activityVipLevel,               {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activityCrop,                   {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activitySpinWin,                {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activityExchange,               {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activitySevenSpinWin,           {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activitySevenSpinWinInfo,       {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(g_activityNewSevenSpinWin,        {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activityNewSevenSpinWinInfo,    {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(g_activityVipLevelStatusInfo,     {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(activityUpLevelStatusInfo,        {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(activityAdvancementStatusInfo,    {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(activityBubugaoshengStatusInfo,   {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(activityShiliantaStatusInfo,      {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(activityLoadRewardStatusInfo,     {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(activityCropStatusInfo,           {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(g_activityMasterUpLvl,            {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activityMasterUpLvlInfo,        {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(s_activityMasterUpLvlInfo,        {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_activityRedEnvelopeInfo,        {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(g_activityRedEnvelope,            {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityMonthCardInfo,          {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(g_activityMonthCard,              {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityContunityPayInfo,       {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(g_activityContunityPay,           {},   only(it.value = -1), Protocol::Packet_S2C_ActivityDay) \
  M(s_activityContunityPayInfoNew,    {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(g_activityContunityPayNew,        {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityOrderConsumeInfo,       {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(g_activityOrderConsume,           {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activityOrderConsumeStatusInfo, {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(g_activityConsumeOrderReward,     {},   kept,  Protocol::Packet_S2C_ActivityConsumeOrderReward) \
  M(g_activityDailyRechargeInfo,      {},   kept,  Protocol::Packet_S2C_ActivityDailyRechargeInfo) \
  M(s_activityDailyRechargeNewInfo1,  {},   kept,  Protocol::Packet_S2C_ActivityDailyRechargeNewInfo1) \
  M(g_cropsReardStatus,               {},   kept,  Protocol::Packet_S2C_CropsRewardStatus) \
  M(g_cropsRewardGet,                 {},   kept,  Protocol::Packet_S2C_CropsRewardGet) \
  M(g_activityLoadConsumeReward,      {},   kept,  Protocol::Packet_S2C_LoadConsumeReward) \
  M(g_getConsumeRewardReply,          {},   kept,  Protocol::Packet_S2C_GetConsumeRewardReply) \
  M(s_activityDiscount,               {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activitySmelting,               {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_map_activity,                   {},   kept,  std::map<i32, std::string>) \
  M(activityLable,                    {},   kept,  std::map<i32, std::vector<std::string>>) \
  M(g_cropsRewardInfo,                {},   kept,  std::map<i32, std::vector<std::map<std::string, i32>>>) \
  M(g_cropsRewardInfoQueue,           {},   kept,  std::vector<i32>) \
  M(s_haixianExchangeInfo,            {},   kept,  std::vector<Protocol::haixianExchangInfo>) /* seafood exchange */ \
  /* by goods: running, percent */ \
  M(s_activityIdAndDiscount,          {},   kept,  std::map<i32, std::pair<bool, i32>>) \
  /* by goods: running, percent */ \
  M(s_acitivityFestivalAdd,           {},   kept,  std::map<i32, std::pair<bool, i32>>)
// clang-format on

// Schedules and contents of the activity centre.
struct ActivityStore {
  // The type stands last in a row because the preprocessor splits arguments at commas and does not
  // treat angle brackets as a group. The row of s_activityIdAndDiscount, with its map of pairs,
  // reaches M as six arguments, the last three being pieces of one type, so M has to be variadic
  // and put them together again. Nothing stands between the rows, so M must also bring its own
  // semicolon. Notes among the rows need the block form: a line comment would run on across the
  // joined lines and swallow the rows after it.
  ACTIVITY_MEMBERS(DECLARE_MEMBER)
};
