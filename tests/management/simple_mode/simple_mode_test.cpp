#include "host/server/sample.h"
#include "management/simple_mode/run_gains.h"
#include "protocol/activity_centre.h"
#include "protocol/bag.h"
#include "protocol/battle.h"
#include "protocol/country.h"
#include "protocol/hunting.h"
#include "protocol/levy.h"
#include "protocol/patrol.h"
#include "protocol/play_jar.h"
#include "protocol/requests/account.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "protocol/workshop.h"
#include "state/assistant_settings.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"

using namespace assistant;

TOUR_WINDOWS("src/management/simple_mode", .runOf = {Packet_C2S_FramHarvest::kId, Packet_C2S_EventSelect::kId});

TEST(SimpleMode, TheOfficesSalaryFollowsTheFeatsUpToThePositionsGrade) {
  Robot r;
  tables::put(XML_NAME::NationPosCfg, R"(<P><Position ident="3" salaryLevel="3"/></P>)");
  tables::put(XML_NAME::NationPosSalLevel, R"(<S><Type level="1" achievement="0" salary="10"/>
      <Type level="2" achievement="200" salary="20"/><Type level="3" achievement="300" salary="30"/>
      <Type level="4" achievement="400" salary="40"/></S>)");
  GlobelValue::loadmainInfo.officer = 3;
  for (auto [feats, gold] : {std::pair{199, 10}, {200, 20}, {299, 20}, {300, 30}, {500, 30}}) {
    GlobelValue::politicsSelfFeat = feats;
    EXPECT_EQ(management::gains::ofOfficeSalary(), std::vector{strf("黄金*%d", gold)}) << feats;
  }
}

TEST(SimpleMode, RunsEachChoreUntilItIsUsedUpOrRefused) {
  Robot r;
  r.logIn([](Lord& lord) {
     lord.character.food = 0, lord.character.harvestLeft = 2;
   }).withhold<Packet_C2S_FramHarvest>();
  GlobelValue::assistantSetting_sendData = R"({"1":{"open":1},"8":{"open":1,"cfg":{"s0":1}}})";
  GlobelValue::s2c_msg[2820] = true;
  r.open("GameSimpleLayer").answered().tap("gamesimple.text7").run(0.2);
  EXPECT_EQ(r.timesSent<Packet_C2S_HuntingStart>(), 0);
  r.answer<Packet_S2C_FramHarvest>(u8{1}, 0u, 0u).run(1).snapshot("run");
  EXPECT_EQ(r.timesSent<Packet_C2S_FramHarvest>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_HuntingStart>(), 3);
  EXPECT_TRUE(r.sees("收获失败") && r.sees("*3000") && r.sees("gamesimple.run.stop"));
}

TEST(SimpleMode, AnAnswerToWhatHeDidHimselfStartsNoSecondRun) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.food = 0, lord.character.harvestLeft = 2; });
  GlobelValue::assistantSetting_sendData = R"({"1":{"open":1},"23":{"open":1}})";
  r.open("GameSimpleLayer").answered().withhold<Packet_C2S_FramHarvest>();
  Packet_C2S_FramHarvest().send();
  answersCome<Packet_C2S_FramHarvest>(r.tap("gamesimple.text7").run(0.2)).answered();
  EXPECT_TRUE(r.sees("gamesimple.run.stop"));
  EXPECT_EQ(r.timesSent<Packet_C2S_AutoRushTowerExchange>(), 1);
}

TEST(SimpleMode, TheLogNamesTheJarThatWasHit) {
  Robot r;
  r.logIn();
  for (u32 soul : {5, 2000}) GlobelValue::myJarRecords.push_back({player::name(), 1, soul});
  ASSERT_EQ(management::gains::ofJar().size(), 1u);
  EXPECT_TRUE(management::gains::ofJar()[0].ends_with("*2000"));
}

TEST(SimpleMode, ARunOfEveryChoreComesToItsEnd) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.food = 0, lord.character.silver = 500'000; });
  beginEditing();
  for (int chore : {kLevy, kHarvest, kSalary, kHunt, kJars, kDevelopment, kPatrol, kWorkshop, kDraws, kTower, kSmelting,
                    kHardStages, kPirates, kElite, kTavern, kCityBattle}) {
    switchOn(chore, true);
  }
  for (int chore : {kSalary, kHunt, kWorkshop, kDraws, kSmelting}) setOption(chore, 0, 1);
  setOption(kHardStages, 1, 1);
  saveEdits();
  GlobelValue::workShopInfo.produceCount = 2;
  r.open("GameSimpleLayer").answered();
  r.tap("gamesimple.text7");
  EXPECT_TRUE(r.untilSees("gamesimple.run.stop"));
  r.snapshot("whole_run");
  EXPECT_EQ(r.timesSent<Packet_C2S_AutoRushTowerExchange>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_WorkShopProduce>(), 2);
  EXPECT_GT(r.timesSent<Packet_C2S_RequestBattleHard_PVE>(), 0);

  Packet_S2C_BattleDropedInfo won;
  won.result = 3;
  won.skillCardId = 1;
  won.skillCardCount = 7;
  EXPECT_TRUE(r.answer(won).run(0.1).sees("*7"));
}

