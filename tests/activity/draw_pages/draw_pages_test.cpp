#include "activity/borrow_arrows/voyages.h"
#include "engine/menu.h"
#include "host/server/sample.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/borrow_arrows.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/mini_games.h"
#include "state/activity_logs.h"
#include "state/globel_value.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/draw_pages");

TEST(DrawPages, EachShowsItsOwnRewardWhileTheOthersLieHidden) {
  Robot r;
  r.logIn().open("NewActivityDialog").run(0.1).answered();
  auto visit = [&](int activity) -> Robot& {
    for (MenuItem* tab : r.all<MenuItem>()) {
      if (tab->tag() == activity) tab->activate();
    }
    return r.frame().answered();
  };
  visit(48);
  EXPECT_TRUE(visit(35).tap("c461_1.png").answered().run(6.2, 0.1).snapshot("wheel_page").toasted("黄金 * 50"));
  visit(43).tapAt({305, 295}).answered().run(0.6).snapshot("chest_page");
  EXPECT_TRUE(r.toasted("闯塔点数 * 100") && r.toasted("银币*500") && r.sees("X 4"));
  EXPECT_TRUE(visit(48).sees("X5"));
  EXPECT_EQ(SevenSpinLog::spin_logs.size(), 1u);
  EXPECT_EQ(SevenStarChestLog::rewards_get.size(), 2u);
  EXPECT_TRUE(YellowTurbanLog::rewardsGet.empty());

  r.tapAt({705, 310}).tap("generalsoul.inject3").run(7, 0.1).snapshot("rebel_page");
  EXPECT_EQ(YellowTurbanLog::rewardsGet.size(), 5u);

  // The wheel's run does not go on with the chest's keys.
  visit(35).tap("lucydial.autoopenbox.open").tap("seatrade.max").tap("seatrade.sure").answered().forgetSent();
  visit(43).run(8, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_activity_rotary_draw_info>(), 0);
  EXPECT_EQ(GlobelValue::s_getRewardExt.size(), 1u);
}

TEST(DrawPages, APrizeStandsInTheLogThoughHeHasLeftTheTurningWheel) {
  Robot r;
  r.logIn().open("NewActivitySevenSpin").answered().run(0.2).tap("c461_1.png").answered().run(1);
  r.scene()->removeAllChildren();
  EXPECT_EQ(SevenSpinLog::spin_logs.size(), 1u);
}

TEST(DrawPages, AChosenPrizeStaysThoughAnEarlierStateComesLate) {
  using Load = Packet_C2S_ActivityRotaryDrawLoad;
  using Choices = Packet_C2S_ActivityRotaryDrawThirdCfg;
  Robot r;
  r.logIn().open("NewActivityDialog").run(0.1).answered();
  const auto visit = [&](int activity) {
    for (MenuItem* tab : r.all<MenuItem>()) {
      if (tab->tag() == activity) tab->activate();
    }
    r.frame().answered();
  };
  const auto choose = [&](int slot) {
    r.tapTag(slot).tapAt({350, 340}).tap("lucydial.confirm.choose.reward").answered().run(0.6);
  };
  visit(35);
  const auto former = GlobelValue::g_activityRotaryDrawThirdLoad;
  visit(43);
  r.withhold<Load>();
  visit(35);
  choose(3);
  r.withhold<Load>(false).answer(former).answered().run(0.6);
  choose(4);
  EXPECT_EQ(r.sent<Choices>().slotChoices[3], 1u);
  EXPECT_EQ(r.sent<Choices>().slotChoices[4], 1u);
}

TEST(DrawPages, AnActivityThatBeginsMeanwhileDrawsNothingForTheOneInFront) {
  Robot r;
  r.logIn().open("NewActivitySevenSpin").answered().run(0.2);
  Packet_S2C_ActivityDay begins;
  begins.type = 43;
  begins.endTime = Robot::kStartTime + 86'400;
  r.answer(begins).answered().forgetSent().tap("c461_1.png").answered().run(6.2, 0.1);
  EXPECT_TRUE(r.toasted("黄金 * 50"));
  Packet_C2S_ActivityRotaryDrawLoad::of(35).send();
  r.answered();
  EXPECT_EQ(GlobelValue::g_activityRotaryDrawThirdLoad.ordersLeft, 4u);
}

TEST(DrawPages, TheBoatSailsByHandAndByItself) {
  Robot r;
  r.logIn().open("NewActivityArrowShip").answered();
  EXPECT_TRUE(r.tap("d1283.png").tap("comfirm").answered().sees("+50000"));
  r.tapAt({465, 325}).answered().tapAt({365, 260}).run(3, 0.1).snapshot("arrows_page").run(3.2, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_BorrowArrows_Sail>(), 1);
  EXPECT_EQ(r.sent<Packet_C2S_BorrowArrows_Sail>().position, 2u);
  EXPECT_TRUE(r.toasted("借得") && !r.sees("+50000"));
  r.tapAt({365, 260}).answered().run(0.6);
  EXPECT_EQ(r.sent<Packet_C2S_BorrowArrows_Sail>().position, 0u) << "an unforeseen voyage names no cloud";

  r.tap("d1281.png").tap("d388.png").tap("dialog.cg.text4").run(3, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_BorrowArrows_Auto>(), 0) << "the boat is still out";
  r.run(4, 0.1);
  EXPECT_GE(r.timesSent<Packet_C2S_BorrowArrows_Auto>(), 1);
  EXPECT_TRUE(r.sees("d1281.png") && r.tapTag(11).snapshot("arrows_log").sees("借得箭矢"));
}

TEST(DrawPages, TheBoatsLogIsThereWhenHeComesBack) {
  Robot r;
  r.logIn().open("NewActivityArrowShip").answered().tapAt({465, 325});
  for (int sails = 0; sails < 3; ++sails) r.tapAt({365, 260}).answered().run(7, 0.1);
  EXPECT_TRUE(r.tapTag(11).sees("草船升到3级"));
  r.find<activity::Voyages>()->parent()->removeFromParent();
  EXPECT_TRUE(r.open("NewActivityArrowShip").answered().tapTag(11).sees("草船升到3级"));
}

TEST(DrawPages, TheBoatSailsNoOftenerThanItMayAndNotOnTheLastDay) {
  Robot r;
  r.logIn().open("NewActivityArrowShip").answered();
  GlobelValue::s_borrowArrowsInfos.sailCount = 3;
  EXPECT_TRUE(r.tapAt({365, 260}).toasted("borrow.arrow.times.over"));
  GlobelValue::s_borrowArrowsInfos.sailCount = 0;
  GlobelValue::s_activityBorrowArrows.endTime = Robot::kStartTime + 3600;
  EXPECT_TRUE(r.tapAt({365, 260}).toasted("borrow.arrow.count.down1"));
  EXPECT_FALSE(r.tap("d1283.png").asked()) << "a forecast for gold";
  EXPECT_EQ(r.timesSent<Packet_C2S_BorrowArrows_Sail>(), 0);
}
