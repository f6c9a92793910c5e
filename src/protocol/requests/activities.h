#pragma once

// Requests about timed activities, recharge rewards and the passport.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_LoadPlayerActivityInfo, 399, struct Packet_S2C_LoadPlayerActivityInfo);

struct Packet_C2S_DrawActivityReward
    : Request<Packet_C2S_DrawActivityReward, 400, struct Packet_S2C_DrawActivityReward> {
  u32 offerId{};
  void wire(auto& io) { io(offerId); }
};

struct Packet_C2S_BackActivityDrawEventReward
    : Request<Packet_C2S_BackActivityDrawEventReward, 401, struct Packet_S2C_BackActivityDrawEventReward> {
  u32 ident{};
  void wire(auto& io) { io(ident); }
};

struct Packet_C2S_BackActivityDrawDaysReward
    : Request<Packet_C2S_BackActivityDrawDaysReward, 402, struct Packet_S2C_BackActivityDrawDaysReward> {
  u32 days{};
  void wire(auto& io) { io(days); }
};

BARE_QUICK(Packet_C2S_BackActivityInfo, 403);
BARE_QUICK(Packet_C2S_LoadFestivalInfo, 599);
BARE(Packet_C2S_DrawFestivalGift, 600, struct Packet_S2C_DrawFestivalGift);

struct Packet_C2S_ActivityRotaryDrawThirdCfg : Quick<Packet_C2S_ActivityRotaryDrawThirdCfg, 710> {
  std::array<u32, 10> slotChoices{};
  void wire(auto& io) { io(slotChoices); }
};

struct Packet_C2S_ActivityInstanceInfo : Quick<Packet_C2S_ActivityInstanceInfo, 712> {
  u32 activityType{};
  void wire(auto& io) { io(activityType); }
};

BARE(Packet_C2S_ActivityDrawReward, 713, struct Packet_S2C_ActivityDrawReward);
BARE_QUICK(Packet_C2S_ActivityPayReward, 714);

struct Packet_C2S_ActivityPayRewardReceive : Request<Packet_C2S_ActivityPayRewardReceive, 715> {
  u32 tierAmount{};
  void wire(auto& io) { io(tierAmount); }
};

struct Packet_C2S_ActivityRotaryDrawLoad : Quick<Packet_C2S_ActivityRotaryDrawLoad, 716> {
  u32 activityId{};
  void wire(auto& io) { io(activityId); }
};

// Shares its id with the rotary draw; only a real server can confirm that it does.
struct Packet_C2S_ActivityMasterLvTargetReward : Request<Packet_C2S_ActivityMasterLvTargetReward, 717> {
  u32 targetIndex{};
  void wire(auto& io) { io(targetIndex); }
};

// Shares its id with the reward for a talent level.
struct Packet_C2S_ActivityRotaryDraw
    : Request<Packet_C2S_ActivityRotaryDraw, 717, struct Packet_S2C_ActivityRotaryDraw> {
  u32 activityId{};
  void wire(auto& io) { io(activityId); }
};

struct Packet_C2S_ActivityRotaryDrawTimes : Request<Packet_C2S_ActivityRotaryDrawTimes, 718> {
  u32 activityId{};
  u32 count{};
  void wire(auto& io) { io(activityId, count); }
};

BARE(Packet_C2S_activity_rotary_draw_info, 719, struct Packet_S2C_ActivityRotaryDrawThird);

struct Packet_C2S_ActivityDailyRewardDraw
    : Request<Packet_C2S_ActivityDailyRewardDraw, 720, struct Packet_S2C_ActivityPayRewardAppStoreInfo> {
  u32 factor{};
  void wire(auto& io) { io(factor); }
};

struct Packet_C2S_ActivityRotaryOpenChest : Request<Packet_C2S_ActivityRotaryOpenChest, 721> {
  u32 activityId{};
  u32 chestIndex{};
  u32 chestKind{};
  void wire(auto& io) { io(activityId, chestIndex, chestKind); }
};

struct Packet_C2S_ActivityInfo : Quick<Packet_C2S_ActivityInfo, 722> {
  u32 activityId{};
  void wire(auto& io) { io(activityId); }
};

struct Packet_C2S_ActivityLvTargetReward : Request<Packet_C2S_ActivityLvTargetReward, 723> {
  u32 targetIndex{};
  void wire(auto& io) { io(targetIndex); }
};

