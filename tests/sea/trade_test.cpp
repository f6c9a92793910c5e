#include "harbour.h"
#include "host/server/sample.h"
#include "platform/clock.h"
#include "protocol/character.h"
#include "protocol/requests/account.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/sea.h"
#include "protocol/sea_trade.h"
#include "protocol/workshop.h"
#include "sea/trade/hold.h"
#include "sea/trade/sea_lanes.h"
#include "sea/trade/trade_panels.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/sea_cargo.h"
#include "support/late_answers.h"
#include "ui/kit/list.h"
#include "ui/kit/navigation.h"

namespace {

using Pairs = std::vector<std::pair<int, int>>;

constexpr u64 kLuSu = 0x1'0000'0102, kShiXie = 0x1'0000'0104;

Pairs cargoSent(Robot& r) {
  Pairs cargo;
  for (const auto& goods : r.sent<Packet_C2S_SeaTradeStart>().goods) cargo.emplace_back(goods.goodId, goods.goodNums);
  return cargo;
}

TEST(SeaTrade, TheLordSailsHelpsRobsAndWatchesTheBattle) {
  Robot r;
  atTheHarbour(r).tap("贸易").answered().run(0.2).answered();
  r.tapAt({92, 295}).tap("茶叶").snapshot("goods_picker").tap("seatrade.sure");
  r.tapAt({236, 295}).tap("+").snapshot("amount_picker").tap("seatrade.sure");
  r.tapAt({236, 250}).tap("-").tap("-").tap("seatrade.sure");
  r.withhold<Packet_C2S_SeaTradeStart>().tap("seatrade.new.go2").tap("seatrade.new.go2");
  EXPECT_EQ(r.timesSent<Packet_C2S_SeaTradeStart>(), 1);
  EXPECT_EQ(cargoSent(r), (Pairs{{5, 15}, {26, 10}, {26, 10}}));
  r.answer<Packet_S2C_SeaTradeStart>(u8{1}).run(0.4);
  EXPECT_TRUE(r.toasted("seatrade.enterinerror2"));
  r.withhold<Packet_C2S_SeaTradeStart>(false).tap("seatrade.new.go2").answered().run(1.1);
  EXPECT_TRUE(r.sees("09 : 5"));

  r.tap("seatrade.new.ships.acc");
  EXPECT_TRUE(r.toasted("seatrade.nochoose"));
  r.tap("鲁肃Lv135").tap("seatrade.new.ships.acc").answered();
  EXPECT_EQ(r.sent<Packet_C2S_SeaTradeAccelerate>().shipId, kLuSu);
  r.tap("士燮Lv150").tap("seatrade.new.ships.rob").answered();
  EXPECT_EQ(r.sent<Packet_C2S_SeaTradeRob>().shipId, kShiXie);
  EXPECT_TRUE(r.run(5).snapshot("trade_log").sees("折合银币*3000") && !r.waiting());
  r.tap("seatrade.new.log.report");
  EXPECT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
}

TEST(SeaTrade, AShipThatIsHomePaysWithoutAWindowBeingOpened) {
  Robot r;
  atTheHarbour(r).tap("贸易").answered().run(0.2).answered().tap("seatrade.new.go2").answered();
  const i64 silver = player::silver();
  for (bool home : {false, true}) {
    r.run(300, 1);
    Packet_C2S_KeepActive().send();
    EXPECT_EQ(r.answered().lord().character.silver > u64(silver), home);
  }
  EXPECT_GT(player::silver(), silver);
}

TEST(SeaTrade, SilkFromHisWorkshopIsSoldAndNotBoughtAgain) {
  constexpr u32 kSilk = 3;
  Robot r;
  r.logIn();
  const auto stock = [&r] {
    Packet_C2S_WorkShopInfo().send();
    return r.answered(), GlobelValue::workShopInfo.items.front().stock;
  };
  const u32 made = stock();
  const i64 silver = player::silver();
  Packet_C2S_SeaTradeStart sail;
  sail.goods = {{kSilk, 3}};
  sail.send();
  EXPECT_EQ((r.answered(), player::silver()), silver);
  EXPECT_EQ(stock(), made - 3);
  r.run(601, 1);
  Packet_C2S_KeepActive().send();
  EXPECT_EQ((r.answered(), player::silver()), silver + 3 * 800);
}

TEST(SeaTrade, SwitchedOnTheAssistantSailsWithTheSavedCargo) {
  Robot r;
  atTheHarbour(r).tap("自动贸易").tapAt({520, 210}).tap("seatrade.new.autotrade.close");
  EXPECT_TRUE(assistant::isOn(assistant::kSeaTrade, assistant::kSaved));
  ASSERT_TRUE(r.until([&] { return r.timesSent<Packet_C2S_SeaTradeStart>() == 1; }, 3));
  EXPECT_EQ(cargoSent(r), Pairs(4, {26, 10}));
}

TEST(Voyage, FromTheChartTheHoldIsLoadedAndThePortMapReached) {
  Robot r;
  r.logIn().open("CCSeaBusiEnterDialog").run(0.1).answered().tap("c253_1.png").answered().settle().answered();
  auto* lanes = r.find<sea::SeaLanes>();
  r.tap(lanes->find(kLuSu)).answered().snapshot("voyage_owner");
  EXPECT_TRUE(r.sees("鲁肃"));
  r.tap("seatrade.robber").answered();
  EXPECT_EQ(r.sent<Packet_C2S_SeaTradeRob>().shipId, kLuSu);
  r.answer<Packet_S2C_SeaTradeRobBattle>(u8{0}, Str<36>("鲁肃"), Str<36>(r.lord().name), u64{1}).run(4.5);
  EXPECT_TRUE(r.sees("seatrade.protected"));

  Packet_S2C_WorkShopInfo workshop;
  workshop.items = {{.itemId = 3, .stock = 5, .lastValue = 80}, {.itemId = 9, .stock = 5}};
  r.withhold<Packet_C2S_WorkShopInfo>().tap("c251_1.png").answer(workshop).frame().tap("seatrade.sail");
  EXPECT_TRUE(r.toasted("seatrade.nogoods"));
  r.tapAt({328, 275}).tapAt({328, 275});
  r.press({160, 160}).moveTo({160, 200}).moveTo({517, 200}).lift().tap("-").tap("seatrade.sure");
  r.tapAt({517, 300}).run(4).snapshot("wharf_loaded");
  for (u32 gold : {4, 5}) {
    GlobelValue::charInfo.gold = gold;
    r.tap("seatrade.windsail").tap("comfirm").answered();
    EXPECT_EQ(r.timesSent<Packet_C2S_SeaTradeStart>(), gold == 5);
  }
  EXPECT_EQ(cargoSent(r), (Pairs{{3, 1}, {4, 9}, {4, 10}, {4, 10}}));
  EXPECT_FALSE(r.sees("seatrade.chauncang"));

  r.tap("seatrade.exit").settle();
  EXPECT_EQ(r.timesSent<Packet_C2S_SeaTradeLeavePort>(), 1);
  EXPECT_TRUE(runningSceneIs("CCSeaCityScene") && r.sees(strf("Lv%d", player::buildingLevel(player::kHarbour))));
}

TEST(Voyage, AShipIsShownWithItsOwner) {
  Robot r;
  r.logIn().open("CCSeaBusiEnterDialog").run(0.1).answered().tap("c253_1.png").answered().settle().answered();
  const auto* lanes = r.find<sea::SeaLanes>();
  r.withhold<Packet_C2S_SeaTradeOtherInfo>().forgetSent().tap(lanes->find(kLuSu)).tap(lanes->find(kShiXie));
  EXPECT_TRUE(answersCome<Packet_C2S_SeaTradeOtherInfo>(r).sees("士燮"));
}

TEST(Hold, ASlotMadeAfterARemovalIsUnloadedAlone) {
  Robot r;
  sea::Hold hold;
  hold.goods[0] = {.costType = 1, .price = 0};
  EXPECT_EQ(hold.maxNum(0), 40);
  hold.refreshGoodInShip(0, 20);
  hold.refreshDelGoodInShip(hold.slots()[0].serial, 10);
  hold.refreshGoodInShip(0, 10);
  hold.refreshDelGoodInShip(hold.slots()[1].serial, 3);
  EXPECT_EQ(hold.getTotalGoodByTag(0), 17);

  for (auto [place, level, id] : {std::array{3, 60, 8}, {3, 100, 7}, {7, 200, 13}, {8, 139, 12}, {8, 140, 14}})
    EXPECT_EQ(sea::Hold::goodId(place, level), u32(id));
}

TEST(SeaTrade, TheListOfShipsCanBeReadWhileOthersSail) {
  Robot r;
  atTheHarbour(r).tap("贸易").answered().run(0.2).answered();
  const auto ship = [](int number) {
    Packet_S2C_SeaTradeShipInfo told;
    SeaShip& ship = told.ship;
    ship.ownerId = 5000 + number;
    ship.ownerLevel = number;
    ship.secondsAtSea = 3600;
    ship.ownerName = "S" + std::to_string(number);
    ship.receivedAt.at = clocks::now();
    return told;
  };
  for (int i = 1; i <= 60; ++i) r.answer(ship(i)).frame();
  r.run(0.3);
  const auto lists = r.all<ListView>();
  auto* ships = *std::find_if(lists.begin(), lists.end(),
                              [](ListView* each) { return each->ancestor<sea::SeaTradeShipsLayer>(); });
  ships->pick(0);
  ships->scrollTo(40);
  const float y = r.placeOf(ships->cell(40)).y;
  r.answer(ship(0)).run(0.1);
  EXPECT_NEAR(r.placeOf(ships->cell(41)).y, y, 1);
}

TEST(SeaTrade, HisFleetsArrivalFollowsEachNewsOfHisShip) {
  Robot r;
  atTheHarbour(r).tap("贸易").answered().run(0.2).answered().tap("seatrade.new.go2").answered().run(1.1);
  EXPECT_TRUE(r.sees("09 : 5"));
  Packet_S2C_SeaTradeShipInfo news;
  news.ship.ownerId = GlobelValue::tradeLoadSelfInfo.shipId;
  news.ship.secondsAtSea = 95;
  r.answer(news).run(1.1);
  EXPECT_TRUE(r.sees("01 : 3"));
}

TEST(SeaTrade, OfTheNewsDuringAReplayTheLastHolds) {
  Robot r;
  atTheHarbour(r).tap("贸易").answered().run(0.2).answered().tap("seatrade.new.go2").answered().run(1.1);
  r.tap("士燮Lv150").tap("seatrade.new.ships.rob").answered().run(5).tap("seatrade.new.log.report");
  ASSERT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
  Packet_S2C_SeaTradeShipInfo news;
  news.ship.ownerId = GlobelValue::tradeLoadSelfInfo.shipId;
  for (u32 left : {500u, 300u}) news.ship.secondsAtSea = left, r.answer(news).run(1);
  goBack();
  EXPECT_TRUE(r.settle().run(1.2).sees("04 : 5"));
}

TEST(SeaTrade, TheWindIsPaidOnceInAStall) {
  Robot r;
  atTheHarbour(r).tap("贸易").answered().run(0.2).answered().withhold<Packet_C2S_SeaTradeStart>();
  r.withhold<Packet_C2S_KeepActive>();
  for (int i = 0; i < 2; ++i) r.tap("seatrade.new.go1").run(0.6).tap("comfirm").run(31, 0.5);
  EXPECT_EQ(r.timesSent<Packet_C2S_SeaTradeStart>(), 1);
}

TEST(SeaTrade, GoodsAndTheWindAreLoadedForTheGoldThatHeHas) {
  for (bool wharf : {false, true}) {
    Robot r;
    r.logIn().withhold<Packet_C2S_SeaTradeStart>();
    for (XmlRecord good : sea::harbourGoods()) good.set("costType", "2"), good.set("costValue", "1");
    r.open(wharf ? "GoodWharfDialog" : "SeaTradeDialog").answered().run(0.2).answered();
    if (wharf) r.tapAt({160, 160});
    const int goods = wharf ? 1 : 40;
    for (int gold : {goods + 4, goods + 5}) {
      GlobelValue::charInfo.gold = gold;
      r.tap(wharf ? "seatrade.windsail" : "seatrade.new.go1").run(0.6).tap("comfirm");
      EXPECT_EQ(r.timesSent<Packet_C2S_SeaTradeStart>(), gold == goods + 5) << wharf;
    }
  }
}

TEST(SeaTrade, ARefusalIsToldThoughHeHasLeftTheWharf) {
  Robot r;
  r.logIn().withhold<Packet_C2S_SeaTradeStart>().open("GoodWharfDialog").answered();
  r.tapAt({160, 160}).tap("seatrade.sail").tap("c52_1.png").answer<Packet_S2C_SeaTradeStart>(u8{1}).run(0.1);
  EXPECT_TRUE(r.toasted("seatrade.enterinerror2"));
}

TEST(SeaTrade, EachRobberyDuringAReplayIsLogged) {
  Robot r;
  atTheHarbour(r).tap("贸易").answered().run(0.2).answered();
  for (const char* robber : {"甘宁", "周泰"}) {
    Packet_S2C_SeaTradeRob news;
    news.wasRobbed = 1;
    news.goods = -1;
    news.otherName = robber;
    r.answer(news);
  }
  r.run(0.2);
  ASSERT_EQ(sea::SeaTradeLogLayer::all_logs.size(), 2u);
  EXPECT_NE(sea::SeaTradeLogLayer::all_logs[0].text.find("甘宁"), std::string::npos);
}

TEST(SeaTrade, ALookAtASlotsGoodsLeavesThemAsTheyAre) {
  Robot r;
  atTheHarbour(r).tap("自动贸易");
  const auto before = r.texts();
  r.tapAt({236, 315}).run(0.1).tap("seatrade.sure").run(0.1);
  EXPECT_EQ(r.texts(), before);
}

TEST(SeaTrade, TheAssistantsSlotsHoldAtLeastOneLoad) {
  Robot r;
  atTheHarbour(r).tap("自动贸易").tapAt({355, 315});
  for (int i = 0; i < 5; ++i) r.tap("-");
  r.tap("seatrade.sure").run(0.1).snapshot("assistants_cargo");
  const auto texts = r.texts();
  EXPECT_EQ(std::count(texts.begin(), texts.end(), "0"), 0);
}

TEST(Voyage, TheSceneFollowsAFleetThatHasSetSail) {
  Robot r;
  r.logIn().open("CCSeaBusiEnterDialog").run(0.1).answered().tap("c253_1.png").answered().settle().answered();
  r.tap("c251_1.png").answered().run(0.1).tapAt({160, 160}).tap("seatrade.sail").answered().run(0.3).answered();
  EXPECT_TRUE(r.sees("7") && r.sees("seatrade.arrived"));
  r.tap("c251_1.png");
  EXPECT_TRUE(r.toasted("seatrade.cannotsail"));
}

TEST(Voyage, OthersAreHelpedAndRobbedNoOftenerThanTheScreenSays) {
  Robot r;
  r.logIn();
  const auto silver = [&r] { return i64(r.lord().character.silver); };
  Packet_C2S_SeaTradeAccelerate::of(0, kLuSu).send();
  Packet_C2S_SeaTradeRob::of(0, kShiXie).send();
  Packet_C2S_SeaTradeLoadSelfInfo().send();
  r.answered();
  EXPECT_GT(findBy(GlobelValue::tradeLoadShips.ships, &SeaShip::ownerId, kShiXie)->secondsProtected, 500u)
      << "whoever was robbed is left in peace";
  const i64 before = silver();
  Packet_C2S_SeaTradeAccelerate::of(0, kLuSu).send();
  Packet_C2S_SeaTradeRob::of(0, kShiXie).send();
  r.answered();
  EXPECT_EQ(silver(), before) << "he still rests";
  for (int i = 0; i < 5; ++i) {
    r.run(31, 1);
    Packet_C2S_SeaTradeAccelerate::of(0, kLuSu).send();
    r.answered();
  }
  EXPECT_EQ(silver(), before + 4 * 100 * player::cityLevel()) << "five a day";
}

TEST(Port, TheWhirlLeadsToTheSeaCampaign) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.currentInstanceId = 2, lord.character.currentHardInstanceId = 54; });
  r.open("CCSeaCityScene").settle().answered();
  for (int i = 0; i < 2; ++i) r.drag({250, 120}, {450, 325}).run(1);
  r.tap("dialog.seacity.text11").settle().answered();
  EXPECT_EQ(r.sent<Packet_C2S_EnterInstance>().campaignId, 54u);
}

Robot& sendFleet(Robot& r) {
  auto voyage = Packet_C2S_SeaTradeStart::of(0, 0);
  voyage.goods = {{4, 10}};
  voyage.send();
  return r.answered();
}

TEST(Voyage, WhoWasAwayWhileHisFleetCameHomeMaySailAgain) {
  Robot r;
  r.logIn().open("CCSeaBusiEnterDialog").run(0.1).answered().tap("c253_1.png").answered().settle().answered();
  sendFleet(r).run(0.2).answered();
  director().pause();
  clocks::advance(11 * 60);  // the voyage takes ten minutes
  director().resume();
  r.run(3.5).tap("c251_1.png");
  EXPECT_TRUE(r.sees("seatrade.chauncang"));
}

TEST(Voyage, FromAnotherPortHeSailsAsSoonAsTheFleetIsHome) {
  Robot r;
  sendFleet(r.logIn()).open("CCSeaBusiEnterDialog").run(0.1).answered().tap("c254_1.png").answered().settle();
  r.answered().run(610, 1).tap("c251_1.png").answered().run(0.1);
  EXPECT_TRUE(r.sees("seatrade.chauncang"));
}

}  // namespace
