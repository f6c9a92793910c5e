/*
 * Runs work on detached threads and queues their results for whoever calls runHandedOver. Two
 * counters follow the workers: alive covers a worker's whole life, busy leaves out the time spent
 * inside Idle.
 */
#include "platform/threads.h"

#include <system_error>
#include <thread>

namespace threads {
namespace {

std::atomic<int> aliveCount = 0, busyCount = 0;
std::atomic<bool> refusing = false;
thread_local bool isWorker = false;
thread_local int idleDepth = 0;

// Never destroyed: detached workers may still hand something over when the process ends.
auto& handOverLock = *new std::mutex;
auto& handedOver = *new std::vector<std::function<void()>>;

}  // namespace

bool start(std::function<void()> work) {
  if (refusing) return false;
  // Counted before the thread exists, so that a new worker is never missed; a failed start takes
  // it back.
  ++aliveCount, ++busyCount;
  try {
    std::thread([work = std::move(work)]() mutable {
      isWorker = true;
      work();
      // Destroys what the work captured while the worker still counts as busy.
      work = nullptr;
      --busyCount, --aliveCount;
    }).detach();
    return true;
  } catch (const std::system_error&) {
    --busyCount, --aliveCount;
    return false;
  }
}

void onMain(std::function<void()> work) {
  std::lock_guard lock(handOverLock);
  handedOver.push_back(std::move(work));
}

void runHandedOver() {
  std::vector<std::function<void()>> due;
  {
    std::lock_guard lock(handOverLock);
    // Swapped out so that work runs unlocked and may call onMain; what it adds waits for the next
    // call.
    due.swap(handedOver);
  }
  for (auto& work : due) work();
}

Idle::Idle() {
  // Only the outermost Idle of a worker changes the count; on other threads it does nothing.
  if (isWorker && idleDepth++ == 0) --busyCount;
}

Idle::~Idle() {
  if (isWorker && --idleDepth == 0) ++busyCount;
}

int busy() { return busyCount; }
int alive() { return aliveCount; }
void refuseToStart(bool refuse) { refusing = refuse; }

}  // namespace threads
