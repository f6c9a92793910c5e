#pragma once

#include "engine/node.h"

// The web client carries one request at a time and refuses all others. `request` is repeated until it is accepted, and
// then `then` runs, or `poll` begins to wait for the answer. A node's next call takes the place of one that still
// tries.
inline void askWeb(Node* self, std::function<bool()> request, std::function<void()> then) {
  constexpr const char* kTimer = "web request";
  self->unschedule(kTimer);
  if (request()) return then();
  self->schedule(kTimer, 0, [=](float) {
    if (!request()) return;
    self->unschedule(kTimer);
    then();
  });
}
inline void askWeb(Node* self, std::function<bool()> request, const TimerId& poll) {
  askWeb(self, std::move(request), [=] { self->schedule(poll, 0, {}); });
}
