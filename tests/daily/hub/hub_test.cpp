#include "host/server/sample.h"
#include "protocol/assistant.h"
#include "protocol/character.h"
#include "protocol/patrol.h"
#include "protocol/requests/city.h"
#include "protocol/requests/mail.h"
#include "protocol/requests/tournament.h"
#include "protocol/smelting.h"
#include "protocol/tournament.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/reclaiming.h"
#include "support/late_answers.h"
#include "support/own_city.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

TOUR_WINDOWS(
    "src/daily/hub", .prepare = [](Robot&, const std::string&) { GlobelValue::getInComeFindNeedShow(); });

TEST(MissionHub, TellsHowEachFeatureStandsAndKeepsLockedOnesShut) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 160; }).withhold<Packet_C2S_TournamentLoad>();
  r.open("CCDailyMissionIcon").answered().answer(Packet_S2C_TournamentLoad()).run(0.2);
  for (const char* line : {"12:30", "攻击次数:5", "探索次数:4", "尚未开启", "170级开放"})
    EXPECT_TRUE(r.sees(line)) << line;
  EXPECT_FALSE(r.sees("dailyMission.info15"));

  Packet_S2C_TournamentLoad battle;
  battle.endTime = Robot::kStartTime + 600;
  battle.rankValue = 4;
  Packet_S2C_DailyinfoReturn today;
  today.cupEntered = today.cupBetPlaced = 1;
  r.answer(battle).answer(today).run(0.3);
  for (const char* line : {"排名积分:4", "比赛中", "已报名", "已经下注"}) EXPECT_TRUE(r.sees(line)) << line;

  today = {};
  today.cupState = -1;
  today.cupSeconds = 32 * 3600;
  EXPECT_TRUE(r.answer(today).run(0.3).sees("20:00")) << "tomorrow";

  EXPECT_TRUE(r.tap("d1058.png").toasted("new.city.battle.error.text01"));
  r.tap("d1019.png");
  EXPECT_FALSE(catalogue::isOpen("CCDailyMissionIcon"));
}

TEST(Shortcuts, NewMailGlowsUntilThePlayerLooksAtIt) {
  Robot r;
  r.enterCity().tap("f101_1.png");
  Packet_C2S_SendMail::of("鲁子敬", "问", "好").send();
  r.answered();
  EXPECT_TRUE(GlobelValue::isHasNewMail);
  r.tap("maincity.checkin.text3").answered();
  EXPECT_FALSE(GlobelValue::isHasNewMail);
  EXPECT_TRUE(catalogue::isOpen("CCMailAllDialog") && catalogue::isOpen("CCCheckInDialog"));
}

TEST(Shortcuts, UnreadLettersAreMarkedFromTheLoginOn) {
  Robot r;
  r.logIn();
  EXPECT_TRUE(GlobelValue::isHasNewMail);
}

TEST(FindBack, WhatComesBackFollowsThePlayerAndTheSeason) {
  constexpr struct {
    int kind, vip, storehouse;
    u8 season;
    int uses;
  } kCases[] = {{1, 5, 1, 0, 12},  {1, 6, 1, 0, 13},  {1, 7, 1, 0, 14},  {1, 8, 1, 0, 15},   {1, 9, 1, 2, 30},
                {1, 11, 1, 0, 20}, {1, 14, 1, 0, 23}, {1, 15, 1, 2, 36}, {2, 1, 1, 2, 7},    {2, 1, 1, 3, 5},
                {3, 1, 1, 0, 10},  {4, 1, 1, 0, 6},   {5, 1, 229, 0, 8}, {5, 1, 230, 0, 12}, {5, 1, 280, 0, 16},
                {8, 4, 1, 0, 3},   {8, 5, 1, 0, 4},   {8, 12, 1, 0, 5},  {8, 14, 1, 0, 6},   {12, 8, 1, 0, 3},
                {12, 9, 1, 0, 4},  {12, 11, 1, 0, 5}, {13, 1, 1, 0, 8}};
  for (const auto& each : kCases) {
    GlobelValue::charInfo.vipLevel = each.vip;
    GlobelValue::gameTime.season = each.season;
    setBuildingLevel(1, each.storehouse);
    EXPECT_EQ(reclaiming::usesOf(each.kind).second, each.uses) << each.kind << " at VIP " << each.vip;
  }
}

TEST(FindBack, TheSilverPriceGrowsWithTheCityUpToItsLimit) {
  const XmlRecord table = tables::put(XML_NAME::Types, R"(<Types>
      <Type coin="500" coinMultiLv="1" coinLimit="50000"/><Type coin="500" coinLimit="50000"/></Types>)");
  const XmlRecords kinds = table.children();
  for (auto [kind, level, price] : {std::tuple{0, 90, 45'000}, {0, 120, 50'000}, {1, 120, 500}})
    EXPECT_EQ(reclaiming::priceOf(kinds[kind], level), price) << level;
}

TEST(FindBack, SilverBuysHalfOfWhatWasMissed) {
  Robot r;
  r.enterCity();
  for (int levy = 0; levy < 12; ++levy) Packet_C2S_Collection().send();
  r.run(1.5).tap("f202_1.png");
  EXPECT_TRUE(r.sees("昨日未用的征收次数"));

  const struct {
    int kind;
    const char *button, *price, *granted;
  } cases[] = {{1, "gold.back", "10 黄金", "征收次数+18"},
               {12, "silver.back", "5万 银币", "精英次数+2"},
               {14, "silver.back", "5万 银币", "巡查次数+8"},
               {11, "silver.back", "5万 银币", "任务次数+5"},
               {13, "silver.back", "5万 银币", "冶炼次数+4"}};
  for (const auto& [kind, button, price, granted] : cases) {
    r.tap("c52_1.png");
    GlobelValue::gameTime.season = 0;
    GlobelValue::s_findInfoShowState = {};
    GlobelValue::s_findInfoShowState[kind - 1] = 1;
    EXPECT_TRUE(r.open("CCFindSysDialog").tap(button).sees(price));
    EXPECT_TRUE(r.tap("comfirm").answered().toasted(granted)) << granted;
  }
  EXPECT_EQ(GlobelValue::s_loadSmeltInfo.runsLeft, 4);
}

