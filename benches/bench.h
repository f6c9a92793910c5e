#pragma once

// A bench measures something beside its floor and prints rows. Each runs in a process of its own.
//
//   BENCH(answers) { bench::ratio("reading 1,000 records", bench::seconds(viaWire), bench::seconds(byHand), 2); }
namespace bench {

// This thread's processor time in the fastest of several runs: other programs hardly disturb it.
double seconds(const std::function<void()>& work, int runs = 15);
// The same for two sides that take turns, so that a disturbance hits both.
std::pair<double, double> inTurns(const std::function<void()>& work, const std::function<void()>& floor, int runs = 15);
double heapInUse();  // bytes

void ratio(const char* name, double seconds, double floorSeconds, double limit);
// A measure without a floor; a limit of 0 means that it is only printed.
void value(const char* name, double value, const char* unit, double limit = 0);

bool add(const char* name, void (*run)());

}  // namespace bench

#define BENCH(name)                                                 \
  static void bench_##name();                                       \
  static const bool added_##name = bench::add(#name, bench_##name); \
  static void bench_##name()
