#pragma once

#include "platform/types.h"

// What he has bought today and not used yet; below 0 for what he has used of the free tries. The hub shows the rest.
struct TriesToday {
  i32 explorations = 0, bossAttacks = 0, eliteRuns = 0;
};
