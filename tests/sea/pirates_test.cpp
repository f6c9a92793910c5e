#include "host/server/sample.h"
#include "protocol/character.h"
#include "protocol/requests/city.h"
#include "protocol/requests/sea.h"
#include "protocol/sea_aggression.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/robot.h"
#include "ui/kit/navigation.h"
#include "ui/kit/replay.h"

namespace {

Robot& joinRaid(Robot& r) {
  r.logIn().open("CCKjhdScene").settle().answered();
  EXPECT_TRUE(r.untilSees("ZC004_1.png"));
  return r.settle().answered().run(0.3);
}

TEST(Pirates, TheLordAttacksPaysOffTheCoolDownAndReadsTheResult) {
  Robot r;
  constexpr int kPirateTask = 67;
  const auto goToPirates = [&] {
    r.open("CCNewDaylyTaskDialog").answered().run(0.2);  // only the world war has a button for it
    r.drag({300, 40}, {300, 420}).drag({300, 40}, {300, 420}).run(1, 0.05).tapTag(kPirateTask).answered();
  };
  r.enterCity();
  goToPirates();
  r.tap("kjhd.text29").tap("kjhd.text28").answered().run(2.2);  // his share of the raid that he has missed
  ASSERT_TRUE(r.sees("50000"));
  r.tap("dialog.dynamic.text2").run(0.1);
  goToPirates();
  ASSERT_TRUE(r.untilSees("ZC004_1.png"));
  r.settle().answered().run(0.3);
  r.tap("ZC004_1.png").answered().run(0.3);
  EXPECT_TRUE(r.sees("击沉[海盗旗舰]"));
  r.tap("ZC009_1.png");
  EXPECT_TRUE(r.toasted("kjhd.text17"));

  // The question of the back key must not become that of the price box.
  r.run(2).snapshot("pirates").tap("ZC009_1.png").back().back().tap("cancel").tap("comfirm").answered().run(0.3);
  EXPECT_FALSE(director().ended());
  EXPECT_EQ(r.allSent<Packet_C2S_DeleteCDTime>().size(), 1u);
  EXPECT_EQ(r.sent<Packet_C2S_DeleteCDTime>().kind, 25);
  EXPECT_EQ(r.timesSent<Packet_C2S_SeaAggressionAttackPirate>(), 2);

  r.tap("dialog.pvp.text14").answered();
  EXPECT_TRUE(r.toasted("kjhd.text10"));
  r.tapAt({60, 363});
  ASSERT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
  goBack();
  EXPECT_TRUE(r.until([&] { return r.timesSent<Packet_C2S_SeaAggressionLoadMainInfo>() == 2; }, 3));

  Packet_S2C_SeaAggressionResult result;
  result.figures = {80, 4, 12345};
  result.prizes = {{{2, 1051}, {1, 999999}}};
  r.answered().answer(result).run(2.2).snapshot("pirate_result");
  EXPECT_TRUE(r.sees("12345"));
}

TEST(Pirates, OneRaidADayPaysWhoeverHasFought) {
  Robot r;
  r.logIn();
  const i64 silver = player::silver();
  for (auto [attacks, won] : {std::pair{0, 0}, {1, 50'000}, {1, 50'000}}) {
    Packet_C2S_SeaAggressionLoadMainInfo().send();
    for (int i = 0; i < attacks; ++i) Packet_C2S_SeaAggressionAttackPirate::of(1, 0).send();
    r.answered().run(200, 5);
    Packet_C2S_SeaAggressionLoadPlayerGradeRank().send();
    r.answered();
    EXPECT_EQ(player::silver(), silver + won);
  }
  const i64 gold = player::gold();
  Packet_C2S_SeaAggressionInspire::of(1).send();
  EXPECT_EQ((r.answered(), player::gold()), gold) << "it is over";
}

TEST(Pirates, ThePriceOfAnAttackIsNotTakenOnceItsShipHasGoneOrTheRaidHasEnded) {
  for (bool ended : {false, true}) {
    Robot r;
    joinRaid(r).tap("ZC004_1.png").answered().run(2.3).tap("ZC009_1.png").run(0.6).forgetSent();
    EXPECT_TRUE(r.asked());
    ended ? r.answer(Packet_S2C_SeaAggressionResult()).run(0.3) : r.run(20, 0.1);
    EXPECT_GT(GlobelValue::seaMainInfo.battleCooldown.left(), 0);
    r.tap("comfirm").run(0.1);
    EXPECT_EQ(r.timesSent<Packet_C2S_DeleteCDTime>() + r.timesSent<Packet_C2S_SeaAggressionAttackPirate>(), 0) << ended;
  }
}

TEST(Pirates, AFullInspirationCostsNothingMore) {
  Robot r;
  joinRaid(r);
  const i64 gold = player::gold();
  for (int tap = 0; tap < 7; ++tap) r.tap("dialog.pvp.text14").answered().run(0.6);
  EXPECT_TRUE(r.toasted("kjhd.text7"));
  EXPECT_EQ(GlobelValue::seaMainInfo.goldInspired, 5u);
  EXPECT_EQ(player::gold(), gold - 5);
}

TEST(Pirates, HeInspiresForPrestigeFromTwoHundredOn) {
  Robot r;
  joinRaid(r);
  for (int prestige : {199, 200, 360'000, 900'000}) {
    const int sent = r.timesSent<Packet_C2S_SeaAggressionInspire>();
    GlobelValue::charInfo.prestige = prestige;
    r.tap("dialog.pvp.text13").answered().run(0.6);
    EXPECT_EQ(r.timesSent<Packet_C2S_SeaAggressionInspire>() - sent, prestige >= 200) << prestige;
  }
}

TEST(Pirates, TheFleetsGatherUntilTheLastSixMinutes) {
  Robot r;
  r.logIn().withhold<Packet_C2S_SeaAggressionLoadMainInfo>().open("CCKjhdScene").settle().answered();
  r.run(12, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_SeaAggressionLoadMainInfo>(), 2) << "a lost answer must not keep him out";
  Packet_S2C_SeaAggressionLoadMainInfo info;
  info.eventClock.seconds = 400;
  EXPECT_TRUE(r.answer(info).run(5).sees("集结：") && r.sees("00:3"));
  EXPECT_TRUE(r.run(40, 0.5).sees("剩余：") && r.sees("05:5"));
}

TEST(Pirates, NobodyPaysForInspirationOnceTheRaidIsOver) {
  Robot r;
  joinRaid(r).answer(Packet_S2C_SeaAggressionResult()).run(2.3).tap("dialog.dynamic.text2").run(0.1);
  EXPECT_FALSE(r.sees("dialog.pvp.text14"));
}

TEST(Pirates, TheyGoOnAfterAReportFromTheChat) {
  Robot r;
  joinRaid(r).tap("ZC004_1.png").answered().run(0.3).forgetSent();
  playReport({.id = reportId(GlobelValue::seaBattles.back().battleId)});
  ASSERT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
  goBack();
  EXPECT_TRUE(r.until([&] { return r.timesSent<Packet_C2S_SeaAggressionLoadMainInfo>() == 1; }, 3));
}

}  // namespace
