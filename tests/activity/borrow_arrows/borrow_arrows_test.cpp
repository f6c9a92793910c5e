#include "protocol/borrow_arrows.h"

#include "activity/borrow_arrows/count_choosers.h"
#include "activity/borrow_arrows/voyages.h"
#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/mini_games.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"

using namespace activity;

TOUR_WINDOWS("src/activity/borrow_arrows");

TEST(BorrowArrows, TheBoatGrowsWithTheArrows) {
  for (auto [total, level] :
       {std::pair{-1, 0}, {0, 1}, {99, 1}, {100, 2}, {3999, 6}, {4000, 7}, {28999, 8}, {29000, 9}, {65000, 10}}) {
    EXPECT_EQ(arrows::getBoatLevel(total), level) << total;
  }
  tables::putText("borrow.arrow.back.text6", "{0}|{1}|{2}|{3}");
  EXPECT_EQ(arrows::getUpLevelStr(9), "9|180000|180|360");
  EXPECT_EQ(arrows::getUpLevelStr(10), "10|200000|200|400");
}

TEST(BorrowArrows, ThreeVoyagesAreFreeAndBoughtOnesGetDearerUpToThirty) {
  auto& infos = GlobelValue::s_borrowArrowsInfos;
  infos.sailCount = 2;
  for (auto [bought, count, gold] : {std::tuple{0, 1, 10}, {0, 6, 10 + 15 + 20 + 25 + 30 + 30}, {9, 2, 60}}) {
    infos.boughtTimes = bought;
    GlobelValue::charInfo.gold = gold;
    EXPECT_EQ(HandleTimeLayer::getNeedCoinsByNum(count), gold);
    EXPECT_EQ(HandleTimeLayer::getMaxNum(), count);
    EXPECT_EQ(arrows::voyagesLeft(), 3 + bought - 2);
  }
}

TEST(BorrowArrows, TheLastDayIsForTheShop) {
  Robot r;
  GlobelValue::s_activityBorrowArrows.endTime = Robot::kStartTime + 86400 + 3600;
  EXPECT_NEAR(arrows::sailingSecondsLeft(), 3600, 1);
  r.logIn().answered();
  GlobelValue::s_activityBorrowArrows.endTime = Robot::kStartTime + 3600 * 5;
  r.open("CCBorrowArrow").answered().tap("borrow.arrow.buyTimes").tap("dialog.cg.text4").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_BorrowArrows_Buy_Times>(), 0) << "a voyage that can't be sailed any more";
}

TEST(BorrowArrows, ARunThatIsBegunAnewPaysForNoMoreVoyagesThanThereAre) {
  Robot r;
  r.logIn().open("CCBorrowArrow").answered().withhold<Packet_C2S_BorrowArrows_Auto>();
  r.tap("d1186.png").tap("dialog.cg.text16").tap("dialog.cg.text4").run(0.8);
  r.tap("d1187.png").tap("d1186.png").tap("dialog.cg.text16").tap("dialog.cg.text4").run(0.8);
  answersCome<Packet_C2S_BorrowArrows_Auto>(r).run(5).answered().run(5).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_BorrowArrows_Auto>(), 3);
}

