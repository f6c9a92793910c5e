#pragma once

namespace threads {

// Runs `work` on a detached worker. False when no thread could be made.
bool start(std::function<void()> work);

// Hands a result over: `work` runs on the main thread, early in the next frame. Any thread may call it.
void onMain(std::function<void()> work);
void runHandedOver();

// Marks a worker as waiting for the outside (a socket to read, a list to fill) while it exists. The robot lets time
// pass no faster than the wall clock while a worker is busy, and races ahead when all are idle.
struct Idle {
  Idle();
  ~Idle();
  Idle(const Idle&) = delete;
};
int busy();
int alive();

// Tests: makes `start` fail, as on a phone that is out of threads.
void refuseToStart(bool refuse);

}  // namespace threads
