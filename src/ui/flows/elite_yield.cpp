#include "ui/flows/elite_yield.h"

#include "config/cost_types.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/reward_lookups.h"
#include "protocol/elite_instance.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"

namespace elite {
namespace {

constexpr int kCardDiscount = 37;

XmlRecords rewardsOf(int map) { return CampaignLookups::getCardInfos().byIdent(map).children("Reward"); }

std::string yieldOf(XmlRecord reward, i64 times, i64 bonus = 0) {
  i64 amount = (i64(reward.integer("maxValue")) + reward.integer("minValue")) / 2;
  if (reward.integer("multiplyLv") == 1) amount *= player::cityLevel();
  const auto texts = RewardLookups::getRewardIconPathAndNameAndCount1(reward.integer("costType"),
                                                                      reward.integer("value"), int(amount));
  return texts[1] + "*" + std::to_string(cappedProduct(amount + bonus, times));
}

}  // namespace

i64 cardPrice(int map) {
  return GlobelValue::s_getDiscountedValue(kCardDiscount, CampaignLookups::getCardPriceById(map));
}

int cardsAffordable(int map) {
  const i64 price = cardPrice(map);
  return price > 0 ? int(std::min<i64>(player::gold() / price, std::numeric_limits<int>::max())) : 0;
}

std::vector<std::string> cardYield(int map, i64 cards) {
  std::vector<std::string> entries;
  for (XmlRecord reward : rewardsOf(map)) entries.push_back(yieldOf(reward, cards));
  return entries;
}

void toastSweep(int map) {
  const auto& sweep = GlobelValue::s_eliteAutoAttack;
  bool meritTold = false;
  for (XmlRecord reward : rewardsOf(map)) {
    const bool merit = reward.integer("costType") == cost_type::kMerit;
    meritTold |= merit;
    toast(yieldOf(reward, sweep.rewardFactor, merit ? sweep.bonusAmount : 0), kToastGreen);
  }
  if (!meritTold) toast(gameText("dialog.supercampaign.text24") + std::to_string(sweep.bonusAmount), "0xffffff");
}

}  // namespace elite
