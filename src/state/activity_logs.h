#pragma once

#include "state/for_player.h"

// The logs of three activity pages, which inherit them. A log outlives its page and ends with the login.

struct SevenStarChestLog {
  static inline ForPlayer<std::vector<std::string>> rewards_get;
};

struct YellowTurbanLog {
  static inline ForPlayer<std::vector<std::string>> rewardsGet;
};

struct SevenSpinLog {
  static inline ForPlayer<std::vector<std::string>> spin_logs;
};
