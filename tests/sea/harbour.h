#pragma once

#include "support/robot.h"
#include "support/tool_bar.h"

// The harbour's pop-up in the real city. The building lies near the map's top edge, so the icons are folded away first.
inline Robot& atTheHarbour(Robot& r) { return foldIcons(r.enterCity()).tapBuilding(21); }
