#pragma once

#include "platform/types.h"

// The special generals whom he has won by their precious stones. From then on he may recruit them.
struct SpecialGenerals {
  std::set<u32> won;  // by their idents
};
