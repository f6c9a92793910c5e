#pragma once

// The smelting furnace.

#include "protocol/wire.h"

namespace Protocol {

// The state of the furnace.
struct Packet_S2C_LoadSmeltInfo : Answer<Packet_S2C_LoadSmeltInfo, 3618> {
  u32 runsLeft{};
  u16 buyCost{};
  u32 progress{};
  u32 quality{};
  u8 critSelected{};
  u8 goldSelected{};
  std::vector<u32> amounts;  // iron, then gold
  void wire(auto& io) { io(runsLeft, buyCost, progress, quality, critSelected, goldSelected, list16(amounts)); }
};

// The chosen critical option.
struct Packet_S2C_SmeltSelectCrit : Answer<Packet_S2C_SmeltSelectCrit, 3619> {
  u8 critSelected{};
  void wire(auto& io) { io(critSelected); }
};

// The chosen gold option.
struct Packet_S2C_SmeltSelectGold : Answer<Packet_S2C_SmeltSelectGold, 3620> {
  u8 goldSelected{};
  void wire(auto& io) { io(goldSelected); }
};

// What a run gave.
struct Packet_S2C_DoSmelt : Answer<Packet_S2C_DoSmelt, 3621> {
  u8 result{};
  u32 runsLeft{};
  u32 progress{};
  u32 quality{};
  std::vector<u32> amounts;  // iron, then gold
  void wire(auto& io) { io(result, runsLeft, progress, quality, list16(amounts)); }
};

// Runs were bought.
struct Packet_S2C_SmeltBuyTimes : Answer<Packet_S2C_SmeltBuyTimes, 3622> {
  u32 runsLeft{};
  u32 buyCost{};
  void wire(auto& io) { io(runsLeft, buyCost); }
};

// Smelted goods were sold.
struct Packet_S2C_SellSmelt : Answer<Packet_S2C_SellSmelt, 3623> {
  u8 what{};  // 1 gold, 0 iron
  u32 gained{};
  void wire(auto& io) { io(what, gained); }
};

}  // namespace Protocol
