#pragma once

#include "state/cooldowns.h"
#include "ui/kit/asking.h"
#include "ui/kit/notices.h"

// Ending a wait for gold: ask, test the purse, send, and wait for the answer.
//
//   offerToClear(this, {.kind = 3, .ask = {.kind = 13, .box = {.z = 60}}, .answered = [this] { showTimer(); }});

inline constexpr int kFightWaitKind = 6, kFightWaitQuestion = 4;

struct ClearWait {
  int kind = 0;                  // as the request names it (state/cooldowns.h)
  int index = 0;                 // the building queue, for kind 0
  int rule = -1;                 // of the price, where that is not the kind
  std::function<i64()> left{};   // seconds, for the kinds that are neither a `Slot` nor a building queue
  Spend ask{};                   // tick, texts and how a short purse is told; `price` only where it is not `price()`
  std::function<void()> sent{};  // for a screen that goes on at once
  std::function<void()> answered{};  // for one that waits; also after a refusal, which leaves the wait as it was
  AskOpt locks{};                    // while the answer is out

  i64 secondsLeft() const;
  i64 price() const;
};

// False also for a wait that runs, and can be bought off, but holds nothing up.
bool mustWait(Slot slot);

// False, and nothing happens, when no time is left. A wait that runs out under the question is not paid for: then
// `sent` and `answered` are called at once.
bool offerToClear(Node* owner, ClearWait wait);
