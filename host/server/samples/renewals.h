#pragma once

#include "ui/flows/shop_renewal.h"

// New goods come at the times to which a shop counts down.
struct Renewals {
  i64 next = 0;

  // Whether they have come since he last looked.
  bool areDue(i64 now) {
    if (now < next) return false;
    return std::exchange(next, now + 1 + untilShopRenewal(now + 1)) != 0;
  }
};
