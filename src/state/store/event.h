#pragma once

#include "state/store/rows.h"

struct NineYearInfos;

namespace Protocol {
struct BorrowArrowAwards;
struct BorrowAwardTime;
struct Packet_S2C_ActivityBroadCast;
struct Packet_S2C_ActivityDay;
struct Packet_S2C_ActivityInfo;
struct Packet_S2C_ActivityNewLoginDayInfo;
struct Packet_S2C_BackActivityDaysInfo;
struct Packet_S2C_BackActivityDrawDaysReward;
struct Packet_S2C_BackActivityDrawEventReward;
struct Packet_S2C_BackActivityEventInfo;
struct Packet_S2C_Bless_Infos;
struct Packet_S2C_Bless_Lvl_Award;
struct Packet_S2C_Bless_Week_Award;
struct Packet_S2C_Borrow_Arrows_Back;
struct Packet_S2C_Borrow_Arrows_Buy_Times;
struct Packet_S2C_Borrow_Arrows_Calcul;
struct Packet_S2C_Borrow_Arrows_ExchangeInfo;
struct Packet_S2C_Borrow_Arrows_Exchange_Award;
struct Packet_S2C_Borrow_Arrows_Infos;
struct Packet_S2C_Borrow_Arrows_Rank;
struct Packet_S2C_Borrow_Arrows_Sail;
struct Packet_S2C_BuyVipRewardGift;
struct Packet_S2C_CrossBattle_AddPellet;
struct Packet_S2C_CrossBattle_UseItem;
struct Packet_S2C_DailyinfoReturn;
struct Packet_S2C_DrawSevenReward;
struct Packet_S2C_DrawSevenTaskInfo;
struct Packet_S2C_DrawSevenTaskNumInfo;
struct Packet_S2C_DrawSevenTaskNumReward;
struct Packet_S2C_EightMatrixDiagramDraw;
struct Packet_S2C_EightMatrixDiagramInfo;
struct Packet_S2C_FirstPassStrategy;
struct Packet_S2C_GetNpcReward;
struct Packet_S2C_LoadPlayerActivityInfo;
struct Packet_S2C_LowestPowerStrategy;
struct Packet_S2C_NpcRewardInfo;
struct Packet_S2C_PassportAddexp;
struct Packet_S2C_PassportDaylyTaskInfo;
struct Packet_S2C_PassportGetLevelReward;
struct Packet_S2C_PassportGetTaskReward;
struct Packet_S2C_PassportInfo;
struct Packet_S2C_PassportRecharge;
struct Packet_S2C_PassportUpgradeByItem;
struct Packet_S2C_PassportUseSecretorder;
struct Packet_S2C_PassportWeekTaskInfo;
struct Packet_S2C_RedPointTip;
struct Packet_S2C_RepeatedPveBattleRes;
struct Packet_S2C_SeaFestExchangeGift;
struct Packet_S2C_WishHelp;
struct Packet_S2C_WishRequestHelp;
}  // namespace Protocol

