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
  // By the server's clock: a phone that is fast would get the old goods once more.
  const auto clock = [] { return now(Clock::Server); };
  const auto next = [=] { return clock() + 1 + untilShopRenewal(clock() + 1); };  // at the moment itself the one after
  const auto at = std::make_shared<i64>(next());
  countdown(
      label, [=] { return *at - clock(); },
      [](i64 left) { return gameText("dialog.shop.refreshTime", CCDataUitls::getTimeHourStr(left)); },
      [=] {
        *at = next();
        ask();
      });
}
