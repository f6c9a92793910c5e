#include "ui/flows/shop_renewal.h"

#include "platform/clock.h"
#include "state/data_utils.h"

i64 untilShopRenewal(i64 moment) {
  constexpr std::pair<int, int> kRenewals[] = {{9, 30}, {12, 30}, {19, 0}, {21, 0}, {24 + 9, 30}};
  const std::tm day = clocks::local(moment);
  for (const auto& [hour, minute] : kRenewals) {
    const i64 at = CCDataUitls::getTimeStampByDay(day.tm_year, day.tm_mon, day.tm_mday, hour, minute, 0);
    if (at >= moment) return at - moment;
  }
  return 0;
}
