/*
 * Generates PayActivityStore, the state of activities around paying, signing in, investing and
 * festivals, from one row list. An activity is typically spread over several members: a state
 * byte, a general packet, a detail packet and the result of drawing a reward. Two general packet
 * types are reused by many activities, so the member name, not the type, tells which activity a
 * value belongs to. Where a row uses only(...), the expression names exactly the fields it
 * changes, and other fields of that packet are not mentioned.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct Packet_S2C_ActivityChest;
struct Packet_S2C_ActivityDailyNewFirstPay;
struct Packet_S2C_ActivityDailyNewFirstPayInfo;
struct Packet_S2C_ActivityDailyRechargeNewInfo;
struct Packet_S2C_ActivityDailyRechargeRewardDraw;
struct Packet_S2C_ActivityDailyRechargeRewardDrawChoose;
struct Packet_S2C_ActivityDailyRechargeRewardDrawSup;
// Shared by sixteen rows, each with its own object, so a handler must pick the member that belongs
// to its activity; the compiler cannot catch a mix-up because the types are equal. Thirteen of the
// rows are kept. The other three have their own step: camActivity and s_firstPay set value to 0,
// and s_supperFirstPay sets type to 0 and then value to 0. Turning one of those rows into kept
// would drop that step.
struct Packet_S2C_ActivityDay;
struct Packet_S2C_ActivityDrawReward;
// Thirteen rows use this type for activity details, often paired with an ActivityDay member of the
// same stem: s_investment goes with s_investmentInfo, s_demoteExt with s_demoteInfoExt. Not every
// one has such a partner; s_SevenStarChestActivityInfo stands without one. All thirteen are kept,
// even where the partner row has a step of its own, as with s_supperFirstPay.
struct Packet_S2C_ActivityInfo;
struct Packet_S2C_ActivityInsPass;
// chargeRewardLoadByOne holds this packet, and payRewardByOne holds the separate receive packet,
// so taking a reward does not by itself update the loaded one.
struct Packet_S2C_ActivityPayReward;
// Backs s_NewLoginInfo. The similar s_NewLoginActivityInfo is a Packet_S2C_ActivityInfo, so the
// two cannot be assigned to each other.
struct Packet_S2C_ActivityPayRewardAppStoreInfo;
struct Packet_S2C_ActivityPayRewardReceive;
struct Packet_S2C_ActivitySeaFestLimitNum;
struct Packet_S2C_ActivityShake;
struct Packet_S2C_ActivitySignIn;
// The daily recharge spreads over three packet types: this one for its status, ActivityDay in
// g_activityEveryDayRechargeInfo and ActivityInfo in the Detail member. Its state byte
// g_everyDayRechargeState is fresh although the three packets are kept.
struct Packet_S2C_ActivityStatusInfo;
// Stored twice, in s_buyInvestment and s_buySilverIInvestment, so the results of the two
// investments stay apart.
struct Packet_S2C_BuyInvestment;
struct Packet_S2C_DrawFestivalGift;
struct Packet_S2C_ExChangeSuperSkillRewad;
// The step in the giftPay row chains its assignments from right to left: amounts[10], amounts[1],
// amounts[0] and result all end as 0. It needs amounts to have at least 11 elements, because index
// 10 is written. Entries 2 to 9 are not touched by it, so code reading them cannot take a zero
// result as a sign that the whole array is zero.
struct Packet_S2C_ExternalAccountGiftPay;
struct Packet_S2C_FestivalActivityLoad;
// The step for festivalActivityState writes state only; festivalActivityInfo is a separate, kept
// packet and is not changed along with it.
struct Packet_S2C_FestivalActivityState;
// The step here sets flag to 1, while the other only(...) steps in this list write 0. Replacing it
// with a zeroed packet would therefore leave a different flag.
struct Packet_S2C_FestivalStat;
struct Packet_S2C_GetEpiphanyReward;
struct Packet_S2C_GetSevenDaysLoginReward;
// Held once for silver investments and once for the others. The matching state bytes,
// s_silverInvestmentState and s_investmentState, are both fresh, while these packets are kept.
struct Packet_S2C_InvestmentInfo;
struct Packet_S2C_LoadActivityShakeInfo;
// Sign-in keeps the loaded packet, the sign-in result and three plain i32 members apart, so a
// handler that changes one must update the others itself where they should agree.
struct Packet_S2C_LoadActivitySignInfo;
struct Packet_S2C_LoadEpiphanyInfo;
struct Packet_S2C_LoadFestivalInfo;
struct Packet_S2C_MonthCardDrawReward;
struct Packet_S2C_MonthCardInfo;
struct Packet_S2C_OnlineRewardOK;
struct Packet_S2C_PayActivityDrawReward;
struct Packet_S2C_PayActivityLoad;
struct Packet_S2C_SevenDaysLoginRewardInfo;
struct Packet_S2C_ShakeFailed;
}  // namespace Protocol

// clang-format off
#define PAY_ACTIVITY_MEMBERS(M) \
  M(pay_activityState,                {},   fresh, u8) \
  M(pay_activityStateByOne,           {},   kept,  u8) \
  M(spinWinState,                     {},   fresh, u8) \
  M(g_sevenSpinWinState,              {},   fresh, u8) \
  M(g_sevenSpinWinExchangeState,      {},   fresh, u8) \
  M(g_sevenSpinWinHaveShowExplain,    {},   fresh, u8) \
  M(g_newSevenSpinWinState,           {},   kept,  u8) \
  M(g_newSevenSpinWinState1,          {},   kept,  u8) \
  M(g_signInActivityState,            {},   fresh, u8) \
  M(g_everyDayRechargeState,          {},   fresh, u8) \
  M(g_NewLoginActivityState,          {},   fresh, u8) \
  M(g_activitySignInNeedLvl,          {},   kept,  i32) \
  M(g_activitySignInNeedGold,         {},   kept,  i32) \
  M(g_activitySignInSginDay,          {},   kept,  i32) \
  M(s_firstBuy,                       -1,   kept,  i32) \
  M(s_SevenStarChestActivityInfo,     {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(g_loadActivitySignInfo,           {},   kept,  Protocol::Packet_S2C_LoadActivitySignInfo) \
  M(g_activitySignIn,                 {},   kept,  Protocol::Packet_S2C_ActivitySignIn) \
  M(g_sevenDaysLoginRewardInfo,       {},   kept,  Protocol::Packet_S2C_SevenDaysLoginRewardInfo) \
  M(g_getSevenDaysLoginReward,        {},   kept,  Protocol::Packet_S2C_GetSevenDaysLoginReward) \
  M(g_activityEveryDayRechargeInfo,   {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(g_activityEveryDayRechargeStatusInfo, {},   kept,  Protocol::Packet_S2C_ActivityStatusInfo) \
  M(g_activityEveryDayRechargeInfoDetail, {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_NewLoginActivityInfo,           {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(g_signInActivityRewardInfo,       {},   kept,  std::map<std::string, std::vector<std::vector<i32>>>) \
  M(s_RiderState,                     {},   fresh, u8) \
  M(s_isInRiderDialog,                {},   kept,  u8) \
  M(s_isAutoRider,                    {},   kept,  u8) \
  M(s_showOpenRiderReward,            {},   kept,  u8) \
  M(s_investmentState,                {},   fresh, u8) \
  M(s_everyStepState,                 {},   fresh, u8) \
  M(s_newEveryStepState,              {},   kept,  u8) \
  M(s_cityShapeActivityState,         {},   kept,  u8) \
  M(s_silverInvestmentState,          {},   fresh, u8) \
  M(s_demoteState,                    {},   kept,  u8) \
  M(s_demoteStateExt,                 {},   kept,  u8) \
  M(s_epiphqnyState,                  {},   kept,  u8) \
  M(s_autoRiderTimes,                 {},   kept,  i32) \
  M(clientPurpleNum,                  {},   kept,  i32) \
  M(clientOrangeNum,                  {},   kept,  i32) \
  M(s_demoteNeedPayNum,               {},   kept,  i32) \
  M(s_demoteNeedCostNum,              {},   kept,  i32) \
  M(chargeRewardLoad,                 {},   kept,  Protocol::Packet_S2C_PayActivityLoad) \
  M(payDrawReward,                    {},   kept,  Protocol::Packet_S2C_PayActivityDrawReward) \
  M(activeShakeReward,                {},   kept,  Protocol::Packet_S2C_ActivityShake) \
  M(activityShakeInfo,                {},   kept,  Protocol::Packet_S2C_LoadActivityShakeInfo) \
  M(activeShakeFailed,                {},   kept,  Protocol::Packet_S2C_ShakeFailed) \
  M(s_silverInvestInfoStatus,         {},   kept,  Protocol::Packet_S2C_InvestmentInfo) \
  M(s_buySilverIInvestment,           {},   kept,  Protocol::Packet_S2C_BuyInvestment) \
  M(s_investInfoStatus,               {},   kept,  Protocol::Packet_S2C_InvestmentInfo) \
  M(s_buyInvestment,                  {},   kept,  Protocol::Packet_S2C_BuyInvestment) \
  M(s_activityDrawReward,             {},   kept,  Protocol::Packet_S2C_ActivityDrawReward) \
  M(chargeRewardLoadByOne,            {},   kept,  Protocol::Packet_S2C_ActivityPayReward) \
  M(payRewardByOne,                   {},   kept,  Protocol::Packet_S2C_ActivityPayRewardReceive) \
  M(festivalStat,                     {},   only(it.flag = 1), Protocol::Packet_S2C_FestivalStat) \
  M(loadFestivalInfo,                 {},   kept,  Protocol::Packet_S2C_LoadFestivalInfo) \
  M(drawFestivalGift,                 {},   kept,  Protocol::Packet_S2C_DrawFestivalGift) \
  M(camActivity,                      {},   only(it.value = 0), Protocol::Packet_S2C_ActivityDay) \
  M(skillBookCamActivity,             {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(activityChest,                    {},   kept,  Protocol::Packet_S2C_ActivityChest) \
  M(pariteBusiness,                   {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_announcement,                   {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_announcementInfo,               {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_firstPay,                       {},   only(it.value = 0), Protocol::Packet_S2C_ActivityDay) \
  M(s_supperFirstPay,                 {},   only(it.value = it.type = 0), Protocol::Packet_S2C_ActivityDay) \
  M(s_supperFirstPayInfo,             {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_investment,                     {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_investmentInfo,                 {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_everyStep,                      {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_everyStepInfo,                  {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_newEveryStep,                   {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_newEveryStepInfo,               {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_cityShapeActivity,              {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_cityShapeActivityInfo,          {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(rewardByOne,                      {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(activity_cam_info,                {},   kept,  Protocol::Packet_S2C_ActivityInsPass) \
  M(festivalActivityState,            {},   only(it.state = 0), Protocol::Packet_S2C_FestivalActivityState) \
  M(festivalActivityInfo,             {},   kept,  Protocol::Packet_S2C_FestivalActivityLoad) \
  M(s_onlineRewardOK,                 {},   kept,  Protocol::Packet_S2C_OnlineRewardOK) \
  M(s_silverInvestment,               {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_silverInvestmentInfo,           {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_NewLoginInfo,                   {},   kept,  Protocol::Packet_S2C_ActivityPayRewardAppStoreInfo) \
  M(s_activityDailyRechargeRewardDraw, {},   kept,  Protocol::Packet_S2C_ActivityDailyRechargeRewardDraw) \
  M(s_exchangeSuperSkillReward,       {},   kept,  Protocol::Packet_S2C_ExChangeSuperSkillRewad) \
  M(s_activitySeaFestLimitNum,        {},   kept,  Protocol::Packet_S2C_ActivitySeaFestLimitNum) \
  M(s_activityDailyChoose,            {},   kept,  Protocol::Packet_S2C_ActivityDailyRechargeRewardDrawChoose) \
  M(s_activityDailySup,               {},   kept,  Protocol::Packet_S2C_ActivityDailyRechargeRewardDrawSup) \
  M(s_activityDailyRechargeNew,       {},   kept,  Protocol::Packet_S2C_ActivityDailyRechargeNewInfo) \
  M(s_activityNewFirstPayInfo,        {},   kept,  Protocol::Packet_S2C_ActivityDailyNewFirstPayInfo) \
  M(s_activityNewFirstPay,            {},   kept,  Protocol::Packet_S2C_ActivityDailyNewFirstPay) \
  M(s_demote,                         {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_demoteInfo,                     {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_demoteExt,                      {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_demoteInfoExt,                  {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_epiphqny,                       {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_epiphqnyInfo,                   {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_loadEpiphanyInfo,               {},   kept,  Protocol::Packet_S2C_LoadEpiphanyInfo) \
  M(s_getEpiphanyReward,              {},   kept,  Protocol::Packet_S2C_GetEpiphanyReward) \
  M(s_demoteHeroInfo,                 {},   kept,  std::map<i32, i32>) \
  M(s_totalGenerals,                  {},   kept,  std::vector<i32>) \
  M(giftPay,                          {},   only(it.result = it.amounts[0] = it.amounts[1] = it.amounts[10] = 0), \
    Protocol::Packet_S2C_ExternalAccountGiftPay) \
  M(s_monthCardInfo,                  {},   kept,  Protocol::Packet_S2C_MonthCardInfo) \
  M(s_monthCardDrawReward,            {},   kept,  Protocol::Packet_S2C_MonthCardDrawReward)
// clang-format on

// Activities that reward paying, signing in and investing.
struct PayActivityStore {
  // s_firstBuy starts at -1, which leaves 0 and 1 free to be told apart from the starting value.
  // In g_signInActivityRewardInfo a string key leads to a list of number lists: with a key
  // present, [key][2][0] is the first number of the third list, and both sizes must be checked
  // first. Using [] with a missing key adds an empty entry.
  PAY_ACTIVITY_MEMBERS(DECLARE_MEMBER)
};
