#pragma once

// The jar lottery.

#include "protocol/wire.h"

namespace Protocol {

// A win.
struct PlayJarRecord {
  Str<36> playerName;
  u32 costType{};  // the reward's type
  u32 value{};     // its amount
  void wire(auto& io) { io(playerName, costType, value); }
};

// The player's hits.
struct Packet_S2C_PlayJarInfo : Answer<Packet_S2C_PlayJarInfo, 2997> {
  u32 freeHits{};  // left without cost
  u32 paidHits{};  // paid for so far
  // By jar type. A bit for each jar that is broken, and for each reward that is won.
  u32 normalBroken{}, normalWon{};
  u32 highBroken{}, highWon{};
  u32 superBroken{}, superWon{};
  u32 pricePercent{};  // counts from 1 to 99
  void wire(auto& io) {
    io(freeHits, paidHits, normalBroken, normalWon, highBroken, highWon, superBroken, superWon, pricePercent);
  }
};

// A jar was hit.
struct Packet_S2C_PlayJarHit : Answer<Packet_S2C_PlayJarHit, 2998> {
  u32 index{};  // into the jar's reward list
  u32 jarPosition{};
  u32 jugType{};  // jar 0, 1 or 2
  void wire(auto& io) { io(index, jarPosition, jugType); }
};

// All jars were blown up.
struct Packet_S2C_PlayJarBomb : Answer<Packet_S2C_PlayJarBomb, 2999> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// Everybody's last wins.
struct Packet_S2C_PlayJarRecord : Answer<Packet_S2C_PlayJarRecord, 3000> {
  std::vector<PlayJarRecord> records;
  void wire(auto& io) { io(list32(records, 20)); }
};

// The jars were set up anew.
struct Packet_S2C_PlayJarReset : Answer<Packet_S2C_PlayJarReset, 3001> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

}  // namespace Protocol
