/*
 * Finds what the player's own team gained in a group battle, turns it into a line of text plus
 * item ids, and draws it. A team counts as the player's when the first comma-separated part of its
 * name equals the player's name. Each search stops at the first match and gives nothing if there
 * is none. Item ids are looked up only when the reward is drawn.
 */
#include "battle/group/group_rewards.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"

namespace battle {
namespace {

constexpr float kTextSize = 20;

std::string rewardName(int kind) { return TypeLookups::getRewardInfo(kind).text("name"); }

bool isOwn(const TeamInfo& team, bool attacking) {
  logDebug(attacking ? "(Attack) reward name:%s" : "(Defense) reward name:%s", team.name.c_str());
  return playerOf(team) == player::name();
}

OwnReward described(const BattleReward& reward, int team) {
  OwnReward own{gameText("battle.group.text12"), {}};
  for (const auto& item : reward.items) {
    logDebug("Person Index %d , Get RewardId %d , Get RewardNum %d", team, item.kind, item.amount);
    own.line += strf(" %s*%u ", rewardName(item.kind).c_str(), item.amount);
  }
  logDebug("Person Index %d, Get towerOrder %d , Get EqId %d", team, reward.order, reward.equipId);
  if (reward.order > 0) own.line += strf(" %s*%d ", gameText("battle.group.text14").c_str(), reward.order);
  // Equipment is kept as an id and gets its own row later; zero means there is none.
  if (reward.equipId) own.itemIds.push_back(reward.equipId);
  return own;
}

OwnReward described(const BattleReward_6& reward) {
  OwnReward own{gameText("battle.group.text12") + " ", {}};
  for (const ResourceInfo& entry : reward.items) {
    // An entry with an item id is named later by showOwnReward; the others join the line by type
    // and amount.
    if (entry.itemId) {
      own.itemIds.push_back(entry.itemId);
    } else {
      own.line += strf("%s*%u ", rewardName(entry.type).c_str(), entry.amount);
    }
  }
  return own;
}

}  // namespace

// A team called "Ann,x" yields "Ann"; a name that splits into nothing yields an empty string.
std::string playerOf(const TeamInfo& team) {
  const std::vector<std::string> items = TextTools::mySplit(team.name, ',');
  return items.empty() ? "" : items.front();
}

std::optional<OwnReward> ownReward(const GroupBattleData& report) {
  const size_t attackers = report.attackTeams.size(), teams = attackers + report.defenseTeams.size();
  for (const BattleReward_6& reward : report.rewards6) {
    // These entries name their team by its index among the attackers, and they take precedence
    // over the plain list below.
    if (reward.team < attackers && isOwn(report.attackTeams[reward.team], true)) return described(reward);
  }
  // Here the position names the team, attackers first: with 3 attackers, entry 4 belongs to
  // defender 1. The smaller of the two sizes keeps both lookups in range.
  for (size_t j = 0; j < std::min(report.rewards.size(), teams); ++j) {
    const TeamInfo& team = j < attackers ? report.attackTeams[j] : report.defenseTeams[j - attackers];
    if (isOwn(team, j < attackers)) return described(report.rewards[j], j);
  }
  return std::nullopt;
}

std::optional<OwnReward> ownReward(const GroupBattleDataNew& report) {
  for (const BattleReward& reward : report.rewards) {
    // In this form the tag is a key into the map of attacking teams, not a position.
    const auto team = report.attackTeams.find(reward.tag);
    if (team != report.attackTeams.end() && isOwn(team->second, true)) return described(reward, reward.tag);
  }
  return std::nullopt;
}

void showOwnReward(Node* parent, const OwnReward& reward, float y, float step) {
  label(parent, reward.line, {400, y}, kTextSize, kPaleYellow);
  for (int id : reward.itemIds) {
    const XmlRecord item = StoreLookups::getItemInfo(id);
    // An unknown item is skipped before y is lowered, so it leaves no gap. From y = 185 with step
    // 20, known items stand at 165 and 145.
    if (!item) continue;
    const Run name{"[" + item.text("name") + "]", qualityColour(item.integer("qualityType"))};
    labelRow(parent, {{"battle.group.text13", kPaleYellow}, name}, {400, y -= step}, kTextSize, Round::Sum);
  }
}

}  // namespace battle

using namespace battle;

void CCComfirmDialog::showGroupBattleReward() {
  // Reads the global report without taking it. Once a replay has taken that report, the pointer is
  // null and the dialog gains nothing.
  const auto reward = GlobelValue::groupBattleData ? ownReward(*GlobelValue::groupBattleData) : std::nullopt;
  logDebug("isFind=%d", reward.has_value());
  if (!reward) return;
  const Run army{XmlRecord(GlobelValue::army).text("name"), {51, 204, 0}};
  labelRow(this, {{"dialog.af.text10", kPaleYellow}, {"[", kPaleYellow}, army, {"]", kPaleYellow}}, {400, 285},
           kTextSize);
  showOwnReward(this, *reward, 260, 25);
}