TEST(SimpleMode, DrawsSixTimesADayWithSilver) {
  Robot r;
  r.logIn().withhold<Packet_C2S_AppointItem>();
  GlobelValue::assistantSetting_sendData = R"({"21":{"open":1,"cfg":{"s0":1}}})";
  GlobelValue::s2c_msg[2820] = true;
  r.open("GameSimpleLayer").answered();
  GlobelValue::appointInfo.silverDrawsUsed = 5;
  Packet_S2C_AppointItem_Result sixth;
  sixth.silverDrawsUsed = 6;
  sixth.items.push_back({3, 0, 5000});
  r.tap("gamesimple.text7").run(0.2).answer(sixth).run(0.2);
  EXPECT_EQ(r.timesSent<Packet_C2S_AppointItem>(), 1);
  EXPECT_TRUE(r.sees("gamesimple.run.stop"));
}

// Such pieces are sold for crystals, which need no room among the silver.
TEST(SimpleMode, ADrawnPieceIsSoldForWhatTheBagWouldBring) {
  constexpr u32 kBlade = 150;
  Robot r;
  u32 uid = 0;
  r.logIn([&](Lord& lord) {
     uid = lord.addItem(kBlade).dbId;
     lord.character.silver = 1'000'000'000'000;
   }).withhold<Packet_C2S_AppointItem>();
  GlobelValue::assistantSetting_sendData = R"({"21":{"open":1,"cfg":{"s0":1,"s2":4}}})";
  GlobelValue::s2c_msg[2820] = true;
  r.open("GameSimpleLayer").answered();
  GlobelValue::appointInfo.silverDrawsUsed = 5;
  Packet_S2C_AppointItem_Result sixth;
  sixth.silverDrawsUsed = 6;
  sixth.items.push_back({6, uid, 1});
  r.tap("gamesimple.text7").run(0.2).answer(sixth).run(0.2).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_SaleEquipmentFromWareHouse>(), 1);
  EXPECT_TRUE(r.sees("橙晶*20"));
}

TEST(SimpleMode, TheLogDoublesTheTowersMeritWhenTheActivityDoes) {
  Robot r;
  r.logIn();
  GlobelValue::autoRushTowerExchange.rewards = {{3, 500}};
  GlobelValue::ActInfo.kind = 3;
  EXPECT_EQ(management::gains::ofTower(), std::vector<std::string>{"军功*1000"});
}

TEST(SimpleMode, ARefusedSaleOfGoodsIsToldAsAFailure) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.silver = 500'000; }).withhold<Packet_C2S_WorkShopSale>();
  Packet_C2S_WorkShopInfo().send();
  r.answered();
  beginEditing();
  for (int chore : {kLevy, kHarvest, kSalary, kHunt, kJars, kDevelopment, kPatrol}) switchOn(chore, false);
  switchOn(kWorkshop, true);
  setOption(kWorkshop, 0, 1);
  saveEdits();
  GlobelValue::workShopInfo.produceCount = 1;
  r.open("GameSimpleLayer").answered().tap("gamesimple.text7");
  ASSERT_TRUE(r.until([&] { return r.timesSent<Packet_C2S_WorkShopSale>() > 0; }));
  EXPECT_FALSE(r.sees("gamesimple.run.fail"));
  EXPECT_TRUE(r.answer<Packet_S2C_WorkShopSaleRes>(u8{0}, u8{1}).run(0.1).sees("gamesimple.run.fail"));
}

TEST(SimpleMode, ClosingKeepsASaleThresholdSavedMeanwhile) {
  Robot r;
  r.logIn().open("GameSimpleLayer").answered();
  GlobelValue::assistantSetting_sendData = R"({"21":{"cfg":{"s2":5}}})";
  r.tap("gamesimple.text3")
      .snapshot("tavern")
      .tap("gamesimple.text4")
      .tap("gamesimple.chengzhan4")
      .tap("c272_1.png")
      .run(0.1);
  EXPECT_EQ(option(kDraws, 2, kSaved), 5);
  EXPECT_EQ(option(kCityBattle, 0, kSaved), 1);
  EXPECT_EQ(r.sent<Packet_C2S_AssistantSetting>().settings, GlobelValue::assistantSetting_sendData);
}

