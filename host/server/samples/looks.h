#pragma once

#include "platform/types.h"

// What chests of looks have brought him, beside what he has bought.
struct OwnedLooks {
  std::vector<u32> heads{27}, soldierSkins{91, 144};
  std::string city = "1;0";  // "skin;end,skin;end"
  u32 cityWorn = 0;
};
