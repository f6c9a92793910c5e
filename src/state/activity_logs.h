#pragma once

// The logs of three activity pages, which inherit them. A log outlives its page and ends with the login.

struct SevenStarChestLog {
  static inline std::vector<std::string> rewards_get;
};

struct YellowTurbanLog {
  static inline std::vector<std::string> rewardsGet;
};

struct SevenSpinLog {
  static inline std::vector<std::string> spin_logs;
};
