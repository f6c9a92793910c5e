#pragma once

#include "platform/types.h"

namespace practice {

// What the lord has paid since he plays. Some activities reward him for it.
struct GoldSpent {
  u32 sum = 0;
};
struct OrdersSpent {
  u32 sum = 0;
};

}  // namespace practice
