#pragma once

#include "host/server/sample.h"

// What chests of looks have brought him, beside what he has bought.
struct OwnedLooks {
  std::vector<u32> heads{27}, soldierSkins{91, 144}, generalSkins;
  std::string city = "1;0";  // "skin;end,skin;end"
  u32 cityWorn = 0;
};

void wearSoldierSkin(Reply& reply, u32 generalId, u32 skin);
