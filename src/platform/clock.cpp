#include "platform/clock.h"

#include <chrono>
#include <condition_variable>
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

}  // namespace

i64 now() { return nowMs() / 1000; }

i64 nowMs() {
  using namespace std::chrono;
  if (frozen) return frozenAtMs + std::llround(advanced * 1000);
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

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

void sleep(double seconds) {
  threads::Idle idle;
  if (!frozen) return std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
  std::unique_lock lock(sleepersLock);
  timeMoved.wait(lock, [end = advanced + seconds] { return advanced >= end; });
}

void freeze(i64 secondsSince1970) {
  frozenAtMs = secondsSince1970 * 1000 - std::llround(advanced * 1000);
  frozen = true;
}

void advance(double seconds) {
  std::lock_guard lock(sleepersLock);
  advanced = advanced + seconds;
  timeMoved.notify_all();
}

}  // namespace clocks
