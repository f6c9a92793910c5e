#pragma once

#include "platform/types.h"

namespace office_power {

// What the post that this prestige holds adds to the fighting power.
double rateOf(i64 prestige);

}  // namespace office_power
