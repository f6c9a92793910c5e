#pragma once

#include "host/server/sample.h"
#include "protocol/military_office.h"
#include "protocol/warehouse.h"

// The materials that the military office spends and its tasks bring.
struct OfficeStock {
  static constexpr u32 kBook = 63, kCard = 83;

  std::map<u32, u32> counts{{kBook, 3000}, {73, 120}, {74, 90}, {75, 60}, {76, 60}, {77, 45}, {kCard, 9}};

  void take(u32 material, u32 count) { counts[material] -= std::min(counts[material], count); }
  void tell(Reply& reply) const {
    Packet_S2C_ExtraMilitaryMasionMaterialList list;
    for (auto [material, count] : counts) list.materials.push_back({.itemId = material, .count = count});
    reply(4056, list);
  }
  // All materials share one stock, and this answer replaces the game's.
  void tellAll(Reply& reply) const {
    Packet_S2C_MaterialsCount stock;
    for (auto [material, count] : counts) stock.materials.push_back({u16(material), count});
    reply(2947, stock);
  }
};
