#pragma once

#include "platform/types.h"

// Whom he has won by precious stones or in the tavern. From then on he may recruit them.
struct SpecialGenerals {
  std::set<u32> won;     // by their idents
  std::set<u32> guests;  // whom the tavern or the tower has brought, by their ids as generals
};
