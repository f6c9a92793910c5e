#pragma once

#include "activity/looked_up.h"
#include "state/for_player.h"

namespace activity {

// What the eight-matrix board gives. Cells and slots count from 0 here.
struct EightMatrixRewards {
  static void initData();

  static inline ForPlayer<std::vector<RewardData>> great_rewards;
  static inline ForPlayer<std::vector<RewardData>> all_rewards;  // of the cells, then of the slots, then the great ones
  static inline ForPlayer<std::map<i32, std::vector<RewardData>>> map_common_rewards, map_extra_rewards;
};

}  // namespace activity
