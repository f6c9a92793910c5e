#include "host/server/sample.h"
#include "protocol/activity_centre.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/city.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

TOUR_WINDOWS("src/activity/returning_player");

TEST(ReturningPlayer, DrawsWhatHeHasReachedUntilTheActivityEnds) {
  Robot r;
  r.enterCity().tap("f232_1.png").answered().run(0.3);
  r.tapTag(1002).answered().run(0.3);
  EXPECT_TRUE(std::ranges::none_of(r.buttons(), [](MenuItem* box) { return box->tag() > 1000; }));
  EXPECT_TRUE(r.toasted("获得黄金*20"));

  r.tapAt({650, 343}).answered().run(0.3);
  EXPECT_TRUE(r.toasted(strf("获得银币*%d", 100 * r.lord().cityLevel())) && r.sees("oldplayer.back.text2"));

  r.tap("c52_1.png").run(0.3);
  EXPECT_FALSE(catalogue::isOpen("CCPlayerBackDialog"));
  r.open("CCPlayerBackDialog").answered();
  r.answer(Packet_S2C_BackActivityEventInfo()).run(1.5);
  EXPECT_FALSE(catalogue::isOpen("CCPlayerBackDialog"));
}

TEST(ReturningPlayer, WhatHisGoalsAskForCounts) {
  Robot r;
  r.enterCity().tap("f232_1.png").answered().run(0.3);
  EXPECT_TRUE(r.sees("4/10"));
  r.tap("c52_1.png").run(0.3);
  for (int levy = 0; levy < 6; ++levy) Packet_C2S_ForceCollection().send(), r.answered();
  r.tap("f232_1.png").answered().run(0.3);
  EXPECT_TRUE(r.sees("10/10"));
}
