#pragma once

#include "protocol/buffer.h"

// The answers that have arrived and wait for their turn: one is dispatched each frame.
class ReadBufferBank : public Object {
 public:
  static constexpr int kUpdatePriority = 1;

  // For a feature that reads answers from their notifications; `registMsgHandle` runs before the first can come:
  //   static const bool hub = ReadBufferBank::addHub([] { CBMsg::getInstance()->registMsgHandle(); });
  static bool addHub(void (*registMsgHandle)());

  // Any thread. Drops what nobody will see any more: keep-alives but for the newest, and chat lines that newer ones
  // push out. Else a player who comes back would wait until hours of them had had their turn.
  void addBuffer(std::unique_ptr<Dedude::Buffer> buf);
  size_t size() const;
  void clear();
  void drop(std::initializer_list<u32> ids);

  // Main thread. A second `init` changes nothing.
  void init();
  void update(float);
  // Keeps the time of the last keep-alive running.
  void updateServerTime();

 private:
  // Answers that push each other out once `kept` of them wait; 0 for no limit.
  struct Sort {
    u32 id = 0;
    size_t kept = 0;
    u8 channel = 0;
    bool otherServer = false;
    bool operator==(const Sort&) const = default;
  };
  struct Waiting {
    std::unique_ptr<Dedude::Buffer> answer;
    Sort sort;
    i64 arrivedAt = 0;
  };
  static Sort sortOf(Dedude::Buffer& answer);
  Waiting takeFirst();

  mutable std::mutex readMutex;
  std::deque<Waiting> queue_;
  bool prepared_ = false;
};
