#pragma once

#include "platform/types.h"

namespace city {

// What it takes to raise a building, and whether it may be raised.

inline constexpr int kAppointStage = 32;  // the one building without levels

bool cityIsLocked();   // at its level, by the player's own choice
i64 lockSwitchesIn();  // seconds until it locks or unlocks itself; 0 if it won't

struct UpgradeCosts {
  int one = 0, five = 0;  // silver for the next level, and for the next five
  int seconds = 0;
};
UpgradeCosts upgradeCosts(int buildingId);  // from the level that it has now
UpgradeCosts upgradeCosts(int buildingId, int fromLevel);
int fiveLevelCost(float level, float coefficient, float cost);

int idleBuildQueues();
int buildQueuePrice(int buildingId);  // gold that ends the first queue's work, so that this building can be raised

// Whether the main building has reached what its area allows, and another area would allow more.
bool mustMoveToGrow();
// Why the building's level, its area or the campaign forbid the next level; empty if nothing does.
std::string upgradeRefusal(int buildingId);

}  // namespace city
