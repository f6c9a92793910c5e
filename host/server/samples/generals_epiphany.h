#pragma once

#include "platform/types.h"

// Of cost, by which food it is that leads to the next stage.
inline constexpr int kFoodKinds[] = {26, 27, 28, 39, 40, 41, 67, 68, 69, 55, 56, 57};

// Whom he has won by precious stones or in the tavern. From then on he may recruit them.
struct SpecialGenerals {
  std::set<u32> won;     // by their idents
  std::set<u32> guests;  // whom the tavern or the tower has brought, by their ids as generals
};
