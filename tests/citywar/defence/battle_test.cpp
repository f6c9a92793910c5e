#include "citywar/defence/battle_rules.h"
#include "citywar/defence/field_parts.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/server/samples/own_server.h"
#include "protocol/requests/city.h"
#include "protocol/requests/city_defense.h"
#include "state/draft.h"
#include "state/player.h"
#include "state/reclaiming.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "tests/citywar/defence/battlefield.h"

using namespace citywar::defence;
using G = GlobelValue;

namespace {

void fillBattle(Robot& r, const std::string&) {
  joinBattle(r);
  Packet_C2S_CityDefenseBattleLoadSituation().send();
  Packet_C2S_CityDefenseBattleMoveToRobber::of(1).send();
  r.answered().run(6, 1);
  G::s_cityBattleResult.reward = 120;
}

Robot& onTheField(Robot& r) { return joinBattle(r.logIn()).open("CityBattleFightScene").settle().run(0.6); }
Robot& rest(Robot& r, double seconds = 2) { return r.answered().run(seconds, 0.1); }

// The server puts him there.
Robot& standOn(Robot& r, autoplay::Cell cell) {
  return r
      .answer<Packet_S2C_CityDefenseBattlePlayerMoved>(player::myId(), Str<48>(kOwnServerName), u32(cell.x),
                                                       u32(cell.y))
      .run(0.8, 0.05);
}

int figuresSeen(Robot& r) { return std::ranges::count_if(r.all<FieldFigure>(), &Node::visible); }

}  // namespace

TOUR_WINDOWS("src/citywar/defence", .prepare = fillBattle);

TEST(CityDefence, CellsLieOnTheTilesOfThePicture) {
  for (const auto& [cell, at] :
       {std::pair{autoplay::Cell{0, 5}, Vec{396, 469}}, {{13, 7}, {1536, 975}}, {{27, 10}, {2828, 1481}}})
    EXPECT_EQ(getPosByTileXY(cell), at) << cell.x;
}

TEST(CityDefence, ACampIsSeenFromTwoCellsAway) {
  Robot r;
  auto* fog = make<FieldFog>();
  fog->addCampSight({10, 8});
  for (int x = 7; x <= 13; ++x) {
    for (int y = 5; y <= 11; ++y)
      EXPECT_EQ(fog->uncovered({x, y}), std::max(std::abs(x - 10), std::abs(y - 8)) <= 2) << x << "," << y;
  }
}

TEST(CityDefence, AFigureLooksWhereItGoes) {
  Robot r;
  for (const auto& [to, look] : {std::pair{autoplay::Cell{6, 4}, 3}, {{6, 6}, 1}, {{4, 6}, 4}, {{4, 4}, 2}}) {
    Protocol::Player fighter;
    fighter.x = fighter.y = 5, fighter.side = fighter.shape = 1;
    auto* figure = make<FieldFigure>(fighter, false);
    r.show(figure);
    figure->walkTo(to, false, {});
    const auto stands = [name = strf("ZD101_dj_%d_01.png", look)](Sprite* each) { return each->pictureName() == name; };
    EXPECT_TRUE(std::ranges::any_of(r.run(0.7).all<Sprite>(), stands)) << to.x << "," << to.y;
    figure->removeFromParent();
  }
}

