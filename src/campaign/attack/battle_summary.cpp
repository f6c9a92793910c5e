#include "campaign/attack/battle_summary.h"

#include "battle/report/personal_report.h"
#include "campaign/attack/army.h"
#include "config/lookups/store_lookups.h"

namespace campaign {
namespace {

loot::Loot lootOf(const battle::ResourceInfo& drop) {
  switch (drop.type) {
    case 6: return loot::ofItem(drop.itemId);
    case 15:
    case 16: return loot::ofReward(drop.type);
    case 24:
    case 42: return {StoreLookups::getMaterialInfo(drop.itemId).text("name")};
  }
  return {};
}

}  // namespace

void showVictory(const battle::PersonalBattleData& report) {
  // The list also holds the merit itself, which is no drop.
  for (const battle::ResourceInfo& reward : report.materials) {
    if (const loot::Loot found = lootOf(reward); !found.name.empty()) return loot::show(report.rewardAmount, found);
  }
  loot::show(report.rewardAmount, loot::Loot{});
}

void showVictory(const Protocol::Packet_S2C_BattleDropedInfo& outcome, int battleKind) {
  loot::show(outcome, {.rewardTimes = battleKind == kHardBattle ? 3 : 1});
}

}  // namespace campaign
