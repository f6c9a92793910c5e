#pragma once

// Rewards for recharging and spending, the shake lottery, investments, rebuilding, smelting and epiphany.

#include "protocol/general.h"
#include "protocol/wire.h"

namespace Protocol {

// A step of the recharge reward.
struct PayActivityTier {
  u32 tierValue{};
  u8 state{};
  Str<100> rewardText;
  void wire(auto& io) { io(tierValue, state, rewardText); }
};

// A step of the spending reward.
struct ConsumeRewardTier {
  u32 goldenCoins{};  // gold to spend for it
  u8 getState{};
  void wire(auto& io) { io(goldenCoins, getState); }
};

// An entry of the epiphany activity.
struct EpiphanyEntry {
  u32 ident{};
  u8 state{};
  void wire(auto& io) { io(ident, state); }
};

// What the three boxes of the shake lottery show.
struct ShakeResult {
  struct Prize {
    u16 type{};
    u32 value{};  // an id or an amount
    void wire(auto& io) { io(type, value); }
  };
  std::array<Prize, 2> prizes{};
  u16 multiple{};
  void wire(auto& io) { io(prizes, multiple); }
};

// Whether the recharge reward runs.
struct Packet_S2C_PayActivityState : Answer<Packet_S2C_PayActivityState, 3047> {
  u8 closed{};
  void wire(auto& io) { io(closed); }
};

// The recharge reward.
struct Packet_S2C_PayActivityLoad : Answer<Packet_S2C_PayActivityLoad, 3048> {
  u32 totalGold{};  // recharged during the activity
  u32 startTime{};
  u32 endTime{};
  u32 resetFlag{};
  u16 count{};  // as announced, which may be more than the tiers held
  std::vector<PayActivityTier> tiers;
  void wire(auto& io) { io(totalGold, startTime, endTime, resetFlag, count, items(tiers, count, 20)); }
};

// A recharge reward was drawn.
struct Packet_S2C_PayActivityDrawReward : Answer<Packet_S2C_PayActivityDrawReward, 3049> {
  u32 value{};
  u8 result{};
  void wire(auto& io) { io(value, result); }
};

// A spending reward was drawn.
struct Packet_S2C_GetConsumeRewardReply : Answer<Packet_S2C_GetConsumeRewardReply, 3050> {
  u32 value{};
  u8 result{};
  void wire(auto& io) { io(value, result); }
};

// The spending reward.
struct Packet_S2C_LoadConsumeReward : Answer<Packet_S2C_LoadConsumeReward, 3051> {
  u8 index{};
  u32 costCoins{};
  std::vector<ConsumeRewardTier> tiers;
  void wire(auto& io) { io(index, costCoins, list16(tiers)); }
};

// The shake lottery.
struct Packet_S2C_LoadActivityShakeInfo : Answer<Packet_S2C_LoadActivityShakeInfo, 3052> {
  u16 freeShakes{};  // a day
  u16 baseCost{};
  u16 costStep{};
  u16 costCap{};
  u32 shakesUsed{};  // today
  Countdown timeLeft;
  ShakeResult shown;
  void wire(auto& io) { io(freeShakes, baseCost, costStep, costCap, shakesUsed, timeLeft, shown); }
};

// What a shake brought.
struct Packet_S2C_ActivityShake : Answer<Packet_S2C_ActivityShake, 3053> {
  ShakeResult won;
  void wire(auto& io) { io(won); }
};

// A shake was refused.
struct Packet_S2C_ShakeFailed : Answer<Packet_S2C_ShakeFailed, 3054> {};

// An investment plan was bought.
struct Packet_S2C_BuyInvestment : Answer<Packet_S2C_BuyInvestment, 3057> {
  u8 activityType{};  // 27 gold, 34 silver
  u8 result{};
  void wire(auto& io) { io(activityType, result); }
};

// The state of an investment plan.
struct Packet_S2C_InvestmentInfo : Answer<Packet_S2C_InvestmentInfo, 3058> {
  u8 activityType{};  // 27 gold, 34 silver
  u32 boughtPlans{};
  void wire(auto& io) { io(activityType, boughtPlans); }
};

// An activity's reward was drawn.
struct Packet_S2C_ActivityDrawReward : Answer<Packet_S2C_ActivityDrawReward, 3059> {
  u32 step{};  // from 0
  void wire(auto& io) { io(step); }
};

// A sea-festival gift was exchanged.
struct Packet_S2C_SeaFestExchangeGift : Answer<Packet_S2C_SeaFestExchangeGift, 3060> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// The generals that may be rebuilt.
struct Packet_S2C_RebuildGeneralInfo : Answer<Packet_S2C_RebuildGeneralInfo, 3061> {
  u32 goldRecharged{};  // during the activity
  u32 goldSpent{};
  std::vector<u32> generalIds;  // who may not be decomposed
  void wire(auto& io) { io(goldRecharged, goldSpent, list16(generalIds)); }
};

// A general was rebuilt.
struct Packet_S2C_RebuildGeneral : Answer<Packet_S2C_RebuildGeneral, 3062> {
  u32 valueA{};
  u32 valueB{};
  SGeneralInfo general;
  void wire(auto& io) { io(valueA, valueB, general); }
};

// A smelting reward was drawn.
struct Packet_S2C_SmeltDrawReward : Answer<Packet_S2C_SmeltDrawReward, 3063> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// The smelting activity.
struct Packet_S2C_SmeltInfo : Answer<Packet_S2C_SmeltInfo, 3064> {
  u32 smelted{};
  u16 claimed{};  // a bit for each of six tiers
  void wire(auto& io) { io(smelted, claimed); }
};

// The epiphany activity.
struct Packet_S2C_LoadEpiphanyInfo : Answer<Packet_S2C_LoadEpiphanyInfo, 3065> {
  std::vector<EpiphanyEntry> entries;
  void wire(auto& io) { io(list16(entries, 400)); }
};

// An epiphany reward was drawn.
struct Packet_S2C_GetEpiphanyReward : Answer<Packet_S2C_GetEpiphanyReward, 3066> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// A cash gift counts as a recharge.
struct Packet_S2C_UseCashGift : Answer<Packet_S2C_UseCashGift, 3231> {
  u32 gold{};
  u32 vipLevel{};  // the level afterwards
  void wire(auto& io) { io(gold, vipLevel); }
};

}  // namespace Protocol
