#pragma once

#include "host/server/sample.h"

// Who wins against a troop of the tables: his soldiers, what their generals wear and his research count against the
// enemy's men, so that each advice after a defeat helps. `inspired` counts as so many more levels of research.
// A defeat brings nothing and costs the soldiers who were sent.
void settle(Lord& lord, practice::Battle& battle, int inspired = 0);

// The least power with which somebody has won, to be told beforehand: more than the lord's own if he would lose.
u32 powerNeeded(Lord& lord, XmlRecord troop);
