#pragma once

#include "platform/types.h"

// Neither the order for a step nor its answer names the activity, and two may run: it counts for the one that he has
// ordered for last.
struct StepOrders {
  static inline u8 latest = 0;  // as ActivityKind
};