// clang-format off
#define EVENT_MEMBERS(M) \
  M(build_id,                         {},   kept,  i32) /* a building id */ \
  M(ActInfo,                          {},   kept,  Protocol::Packet_S2C_LoadPlayerActivityInfo) \
  M(s_backActivityDrawEventReward,    {},   kept,  Protocol::Packet_S2C_BackActivityDrawEventReward) \
  M(s_backActivityDrawDaysReward,     {},   kept,  Protocol::Packet_S2C_BackActivityDrawDaysReward) \
  M(s_backActivityEventInfo,          {},   kept,  Protocol::Packet_S2C_BackActivityEventInfo) \
  M(s_backActivityDaysInfo,           {},   kept,  Protocol::Packet_S2C_BackActivityDaysInfo) \
  M(s_ActivityNewLoginDaysInfo,       {},   kept,  Protocol::Packet_S2C_ActivityNewLoginDayInfo) \
  M(s_ActivityNewEightMatrixDiagramInfo, {},   kept,  Protocol::Packet_S2C_EightMatrixDiagramInfo) \
  M(s_ActivityNewEightMatrixDiagramDraw, {},   kept,  Protocol::Packet_S2C_EightMatrixDiagramDraw) \
  M(s_passportAddExp,                 {},   kept,  Protocol::Packet_S2C_PassportAddexp) \
  M(s_passportDaylyTaskInfo,          {},   kept,  Protocol::Packet_S2C_PassportDaylyTaskInfo) \
  M(s_passportWeekTaskInfo,           {},   kept,  Protocol::Packet_S2C_PassportWeekTaskInfo) \
  M(s_passportGetTaskReward,          {},   kept,  Protocol::Packet_S2C_PassportGetTaskReward) \
  M(s_passportGetLevelReward,         {},   kept,  Protocol::Packet_S2C_PassportGetLevelReward) \
  M(s_passportRecharge,               {},   kept,  Protocol::Packet_S2C_PassportRecharge) \
  M(s_passportInfo,                   {},   kept,  Protocol::Packet_S2C_PassportInfo) \
  M(s_passportUpgradeByItem,          {},   kept,  Protocol::Packet_S2C_PassportUpgradeByItem) \
  M(s_passportUseSecretorder,         {},   kept,  Protocol::Packet_S2C_PassportUseSecretorder) \
  M(s_buyVipRewardGift,               {},   kept,  Protocol::Packet_S2C_BuyVipRewardGift) \
  M(s_activityOtherBroadCastInfo,     {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_activityOtherBroadCast,         {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityBroadCast,              {},   kept,  Protocol::Packet_S2C_ActivityBroadCast) \
  M(s_drawSevenReward,                {},   kept,  Protocol::Packet_S2C_DrawSevenReward) \
  M(s_drawSevenTaskInfo,              {},   only(it.endTime = 0), Protocol::Packet_S2C_DrawSevenTaskInfo) \
  M(s_drawSevenTaskNumReward,         {},   kept,  Protocol::Packet_S2C_DrawSevenTaskNumReward) \
  M(s_drawSevenTaskNumInfo,           {},   kept,  Protocol::Packet_S2C_DrawSevenTaskNumInfo) \
  M(s_dailyinfoReturn,                {},   kept,  Protocol::Packet_S2C_DailyinfoReturn) \
  M(s_lowestPowerStrategy,            {},   kept,  Protocol::Packet_S2C_LowestPowerStrategy) \
  M(s_npcRewardInfo,                  {},   kept,  Protocol::Packet_S2C_NpcRewardInfo) \
  M(s_getNpcReward,                   {},   kept,  Protocol::Packet_S2C_GetNpcReward) \
  M(s_repeatedPveBattle,              {},   kept,  Protocol::Packet_S2C_RepeatedPveBattleRes) \
  M(s_firstPassStrategy,              {},   kept,  Protocol::Packet_S2C_FirstPassStrategy) \
  M(s_activityLowestPowerInfo,        {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_activityLowestPower,            {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_redpointtips,                   {},   kept,  std::map<i32, Protocol::Packet_S2C_RedPointTip>) \
  M(s_activityCountriesJudegeBattleInfo, {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityMoreDayLoginRewardInfo, {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_activityMoreDayLoginRewardDay,  {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityDiscountShop,           {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityDiscountShopInfo,       {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_useSuperGeneral,                {},   kept,  Protocol::Packet_S2C_CrossBattle_UseItem) \
  M(s_AddPelletNum,                   {},   kept,  Protocol::Packet_S2C_CrossBattle_AddPellet) \
  M(s_borrowArrowsInfos,              {},   kept,  Protocol::Packet_S2C_Borrow_Arrows_Infos) \
  M(s_borrosArrowsCalcul,             {},   kept,  Protocol::Packet_S2C_Borrow_Arrows_Calcul) \
  M(s_borrowsArrowsSail,              {},   kept,  Protocol::Packet_S2C_Borrow_Arrows_Sail) \
  M(s_borrowsArrowsBack,              {},   kept,  Protocol::Packet_S2C_Borrow_Arrows_Back) \
  M(s_borrowsArrowsBuyTimes,          {},   kept,  Protocol::Packet_S2C_Borrow_Arrows_Buy_Times) \
  M(s_borrowsArrowsExchangeInfos,     {},   kept,  Protocol::Packet_S2C_Borrow_Arrows_ExchangeInfo) \
  M(s_borrowsArrowsExchangeAward,     {},   kept,  Protocol::Packet_S2C_Borrow_Arrows_Exchange_Award) \
  M(s_borrowsArrowsRank,              {},   kept,  Protocol::Packet_S2C_Borrow_Arrows_Rank) \
  M(s_activityBorrowArrows,           {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityBorrowArrowsInfo,       {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_activityNineYear,               {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityNineYearInfo,           {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_activityPatFace,                {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityPatFaceInfo,            {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_activityEightMatrix,            {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityEightMatrixInfo,        {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_activityServiceMM,              {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityPassport,               {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityPassportInfo,           {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_activityJINNANG,                {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activityJINNANGInfo,            {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(s_activityTotal,                  {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_BlessInfos,                     {},   kept,  Protocol::Packet_S2C_Bless_Infos) \
  M(s_BlessWeekAward,                 {},   kept,  Protocol::Packet_S2C_Bless_Week_Award) \
  M(s_BlessLvlAward,                  {},   kept,  Protocol::Packet_S2C_Bless_Lvl_Award) \
  M(s_WishRequestHelp,                {},   kept,  Protocol::Packet_S2C_WishRequestHelp) \
  M(s_WishHelp,                       {},   kept,  Protocol::Packet_S2C_WishHelp) \
  /* by day */ \
  M(s_activityMoreDayLoginRewardConfigInfo, {},   kept,  std::map<i32, std::vector<activityMoreLoginRewardBase>>) \
  M(s_activityDiscountShopItems,      {},   kept,  std::vector<DiscountShopItem>) \
  M(g_borrowArrowAwards,              {},   kept,  std::vector<Protocol::BorrowArrowAwards>) \
  M(g_SailRecord,                     {},   kept,  std::vector<Protocol::BorrowAwardTime>) \
  M(g_SailRecordStr,                  {},   kept,  std::vector<std::string>) \
  M(nineYearInfo,                     {},   kept,  NineYearInfos) \
  M(s_seaFestExchangeGift,            {},   kept,  Protocol::Packet_S2C_SeaFestExchangeGift) \
  M(s_travelActivityInfo,             {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  /* by page, 1 to 6 */ \
  M(s_borrowArrowsStoreMap,           {},   fresh, std::map<i32, std::vector<LoadBorrowArrowsStoreItem>>)
// clang-format on

// The season pass, borrowing arrows, blessings and other event pages.
struct EventStore {
  struct DiscountShopItem;
  struct LoadBorrowArrowsStoreItem;
  struct activityMoreLoginRewardBase;
  EVENT_MEMBERS(DECLARE_MEMBER)
};
