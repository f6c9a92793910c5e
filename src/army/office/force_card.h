#pragma once

#include "engine/sprite.h"

namespace army {

inline constexpr Colour kParchment{243, 243, 218}, kTitleYellow{255, 255, 176};

// The card of an elite force: name, picture and the badge of its camp. Null if the tables lack it or its soldier.
Sprite* createSoldier(int id);
// Frame and name alone. Null if the tables lack the force.
Sprite* plainForceCard(int id);

}  // namespace army
