#include "host/server/sample.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/shops.h"
#include "protocol/shop.h"
#include "shops/market/market_panel.h"
#include "shops/parts.h"
#include "state/discount_packs.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "ui/flows/shop_renewal.h"
#include "ui/kit/catalogue.h"

TEST(RefreshableMall, ASecondQuickTapRefreshesNothingUnseen) {
  for (double delay : {0.1, 0.8}) {
    Robot r;
    r.logIn().open("CCNewMallDialog").answered().run(1).withhold<Packet_C2S_ShopItemRefresh>();
    constexpr int kRefreshQuestion = 64;
    setDontAskAgain(kRefreshQuestion);
    r.press({410, 30}).lift().run(delay);
    answersCome<Packet_C2S_ShopItemRefresh>(r).press({410, 30}).lift();
    EXPECT_EQ(r.timesSent<Packet_C2S_ShopItemRefresh>(), 1) << "answered after " << delay;
  }
}

TEST(RefreshableMall, WhatAStallHasBoughtUnderTheQuestionIsPaidOnce) {
  Robot r;
  r.logIn().open("CCNewMallDialog").answered().run(1).withhold<Packet_C2S_ShopItemBuy>();
  r.press({250, 30}).lift().run(0.6).tap("comfirm").run(6, 0.5).press({250, 30}).lift().run(0.6);
  EXPECT_TRUE(r.asked());
  answersCome<Packet_C2S_ShopItemBuy>(r).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_ShopItemBuy>(), 1);
}

TEST(RefreshableMall, APurchaseIsToldThoughHeHasLeftBeforeTheAnswer) {
  Robot r;
  r.logIn().open("CCNewMallDialog").answered().withhold<Packet_C2S_ShopItemBuy>();
  r.tap("dialog.shop.buy").tap("comfirm").tap("c52_1.png");
  EXPECT_TRUE(answersCome<Packet_C2S_ShopItemBuy>(r).toasted("pay.text19"));
}

