#pragma once

#include "host/server/sample.h"

// Purple and orange jade, which the server only ever tells together.
struct Jades {
  u32 purple = 120, orange = 360;

  void pay(int costType, u32 amount) {
    u32& held = costType == kPurple ? purple : orange;
    held -= std::min(amount, held);
  }
  void tell(Reply& reply) const { reply(2232, u32{2}, purple, orange); }

  static constexpr int kPurple = 15, kOrange = 16;
};
