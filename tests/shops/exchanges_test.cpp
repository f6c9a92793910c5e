#include "city/city_map.h"
#include "config/lookups/state_lookups.h"
#include "engine/menu.h"
#include "host/server/sample.h"
#include "items/warehouse/stock_list.h"
#include "protocol/character.h"
#include "protocol/city_defense.h"
#include "protocol/requests/arena.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/shops.h"
#include "protocol/warehouse.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"
#include "ui/kit/pieces.h"
#include "ui/widgets/text_input.h"

using Map = city::CCGameMapBackLayer;

TOUR_WINDOWS("src/shops");

namespace {

void typeCount(Robot& r, const char* digits) {
  r.tap(r.find<TextFieldTTFDefaultTest>()->field()).type("\b\b\b").type(digits);
}

// The second and later sections of the credit page lie below its view.
void scrollDown(Robot& r) { r.drag({560, 100}, {560, 400}).run(2); }

// Drags the city until the walker is clear of the bars.
Robot& tapWalker(Robot& r, Map::WalkerTag tag) {
  Node* walker = r.find<Map>()->walker(tag);
  for (int drags = 0; drags < 5 && walker; ++drags) {
    const Vec way = kScreenCentre - r.placeOf(walker);
    if (way.length() < 80) break;
    r.drag(kScreenCentre, kScreenCentre + way * std::min(1.f, 150 / way.length())).run(0.5);
  }
  return r.tap(walker);
}

}  // namespace

TEST(Merchants, ConvertAMaterialAndSellForArenaPoints) {
  Robot r;
  foldIcons(r.enterCity());
  tapWalker(r, Map::kMaterialMerchant).run(0.2).tap("美酒").tapAt({583, 315}).tap("c281_1.png").tapAt({320, 158});
  EXPECT_EQ(r.timesSent<Packet_C2S_EpiphanyMaterialExchange>(), 0);  // the slider starts at nothing
  r.drag({307, 288}, {700, 288}).snapshot("single_exchange").tapAt({320, 158}).answered().run(0.3);
  EXPECT_EQ(r.sent<Packet_C2S_EpiphanyMaterialExchange>().recordId, 2u);
  EXPECT_EQ(r.sent<Packet_C2S_EpiphanyMaterialExchange>().count, 600u);
  EXPECT_TRUE(r.sees("*1100"));
  r.tap("c52_1.png").run(0.1);

  tapWalker(r, Map::kArenaMerchant).answered().tap("athletics.exchange.text4").answered();
  EXPECT_EQ(r.sent<Packet_C2S_AthleticsExchangeItem>().goodId, 1u);
  EXPECT_TRUE(r.sees("35700"));

  r.tapTag(6).snapshot("arena_general").tap("athletics.exchange.text4").tap("comfirm").answered();
  EXPECT_TRUE(r.sees("2/3"));
  r.tapAt({575, 34});  // a general comes only once
  EXPECT_FALSE(r.asked());
  r.tapTag(3).tap("athletics.exchange.text4").answered().tap("athletics.exchange.text4");
  EXPECT_TRUE(r.toasted("athletics.exchange.text11"));
  EXPECT_EQ(r.timesSent<Packet_C2S_AthleticsExchangeItem>(), 3);

  EXPECT_TRUE(r.tapTag(72).answered().sees("cities.battle.text83"));
}

TEST(Merchants, ALookThatHeChoosesFromAGeneralsCardShowsThereAtOnce) {
  constexpr u32 kGardenLook = 101, kLiuBei = 1;
  Robot r;
  r.logIn().open("CExchangeAthleticDialog").answered().tapTag(7).answered();
  Packet_C2S_ExtraGeneralSkinUse::of(kGardenLook, kLiuBei).send();
  EXPECT_TRUE(r.answered().sees("liubei_garden"));
}

TEST(Merchants, AGeneralWhoHasComeUnderTheQuestionIsNotPaidForAgain) {
  using Exchange = Packet_C2S_AthleticsExchangeItem;
  for (const char* shop : {"CExchangeAthleticDialog", "CCAthleticsExchangeDialog"}) {
    Robot r;
    r.logIn().open(shop).answered().withhold<Exchange>().tapTag(6);
    r.tap("athletics.exchange.text4").tap("comfirm").run(31, 0.5).tap("athletics.exchange.text4").run(0.6);
    EXPECT_TRUE(r.asked()) << shop;
    answersCome<Exchange>(r).tap("comfirm");
    EXPECT_EQ(r.timesSent<Exchange>(), 1) << shop;
  }
}

TEST(Merchants, AGeneralWhoComesUnderTheQuestionAboutAnotherGoodIsTheOneWhoIsHis) {
  using Exchange = Packet_C2S_AthleticsExchangeItem;
  Robot r;
  r.logIn().open("CExchangeAthleticDialog").answered().withhold<Exchange>().tapTag(6);
  r.tap("athletics.exchange.text4").tap("comfirm").run(31, 0.5).tapTag(5).tap("athletics.exchange.text4").run(0.6);
  EXPECT_TRUE(r.asked());
  EXPECT_TRUE(answersCome<Exchange>(r).toasted("曹操"));
  EXPECT_FALSE(r.tap("cancel").tapTag(6).run(0.6).tap("athletics.exchange.text4").asked());
}

