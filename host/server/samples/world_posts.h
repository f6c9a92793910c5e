#pragma once

#include "host/server/sample.h"
#include "protocol/official.h"

// Whom the lord serves, and who serves him. A newcomer is alone.
struct Allegiance {
  std::string overlord;
  std::vector<FollowerInfo> vassals;
  u32 tribute = 0;
  u32 draws[2] = {};
};

inline constexpr u8 kOwnSlot = 5;  // of his city on its page of the area map
void tellOwnCity(Reply& reply);    // the game keeps the pages that it has seen
void developArea(Reply& reply, u32 branch, u32 strength);
