#pragma once

#include "config/xml_data.h"
#include "platform/types.h"

namespace daily {

// ---- The records of the rewards for time online and away.
bool fitsCityLevel(XmlRecord reward, int cityLevel);  // crystals depend on it
double amountForTimeAway(XmlRecord reward, int cityLevel, u32 multiplier);

}  // namespace daily
