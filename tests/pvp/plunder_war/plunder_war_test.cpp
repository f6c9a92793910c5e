/*
 * Plays plunder wars through a Robot, which taps and sends packets while the tests hand it the
 * announcements and news it reacts to. One test times the marchers alone against the clock. The
 * others enter a war and compare what is shown, what was sent and what the player has gained. The
 * tests that enter by tapping through the city feed it a start packet first.
 */
#include "protocol/plunder_war.h"
#include "config/lookups/state_lookups.h"
#include "host/server/sample.h"
#include "protocol/requests/country.h"
#include "pvp/plunder_war/marchers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace {

// The start packet has to come first: back() needs an announced war in the list, and that war
// becomes the current one before its window is opened.
void admit(Robot& r, const std::string&) {
  r.answer<Packet_S2C_PlunderWarStart>(u8(player::country()), u8{2}, 0u, 1800u, 1800u);
  GlobelValue::plunderCurrent = GlobelValue::plunderWars.back();
  Packet_C2S_OpenWarWindow::of(player::country()).send();
  r.answered();
}

}  // namespace

TOUR_WINDOWS("src/pvp/plunder_war", .prepare = admit);

namespace {

TEST(PlunderWar, AMarchTakesTenSecondsASlot) {
  // From front 4, side 1 needs 60 seconds and side 2 needs 40, which is six and four slots at ten
  // seconds each.
  for (auto [side, end, seconds] : {std::tuple{1, 9, 60}, {2, 0, 40}}) {
    Robot r;
    auto* marchers = make<pvp::PlunderMarchers>(1, 2);
    r.show(marchers);
    Protocol::ChannelInfo lane;
    lane.attackerFront = side == 1 ? 4 : 255, lane.defenderFront = side == 2 ? 4 : 255;
    lane.names[4] = "hero";
    for (int twice = 0; twice < 2; ++twice) marchers->show(3, lane);  // he is made, then led to his slot
    const Node* hero = marchers->children().at(0);
    const Vec goal = CCDataTools::getChannelPosition(3, end, side);
    // He may not stand on the goal after the full time but must 1.1 seconds later, so the march
    // can be neither too fast nor much too slow.
    r.run(seconds, 0.05);
    EXPECT_NE(hero->position(), goal) << side;
    r.run(1.1, 0.05);
    EXPECT_EQ(hero->position(), goal) << side;
  }
}

TEST(PlunderWar, FightReplayPlunderAndGoHome) {
  Robot r;
  r.enterCity().answer<Packet_S2C_PlunderWarStart>(u8(player::country()), u8{2}, 0u, 1800u, 1800u).run(1.1);
  r.tap("f134.png").tapAt({250, 250}).answered().settle().run(0.3);
  ASSERT_TRUE(r.sees("虎痴仲康"));
  r.tapAt({265, 160}).answered().run(0.6).snapshot("plunder_war");
  EXPECT_EQ(r.sent<Packet_C2S_JoinPlunderWar>().channel, 2);
  EXPECT_TRUE(r.sees("130") && r.sees("plunder.beaten"));
  r.tapAt({265, 160});
  EXPECT_TRUE(r.toasted("plunder.cooldowning"));

  r.tap("d774.png").snapshot("plunder_fights").tapAt({300, 355}).settle();
  EXPECT_TRUE(runningSceneIs("CCPersonerBattleScene"));
  goBack();
  // Read just before the second join, so that the gains of 20 and 150 below are that fight's
  // alone.
  const i64 souls = r.lord().owns(cost_type::kGeneralSoul), prestige = r.lord().owns(cost_type::kPrestige);
  r.frame().settle().tap("c52_1.png").run(4).tapAt({140, 255}).answered().run(0.6).snapshot("plunder_result");
  EXPECT_TRUE(r.sees("+37") && r.sees("d778_1.png") && r.sees("20") && r.sees("150"));
  EXPECT_EQ(r.lord().owns(cost_type::kGeneralSoul), souls + 20);
  EXPECT_EQ(r.lord().owns(cost_type::kPrestige), prestige + 150);
  r.tapAt({140, 255}).tap("plunder.sure").settle().frame();
  // One join for each accepted tap; the tap that met the cooldown sent nothing.
  EXPECT_EQ(r.timesSent<Packet_C2S_JoinPlunderWar>(), 2);
  EXPECT_TRUE(runningSceneIs(kCityScene));
  EXPECT_EQ(r.timesSent<Packet_C2S_CloseWarWindow>(), 1);
}

TEST(PlunderWar, EachPlundererOfHisSideIsTold) {
  using Plundered = Packet_S2C_PlunderWarRes;
  Robot r;
  r.enterCity().answer<Packet_S2C_PlunderWarStart>(u8(player::country()), u8{2}, 0u, 1800u, 1800u).run(1.1);
  r.tap("f134.png").tapAt({250, 250}).answered().settle().run(0.6);
  for (auto [name, attacks] : {std::pair{"甲将", u8{0}}, {"乙将", u8{1}}, {"丙将", u8{0}}, {"丁将", u8{1}}}) {
    Plundered news;
    news.isAtk = attacks;
    news.playerName = name;
    r.answer(news);
  }
  // All four messages come before this one run, so a later one must not push out an earlier one of
  // his side.
  r.run(0.1);
  EXPECT_TRUE(r.sees("甲将") && r.sees("丙将"));
  EXPECT_FALSE(r.sees("乙将") || r.sees("丁将"));
  r.answer<Packet_S2C_PlunderWarResult>(u8{3}, u8{0}, 0u, 0u, 0u, 0u, 0u).run(0.6);
  EXPECT_FALSE(r.sees("plunder.sure")) << "another war is over";
}

TEST(PlunderWar, OnlyHisOwnCountrysWarsPayAndEachOnce) {
  Robot r;
  r.logIn();
  // With countries 1 to 3 the three values differ: own 1 gives attacked 3 and others 2.
  const u8 own = player::country(), attacks = own, attacked = (own + 1) % 3 + 1, others = own % 3 + 1;
  const i64 prestige = player::prestige();
  // wars is the running total of paid wars: neither the second visit to his own country's war nor
  // the second join within a visit may add another 150.
  for (auto [sponsor, wars] : {std::pair{others, 0}, {attacks, 1}, {attacks, 1}, {attacked, 2}}) {
    Packet_C2S_OpenWarWindow::of(sponsor).send();
    r.answered();
    if (GlobelValue::plunderOpenWarWindow.ret == 0) {
      for (int run = 0; run < 2; ++run) Packet_C2S_JoinPlunderWar::of(sponsor, 2).send(), r.answered();
    }
    EXPECT_EQ(player::prestige(), prestige + 150 * wars) << int(sponsor);
  }
}

}  // namespace
