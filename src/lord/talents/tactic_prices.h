#pragma once

#include "config/xml_data.h"

namespace lord {

inline constexpr int kLevelsPerTacticPoint = 50;  // of the lord's

int costOfNextLevel(XmlRecord tactic, int points);  // in talent points, once it has risen so often

}  // namespace lord
