#pragma once

// The soul beasts.

#include "protocol/wire.h"

namespace Protocol {

// The state of the soul beasts.
struct Packet_S2C_GeneralSoulInfo : Answer<Packet_S2C_GeneralSoulInfo> {
  std::array<u32, 6> soulValues{};
  void wire(auto& io) { io(soulValues); }
};

// What each beast gives.
struct Packet_S2C_GeneralSoulEquipInfo : Answer<Packet_S2C_GeneralSoulEquipInfo> {
  u32 dragonValue{};
  u32 tigerValue{};
  u32 basalticValue{};
  u32 suzakuValue{};
  u32 soulValue5{};
  u32 soulValue6{};
  void wire(auto& io) { io(dragonValue, tigerValue, basalticValue, suzakuValue, soulValue5, soulValue6); }
};

// A beast was fought.
struct Packet_S2C_GeneralSoulBattle : Answer<Packet_S2C_GeneralSoulBattle> {
  u64 reportKey{};
  u32 isWin{};
  Str<36> npcName;
  void wire(auto& io) { io(reportKey, isWin, npcName); }
};

// The tavern points still free, by attribute kind.
struct Packet_S2C_GeneralSoulTavernAttri : Answer<Packet_S2C_GeneralSoulTavernAttri> {
  i32 points27{};
  i32 points28{};
  i32 points29{};
  i32 points7{};
  void wire(auto& io) { io(points27, points28, points29, points7); }
};

}  // namespace Protocol
