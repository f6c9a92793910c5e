#pragma once

#include "platform/types.h"

namespace items {

inline constexpr u32 kGoldQuality = 200;  // iron of this quality is worth as much as gold

// What the price of smelted metal follows: two buildings, the levy and a talent of the lord.
struct MetalMarket {
  int furnaceLevel = 0, bonusLevel = 1;
  float levyFactor = 1, talentFactor = 1;

  static MetalMarket ofPlayer();
};

double metalUnitPrice(u32 quality);
// The offer for a whole heap, which the server cuts to whole coins at every step.
i64 metalOffer(u32 quality, u32 amount, const MetalMarket& market = MetalMarket::ofPlayer());
i64 metalValue(u32 quality, u32 amount);  // as the furnace shows it, cut only once

}  // namespace items
