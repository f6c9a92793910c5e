#include "activity/wish_lantern/wish_data.h"

namespace activity {

[[maybe_unused]] static const bool kOffered = ActivityData::offer<ActivityWishLanterData>(ActivityData::kWishLantern);

void ActivityWishLanterData::initData() {
  const Json::Value content = parseJson(info.content);
  const auto read = [&](const char* key) {
    auto rewards = rewardTriples(jsonList(content, key));
    for (RewardData& reward : rewards) {
      // An id of 1 would have a single unit of a resource shown as one for each level of the city.
      if (reward.rewardId == 0 && (reward.rewardCount != 1 || lookedUp(reward.rewardType, 1).thing))
        reward.rewardId = reward.rewardCount;
    }
    return rewards;
  };
  ordinary_ = {read("ordinary"), read("orbase")};
  senior_ = {read("senior"), read("sebase")};
}

}  // namespace activity