TEST(CityDefence, FromTheSignUpToTheRaisedReward) {
  Robot r;
  r.logIn().open("CityEnterScene").settle().answered().tapAt({600, 162}).answered();
  EXPECT_EQ(r.sent<Packet_C2S_CityDefenseBattleAttend>().tier, 3);
  EXPECT_TRUE(r.sees("10/20") && r.sees(player::name()) && r.sees("敌军5"));
  EXPECT_FALSE(r.sees("虎牢飞将"));
  r.snapshot("team");
  ASSERT_TRUE(r.untilSees("cities.battle.text90_1"));
  r.tap("cities.battle.text90_1").answered().settle().run(0.6);

  r.tapAt({480, 95}).tap("cities.battle.text44").tap("comfirm").answered();
  r.tapAt({550, 95}).tap("cities.battle.text45").tap("comfirm").answered();
  EXPECT_EQ(G::s_cityBattleField.items, std::vector<u8>{12});
  r.tap("cities.battle.text27").tapAt({230, 160}).tap("comfirm").answered();
  EXPECT_EQ(ownFighter()->shape, 2);

  EXPECT_EQ(figuresSeen(r), 5) << "the enemy is in the fog";
  for (int x = 3; x <= 14; ++x) rest(tapCell(r, {x, 7}));
  EXPECT_EQ(ownCell(), (autoplay::Cell{14, 7}));
  r.tapAt({480, 95});
  EXPECT_TRUE(r.toasted("cities.battle.text46"));
  EXPECT_GT(figuresSeen(r), 5);
  r.snapshot("before_the_fight");
  tapCell(r, {15, 7}).answered().run(0.3);
  EXPECT_TRUE(r.toasted("你击败了虎牢飞将"));
  rest(tapCell(rest(r, 5), {16, 7}));

  tapCell(r, {17, 7}).answered().run(0.3);
  EXPECT_EQ(r.sent<Packet_C2S_CityDefenseBattleMoveToGate>().gateId, 7);
  EXPECT_TRUE(r.toasted("造成30点伤害") && r.sees("250/500"));
  r.snapshot("at_the_gate");
  rest(tapCell(rest(r, 5), {17, 7}), 5);
  EXPECT_TRUE(r.sees("破门加成2%"));
  rest(tapCell(r, {17, 7}));
  EXPECT_EQ(ownCell(), (autoplay::Cell{17, 7})) << "a fallen gate is ground";
  Packet_C2S_CityDefenseBattleLoadSituation().send();
  const auto& own = (r.answered(), G::s_cityBattleSituationInfo.players.front());
  EXPECT_EQ(std::tuple(own.counts[0], own.counts[1], own.smallCount), std::tuple(1, 0, 1)) << "beaten, lost, gates";

  r.tap("cities.battle.text124").tap("cities.battle.text126").settle();
  EXPECT_FALSE(r.find<CityBattleFightLayer>());
  goBack();
  r.settle().tap("c52_1.png");

  standOn(r, {24, 7});
  const i64 gold = player::gold(), credit = r.lord().owns(cost_type::kCityBattleCredit);
  for (int blow = 0; blow < 3; ++blow) rest(tapCell(r, {25, 7}), 5);
  ASSERT_TRUE(r.sees("d778_1.png") && r.sees("120"));
  EXPECT_EQ(r.lord().owns(cost_type::kCityBattleCredit), credit + 120);
  for (u8 counted : {1, 0}) {
    Packet_C2S_CityDefenseBattleLoadChallengeNum().send();
    r.answered();
    EXPECT_EQ(G::s_cityBattleChallengeNum.count, counted) << "he may reclaim it";
    Packet_C2S_IncomeFind::of(reclaiming::kCityDefence, reclaiming::kForSilver).send();
    r.answered();
  }
  r.tap("d874.png").tap("comfirm").answered();
  EXPECT_TRUE(r.sees("600") && r.sees("5.0"));
  EXPECT_EQ(player::gold(), gold - 200);
  EXPECT_EQ(r.lord().owns(cost_type::kCityBattleCredit), credit + 600);
  r.tap("cities.battle.text98").settle();
  Packet_C2S_CityDefenseBattleLoadWeekCreditRank().send();
  r.answered();
  EXPECT_EQ(G::s_cityBattleWeekRank.ownCredit, 96u + 600);
  EXPECT_EQ(G::s_cityBattleWeekRank.ownRank, 5u);
  EXPECT_TRUE(runningSceneIs(kCityScene));
  EXPECT_FALSE(G::s_cityBattleIsIn);
}

TEST(CityDefence, TheCityCallsHimToABattleThatHasBeenFormed) {
  Robot r;
  r.enterCity().answered().run(1.1);
  G::s_cityDefenseBattleStatus.status = 0;
  joinBattle(r).run(0.3).tap("cities.battle.text90_1").answered().settle().run(0.6);
  ASSERT_TRUE(r.find<CityBattleFightLayer>());

  r.tap("cities.battle.text18").answered();
  EXPECT_TRUE(r.sees(player::name()) && r.sees("cities.battle.text19"));
}

TEST(CityDefence, OneMoveAtATimeAndOnlyWhereAMarkerIs) {
  Robot r;
  onTheField(r).withhold<Packet_C2S_CityDefenseBattleMove>();
  const auto moves = [&] { return r.timesSent<Packet_C2S_CityDefenseBattleMove>(); };
  tapCell(r, {4, 7});
  EXPECT_EQ(moves(), 0);
  tapCell(tapCell(r, {3, 7}), {3, 8});
  EXPECT_EQ(moves(), 1);
  tapCell(r.answer<Packet_S2C_CityDefenseBattleMoveResponse>(u8{0}).frame(), {3, 8});
  EXPECT_TRUE(r.toasted("cities.battle.text15"));
  EXPECT_EQ(moves(), 1);

  tapCell(standOn(rest(r), {3, 8}), {4, 8});
  EXPECT_EQ(moves(), 1) << "off the road";
  rest(tapCell(r, {3, 9}), 5);
  EXPECT_EQ(r.sent<Packet_C2S_CityDefenseBattleMoveToRobber>().robberId, 1);

  G::charInfo.soldiers = 19999;
  tapCell(standOn(r, {16, 7}), {17, 7});
  EXPECT_TRUE(r.toasted("cities.battle.text81"));
  standOn(r, {200, 99});
  for (int points : {19, 20}) {
    G::s_cityBattleField.coin += points - battlePoints();
    r.tapAt({760, 95}).tap("comfirm");
    EXPECT_EQ(r.sees("cities.battle.text40"), points == 19);
    if (points == 19) r.tap("comfirm");
  }
  r.answered().run(0.8);
  EXPECT_EQ(ownCell(), (autoplay::Cell{2, 7}));
}

