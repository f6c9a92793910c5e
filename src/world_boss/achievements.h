#pragma once

#include "config/xml_data.h"
#include "platform/types.h"
#include "protocol/world_boss.h"

namespace world_boss {

inline constexpr u32 kStatusAnswer = Protocol::Packet_S2C_CrossServerWorldBossStatus::kId;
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
