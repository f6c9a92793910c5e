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
