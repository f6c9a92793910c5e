#pragma once

// Lucky dials, chests, the returning player and other small events.

#include "protocol/wire.h"

namespace Protocol {

// A reward out of an activity chest.
struct PatrolReward {
  u32 rewardType{};
  u32 rewardId{};
  u32 rewardCount{};
  void wire(auto& io) { io(rewardType, rewardId, rewardCount); }
};

// A reward that is announced to all.
struct BroadCastItem {
  u32 rewardType{};
  u32 rewardId{};
  u32 rewardCount{};
  void wire(auto& io) { io(rewardType, rewardId, rewardCount); }
};

// A task for a returning player.
struct BackEvent {
  u32 eventId{};
  u32 progress{};
  u8 drawn{};
  void wire(auto& io) { io(eventId, progress, drawn); }
};

// How often a reward was drawn.
struct ActivityRewardCount {
  u32 ident{};
  u32 count{};
  void wire(auto& io) { io(ident, count); }
};

// The player's running bonus.
struct Packet_S2C_LoadPlayerActivityInfo : Answer<Packet_S2C_LoadPlayerActivityInfo, 2417> {
  u8 kind{};  // 3 doubles building rewards 3 and 24, 2 doubles 15
  u32 secondsLeft{};
  std::vector<ActivityRewardCount> rewardCounts;
  Stamp receivedAt;
  void wire(auto& io) { io(kind, secondsLeft, list16(rewardCounts), receivedAt); }
};

// A reward was drawn once more.
struct Packet_S2C_DrawActivityReward : Answer<Packet_S2C_DrawActivityReward, 2418> {
  u32 ident{};
  void wire(auto& io) { io(ident); }
};

// A returning player's task was rewarded.
struct Packet_S2C_BackActivityDrawEventReward : Answer<Packet_S2C_BackActivityDrawEventReward, 2419> {
  u32 eventId{};
  void wire(auto& io) { io(eventId); }
};

// A returning player's day was rewarded.
struct Packet_S2C_BackActivityDrawDaysReward : Answer<Packet_S2C_BackActivityDrawDaysReward, 2420> {
  u32 day{};
  void wire(auto& io) { io(day); }
};

// A returning player's tasks.
struct Packet_S2C_BackActivityEventInfo : Answer<Packet_S2C_BackActivityEventInfo, 2421> {
  u32 endTime{};  // server time
  u32 valueB{};
  std::vector<BackEvent> events;
  void wire(auto& io) { io(endTime, valueB, list16(events)); }
};

// A returning player's days.
struct Packet_S2C_BackActivityDaysInfo : Answer<Packet_S2C_BackActivityDaysInfo, 2422> {
  u32 valueA{};
  u32 level{};
  u32 reachedDay{};
  std::vector<u32> drawnDays;
  void wire(auto& io) { io(valueA, level, reachedDay, list16(drawnDays)); }
};

// The login days.
struct Packet_S2C_ActivityNewLoginDayInfo : Answer<Packet_S2C_ActivityNewLoginDayInfo, 2423> {
  u32 value{};
  std::vector<u32> days;
  void wire(auto& io) { io(value, list16(days)); }
};

// The eight-matrix board.
struct Packet_S2C_EightMatrixDiagramInfo : Answer<Packet_S2C_EightMatrixDiagramInfo, 2424> {
  u32 status{};  // 1 a draw is possible, 2 finished
  u8 greatTaken{};
  std::vector<u32> wonCells;  // 1 to 16
  std::vector<u32> wonSlots;  // 1 to 8
  void wire(auto& io) { io(status, greatTaken, list16(wonCells), list16(wonSlots)); }
};

// A draw on that board.
struct Packet_S2C_EightMatrixDiagramDraw : Answer<Packet_S2C_EightMatrixDiagramDraw, 2425> {
  u32 cell{};  // 0 for none
  u32 slot{};  // likewise
  u8 great{};
  void wire(auto& io) { io(cell, slot, great); }
};

// The VIP butler.
struct Packet_S2C_ActivityVipButler : Answer<Packet_S2C_ActivityVipButler, 2426> {
  u32 tier{};
  u8 flag{};
  void wire(auto& io) { io(tier, flag); }
};

// The activity's stages passed.
struct Packet_S2C_ActivityInsPass : Answer<Packet_S2C_ActivityInsPass, 2911> {
  u32 value{};
  std::vector<u32> ids;
  void wire(auto& io) { io(value, list8(ids, 64)); }
};

// An activity chest was opened.
struct Packet_S2C_ActivityChest : Answer<Packet_S2C_ActivityChest, 2912> {
  std::vector<PatrolReward> rewards;
  void wire(auto& io) { io(list32(rewards)); }
};

// Rewards announced to all.
struct Packet_S2C_ActivityBroadCast : Answer<Packet_S2C_ActivityBroadCast, 2913> {
  using ItemRes = BroadCastItem;
  u32 value{};
  std::vector<BroadCastItem> items;
  void wire(auto& io) { io(value, list16(items)); }
};

// The reward for single payments.
struct Packet_S2C_ActivityPayReward : Answer<Packet_S2C_ActivityPayReward, 2914> {
  u32 startTime{};
  u32 endTime{};
  std::string rewardText;
  std::string paymentText;
  void wire(auto& io) { io(startTime, endTime, text(rewardText, 1024), text(paymentText, 1024)); }
};

// That reward was drawn.
struct Packet_S2C_ActivityPayRewardReceive : Answer<Packet_S2C_ActivityPayRewardReceive, 2915> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// The lucky dial.
struct Packet_S2C_ActivityRotaryDrawLoad : Answer<Packet_S2C_ActivityRotaryDrawLoad, 2916> {
  u32 valueA{};
  u32 boxesLeft{};
  u32 spent{};
  u32 recharged{};
  u32 boughtCount{};  // raises the price of the next box
  u8 chestMask{};     // the chests of spent gold that wait to be opened
  u8 rechargeChestMask{};
  void wire(auto& io) { io(valueA, boxesLeft, spent, recharged, boughtCount, chestMask, rechargeChestMask); }
};

// The dial was spun.
struct Packet_S2C_ActivityRotaryDraw : Answer<Packet_S2C_ActivityRotaryDraw, 2917> {
  u32 value{};
  u32 index{};  // the slot it stops at
  void wire(auto& io) { io(value, index); }
};

// The dial's dates, prizes and prices.
struct Packet_S2C_ActivityRotaryInfo : Answer<Packet_S2C_ActivityRotaryInfo, 2919> {
  u64 startTime{};
  u64 endTime{};
  std::string config;
  void wire(auto& io) { io(startTime, endTime, text(config, 1024)); }
};

// The state of the login reward.
struct Packet_S2C_ActivityPayRewardAppStoreInfo : Answer<Packet_S2C_ActivityPayRewardAppStoreInfo, 2921> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// An activity's reward was given.
struct Packet_S2C_ActivityRewardInfo : Answer<Packet_S2C_ActivityRewardInfo, 2924> {
  u32 value{};
  u8 type{};
  void wire(auto& io) { io(value, type); }
};

// The seven-day dial.
struct Packet_S2C_ActivityRotaryDrawThirdLoad : Answer<Packet_S2C_ActivityRotaryDrawThirdLoad, 2925> {
  u32 activityId{};
  u32 ordersLeft{};  // draws: boxes, keys or orders
  u32 points{};      // towards the chests: gold spent, or battles fought
  u32 recharged{};
  u32 boughtTimes{};
  u8 chestMask{};  // the chests that wait to be opened
  u8 rechargeChestMask{};
  u32 shopPoints{};
  std::array<u32, 10> rewardChoices{};  // the option that each slot holds
  void wire(auto& io) {
    io(activityId, ordersLeft, points, recharged, boughtTimes, chestMask, rechargeChestMask, shopPoints, rewardChoices);
  }
};

// The seven-day dial was spun.
struct Packet_S2C_ActivityRotaryDrawThird : Answer<Packet_S2C_ActivityRotaryDrawThird, 2926> {
  u32 slot{};
  u32 option{};
  u32 shopPoints{};
  void wire(auto& io) { io(slot, option, shopPoints); }
};

}  // namespace Protocol
