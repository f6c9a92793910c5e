#pragma once

#include "engine/sprite.h"

// A general's troop as it stands on a battlefield. The soldiers' sheets must be loaded.

// The "fillType" of a kind of soldiers: nine figures in ranks, or a single large one.
struct Fill {
  enum { kSlantedRanks = 1, kStaggeredRanks, kSingle, kSingleTall, kSingleWide };
};

bool isEliteSoldier(int soldierType);
// Nine children, tagged 0 to 8, on a sprite without a size. The left side faces right.
Sprite* troopFigures(int soldierType, bool left);
// With the first character of `name`, or else of the general's own.
Sprite* troopFlag(int generalId, int soldierType, const std::string& name, bool left);
