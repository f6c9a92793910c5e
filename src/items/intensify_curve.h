#pragma once

#include "config/lookups/equipment_lookups.h"
#include "config/lookups/type_lookups.h"

namespace items {

// The silver that takes a piece from `level` to the next, before any surcharge or discount. The server reckons in
// single precision and in this order, so the figures agree only if we do too.
inline float intensifyCurve(int quality, int type, int level) {
  const float n = float(level);
  return EquipmentLookups::getIntensifyIncreace(quality, type) * TypeLookups::getIntensifyCostCoefficient(type) * n *
         (n * n / 600 + 0.22f) * TypeLookups::getQualityTypeInfo(quality).real("coef");
}

inline float intensifyCurve(XmlRecord kind, int level) {
  return intensifyCurve(kind.integer("qualityType"), kind.integer("type"), level);
}

// Cut to whole coins; 0 for what is negative or no number.
inline i64 wholeSilver(float silver) { return silver > 0 ? i64(std::min(silver, 1e18f)) : 0; }

}  // namespace items
