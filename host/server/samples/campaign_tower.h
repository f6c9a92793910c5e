#pragma once

#include "platform/types.h"

// How high the lord has climbed. The cards that he may recruit depend on it.
struct TowerClimb {
  u32 passed = 0;
};
