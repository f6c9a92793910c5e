#pragma once

// Trading voyages, and robbing them.

#include "protocol/wire.h"

namespace Protocol {

// A ship at sea.
struct SeaShip {
  u64 ownerId{};
  u32 shipA{};
  u32 shipB{};
  u32 shipC{};
  Str<36> ownerName;
  u32 shipD{};
  u8 country{};
  u8 shipE{};
  u8 shipF{};
  Stamp receivedAt;
  void wire(auto& io) { io(ownerId, shipA, shipB, shipC, ownerName, shipD, country, shipE, shipF, receivedAt); }
};

// 2967: The player entered the port.
struct Packet_S2C_SeaTradeEnterPort : Answer<Packet_S2C_SeaTradeEnterPort> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 2969: A page of the ships at sea.
struct Packet_S2C_SeaTradeLoadShips : Answer<Packet_S2C_SeaTradeLoadShips> {
  std::vector<SeaShip> ships;
  void wire(auto& io) { io(block<1920>(ships)); }
};

// 2971: The start of a voyage was answered.
struct Packet_S2C_SeaTradeStart : Answer<Packet_S2C_SeaTradeStart> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 2972: The player looks at the sea.
struct Packet_S2C_SeaTradeEnter : Answer<Packet_S2C_SeaTradeEnter> {
  u16 enterValue{};
  void wire(auto& io) { io(enterValue); }
};

// 2973: Speeding up was answered.
struct Packet_S2C_SeaTradeAccelerate : Answer<Packet_S2C_SeaTradeAccelerate> {
  u8 result{};
  u32 cooldown{};
  void wire(auto& io) { io(result, cooldown); }
};

// 2974: A robbery was answered.
struct Packet_S2C_SeaTradeRob : Answer<Packet_S2C_SeaTradeRob> {
  u8 result{};
  u8 robFlag{};
  u32 cooldown{};
  Str<36> targetName;
  u64 targetId{};
  u32 robA{};
  u32 robB{};
  u32 robC{};
  void wire(auto& io) { io(result, robFlag, cooldown, targetName, targetId, robA, robB, robC); }
};

// 2975: A ship put to sea or changed.
struct Packet_S2C_SeaTradeShipInfo : Answer<Packet_S2C_SeaTradeShipInfo> {
  SeaShip ship;
  void wire(auto& io) { io(ship); }
};

// 2976: The player's voyages, robberies and speed-ups.
struct Packet_S2C_SeaTradeLoadSelfInfo : Answer<Packet_S2C_SeaTradeLoadSelfInfo> {
  u64 playerId{};
  u32 secondsAtSea{};
  u32 accelerateLeft{};
  u32 robLeft{};
  u32 voyagesLeft{};
  u32 tradeE{};
  Stamp receivedAt;
  void wire(auto& io) { io(playerId, secondsAtSea, accelerateLeft, robLeft, voyagesLeft, tradeE, receivedAt); }
};

// 2977: Two players fought over a cargo.
struct Packet_S2C_SeaTradeRobBattle : Answer<Packet_S2C_SeaTradeRobBattle> {
  u8 robKind{};
  Str<36> firstName;
  Str<36> secondName;
  u64 battleId{};
  void wire(auto& io) { io(robKind, firstName, secondName, battleId); }
};

// 2978: Another player's ship.
struct Packet_S2C_SeaTradeOtherInfo : Answer<Packet_S2C_SeaTradeOtherInfo> {
  Str<36> otherName;
  u32 otherA{};
  u32 otherB{};
  void wire(auto& io) { io(otherName, otherA, otherB); }
};

}  // namespace Protocol
