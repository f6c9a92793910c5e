#include "ui/flows/power_change.h"

#include "protocol/ranking.h"
#include "state/globel_value.h"
#include "ui/dialog/notice_layer.h"

namespace {

int narrowed(i64 number) {
  return int(std::clamp<i64>(number, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

void showAndStore(CCNoticeLayer::PowerKind kind, int change) {
  const int before = GlobelValue::rankPowerAtriInfo.power;
  CCNoticeLayer::sharedNoticeLayer()->showFightForceIncrease(kind, before, narrowed(std::abs(i64(change))));
  GlobelValue::rankPowerAtriInfo.power = narrowed(i64(before) + change);
}

}  // namespace

void powerChanged(int change) {
  if (change != 0) showAndStore(change > 0 ? CCNoticeLayer::kPowerRises : CCNoticeLayer::kPowerFalls, change);
}

void powerFell(int change) { showAndStore(CCNoticeLayer::kPowerFalls, change); }
