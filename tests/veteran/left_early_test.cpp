// He gives an order and leaves its window before the answer. The game then knows what the order has changed, and the
// window opens again.

#include "protocol/beauties.h"
#include "protocol/festival.h"
#include "protocol/medals.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/family.h"
#include "protocol/requests/player.h"
#include "state/globel_value.h"
#include "support/late_answers.h"
#include "ui/kit/catalogue.h"

using namespace Protocol;

namespace {

using G = GlobelValue;

struct LeftEarly {
  const char *window, *tap;
  u32 order;
  Robot& (*answersCome)(Robot&);
  std::function<i64()> seen;
  i64 changes;
};
void PrintTo(const LeftEarly& each, std::ostream* out) { *out << each.window; }

template <class Order>
LeftEarly leftEarly(const char* window, const char* tap, std::function<i64()> seen, i64 changes) {
  return {window, tap, Order::kId, answersCome<Order>, std::move(seen), changes};
}

const LeftEarly kOrders[] = {
    leftEarly<Packet_C2S_DrawFestivalGift>(
        "CCFetisvalDialog", "festival.get", [] { return G::loadFestivalInfo.giftsLeft; }, -1),
    leftEarly<Packet_C2S_BosomFriendNpcReward>(
        "BeautyListDialog", "商贾", [] { return std::ssize(G::bosomFriendInfo.found); }, -1),
    leftEarly<Packet_C2S_BosomFriendNpcReward>(
        "AttributeDialog", "商贾", [] { return G::bosomFriendInfo.talksUsed; }, 1),
    leftEarly<Packet_C2S_MedalRebuild>(
        "CDemotionLayer", "secondMedal.label.demotion", [] { return G::medalMap.at(103)->level; }, -8),
};

class Left : public testing::TestWithParam<LeftEarly> {};

TEST_P(Left, BeforeTheAnswerHeKnowsAsMuchAsIfHeHadWaited) {
  const LeftEarly& order = GetParam();
  Robot r;
  r.logIn();
  Packet_C2S_BosomFriendInfo().send();
  r.answered().open(order.window).answered().run(0.6);
  const i64 before = order.seen();
  r.withhold(order.order).tap(order.tap);
  if (r.asked()) r.tap("comfirm");
  ASSERT_EQ(r.timesSent(order.order), 1);
  r.run(0.6).scene()->removeAllChildren();
  order.answersCome(r.run(0.3));
  EXPECT_EQ(order.seen(), before + order.changes);
  r.open(order.window).answered().run(0.6);
  EXPECT_TRUE(catalogue::isOpen(order.window));
  EXPECT_EQ(order.seen(), before + order.changes);
}

INSTANTIATE_TEST_SUITE_P(, Left, testing::ValuesIn(kOrders),
                         [](const auto& each) { return std::string(each.param.window); });

}  // namespace
