/*
 * Runs the registered benches in a forked child each and prints their rows. BENCH registers a
 * function before main starts, and main picks by name and calls passes. A row beyond its limit
 * sets overLimit, which lives in the child and reaches the parent only as the exit status. One
 * failed child makes the whole program return 1.
 */
#include "bench.h"

#include <malloc.h>
#include <sys/wait.h>
#include <unistd.h>

#include <ctime>

#include "support/paths.h"

namespace bench {
namespace {

bool overLimit = false;

// A static inside the function exists from the first call on, so benches can register during
// static initialization, whatever the order of the files. The map runs them sorted by name.
std::map<std::string, void (*)()>& all() {
  static std::map<std::string, void (*)()> benches;
  return benches;
}

const char* verdict(bool over) {
  overLimit |= over;
  return over ? "OVER" : "";
}

bool passes(void (*run)()) {
  // Text still buffered at the fork would be copied into the child and printed twice.
  std::fflush(stdout);
  if (fork() == 0) {
    paths::readSettings();
    run();
    paths::removeScratch();
    std::fflush(stdout);
    // _exit skips the flushing of streams, hence the flush just before it.
    _exit(overLimit);
  }
  int status = 0;
  wait(&status);
  // A child killed by a signal has a status other than 0 as well, so a crash counts as a failure.
  return status == 0;
}

double processorSeconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return now.tv_sec + now.tv_nsec / 1e9;
}

}  // namespace

double seconds(const std::function<void()>& work, int runs) {
  double best = std::numeric_limits<double>::max();
  while (runs-- > 0) {
    const double start = processorSeconds();
    work();
    best = std::min(best, processorSeconds() - start);
  }
  return best;
}

std::pair<double, double> inTurns(const std::function<void()>& work, const std::function<void()>& floor, int runs) {
  // The first turn is always taken, so the loop has only runs - 1 left. Braces evaluate from left
  // to right: work goes before floor.
  std::pair best{seconds(work, 1), seconds(floor, 1)};
  while (--runs > 0) best = {std::min(best.first, seconds(work, 1)), std::min(best.second, seconds(floor, 1))};
  return best;
}

// Large blocks are mapped outside the arena, and uordblks alone would miss them.
double heapInUse() { return mallinfo2().uordblks + mallinfo2().hblkhd; }

void ratio(const char* name, double seconds, double floorSeconds, double limit) {
  std::printf("%-58s %10.3f ms %10.3f ms %6.2f %8.2f %s\n", name, seconds * 1e3, floorSeconds * 1e3,
              seconds / floorSeconds, limit, verdict(seconds > floorSeconds * limit));
}

void value(const char* name, double value, const char* unit, double limit) {
  std::printf("%-58s %10.3f %-23s", name, value, unit);
  if (limit > 0) std::printf(" %8.2f %s", limit, verdict(value > limit));
  std::puts("");
}

bool add(const char* name, void (*run)()) { return all().emplace(name, run).second; }

}  // namespace bench

int main(int argc, char** argv) {
  const std::string log = paths::build() + "bench.log";
  if (std::freopen(log.c_str(), "w", stderr)) std::setvbuf(stderr, nullptr, _IONBF, 0);
  std::printf("The log is %s\n", log.c_str());
  std::printf("%-58s %13s %13s %6s %8s\n", "measure", "value", "floor", "ratio", "limit");
  bool good = true;
  for (auto& [name, run] : bench::all()) {
    // The argument matches any part of a name: "list" picks list_frames and list_opening. The &=
    // still runs the later benches after one has failed.
    if (argc < 2 || name.find(argv[1]) != std::string::npos) good &= bench::passes(run);
  }
  return good ? 0 : 1;
}
