#pragma once

#include "support/robot.h"
#include "ui/kit/catalogue.h"

// The harbour's pop-up in the real city. The building lies at the map's top edge, where no drag frees it of the icons.
inline Robot& atTheHarbour(Robot& r) { return r.enterCity().open("CCMainCtiyDialog", {.p = jsonOf({{"id", 21}})}); }
