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

// The running festival.
struct Packet_S2C_LoadFestivalInfo : Answer<Packet_S2C_LoadFestivalInfo, 2797> {
  Str<99> festivalName;
  Str<99> festivalText;
  u32 points{};
  u32 giftsLeft{};
  u32 secondsLeft{};
  std::vector<double> bonuses;  // one factor for each kind of bonus
  Stamp receivedAt;
  void wire(auto& io) { io(festivalName, festivalText, points, giftsLeft, secondsLeft, list16(bonuses), receivedAt); }
};

// The festival's gift was drawn.
struct Packet_S2C_DrawFestivalGift : Answer<Packet_S2C_DrawFestivalGift, 2798> {
  u8 result{};
  u8 giftType{};
  u32 value{};
  void wire(auto& io) { io(result, giftType, value); }
};

// A festival began or ended.
struct Packet_S2C_FestivalStat : Answer<Packet_S2C_FestivalStat, 2799> {
  u8 flag{};
  Str<99> festivalName;
  void wire(auto& io) { io(flag, festivalName); }
};

// The festival activity's dates and banner.
struct Packet_S2C_FestivalActivityState : Answer<Packet_S2C_FestivalActivityState, 3067> {
  u32 startTime{};
  u32 endTime{};
  u8 state{};  // the store holds 0 and 1 swapped
  Str<30> activityName;
  Str<99> imageName;  // the store holds two frame names in its place
  void wire(auto& io) { io(startTime, endTime, state, activityName, imageName); }
};

// The festival activity's content.
struct Packet_S2C_FestivalActivityLoad : Answer<Packet_S2C_FestivalActivityLoad, 3068> {
  u32 reached{};
  u32 target{};
  Str<1024> text;
  void wire(auto& io) { io(reached, target, text); }
};

// Its reward was asked for.
struct Packet_S2C_FestivalActivityDrawReward : Answer<Packet_S2C_FestivalActivityDrawReward, 3069> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// The seven-day login.
struct Packet_S2C_SevenDaysLoginRewardInfo : Answer<Packet_S2C_SevenDaysLoginRewardInfo, 3072> {
  std::vector<SevenDaysLoginReward> rewards;
  void wire(auto& io) { io(list16(rewards)); }
};

// A day's login reward was drawn.
struct Packet_S2C_GetSevenDaysLoginReward : Answer<Packet_S2C_GetSevenDaysLoginReward, 3073> {
  u32 day{};
  void wire(auto& io) { io(day); }
};

// The sign-in activity.
struct Packet_S2C_LoadActivitySignInfo : Answer<Packet_S2C_LoadActivitySignInfo, 3074> {
  u32 year{};
  u32 month{};  // 1 to 12
  u32 today{};
  u32 signedDays{};  // bit i for day i + 1
  u32 spare{};
  u32 lastSignedDay{};  // not counting those made up
  void wire(auto& io) { io(year, month, today, signedDays, spare, lastSignedDay); }
};

// The player signed in.
struct Packet_S2C_ActivitySignIn : Answer<Packet_S2C_ActivitySignIn, 3075> {
  u8 kind{};  // 0 for today, 1 for missed days
  u32 signedDays{};
  void wire(auto& io) { io(kind, signedDays); }
};

// A reward for spent orders was drawn.
struct Packet_S2C_ActivityConsumeOrderReward : Answer<Packet_S2C_ActivityConsumeOrderReward, 3076> {
  u32 threshold{};
  u32 status{};
  void wire(auto& io) { io(threshold, status); }
};

// The daily recharge (activity 54).
struct Packet_S2C_ActivityDailyRechargeInfo : Answer<Packet_S2C_ActivityDailyRechargeInfo, 3077> {
  u32 rechargeGold{};  // recharged today
  i32 value{};         // the schedule's open marker
  void wire(auto& io) { io(rechargeGold, value); }
};

// A daily recharge reward was drawn.
struct Packet_S2C_ActivityDailyRechargeRewardDraw : Answer<Packet_S2C_ActivityDailyRechargeRewardDraw, 3078> {
  u32 valueA{};
  u32 value{};
  void wire(auto& io) { io(valueA, value); }
};

// A super skill was exchanged.
struct Packet_S2C_ExChangeSuperSkillRewad : Answer<Packet_S2C_ExChangeSuperSkillRewad, 3079> {
  u32 valueA{};
  u32 valueB{};
  void wire(auto& io) { io(valueA, valueB); }
};

// The limits of the sea-festival goods.
struct Packet_S2C_ActivitySeaFestLimitNum : Answer<Packet_S2C_ActivitySeaFestLimitNum, 3080> {
  std::vector<SeaFestLimitInfo> limits;
  void wire(auto& io) { io(list16(limits)); }
};

// A daily recharge reward was chosen.
struct Packet_S2C_ActivityDailyRechargeRewardDrawChoose
    : Answer<Packet_S2C_ActivityDailyRechargeRewardDrawChoose, 3081> {
  u32 valueA{};
  u32 choice{};
  void wire(auto& io) { io(valueA, choice); }
};

// The super reward of the daily recharge was drawn.
struct Packet_S2C_ActivityDailyRechargeRewardDrawSup : Answer<Packet_S2C_ActivityDailyRechargeRewardDrawSup, 3082> {
  u32 valueA{};
  u32 choice{};
  void wire(auto& io) { io(valueA, choice); }
};

// The choices of the new daily recharge.
struct Packet_S2C_ActivityDailyRechargeNewInfo1 : Answer<Packet_S2C_ActivityDailyRechargeNewInfo1, 3083> {
  u32 rechargeGold{};
  u32 value{};
  u32 choice{};
  void wire(auto& io) { io(rechargeGold, value, choice); }
};

// The new daily recharge (activity 73).
struct Packet_S2C_ActivityDailyRechargeNewInfo : Answer<Packet_S2C_ActivityDailyRechargeNewInfo, 3084> {
  u32 rechargeGold{};  // recharged today
  i32 value{};         // the schedule's open marker
  u32 valueC{};
  void wire(auto& io) { io(rechargeGold, value, valueC); }
};

// A tier's doubled first recharge was used.
struct Packet_S2C_ActivityDailyNewFirstPay : Answer<Packet_S2C_ActivityDailyNewFirstPay, 3085> {
  u32 tier{};
  u32 valueB{};
  void wire(auto& io) { io(tier, valueB); }
};

// All tiers whose doubled first recharge is used.
struct Packet_S2C_ActivityDailyNewFirstPayInfo : Answer<Packet_S2C_ActivityDailyNewFirstPayInfo, 3086> {
  std::vector<u32> tiers;
  void wire(auto& io) { io(list32(tiers)); }
};

struct Packet_S2C_GetRechargeReward : Answer<Packet_S2C_GetRechargeReward, 3071> {};

}  // namespace Protocol
