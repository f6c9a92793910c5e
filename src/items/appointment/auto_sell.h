#pragma once

namespace items {

inline constexpr int kSellNothing = 2;
// Appointed items below this quality are sold at once. It is not kept between runs.
inline int autoSellQuality = kSellNothing;

}  // namespace items