TEST(Market, TradesFoodUpToTheDailyLimit) {
  Robot r;
  r.logIn([](Lord& lord) {
     lord.levels[player::kMarket] = 101;
     lord.character.silver = 1'000'000;
     lord.character.food = 5000;
   })
      .enterCity()
      .tapBuilding(10)
      .tapTag(1)
      .answered()
      .run(0.2);
  EXPECT_TRUE(r.sees("0/420000"));

  r.drag({280, 355}, {399, 355}).snapshot("market_half").tapAt({700, 305}).answered().run(0.2);
  const u32 bought = r.sent<Packet_C2S_BuyFood>().quantity;
  EXPECT_NEAR(bought, 210'000, 10);
  EXPECT_EQ(player::food(), 5000 + bought);

  r.tapAt({690, 235}).tapAt({700, 180}).answered().run(0.2);  // sells the most that the day allows
  EXPECT_EQ(r.sent<Packet_C2S_SaleFood>().quantity, 420'000 - bought);
  EXPECT_TRUE(r.sees("420000/420000"));

  EXPECT_TRUE(r.tapAt({590, 105}).sees("2500") && r.sees("2.50")) << "the black market takes twice the price";
  r.tapAt({700, 55}).answered();
  EXPECT_EQ(r.sent<Packet_C2S_BuyIllegalMarketFood>().quantity, 1000u);
}

TEST(Market, TheDailyLimitGrowsWithTheBuilding) {
  for (auto [level, limit] :
       {std::pair{1, 4000}, {100, 400'000}, {150, 1'400'000}, {200, 2'400'000}, {230, 8'400'000}}) {
    setBuildingLevel(player::kMarket, level);
    EXPECT_EQ(shops::market::dailyLimit(), limit) << level;
  }
}

TEST(Mall, MarksTheGoodsThatWereBoughtAndRefreshesForGold) {
  Robot r;
  r.logIn().enterCity().tapBuilding(9).tapTag(2).answered().withhold<Packet_C2S_ShopItemBuy>();
  EXPECT_TRUE(r.sees("00:29:5") || r.sees("00:30:00"));
  r.tap("dialog.shop.buy").tap("comfirm").answer<Packet_S2C_ShopItemBuy>(u32{1}).run(0.1).snapshot("mall_bought");
  EXPECT_EQ(r.sent<Packet_C2S_ShopItemBuy>().goodsId, 1u);
  EXPECT_FALSE(r.tap("dialog.shop.buy").asked());
  EXPECT_TRUE(r.tapAt({323, 311}).tap("dialog.shop.buy").asked());
  r.tap("cancel");

  const i64 gold = player::gold();
  r.tapAt({410, 30}).tap("c206_1.png").tap("comfirm").answered().tapAt({410, 30}).answered();
  EXPECT_EQ(gold - player::gold(), 10 + 20);
  EXPECT_TRUE(r.toasted("-20黄金"));
  EXPECT_FALSE(r.sees("d915.png"));
}

TEST(Mall, NewGoodsComeWhenTheCountdownEnds) {
  Robot r;
  r.logIn().open("CCNewMallDialog").answered();
  const auto shown = [] { return GlobelValue::s_shopItemInfo.shopItems.front().shopItemId; };
  const u32 first = shown();  // his day begins at noon
  EXPECT_NE((r.run(1805, 10).answered(), shown()), first);
}

TEST(Mall, EachRefreshCostsTenMoreUpToAHundred) {
  GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
  for (auto [made, percent, price] :
       {std::tuple{0, 100, 10}, {8, 100, 90}, {9, 100, 100}, {30, 100, 100}, {11, 80, 96}, {12, 80, 100}}) {
    GlobelValue::s_shopItemInfo.paidRefreshes = made;
    GlobelValue::s_activityIdAndDiscount[36] = {true, percent};
    EXPECT_EQ(shops::mallRefreshPrice(), price) << made;
  }
}

TEST(Mall, NewGoodsComeFourTimesADay) {
  setenv("TZ", "CST-8", 1);
  tzset();
  constexpr i64 kMidnight = 1'699'977'600, kMinute = 60;
  constexpr struct {
    int hour, minute, minutesLeft;
  } kCases[] = {{0, 0, 570}, {9, 30, 0}, {9, 31, 179}, {12, 31, 389}, {19, 1, 119}, {21, 1, 749}};
  for (const auto& each : kCases) {
    EXPECT_EQ(untilShopRenewal(kMidnight + (60 * each.hour + each.minute) * kMinute), each.minutesLeft * kMinute)
        << each.hour << ":" << each.minute;
  }
}

TEST(Shop, SellsOnceForExactlyThePriceAndRemembersTheChoice) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.silver = 2 * 1600; }).open("CCShopDialog").tapAt({147, 368});
  r.withhold<Packet_C2S_BuyEquipment>().tap("lk.gm").tap("lk.gm");
  EXPECT_EQ(r.timesSent<Packet_C2S_BuyEquipment>(), 1);
  EXPECT_TRUE(answersCome<Packet_C2S_BuyEquipment>(r).toasted("[黑铁刀]"));
  r.tap("c52_1.png").open("CCShopDialog").tap("lk.gm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_BuyEquipment>().itemId, 2u);
  EXPECT_TRUE(r.tap("lk.gm").toasted("lk.notice.error2"));
  EXPECT_EQ(r.timesSent<Packet_C2S_BuyEquipment>(), 2);
}

TEST(DiscountShop, APackIsSoldOutWithItsStockToo) {
  GlobelValue::s_activityDiscountShopItems.resize(1);
  auto& offer = GlobelValue::s_activityDiscountShopItems[0];
  offer.limitNum = 100, offer.count = 5, offer.price = 85, offer.discount = 8;
  for (auto [sold, bought, soldOut] : {std::tuple{40u, 2u, false}, {100u, 2u, true}, {40u, 5u, true}}) {
    GlobelValue::s_discountshopinfo.gifts = {{0, sold}};
    GlobelValue::s_discountshopgiftbuynum.gifts = {{0, bought}};
    DiscountPacks packs;
    packs.takeCounts();
    EXPECT_EQ(DiscountPacks::soldOut(packs[0]), soldOut) << sold << " " << bought;
    EXPECT_EQ(DiscountPacks::fullPrice(packs[0]), 100);
  }
}

TEST(DiscountShop, APurchaseIsToldThoughHeHasLeftBeforeTheAnswer) {
  for (const char* shop : {"CCDiscountShopDialog", "NewActivityDiscountShop"}) {
    Robot r;
    r.logIn().withhold<Packet_C2S_DiscountShopGiftBuy>();
    Node* window = openWindow(shop);
    r.run(0.6).answered().tap("c68_1.png").tap("comfirm");
    window->removeFromParent();
    EXPECT_TRUE(answersCome<Packet_C2S_DiscountShopGiftBuy>(r).toasted("discountshop.text08")) << shop;
  }
}

TEST(DiscountShop, TwoPurchasesAreToldThoughTheFirstAnswerComesAfterTheSecondOrder) {
  for (const char* shop : {"CCDiscountShopDialog", "NewActivityDiscountShop"}) {
    Robot r;
    r.logIn().withhold<Packet_C2S_DiscountShopGiftBuy>().open(shop).answered();
    for (int order = 0; order < 2; ++order) r.tap("c68_1.png").tap("comfirm").run(7.5, 0.1);
    EXPECT_EQ(r.timesSent<Packet_C2S_DiscountShopGiftBuy>(), 2);
    answersCome<Packet_C2S_DiscountShopGiftBuy>(r);
    EXPECT_EQ(std::ranges::count(r.toasts(), gameText("discountshop.text08")), 2) << shop;
  }
}

TEST(DiscountShop, SaysThatAPackCostsMoreThanHeHas) {
  for (const char* shop : {"CCDiscountShopDialog", "NewActivityDiscountShop"}) {
    Robot r;
    r.logIn([](Lord& lord) { lord.character.gold = 79; }).open(shop).answered().tap("c68_1.png");
    EXPECT_TRUE(r.toasted("rich.label.goldNotEnough") && !r.asked()) << shop;
  }
}

TEST(DiscountShop, SellsAPackUntilTheAllowanceIsUsed) {
  Robot r;
  r.logIn().open("CCDiscountShopDialog").answered();
  EXPECT_TRUE(r.sees("38/50"));
  EXPECT_TRUE(r.press({245, 325}).snapshot("pack_contents").sees("银币*50000"));
  EXPECT_FALSE(r.lift().sees("银币*50000"));

  r.tapAt({220, 230}).tap("comfirm").answered().run(0.2);
  EXPECT_TRUE(r.sees("37/50") && r.sees("1/2"));
  r.answer<Packet_S2C_DiscountShopGiftBuyTotalNum>(u32{7}, u32{1}).run(0.2);  // no such pack
  r.tapAt({220, 230}).tap("comfirm").answered().run(0.2);
  EXPECT_FALSE(r.tapAt({220, 230}).asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_DiscountShopGiftBuy>(), 2);

  r.tell([](Reply& reply) { reply.lord.character.gold = 54'321; }).run(1.1);
  EXPECT_TRUE(r.sees("54321"));
}

TEST(Market, TradesNothingBeforeItsPriceIsKnown) {
  Robot r;
  r.logIn().open("CCMarketDialog").answered().run(0.2).tap("c52_1.png");
  const i64 silver = player::silver();
  r.withhold<Packet_C2S_LoadMarketInfo>().open("CCMarketDialog").run(0.2).tapAt({690, 105}).tapAt({700, 55}).answered();
  EXPECT_EQ(player::silver(), silver);
}

TEST(Market, BuysNoMoreThanTheGranaryStillHoldsAndOpensItsPanelsAgain) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.food = 5000; }).open("CCMarketDialog").answered().run(0.2);
  r.tapAt({690, 360});
  const i64 room = shops::market::roomForFood();
  r.tell([room](Reply& reply) { reply.lord.character.food += room - 1000; }).run(0.2);
  r.tapAt({700, 305}).answered().run(0.2);
  EXPECT_EQ(r.sent<Packet_C2S_BuyFood>().quantity, 1000u);
  r.tapAt({590, 235}).tapAt({700, 180}).answered().run(0.2);
  r.tapAt({690, 360}).tapAt({700, 305}).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_BuyFood>(), 2) << "the granary has room again";
}

