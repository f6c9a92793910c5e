#include "campaign/attack/battle_summary.h"

#include "battle/report/personal_report.h"
#include "campaign/attack/army.h"
#include "protocol/battle.h"
#include "ui/data_tools.h"
#include "ui/dialog/notice_layer.h"

namespace campaign {
namespace {

constexpr const char *kLineColour = "0x33cc00", *kPlainColour = "0xffffff", *kCardColour = "0xff6600";
constexpr const char *kFound = "notice.fighting.text2", *kGained = "notice.fighting.text11";
enum Doubled { kMerit = 3, kRewards = 15, kMaterials = 24 };  // by an activity

struct Loot {
  std::string name{}, colour = kPlainColour;
};

bool isDoubled(Doubled what) { return CCDataTools::getBuildRewardValue(what, 1) >= 2; }

Loot itemLoot(int id) {
  const XmlRecord item = CCDataTools::getItemInfo(id);
  return {item.text("name"), CCDataTools::getQualityColor(item.integer("qualityType"))};
}

Loot rewardLoot(int type, const char* suffix = "") {
  const XmlRecord reward = CCDataTools::getRewardInfo(type);
  return reward ? Loot{reward.text("name") + suffix, reward.text("color")} : Loot{};
}

Loot lootOf(const battle::ResourceInfo& drop) {
  switch (drop.type) {
    case 6: return itemLoot(drop.itemId);
    case 15:
    case 16: return rewardLoot(drop.type);
    case 24:
    case 42: return {CCDataTools::getMaterialInfo(drop.itemId).text("name")};
  }
  return {};
}

void show(i64 merit, const Loot& loot, const char* verb = kFound, bool bracketed = true) {
  std::string line = gameText("notice.fighting.text1") + std::to_string(merit), name;
  if (!loot.name.empty()) {
    line += "," + gameText(verb);
    name = bracketed ? "[" + loot.name + "]" : loot.name;
  }
  CCNoticeLayer::sharedNoticeLayer()->showBattleReward(
      line, "", name, kLineColour, name.empty() ? kPlainColour : loot.colour, kSummaryPlace.x, kSummaryPlace.y);
}

}  // namespace

void showVictory(const battle::PersonalBattleData& report) {
  // The list also holds the merit itself, which is no drop.
  for (const battle::ResourceInfo& reward : report.materials) {
    if (const Loot loot = lootOf(reward); !loot.name.empty()) return show(report.rewardAmount, loot);
  }
  show(report.rewardAmount, {});
}

void showVictory(const Protocol::Packet_S2C_BattleDropedInfo& outcome, int battleKind) {
  const bool material = outcome.rewardId == 0 && outcome.materialId != 0;
  const i64 merit = i64(outcome.merit) * (!material && isDoubled(kMerit) ? 2 : 1);
  if (outcome.rewardId != 0) {
    const bool twice = isDoubled(kRewards);
    show(merit, rewardLoot(outcome.rewardId, battleKind == kHardBattle ? (twice ? "*6" : "*3") : (twice ? "*2" : "")));
  } else if (material) {
    const Loot loot{CCDataTools::getMaterialInfo(outcome.materialId).text("name"), kLineColour};
    for (int times = isDoubled(kMaterials) ? 2 : 1; times > 0; --times) show(merit, loot, kGained);
  } else {
    show(merit, itemLoot(outcome.itemId));
  }
  if (const XmlRecord card = outcome.skillCardId ? CCDataTools::getSkillCardInfoById(outcome.skillCardId) : XmlRecord())
    show(merit, {card.text("name") + "*" + std::to_string(outcome.skillCardCount), kCardColour}, kGained, false);
}

}  // namespace campaign
