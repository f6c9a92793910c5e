#include "minigames/hunting/hunts.h"

#include "state/globel_value.h"
#include "state/player.h"

namespace minigames {

Hunt dearestHunt() {
  if (player::cityLevel() >= 140 && player::vip() >= 3) return kTriple;
  return player::vip() != 0 ? kDouble : kFast;
}

i64 huntPrice(Hunt hunt) {
  const bool isFree = player::cityLevel() > 109 || player::vip() > 1;
  switch (hunt) {
    case kPlayed: return 0;
    case kFast: return isFree ? 0 : GlobelValue::s_getDiscountedValue(2, 10);
    case kDouble: return GlobelValue::s_getDiscountedValue(2, 30);
    case kTriple: return GlobelValue::s_getDiscountedValue(3, 60);
  }
  return 0;
}

}  // namespace minigames
