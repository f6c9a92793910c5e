#pragma once

// Rewards as the contents of activities write them, and as the look-ups name them.

#include "config/lookups/reward_lookups.h"
#include "platform/json_values.h"
#include "protocol/activity_centre.h"
#include "ui/items/rewards.h"

namespace activity {

using RewardData = Protocol::PatrolReward;

// From picture, name, count and perhaps the mark of a thing.
inline RewardRow rowOfTexts(RewardLookups::Texts texts) {
  texts.resize(4);
  return {.picture = texts[0], .name = texts[1], .count = texts[2], .thing = texts[3] == "1"};
}

inline RewardRow lookedUp(int type, int idOrAmount) {
  return rowOfTexts(RewardLookups::getRewardIconPathAndNameAndCount(type, idOrAmount, true));
}

inline RewardRow lookedUp(const RewardData& reward) {
  return rowOfTexts(
      RewardLookups::getRewardIconPathAndNameAndCount1(reward.rewardType, reward.rewardId, reward.rewardCount));
}

// From [[type, id, count], …]; other elements are skipped.
inline std::vector<RewardData> rewardTriples(const Json::Value& list) {
  std::vector<RewardData> found;
  for (const Json::Value& each : listIn(list)) {
    if (each.isArray()) found.push_back({u32(intIn(each[0])), u32(intIn(each[1])), u32(intIn(each[2]))});
  }
  return found;
}

// One entry for each type and id, where it first appears.
inline std::vector<RewardData> summedRewards(const std::vector<RewardData>& rewards) {
  std::vector<RewardData> sums;
  for (const RewardData& reward : rewards) {
    const auto same = std::find_if(sums.begin(), sums.end(), [&](const RewardData& sum) {
      return sum.rewardType == reward.rewardType && sum.rewardId == reward.rewardId;
    });
    if (same == sums.end()) {
      sums.push_back(reward);
    } else {
      same->rewardCount += reward.rewardCount;
    }
  }
  return sums;
}

inline Node* bareIcon(const RewardRow& row, float side) {
  return rewardCell(row, {side, side}, {.name = false, .count = CellStyle::Nowhere});
}

inline Node* countedIcon(const RewardRow& row, float side, float countSize) {
  return rewardCell(row, {side, side}, {.name = false, .countSize = countSize});
}

}  // namespace activity
