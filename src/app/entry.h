#pragma once

#include "engine/geometry.h"

namespace app {

// Starts the game on a screen of this many pixels; nothing if it has been started before. The Java side must answer
// by now. The settings come from "settings.ini" in `packageFolder`, but what the caller has set already stays.
// From here on the caller runs `director().frame()` until `director().ended()`.
void start(Size screen, const std::string& packageFolder);

}  // namespace app
