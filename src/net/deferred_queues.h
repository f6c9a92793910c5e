#pragma once

#include "engine/object.h"

// Live events of the battle maps, held back until the screen has shown the event before. One queue for each kind of
// message; ten times a second each queue offers its oldest entry. Main thread only.
class CCCmdS_2_CProcessFix : public Object {
 public:
  // Gives 0 for "not yet", anything else for "applied".
  using Offer = std::function<int()>;

  void init();
  void update(float dt);
  void push(u32 id, Offer offer);
  size_t waiting(u32 id) const;
  void clear();

  float pumpTime = 0;

 private:
  // The answers that are deferred, in the order in which their queues get their turn.
  static constexpr std::array<u32, 13> kIds = {3115, 3021, 3023, 3117, 3134, 3135, 3137,
                                               3139, 3149, 2698, 2699, 2709, 3299};
  static size_t queueOf(u32 id);

  std::array<std::deque<Offer>, kIds.size()> queues_;
};
