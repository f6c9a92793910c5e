#include "host/server/sample.h"
#include "protocol/requests/activities.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/offers");

TEST(Offers, AreDrawnWhileTheyLastAndCanBePaid) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.merit = 99; }).open("CCActivityDialog").answered().run(0.2);
  const auto draw = [&](int row) -> Robot& { return r.tapAt({711, 340 - 90 * row}).answered(); };
  EXPECT_TRUE(draw(0).toasted("军功不足"));
  EXPECT_TRUE(draw(1).toasted("获得黄金*20") && r.sees("0/1"));
  draw(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawActivityReward>(), 1);
}
