#pragma once

#include "config/xml_data.h"
#include "platform/types.h"

namespace world_boss {

inline constexpr u32 kStatusAnswer = 3887;
inline constexpr const char* kGoodNews = "0x33cc00";

// A share of the boss's strength and its reward, both of which grow with his level.
struct Achievement {
  static std::vector<Achievement> all();

  i64 threshold() const;
  i64 coins() const;
  i64 souls() const;
  bool claimed() const;

  XmlRecord record;
};

i64 damageTotal();

}  // namespace world_boss
