#include "activity/wish_lantern/wish_data.h"
#include "host/server/sample.h"
#include "protocol/requests/activities.h"
#include "protocol/window_answers.h"
#include "protocol/wishes.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/wish_lantern");

TEST(WishLantern, Prices) {
  for (auto [used, gold] : {std::pair{0, 0}, {1, 50}, {2, 100}, {3, 100}})
    EXPECT_EQ(activity::ActivityWishLanterData::ordinaryPrice(used), gold) << used;
}

TEST(WishLantern, AFreeWishIsHelpedAndTheNextOnesCost) {
  Robot r;
  r.logIn().open("NewActivityDialog").run(0.1).answered().snapshot("wish_page");
  const auto wish = [&]() -> Robot& { return r.tapAt({390, 115}).tap("精铁").tap("dialog.appoint.ok").answered(); };
  EXPECT_TRUE(wish().toasted("银币*5000") && r.sees("0/100"));
  EXPECT_EQ(r.sent<Packet_C2S_WishType>().rewardIndex, 2u);
  r.tap("d1400.png").answered().tap("d1400.png").snapshot("wish_made");
  EXPECT_TRUE(r.sees("20/100") && r.toasted("秒后再求助"));
  EXPECT_EQ(r.timesSent<Packet_C2S_WishRequestHelp>(), 1);

  Packet_S2C_WishInfo state;
  state.ordinaryUsed = 1;
  const i64 gold = player::gold();
  r.answer(state).run(5, 0.1);
  EXPECT_TRUE(wish().sees("是否花费50黄金许愿"));
  r.tap("comfirm").answered();
  EXPECT_EQ(gold - player::gold(), 50);

  state.ordinaryUsed = 4;
  r.answer(state).run(5, 0.1);
  EXPECT_TRUE(wish().toasted("今日许愿次数已用完"));
  EXPECT_EQ(r.timesSent<Packet_C2S_WishType>(), 2);
}

TEST(WishLantern, ItComesTrueWithTheFifthHelp) {
  Robot r;
  r.logIn().open("NewActivityDialog").run(0.1).answered();
  const i64 gold = player::gold();
  GlobelValue::isHasNewMail = false;
  r.tapAt({390, 115}).tap("黄金").tap("dialog.appoint.ok").answered();
  for (int help = 0; help < 5; ++help) r.tap("d1400.png").answered().run(11, 0.1);
  EXPECT_EQ(player::gold() - gold, 100);
  EXPECT_TRUE(GlobelValue::isHasNewMail) << "it says so";
}

TEST(WishLantern, AskingForHelpIsAnsweredByHisOwnCall) {
  Robot r;
  Packet_S2C_WishInfo state;
  state.wishKind = activity::kOrdinaryWish;
  r.logIn().open("NewActivityDialog").run(0.1).answered().answer(state).run(0.6);
  r.withhold<Packet_C2S_WishRequestHelp>().tap("d1400.png");
  Packet_S2C_WishRequestHelp call;
  call.roleId = player::myId();
  call.helpTime = Robot::kStartTime + 600;
  EXPECT_TRUE(r.answer(call).run(0.1).tap("d1400.png").toasted("秒后再求助")) << "the buttons work again";

  r.answer(state).run(5, 0.1);
  call.helpTime = Robot::kStartTime;
  r.answer(call).run(0.1).tap("d1400.png").tap("c52_1.png").answer(call);
  EXPECT_FALSE(OpenRequests::shared().holdButtons()) << "also when he has left";
}
