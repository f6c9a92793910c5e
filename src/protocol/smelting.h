#pragma once

// The smelting furnace.

#include "protocol/wire.h"

namespace Protocol {

// The state of the furnace.
struct Packet_S2C_LoadSmeltInfo : Answer<Packet_S2C_LoadSmeltInfo> {
  u32 smeltValue1{};  // runs left
  u16 smeltValue2{};
  u32 smeltValue3{};
  u32 smeltValue4{};
  u8 critSelected{};
  u8 goldSelected{};
  std::vector<u32> smeltIds;
  void wire(auto& io) {
    io(smeltValue1, smeltValue2, smeltValue3, smeltValue4, critSelected, goldSelected, list16(smeltIds));
  }
};

// The chosen critical option.
struct Packet_S2C_SmeltSelectCrit : Answer<Packet_S2C_SmeltSelectCrit> {
  u8 critSelected{};
  void wire(auto& io) { io(critSelected); }
};

// The chosen gold option.
struct Packet_S2C_SmeltSelectGold : Answer<Packet_S2C_SmeltSelectGold> {
  u8 goldSelected{};
  void wire(auto& io) { io(goldSelected); }
};

// What a run gave.
struct Packet_S2C_DoSmelt : Answer<Packet_S2C_DoSmelt> {
  u8 result{};
  u32 doValue1{};
  u32 doValue2{};
  u32 doValue3{};
  std::vector<u32> smeltIds;
  void wire(auto& io) { io(result, doValue1, doValue2, doValue3, list16(smeltIds)); }
};

// Runs were bought.
struct Packet_S2C_SmeltBuyTimes : Answer<Packet_S2C_SmeltBuyTimes> {
  u32 buyValue1{};
  u32 buyValue2{};
  void wire(auto& io) { io(buyValue1, buyValue2); }
};

// Smelted goods were sold.
struct Packet_S2C_SellSmelt : Answer<Packet_S2C_SellSmelt> {
  u8 result{};
  u32 sellValue{};
  void wire(auto& io) { io(result, sellValue); }
};

}  // namespace Protocol
