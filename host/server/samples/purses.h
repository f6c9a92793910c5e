#pragma once

#include "platform/types.h"

// What the lord owns outside his purse, and several features spend.

// What generals are feasted with, in the order of answer 2336.
struct FeastStocks {
  std::array<u32, 10> counts{3000, 1200, 500, 300, 200, 160, 120};
};

struct CityBattleCredit {
  u32 points = 5000;
};

struct ArenaPoints {
  u32 points = 36000, exchangesToday = 0;
};
