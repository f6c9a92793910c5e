#pragma once

#include "host/server/lord.h"

// The talents whose worth is seen in the game, by their key.
enum class Talent : u16 { Levy = 19, Smelting = 23, Troops = 36, Orders = 41 };

int pointsIn(practice::Lord& lord, Talent talent);
