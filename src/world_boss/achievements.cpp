#include "world_boss/achievements.h"

#include "config/lookups/contest_lookups.h"
#include "config/lookups/state_lookups.h"
#include "protocol/world_boss.h"
#include "state/globel_value.h"

namespace world_boss {

namespace {

constexpr double kStrengthPerLevel = 2'000'000, kLargestShown = 1e18;

double bossLevel() { return GlobelValue::s_crossServerWorldBossInfo.level; }
i64 whole(double amount) { return i64(std::clamp(amount, -kLargestShown, kLargestShown)); }
i64 rewardFor(int basic) { return whole((bossLevel() - 100) * 1.05 * basic); }

}  // namespace

std::vector<Achievement> Achievement::all() {
  std::vector<Achievement> achievements;
  for (XmlRecord each : ContestLookups::getWorldBossAchieveRewadByIdent(-1).children("AchieveReward")) {
    achievements.push_back({each});
  }
  return achievements;
}

i64 Achievement::threshold() const {
  return whole(kStrengthPerLevel * bossLevel() * record.integer("achieveValue") / 100.0);
}
i64 Achievement::coins() const { return rewardFor(record.integer("coinBasic")); }
i64 Achievement::souls() const { return rewardFor(record.integer("generalSoulBasic")); }
bool Achievement::claimed() const { return StateLookups::judgeIsGetAchieveRewardByIdent(record.ident()); }

i64 damageTotal() { return GlobelValue::s_crossServerWorldBossPlayerInfo.damageTotal; }

}  // namespace world_boss
