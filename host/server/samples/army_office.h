#pragma once

#include "host/server/sample.h"
#include "protocol/military_office.h"

// The materials that the military office spends and its tasks bring.
inline constexpr u32 kTacticsBook = 63, kSpeedCard = 83;

inline void tellOfficeMaterials(Reply& reply) {
  Packet_S2C_ExtraMilitaryMasionMaterialList list;
  for (auto [material, count] : reply.lord.things(practice::stock::kMaterial))
    list.materials.push_back({.itemId = u32(material), .count = count});
  reply.answer<Packet_S2C_ExtraMilitaryMasionMaterialList>(list);
}
