#pragma once

#include "support/robot.h"

// The harbour's pop-up in the real city. The building lies near the map's top edge, so the icons are folded away first.
inline Robot& atTheHarbour(Robot& r) { return r.enterCity().tap("f197_1.png").run(1).tapBuilding(21); }
