#pragma once

#include "platform/types.h"

namespace Protocol {
struct MedalInfo;
}

// What worn medals add to the fighting power, in a city that has reached this level.
namespace medal_power {

inline constexpr int kFromCityLevel = 80;

double rateOf(const std::vector<Protocol::MedalInfo>& worn);
int valueOf(const std::vector<Protocol::MedalInfo>& worn);

}  // namespace medal_power
