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

inline constexpr int kJadeLevel = 200;  // from here on a level costs double, and jades too

// The price of the next level. The best qualities are cheaper in a large city.
inline float levelCost(XmlRecord kind, int level, int cityLevel) {
  constexpr int kFirstDiscountedQuality = 7;
  float cost = intensifyCurve(kind, level) * (level >= kJadeLevel ? 2 : 1);
  if (kind.integer("qualityType") < kFirstDiscountedQuality) return cost;
  for (int from : {200, 300}) {
    if (cityLevel > from) cost = float(cost - cost * 0.05);
  }
  return cost;
}

// Cut to whole coins; 0 for what is negative or no number.
inline i64 wholeSilver(float silver) { return silver > 0 ? i64(std::min(silver, 1e18f)) : 0; }

// What a step back from that level returns.
inline i64 refundOf(XmlRecord kind, int level, int cityLevel) {
  constexpr int kLastPlainQuality = 5;
  return wholeSilver(kind.integer("qualityType") > kLastPlainQuality ? levelCost(kind, level, cityLevel) * 0.8f
                                                                     : intensifyCurve(kind, level - 1));
}

}  // namespace items
