#pragma once

// What rank, research, medals and beauties add to the fighting power, worked out from what the player has now.
struct PowerBonuses {
  static double resetForceOfficialRate();
  static double resetForceTechRate();
  static double resetForceMedalRate();
  static int resetForceMadalVal();
  static int resetForceBosomFriendVal();      // of all confidants
  static double resetForceBosomFriendRate();  // of the wife
};
