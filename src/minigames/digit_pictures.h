#pragma once

#include "platform/log.h"
#include "platform/types.h"

namespace minigames {

// The picture of a digit in the events' count-downs.
inline std::string getImageByNum(int digit) { return strf("d871_%02d.png", digit == 0 ? 10 : digit); }

// Hours, minutes and seconds. More hours than there are digits for show as the most.
inline std::array<int, 3> clockUnits(i64 seconds, int mostHours) {
  seconds = std::max<i64>(seconds, 0);
  return {int(std::min<i64>(seconds / 3600, mostHours)), int(seconds / 60 % 60), int(seconds % 60)};
}

}  // namespace minigames
