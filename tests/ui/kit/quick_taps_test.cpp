#include "host/player/sight.h"
#include "support/robot.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace {

constexpr Vec kHere{300, 155};  // where a box has its OK

struct QuickTaps : testing::Test {
  QuickTaps() : window(r.scene()->add(make<Layer>(), {})), menu(addMenuTo(window)) {}

  // Taps 0.3 s after the last one, as a hand does that is in a hurry.
  void tapsAgain(int times = 1) {
    for (; times > 0; --times) r.run(0.27).press(kHere).lift();
  }

  Robot r{{.window = kDesignSize}};
  Node* window;
  Menu* menu;
  int bought = 0;
};

TEST_F(QuickTaps, NoQuestionIsAnsweredUnseen) {
  const auto last = [this](bool) { ++bought; };
  const auto first = [=, this](bool) { question(window, {.text = "notice", .yes = last}); };
  button(menu, {.looks = "c48", .text = "lk.gm", .at = kHere},
         {window, [=, this] { question(window, {.text = "notice", .yes = first}); }});
  r.tapAt(kHere);
  tapsAgain();
  EXPECT_TRUE(r.asked());
  tapsAgain();  // by now he has had half a second
  EXPECT_TRUE(r.asked());
  tapsAgain();
  EXPECT_EQ(bought, 0);  // the second box looks like the first
  tapsAgain();
  EXPECT_EQ(bought, 1);
}

TEST_F(QuickTaps, WhatComesUpLongAfterTheTapIsReadFirstToo) {
  r.press(kHere).lift().run(0.8);
  question(window, {.text = "notice", .yes = [this](bool) { ++bought; }});
  tapsAgain();
  EXPECT_EQ(bought, 0);
  tapsAgain();
  EXPECT_EQ(bought, 1);
}

TEST_F(QuickTaps, AChangedPriceIsReadFirst) {
  int price = 10;
  question(window, {.text = [&] { return std::to_string(price); }, .yes = [this](bool) { ++bought; }});
  r.run(1);
  price = 20;
  r.tapAt(kHere);
  tapsAgain();
  EXPECT_EQ(bought, 0);
  tapsAgain();
  EXPECT_EQ(bought, 1);
}

// Lists that are built anew after each purchase, with a node for each row or without.
struct Rebuilt : QuickTaps, testing::WithParamInterface<bool> {
  void show() {
    window->removeAllChildren();
    const auto buy = [this](Object* sender) {
      ordered += names[tagOf(sender)] + " ";
      if (goes) names.erase(names.begin());
      ++count;
      show();
    };
    const auto addRow = [&](Node* row, Menu* buttons, int i, Vec at) {
      label(row, names[i], at - Vec{100, 0}, 16);
      label(row, std::to_string(count), at - Vec{50, 0}, 16);
      button(buttons, {.looks = "c48", .text = "lk.gm", .at = at, .tag = i}, {window, buy});
    };
    if (GetParam()) {
      list(window, {.pos = {100, 55},
                    .view = {300, 120},
                    .grid = {1, 0, 60, 0, 20},
                    .count = int(names.size()),
                    .cell = [&](int i) {
                      Node* row = make<Node>();
                      addRow(row, listMenu(row), i, {200, 0});
                      return row;
                    }});
    } else {
      auto* view = window->add(make<CCScrollViewFix>(Size{300, 120}), {100, 55});
      view->setContentSize({300, 60.f * names.size()});
      Menu* buttons = listMenu(view->container());
      for (int i = 0; i < std::ssize(names); ++i)
        addRow(view->container(), buttons, i, {200, 60.f * names.size() - 20 - 60 * i});
      view->scrollToStart();
    }
  }

  std::vector<std::string> names{"甲", "乙", "丙"};
  std::string ordered;
  bool goes = false;
  int count = 9;
};

TEST_P(Rebuilt, BringTheSameButtonBack) {
  show();
  r.tapAt(kHere);
  tapsAgain(5);
  EXPECT_EQ(ordered, "甲 甲 甲 甲 甲 甲 ");
}

TEST_P(Rebuilt, DoNotPutTheNextRowUnderHisFinger) {
  goes = true;
  show();
  r.tapAt(kHere);
  tapsAgain();
  EXPECT_EQ(ordered, "甲 ");
  tapsAgain();
  EXPECT_EQ(ordered, "甲 乙 ");
}

INSTANTIATE_TEST_SUITE_P(Lists, Rebuilt, testing::Bool());

TEST_F(QuickTaps, WhatStoodThereAllTheTimeIsAlive) {
  std::string tapped;
  const auto add = [&](const char* name, Vec at) {
    button(menu, {.looks = "c63", .text = std::string(name), .at = at}, {window, [&tapped, name] { tapped += name; }});
  };
  add("A", kHere);
  add("B", kHere + Vec{60, 0});
  for (float x : {0, 60, 0, 0}) r.press(kHere + Vec{x, 0}).lift();
  EXPECT_EQ(tapped, "ABAA");
}

TEST_F(QuickTaps, AButtonThatNowDoesSomethingElseRests) {
  std::string tapped;
  SpriteItem* item = button(menu, {.looks = "c48", .text = std::string("开始"), .at = kHere}, {});
  item->setCallback({window, [&, item] {
                       tapped += captionOf(item)->text();
                       captionOf(item)->setText("放弃");
                     }});
  r.tapAt(kHere);
  tapsAgain();
  EXPECT_EQ(tapped, "开始");
  tapsAgain();
  EXPECT_EQ(tapped, "开始放弃");
}

// Windows whose question has its OK right over the button that brings it up.
struct Over {
  const char *window, *button;
};

struct Questions : testing::TestWithParam<Over> {};

TEST_P(Questions, OverTheirButtonAreReadFirst) {
  Robot r;
  r.logIn().open(GetParam().window).answered().run(1);
  MenuItem* button = sight::button(GetParam().button);
  ASSERT_TRUE(button);
  const Vec at = r.placeOf(button);
  r.tapAt(at);
  ASSERT_TRUE(r.asked());
  r.press(at).lift();
  EXPECT_TRUE(r.asked());
  r.run(0.5).press(at).lift();
  EXPECT_FALSE(r.asked());
}

INSTANTIATE_TEST_SUITE_P(Known, Questions,
                         testing::Values(Over{"CCMaxDailog", "dialog.appoint.autosell.text2"},
                                         Over{"CChangeNameDialog", "wifeandson.onekeysendgift.text4"},
                                         Over{"CChangeChildNameDialog", "wifeandson.onekeysendgift.text4"},
                                         Over{"CCMedalDialog", "UI/a/a221_2.png"}));

}  // namespace
