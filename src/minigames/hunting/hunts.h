#pragma once

#include "platform/types.h"

namespace minigames {

// With the player's own bow, or at once for gold.
enum Hunt { kPlayed, kFast, kDouble, kTriple };

Hunt dearestHunt();  // that he may choose
i64 huntPrice(Hunt hunt);
i64 huntListPrice(Hunt hunt, int cityLevel, int vip);  // before any discount

}  // namespace minigames