TEST(CityDefence, AFullBarReplacesAndARefusedInspirationIsNotCheered) {
  Robot r;
  onTheField(r);
  for (int item : {13, 21, 31, 41}) Packet_C2S_CityDefenseBattleBuyEquip::of(item).send();
  r.answered().run(60, 1).forgetSent().tapAt({480, 95});
  EXPECT_TRUE(r.sees("240")) << "four fifths of all three levels";
  const i64 points = battlePoints() + 240 - StoreLookups::getCityBattleItem(51).integer("cost");
  r.tapTag(51).tap("cities.battle.text44").tap("comfirm").answered();
  EXPECT_EQ(r.sentIds(), (std::vector<u32>{918, 916}));
  EXPECT_EQ(G::s_cityBattleField.items, (std::vector<u8>{21, 31, 41, 51}));
  EXPECT_NEAR(battlePoints(), points, 2);

  r.withhold<Packet_C2S_CityDefenseBattleInspire>()
      .tap("dialog.pvp.text14")
      .answer<Packet_S2C_CityDefenseBattleInspireResponse>(u8{1}, u8{0}, u8{1})
      .frame();
  EXPECT_FALSE(r.toasted("cities.battle.text77") || r.waiting());
  r.tap("dialog.pvp.text14").answer<Packet_S2C_CityDefenseBattleInspireResponse>(u8{0}, u8{0}, u8{1}).frame();
  EXPECT_TRUE(r.toasted("cities.battle.text77"));

  const auto inspire = [&](i64 points, u32 gold) {
    G::s_cityBattleField.coin += points - battlePoints();
    G::charInfo.gold = gold;
    r.forgetSent()
        .tap("dialog.pvp.text13")
        .answer<Packet_S2C_CityDefenseBattleInspireResponse>(u8{1}, u8{0}, u8{1})
        .frame();
    r.tap("dialog.pvp.text14").answer<Packet_S2C_CityDefenseBattleInspireResponse>(u8{1}, u8{0}, u8{1}).frame();
    return r.timesSent<Packet_C2S_CityDefenseBattleInspire>();
  };
  EXPECT_EQ(inspire(69, 1), 0);
  EXPECT_EQ(inspire(70, 2), 2);
}

TEST(CityDefence, TheFieldGoesOnWhileHeWatchesAFight) {
  Robot r;
  onTheField(r);
  Packet_C2S_CityDefenseBattleMoveToRobber::of(1).send();
  r.answered().run(1).tap("cities.battle.text124").tap("cities.battle.text126").settle();
  ASSERT_FALSE(r.find<CityBattleFightLayer>());
  for (int x = 3; x <= 10; ++x) standOn(r, {x, 7});
  EXPECT_EQ(ownCell(), (autoplay::Cell{10, 7}));
}

TEST(CityDefence, HeDraftsAtAGateAsLongAsItStands) {
  Robot r;
  standOn(onTheField(r), {10, 7});
  EXPECT_TRUE(draft::allowed());
  r.answer<Packet_S2C_CityDefenseBattleGateUpdated>(4u, 0u, u64{9001}, Str<48>()).run(0.1);
  EXPECT_FALSE(draft::allowed());
}

TEST(CityDefence, EquipmentThatHasComeUnderTheQuestionIsNotPaidForAgain) {
  using Buy = Packet_C2S_CityDefenseBattleBuyEquip;
  Robot r;
  onTheField(r).withhold<Buy>();
  const auto choose = [&]() -> Robot& { return r.tapAt({480, 95}).tap("cities.battle.text44").run(0.6); };
  choose().tap("comfirm").run(7.5, 0.1);
  EXPECT_TRUE(choose().asked());
  answersCome<Buy>(r).tap("comfirm").run(0.1);
  EXPECT_EQ(r.timesSent<Buy>(), 1);
}

TEST(CityDefence, WhoIsNotInTheLineUpIsSentHome) {
  Robot r;
  r.logIn().open("CityBattleFightScene").settle().run(0.1).tap("comfirm").settle();
  EXPECT_TRUE(runningSceneIs(kCityScene));
}