TEST(FindBack, TheListStaysWhereHeHasScrolledTo) {
  Robot r;
  r.logIn();
  constexpr int kPatrol = 14;
  auto& shown = GlobelValue::s_findInfoShowState;
  shown.fill(1);
  r.open("CCFindSysDialog").find<ListView>()->scrollTo(9);
  ASSERT_GT(scrolled(*r.find<ListView>()), 100);
  r.answer<Packet_S2C_IncomeFind>(u32{kPatrol}, 1u);
  shown.fill(1);
  shown[kPatrol - 1] = 0;
  r.run(0.1);
  EXPECT_GT(scrolled(*r.find<ListView>()), 100);
}

TEST(FindBack, SilverBringsHalfOfTheTalks) {
  Robot r;
  r.enterCity().run(1);
  GlobelValue::charInfo.talkCount = 6;
  GlobelValue::getInComeFindNeedShow();
  r.open("CCFindSysDialog").tap("silver.back").tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("酒馆次数+3"));
  EXPECT_EQ(GlobelValue::charInfo.talkCount, 3);
  EXPECT_EQ(r.lord().character.talkCount, 3);
}

TEST(FindBack, ACityThatGrowsWhileHeIsAskedTellsItsNewPrice) {
  Robot r;
  r.logIn();
  setBuildingLevel(0, 20);
  GlobelValue::s_findInfoShowState = {};
  GlobelValue::s_findInfoShowState[1] = 1;
  EXPECT_TRUE(r.open("CCFindSysDialog").tap("silver.back").sees("1万 银币"));
  setBuildingLevel(0, 21);
  EXPECT_TRUE(r.tap("comfirm").sees("10500 银币"));
  EXPECT_EQ(r.timesSent<Packet_C2S_IncomeFind>(), 0);
  r.run(1).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_IncomeFind>(), 1);
}

TEST(FindBack, AllHarvestsThatTheTextNamesComeBack) {
  Robot r;
  r.logIn().withhold<Packet_C2S_IncomeFind>();
  constexpr struct {
    u8 season;
    u32 form;
    const char* granted;
    int left;
  } kCases[] = {{2, 2, "+7", 7}, {2, 1, "+4", 4}, {0, 2, "+5", 5}, {0, 1, "+3", 3}};
  for (const auto& [season, form, granted, left] : kCases) {
    GlobelValue::gameTime.season = season;
    GlobelValue::s_findInfoShowState = {};
    GlobelValue::s_findInfoShowState[1] = 1;
    r.open("CCFindSysDialog").tap(form == 2 ? "gold.back" : "silver.back").tap("comfirm");
    EXPECT_TRUE(r.answer<Packet_S2C_IncomeFind>(2u, form).run(0.1).toasted(granted)) << granted;
    EXPECT_EQ(player::harvestLeft(), left);
    r.tap("c52_1.png").run(3, 0.1);
  }
}

TEST(FindBack, WhatHasComeForSilverUnderTheQuestionCostsNoGold) {
  using Order = Packet_C2S_IncomeFind;
  Robot r;
  r.logIn().withhold<Order>();
  GlobelValue::s_findInfoShowState = {};
  GlobelValue::s_findInfoShowState[1] = 1;
  r.open("CCFindSysDialog").tap("silver.back").tap("comfirm").run(7.5, 0.1).tap("gold.back").run(0.6);
  EXPECT_TRUE(r.asked());
  answersCome<Order>(r).tap("comfirm");
  EXPECT_EQ(r.timesSent<Order>(), 1);
}

TEST(FindBack, WhatComesLateCountsWhateverHeDoesMeanwhileAndIsPaidOnce) {
  using Order = Packet_C2S_IncomeFind;
  constexpr int kHarvest = 2, kPatrol = 14;
  for (int next : {0, kHarvest, kPatrol}) {  // 0: he leaves
    Robot r;
    r.logIn().withhold<Order>();
    GlobelValue::charInfo.harvestLeft = GlobelValue::patrolInfo.leftTimes = 0;
    GlobelValue::s_findInfoShowState = {};
    GlobelValue::s_findInfoShowState[kHarvest - 1] = GlobelValue::s_findInfoShowState[kPatrol - 1] = 1;
    r.open("CCFindSysDialog").tapTag(kHarvest).tap("comfirm").run(7.5, 0.1);
    next ? r.tapTag(next) : r.tap("c52_1.png");
    if (next == kPatrol) r.tap("comfirm");
    answersCome<Order>(r);
    if (next == kHarvest) r.tap("comfirm");
    EXPECT_EQ(r.timesSent<Order>(), next == kPatrol ? 2 : 1) << next;
    EXPECT_TRUE(r.toasted("+3")) << next;
    EXPECT_EQ(player::harvestLeft(), 3) << next;
    EXPECT_EQ(GlobelValue::patrolInfo.leftTimes, next == kPatrol ? 8 : 0) << next;
  }
}
