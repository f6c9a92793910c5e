#include "protocol/travel.h"

#include "host/server/sample.h"
#include "minigames/travel/board_rules.h"
#include "minigames/travel/casino.h"
#include "platform/clock.h"
#include "protocol/battle.h"
#include "protocol/requests/mini_games.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "ui/kit/catalogue.h"
#include "ui/kit/navigation.h"

namespace {

constexpr double kLongestWalk = 4.5;

Robot& force(Robot& r, int face) {
  r.tap("dialog.Travel.text3").tap(strf("c276_%d.png", face));
  if (r.asked()) r.tap("c206_1.png").tap("comfirm");
  return r.answered().run(1.3 + 0.5 * face, 0.05).answered();
}

void watchBattle(Robot& r) {
  ASSERT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 5));
  r.run(1, 0.1);
  goBack();
  r.settle().run(0.2);
}

bool buttonsWork(Robot& r) {
  if (!r.tap("dialog.supercampaign.text3").sees("rich.title.richdesc")) return false;
  r.snapshot("travel_rules").tapAt({386, 137});
  return true;
}

Robot& enterBoard(Robot& r, u16 position) {
  Packet_S2C_EnterTravelWorld board;
  board.position = position;
  board.diceLeft = 9;
  board.cellDecided = 1;
  r.answer(board);
  go("CTravelScene", {.fade = 0});
  return r.frame().settle().frame();
}

}  // namespace

TEST(Travel, PricesAndThePrizeOfTheCasino) {
  using namespace minigames;
  for (const auto& [bought, price] : {std::pair{0, 5}, {1, 10}, {3, 20}, {9, 20}})
    EXPECT_EQ(throwPrice(bought), price) << bought;
  for (const auto& [level, price] : {std::pair{0, 20000}, {1, 40000}, {3, 160000}, {99, 0}})
    EXPECT_EQ(innPrice(level), price) << level;
  setBuildingLevel(0, 20);
  EXPECT_EQ(casinoPrize(10, 3), 380000);
  EXPECT_EQ(casinoPrize(18, 17), 475000);
}

TEST(Travel, ALapFromTheCityAndBack) {
  Robot r;
  r.enterCity().tap("f101_1.png").tap("maincity.checkin.text0").answered();
  constexpr int kTravelTask = 31;
  r.drag({300, 70}, {300, 310}, 1).run(1, 0.1).tapTag(kTravelTask);
  ASSERT_TRUE(r.until([] { return runningSceneIs("CTravelScene"); }));
  r.settle().tap("dialog.Travel.text2").tap("tower.enter.notice16").run(2.5, 0.05).answered();
  EXPECT_TRUE(r.sees("11/36"));
  for (u64 silver : {20'000, 20'001}) {
    GlobelValue::charInfo.silver = silver;
    EXPECT_EQ(r.tap("rich.label.buy").asked(), silver > 20'000);
  }
  EXPECT_TRUE(r.tap("comfirm").answered().tap("1020003_1.png").sees("40000"));
  EXPECT_TRUE(minigames::isOwnInn(3));
  r.snapshot("travel_inn").tapAt({700, 400});

  const auto silver = [&r] { return i64(r.lord().character.silver); };
  const int level = r.lord().cityLevel();
  const i64 merit = r.lord().character.merit;
  force(r, 1);
  force(r, 1);
  watchBattle(r);
  EXPECT_TRUE(r.toasted(strf("%d军功", 50 * level)));
  EXPECT_EQ(r.lord().character.merit, merit + 50 * level);
  i64 before = silver();
  EXPECT_TRUE(force(r, 2).snapshot("travel_meeting").toasted(strf("银币*%d", 100 * level)));
  EXPECT_EQ(silver(), before + 100 * level);
  before = silver();
  EXPECT_TRUE(force(r.tap("plunder.sure"), 1).toasted("张燕的黑店，被勒索10000")) << "the buff doubles it";
  EXPECT_EQ(before - silver(), 10'000);
  watchBattle(r.tap("rich.label.occpy"));
  EXPECT_TRUE(minigames::isOwnInn(8));
  watchBattle(force(r, 2));
  EXPECT_TRUE(r.toasted("3份烤肉"));

  ASSERT_TRUE(force(r, 1).untilSees("庄家掷出8点，下注100000"));
  ASSERT_TRUE(r.tap("rich.label.ok").untilSees("你15点，赢得200000"));
  EXPECT_EQ(r.tap("comfirm").timesSent<Packet_C2S_GetCambleCash>(), 1);
  force(r, 2);
  before = silver();
  EXPECT_TRUE(r.tap("rich.label.buy").sees("40000")) << "it had an owner";
  r.tap("comfirm").answered();
  EXPECT_EQ(before - silver(), 40'000);
  force(r, 2);
  EXPECT_TRUE(force(r, 6).snapshot("travel_lap").sees("获得50000银币"));
  EXPECT_TRUE(r.tap("plunder.sure").tap("dialog.Travel.text1").answered().snapshot("travel_record").sees("损失8000"));
  r.tapAt({386, 137}).tap("tower.enter.notice16").settle().run(0.5);
  EXPECT_TRUE(runningSceneIs(kCityScene));
  EXPECT_TRUE(catalogue::isOpen("CCDailyMissionIcon"));
}

TEST(Travel, TheBoardCanBeLeftWhateverGoesWrong) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.country = 9; });
  r.withhold<Packet_C2S_PlayDice>().withhold<Packet_C2S_TravelBattle>().withhold<Packet_C2S_GetTravelResult>();
  auto cast = [&](u8 value) -> Robot& {
    return r.tap("dialog.Travel.text2").answer<Packet_S2C_PlayDice>(value, 0u).run(kLongestWalk, 0.05);
  };
  enterBoard(r, 500);
  EXPECT_TRUE(buttonsWork(cast(3))) << "off the path";
  EXPECT_FALSE(buttonsWork(enterBoard(r, 1)));
  EXPECT_TRUE(buttonsWork(r.run(3.1, 0.1))) << "an event that was settled before";
  EXPECT_TRUE(buttonsWork(cast(7))) << "no such face";
  EXPECT_FALSE(buttonsWork(cast(3)));
  EXPECT_TRUE(buttonsWork(r.answer<Packet_S2C_BattleFaield>(u8{1}).run(0.1))) << "a refused battle";
  EXPECT_FALSE(buttonsWork(cast(1)));
  EXPECT_TRUE(buttonsWork(r.run(30, 0.5))) << "a lost answer";
}

