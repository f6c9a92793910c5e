#include "host/server/sample.h"
#include "protocol/activity_centre.h"
#include "protocol/requests/activities.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/eight_matrix");

TEST(EightMatrix, ADrawPlaysToItsEndBeforeTheNext) {
  using Draw = Packet_C2S_ActivityDailyEightMatrixDiagramDrww;
  Robot r;
  const auto draw = [&]() -> Robot& { return r.tapAt({380, 65}).answered(); };
  r.enterCity().tap("f250_1.png").answered();
  draw().run(1);
  draw();  // while the light runs
  EXPECT_TRUE(r.until([&] { return r.toasted("银币*13000"); }, 5));
  draw();  // while the outer slot opens
  EXPECT_TRUE(r.until([&] { return r.toasted("黄金*20"); }, 3));
  EXPECT_EQ(r.timesSent<Draw>(), 1);
  EXPECT_TRUE(r.snapshot("matrix_drawn").sees("cj_13.png") && !r.sees("cj_01.png"));

  // A cell that is lit already needs no search.
  r.withhold<Draw>();
  draw().answer<Packet_S2C_EightMatrixDiagramDraw>(u32{13}, u32{8}, u8{1});
  EXPECT_TRUE(r.until([&] { return r.toasted("青釭剑"); }, 6));
  EXPECT_TRUE(r.sees("d1378.png"));
  draw();
  EXPECT_EQ(r.timesSent<Draw>(), 3);
}

TEST(EightMatrix, WhoLeavesWhileItPlaysIsToldWhatHeHasWon) {
  Robot r;
  r.enterCity().tap("f250_1.png").answered().tapAt({380, 65}).answered().run(1).tap("c521_1.png").run(0.1);
  EXPECT_TRUE(r.toasted("银币*13000") && r.toasted("黄金*20"));
}
