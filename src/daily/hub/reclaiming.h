#pragma once

#include "config/xml_data.h"
#include "platform/types.h"

namespace daily {

// The kinds whose uses other screens show, or that follow the player.
enum ReclaimKind { kLevy = 1, kHarvest = 2, kWorkshop = 3, kTalks = 4, kJars = 5, kSmelting = 13, kPatrol = 14 };

// The number that a kind's text is written with, and what this player gets for gold; 0 where the text stands as it is.
std::pair<int, int> reclaimedUses(int kind);

// What the missed uses of a day cost in silver.
inline i64 reclaimPrice(XmlRecord kind, int cityLevel) {
  const i64 price = kind.integer("coin");
  if (kind.integer("coinMultiLv") != 1) return price;
  return std::min(price * cityLevel, kind.integer64("coinLimit"));
}

}  // namespace daily
