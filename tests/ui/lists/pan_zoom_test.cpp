/*
 * Drives a pan and zoom map with simulated fingers and checks where it ends up. The fixture shows
 * it in an 800 x 480 window at scale 0.7, and each test works through the robot's touches and
 * frames, then reads position, scale and edge gaps.
 */
#include "support/robot.h"
#include "ui/kit/pieces.h"
#include "ui/widgets/pan_zoom_layer.h"

namespace {

struct PanZoom : testing::Test {
  Robot r{{.window = {800, 480}}};
  CCLayerPanZoom* map = CCLayerPanZoom::node();

  PanZoom() {
    map->setContentSize({2000, 1200});
    map->setAnchor(kBottomLeft);
    map->setPanBoundsRect({0, 0, 800, 480});
    map->setPosition({-300, -200});
    r.show(map);
  }
  bool covers() const {
    return map->leftEdgeDistance() + map->rightEdgeDistance() + map->topEdgeDistance() + map->bottomEdgeDistance() == 0;
  }
};

TEST_F(PanZoom, DoubleTapZoomsAboutTheSpotAndBack) {
  Vec spot = map->fromWorld({500, 300});
  r.tapAt({500, 300}).run(0.4).tapAt({500, 300}).run(0.4);
  EXPECT_FLOAT_EQ(map->scale(), 3);
  EXPECT_NEAR((map->fromWorld({500, 300}) - spot).length(), 0, 0.1);

  r.tapAt({10, 10}).tapAt({10, 10});
  // The comma runs the frame before covers() looks, so a gap in the middle of the zoom fails too,
  // not just one at its end.
  for (int frame = 0; frame < 25; ++frame) EXPECT_TRUE((r.frame(), covers()));
  EXPECT_FLOAT_EQ(map->scale(), 0.7f);
}

TEST_F(PanZoom, AZoomThatAnotherMoveEndsIsNotTheLast) {
  r.tapAt({500, 300}).press({500, 300});
  map->stopAllActions();
  map->setScale(map->minScale());
  // The second of waiting keeps this lift from pairing with the next tap.
  r.lift().run(1).tapAt({500, 300}).tapAt({500, 300}).run(0.5);
  EXPECT_FLOAT_EQ(map->scale(), 3);
}

TEST_F(PanZoom, SlowTapsDragsAndButtonsAreNoFirstTap) {
  button(addMenuTo<MyMenu>(map), {"c47", "+", map->fromWorld({100, 100})}, {});
  r.tapAt({500, 300}).run(0.7).tapAt({500, 300}).run(0.7);
  r.drag({500, 300}, {530, 300}, 0.1).tapAt({500, 300}).run(0.7);
  r.tap("+").tapAt({500, 300}).run(0.7);
  EXPECT_FLOAT_EQ(map->scale(), 0.7f);
}

TEST_F(PanZoom, StopsAtItsEdges) {
  r.drag({100, 100}, {200, 150});
  EXPECT_NEAR((map->position() - Vec(-200, -150)).length(), 0, 0.1);
  r.drag({100, 100}, {700, 400});
  EXPECT_EQ(map->position(), Vec());

  map->setMinScale(0.1f);
  r.pinch({400, 240}, 100, 200);
  EXPECT_NEAR(map->scale(), 1.4, 0.01);
  // The pinch asks for 1.4 / 20 = 0.07, but below 0.4 the map no longer fills the window: 800 /
  // 2000 and 480 / 1200 are both 0.4.
  r.pinch({400, 240}, 400, 20);
  EXPECT_FLOAT_EQ(map->scale(), 0.4f);
  EXPECT_TRUE(covers());
}

TEST_F(PanZoom, WithRubberItGlidesBack) {
  map->setRubberEffectRatio(0.5f);
  r.press({100, 100}).moveTo({700, 100});
  r.moveTo({780, 100});
  // Only the last 80 points count, at half: the long move before them stops at the edge.
  EXPECT_EQ(map->leftEdgeDistance(), 40);
  r.lift().run(0.3);
  EXPECT_TRUE(covers());

  map->setMinScale(0.1f);
  r.pinch({400, 240}, 400, 100);
  EXPECT_LT(map->scale(), 0.4f);
  r.run(0.3);
  EXPECT_FLOAT_EQ(map->scale(), 0.4f);
  EXPECT_TRUE(covers());
}

}  // namespace
