#pragma once

// The workshop and its store.

#include "protocol/wire.h"

namespace Protocol {

// One product. Only a real server can confirm that there is no padding between the fields.
struct WorkShopItemInfo {
  u8 itemId{};
  u32 level{};
  u32 stock{};
  u32 lastValue{};
  u32 exp{};  // twice the level raises it
  void wire(auto& io) { io(itemId, level, stock, lastValue, exp); }
};

// The state of the workshop.
struct Packet_S2C_WorkShopInfo : Answer<Packet_S2C_WorkShopInfo, 2377> {
  u8 produceCount{};  // left today
  u32 forceCost{};    // gold
  u8 critSelect{};
  std::vector<WorkShopItemInfo> items;
  void wire(auto& io) { io(produceCount, forceCost, critSelect, list8(items)); }
};

// Goods were produced.
struct Packet_S2C_WorkShopProduceRes : Answer<Packet_S2C_WorkShopProduceRes, 2378> {
  u8 result{};
  u8 itemCount{};
  u32 value{};
  u32 cooldown{};
  void wire(auto& io) { io(result, itemCount, value, cooldown); }
};

// Goods were produced for gold.
struct Packet_S2C_WorkShopForceProduceRes : Answer<Packet_S2C_WorkShopForceProduceRes, 2379> {
  u8 result{};
  u8 itemCount{};
  u32 value{};
  u32 forceCost{};
  void wire(auto& io) { io(result, itemCount, value, forceCost); }
};

// The stock was sold.
struct Packet_S2C_WorkShopSaleRes : Answer<Packet_S2C_WorkShopSaleRes, 2380> {
  u8 spare{};
  u8 result{};
  void wire(auto& io) { io(spare, result); }
};

// The workshop's store.
struct Packet_S2C_WorkHourseInfo : Answer<Packet_S2C_WorkHourseInfo, 2381> {
  Raw<16> block1{};
  Raw<16> block2{};
  Raw<8> block3{};
  void wire(auto& io) { io(block1, block2, block3); }
};

// One piece was sold from the store.
struct Packet_S2C_WorkHourseSaleItemRes : Answer<Packet_S2C_WorkHourseSaleItemRes, 2382> {
  u8 result{};
  u8 kind{};
  std::array<u32, 4> values{};
  u32 amount{};
  void wire(auto& io) { io(result, kind, values, amount); }
};

// The chosen critical-production option.
struct Packet_S2C_WorkshopSelectCrit : Answer<Packet_S2C_WorkshopSelectCrit, 2383> {
  u8 critSelect{};
  void wire(auto& io) { io(critSelect); }
};

}  // namespace Protocol
