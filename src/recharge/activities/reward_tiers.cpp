/*
 * Turns what the server last sent into one list of tiers, whichever kind of reward it is for. The
 * total kind copies rows that already hold amount, text and state; the single payments join a JSON
 * text of rewards by amount with a second text of claims by amount. Rewards stay as text until
 * RewardTier::rewards() parses them. The result is a copy, so later packets show only in a newly
 * built object.
 */
#include "recharge/activities/reward_tiers.h"

#include "config/texts.h"
#include "config/xml_data.h"
#include "platform/json_values.h"
#include "protocol/activity_centre.h"
#include "protocol/pay_activities.h"
#include "state/globel_value.h"

namespace recharge {
namespace {

// The text is "(something:amount,claims|amount,claims)".
std::vector<std::string> piecesOf(std::string payments) {
  // "(x:100,1|500,2)" becomes the pieces "x" and "100,1|500,2".
  std::erase_if(payments, [](char letter) { return letter == '(' || letter == ')'; });
  return TextTools::mySplit(payments, ':');
}

// In the example above, 500 gives 2 and 300 gives nullopt. An amount that is not listed thus
// differs from one listed with 0 claims.
std::optional<int> claimsOf(u32 amount, const std::vector<std::string>& pieces) {
  if (pieces.size() != 2) return std::nullopt;
  for (const std::string& entry : TextTools::mySplit(pieces[1], '|')) {
    const auto numbers = TextTools::mySplit(entry, ',');
    if (numbers.size() >= 2 && config::toInt64(numbers[0]) == amount) return config::toInt(numbers[1]);
  }
  return std::nullopt;
}

}  // namespace

// The leading :: is needed, since the member of the same name would otherwise hide the free
// function.
std::vector<Reward> RewardTier::rewards() const {
  std::vector<Reward> all;
  for (const std::string& entry : written)
    for (const Reward& reward : ::rewards(entry)) all.push_back(reward);
  return all;
}

RechargeRewards::RechargeRewards(Kind kind) : kind(kind) {
  if (kind == Total) {
    const auto& load = GlobelValue::chargeRewardLoad;
    std::tie(startTime, endTime, totalGold) = std::tie(load.startTime, load.endTime, load.totalGold);
    for (const auto& row : load.tiers) {
      auto written = TextTools::mySplit(std::string(row.rewardText), ',');
      std::erase_if(written, [](const std::string& entry) { return entry.starts_with("6x0x"); });  // no item at all
      tiers.push_back({row.tierValue, written, row.state != 0});
    }
    return;
  }

  const auto& load = GlobelValue::chargeRewardLoadByOne;
  std::tie(startTime, endTime) = std::tie(load.startTime, load.endTime);
  const auto pieces = piecesOf(load.paymentText);
  // Set before the JSON is checked, so the count is known even if the reward text cannot be read.
  paymentPieces = pieces.size();
  const Json::Value byAmount = parseJson(load.rewardText);
  if (!byAmount.isObject()) return;
  for (const std::string& key : byAmount.getMemberNames()) {
    // The reference holds only until the next emplace_back, so each tier is filled completely
    // within its own turn.
    RewardTier& tier = tiers.emplace_back();
    tier.amount = config::toInt64(key);
    for (const Json::Value& entry : jsonList(byAmount, key)) tier.written.push_back(textIn(entry));
    tier.claims = claimsOf(tier.amount, pieces);
  }
}

}  // namespace recharge
