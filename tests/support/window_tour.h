#pragma once

#include "support/robot.h"

// Opens every window that a folder has registered, at both sizes, taps each of its buttons once (and OK, if that opens
// a box), then those that these taps have brought up, and looks for a way out. Rows scrolled out of sight are left
// alone. It fails on a logged error, a leaked node, an invisible layer that takes touches, a button that its own window
// keeps the touch from, and a modal window that can't be left; and on what the sample world lacks for it
// (dress_check.h). One line in any test file of the folder's program:
//
//   TOUR_WINDOWS("src/arena");
//   TOUR_WINDOWS("src/arena", .prepare = fillArena);
//
// A third visit feeds it odd answers (odd_tour.h), and a fourth taps without waiting for them (hasty_tour.h).
// With SHOTS=folder it leaves a picture of each window there.

struct Tour {
  using Hook = void (*)(Robot&, const std::string& window);

  Hook prepare = nullptr;        // before each opening: the state that the window expects
  Hook serve = nullptr;          // after the opening and after each tap: answers what was sent since the last call
  const char* except = nullptr;  // a pattern for the subfolders that have tours of their own
  std::vector<u32> runOf;        // requests that a run repeats, unseen by the sound visit that learns of the others
  bool veteran = true;           // he is logged in, and the samples answer; false for what comes before a login
  bool drawn = true;             // false for a layer that only keeps timers
};

struct TourStop {
  enum Way { Soundly, Oddly, Hastily };

  std::string window;
  Size size;
  Tour tour;
  Way way = Soundly;

  static std::vector<TourStop> inFolder(std::string_view folder, Tour tour);
  std::string testName() const;
  void visit() const;
};
void PrintTo(const TourStop& stop, std::ostream* out);

#define TOUR_WINDOWS(folder, ...)                                                                    \
  class WindowTour : public testing::TestWithParam<TourStop> {};                                     \
  TEST_P(WindowTour, Visit) { GetParam().visit(); }                                                  \
  static std::vector<TourStop> tourStops() { return TourStop::inFolder(folder, Tour{__VA_ARGS__}); } \
  INSTANTIATE_TEST_SUITE_P(Tour, WindowTour, testing::ValuesIn(tourStops()),                         \
                           [](const auto& stop) { return stop.param.testName(); })