TEST(BorrowArrows, SailsByHandAndThenAutomatically) {
  Robot r;
  r.logIn().open("CCBorrowArrow").answered().tap("d1175.png").tap("comfirm").answered();
  EXPECT_TRUE(r.sees("+10000") && r.sees("+20000") && r.sees("+50000"));
  r.tapAt({550, 335}).answered().tapAt({340, 185}).run(6.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_BorrowArrows_Sail>(), 1);
  EXPECT_TRUE(r.toasted("借得100捆箭") && r.sees("100/200") && !r.sees("+50000"));

  const i64 silver = r.lord().owns(1);
  EXPECT_FALSE(r.tapAt({340, 185}).answered().toasted("顺风而归")) << "not before the boat is home";
  EXPECT_TRUE(r.run(6.1).toasted("借得箭矢160000支") && r.sees("0/300"));
  EXPECT_TRUE(r.tap("d933_1.png").run(5).snapshot("arrow_log").sees("草船升到3级，获得银币120000") &&
              r.sees("借得箭矢160000支"));
  EXPECT_EQ(r.lord().owns(1) - silver, 120'000);
  r.tap("d933_1.png").run(1);

  r.tap("borrow.arrow.buyTimes").tap("d388.png");
  EXPECT_TRUE(r.sees("花费25黄金购买2次"));
  const u64 gold = r.lord().character.gold;
  r.tap("dialog.cg.text4").answered();
  EXPECT_EQ(gold - r.lord().character.gold, 25u);
  r.tap("d1186.png").tap("dialog.cg.text16");
  EXPECT_TRUE(r.sees("花费20黄金"));
  r.tap("dialog.cg.text4").run(0.8);
  r.tapAt({340, 185}).run(3);
  EXPECT_EQ(r.timesSent<Packet_C2S_BorrowArrows_Sail>(), 2) << "the clouds are dead for the whole run";
  EXPECT_EQ(r.timesSent<Packet_C2S_BorrowArrows_Auto>(), 4);
  EXPECT_TRUE(r.tap("d1186.png").toasted("borrow.arrow.times.over"));
}

TEST(BorrowArrows, ReadsTheRulesAndExchangesWithinTheLimits) {
  Robot r;
  r.logIn()
      .open("CCBorrowArrow")
      .answered()
      .answer<Packet_S2C_Borrow_Arrows_Back>(1u, 1u, 0u, 109u, 9u, 0u, 0u, 0u)
      .run(0.1);
  EXPECT_TRUE(r.toasted("借得箭矢4000支，功绩4，共得9")) << "half is lost on the way";
  r.tap("d668_1.png").tap("borrow.arrow.command").snapshot("arrow_rules");
  EXPECT_TRUE(r.sees("4-5"));
  r.tap("c52_1.png").tap("d1168.png").answered().tap("cities.battle.text85").answered();
  EXPECT_TRUE(r.toasted("银币宝箱*1") && r.sees("1100"));

  r.answer<Packet_S2C_Borrow_Arrows_Back>(1u, 1u, 0u, 109u, 4321u, 0u, 0u, 0u).run(0.1);
  EXPECT_TRUE(r.sees("4321")) << "a boat of an automatic run has come home";

  GlobelValue::s_borrowArrowsStoreMap[2][0].cost = 0;
  r.tapAt({70, 170}).tap("cities.battle.text85").tap("d386.png").tap("dialog.cg.text4");
  EXPECT_EQ(r.timesSent<Packet_C2S_BorrowArrows_Exchange_Award>(), 1) << "nothing is exchanged for 0";
  r.tapAt({290, 280}).type("4294967297\n").tap("dialog.cg.text4").answered();
  EXPECT_EQ(r.sent<Packet_C2S_BorrowArrows_Exchange_Award>().count, 50u);
  EXPECT_TRUE(r.tap("cities.battle.text85").toasted("borrow.arrow.noleft"));
}

TEST(BorrowArrows, ATopPlaceStaysFreeWithoutItsPoints) {
  Robot r;
  r.logIn().answered().withhold<Packet_C2S_BorrowArrows_Rank>().open("CCBorrowArrowRank");
  Packet_S2C_Borrow_Arrows_Rank ranking;
  ranking.ranks = {{1, 4000, "甲", "x"}, {2, 2000, "乙", "x"}, {3, 500, "丙", "x"}};
  std::string names;
  for (const std::string& text : r.answer(ranking).run(0.1).texts()) {
    if (text == "甲" || text == "乙" || text == "丙" || text == "虚位以待") names += text + " ";
  }
  EXPECT_TRUE(names.starts_with("虚位以待 甲 虚位以待 乙 丙")) << names;
}

TEST(BorrowArrows, HisOwnRankIsThatOfTheList) {
  for (const auto& [points, rank] : {std::pair{4000, "2"}, {900000, "1"}}) {
    Robot r;
    r.logIn().answered().withhold<Packet_C2S_BorrowArrows_Rank>().open("CCBorrowArrowRank");
    Packet_S2C_Borrow_Arrows_Rank ranking;
    ranking.myRank = 1;
    ranking.myPoints = points;
    ranking.ranks = {{1, points, player::name(), "x"}};
    const std::vector<std::string> texts = r.answer(ranking).run(0.1).texts();
    const auto name = std::find(texts.begin(), texts.end(), player::name());
    ASSERT_GE(name - texts.begin(), 2);
    EXPECT_EQ(name[-2], rank) << points;
  }
}

TEST(BorrowArrows, EachCloudYieldsItsForecastAndAFullBoatComesHome) {
  Robot r;
  r.logIn();
  Packet_C2S_BorrowArrows_Auto().send();
  r.answered();
  const auto& home = GlobelValue::s_borrowsArrowsBack;
  EXPECT_EQ(home.arrows, 200u);
  for (const auto& [cloud, onBoard] : {std::pair{0, 60}, {1, 130}, {2, 230}, {0, 290}}) {
    EXPECT_EQ(home.arrows, 200u) << "there is room for more";
    Packet_C2S_BorrowArrows_Sail::of(cloud).send();
    r.answered();
    EXPECT_EQ(GlobelValue::s_borrowsArrowsSail.sailingValue, u32(onBoard));
  }
  EXPECT_EQ(home.arrows, 290u);
}

TEST(BorrowArrows, WhoSpendsHisMeritsFallsBehindWhomHeLed) {
  Robot r;
  r.logIn().open("CCBorrowArrow").answered().tap("d1168.png").answered();
  for (int buys = 0; buys < 5; ++buys) r.tap("cities.battle.text85").answered();
  r.tapAt({70, 170}).tap("cities.battle.text85").tap("dialog.cg.text16").tap("dialog.cg.text4").answered();
  r.tap("c52_1.png").tap("d1169.png").answered().run(0.1);
  const std::vector<std::string> texts = r.texts();
  EXPECT_LT(std::ranges::find(texts, "蒋干"), std::ranges::find(texts, "[桃园]"));
}
