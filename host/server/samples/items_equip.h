#pragma once

#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"

inline XmlRecord rowOf(const practice::Item& item) { return StoreLookups::getItemInfo(item.itemId); }

// Adds to the battle value of the piece's wearer that its type raises. Null if nobody wears it.
inline SGeneralInfo* strengthenWearer(Lord& lord, const practice::Item& piece, int amount) {
  constexpr int kPlaceOfType[] = {0, 1, 4, 2, 5, 3};
  SGeneralInfo* wearer = lord.general(piece.generalId);
  const size_t type = rowOf(piece).integer("type") - 1;
  if (wearer && type < std::size(kPlaceOfType)) {
    u16& value = wearer->battleAttrs[kPlaceOfType[type]];
    value = std::max(value + amount, 0);
  }
  return wearer;
}
