// A higher level never allows less, and never costs more. Tables of limits end somewhere: what stands beyond their end
// counts, too.
#include "campaign/ancient_city/run.h"
#include "campaign/tower/tower.h"
#include "citywar/defence/battle_rules.h"
#include "citywar/plots/plot_rules.h"
#include "citywar/war_map/war_prices.h"
#include "config/fixed_rules.h"
#include "config/lookups/tower_lookups.h"
#include "config/lookups/vip_lookups.h"
#include "config/lookups/world_lookups.h"
#include "crossserver/instance/instance_team.h"
#include "generals/tavern/rules.h"
#include "guild/technology/donation.h"
#include "horses/yield.h"
#include "items/smithy/bench.h"
#include "minigames/hunting/hunts.h"
#include "protocol/character.h"
#include "pvp/arena/arena.h"
#include "state/data_utils.h"
#include "state/reclaiming.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "ui/generals/training_panels.h"
#include "world/dialogs/area_rules.h"

namespace {

struct Rule {
  const char* name;
  i64 (*worth)(int level);  // what it allows or, with a minus, what it costs
};

void expectNeverLess(std::initializer_list<Rule> rules, int last, void (*reach)(int level)) {
  for (const Rule& rule : rules) {
    i64 before = std::numeric_limits<i64>::min();
    for (int level = 0; level <= last; ++level) {
      reach(level);
      const i64 now = rule.worth(level);
      EXPECT_GE(now, before) << rule.name << " at level " << level;
      before = now;
    }
  }
}

template <int kKind>
i64 reclaimed(int vip) {
  return reclaiming::usesOf(kKind, {vip, 1}).second;
}

TEST(Levels, AHigherVipLevelNeverBringsLess) {
  constexpr int kTopVip = 15;
  Robot r;
  expectNeverLess(
      {
          {"arena", [](int vip) -> i64 { return pvp::arena::purchasesAllowed(vip); }},
          {"explorations", [](int vip) -> i64 { return campaign::ancient::freeRuns(vip); }},
          {"bought explorations", [](int) { return campaign::ancient::purchasesLeft(); }},
          {"horse trainings", [](int vip) -> i64 { return FixedRules::getTrainNumByVIPLevel(vip); }},
          {"caravans", [](int) -> i64 { return FixedRules::getBusinessDiapatchMaxNum(); }},
          {"building queues", [](int vip) -> i64 { return CCDataUitls::getVipBuildTeamNum(vip); }},
          {"military orders", [](int vip) -> i64 { return VipLookups::getVipFunc(vip); }},
          {"rebuilds", [](int vip) -> i64 { return items::bench::freeRebuilds(vip); }},
          {"training", [](int vip) -> i64 { return TrainingPanel::getTrainLevel(vip, 1); }},
          {"gold for the guild", [](int) { return guild::dailyGoldCap(); }},
          {"instance", [](int vip) -> i64 { return crossserver::instance::vipFactor(vip); }},
          {"plots", [](int) -> i64 { return citywar::plots::getPlotExtraUseLimit(); }},
          {"kinds of plots", [](int) -> i64 { return WorldLookups::getWorldMapPlots().count(); }},
          {"war orders", [](int) { return citywar::orderPurchasesLeft(); }},
          {"searches", [](int) -> i64 { return citywar::paidSearches(); }},
          {"missed levies", reclaimed<reclaiming::kLevy>},
          {"missed explorations", reclaimed<reclaiming::kAncientCity>},
          {"missed elite fights", reclaimed<reclaiming::kElite>},
          {"tower", [](int) { return -campaign::rushPrice(1); }},
          {"hunt", [](int vip) { return -minigames::huntListPrice(minigames::kFast, 1, vip); }},
          {"field patrol", [](int vip) -> i64 { return -world::fieldPatrolGold(vip); }},
          {"city defence", [](int vip) { return -citywar::defence::oneKeyPrice(vip, 1); }},
      },
      kTopVip, [](int vip) { GlobelValue::charInfo.vipLevel = vip; });
}

TEST(Levels, AHigherCityOrPrestigeNeverBringsLess) {
  constexpr int kBeyondAnyCity = 400;
  Robot r;
  expectNeverLess(
      {
          {"silver", [](int level) { return CCDataUitls::getMaxCoin(level); }},
          {"food", [](int level) { return CCDataUitls::getMaxFood(level); }},
          {"soldiers", [](int level) { return CCDataUitls::getMaxArmyCount(level); }},
          {"flags", [](int) -> i64 { return FixedRules::maxFlagNum(); }},
          {"looks", [](int level) -> i64 { return generals::freeLooksADay(level); }},
          {"invitations", [](int level) -> i64 { return generals::freeInvitesADay(level); }},
          {"training", [](int level) -> i64 { return TrainingPanel::getTrainLevel(0, level); }},
          {"rebuilt values", [](int level) -> i64 { return items::bench::reachableValue(level); }},
          {"prison", [](int level) -> i64 { return TowerLookups::getKnightTowerBossNum(level); }},
          {"horses", [](int level) { return horses::yieldOf({}, level).total(); }},
          {"jars",
           [](int level) -> i64 {
             return reclaiming::usesOf(reclaiming::kJars, {0, level}).second;
           }},
          {"hunt", [](int level) { return -minigames::huntListPrice(minigames::kFast, level, 0); }},
          {"city defence", [](int level) { return -citywar::defence::oneKeyPrice(0, level); }},
      },
      kBeyondAnyCity, [](int level) { setBuildingLevel(player::kMainBuilding, level); });
  expectNeverLess(
      {
          {"generals", [](int thousands) -> i64 { return CCDataUitls::getRecruitNums(1000 * thousands); }},
          {"vassals", [](int thousands) -> i64 { return CCDataUitls::getVassalNums(1000 * thousands); }},
          {"fields", [](int thousands) -> i64 { return CCDataUitls::getFieldNums(1000 * thousands); }},
          {"mines", [](int thousands) -> i64 { return CCDataUitls::getOreNums(1000 * thousands); }},
      },
      1200, [](int) {});
}

}  // namespace