struct Packet_C2S_ActivityPrestigeTargetReward : Request<Packet_C2S_ActivityPrestigeTargetReward, 724> {
  u32 targetIndex{};
  void wire(auto& io) { io(targetIndex); }
};

struct Packet_C2S_ActivityLvRankReward : Request<Packet_C2S_ActivityLvRankReward, 725> {
  u32 rank{};
  void wire(auto& io) { io(rank); }
};

struct Packet_C2S_ActivityTowerRankReward : Request<Packet_C2S_ActivityTowerRankReward, 727> {
  u32 rank{};
  void wire(auto& io) { io(rank); }
};

struct Packet_C2S_ActivityLoginDayReward : Request<Packet_C2S_ActivityLoginDayReward, 728> {
  u32 day{};
  void wire(auto& io) { io(day); }
};

BARE_QUICK(Packet_C2S_PayActivityLoad, 829);

struct Packet_C2S_PayActivityDrawReward : Request<Packet_C2S_PayActivityDrawReward, 830> {
  u32 tierAmount{};
  void wire(auto& io) { io(tierAmount); }
};

struct Packet_C2S_GetConsumeReward : Request<Packet_C2S_GetConsumeReward, 831> {
  u8 activityType{};
  u32 threshold{};
  void wire(auto& io) { io(activityType, threshold); }
};

struct Packet_C2S_GetVipGiftReward : Request<Packet_C2S_GetVipGiftReward, 832> {
  u8 targetIndex{};
  void wire(auto& io) { io(targetIndex); }
};

BARE_QUICK(Packet_C2S_LOAD_ACTIVITY_SHAKE_INFO, 833);
BARE(Packet_C2S_ACTIVITY_SHAKE, 834);

struct Packet_C2S_BuyInvestment : Request<Packet_C2S_BuyInvestment, 837, struct Packet_S2C_BuyInvestment> {
  u8 activityId{};
  u8 planId{};
  void wire(auto& io) { io(activityId, planId); }
};

struct Packet_C2S_Investment_Info : Quick<Packet_C2S_Investment_Info, 838, struct Packet_S2C_InvestmentInfo> {
  u8 activityId{};
  void wire(auto& io) { io(activityId); }
};

struct Packet_C2S_SeaFestExchangeGift
    : Request<Packet_C2S_SeaFestExchangeGift, 839, struct Packet_S2C_SeaFestExchangeGift> {
  u8 rowNumber{};
  std::vector<u32> storageIds;
  void wire(auto& io) { io(rowNumber, list8(storageIds)); }
};

struct Packet_C2S_SmeltDrawReward : Request<Packet_C2S_SmeltDrawReward, 840> {
  u32 threshold{};
  void wire(auto& io) { io(threshold); }
};

BARE_QUICK(Packet_C2S_LOAD_EPIPHANY_INFO, 841, struct Packet_S2C_LoadEpiphanyInfo);

struct Packet_C2S_GetEpiphanyReward : Request<Packet_C2S_GetEpiphanyReward, 842> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

BARE(Packet_C2S_GetRechargeReward, 843, struct Packet_S2C_GetRechargeReward);

struct Packet_C2S_GetSevenDaysLoginReward
    : Request<Packet_C2S_GetSevenDaysLoginReward, 844, struct Packet_S2C_GetSevenDaysLoginReward> {
  u32 recordId{};
  void wire(auto& io) { io(recordId); }
};

BARE_QUICK(Packet_C2S_LoadActivitySignInfo, 845, struct Packet_S2C_LoadActivitySignInfo);

struct Packet_C2S_ActivitySignIn : Request<Packet_C2S_ActivitySignIn, 846, struct Packet_S2C_ActivitySignIn> {
  u8 kind{};
  void wire(auto& io) { io(kind); }
};

struct Packet_C2S_ActivityConsumeOrderReward : Request<Packet_C2S_ActivityConsumeOrderReward, 847> {
  u32 threshold{};
  void wire(auto& io) { io(threshold); }
};

struct Packet_C2S_ActivityDailyRechargeInfo : Quick<Packet_C2S_ActivityDailyRechargeInfo, 848> {
  u8 variant{};
  void wire(auto& io) { io(variant); }
};

BARE_QUICK(Packet_C2S_FestivalActivityLoad, 849, struct Packet_S2C_FestivalActivityLoad);

struct Packet_C2S_FestivalActivityDrawReward
    : Request<Packet_C2S_FestivalActivityDrawReward, 850, struct Packet_S2C_FestivalActivityDrawReward> {
  u32 targetValue{};
  void wire(auto& io) { io(targetValue); }
};

