#pragma once

#include "platform/types.h"

// How high the lord has climbed. The cards that he may recruit depend on it.
struct TowerClimb {
  u32 passed = 0;
};

// What the guards whom he has beaten leave behind, until he melts it.
struct Remnants {
  u32 left = 0;
};
