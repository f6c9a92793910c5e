// Automatic runs go on under the HUD when their window closes: they spend what was ordered, where it was ordered.

#include "host/server/sample.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"
#include "state/activity_logs.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/robot.h"
#include "ui/kit/kit.h"

using G = GlobelValue;

namespace {

using LuckyDraw = Packet_C2S_ActivityRotaryDraw;
using Draw = Packet_C2S_activity_rotary_draw_info;  // at the activity that was loaded last
using Shake = Packet_C2S_ACTIVITY_SHAKE;

struct Runs : testing::Test {
  Runs() { r.enterCity(); }

  void orderAt(const char* dial, int draws) {
    r.open(dial).answered().tap("lucydial.autoopenbox.open");
    for (int more = 1; more < draws; ++more) r.tap("+");
    r.tap("seatrade.sure").answered();
  }
  void close() { r.tap("c52_1.png").run(8, 0.1); }
  void logInAnew() {
    r.offline().run(1);
    go(make<Scene>(), {.fade = 0});
    r.settle().online();
    go(kCityScene, {.fade = 0});
    r.settle().answered().run(8, 0.1);
  }

  Robot r;
};

TEST_F(Runs, EndWithWhatWasOrderedAndSpendNothingElsewhere) {
  orderAt("LucyDialDialog", 3);
  close();
  EXPECT_EQ(r.timesSent<LuckyDraw>(), 3);

  r.open("CCSpecialBattleActivityDialog")
      .answered()
      .tap("dialog.specialBattle.text2")
      .tap("generalsoul.inject3")
      .run(1.5);
  close();
  EXPECT_EQ(r.timesSent<Draw>(), 5);

  r.forgetSent();
  orderAt("SevenSpinWinDialog", 4);
  r.tap("c52_1.png").open("NewSevenSpinWinDialog").answered();
  close();
  EXPECT_EQ(r.timesSent<Draw>(), 1) << "the run has opened the boxes of another dial";
  EXPECT_EQ(r.timesSent<LuckyDraw>(), 0);
}

TEST_F(Runs, GoOnWhereTheyWereOrderedThoughAnotherDialBegins) {
  orderAt("SevenSpinWinDialog", 4);
  r.tap("c52_1.png").withhold<Draw>().run(0.5);
  Packet_S2C_ActivityDay begins;
  begins.type = 43;
  begins.endTime = Robot::kStartTime + 86'400;
  r.answer(begins).answered();
  EXPECT_EQ(r.sent<Packet_C2S_ActivityRotaryDrawLoad>().activityId, 35u);
}

TEST_F(Runs, TheirDrawIsNotShownByADialThatIsOpenedMeanwhile) {
  r.withhold<LuckyDraw>();
  G::s_isAutoOpenBox = true;
  G::s_autoOpenBoxTimes = 1;
  r.run(1).open("LucyDialDialog").answered().tap("c262_1.png");
  ASSERT_EQ(r.timesSent<LuckyDraw>(), 2);
  EXPECT_TRUE(r.answer<Packet_S2C_ActivityRotaryDraw>(u32{0}, u32{1}).run(0.2).sees("X 5"));
  EXPECT_TRUE(r.toasted("lucydial.getreward")) << "the city tells its own";
  EXPECT_TRUE(r.answer<Packet_S2C_ActivityRotaryDraw>(u32{0}, u32{1}).run(0.2).sees("X 4"));
}

TEST_F(Runs, TheirBattlesStandInTheRebelsLog) {
  r.open("CCSpecialBattleActivityDialog").answered().tap("dialog.specialBattle.text2").tap("generalsoul.inject3");
  close();
  EXPECT_FALSE(YellowTurbanLog::rewardsGet.empty());
}

TEST_F(Runs, ADrawWhoseAnswerIsLostIsNotMadeAgain) {
  r.withhold<LuckyDraw>().withhold<Shake>();
  G::s_isAutoOpenBox = G::s_isAutoRider = true;
  G::s_autoOpenBoxTimes = G::s_autoRiderTimes = 1;
  r.run(1);
  logInAnew();
  EXPECT_EQ(r.timesSent<LuckyDraw>(), 1);
  EXPECT_EQ(r.timesSent<Shake>(), 1);
}

TEST_F(Runs, EndWhenTheirWindowIsLostWithTheLink) {
  orderAt("LucyDialDialog", 3);
  logInAnew();
  EXPECT_EQ(r.timesSent<LuckyDraw>(), 1);

  r.open("CRiderLayer").answered().tap("rider.label.riderAll").tap("seatrade.max").tap("seatrade.sure").answered();
  logInAnew();
  EXPECT_EQ(r.timesSent<Shake>(), 1);
}

}  // namespace
