#pragma once

#include "host/server/sample.h"
#include "state/reclaiming.h"

// What he has bought today and not used yet; below 0 for what he has used of the free tries. The hub shows the rest.
struct TriesToday {
  i32 explorations = 0, bossAttacks = 0, eliteRuns = 0;
};

// How a feature gives back the uses that he has reclaimed, by their kind:
//
//   const Reclaimed kBack{reclaiming::kVoyages, [](Reply& reply, int uses) { reply.kept<Fleet>().left += uses; }};
struct Reclaimed {
  Reclaimed(int kind, void (*giveBack)(Reply&, int uses));
};
