#pragma once

#include "engine/label.h"

// The longest beginning of the text, in whole characters, that is no wider than `room`.
std::string_view fittingStart(std::string_view text, float room, float fontSize, std::string_view font = kBoldFont);
