/*
 * Puts two buttons in a modal window under each kind of menu and records what the menu reports for
 * taps, drags, holds and cancelled touches. Board's callback appends the button's tag and the
 * menu's state to one string, so a test compares the whole order of events at once. Touches that
 * the menu lets through are counted by the window itself. The last tests cover items outside such
 * a board.
 */
#include "support/robot.h"
#include "ui/kit/kit.h"
#include "ui/widgets/menu_items.h"

namespace {

constexpr Vec kA{200, 200}, kB{400, 200}, kNowhere{600, 400};

// A modal window with two buttons, tags 1 and 2, in a menu of one kind. At 800 x 480 design and screen points agree.
template <class Kind>
struct Board : ModalLayer {
  Board() : buttons(addMenuTo<Kind>(this)) {
    auto tapped = [this](Object* sender) { events += std::to_string(static_cast<Node*>(sender)->tag()) + state(); };
    a = buttons->add(TransparentMenuItem::create({100, 100}, {this, tapped}), kA, 0, 1);
    b = buttons->add(TransparentMenuItem::create({100, 100}, {this, tapped}), kB, 0, 2);
  }
  // The count is never zero after the increment, so the window claims each touch that reaches it.
  bool onTouchBegan(const Touch&) override { return ++touchesSeen; }

  std::string state() const {
    // Picks the state by the getters that Kind has, so one Board compiles for menus with long
    // presses, with down and up events, or with neither.
    if constexpr (requires { buttons->getIsLong(); }) {
      return buttons->getIsLong() ? "long " : buttons->getIsReleaseLong() ? "released " : " ";
    } else if constexpr (requires { buttons->getIsTouchBegin(); }) {
      return buttons->getIsTouchBegin() ? "down " : "up ";
    }
    return " ";
  }

  Kind* buttons;
  MenuItem *a, *b;
  std::string events;
  int touchesSeen = 0;
};

struct Menus : testing::Test {
  template <class Kind>
  Board<Kind>& board() {
    auto* made = make<Board<Kind>>();
    r.show(made);
    return *made;
  }
  Robot r{{.window = kDesignSize, .world = false}};
};

TEST_F(Menus, AWobbleIsATapAndADragIsNot) {
  auto& b = board<MyMenu>();
  r.press(kA).moveTo(kA + Vec{11, 0}).moveTo(kA).lift();
  EXPECT_EQ(b.events, "");
  EXPECT_FALSE(b.a->isSelected());
  // The limit holds for each axis: 10 on both is about 14 away and still a tap, while 11 on one
  // axis ended the tap above even though the finger came back.
  r.press(kA).moveTo(kA + Vec{10, -10}).lift();
  EXPECT_EQ(b.events, "1 ");
  EXPECT_EQ(b.touchesSeen, 2);  // both went on
}

TEST_F(Menus, ACancelledDragDoesNotEatTheNextTap) {
  auto& b = board<MyMenu>();
  r.press(kA).moveTo(kA + Vec{30, 0});
  touches().cancelAll();
  r.lift().tapAt(kB);
  EXPECT_EQ(b.events, "2 ");
}

TEST_F(Menus, AWindowsOwnMenuIsAskedFirstAndKeepsTheTouch) {
  auto& b = board<MyMenuNotPass>();
  r.tapAt(kA);
  EXPECT_EQ(b.touchesSeen, 0);
  r.tapAt(kNowhere);
  EXPECT_EQ(b.touchesSeen, 1);
  EXPECT_EQ(b.events, "1 ");
}

TEST_F(Menus, LongPress) {
  auto& b = board<MyMenuLongPress>();
  // Returns the events of this hold alone, since the exchange empties the log. The 1.5 seconds
  // after the lift let a late or repeated report show up.
  auto hold = [&](double seconds, Vec to) {
    r.press(kA).moveTo(to).run(seconds).lift().run(1.5);
    return std::exchange(b.events, "");
  };
  EXPECT_EQ(hold(1.2, kA), "1 ");
  b.buttons->setNeedLong(true);
  EXPECT_EQ(hold(0.8, kA), "1 ");
  // A long press reports once, however long it lasts, and its lift is not a tap as well.
  EXPECT_EQ(hold(2.5, kA), "1long ");
  b.buttons->setIsNeedRelseaseLong(true);
  EXPECT_EQ(hold(1.2, kA), "1long 1released ");
  EXPECT_EQ(hold(1.2, kA + Vec{11, 0}), "");
  EXPECT_EQ(hold(0.1, kA), "1 ");
}

TEST_F(Menus, TouchEventMenuAlwaysReportsTheRelease) {
  auto& b = board<MyTouchEventMenu>();
  r.tapAt(kA).press(kB).moveTo(kNowhere).lift();
  r.press(kA);
  touches().cancelAll();
  // A lift away from the button and a cancelled touch both end in an "up", so each "down" has its
  // partner.
  EXPECT_EQ(b.events, "1down 1up 2down 2up 1down 1up ");
}

TEST_F(Menus, RadioKeepsTheLastChoice) {
  auto& b = board<MyRadioAndTipMenu>();
  r.tapAt(kA).press(kB).moveTo(kNowhere).lift();
  EXPECT_TRUE(b.a->isSelected() && !b.b->isSelected());
  r.tapAt(kB);
  EXPECT_TRUE(!b.a->isSelected() && b.b->isSelected());
  // The press on 2 that slid away gives a "down" without an "up", and the choice stays with 1.
  EXPECT_EQ(b.events, "1down 1up 2down 2down 2up ");
}

TEST(MenuItems, ASpriteIsHitWhereItIsSeen) {
  Robot r({.world = false});
  auto* layer = make<Layer>();
  fitToScreen(layer);
  std::string events;
  layer->add(MySprite::createWithSpriteFrameName("d1.png"), {600, 400})
      ->setTouchEvent({layer, [&](Node*, TouchEventType type) { events += std::to_string(type); }});
  // The layer is scaled to the screen, so the sprite added at 600, 400 is seen near 375, 267. The
  // second tap, at the unscaled place, must add no event.
  r.show(layer).tapAt({375, 267}).tapAt({600, 400});
  EXPECT_EQ(events, "01");
}

TEST(MenuItems, MissingPicturesGiveNoFrameItemButAnEmptyKitButton) {
  Robot r({.standIns = false, .world = false});
  EXPECT_EQ(CCMenuItemFrameImage::itemFromFrameImage("c1_1.png", "c1_2.png"), nullptr);
  EXPECT_EQ(MySprite::createWithSpriteFrameName("d1.png"), nullptr);
  EXPECT_EQ(button(nullptr, {"c1"}, {})->contentSize(), Size(48, 48)) << "it must still take a finger";
}

}  // namespace
