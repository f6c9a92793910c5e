#pragma once

#include "config/xml_config.h"
#include "platform/types.h"

namespace sea {

inline constexpr u32 kFullDurability = 2000;
inline constexpr int kRepairYard = 25;

// One of the materials that a ship is built of, besides its drawing.
struct ShipMaterial {
  int type;
  i64 held, needed;
};

i64 materialHeld(int type);
using HeldOf = std::function<i64(int type)>;
std::vector<ShipMaterial> materialsOf(int shipId, const HeldOf& heldOf = materialHeld);
double repairCost(int shipId, u32 durability, int yardLevel);
// A tenth of the full price, and the rest by the share of materials that is missing.
i64 goldBuildPrice(int shipId, const HeldOf& heldOf = materialHeld);

}  // namespace sea
