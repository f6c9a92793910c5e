#include "minigames/hunting/hunts.h"

#include "state/globel_value.h"
#include "state/player.h"

namespace minigames {

Hunt dearestHunt() {
  if (player::cityLevel() >= 140 && player::vip() >= 3) return kTriple;
  return player::vip() != 0 ? kDouble : kFast;
}

i64 huntPrice(Hunt hunt) {
  const i64 price = huntListPrice(hunt, player::cityLevel(), player::vip());
  return GlobelValue::s_getDiscountedValue(hunt == kTriple ? 3 : 2, int(price));
}

i64 huntListPrice(Hunt hunt, int cityLevel, int vip) {
  switch (hunt) {
    case kPlayed: return 0;
    case kFast: return cityLevel > 109 || vip > 1 ? 0 : 10;
    case kDouble: return 30;
    case kTriple: return 60;
  }
  return 0;
}

}  // namespace minigames
