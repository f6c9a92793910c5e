#pragma once

#include "state/for_player.h"

namespace items {

inline constexpr int kSellNothing = 2;
// Appointed items below this quality are sold at once. It is not kept between runs.
inline ForPlayer<int> autoSellQuality{kSellNothing};

}  // namespace items
