#pragma once

#include "activity/looked_up.h"
#include "config/lookups/activity_lookups.h"
#include "state/for_player.h"

namespace activity {

using SingleReward = RewardData;

// The season pass's levels and rewards, and how far the player has claimed them.
struct PassportTZData : PassportLevels {
  using Rewards = std::vector<SingleReward>;
  enum Track { kOrdinary, kSpecial };
  enum State { kAhead, kClaimable, kClaimed };

  // Keys beside the levels. Above the highest level every fifth gives the big reward, the others the small one.
  static constexpr int kSmallKey = -1, kBigKey = -5, kOrderKey = -100;
  static constexpr int kNoLevel = -1000, kNoSpecialLevel = -10, kBigEvery = 5;

  static void initData();

  static i64 level();
  static bool advanced();
  static i64 getLvUpGoldNeed(int count) { return 300 * i64{count}; }
  static int getLv(int index);
  static int getCurIdent();  // where the player's level stands in `allLv`
  static const Rewards& getRewards(Track track, int key);
  static Rewards getAllRewards(Track track);  // of the table's levels, summed
  static i64 getNextOverLv(Track track, int key);
  static State getGetState(Track track, int key);
  static i64 getOverLvRewardNum(Track track, int key);
  static i64 getNextSpecialLv();
  static const SingleReward* getNextSpecialReward();
  // The amounts, by name, that a claim gives which moves the claim mark so.
  static std::map<std::string, i64> gainsBetween(i32 oldMark, i32 newMark);

  static XmlRecord getDayTaskInfo(int id);
  static XmlRecord getWeekTaskInfo(int id);

  static inline ForPlayer<std::vector<int>> allLv{{kSmallKey, kBigKey}};  // ascending, then these two
  static inline ForPlayer<int> maxLv, lv_num, cost_gold;
  static inline ForPlayer<std::string> cost_mark;
  static inline ForPlayer<std::map<int, Rewards>> o_rewards, s_rewards;
  static inline ForPlayer<std::map<int, Rewards>> specialRewards;  // the featured ones
};

}  // namespace activity
