#pragma once

#include <climits>
#include <cmath>

namespace config {

// A computed figure cut toward zero. A table may hold anything, so it is kept within the range of an int.
inline int wholePart(double value) { return std::isnan(value) ? 0 : int(std::clamp<double>(value, INT_MIN, INT_MAX)); }

}  // namespace config
