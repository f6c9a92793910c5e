#pragma once

#include <optional>

#include "support/robot.h"

// Runs `work` in a copy of this process, and returns what it has to say. The game and its server stay here as they
// were, so that another copy can try something else. Nothing comes back from a copy that crashes, hangs or fails.
std::optional<std::string> inACopy(Robot& r, const std::function<std::string()>& work);
