#include "citywar/war_map/war_prices.h"

namespace citywar {

namespace {

const auto& searched() { return GlobelValue::s_worldCityScourgeInfo; }

}  // namespace

i64 occupationPrice(i64 made) { return made < kFoodOccupations ? 100 * (made + 1) : 2 * made; }
i64 applicationPrice(i64 paid) { return 100 + 50 * paid; }
i64 applicationContribution(i64 paid) { return 200 + 100 * paid; }
i64 betrayalPrice(i64 made) { return 50 * (made + 1); }
i64 ordersPrice(i64 bought) { return Price{10, 10, 100}.at(bought); }

i64 marchCutPrice(i64 secondsLeft) {
  constexpr int kSecondsPerGold = 600;
  return secondsLeft > 0 ? secondsLeft / kSecondsPerGold + 1 : 0;
}

i64 curePrice(u32 wound) {
  constexpr i64 kByWound[] = {0, 20, 50, 100};
  return wound < std::size(kByWound) ? kByWound[wound] : 0;
}

i64 orderPurchasesLeft() {
  return std::max(1, 2 * player::vip()) - i64{GlobelValue::s_worldCityBattleOrderBuy.orderBuyCount};
}

int paidSearches() { return player::vip() >= 8 ? 10 : player::vip() >= 5 ? 5 : player::vip() >= 3 ? 2 : 0; }
i64 freeSearchesLeft() { return std::max<i64>(0, kFreeSearches - i64{searched().freeSearchesUsed}); }
i64 paidSearchesLeft() { return std::max<i64>(0, paidSearches() - i64{searched().paidSearchesUsed}); }
i64 searchPrice(i64 searches) {
  return kSearchPrice.sum(searched().paidSearchesUsed, std::max<i64>(0, searches - freeSearchesLeft()));
}

}  // namespace citywar
