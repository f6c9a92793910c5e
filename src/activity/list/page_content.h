#pragma once

#include "ui/kit/rules.h"

namespace activity {

// The activities of the list-style centre.
enum ListedType {
  kSingleRecharge = 6,
  kLevelTargets = 10,
  kPrestigeTargets = 11,
  kLevelRanks = 12,
  kTowerRanks = 14,
  kLoginDays = 15,
  kGuildRewards = 17,
  kDiscounts = 18,
  kSpending = 19,
  kSpendingGifts = 20,
  kVipGifts = 21,
  kSeafoodExchange = 30,
  kDemotion = 32,
  kSmeltingTiers = 33,
  kEpiphanyGifts = 36,
  kMoreLoginDays = 40,
  kRebuilding = 45,
  kLordTargets = 47,
  kFestivalPage = 50,
  kSpendingExt = 51,
  kOrdersSpent = 53,
  kSingleRechargeExt = 62,
  kFindsOfAll = 65,
  kClearedStages = 66,
  kTotalRecharge = 9015,
};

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