TEST(SimpleMode, PatrolsNoLongerThanItIsFree) {
  Robot r;
  r.logIn();
  GlobelValue::assistantSetting_sendData = R"({"4":{"open":1}})";
  const i64 gold = player::gold(), free = GlobelValue::patrolInfo.leftTimes;
  const auto patrols = [&r] { return r.timesSent<Packet_C2S_PatorlOK>() > 0; };
  r.open("GameSimpleLayer").answered().tap("gamesimple.text7");
  ASSERT_TRUE(r.until(patrols));
  r.forgetSent().withhold<Packet_C2S_PatorlOK>();
  ASSERT_TRUE(r.until(patrols));
  // He ends this run, and begins another one before the answer.
  answersCome<Packet_C2S_PatorlOK>(r.tapAt({20, 20}).tap("gamesimple.text7").run(0.2)).answered();
  EXPECT_TRUE(r.sees("gamesimple.run.stop"));
  EXPECT_EQ(1 + r.timesSent<Packet_C2S_PatorlOK>(), free);
  EXPECT_EQ(player::gold(), gold);
}

TEST(SimpleMode, HuntsAsOftenAsItMayThoughNobodyCountsForIt) {
  Robot r;
  r.logIn().withhold<Packet_C2S_HuntingStart>();
  GlobelValue::assistantSetting_sendData = R"({"8":{"open":1,"cfg":{"s0":1}}})";
  r.open("GameSimpleLayer").answered().tap("gamesimple.text7").run(0.2);
  for (int hunt = 0; hunt < 4; ++hunt) r.answer<Packet_S2C_HuntingFinish>(3000u, 200u, 1u).run(0.2);
  EXPECT_EQ(r.timesSent<Packet_C2S_HuntingStart>(), 3);
  EXPECT_TRUE(r.sees("gamesimple.run.stop"));
}

// Each of these asked for what the server refuses, or for more than there is room for.
TEST(SimpleMode, PassesOverWhatItCantDo) {
  struct Case {
    const char* settings;
    u32 request;
    std::function<void(Lord&)> lack;
  };
  const Case cases[] = {
      {R"({"8":{"open":1}})", Packet_C2S_HuntingStart::kId, {}},  // he has chosen no kind of hunt
      {R"({"23":{"open":1}})", Packet_C2S_AutoRushTowerExchange::kId,
       [](Lord& lord) { lord.character.towerPoints = 2; }},
      {R"({"7":{"open":1,"cfg":{"s0":1,"s1":1}}})", Packet_C2S_DrawSalary::kId,
       [](Lord& lord) { lord.character.silver = 1'000'000'000'000; }},
  };
  for (const Case& each : cases) {
    Robot r;
    r.logIn(each.lack);
    GlobelValue::assistantSetting_sendData = each.settings;
    r.open("GameSimpleLayer").answered().tap("gamesimple.text7").answered();
    EXPECT_EQ(r.timesSent(each.request), 0) << each.settings;
    EXPECT_TRUE(r.sees("gamesimple.run.stop")) << each.settings;
  }
}

TEST(SimpleMode, HitsNoJarThatIsBroken) {
  Packet_S2C_PlayJarInfo jars;
  jars.freeHits = 1;
  jars.highBroken = 0x7fff;  // all but the last
  Robot r;
  r.logIn().withhold<Packet_C2S_PlayJarHit>().withhold<Packet_C2S_PlayJarInfo>().answer(jars);
  GlobelValue::assistantSetting_sendData = R"({"10":{"open":1,"cfg":{"s0":1}}})";
  r.open("GameSimpleLayer").answered().tap("gamesimple.text7").run(0.2).answer(jars).run(0.2);
  EXPECT_EQ(r.sent<Packet_C2S_PlayJarHit>().jarPosition, 15u);
}

TEST(SimpleMode, ARunWithoutALinkComesToItsEnd) {
  Robot r;
  r.logIn();
  GlobelValue::assistantSetting_sendData = R"({"1":{"open":1},"4":{"open":1},"10":{"open":1}})";
  r.open("GameSimpleLayer").answered().offline().tap("gamesimple.text7").run(0.3);
  EXPECT_TRUE(r.sees("gamesimple.run.stop"));
}
