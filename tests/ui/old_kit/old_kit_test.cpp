/*
 * Checks the older widgets one at a time: button, link, text field, alert line, animation, check
 * box and list. Several of them have no clock of their own here, so the tests call flush() or
 * tick() by hand, while the alert and the list move on with the robot's frames. What the player
 * would see is read back through the robot's picture and text queries.
 */
#include "host/phone/java_side.h"
#include "platform/java_tools.h"
#include "support/robot.h"
#include "ui/old_kit/check_box_item.h"
#include "ui/old_kit/form.h"

TEST(OldKit, AButtonIsHitStrictlyInsideAndNotWhileDisabled) {
  Robot r({.window = kDesignSize});
  MyButton button(r.scene(), true, "c57_1.png", "c57_2.png", "c57_3.png", "", kBoldFont, 20, kWhite);
  button.setPosition(100, 50);
  // The border does not count: x = 155 misses where 154 hits.
  EXPECT_FALSE(button.setTouch(155, 50));
  EXPECT_TRUE(button.setTouch(154, 70));
  EXPECT_TRUE(r.sees("c57_2.png") && !r.sees("c57_1.png"));
  button.setNoTouch(true);
  EXPECT_FALSE(button.setTouch(100, 50));
  EXPECT_TRUE(r.sees("c57_3.png") && !r.sees("c57_2.png"));

  MyLink link(r.scene(), "link", kBoldFont, 20, kWhite, kRed, kAlignBottomRight);
  link.setPosition(300, 200);
  EXPECT_TRUE(link.setTouch(295, 195));
  // The link's bottom right corner is at 300, 200, so its text lies to the left at smaller y. Five
  // points past the corner on either axis is a miss.
  EXPECT_FALSE(link.isTouch(295, 205) || link.isTouch(305, 195));
}

TEST(OldKit, AFieldTakesOverWhatWasTypedEvery21stFrame) {
  Robot r({.window = kDesignSize});
  MyText field(r.scene(), false, "UI/a/a351.png", kBoldFont, 20, kWhite, true);
  field.setPosition(400, 240);
  field.setText("old");
  field.openEditer(4);
  r.type("secret");
  // Twenty flushes must leave the old text alone; the next one copies the input, cut to the 4
  // characters given to openEditer.
  for (int frame = 0; frame < 20; ++frame) field.flush();
  EXPECT_EQ(field.getText(), "old");
  field.flush();
  EXPECT_EQ(field.getText(), "secr");
  EXPECT_EQ(r.texts(), std::vector<std::string>{"****"});
}

TEST(OldKit, AFieldHasNoLimitsOfTheOneBefore) {
  Robot r({.window = kDesignSize});
  JavaSide java{r.storage(), r.storage()};
  // These stand for limits left by an earlier field. A new one must send its own values, even when
  // it sets none, or it would inherit them.
  JavaTools::setEditNum(3);
  JavaTools::setIsNumOnly(true);
  MyText(r.scene(), false, "UI/a/a351.png", kBoldFont, 20, kWhite, false).openEditer();
  EXPECT_EQ(java.lastTexts("setEditNum"), std::vector<std::string>{"10000"});
  EXPECT_EQ(java.lastTexts("setIsNumOnly"), std::vector<std::string>{"false"});
}

TEST(OldKit, AnAlertStandsThenFades) {
  struct Form : KitForm {
    Form() : KitForm("UI/a/a148.png") { addAlertLine(kScreenCentre); }
  };
  Robot r;
  r.show(make<Form>()).find<Form>()->setAlert(std::string("no"));
  EXPECT_EQ(r.run(50 / 60.0).find<Label>()->opacity(), 255);
  // The alert stands for 50 frames and then loses 1 of opacity a frame: 100 frames later it is 255
  // - 100 = 155. The 300 frames after that take it to 0, where it stays.
  EXPECT_EQ(r.run(100 / 60.0).find<Label>()->opacity(), 155);
  EXPECT_EQ(r.run(5).find<Label>()->opacity(), 0);
}

TEST(OldKit, AnAnimationLoopsOrStaysOnItsLastPicture) {
  Robot r({.window = kDesignSize});
  MyAnim anim;
  for (const char* picture : {"x1.png", "x2.png"}) anim.defineAction("walk", picture, true, r.scene());
  anim.setPosition(100, 100);
  anim.setSpeed(2);
  for (bool loop : {true, false}) {
    anim.setAction("walk", loop);
    // Two pictures at 2 ticks each use up 4 ticks, so a loop is back at x1 while a single run
    // rests on x2 and reports its end.
    for (int tick = 0; tick < 4; ++tick) anim.tick();
    EXPECT_EQ(r.sees("x1.png"), loop);
    EXPECT_EQ(r.sees("x2.png"), !loop);
    EXPECT_EQ(anim.isEnd(), !loop);
  }
}

TEST(OldKit, ACheckBoxItemTurnsOverAsTheFingerGoesDown) {
  Robot r({.window = kDesignSize});
  auto* box = CCMenuItemCheckBox::itemFromNormalSprite(spriteOf("off.png"), spriteOf("on.png"), spriteOf("grey.png"));
  addMenuTo(r.scene())->add(box, {100, 100});
  r.press({100, 100});
  EXPECT_TRUE(box->getIsChecked());
  EXPECT_TRUE(r.lift().sees("on.png") && !r.sees("off.png"));
  box->setEnabled(false);
  // Unchecking a disabled box has no lasting effect: once it is enabled again it still shows
  // on.png.
  box->setIsChecked(false);
  EXPECT_TRUE(r.sees("grey.png") && !r.sees("on.png"));
  box->setEnabled(true);
  EXPECT_TRUE(r.sees("on.png"));
}

TEST(OldKit, AFlungListCoastsAsFarOnAnyScreen) {
  struct Rows : KitList {
    // 2000 points of content in a clip of 400 leave room to coast without meeting the end of the
    // list.
    float layOut(float top) override { return top + 2000; }
    void fling() {
      setClip({0, 0, 400, 400});
      onTouchDown(100, 300);
      onTouchMove(100, 200);
      endsAsTap(100, 200);
    }
    float reached() const { return offset; }
  };
  Robot r({.window = kDesignSize});
  auto* rows = r.scene()->add(make<Rows>(), {});
  for (int framesASecond : {30, 60, 120}) {
    rows->fling();
    r.run(1, 1.0 / framesASecond);
    // The finger itself moves 100 and coasting adds the rest. The sum must not depend on the frame
    // length, and each pass must start afresh for the same list to give -210 three times.
    EXPECT_EQ(rows->reached(), -210) << framesASecond;
  }
}
