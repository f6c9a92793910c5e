#pragma once

#include "protocol/general.h"

// What merit a general's training costs.
namespace generals {

i64 missingExperience(const Protocol::SGeneralInfo& general);  // up to his next level
i64 meritNeeded(const Protocol::SGeneralInfo& general);        // for one breakthrough

// The level at which a general stands after so many reincarnations.
constexpr int levelAfter(int reincarnations) { return 5 * reincarnations + 55; }
// From one level and count of reincarnations to others. In single precision, as the price has always been shown.
float reincarnationCost(int level, int count, int targetLevel, int targetCount);

}  // namespace generals
