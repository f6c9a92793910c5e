#pragma once

#include "ui/flows/shop_renewal.h"

// The goods of the mall and of the points shop change at fixed hours.
class ShopRenewals {
 public:
  // Whether one has come since he last asked.
  bool due(i64 now) {
    if (now < next_) return false;
    const i64 before = std::exchange(next_, now + 1 + untilShopRenewal(now + 1));
    return before != 0;
  }

 private:
  i64 next_ = 0;
};
