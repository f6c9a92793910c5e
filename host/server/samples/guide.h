#pragma once

#include "platform/types.h"

// What the power overview counts. Whoever raises it says how far it is.
struct PowerLevels {
  u32 soulBeasts = 0, medals = 0, horses = 0;  // medals that he wears
};
