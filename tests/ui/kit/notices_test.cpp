#include "protocol/character.h"
#include "state/globel_value.h"
#include "support/robot.h"
#include "ui/kit/kit.h"

namespace {

struct Spending : testing::Test {
  Spending() { GlobelValue::charInfo.gold = 50; }
  Spend order() {
    return {.kind = 8, .price = [this] { return price; }, .pay = [this] { ++paid; }, .spent = "notice"};
  }

  Robot r;
  i64 price = 50;
  int paid = 0;
};

TEST_F(Spending, AsksUntilThePlayerTicksItAway) {
  spend(r.scene(), order());
  r.tap("c206_1.png").tap("cancel");
  spend(r.scene(), order());
  r.tap("comfirm");
  spend(r.scene(), order());
  r.tap("c206_1.png").tap("comfirm");
  EXPECT_EQ(paid, 2);
  EXPECT_TRUE(r.toasts().empty());

  EXPECT_EQ(spend(r.scene(), order()), nullptr);
  price = i64{1} << 32;
  spend(r.scene(), order());
  EXPECT_EQ(paid, 3);
  EXPECT_EQ(r.toasts(), (std::vector<std::string>{"提示50黄金", gameText("goldNotEnough")}));
}

TEST_F(Spending, ThePriceIsAskedAgainAndTheTickStoredBeforeOrAfterThePurse) {
  for (bool tickLast : {true, false}) {
    price = 50;
    Spend dear = order();
    dear.tickLast = tickLast;
    spend(r.scene(), dear);
    price = 51;
    r.tap("c206_1.png").tap("comfirm");
    EXPECT_EQ(dontAskAgain(8), !tickLast);
  }
  EXPECT_EQ(paid, 0);
}

TEST_F(Spending, EachBoxAnswersItsOwnQuestionAndGoesWithItsWindow) {
  Node* window = r.scene()->add(make<Layer>(), {});
  bool quits = false;
  spend(window, order());
  question(window, {.text = "notice", .yes = [&](bool) { quits = true; }});
  r.tapAt({300, 155});
  EXPECT_TRUE(quits && r.asked());
  window->removeFromParent();
  EXPECT_FALSE(r.run(0.1).asked());
  EXPECT_EQ(paid, 0);
}

}  // namespace