TEST(DiscountShop, NewPacksTakeThePlaceOfThoseOnShow) {
  Robot r;
  r.logIn().open("CCDiscountShopDialog").answered().tapAt({220, 230});
  GlobelValue::s_activityDiscountShopItems[0].price = 77;
  EXPECT_FALSE(r.run(0.1).asked());
  EXPECT_TRUE(r.answered().sees("77"));
}

TEST(DiscountShop, SellsNoMoreThanTheAllowanceThoughTheAnswersAreLate) {
  for (const char* window : {"CCDiscountShopDialog", "NewActivityDiscountShop"}) {
    Robot r;
    r.logIn().withhold<Packet_C2S_DiscountShopGiftBuy>().open(window).answered();
    for (int pack = 0; pack < 2; ++pack) r.tap("c68_1.png").run(0.6).tap("comfirm").run(7.5, 0.1);
    EXPECT_TRUE(r.tap("c68_1.png").run(0.6).asked());
    answersCome<Packet_C2S_DiscountShopGiftBuy>(r).tap("comfirm");
    EXPECT_EQ(r.timesSent<Packet_C2S_DiscountShopGiftBuy>(), 2) << window;
  }
}

TEST(DiscountShop, TellsOfEachPackAlsoWhenTheAnswersAreLate) {
  Robot r;
  r.logIn().withhold<Packet_C2S_DiscountShopGiftBuy>().open("CCDiscountShopDialog").answered();
  r.tapAt({220, 230}).tap("comfirm").run(6).tapAt({405, 230}).tap("comfirm").run(0.2);
  answersCome<Packet_C2S_DiscountShopGiftBuy>(r);
  EXPECT_TRUE(r.sees("37/50") && r.sees("44/50"));
}
