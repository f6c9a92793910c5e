#pragma once

#include "host/server/lord.h"

// 0 for one that he doesn't have. Asking `levels` itself would build it.
inline int levelOf(const practice::Lord& lord, u32 building) {
  const auto built = lord.levels.find(building);
  return built == lord.levels.end() ? 0 : built->second;
}