TEST(Travel, AThrowIsBoughtWhenNoneIsLeftAndAGameIsResumed) {
  Robot r;
  enterBoard(r.logIn(), 0);
  minigames::journey().diceLeft = 0;
  r.tap("dialog.Travel.text3").snapshot("travel_faces").tap("c276_1.png").tap("comfirm").tap("comfirm").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_TravelBuyTimes>(), 1);
  EXPECT_EQ(r.sent<Packet_C2S_ForceForward>().face, 1);

  auto& board = minigames::journey();
  board.position = 10, board.gambleState = 1, board.houseDice = 0x060504;
  go("CTravelScene", {.fade = 0});
  EXPECT_TRUE(r.untilSees("庄家掷出15点"));
  EXPECT_TRUE(buttonsWork(r.tap("rich.label.cancel")));
  EXPECT_EQ(r.timesSent<Packet_C2S_Gamble>(), 0);
}

TEST(Travel, AnInnCostsWhatItsOwnLevelSays) {
  Robot r;
  r.logIn().withhold<Packet_C2S_GetTravelResult>();
  r.answer<Packet_S2C_PayTaxes>(u8{0}, 13u, i32{3}, i32{0}, Str<36>("糜竺"));
  Packet_S2C_EnterTravelWorld board;
  board.position = 2;
  r.answer(board);
  go("CTravelScene", {.fade = 0});
  r.frame().settle().run(3.5, 0.1).tap("rich.label.buy");
  EXPECT_TRUE(r.sees("20000") && !r.sees("160000"));
  EXPECT_TRUE(r.tap("cancel").run(0.6).tap("dialog.Travel.text2").tap("cancel").sees("rich.label.buy"));
}

TEST(Travel, NoThrowIsBoughtThatCannotBeForced) {
  Robot r;
  enterBoard(r.logIn(), 0);
  minigames::journey().diceLeft = 0;
  for (u32 gold : {10, 11}) {
    GlobelValue::charInfo.gold = gold;
    EXPECT_EQ(r.tap("dialog.Travel.text3").tap("c276_1.png").asked(), gold > 10);
  }
}

TEST(Travel, AnEventIsShownHoweverLateItIsTold) {
  Robot r;
  r.logIn().withhold<Packet_C2S_GetTravelResult>().withhold<Packet_C2S_PlayDice>();
  enterBoard(r, 0).tap("dialog.Travel.text2").answer<Packet_S2C_PlayDice>(u8{1}, 0u).run(kLongestWalk + 4, 0.05);
  EXPECT_TRUE(r.answer<Packet_S2C_MeetTreasure>(1u, 4321u).run(0.1).toasted("4321"));
}

