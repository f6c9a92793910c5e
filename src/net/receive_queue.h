#pragma once

#include "protocol/buffer.h"

// The answers that have arrived and wait for their turn: one is dispatched each frame.
class ReadBufferBank : public Object {
 public:
  static constexpr int kUpdatePriority = 1;

  // For a feature that reads answers from their notifications; `registMsgHandle` runs before the first can come:
  //   static const bool hub = ReadBufferBank::addHub([] { CBMsg::getInstance()->registMsgHandle(); });
  static bool addHub(void (*registMsgHandle)());

  // Any thread.
  void addBuffer(std::unique_ptr<Dedude::Buffer> buf);
  size_t size() const;
  void clear();

  // Main thread. A second `init` changes nothing.
  void init();
  void update(float dt);
  // Keeps the time of the last keep-alive running.
  void updateServerTime(float dt);

 private:
  std::unique_ptr<Dedude::Buffer> takeFirst();

  mutable std::mutex readMutex;
  std::deque<std::unique_ptr<Dedude::Buffer>> queue_;
  float sinceWholeSecond_ = 0;
  bool prepared_ = false;
};
