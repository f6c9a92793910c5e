#include "state/patience.h"

#include "platform/clock.h"

namespace {

constexpr double kLongestSilence = 5;  // seconds; the rest of one is not counted

double counted = 0, lastHeard = 0;

}  // namespace

double patience::now() { return counted + std::min(clocks::steady() - lastHeard, kLongestSilence); }
double patience::heardAt() { return lastHeard; }

void patience::heard() {
  counted = now();
  lastHeard = clocks::steady();
}
