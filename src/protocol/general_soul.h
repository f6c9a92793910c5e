#pragma once

// The soul beasts.

#include "protocol/wire.h"

namespace Protocol {

// The state of the soul beasts.
struct Packet_S2C_GeneralSoulInfo : Answer<Packet_S2C_GeneralSoulInfo, 2867> {
  static constexpr i32 kNoLock = -1;

  i32 dragonExp{};
  i32 tigerExp{};
  i32 basalticExp{};
  i32 suzakuExp{};
  i32 rocExp{};
  i32 lockEnd{};  // by the server's clock
  void wire(auto& io) { io(dragonExp, tigerExp, basalticExp, suzakuExp, rocExp, lockEnd); }
};

// What an injection or a reset has brought each beast.
struct Packet_S2C_GeneralSoulEquipInfo : Answer<Packet_S2C_GeneralSoulEquipInfo, 2868> {
  u32 dragonValue{};
  u32 tigerValue{};
  u32 basalticValue{};
  u32 suzakuValue{};
  u32 rocValue{};
  u32 unread{};
  void wire(auto& io) { io(dragonValue, tigerValue, basalticValue, suzakuValue, rocValue, unread); }
};

// A beast was fought.
struct Packet_S2C_GeneralSoulBattle : Answer<Packet_S2C_GeneralSoulBattle, 2869> {
  u64 reportKey{};
  u32 isWin{};
  Str<36> npcName;
  void wire(auto& io) { io(reportKey, isWin, npcName); }
};

// The tavern points still free, by attribute kind.
struct Packet_S2C_GeneralSoulTavernAttri : Answer<Packet_S2C_GeneralSoulTavernAttri, 2870> {
  i32 points27{};
  i32 points28{};
  i32 points29{};
  i32 points7{};
  void wire(auto& io) { io(points27, points28, points29, points7); }
};

}  // namespace Protocol
