#include "activity/eight_matrix/matrix_rewards.h"

#include "platform/log.h"
#include "protocol/activity_schedule.h"
#include "state/activity_hooks.h"
#include "state/globel_value.h"

namespace activity {

[[maybe_unused]] static const bool kHooked = ActivityHooks::eightMatrixContent.fill(EightMatrixRewards::initData);

void EightMatrixRewards::initData() {
  const std::string& text = GlobelValue::s_activityEightMatrixInfo.content;
  logDebug("EightMatrixjson===%s", text.c_str());
  const Json::Value content = parseJson(text);
  great_rewards.clear();
  all_rewards.clear();

  const auto section = [&](const char* key) -> const Json::Value& {
    logDebug("key===%s", key);
    return jsonList(content, key);
  };
  const auto read = [](const Json::Value& triples) {
    const auto rewards = rewardTriples(triples);
    all_rewards.insert(all_rewards.end(), rewards.begin(), rewards.end());
    return rewards;
  };
  for (int cell = 0; const Json::Value& each : section("common")) {
    if (auto rewards = read(jsonList(each, "rewards")); !rewards.empty()) map_common_rewards[cell] = rewards;
    ++cell;
  }
  for (int slot = 0; const Json::Value& each : section("extraRewards")) {
    if (auto rewards = read(each); !rewards.empty()) map_extra_rewards[slot] = rewards;
    ++slot;
  }
  for (const Json::Value& each : section("greatRewards")) {
    for (const RewardData& reward : read(each)) great_rewards.push_back(reward);
  }
}

}  // namespace activity
