#pragma once

// Daily activeness ("vitality") with its check-in, and the online, offline, login and seven-day rewards.

#include "protocol/wire.h"

namespace Protocol {

// How often an activeness task was done today.
struct VitalityItem {
  u8 taskIdent{};
  u8 doneCount{};
  void wire(auto& io) { io(taskIdent, doneCount); }
};

// A task of the first seven days.
struct SevenTask {
  u32 ident{};
  u32 progress{};
  void wire(auto& io) { io(ident, progress); }
};

// Today's activeness and the check-in calendar.
struct Packet_S2C_VitalityInfo : Answer<Packet_S2C_VitalityInfo, 2887> {
  u8 statusByte{};
  u8 canCheckIn{};  // 1 while today's check-in is open
  u32 extraValue1{};
  u32 extraValue2{};
  u32 checkInDays{};
  u32 checkInRewardBits{};  // bit k for drawn check-in reward k + 1
  u32 vitality{};           // today's score
  u32 scoreRewardBits{};    // bit k for drawn score reward k + 1
  std::vector<VitalityItem> items;
  void wire(auto& io) {
    io(statusByte, canCheckIn, extraValue1, extraValue2, checkInDays, checkInRewardBits, vitality, scoreRewardBits,
       list8(items));
  }
};

// An activeness reward was drawn.
struct Packet_S2C_VitalityRewardGet : Answer<Packet_S2C_VitalityRewardGet, 2889> {};

// The next timed reward of one kind.
struct Packet_S2C_OnlineRewardIndex : Answer<Packet_S2C_OnlineRewardIndex, 2667> {
  u32 rewardType{};  // 0 once, 1 online, 2 offline, 3 login
  u32 ident{};
  u32 secondsLeft{};
  Stamp receivedAt;
  void wire(auto& io) { io(rewardType, ident, secondsLeft, receivedAt); }
  i64 left() const { return Countdown{secondsLeft, receivedAt}.left(); }
};

// A timed reward was drawn.
struct Packet_S2C_OnlineRewardOK : Answer<Packet_S2C_OnlineRewardOK, 2668> {
  u32 rewardType{};  // as in the index, also 4 first payment, 5 super first payment
  i32 value{};
  void wire(auto& io) { io(rewardType, value); }
};

// How long the player has yet to stay online.
struct Packet_S2C_OnlineRewardStatus : Answer<Packet_S2C_OnlineRewardStatus, 2669> {
  u32 requiredMinutes{};
  u32 elapsedSeconds{};
  Stamp receivedAt;
  void wire(auto& io) { io(requiredMinutes, elapsedSeconds, receivedAt); }
};

// The online reward was drawn and the next wait begins.
struct Packet_S2C_DrawOnlineReward : Answer<Packet_S2C_DrawOnlineReward, 2670> {
  u32 requiredMinutes{};
  void wire(auto& io) { io(requiredMinutes); }
};

// The VIP reward was drawn.
struct Packet_S2C_DrawOnlineVipReward : Answer<Packet_S2C_DrawOnlineVipReward, 2671> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// A VIP gift was bought.
struct Packet_S2C_BuyVipRewardGift : Answer<Packet_S2C_BuyVipRewardGift, 2672> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// A seven-day reward was drawn.
struct Packet_S2C_DrawSevenReward : Answer<Packet_S2C_DrawSevenReward, 2673> {
  u32 dayIndex{};
  u32 rewardId{};
  void wire(auto& io) { io(dayIndex, rewardId); }
};

// The seven-day tasks.
struct Packet_S2C_DrawSevenTaskInfo : Answer<Packet_S2C_DrawSevenTaskInfo, 2674> {
  u32 endTime{};  // server time
  u32 currentDay{};
  std::vector<SevenTask> tasks;
  void wire(auto& io) { io(endTime, currentDay, list32(tasks)); }
};

// A reward for a number of seven-day tasks was drawn.
struct Packet_S2C_DrawSevenTaskNumReward : Answer<Packet_S2C_DrawSevenTaskNumReward, 2675> {
  u32 ident{};
  void wire(auto& io) { io(ident); }
};

// Which of those rewards are drawn.
struct Packet_S2C_DrawSevenTaskNumInfo : Answer<Packet_S2C_DrawSevenTaskNumInfo, 2676> {
  std::vector<u32> drawnIdents;
  void wire(auto& io) { io(list32(drawnIdents)); }
};

}  // namespace Protocol
