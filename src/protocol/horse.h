#pragma once

// The stable.

#include "protocol/wire.h"

namespace Protocol {

// One horse.
struct HorseInfo {
  u32 horseId{};
  u64 horseExp{};
  u8 isTraining{};
  void wire(auto& io) { io(horseId, horseExp, isTraining); }
};

// A horse was unlocked.
struct Packet_S2C_HorseUnLock : Answer<Packet_S2C_HorseUnLock> {
  u32 horseId{};
  void wire(auto& io) { io(horseId); }
};

// A horse was raised.
struct Packet_S2C_HorseLevelUp : Answer<Packet_S2C_HorseLevelUp> {
  u32 horseId{};
  u32 levelValue{};
  void wire(auto& io) { io(horseId, levelValue); }
};

// A horse's training has begun or ended.
struct Packet_S2C_HorseTrain : Answer<Packet_S2C_HorseTrain> {
  u32 horseId{};
  u8 trainResult{};
  void wire(auto& io) { io(horseId, trainResult); }
};

// A horse's training was rushed.
struct Packet_S2C_HorseTrainRush : Answer<Packet_S2C_HorseTrainRush> {
  u32 horseId{};
  u32 rushValue1{};
  u64 horseExp{};
  u32 rushValue2{};
  u32 rushValue3{};
  u32 rushValue4{};
  void wire(auto& io) { io(horseId, rushValue1, horseExp, rushValue2, rushValue3, rushValue4); }
};

// The state of the stable.
struct Packet_S2C_HorseInfo : Answer<Packet_S2C_HorseInfo> {
  u32 horseValue1{};
  u32 horseValue2{};
  u32 secondTrainPlace{};
  u32 horseValue3{};
  u64 horseValue4{};
  u16 horseCount{};  // as the server last listed, so without horses added since
  std::vector<HorseInfo> horses;
  void wire(auto& io) {
    io(horseValue1, horseValue2, secondTrainPlace, horseValue3, horseValue4, listOf(horseCount, horses));
  }
};

// One horse anew.
struct Packet_S2C_HorseSingleInfo : Answer<Packet_S2C_HorseSingleInfo> {
  HorseInfo horse;
  void wire(auto& io) { io(horse); }
};

// A training place was bought.
struct Packet_S2C_HorseBuyTrainNum : Answer<Packet_S2C_HorseBuyTrainNum> {
  u32 trainNum{};
  void wire(auto& io) { io(trainNum); }
};

// A horse was inspired.
struct Packet_S2C_HorseInspire : Answer<Packet_S2C_HorseInspire> {
  u32 horseId{};
  u32 inspireValue{};
  void wire(auto& io) { io(horseId, inspireValue); }
};

// A horse was fed.
struct Packet_S2C_HorseFeedForage : Answer<Packet_S2C_HorseFeedForage> {
  u32 horseId{};
  u32 feedValue1{};
  u64 horseExp{};
  u32 feedValue2{};
  void wire(auto& io) { io(horseId, feedValue1, horseExp, feedValue2); }
};

}  // namespace Protocol
