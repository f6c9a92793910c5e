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

TEST_F(Spending, TheTickIsStoredBeforeOrAfterThePurseIsTested) {
  GlobelValue::charInfo.gold = 49;
  for (bool tickLast : {true, false}) {
    Spend dear = order();
    dear.tickLast = tickLast;
    spend(r.scene(), dear);
    r.tap("c206_1.png").tap("comfirm");
    EXPECT_EQ(dontAskAgain(8), !tickLast);
  }
  EXPECT_EQ(paid, 0);
}

TEST_F(Spending, ABoxSellsWhatItSaysOrAsksAgain) {
  const char* thing = "短剑";
  const auto offer = [&] { return "花" + std::to_string(price) + "黄金买" + thing; };
  const std::function<void()> ways[] = {
      [&] { spend(r.scene(), order()); },
      [&] {
        Spend worded = order();
        worded.box.text = offer;
        spend(r.scene(), worded);
      },
      [&] { question(r.scene(), {.text = offer, .yes = [this](bool) { ++paid; }}); },
      [&] { question(r.scene(), {.yes = [this](bool) { ++paid; }, .fill = [&](auto& box) { box.setStr(offer()); }}); },
  };
  for (const auto& ask : ways) {
    price = 20, paid = 0;
    ask();
    price = 30;
    r.tap("comfirm");
    EXPECT_EQ(paid, 0);
    EXPECT_TRUE(r.asked() && r.sees("30") && !r.sees("20"));
    r.tap("comfirm");
    EXPECT_EQ(paid, 1);
    EXPECT_FALSE(r.asked());
  }
  auto* box = question(r.scene(), {.text = offer, .yes = [this](bool) { ++paid; }});
  label(box, "notice", {400, 200}, 16);  // a line of the caller's own changes nothing
  r.tap("comfirm");
  EXPECT_EQ(paid, 2);
  question(r.scene(), {.text = offer, .yes = [this](bool) { ++paid; }});
  thing = "长矛";
  r.tap("comfirm");
  EXPECT_TRUE(r.sees("长矛"));
  EXPECT_EQ(paid, 2);
}

TEST_F(Spending, AnOfferForNothingCannotBeTickedAway) {
  price = 0;
  Spend assigned = order();
  assigned.assignsTick = true;
  setDontAskAgain(8, false);
  spend(r.scene(), assigned);
  EXPECT_FALSE(r.sees("c206_1.png"));
  r.tap("comfirm");
  EXPECT_EQ(paid, 1);

  price = 20;
  spend(r.scene(), order());
  r.tap("c206_1.png");
  price = 0;
  r.tap("comfirm");
  EXPECT_EQ(paid, 2);
  price = 20;
  EXPECT_TRUE(spend(r.scene(), order()));
}

TEST_F(Spending, APriceThatHeIsNotAskedAboutIsTold) {
  EXPECT_FALSE(tellUnasked(8, 20));
  setDontAskAgain(8);
  for (auto [due, key] : {std::pair<i64, const char*>{20, nullptr}, {30, "notice"}, {0, nullptr}, {51, nullptr}}) {
    Spend quiet = order();
    quiet.purse = Spend::kOwnTest;
    quiet.spent = key;
    price = due;
    EXPECT_FALSE(spend(r.scene(), quiet));
  }
  EXPECT_EQ(paid, 4);
  EXPECT_EQ(r.toasts(), (std::vector<std::string>{"-20黄金", "提示30黄金"}));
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
