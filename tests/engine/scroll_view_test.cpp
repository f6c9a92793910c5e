#include "engine/scroll_view.h"

#include "engine/label.h"
#include "platform/clock.h"
#include "support/robot.h"

namespace {

// A list of 300 x 200 at (100,100) with content 1000 high, showing its top.
struct Scrolling : testing::Test {
  Robot r{{.window = {800, 480}, .world = false}};
  Node* page = make<Node>();
  ScrollView* view = page->add(make<ScrollView>(Size{300, 200}), {100, 100});

  Scrolling() {
    view->setDirection(ScrollView::kVertical);
    view->setContentSize({300, 1000});
    view->scrollToStart();
    r.show(page);
  }
  void slide(Vec from, Vec to) { r.press(from).moveTo(to).run(0.2).lift().run(0.5); }
  float offset() const { return view->contentOffset().y; }
};

TEST_F(Scrolling, FollowsTheFingerAlongItsDirectionEveryTime) {
  EXPECT_EQ(offset(), -800);
  slide({200, 120}, {260, 220});
  EXPECT_EQ(view->contentOffset(), Vec(0, -700));
  slide({200, 120}, {200, 170});
  EXPECT_EQ(offset(), -650);
}

TEST_F(Scrolling, ShowsOnlyWhatIsInsideAndChildrenGoIntoTheContainer) {
  Label* top = view->add(make<Label>("top", 20), {150, 980});
  view->add(make<Label>("end", 20), {150, 20});
  EXPECT_EQ(top->parent(), view->container());
  EXPECT_EQ(r.texts(), std::vector<std::string>{"top"});
  view->setContentOffset({}, true);
  r.run(0.3);
  EXPECT_EQ(r.texts(), std::vector<std::string>{"end"});

  view->removeAllChildren();
  view->add(make<Label>("new", 20), {150, 100});
  EXPECT_EQ(r.texts(), std::vector<std::string>{"new"});
}

TEST_F(Scrolling, OvershootsByAFifthAndComesBackUnlessBouncingIsOff) {
  r.press({200, 290}).moveTo({200, 110});
  EXPECT_EQ(offset(), -840);
  r.lift().run(0.3);
  EXPECT_EQ(offset(), -800);

  view->setBounces(false);
  r.press({200, 290}).moveTo({200, 110});
  EXPECT_EQ(offset(), -800);
}

TEST_F(Scrolling, CoastsAfterAFlingAndEndsInRange) {
  r.drag({200, 110}, {200, 290}, 0.05);
  float atRelease = offset();
  r.run(0.1);
  EXPECT_GT(offset(), atRelease + 50);
  r.run(5);
  EXPECT_LE(offset(), 0);
  EXPECT_EQ(view->runningActions(), 0);
}

TEST_F(Scrolling, CoastsAsFarOnAnyScreen) {
  std::vector<float> ways;
  // The last one is a slow phone, which hears of several moves at once.
  for (auto [framesASecond, movesAFrame] : {std::pair{60, 1}, {30, 1}, {120, 1}, {20, 3}}) {
    const double frame = 1. / framesASecond, step = frame / movesAFrame;
    const auto touch = [&](TouchDispatcher::Phase phase, float y) {
      director().postTouches(phase, {{0, {200, 480 - y}}});
    };
    view->scrollToStart();
    touch(TouchDispatcher::Phase::Began, 120), r.run(step, step);
    for (int i = 1; i <= 0.1 / step + 0.5; ++i) {
      touch(TouchDispatcher::Phase::Moved, 120 + 600 * i * step);
      i % movesAFrame ? clocks::advance(step) : void(r.run(step, step));
    }
    const float atRelease = offset();
    touch(TouchDispatcher::Phase::Ended, 180), r.run(frame, frame);
    r.run(2, frame);
    ways.push_back(offset() - atRelease);
  }
  EXPECT_GT(ways[0], 150);
  for (float way : ways) EXPECT_NEAR(way, ways[0], 10);
}

TEST_F(Scrolling, KnowsWhetherTheLastTouchBeganInside) {
  r.tapAt({200, 200});
  EXPECT_TRUE(view->isInRect());
  slide({200, 50}, {200, 200});
  EXPECT_FALSE(view->isInRect());
  EXPECT_EQ(offset(), -800);

  r.press({200, 150}).moveTo({200, 170}).press({300, 200}, 1);
  EXPECT_FALSE(view->isInRect()) << "a second finger during a drag";
}

TEST_F(Scrolling, TakesNoDragInAHiddenPage) {
  page->setVisible(false);
  slide({200, 120}, {200, 220});
  EXPECT_EQ(offset(), -800);
}

TEST_F(Scrolling, LivesOnAfterACancelledDrag) {
  r.press({200, 120}).moveTo({200, 150});
  touches().cancelAll();
  r.lift();
  slide({200, 120}, {200, 150});
  EXPECT_EQ(offset(), -740);
}

TEST_F(Scrolling, ZoomsWithTwoFingersOnlyWithinItsRange) {
  r.pinch({250, 200}, 50, 150);
  EXPECT_EQ(view->zoomScale(), 1);
  view->setZoomRange(1, 2);
  r.pinch({250, 200}, 50, 150);
  EXPECT_EQ(view->zoomScale(), 2);
}

TEST(ScrollView, IsGivenInScreenPointsInsideAScaledWindow) {
  Robot r{{.world = false}};
  auto* window = make<Node>();
  window->setScaleXY(1.6f, 1.5f);
  auto* view = window->add(make<ScrollView>(Size{673.6, 516}), {52.8, 100.5});
  view->setContentSize({673.6, 750});
  view->setFactors({1.6, 1.5});
  EXPECT_EQ(view->clipRect(), Rect(52.8, 100.5, 673.6, 516));
  EXPECT_EQ(view->minContainerOffset(), Vec(0, -156));
}

}  // namespace
