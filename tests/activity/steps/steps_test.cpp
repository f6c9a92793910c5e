#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "state/bag.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/steps");

using G = GlobelValue;
using Step = Packet_C2S_ActivityDrawReward;

TEST(Steps, AllTwelveCellsAreOpenedForGold) {
  Robot r;
  r.logIn().open("NewActivityEveryStep");
  const i64 gold = player::gold();
  r.tap("d909.png").tap("c206_1.png").tap("comfirm").tap("d909.png").answered().run(0.5);
  EXPECT_TRUE(r.toasted("银币*8000"));
  EXPECT_EQ(gold - player::gold(), 100);
  for (int step = 1; step <= 12; ++step) r.tap("d909.png").answered().run(0.6, 0.1);
  EXPECT_EQ(r.timesSent<Step>(), 12);
  EXPECT_TRUE(r.toasted("dialog.everyStep.text9"));
  EXPECT_FALSE(G::s_everyStepState);
}

TEST(Steps, APieceOfEquipmentHasTheValuesThatItsCellShows) {
  constexpr u32 kArmour = 202;
  Robot r;
  r.logIn();
  const u32 had = r.lord().lastItemKey;
  for (int step = 1; step <= 12; ++step) Step().send(), r.answered();
  u32 won = had + 1;
  while (won <= r.lord().lastItemKey && r.lord().item(won)->itemId != kArmour) ++won;
  ASSERT_TRUE(bag::findDetail(won));
  EXPECT_EQ(bag::findDetail(won)->rebuildValue1, 30);
}

TEST(Steps, ACellStaysOpenedWhenTheWindowIsClosedDuringItsAnimation) {
  Robot r;
  r.logIn().open("CCEveryStep").tap("d909.png").tap("comfirm").answered().tap("c52_1.png").run(1);
  EXPECT_NE(G::s_everyStep.value, 0);
}

TEST(Steps, AStepIsNotedThoughHeWantsToLeaveBeforeItsAnswer) {
  Robot r;
  r.logIn().withhold<Step>().open("CCEveryStep").tap("d909.png").tap("comfirm").tap("c52_1.png").run(0.1);
  r.answer<Packet_S2C_ActivityDrawReward>(3u).run(0.1);
  EXPECT_EQ(G::s_everyStep.value, 0b1000);
}

TEST(Steps, LateStepsCountWhetherHeOrdersTheNextOrLeaves) {
  for (bool leaves : {false, true}) {
    Robot r;
    r.logIn().withhold<Step>().open("CCEveryStep");
    for (int order = 0; order < 2; ++order) r.tap("d909.png").tap("comfirm").run(7.5, 0.1);
    if (leaves) r.tap("c52_1.png");
    answersCome<Step>(r).run(1);
    EXPECT_EQ(std::popcount(u32(G::s_everyStep.value)), 2) << leaves;
    if (!leaves) EXPECT_EQ(r.toasts().size(), 2u) << "he is told of both";
  }
}

TEST(Steps, WhereBothRunAStepCountsForTheOneThatHeHasOrderedItFor) {
  Robot r;
  r.logIn().withhold<Step>();
  ASSERT_TRUE(G::s_everyStepState && G::s_newEveryStepState);
  r.open("CCEveryStep").tap("d909.png").tap("comfirm").answer<Packet_S2C_ActivityDrawReward>(3u).run(1);
  r.tap("c52_1.png").open("CCNewEveryStep").tapAt({600, 45}).tap("comfirm");
  r.answer<Packet_S2C_ActivityDrawReward>(5u).run(1);
  EXPECT_EQ(std::pair(G::s_everyStep.value, G::s_newEveryStep.value), std::pair(1 << 3, 1 << 5));
}

TEST(Steps, TheBattlesAreFoughtThoughTheRingIsOpen) {
  Robot r;
  r.logIn().open("CCEveryStep").tap("d909.png").tap("c206_1.png").tap("comfirm").answered().run(0.6, 0.1);
  for (int step = 1; step < 12; ++step) r.tap("d909.png").answered().run(0.6, 0.1);
  r.tap("c52_1.png").open("CCNewEveryStep");
  for (int battle = 0; battle < 12; ++battle) r.tapAt({600, 45}).answered().run(0.6, 0.1);
  EXPECT_TRUE(r.sees("0/12"));
}

TEST(Steps, ABattleIsWonAStrayStageIsIgnoredAndTheWindowEndsWithTheActivity) {
  Robot r;
  r.logIn().withhold<Step>().open("CCNewEveryStep");
  for (u32 stage : {12, 3}) r.tapAt({600, 45}).tap("comfirm").answer<Packet_S2C_ActivityDrawReward>(stage).run(0.6);
  EXPECT_TRUE(r.toasted("获得明光铠") && r.sees("11/12"));
  EXPECT_EQ(G::s_newEveryStep.value, 0b1000);
  G::s_newEveryStepInfo.endTime = Robot::kStartTime;
  EXPECT_FALSE(r.run(1.1).sees("11/12"));

  for (const char* content : {R"({"reward": [[1, 5, 0]]})", R"({"cost_golden": 1, "vip_limit": 99, "reward": [[6]]})",
                              R"({"cost_golden": 99999999, "reward": [[]]})", "{"}) {
    G::s_newEveryStepInfo.content = content;
    EXPECT_FALSE(r.open("CCNewEveryStep").tapAt({53, 333}).tapAt({600, 45}).asked()) << content;
    r.tap("c52_1.png");
  }
}
