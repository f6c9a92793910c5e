#include "ui/flows/shop_renewal.h"

#include "config/texts.h"
#include "platform/clock.h"
#include "state/data_utils.h"
#include "ui/kit/countdown.h"

i64 untilShopRenewal(i64 moment) {
  constexpr std::pair<int, int> kRenewals[] = {{9, 30}, {12, 30}, {19, 0}, {21, 0}, {24 + 9, 30}};
  const std::tm day = clocks::local(moment);
  for (const auto& [hour, minute] : kRenewals) {
    const i64 at = CCDataUitls::getTimeStampByDay(day.tm_year, day.tm_mon, day.tm_mday, hour, minute, 0);
    if (at >= moment) return at - moment;
  }
  return 0;
}

void countToRenewal(TextNode* label, std::function<void()> ask) {
  const auto next = [] { return now() + 1 + untilShopRenewal(now() + 1); };  // at the moment itself it is the one after
  const auto at = std::make_shared<i64>(next());
  countdown(
      label, [at] { return *at - now(); },
      [](i64 left) { return gameText("dialog.shop.refreshTime", CCDataUitls::getTimeHourStr(left)); },
      [=] {
        *at = next();
        ask();
      });
}