TEST(Merchants, AFullBagRefusesOnlyWhatGoesIntoIt) {
  using Exchange = Packet_C2S_AthleticsExchangeItem;
  constexpr int kBox = 1, kSilver = 3;
  Robot r;
  r.logIn().open("CExchangeAthleticDialog").answered();
  GlobelValue::charInfo.bagUsed = GlobelValue::charInfo.bagCapacity;
  r.tapTag(kSilver).tap("athletics.exchange.text4").answered().run(0.6);
  EXPECT_EQ(r.timesSent<Exchange>(), 1);
  r.tapTag(kBox).tap("athletics.exchange.text4").answered();
  EXPECT_EQ(r.timesSent<Exchange>(), 1);
  EXPECT_TRUE(r.toasted("cities.battle.text89"));
}

TEST(IronExchange, OpensFromTheWarehouseStartsAtTheMostAndRefusesTooFewStones) {
  Robot r;
  r.logIn()
      .withhold(1341)
      .open("CCResStorageDialog")
      .answer<Packet_S2C_LoadResourceWarehouse>(Str<2000>("{}"))
      .run(0.1);
  r.tap(r.find<items::ResStorageList>()->container()->child<Menu>()->childByTag(1)).run(0.3).tap("shop.res.use");
  EXPECT_FALSE(r.run(0.2).sees("shop.res.title"));
  r.tap("c281_1.png").tapAt({320, 158}).answered().run(0.3);
  EXPECT_EQ(r.sent<Packet_C2S_Exchanges_DeityStones>().count, 4u);  // of 23, at 5 to 1
  EXPECT_TRUE(r.tap("c281_1.png").toasted("shenshi.exchange.notenough"));
}

TEST(IronExchange, CountsThePiecesOfAStack) {
  constexpr u32 kSilverChest = 1011;
  Robot r;
  r.logIn([](Lord& lord) { lord.addItem(kSilverChest, 700); }).open("CCYunTieExchangeDialog").answered();
  u32 pieces = 0;
  for (const practice::Item& item : r.lord().bag) pieces += item.itemId == kSilverChest ? item.count : 0;
  EXPECT_TRUE(r.sees("*" + std::to_string(pieces)));
}

TEST(CreditExchange, TypedCountsStopAtTheCapOfPrestige) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.prestige = 999'000; }).open("CExchangemilitaryDialog").answered();
  r.tapAt({180, 170}).snapshot("credit_resource").tap("cities.battle.text85");
  typeCount(r, "9999999999");
  r.snapshot("credit_count").tapAt({320, 160}).tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_CityDefenseBattleExchangeResource>().points, 100u);
  EXPECT_EQ(player::prestige(), 1'000'000);
  EXPECT_TRUE(r.sees("4900"));
  EXPECT_TRUE(r.tap("cities.battle.text85").toasted("cities.battle.text150"));
}

TEST(CreditExchange, PlusStopsBelowTheCreditAndMaximumReachesIt) {
  Robot r;
  r.logIn([](Lord& lord) {
     lord.stocks[{cost_type::kCityBattleCredit, 0}] = 300;
   })
      .open("CExchangemilitaryDialog")
      .answered();
  scrollDown(r);
  r.tapTag(29 | 1 << 16).snapshot("credit_etch").tap("cities.battle.text85").tap("d388.png").tap("d388.png");
  EXPECT_EQ(r.find<TextFieldTTFDefaultTest>()->text(), "2");
  r.tap("dialog.cg.text16").tapAt({320, 160}).answered();
  const auto sent = r.sent<Packet_C2S_CityDefenseBattleExchangeEtched>();
  EXPECT_EQ(std::tuple(sent.points, sent.etchId, sent.quality), std::tuple(300, 29, 1));
}

TEST(JadeMerchant, SellsAndConvertsNoMoreThanThePlayerHas) {
  Robot r;
  r.logIn().open("CCSuperBusinessDialog").answered();
  EXPECT_TRUE(r.tapAt({515, 55}).toasted("superbusiness.purplelack"));
  r.tapAt({245, 170}).tapAt({515, 55}).tap("comfirm").answered().run(0.2);
  EXPECT_EQ(r.sent<Packet_C2S_BuyEquipment>().itemId, 205u);
  EXPECT_EQ(GlobelValue::clientPurpleNum, 20);
  EXPECT_TRUE(r.toasted("紫电刀"));

  r.tap("superbusiness.exchangegoods3").snapshot("jade_conversion");
  typeCount(r, "12");
  r.tap("seatrade.sure").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ExchangeJadeOrange>().count, 2u);
  EXPECT_EQ(GlobelValue::clientOrangeNum, 362);
}

TEST(CreditExchange, TheCreditIsThatWhichTheServerHasToldLast) {
  Robot r;
  r.logIn().open("CExchangemilitaryDialog").answered();
  EXPECT_TRUE(r.answer<Packet_S2C_CityDefenseBattleShowCredit>(4321u).run(0.1).sees("4321"));
}
