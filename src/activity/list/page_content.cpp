#include "activity/list/page_content.h"

#include "activity/looked_up.h"
#include "config/texts.h"
#include "platform/log.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace activity {
namespace {

using Json::Value;

void forMembers(const Value& object, const std::function<void(const std::string&, const Value&)>& visit) {
  if (!object.isObject()) return;
  for (auto it = object.begin(); it != object.end(); ++it) visit(it.name(), *it);
}

// From ["1x5000", "6x101x2"].
std::vector<Reward> writtenRewards(const Value& list) {
  std::vector<Reward> found;
  for (const Value& each : listIn(list)) {
    const auto parts = TextTools::mySplit(textIn(each), 'x');
    if (parts.size() < 2) continue;
    found.push_back(
        {config::toInt(parts[0]), config::toInt(parts[1]), parts.size() == 3 ? config::toInt(parts[2]) : 0});
  }
  return found;
}

std::vector<Reward> stageRewards(const Value& byType) {
  std::vector<Reward> found;
  forMembers(byType, [&](const std::string& name, const Value& values) {
    const int type = config::toInt(name);
    const Value& first = listIn(values)[0];
    const Value& numbers = first.isArray() ? first : listIn(values);
    found.push_back(type == kItemReward ? Reward{type, jsonInt(first, "id"), 1}
                                        : Reward{type, intIn(numbers[0]), intIn(numbers[1])});
  });
  return found;
}

void readGuildRewards(const Value& root) {
  auto& tiers = GlobelValue::g_cropsRewardInfo;
  tiers.clear();
  forMembers(root, [&](const std::string& level, const Value& rows) {
    if (!rows.isArray()) return;
    auto& tier = tiers[config::toInt(level)];
    for (const Value& row : rows) {
      auto& amounts = tier.emplace_back();
      forMembers(row, [&](const std::string& type, const Value& amount) { amounts[type] = intIn(amount); });
    }
  });
  GlobelValue::g_cropsRewardInfoQueue.clear();
  for (const auto& [level, rows] : tiers) GlobelValue::g_cropsRewardInfoQueue.push_back(level);
}

Protocol::haixianExchangInfo bundleOf(const Value& step) {
  Protocol::haixianExchangInfo bundle;
  bundle.count = jsonInt(step, "count");
  for (const auto& [type, id, count] : rewardTriples(jsonList(step, "require"))) {
    const RewardRow row = lookedUp(type, id);
    bundle.requirements.push_back(
        {row.picture, row.name, std::to_string(int(count)), std::to_string(int(id)), std::to_string(int(type))});
  }
  forMembers(jsonMember(step, "reward"), [&](const std::string& key, const Value& gifts) {
    logDebug("rewardsKey:%s", key.c_str());
    const int type = config::toInt(key);
    for (const Value& gift : listIn(gifts)) {
      const bool item = type == kItemReward;
      if (!item && !gift.isArray()) continue;
      const int idOrAmount = item ? jsonInt(gift, "id") : intIn(gift[0]);
      RewardRow row = lookedUp(type, idOrAmount);
      if (!item) {
        const int factor = intIn(gift[1]);
        row.count = std::to_string(factor == 1 && !row.thing ? i64{idOrAmount} * player::cityLevel() : factor);
      }
      if (row) bundle.rewards.push_back({row.picture, row.name, row.count});
    }
  });
  return bundle;
}

}  // namespace

void getActivityExchangeInfo(std::string_view text) {
  const Value root = parseJson(text);
  auto& bundles = GlobelValue::s_haixianExchangeInfo;
  bundles.assign(root.isObject() ? root.size() : 0, {});
  forMembers(root, [&](const std::string& key, const Value& step) {
    const int number = config::toInt(key);
    if (number >= 1 && number <= std::ssize(bundles)) bundles[number - 1] = bundleOf(step);
  });
}

PageContent PageContent::read(int type, std::string_view text) {
  PageContent page;
  if (type == kSeafoodExchange) {
    getActivityExchangeInfo(text);
    return page;
  }
  const Value root = parseJson(text);
  if (type == kGuildRewards) {
    readGuildRewards(root);
    return page;
  }
  forMembers(root, [&](const std::string& key, const Value& value) {
    page.thresholds.push_back(config::toInt(key));
    if (type == kClearedStages) {
      forMembers(value, [&](const std::string& stage, const Value& rewards) {
        page.rewardsByKey[key + "," + stage] = stageRewards(rewards);
      });
    } else if (type != kSmeltingTiers) {
      page.rewardsByKey[key] = writtenRewards(value);
    } else if (isJsonInteger(value)) {
      page.rewardsByKey[key] = {{.id = intIn(value)}};
    }
  });
  // Only a real server can confirm that it numbers the smelting tiers as its text has them.
  if (type != kSmeltingTiers) std::sort(page.thresholds.begin(), page.thresholds.end());
  return page;
}

const std::vector<Reward>& PageContent::rewardsAt(i64 threshold) const {
  static const std::vector<Reward> none;
  const auto found = rewardsByKey.find(std::to_string(threshold));
  return found == rewardsByKey.end() ? none : found->second;
}

}  // namespace activity
