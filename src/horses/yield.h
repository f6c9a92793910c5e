#pragma once

#include "protocol/horse.h"

namespace horses {

// What a minute of training brings.
struct Yield {
  i64 common;      // in a city of this level
  float byRushes;  // on top
  i64 byAchievements;

  i64 total() const { return common + i64(byRushes) + byAchievements; }
};

Yield yieldOf(const Protocol::Packet_S2C_HorseInfo& stable, int cityLevel);

}  // namespace horses
