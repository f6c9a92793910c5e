#include "ui/widgets/text_input.h"

#include "host/phone/java_side.h"
#include "support/robot.h"
#include "ui/kit/pieces.h"
#include "ui/widgets/scroll_views.h"

namespace {

struct TextInput : testing::Test {
  Robot r;
  JavaSide java{r.storage(), r.storage()};
  Layer* window = make<Layer>();
  std::vector<int> entered;

  TextInput() {
    fitToScreen(window);
    r.show(window);
  }
  TextFieldTTFDefaultTest* addNumberField(Vec at) {
    auto* input = window->add(TextFieldTTFDefaultTest::create(120, 20, at, {150, 40}), {});
    input->setTextFieldDetachCallback({window, [this](int number) { entered.push_back(number); }});
    return input;
  }
  TextFieldTTFDefaultTest* addOpenField() {
    auto* input = window->add(make<TextFieldTTFDefaultTest>(20, "name"), {});
    input->place({300, 220}, kLeft, {300, 200, 150, 40});
    r.tapAt({310, 210});
    return input;
  }
};

TEST_F(TextInput, TakesDigitsFromATapInsideUntilATapOutside) {
  auto* input = addNumberField({300, 200});
  r.tapAt({200, 100});
  EXPECT_TRUE(entered.empty());
  r.tapAt({440, 235}).type("\b").type("a5");
  EXPECT_EQ(java.lastTexts("setEditNum"), std::vector<std::string>{"10000"});
  EXPECT_TRUE(input->isKeyboardOn);
  r.tapAt({460, 235});
  EXPECT_EQ(keyboard::client(), nullptr);

  r.tapAt({310, 210}).type("99999999999").type("\n");
  EXPECT_EQ(entered, (std::vector{125, std::numeric_limits<int>::max()}));
  EXPECT_FALSE(input->isKeyboardOn);
}

TEST_F(TextInput, ADragOpensNothingAndATrembleIsNoneOnAnyScreen) {
  addNumberField({300, 200});
  r.press({320, 210}).moveTo({320, 216.5}).lift();
  EXPECT_EQ(keyboard::client(), nullptr);
  r.press({320, 210}).moveTo({320, 215.5}).lift();
  EXPECT_NE(keyboard::client(), nullptr);
}

TEST_F(TextInput, ATapWhereItsListHidesItOpensNothing) {
  Node* rows = make<Node>();
  rows->setContentSize({200, 400});
  window->add(CCScrollViewFix::create({200, 200}, rows), {300, 100});
  rows->add(TextFieldTTFDefaultTest::create(120, 20, {0, 180}, {150, 40}), {});
  r.tapAt({310, 310});
  EXPECT_EQ(keyboard::client(), nullptr);
  r.tapAt({310, 290});
  EXPECT_NE(keyboard::client(), nullptr);
}

TEST_F(TextInput, TheKeyboardMovesBetweenFieldsAndClosesWithTheWindow) {
  auto *upper = addNumberField({300, 300}), *lower = addNumberField({300, 200});
  r.tapAt({310, 310}).type("1").tapAt({310, 210}).type("2").tapAt({310, 310}).type("3");
  EXPECT_EQ(upper->text() + " " + lower->text(), "12013 1202");
  window->removeFromParent();
  EXPECT_EQ(keyboard::client(), nullptr);
  EXPECT_EQ(entered, (std::vector{1201, 1202}));
}

TEST_F(TextInput, CountsAndDeletesWholeCharacters) {
  auto* input = addOpenField();
  float placeholderWidth = input->field()->width();
  input->setTextCount(3);
  r.type("赵子龙将军").type("\b");
  EXPECT_EQ(input->text(), "赵子");
  r.type("\b").type("\b").type("\b");
  EXPECT_EQ(input->text(), "");
  EXPECT_EQ(input->field()->width(), placeholderWidth);
  EXPECT_GT(placeholderWidth, 0);
}

TEST_F(TextInput, APasswordIsNeitherShownNorLogged) {
  logs::setDebug(true);
  auto* input = addOpenField();
  input->setIsPassWordMode(true);
  input->setTextCount(6);
  keyboard::type("qzxwvkgh");
  EXPECT_EQ(input->text(), "******");
  r.type("\b").type("\b").type("\n");
  EXPECT_EQ(input->getPassWord(), "qzxw");
  r.tapAt({310, 210});
  EXPECT_EQ(keyboard::editBuffer(), "qzxw");
  EXPECT_EQ(input->text(), "****");
  EXPECT_FALSE(r.logged("qzx") || r.logged("delText"));
}

TEST_F(TextInput, RisesAboveTheKeyboardOnce) {
  auto* input = addOpenField();
  for (int i = 0; i < 2; ++i) keyboard::willShow({0, 0, 1280, 360});
  EXPECT_NEAR(input->field()->position().y, 260, 0.01);
  EXPECT_NEAR(input->rect.y, 240, 0.01);
}

}  // namespace
