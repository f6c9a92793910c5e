#pragma once

#include "platform/log.h"

namespace recharge {

// The pictures that spell a VIP level, from the left.
inline std::vector<std::string> vipDigits(int level) {
  std::vector<std::string> pictures;
  for (char digit : std::to_string(std::max(level, 0)))
    pictures.push_back(strf("d920_%02d.png", digit == '0' ? 10 : digit - '0'));
  return pictures;
}

}  // namespace recharge