struct Packet_C2S_ActivityDailyRechargeDrawReward
    : Request<Packet_C2S_ActivityDailyRechargeDrawReward, 851, struct Packet_S2C_ActivityDailyRechargeRewardDraw> {
  i32 boxKey{};
  void wire(auto& io) { io(boxKey); }
};

struct Packet_C2S_ActivityDailyRechargeDrawRewardChoose
    : Request<Packet_C2S_ActivityDailyRechargeDrawRewardChoose, 853,
              struct Packet_S2C_ActivityDailyRechargeRewardDrawChoose> {
  i32 choice{};
  void wire(auto& io) { io(choice); }
};

BARE(Packet_C2S_ActivityDailyRechargeDrawRewardSup, 854, struct Packet_S2C_ActivityDailyRechargeRewardDrawSup);

struct Packet_C2S_ActivityDailyRechargeDrawRewardNew
    : Request<Packet_C2S_ActivityDailyRechargeDrawRewardNew, 855, struct Packet_S2C_ActivityDailyRechargeNewInfo> {
  i32 boxKey{};
  void wire(auto& io) { io(boxKey); }
};

BARE_QUICK(Packet_C2S_ActivityDailyNewLoginInfo, 858);
BARE_QUICK(Packet_C2S_ActivityDailyEightMatrixDiagramInfo, 859, struct Packet_S2C_EightMatrixDiagramInfo);
BARE(Packet_C2S_ActivityDailyEightMatrixDiagramDrww, 860, struct Packet_S2C_EightMatrixDiagramDraw);

struct Packet_C2S_PassportBuyLevel : Request<Packet_C2S_PassportBuyLevel, 1959, struct Packet_S2C_PassportAddexp> {
  u32 levels{};
  void wire(auto& io) { io(levels); }
};

struct Packet_C2S_PassportRefreshDailyTask : Request<Packet_C2S_PassportRefreshDailyTask, 1960> {
  u32 taskId{};
  void wire(auto& io) { io(taskId); }
};

struct Packet_C2S_PassportRefreshWeekTask : Request<Packet_C2S_PassportRefreshWeekTask, 1961> {
  u32 taskId{};
  void wire(auto& io) { io(taskId); }
};

struct Packet_C2S_PassportGetTaskReward
    : Request<Packet_C2S_PassportGetTaskReward, 1962, struct Packet_S2C_PassportGetTaskReward> {
  u8 list{};
  u32 taskId{};
  void wire(auto& io) { io(list, taskId); }
};

BARE(Packet_C2S_PassportGetLevelReward, 1963, struct Packet_S2C_PassportGetLevelReward);
BARE_QUICK(Packet_C2S_PassportInfo, 1964, struct Packet_S2C_PassportInfo);

struct Packet_C2S_PassportUpgradeByItem : Request<Packet_C2S_PassportUpgradeByItem, 1965> {
  u32 uid{};
  void wire(auto& io) { io(uid); }
};

struct Packet_C2S_PassportUseSecretorder
    : Request<Packet_C2S_PassportUseSecretorder, 1966, struct Packet_S2C_PassportUseSecretorder> {
  u32 taskId{};
  u32 list{};
  void wire(auto& io) { io(taskId, list); }
};

BARE_QUICK(Packet_C2S_Bless_Infos, 1979, struct Packet_S2C_Bless_Infos);
BARE(Packet_C2S_Bless_Week_Award, 1981, struct Packet_S2C_Bless_Week_Award);
BARE(Packet_C2S_Bless_Lvl_Award, 1982, struct Packet_S2C_Bless_Lvl_Award);
BARE_QUICK(Packet_C2S_WishInfo, 2130);

struct Packet_C2S_WishType : Request<Packet_C2S_WishType, 2131, struct Packet_S2C_WishInfo> {
  u32 wishKind{};
  u32 rewardIndex{};
  void wire(auto& io) { io(wishKind, rewardIndex); }
};

BARE(Packet_C2S_WishRequestHelp, 2132, struct Packet_S2C_WishInfo);

struct Packet_C2S_WishHelp : Request<Packet_C2S_WishHelp, 2133, struct Packet_S2C_WishHelp> {
  u64 playerId{};
  Str<30> name;
  void wire(auto& io) { io(playerId, name); }
};

}  // namespace Protocol
