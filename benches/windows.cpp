// Every window and scene of the catalogue, with the veteran's samples.

#include "bench.h"
#include "engine/fonts.h"
#include "frame.h"
#include "support/tour_tools.h"
#include "ui/kit/catalogue.h"

namespace {

constexpr size_t kWorstShown = 5;
constexpr double kMostCityFrames = 16;
constexpr int kSampled = 20;  // every so many windows the heap is looked at

struct Row {
  const char* window;
  double seconds, floor;

  double ratio() const { return seconds / floor; }
};

// The worst are measured again with more runs, until noise has put none of them there.
void printWorst(const char* what, double limit, const std::function<Row(const char* window, bool closely)>& measure) {
  std::vector<Row> rows;
  for (const Door* door : catalogue::doors()) rows.push_back(measure(door->name, false));
  const auto isWorse = [](const Row& a, const Row& b) { return a.ratio() > b.ratio(); };
  std::set<const char*> confirmed;
  for (size_t i = 0; i < rows.size() && (i < kWorstShown || rows[i].ratio() > limit);) {
    std::sort(rows.begin() + i, rows.end(), isWorse);
    if (confirmed.insert(rows[i].window).second) {
      rows[i] = measure(rows[i].window, true);
      continue;
    }
    bench::ratio(strf("%s %s", what, rows[i].window).c_str(), rows[i].seconds, rows[i].floor, limit);
    ++i;
  }
}

void open(Robot& r, const char* window) {
  tour::openAt({window}, r);
  if (!director().ended()) r.frame().answered();
}

void show(Robot& r, const char* window) {
  tour::clearStage(r);
  open(r, window);
  if (director().ended()) tour::clearStage(r);
  r.settle().forgetSent().takeErrors();
}

}  // namespace

BENCH(windows_opening) {
  Robot r;
  r.enterCity().run(3);
  const double cityFrame = bench::frameAndQuads().first;
  printWorst("opening", kMostCityFrames, [&](const char* window, bool closely) {
    show(r, window);
    const auto pictures = bench::drawShrunk();
    double best = std::numeric_limits<double>::max();
    for (int runs = closely ? 8 : 1; runs > 0; --runs) {
      tour::clearStage(r);
      const auto untilFilled = [&] {
        open(r, window);
        if (!director().ended()) r.settle(), bench::drawShrunk();
      };
      best = std::min(best, bench::seconds(untilFilled, 1));
    }
    return Row{window, best, cityFrame};
  });
}

BENCH(windows_frame) {
  Robot r;
  r.logIn();
  printWorst("a frame of", bench::kMostFrameToQuads, [&](const char* window, bool closely) {
    show(r, window);
    const auto [frame, quads] = bench::frameAndQuads(closely ? 200 : 10);
    return Row{window, frame, quads};
  });
}

BENCH(windows_pictures) {
  Robot r;
  r.logIn();
  double most = 0;
  for (const Door* door : catalogue::doors()) {
    if (door->scene) continue;  // the next scene drops what the last one has shown
    show(r, door->name), bench::drawShrunk();
    most = std::max(most, bench::heapInUse());
  }
  tour::clearStage(r);
  textures::dropUnused();
  bench::drawShrunk();
  bench::value("pictures in memory after all windows in one scene", (most - bench::heapInUse()) / 1e6, "MB", 130);
}

// Every so many windows the glyphs' pages are full and start anew. How full they are would hide what else has grown.
void renewGlyphs() {
  constexpr int kLarge = 400;  // four fill a page
  const auto page = [] { return fonts::glyph(U'一', 20, false).page; };
  const Ref<Texture> former = page();
  for (char32_t next = U'丁'; page() == former; ++next) fonts::glyph(next, kLarge, false);
}

BENCH(windows_heap) {
  Robot r;
  r.logIn();
  // The driver holds on to some megabytes of what it drew last, sometimes more and sometimes less.
  const auto leastHeapOfARound = [&] {
    double least = std::numeric_limits<double>::max();
    for (int shown = 0; const Door* door : catalogue::doors()) {
      show(r, door->name), bench::drawShrunk();
      tour::clearStage(r);
      bench::drawShrunk();
      textures::dropUnused();  // how many wait to be used again depends on which scene last asked to drop them
      r.java().forgetCalls();
      r.forgetLog().sounds.clear();
      if (++shown % kSampled != 0) continue;
      renewGlyphs();
      least = std::min(least, bench::heapInUse());
    }
    return least;
  };
  leastHeapOfARound();  // loads the tables
  const double first = leastHeapOfARound();
  bench::value("the heap's growth in a second round through all windows", (leastHeapOfARound() - first) / 1024, "kB",
               256);
}
