#pragma once

#include "protocol/activity_kinds.h"
#include "ui/kit/rules.h"

namespace activity {

using enum Protocol::ActivityKind::Type;
inline constexpr int kFestivalPage = 50, kTotalRecharge = 9015;  // pages of the list-style centre alone

// What a page's content text says: rewards under keys, which are mostly numbers to reach.
struct PageContent {
  // The contents of the guild rewards and of the exchange go to GlobelValue.
  static PageContent read(int type, std::string_view text);

  // `id` is the second number as it was written, so for a resource its amount; `count` is 0 without a third.
  const std::vector<Reward>& rewardsAt(i64 threshold) const;

  std::vector<int> thresholds;  // ascending; those of smelting in the text order of their keys
  std::map<std::string, std::vector<Reward>> rewardsByKey;
};

void getActivityExchangeInfo(std::string_view text);

}  // namespace activity
