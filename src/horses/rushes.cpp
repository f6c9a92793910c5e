#include "horses/rushes.h"

#include "config/fixed_rules.h"
#include "config/lookups/horse_lookups.h"
#include "config/texts.h"
#include "protocol/horse.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace horses {

constexpr int kUnlimitedVip = 10, kRushDiscount = 34;

i64 rushesLeft() {
  return i64(FixedRules::getTrainNumByVIPLevel(player::accountVip())) - GlobelValue::s_horseInfo.rushCountToday;
}

std::string rushesText(i64 rushes) {
  return player::accountVip() >= kUnlimitedVip ? gameText("horse.info.text59") : std::to_string(rushes);
}

i64 rushPrice() {
  const int fee = HorseLookups::getHorseTrainingPaymentByNum(int(GlobelValue::s_horseInfo.rushCountToday + 1));
  return u32(GlobelValue::s_getDiscountedValue(kRushDiscount, fee));
}

}  // namespace horses
