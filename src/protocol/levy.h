#pragma once

// Levying taxes, the events that a levy brings, and the harvest.

#include "protocol/result.h"

namespace Protocol {

// The state of the levy.
struct Packet_S2C_LoadCollectionInfo : Answer<Packet_S2C_LoadCollectionInfo, 2367> {
  u8 percent{};  // the people's rating, at most 100
  i16 bonusA{};
  i16 bonusB{};
  i16 displayValue{};
  u16 perDayCollectionTotalNum{};  // allowed today
  u16 perDayCollectionNum{};       // made today
  u32 scaleValue{};
  u32 forceValue{};  // gold price of a forced levy
  u32 baseValue{};
  f64 growthValue{};
  f64 spare1{};
  f64 rateA{};
  f64 rateB{};
  f64 spare2{};
  std::vector<u32> itemIds;  // events that wait for a choice
  void wire(auto& io) {
    io(percent, bonusA, bonusB, displayValue, perDayCollectionTotalNum, perDayCollectionNum, scaleValue, forceValue,
       baseValue, growthValue, spare1, rateA, rateB, spare2, list16(itemIds));
  }
};

// A levy was made.
struct Packet_S2C_Collection : Answer<Packet_S2C_Collection, 2368> {
  u8 percent{};
  u8 bonusB{};
  u8 noGold{};
  u8 noContribute{};
  u32 cooldown{};
  u32 itemId{};  // a new event, 0 for none
  u32 spare{};
  void wire(auto& io) { io(percent, bonusB, noGold, noContribute, cooldown, itemId, spare); }
};

// A levy was forced. Only a real server can confirm the order of the last four.
struct Packet_S2C_ForceCollection : Answer<Packet_S2C_ForceCollection, 2369> {
  u8 percent{};
  u8 bonusB{};
  u8 noGold{};
  u8 noContribute{};
  u32 spare1{};
  u32 forceValue{};
  u32 itemId{};
  u32 spare2{};
  void wire(auto& io) { io(percent, bonusB, noGold, noContribute, spare1, forceValue, itemId, spare2); }
};

// Whether the choice in a levy event was taken.
struct Packet_S2C_EventSelect : ResultAnswer<Packet_S2C_EventSelect, 2370> {};

// The farm was harvested.
struct Packet_S2C_FramHarvest : Answer<Packet_S2C_FramHarvest, 2371> {
  u8 result{};  // 0 = success
  u32 amount{};
  u32 cooldown{};
  void wire(auto& io) { io(result, amount, cooldown); }
};

}  // namespace Protocol