TEST(Travel, AnEventIsToldAtOnceAlsoAfterOneThatWasSettledBefore) {
  Robot r;
  r.logIn().withhold<Packet_C2S_GetTravelResult>().withhold<Packet_C2S_PlayDice>();
  enterBoard(r, 18).run(3.1, 0.05).tap("dialog.Travel.text2").answer<Packet_S2C_PlayDice>(u8{3}, 0u);
  ASSERT_TRUE(r.until([&] { return r.timesSent<Packet_C2S_GetTravelResult>() == 2; }, 10));
  EXPECT_TRUE(r.answer<Packet_S2C_MeetTreasure>(1u, 4321u).run(0.3).toasted("4321"));
}

TEST(Travel, TheWinningsOfAResumedGameCanBeTaken) {
  Robot r;
  enterBoard(r.logIn(), 0);
  auto& board = minigames::journey();
  board.position = 10, board.gambleState = 1, board.houseDice = 0x060504, board.gambleAmount = 200'000;
  go("CTravelScene", {.fade = 0});
  ASSERT_TRUE(r.untilSees("庄家掷出15点"));
  EXPECT_TRUE(r.tap("rich.label.getcash").answered().sees("200000"));
  EXPECT_EQ(r.timesSent<Packet_C2S_GetCambleCash>(), 1);
}

TEST(Travel, AResumedGameIsNotLostForTheOneBefore) {
  Robot r;
  r.logIn();
  Packet_S2C_EnterTravelWorld board;
  board.position = 10, board.cellDecided = 1, board.gambleState = 1;
  board.houseDice = 0x030302, board.playerDice = 0x060504, board.gambleAmount = 200'000;
  r.answer(board);
  GlobelValue::s_winGamble.result = 1;
  go("CTravelScene", {.fade = 0});
  r.frame().settle().run(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_GetCambleCash>(), 1);
}

TEST(Travel, AllInnsThatChangeHandsGetTheirFlag) {
  Robot r;
  enterBoard(r.logIn(), 0);
  const auto change = [&r](u32 inn, const char* owner) {
    r.answer<Packet_S2C_TravelChangeOwner>(inn, Str<36>(owner), u32{100});
  };
  change(3, "乐进"), change(8, "张燕"), change(3, "");
  const auto owner = [](int inn) { return std::string(minigames::hotelAt(inn)->ownerName); };
  r.run(0.1);
  EXPECT_EQ(std::pair(owner(3), owner(8)), std::pair(std::string(), std::string("张燕")));
}

TEST(Travel, TheTollIsThatOfThePanelOrAllThatHeHas) {
  Robot r;
  r.logIn();
  for (const auto& [steps, silver, toll] : {std::tuple{12, 1'000'000, 150'000}, {20, 60'000, 60'000}}) {
    r.lord().character.silver = silver;
    Packet_C2S_ForceForward::of(steps).send();
    Packet_C2S_GetTravelResult().send();
    r.answered();
    EXPECT_EQ(GlobelValue::s_payTaxes.tax, -toll);
    EXPECT_EQ(r.lord().character.silver, silver - toll);
  }
}

TEST(Travel, WhoTakesASecondBlackInnLosesTheFirst) {
  Robot r;
  enterBoard(r.logIn(), 0);
  for (u8 steps : {7, 10}) {
    Packet_C2S_ForceForward::of(steps).send();
    Packet_C2S_TravelBattle::of(minigames::kBlackInn).send();
    r.answered();
  }
  EXPECT_TRUE(minigames::isOwnInn(18) && !minigames::isOwnInn(8));
  Packet_C2S_EnterTravelWorld().send();
  r.answered();
  EXPECT_TRUE(minigames::isOwnInn(18) && !minigames::isOwnInn(8));
  EXPECT_GT(minigames::hotelAt(18)->ownedUntil, clocks::now() + 80'000) << "a day, also when he comes back";
}

TEST(Travel, WhatHasHappenedOnACellIsOverWhenHeComesBack) {
  constexpr u8 kToTheInn = 12, kToTheRobber = 12;
  Robot r;
  r.logIn();
  const Packet_S2C_CharInfo& he = r.lord().character;
  const auto [silver, merit] = std::pair(he.silver, he.merit);
  Packet_C2S_ForceForward::of(kToTheInn).send();
  for (int visit = 0; visit < 2; ++visit) Packet_C2S_GetTravelResult().send();
  Packet_C2S_ForceForward::of(kToTheRobber).send();
  for (int visit = 0; visit < 2; ++visit) Packet_C2S_TravelBattle::of(minigames::kRobber).send();
  r.answered();
  EXPECT_EQ(he.silver, silver - 150'000);
  EXPECT_EQ(he.merit, merit + 50 * r.lord().cityLevel());
}
