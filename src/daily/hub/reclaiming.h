#pragma once

#include "config/xml_data.h"
#include "platform/types.h"

namespace daily {

// What the missed uses of a day cost in silver.
inline i64 reclaimPrice(XmlRecord kind, int cityLevel) {
  const i64 price = kind.integer("coin");
  if (kind.integer("coinMultiLv") != 1) return price;
  return std::min(price * cityLevel, kind.integer64("coinLimit"));
}

}  // namespace daily
