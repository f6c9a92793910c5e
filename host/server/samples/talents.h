#pragma once

#include "host/server/lord.h"

// The talents whose worth the game reckons with, by their key.
enum class Talent : u16 { Levy = 19, Smelting = 23, Orders = 41 };

int pointsIn(practice::Lord& lord, Talent talent);
