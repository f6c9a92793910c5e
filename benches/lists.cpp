/*
 * Checks that long lists cost little more than short ones, both in opening and in each frame. The
 * benches share openRanks, which puts a list of ranks into a new window, and closeAll, which
 * clears the stage before the next measurement. The cost of a frame should follow the rows in view
 * and not the length of the list.
 */
#include "bench.h"
#include "frame.h"
#include "support/robot.h"
#include "ui/kit/list.h"
#include "ui/kit/pieces.h"

namespace {

constexpr double kLongListLimit = 1.2;

Node* rankRow(int index) {
  auto* row = make<SpriteItem>(spriteOf("UI/b09.png"));
  picture(row, strf("Image/head%d.png", index % 12), {30, 8});
  label(row, std::to_string(index + 1), {100, 8}, 18);
  label(row, strf("主公%d", index), {250, 8}, 18);
  label(row, strf("战力 %d", 900000 - index * 37), {450, 8}, 18);
  return row;
}

// The rows come from rankRow, which the list calls with an index; the caller has to clear the
// stage afterwards.
ListView* openRanks(Robot& r, int rows) {
  auto* window = make<Layer>();
  fitToScreen(window);
  r.scene()->addChild(window);
  return list(window,
              {.pos = {100, 40}, .view = {600, 400}, .grid = {1, 0, 50, 300, 25}, .count = rows, .cell = rankRow});
}

void closeAll(Robot& r) {
  r.scene()->removeAllChildren();
  // One more frame after the removal, so that what is left of the old window is dealt with outside
  // the next timing.
  r.frame();
}

// Of a frame in the middle of a list, which stands still or is being dragged to and fro.
double frameOfList(Robot& r, int rows, bool scrolling) {
  ListView* view = openRanks(r, rows);
  view->scrollTo(rows / 2);
  if (scrolling) {
    // The step changes its sign in every frame, -7 and then +7, so the list always moves and yet
    // stays in its middle. The shared pointer keeps a single step even if the callback is copied.
    view->schedule("drag", 0, [view, step = std::make_shared<float>(7)](float) {
      *step = -*step;
      view->setContentOffset(view->contentOffset() + Vec{0, *step});
    });
  }
  r.run(0.1);
  double seconds = bench::frameSeconds();
  closeAll(r);
  return seconds;
}

}  // namespace

BENCH(list_opening) {
  Robot r;
  double fastest = std::numeric_limits<double>::infinity();
  for (int run = 0; run < 7; ++run) {
    auto open = [&] {
      openRanks(r, 1000);
      r.frame();
    };
    // Only one run is timed at a time, because closing must stay out of the measure. Several runs
    // in one call would also stack the windows on each other.
    fastest = std::min(fastest, bench::seconds(open, 1));
    closeAll(r);
  }
  bench::value("opening a list of 1,000 rows with a picture and three labels", fastest * 1e3, "ms", 50);
}

BENCH(list_frames) {
  Robot r;
  bench::ratio("scrolling 1,000 rows against 50", frameOfList(r, 1000, true), frameOfList(r, 50, true), kLongListLimit);
  bench::ratio("a frame with 5,000 rows out of sight against 50", frameOfList(r, 5000, false),
               frameOfList(r, 50, false), kLongListLimit);
}
