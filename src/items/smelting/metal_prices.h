#pragma once

#include "platform/types.h"

namespace items {

inline constexpr u32 kGoldQuality = 200;  // iron of this quality is worth as much as gold

// What smelted metal sells for. It follows two buildings, the levy and a talent of the lord.
double metalUnitPrice(u32 quality);
// The offer for a whole heap, which the server cuts to whole coins at every step.
i64 metalOffer(u32 quality, u32 amount);
i64 metalValue(u32 quality, u32 amount);  // as the furnace shows it, cut only once

}  // namespace items