TEST(CityDefence, TheNextBattleListsNoFightsOfThisOne) {
  Robot r;
  joinBattle(r.logIn());
  Packet_C2S_CityDefenseBattleMoveToRobber::of(1).send();
  r.answered().run(1, 0.1);
  ASSERT_EQ(G::s_cityBattleMyBattles.size(), 1u);
  r.answer(Packet_S2C_CityDefenseBattleFinalResult());
  joinBattle(r).open("CityBattleReportDialog");
  EXPECT_FALSE(r.sees("cities.battle.text126"));
}

TEST(CityDefence, ASecondQuickTapPaysForNoMultiplierUnseen) {
  Robot r;
  G::s_cityBattleResult.reward = 30;
  r.logIn().open("CityBattleResultDialog").run(1);
  setDontAskAgain(1103);
  for (int tap = 0; tap < 2; ++tap) r.press({430, 180}).lift().run(0.15);
  EXPECT_EQ(r.timesSent<Packet_C2S_CityDefenseBattleChangeReward>(), 1);
}

TEST(CityDefence, TheTopMultiplierIsNotPaidForAgainOnceItHasComeUnderTheQuestion) {
  using Change = Packet_C2S_CityDefenseBattleChangeReward;
  Robot r;
  G::s_cityBattleResult.reward = 30;
  r.logIn().withhold<Change>().open("CityBattleResultDialog").tap("d874.png").tap("comfirm").run(7.5, 0.1);
  EXPECT_TRUE(r.tap("d874.png").run(0.6).asked());
  r.answer<Packet_S2C_CityDefenseBattleChangeRewardRes>(std::bit_cast<u64>(5.0), 150u).run(0.1).tap("comfirm");
  EXPECT_EQ(r.timesSent<Change>(), 1);
}

TEST(CityDefence, AMultiplierOfZeroLeavesTheReward) {
  Robot r;
  G::s_cityBattleResult.reward = 30;
  r.logIn().withhold<Packet_C2S_CityDefenseBattleChangeReward>().open("CityBattleResultDialog");
  G::charInfo.gold = 19;
  EXPECT_TRUE(r.tap("d875.png").tap("comfirm").toasted("cities.battle.text120"));
  G::charInfo.gold = 20;
  const auto change = [&](double multiplier, u32 total) {
    r.tap("d875.png")
        .tap("comfirm")
        .answer<Packet_S2C_CityDefenseBattleChangeRewardRes>(std::bit_cast<u64>(multiplier), total)
        .frame();
    return G::s_cityBattleResult.reward;
  };
  EXPECT_EQ(change(0, 150), 30);
  EXPECT_EQ(change(1.5, 0), 30);
  EXPECT_TRUE(r.sees("45"));
  EXPECT_EQ(change(2, 150), 75);
  change(2.5, 150);
  for (MenuItem* each : r.all<MenuItem>()) {
    if (each->tag() == 1 || each->tag() == 2) EXPECT_EQ(each->enabled(), each->tag() == 2) << "2.5 is the first's top";
  }
}

TEST(CityDefence, WhoIsNoLongerAskedForTheCheapMultiplierIsAskedForTheDearOne) {
  Robot r;
  G::s_cityBattleResult.reward = 30;
  r.logIn().withhold<Packet_C2S_CityDefenseBattleChangeReward>().open("CityBattleResultDialog");
  r.tap("d875.png").tap("c206_1.png").tap("comfirm").run(7.5, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_CityDefenseBattleChangeReward>(), 1);
  EXPECT_TRUE(r.tap("d874.png").run(0.6).asked());
}

TEST(CityDefence, NobodyPaysForAnInspirationAboveTheTop) {
  Robot r;
  onTheField(r).run(600, 5);
  for (int level = 0; level < 5; ++level) r.tap("dialog.pvp.text13").answered().run(0.1);
  EXPECT_FALSE(r.toasted("cities.battle.text73"));
  const i64 points = battlePoints();
  EXPECT_TRUE(r.tap("dialog.pvp.text13").answered().run(0.1).toasted("cities.battle.text73"));
  EXPECT_GE(battlePoints(), points);
}

TEST(CityDefence, EachBlowAtTheEnemysCampIsToldAlsoInAutomaticPlay) {
  Robot r;
  standOn(onTheField(r), {24, 7});
  G::s_cityBattleFightRes.kind = 1;  // he has beaten somebody on his way
  r.find<CityBattleFightLayer>()->attackCamp({25, 7});
  EXPECT_TRUE(r.answered().run(0.1).toasted("造成"));
}
