#pragma once

#include "platform/types.h"

// Told of each answer that a screen polls, watches or observes. Tests learn from it what a window waits for.
inline void (*onInterestInAnswer)(u32 id) = nullptr;

inline void showInterestIn(u32 id) {
  if (onInterestInAnswer) onInterestInAnswer(id);
}
