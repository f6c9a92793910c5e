/*
 * Measures the engine without the game's windows: a frame of many moving sprites and labels, and
 * the making and freeing of plain nodes.
 */
#include "bench.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "frame.h"
#include "support/robot.h"

BENCH(engine_frame) {
  Robot r;
  for (int i = 0; i < 400; ++i) {
    // Neighbours share a picture: i from 0 to 33 gives picture0, 34 begins picture1, and the last
    // is picture11.
    auto* sprite = r.scene()->add(Sprite::fromFile(strf("picture%d.png", i * 12 / 400)), {i * 37 % 1280, i * 53 % 720});
    sprite->runAction(act::forever(act::rotateBy(1, 90 + i)));
  }
  for (int i = 0; i < 100; ++i) r.scene()->add(make<Label>(strf("武将 %d", i), 18), {i * 91 % 1280, i * 29 % 720});
  r.run(0.5);
  bench::frameAgainstQuads("a frame of 400 turning sprites and 100 labels");
}

BENCH(engine_nodes) {
  Robot r;
  double seconds = bench::seconds([&] {
    for (int i = 0; i < 10000; ++i) r.scene()->addChild(make<Node>());
    r.scene()->removeAllChildren();
    // Draining inside the timed work counts the freeing of the nodes, and keeps them from piling
    // up from run to run.
    Object::drainReleasePool();
  });
  bench::value("making, adding and removing 10,000 nodes", seconds * 1e3, "ms");
}
