#pragma once

#include "engine/object.h"

// Live events of the battle maps, held back until the screen has shown the event before. One queue for each kind of
// message; ten times a second each queue offers its oldest entry, and after an absence all but the last ones at once.
// Main thread only.
class CCCmdS_2_CProcessFix : public Object {
 public:
  // Gives 0 for "not yet", anything else for "applied".
  using Offer = std::function<int()>;

  void init();
  void update(float dt);
  void push(u32 id, Offer offer);
  size_t waiting(u32 id) const;
  bool isFarBehind(u32 id) const { return waiting(id) > kShownSingly; }  // no screen need show the oldest
  void clear();

  float pumpTime = 0;

 private:
  static constexpr size_t kShownSingly = 10;

  static size_t queueOf(u32 id);

  std::array<std::deque<Offer>, 13> queues_;
};
