#include "citywar/plots/plot_rules.h"
#include "citywar/war_map/war_prices.h"
#include "protocol/character.h"

using namespace citywar;
using G = GlobelValue;

TEST(WarPrices, RiseWithWhatHasBeenBought) {
  struct Row {
    u32 made;
    i64 application, contribution, betrayal, occupation, orders;
  };
  for (const Row& each : {Row{0, 100, 200, 50, 100, 10},
                          {2, 200, 400, 150, 300, 30},
                          {4, 300, 600, 250, 500, 50},
                          {5, 350, 700, 300, 10, 60},
                          {12, 700, 1400, 650, 24, 100}}) {
    SCOPED_TRACE(each.made);
    EXPECT_EQ(applicationPrice(each.made), each.application);
    EXPECT_EQ(applicationContribution(each.made), each.contribution);
    EXPECT_EQ(betrayalPrice(each.made), each.betrayal);
    EXPECT_EQ(occupationPrice(each.made), each.occupation);
    EXPECT_EQ(ordersPrice(each.made), each.orders);
  }
  for (const auto& [left, price] : {std::pair{0, 0}, {599, 1}, {600, 2}, {601, 2}})
    EXPECT_EQ(marchCutPrice(left), price) << left;
  for (const auto& [wound, price] : {std::pair{0, 0}, {1, 20}, {2, 50}, {3, 100}, {4, 0}})
    EXPECT_EQ(curePrice(wound), price) << wound;
}

TEST(WarPrices, SearchesArePaidForAfterTheFreeOnes) {
  auto& searched = G::s_worldCityScourgeInfo;
  searched.paidSearchesUsed = 1;
  for (const auto& [freeUsed, price] : {std::pair{0, 0}, {2, 50}, {3, 90}, {4, 90}}) {
    searched.freeSearchesUsed = freeUsed;
    EXPECT_EQ(searchPrice(3), price) << freeUsed;
  }
}

TEST(WarPrices, AHigherVipLevelMayBuyMore) {
  for (const auto& [vip, searches, orders, plots] : {std::array{0, 0, 1, 5},
                                                     {2, 0, 4, 7},
                                                     {3, 2, 6, 8},
                                                     {5, 5, 10, 11},
                                                     {8, 10, 16, 19},
                                                     {10, 10, 20, 53},
                                                     {15, 10, 30, 53}}) {
    G::charInfo.vipLevel = vip;
    EXPECT_EQ(paidSearchesLeft(), searches) << vip;
    EXPECT_EQ(orderPurchasesLeft(), orders) << vip;
    EXPECT_EQ(plots::usesLeft(), plots) << vip;
  }
}
