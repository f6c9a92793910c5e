#include "engine/menu.h"
#include "engine/sprite.h"
#include "support/robot.h"

namespace {

struct Listener : Layer {
  Listener(std::string name, std::string& heard, bool swallow, int priority = 0) : name(std::move(name)), heard(heard) {
    claimTouches(priority, swallow);
    setBackKeyEnabled(true);
  }
  bool onTouchBegan(const Touch&) override { return heard += name, true; }
  void onTouchCancelled(const Touch&) override { heard += "!"; }
  void onBackKey() override { heard += "<" + name; }

  std::string name;
  std::string& heard;
};

struct Map : Layer {
  Map() { setTouchEnabled(true); }
  void onTouchesMoved(std::span<const Touch> touches) override { moves += touches.size(); }
  int moves = 0;
};

MenuItem* addButton(Node* parent, std::function<void()> onTap) {
  auto* item = SpriteItem::create(Sprite::fromFrame("ok.png"), nullptr, nullptr, {parent, onTap});
  return parent->add(make<Menu>(), {})->add(item, {640, 360});
}

}  // namespace

TEST(Touch, GoesByPriorityThenNewestFirstUntilOneSwallows) {
  std::string heard;
  Robot r;
  r.show(make<Listener>("a", heard, false)).show(make<Listener>("b", heard, true));
  r.show(make<Listener>("c", heard, false, -1)).show(make<Listener>("d", heard, false)).tapAt({9, 9});
  EXPECT_EQ(heard, "cdb");
}

TEST(Touch, GoesToTheWindowOnTopWhateverComesBelowItLater) {
  std::string heard;
  Robot r;
  auto* below = make<Listener>("below", heard, true);
  r.show(below).show(make<Listener>("top", heard, true), 255).show(make<Listener>("late", heard, true));
  below->addChild(make<Listener>("anew", heard, true));
  r.tapAt({9, 9});
  EXPECT_EQ(heard, "top");
}

TEST(Touch, APanelThatRegisteredBeforeItsWindowIsAskedFirstAlsoAfterAPop) {
  std::string heard;
  Robot r;
  auto* panel = make<Listener>("panel ", heard, false);
  auto* window = make<Listener>("window ", heard, true);
  window->addChild(panel);
  r.show(window).tapAt({9, 9});
  director().pushScene(make<Scene>()), r.frame().tapAt({9, 9});
  director().popScene(), r.frame().tapAt({9, 9});
  EXPECT_EQ(heard, "panel window panel window ");
}

TEST(Touch, HiddenHandlersGetNoneAndMultiTouchGetsWhatNobodySwallowed) {
  std::string heard;
  Robot r;
  Ref<Map> map = make<Map>();
  auto* window = make<Listener>("w", heard, true);
  r.show(window).show(map).drag({9, 9}, {99, 9});
  EXPECT_EQ(map->moves, 0);
  window->setVisible(false);
  r.pinch({400, 240}, 50, 200);
  EXPECT_EQ(map->moves, 20);
  EXPECT_EQ(heard, "w");
}

TEST(Touch, IsCancelledWhenTheLoopPauses) {
  std::string heard;
  Robot r;
  r.show(make<Listener>("a", heard, true)).press({9, 9});
  director().pause();
  EXPECT_EQ(heard, "a!");
}

TEST(Menu, APlainOneReactsThroughASwallowingWindowAndAgainAfterItPushedAScene) {
  std::string heard;
  Robot r;
  addButton(r.scene(), [&] { heard += "tap ", director().pushScene(make<Scene>()); });
  r.show(make<Listener>("window", heard, true)).tap("ok");
  director().popScene(), r.frame().tap("ok");
  EXPECT_EQ(heard, "tap tap ");
}

TEST(Menu, AnItemThatIsRebuiltOrLeftBeforeTheFingerLiftsIsNotCalled) {
  int taps = 0;
  Robot r;
  MenuItem* item = addButton(r.scene(), [&] { ++taps; });
  r.drag({400, 240}, {600, 240}).press({400, 240});
  EXPECT_TRUE(item->isSelected());
  item->removeFromParent();
  r.frame().lift();
  EXPECT_EQ(taps, 0);
}

TEST(Menu, WhoseTouchesAreSwitchedOffUnderTheFingerWorksAgainLater) {
  int taps = 0;
  Robot r;
  MenuItem* item = addButton(r.scene(), [&] { ++taps; });
  auto* menu = item->ancestor<Menu>();
  r.press({400, 240});
  menu->setTouchEnabled(false);
  EXPECT_FALSE(item->isSelected());
  r.lift();
  menu->setTouchEnabled(true);
  r.tap("ok");
  EXPECT_EQ(taps, 1);
}

TEST(BackKey, GoesToTheNewestReceiverOnly) {
  std::string heard;
  Robot r;
  Ref<Listener> dialog = make<Listener>("dialog", heard, true);
  r.show(make<Listener>("scene", heard, true)).show(dialog).back();
  dialog->removeFromParent();
  r.back();
  EXPECT_EQ(heard, "<dialog<scene");
}
