#include "management/simple_mode/run_gains.h"

#include "management/assistant/option_chooser.h"
#include "management/background/chore_steps.h"
#include "management/levy/income.h"
#include "protocol/area.h"
#include "protocol/bag.h"
#include "protocol/battle.h"
#include "protocol/country.h"
#include "protocol/hunting.h"
#include "protocol/levy.h"
#include "protocol/patrol.h"
#include "protocol/play_jar.h"
#include "protocol/smelting.h"
#include "protocol/trials_tower.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"

namespace management::gains {
namespace {

using G = GlobelValue;

std::string counted(const Text& name, i64 amount) { return name.str() + "*" + std::to_string(amount); }

void addCost(Texts& texts, int costType, i64 amount) {
  if (XmlRecord cost = CCDataTools::getRewardInfo(costType)) texts.push_back(counted(cost.text("name"), amount));
}

void addReward(Texts& texts, int type, int value, bool scaled) {
  const Texts shown = CCDataTools::getRewardIconPathAndNameAndCount(type, value, true);
  if (shown.size() < 4 || shown[1].empty()) return;
  const bool resource = shown[3] == "0";
  texts.push_back(scaled && resource ? counted(shown[1], i64{value} * player::cityLevel()) : shown[1] + "*" + shown[2]);
}

int officeSalary() {
  const int top = CCDataTools::getOfficerMaxSalary(G::loadmainInfo.officer);
  if (G::politicsSelfFeat >= top) return CCDataTools::getMaxSalary1(top);
  for (int grade = 2; grade <= 13; ++grade) {
    if (CCDataTools::getOfficerSalary(grade) > G::politicsSelfFeat) return CCDataTools::getMaxSalary(grade - 1);
  }
  return 0;
}

}  // namespace

Texts silver(i64 amount) { return {counted("gamesimple.run.silver", amount)}; }

Texts ofSale(ItemTools::Price price) {
  if (price.currency == cost_type::kSilver) return silver(price.amount);
  Texts texts;
  addCost(texts, price.currency, price.amount);
  return texts;
}

Texts ofLevy() {
  Texts texts = silver(i64(expectedLevyIncome()));
  if (G::isHaveGoldenCoins) texts.push_back(counted("gamesimple.run.gold", 10));
  return texts;
}

Texts ofLevyEvent() {
  Texts texts;
  for (const auto& gain : G::collectionRewards) {
    if (gain.kind)
      addCost(texts, gain.kind, shownCount({.type = gain.kind, .count = gain.value}, Show::Levy, player::cityLevel()));
  }
  return texts;
}

Texts ofHarvest() { return {counted("build.panel.text8", G::harvest.amount)}; }

Texts ofSalary() {
  const XmlRecord rank = CCDataTools::getPrestigeInfo(player::prestige());
  if (!rank) return {};
  Texts texts = silver(rank.integer("salary"));
  if (rank.integer("jade") > 0) texts.push_back(counted("gz.text02", rank.integer("jade")));
  return texts;
}

Texts ofOfficeSalary() { return {counted("gamesimple.run.gold", officeSalary())}; }

Texts ofHunt() {
  const auto& bag = G::huntingFinished;
  return {counted("dialog.hunting.text19", bag.money), counted("dialog.hunting.text20", bag.zgValue),
          counted("dialog.hunting.text21", bag.jlValue)};
}

Texts ofJar() {
  Texts texts;
  if (!G::myJarRecords.empty()) addCost(texts, G::myJarRecords.back().costType, G::myJarRecords.back().value);
  return texts;
}

Texts ofDevelopment() {
  const auto& result = G::investRes;
  Texts texts{counted("dialog.gift.text10", result.prestige), counted("dialog.gift.text11", result.soul)};
  for (size_t i = 0; i < result.rewards.size(); ++i) {
    if (result.rewards[i] > 0)
      texts.push_back(counted(numberedText("gamesimple.run.getReawrd", i + 1), result.rewards[i]));
  }
  return texts;
}

Texts ofPatrol() {
  Texts texts;
  for (const auto& gain : G::patrolReward.rewards) addReward(texts, gain.rewardType, gain.rewardValue, true);
  return texts;
}

Texts ofWorkshop() { return {counted("gamesimple.run.zuofang.pro", G::item_counts)}; }

Texts ofDraw() {
  if (G::appointItemsInfo.items.empty()) return {};
  const Reward drawn = steps::drawnReward(G::appointItemsInfo.items.front());
  const Texts shown = CCDataTools::getRewardIconPathAndNameAndCount(drawn.type, int(drawn.id));
  return shown.size() < 2 || shown[1].empty() ? Texts() : Texts{counted(shown[1], drawn.count)};
}

Texts ofTower() {
  Texts texts;
  for (const auto& [type, value] : G::autoRushTowerExchange.rewards)
    addReward(texts, type, type == cost_type::kMerit ? CCDataTools::getBuildRewardValue(type, value) : value, false);
  return texts;
}

Texts ofBattles() {
  constexpr u32 kWon = 3;
  Texts texts;
  for (const auto& fight : std::exchange(G::battleDropedInfo, {})) {
    const XmlRecord card = fight.result == kWon ? CCDataTools::getSkillCardInfoById(fight.skillCardId) : XmlRecord();
    if (card) texts.push_back(counted(card.text("name"), fight.skillCardCount));
  }
  return texts;
}

Texts ofSmelting() {
  Texts texts;
  const auto &before = G::s_loadSmeltInfo.amounts, &after = G::s_doSmelt.amounts;
  for (size_t k = 0; k < std::min<size_t>(after.size(), 2); ++k) {
    const u32 had = k < before.size() ? before[k] : 0;
    if (after[k] > had) texts.push_back(counted(numberedText("gamesimple.run.yelian.item", k + 1), after[k] - had));
  }
  return texts;
}

}  // namespace management::gains
