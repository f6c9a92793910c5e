#pragma once

#include "generals/training/merit.h"
#include "host/server/sample.h"

// His attributes, by the same sum as the window of his looks.
void reckon(SGeneralInfo& general);

// The barracks give him as many soldiers as he may take along.
inline void fillUp(SGeneralInfo& general) {
  general.soldierCount =
      general.soldierLimit > 0 ? std::min(general.soldierLimit, general.soldierMax) : general.soldierMax;
}

// Each level brings him more soldiers.
inline void setLevel(SGeneralInfo& general, u16 level) {
  const auto soldiersAt = [&](u16 level) { return int(Lord().addGeneral(general.generalId, level).soldierMax); };
  const int more = soldiersAt(level) - soldiersAt(general.level);
  general.soldierMax = std::max(int(general.soldierMax) + more, 0);
  fillUp(general);
  general.level = level;
  general.exp = 0;
}

// That of the city or of his next reincarnation.
inline int highestLevel(const Reply& reply, const SGeneralInfo& general) {
  return std::min<int>(reply.lord.cityLevel(), general.rebirthLevel);
}

inline void gainExperience(Reply& reply, SGeneralInfo& general, i64 gained) {
  const int highest = highestLevel(reply, general);
  for (i64 missing; general.level < highest && gained >= (missing = generals::missingExperience(general));) {
    gained -= missing;
    setLevel(general, general.level + 1);
  }
  if (general.level < highest) general.exp += gained;
  reply.general(general.generalId);
}
