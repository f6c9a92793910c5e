/*
 * Checks that a frame of the scrolling bag costs about as much with 400 items as with 30. Each
 * measurement refills the global bag, has the open window refresh from it and keeps its grid
 * moving. The window must be open first, since scrollingFrame looks the grid up on the stage.
 */
#include "state/bag.h"
#include "bench.h"
#include "frame.h"
#include "items/bag/bag_grid.h"
#include "items/bag/bag_window.h"
#include "protocol/character.h"
#include "protocol/item.h"
#include "state/globel_value.h"
#include "support/robot.h"

namespace {

// A full bag whose grid moves in every frame, about the middle of its way.
double scrollingFrame(Robot& r, u32 itemCount) {
  constexpr u32 kKinds = 10;
  bag::clearItems();
  for (u32 uid = 1; uid <= itemCount; ++uid) {
    // Ten kinds take turns, with idents from 101 to 1001: uid 9 gives 1001, uid 10 gives 101.
    ItemData item = bag::newItem(uid, (uid % kKinds + 1) * 100 + 1);
    item.count = uid % 5 + 1;
    bag::appendItem(item);
  }
  GlobelValue::charInfo.bagCapacity = GlobelValue::charInfo.bagUsed = itemCount;
  items::CCStorageDialog::Self()->refreshItems();

  ListView* grid = r.find<items::ItemScroll1>()->child<ListView>();
  grid->schedule("scroll", 0, [grid, step = 0](float) mutable {
    // The offset sways from 45 below the middle to 44 above it, then jumps back, so no two frames
    // in a row are alike.
    grid->setContentOffset({0, grid->minContainerOffset().y / 2 + ++step % 90 - 45});
  });
  r.run(0.1);
  return bench::frameSeconds();
}

}  // namespace

BENCH(bag_scrolling) {
  Robot r;
  GlobelValue::isLoadItems = true;
  r.open("CCStorageDialog");
  const double small = scrollingFrame(r, 30);
  bench::ratio("a frame of the scrolling bag, 400 items against 30", scrollingFrame(r, 400), small, 1.5);
}
