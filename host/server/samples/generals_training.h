#pragma once

#include "host/server/sample.h"

// Each level brings him more soldiers.
inline void setLevel(SGeneralInfo& general, u16 level) {
  const auto soldiersAt = [&](u16 level) { return int(Lord().addGeneral(general.generalId, level).soldierMax); };
  const int more = soldiersAt(level) - soldiersAt(general.level);
  general.soldierMax = std::max(int(general.soldierMax) + more, 0);
  general.soldierCount = general.soldierMax;
  general.level = level;
  general.exp = 0;
}
