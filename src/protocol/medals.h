#pragma once

// The player's medals and the slots they are worn in.

#include "protocol/wire.h"

namespace Protocol {

// A medal as the client keeps it.
struct MedalInfo {
  i16 medalId{};
  u8 slot{};       // 0 not worn, 1 to 9 worn, 255 only on offer
  i32 progress{};  // towards earning it
  i16 level{};     // 0 for a medal of the first system
};

// A medal without levels, as it is sent.
struct FirstSystemMedal {
  u16 medalId{};
  u8 slot{};
  u32 progress{};
  void wire(auto& io) { io(medalId, slot, progress); }
};

// A medal with a level, as it is sent.
struct SecondSystemMedal {
  u16 medalId{};
  u16 level{};
  u8 slot{};
  void wire(auto& io) { io(medalId, level, slot); }
};

// All medals.
struct Packet_S2C_MedalInfo : Answer<Packet_S2C_MedalInfo, 2657> {
  u32 slotCount{};  // slots opened
  u32 cdTime{};
  std::vector<FirstSystemMedal> firstMedals;
  std::vector<SecondSystemMedal> secondMedals;
  void wire(auto& io) {
    auto medalCount = static_cast<u32>(firstMedals.size());
    io(slotCount, medalCount, cdTime);
    medalCount = std::min<u32>(medalCount, 200);  // no more follow, whatever was announced
    io(items(firstMedals, medalCount), list16(secondMedals, 300));
  }
};

// A medal was put on or taken off.
struct Packet_S2C_HandleMedal : Answer<Packet_S2C_HandleMedal, 2658> {
  u32 medalId{};
  u32 slot{};  // only the low byte counts, and 0 takes the medal off
  void wire(auto& io) { io(medalId, slot); }
};

// A medal was won.
struct Packet_S2C_GetMedal : Answer<Packet_S2C_GetMedal, 2659> {
  u32 medalId{};
  void wire(auto& io) { io(medalId); }
};

// Two medals became one.
struct Packet_S2C_MedalCombine : Answer<Packet_S2C_MedalCombine, 2660> {
  u16 medalIdA{};
  u16 medalIdB{};
  u16 newMedalId{};
  void wire(auto& io) { io(medalIdA, medalIdB, newMedalId); }
};

// A medal reached a new level.
struct Packet_S2C_MedalIntensify : Answer<Packet_S2C_MedalIntensify, 2661> {
  u16 medalId{};
  u16 level{};
  void wire(auto& io) { io(medalId, level); }
};

// A medal was bought.
struct Packet_S2C_BuyMedal : Answer<Packet_S2C_BuyMedal, 2662> {
  static constexpr u8 kBought = 1;
  u16 medalId{};
  u8 result{};
  void wire(auto& io) { io(medalId, result); }
};

// A slot was opened.
struct Packet_S2C_BuyMedalPos : Answer<Packet_S2C_BuyMedalPos, 2663> {
  u32 slotCount{};
  void wire(auto& io) { io(slotCount); }
};

// A medal was demoted.
struct Packet_S2C_MedalRebuild : Answer<Packet_S2C_MedalRebuild, 2664> {
  u16 medalId{};
  u16 level{};
  u32 featsReturned{};
  u32 cdTime{};
  void wire(auto& io) { io(medalId, level, featsReturned, cdTime); }
};

}  // namespace Protocol
