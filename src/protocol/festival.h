#pragma once

// Festivals, the seven-day login, sign-in and the daily recharge activities.

#include "protocol/wire.h"

namespace Protocol {

// One day of the seven-day login.
struct SevenDaysLoginReward {
  u32 day{};
  u8 drawn{};
  void wire(auto& io) { io(day, drawn); }
};

// The limit of a sea-festival good.
struct SeaFestLimitInfo {
  u32 ident{};
  u32 limit{};
  void wire(auto& io) { io(ident, limit); }
};

// 2797: The running festival.
struct Packet_S2C_LoadFestivalInfo : Answer<Packet_S2C_LoadFestivalInfo> {
  Str<99> festivalName;
  Str<99> festivalText;
  u32 points{};
  u32 giftsLeft{};
  u32 secondsLeft{};
  std::vector<double> bonuses;  // one factor for each kind of bonus
  Stamp receivedAt;
  void wire(auto& io) { io(festivalName, festivalText, points, giftsLeft, secondsLeft, list16(bonuses), receivedAt); }
};

// 2798: The festival's gift was drawn.
struct Packet_S2C_DrawFestivalGift : Answer<Packet_S2C_DrawFestivalGift> {
  u8 result{};
  u8 giftType{};
  u32 value{};
  void wire(auto& io) { io(result, giftType, value); }
};

// 2799: A festival began or ended.
struct Packet_S2C_FestivalStat : Answer<Packet_S2C_FestivalStat> {
  u8 flag{};
  Str<99> festivalName;
  void wire(auto& io) { io(flag, festivalName); }
};

// 3067: The festival activity's dates and banner.
struct Packet_S2C_FestivalActivityState : Answer<Packet_S2C_FestivalActivityState> {
  u32 startTime{};
  u32 endTime{};
  u8 state{};  // the store holds 0 and 1 swapped
  Str<30> activityName;
  Str<99> imageName;  // the store holds two frame names in its place
  void wire(auto& io) { io(startTime, endTime, state, activityName, imageName); }
};

// 3068: The festival activity's content.
struct Packet_S2C_FestivalActivityLoad : Answer<Packet_S2C_FestivalActivityLoad> {
  u32 reached{};
  u32 target{};
  Str<1024> text;
  void wire(auto& io) { io(reached, target, text); }
};

// 3069: Its reward was asked for.
struct Packet_S2C_FestivalActivityDrawReward : Answer<Packet_S2C_FestivalActivityDrawReward> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3072: The seven-day login.
struct Packet_S2C_SevenDaysLoginRewardInfo : Answer<Packet_S2C_SevenDaysLoginRewardInfo> {
  std::vector<SevenDaysLoginReward> rewards;
  void wire(auto& io) { io(list16(rewards)); }
};

// 3073: A day's login reward was drawn.
struct Packet_S2C_GetSevenDaysLoginReward : Answer<Packet_S2C_GetSevenDaysLoginReward> {
  u32 day{};
  void wire(auto& io) { io(day); }
};

// 3074: The sign-in activity.
struct Packet_S2C_LoadActivitySignInfo : Answer<Packet_S2C_LoadActivitySignInfo> {
  u32 year{};
  u32 month{};  // 1 to 12
  u32 today{};
  u32 signedDays{};  // bit i for day i + 1
  u32 spare{};
  u32 lastSignedDay{};  // not counting those made up
  void wire(auto& io) { io(year, month, today, signedDays, spare, lastSignedDay); }
};

// 3075: The player signed in.
struct Packet_S2C_ActivitySignIn : Answer<Packet_S2C_ActivitySignIn> {
  u8 kind{};  // 0 for today, 1 for missed days
  u32 signedDays{};
  void wire(auto& io) { io(kind, signedDays); }
};

// 3076: A reward for spent orders was drawn.
struct Packet_S2C_ActivityConsumeOrderReward : Answer<Packet_S2C_ActivityConsumeOrderReward> {
  u32 threshold{};
  u32 status{};
  void wire(auto& io) { io(threshold, status); }
};

// 3077: The daily recharge (activity 54).
struct Packet_S2C_ActivityDailyRechargeInfo : Answer<Packet_S2C_ActivityDailyRechargeInfo> {
  u32 rechargeGold{};  // recharged today
  i32 value{};         // the schedule's open marker
  void wire(auto& io) { io(rechargeGold, value); }
};

// 3078: A daily recharge reward was drawn.
struct Packet_S2C_ActivityDailyRechargeRewardDraw : Answer<Packet_S2C_ActivityDailyRechargeRewardDraw> {
  u32 valueA{};
  u32 value{};
  void wire(auto& io) { io(valueA, value); }
};

// 3079: A super skill was exchanged.
struct Packet_S2C_ExChangeSuperSkillRewad : Answer<Packet_S2C_ExChangeSuperSkillRewad> {
  u32 valueA{};
  u32 valueB{};
  void wire(auto& io) { io(valueA, valueB); }
};

// 3080: The limits of the sea-festival goods.
struct Packet_S2C_ActivitySeaFestLimitNum : Answer<Packet_S2C_ActivitySeaFestLimitNum> {
  std::vector<SeaFestLimitInfo> limits;
  void wire(auto& io) { io(list16(limits)); }
};

// 3081: A daily recharge reward was chosen.
struct Packet_S2C_ActivityDailyRechargeRewardDrawChoose : Answer<Packet_S2C_ActivityDailyRechargeRewardDrawChoose> {
  u32 valueA{};
  u32 choice{};
  void wire(auto& io) { io(valueA, choice); }
};

// 3082: The super reward of the daily recharge was drawn.
struct Packet_S2C_ActivityDailyRechargeRewardDrawSup : Answer<Packet_S2C_ActivityDailyRechargeRewardDrawSup> {
  u32 valueA{};
  u32 choice{};
  void wire(auto& io) { io(valueA, choice); }
};

// 3083: The choices of the new daily recharge.
struct Packet_S2C_ActivityDailyRechargeNewInfo1 : Answer<Packet_S2C_ActivityDailyRechargeNewInfo1> {
  u32 rechargeGold{};
  u32 value{};
  u32 choice{};
  void wire(auto& io) { io(rechargeGold, value, choice); }
};

// 3084: The new daily recharge (activity 73).
struct Packet_S2C_ActivityDailyRechargeNewInfo : Answer<Packet_S2C_ActivityDailyRechargeNewInfo> {
  u32 rechargeGold{};  // recharged today
  i32 value{};         // the schedule's open marker
  u32 valueC{};
  void wire(auto& io) { io(rechargeGold, value, valueC); }
};

// 3085: A tier's doubled first recharge was used. Only a real server can confirm that the tier comes first.
struct Packet_S2C_ActivityDailyNewFirstPay : Answer<Packet_S2C_ActivityDailyNewFirstPay> {
  u32 tier{};
  u32 valueB{};
  void wire(auto& io) { io(tier, valueB); }
};

// 3086: All tiers whose doubled first recharge is used.
struct Packet_S2C_ActivityDailyNewFirstPayInfo : Answer<Packet_S2C_ActivityDailyNewFirstPayInfo> {
  std::vector<u32> tiers;
  void wire(auto& io) { io(list32(tiers)); }
};

}  // namespace Protocol
