/*
 * Gives the time, a steady count of seconds and sleep, either real or frozen. The real time is the
 * phone's clock as read once, carried on by the time since boot. Once frozen, the clocks follow
 * `advanced`, and each advance wakes the sleepers to check whether their end has come.
 */
#include "platform/clock.h"

#include <chrono>
#include <condition_variable>
#include <ctime>
#include <thread>

#include "platform/threads.h"

namespace clocks {
namespace {

std::atomic<bool> frozen = false;
std::atomic<i64> frozenAtMs = 0;
std::atomic<double> advanced = 0;

// Never destroyed: detached workers may still sleep here when the process ends.
auto& sleepersLock = *new std::mutex;
auto& timeMoved = *new std::condition_variable;

thread_local std::optional<i64> arrivedAt;

i64 phoneMs() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

// Nobody can set it, and it goes on while the phone sleeps.
i64 msSinceBoot() {
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return i64{time.tv_sec} * 1000 + time.tv_nsec / 1000000;
}

}  // namespace

i64 now() { return nowMs() / 1000; }

i64 nowMs() {
  // Taken at the first call and kept, so a later change of the phone's clock has no effect.
  static const i64 bootedAt = phoneMs() - msSinceBoot();
  return frozen ? frozenAtMs + std::llround(advanced * 1000) : bootedAt + msSinceBoot();
}

i64 phoneTime() { return frozen ? now() : phoneMs() / 1000; }

double steady() {
  if (frozen) return advanced;
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

std::tm local(i64 secondsSince1970) {
  std::time_t time = secondsSince1970;
  std::tm fields{};
  localtime_r(&time, &fields);
  return fields;
}

i64 arrival() { return arrivedAt.value_or(now()); }

// Keeps the moment of the Arrival around it, so that nested ones put it back as they end.
Arrival::Arrival(i64 at) : outer_(std::exchange(arrivedAt, at)) {}
Arrival::~Arrival() { arrivedAt = outer_; }

void sleep(double seconds) {
  threads::Idle idle;
  if (!frozen) return std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
  std::unique_lock lock(sleepersLock);
  timeMoved.wait(lock, [end = advanced + seconds] { return advanced >= end; });
}

void freeze(i64 secondsSince1970) {
  // `nowMs` adds `advanced` again, so it is taken off here: after 5 seconds of advance, freezing
  // at 100 stores 95000 and reads 100000.
  frozenAtMs = secondsSince1970 * 1000 - std::llround(advanced * 1000);
  frozen = true;
}

void advance(double seconds) {
  std::lock_guard lock(sleepersLock);
  advanced = advanced + seconds;
  timeMoved.notify_all();
}

}  // namespace clocks
