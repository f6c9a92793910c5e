#pragma once

#include "config/xml_data.h"

namespace lord {

int costOfNextLevel(XmlRecord tactic, int points);  // in talent points, once it has risen so often

}  // namespace lord
