#include "protocol/warehouse.h"
#include "engine/menu.h"
#include "host/server/sample.h"
#include "items/warehouse/stock_list.h"
#include "items/warehouse/warehouse_window.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/items/resource_popup.h"
#include "ui/kit/catalogue.h"

using namespace items;

TOUR_WINDOWS("src/items/warehouse");

namespace {

constexpr int kJiangWei = 1597;

Robot& openWith(Robot& r, const char* json) {
  return r.withhold(1341).open("CCResStorageDialog").answer<Packet_S2C_LoadResourceWarehouse>(Str<2000>(json)).run(0.1);
}

Robot& scrollToTokens(Robot& r) {
  ResStorageList& list = *r.find<ResStorageList>();
  float below = 0;
  for (const auto& [category, entries] : GlobelValue::s_loadResourceWarehouse)
    below += category > 15 ? 30 + 85 * ((entries.size() + 6) / 7) : 0;
  list.setContentOffset({0, -below});
  return r.tap("Image/Item/token1.png").run(0.3);
}

}  // namespace

TEST(Warehouse, ListsOnlyWhatIsKnownAndHeld) {
  Robot r;
  const Stock stock = sortStock(
      R"({"12": 5000000000, "13": 0, "15": "7", "999": 3, "24": [[3, 2], [1, 9], [777, 1], 5], "64": [1, 777], "80": [[2]]})");
  ASSERT_EQ(stock.size(), 3u);
  EXPECT_EQ(stock.at(0).size(), 1u);
  EXPECT_EQ(stock.at(1).at(0).name, "玄铁");
  EXPECT_EQ(stock.at(2).at(0).count, 5'000'000'000);
  EXPECT_TRUE(sortStock("[1, 2").empty());
}

TEST(Warehouse, ADoubleTapLeadsToWhereAThingIsSpent) {
  const std::pair<const char*, const char*> kWays[] = {
      {R"({"13": 1})", "CCTowerFightDialog"},        {R"({"26": 1})", "CCGeneralDialog"},
      {R"({"12": 1})", "CCNewGeneralSoulDialog"},    {R"({"50": [[11, 1]]})", "CCIntensifyDialog"},
      {R"({"64": [1]})", "CCSpecialGeneralDevelop"},
  };
  Robot r;
  r.logIn();
  for (const auto& [json, window] : kWays) {
    Node* first = openWith(r, json).find<ResStorageList>()->container()->child<Menu>()->childByTag(1);
    r.tap(first).run(0.3);
    EXPECT_FALSE(catalogue::isOpen(window)) << window;
    r.tap(first).tap(first).tap(first).run(0.3).answered();
    EXPECT_TRUE(catalogue::isOpen(window)) << window;
    director().replaceAllScenes(make<Scene>());
    r.settle();
  }
}

TEST(Warehouse, TokensAreSoldAndExchanged) {
  Robot r;
  r.logIn().open("CCResStorageDialog").answered();
  scrollToTokens(r).tap("lk.appiont.mc").tap("d388.png").tap("d388.png");
  EXPECT_TRUE(r.sees("可得60橙晶"));
  const int jade = GlobelValue::clientOrangeNum;
  EXPECT_TRUE(r.tap("milleniumprison.ok").answered().sees("*57"));
  EXPECT_EQ(GlobelValue::clientOrangeNum, jade + 60);

  scrollToTokens(r).tap("etch.synthesis.text5").snapshot("exchange").tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_TokenExchangeGeneral_Req>().tokenId, 1u);
  EXPECT_TRUE(roster::findListed(kJiangWei)) << "he is among his generals";
  EXPECT_TRUE(scrollToTokens(r).sees("*7"));
  EXPECT_FALSE(r.sees("etch.synthesis.text5"));
}

TEST(Warehouse, TheCardComesBackWithTheNextThing) {
  Robot r;
  openWith(r.logIn(), R"({"80": [[1, 60], [2, 60]]})");
  auto* list = r.find<ResStorageList>();
  list->select(4);
  r.answer(Packet_S2C_CrossBattle_AddPellet()).run(0.2);
  r.answer<Packet_S2C_LoadResourceWarehouse>(Str<2000>(R"({"80": [[1, 60]]})")).run(0.3);
  ASSERT_FALSE(list->selected());
  r.tap(list->container()->child<Menu>()->childByTag(1)).run(0.4);
  EXPECT_TRUE(r.find<ResStorageItemInfoPanel>()->visible());
}

TEST(Warehouse, NobodyWhoServesIsBoughtAgain) {
  constexpr u32 kZhaoYun = 4, kHisToken = 2;
  Robot r;
  r.logIn();
  Packet_C2S_GeneralEpiphany::of(kZhaoYun).send();
  Packet_C2S_TokenExchangeHistory_Req().send();
  r.answered();
  EXPECT_EQ(GlobelValue::s_tokenGenerals, std::vector<i32>{kHisToken});
}

TEST(Warehouse, WhoComesBackSeesWhatHeHasLeft) {
  Robot r;
  openWith(r.logIn(), R"({"51": 36000})").withhold(1341, false).tap("shop.res.use").answered().run(0.6);
  r.tapTag(3).tap("athletics.exchange.text4").answered().tap("c272_1.png").answered();
  EXPECT_EQ(r.find<ResStorageList>()->selected()->count, 35200);
}

TEST(Warehouse, TheMaterialsOfTheMilitaryOfficeLeadThere) {
  Robot r;
  r.logIn().open("CCResStorageDialog").answered();
  const Stock& stock = GlobelValue::s_loadResourceWarehouse;
  EXPECT_EQ(stock.at(1).size(), 4u) << "the office's are listed twice";
  int before = 0;
  for (const auto& [category, entries] : stock) before += category < 16 ? entries.size() : 0;
  r.find<ResStorageList>()->select(before);
  r.tap("shop.res.use").answered();
  EXPECT_TRUE(catalogue::isOpen("CMilitaryOfficeBase"));
}

TEST(Warehouse, TheNextSaleIsOfTheSameTokens) {
  Robot r;
  r.logIn();
  GlobelValue::resStorageIndex = 0;
  openWith(r, R"({"80": [[1, 60], [2, 60]]})");
  r.tap(r.find<ResStorageList>()->container()->child<Menu>()->childByTag(5)).run(0.4);  // behind three stones
  const auto holds = [&](const char* json) {
    r.answer(Packet_S2C_CrossBattle_AddPellet()).run(0.2);  // news after which the warehouse asks again
    r.answer<Packet_S2C_LoadResourceWarehouse>(Str<2000>(json)).run(0.3);
  };
  holds(R"({"80": [[1, 60], [2, 59]]})");
  EXPECT_EQ(r.find<ResStorageList>()->selected()->ident, 2);
  holds(R"({"80": [[1, 60]]})");
  EXPECT_FALSE(r.find<ResStorageList>()->selected());
}

TEST(Warehouse, ACancelledSaleClosesNoOtherOne) {
  Robot r;
  r.logIn().open("CCResStorageDialog").answered();
  scrollToTokens(r).withhold<Packet_C2S_TokenSell_Req>().tap("lk.appiont.mc").tap("d388.png").tap("milleniumprison.ok");
  r.tap("dialog.appoint.autosell.text10").run(5.1, 0.1).tap("lk.appiont.mc");
  EXPECT_TRUE(answersCome<Packet_C2S_TokenSell_Req>(r).sees("milleniumprison.ok"));
}
