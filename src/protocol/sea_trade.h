#pragma once

// Trading voyages, and robbing them.

#include "protocol/wire.h"

namespace Protocol {

// A ship at sea.
struct SeaShip {
  u64 ownerId{};
  u32 secondsAtSea{};
  u32 ownerLevel{};
  u32 secondsProtected{};
  Str<36> ownerName;
  u32 progress{};
  u8 country{};
  u8 lane{};
  u8 spedUp{};
  Stamp receivedAt;
  void wire(auto& io) {
    io(ownerId, secondsAtSea, ownerLevel, secondsProtected, ownerName, progress, country, lane, spedUp, receivedAt);
  }
};

// The player entered the port.
struct Packet_S2C_SeaTradeEnterPort : Answer<Packet_S2C_SeaTradeEnterPort, 2967> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// A page of the ships at sea.
struct Packet_S2C_SeaTradeLoadShips : Answer<Packet_S2C_SeaTradeLoadShips, 2969> {
  std::vector<SeaShip> ships;
  void wire(auto& io) { io(block<1920>(ships)); }
};

// The start of a voyage was answered.
struct Packet_S2C_SeaTradeStart : Answer<Packet_S2C_SeaTradeStart, 2971> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// The player looks at the sea.
struct Packet_S2C_SeaTradeEnter : Answer<Packet_S2C_SeaTradeEnter, 2972> {
  i16 fleetPort{};  // -1 for none
  void wire(auto& io) { io(fleetPort); }
};

// Speeding up was answered.
struct Packet_S2C_SeaTradeAccelerate : Answer<Packet_S2C_SeaTradeAccelerate, 2973> {
  u8 result{};
  u32 cooldown{};
  void wire(auto& io) { io(result, cooldown); }
};

// A robbery was answered.
struct Packet_S2C_SeaTradeRob : Answer<Packet_S2C_SeaTradeRob, 2974> {
  u8 result{};
  u8 wasRobbed{};
  Countdown cooldown;
  Str<36> otherName;
  u64 battleId{};
  i32 goods{};  // negative: none; 0 to 3: the workshop's; else an ident of the table
  u32 rewardType{};
  u32 rewardCount{};
  void wire(auto& io) { io(result, wasRobbed, cooldown, otherName, battleId, goods, rewardType, rewardCount); }
};

// A ship put to sea or changed.
struct Packet_S2C_SeaTradeShipInfo : Answer<Packet_S2C_SeaTradeShipInfo, 2975> {
  SeaShip ship;
  void wire(auto& io) { io(ship); }
};

// The player's voyages, robberies and speed-ups.
struct Packet_S2C_SeaTradeLoadSelfInfo : Answer<Packet_S2C_SeaTradeLoadSelfInfo, 2976> {
  u64 shipId{};
  u32 secondsAtSea{};
  u32 accelerateLeft{};
  u32 robLeft{};
  u32 voyagesLeft{};
  u32 secondsProtected{};
  Stamp receivedAt;
  void wire(auto& io) { io(shipId, secondsAtSea, accelerateLeft, robLeft, voyagesLeft, secondsProtected, receivedAt); }
};

// Two players fought over a cargo.
struct Packet_S2C_SeaTradeRobBattle : Answer<Packet_S2C_SeaTradeRobBattle, 2977> {
  u8 result{};
  Str<36> attackerName;
  Str<36> defenderName;
  u64 battleId{};
  Stamp foughtAt;
  void wire(auto& io) { io(result, attackerName, defenderName, battleId, foughtAt); }
};

// Another player's ship.
struct Packet_S2C_SeaTradeOtherInfo : Answer<Packet_S2C_SeaTradeOtherInfo, 2978> {
  Str<36> otherName;
  u32 level{};
  u32 secondsProtected{};
  void wire(auto& io) { io(otherName, level, secondsProtected); }
};

// Around the ships that trade.
struct Packet_S2C_SeaTradeLoadShipsBegin : Answer<Packet_S2C_SeaTradeLoadShipsBegin, 2968> {};

struct Packet_S2C_SeaTradeLoadShipsEnd : Answer<Packet_S2C_SeaTradeLoadShipsEnd, 2970> {};

}  // namespace Protocol
