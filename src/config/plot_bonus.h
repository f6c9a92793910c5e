#pragma once

#include "platform/types.h"

// What a plot of the world city war brings beyond its own contribution: three times the gold that this use costs beyond
// the plot's price. `earlier` counts the day's uses before it.
inline i64 plotBonus(i64 earlier) { return 3 * std::clamp<i64>(10 * (earlier - 2), 0, 50); }
