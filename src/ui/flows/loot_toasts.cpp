#include "ui/flows/loot_toasts.h"

#include "protocol/battle.h"
#include "ui/data_tools.h"
#include "ui/dialog/notice_layer.h"

namespace loot {
namespace {

constexpr const char *kCardColour = "0xff6600", *kFound = "notice.fighting.text2", *kGained = "notice.fighting.text11";
enum Doubled { kMerit = 3, kRewards = 15, kMaterials = 24 };  // by an activity

int factorOf(Doubled what) { return CCDataTools::getBuildRewardValue(what, 1) >= 2 ? 2 : 1; }

void showLine(i64 merit, const Loot& found, const char* verb, bool bracketed = true) {
  std::string line = gameText("notice.fighting.text1") + std::to_string(merit), name;
  if (!found.name.empty()) {
    line += "," + gameText(verb);
    name = bracketed ? "[" + found.name + "]" : found.name;
  }
  CCNoticeLayer::sharedNoticeLayer()->showBattleReward(line, "", name, kLineColour,
                                                       name.empty() ? Loot().colour : found.colour, kPlace.x, kPlace.y);
}

}  // namespace

Loot ofItem(int id) {
  const XmlRecord item = CCDataTools::getItemInfo(id);
  return {item.text("name"), CCDataTools::getQualityColor(item.integer("qualityType"))};
}

Loot ofReward(int type, const std::string& suffix) {
  const XmlRecord reward = CCDataTools::getRewardInfo(type);
  return reward ? Loot{reward.text("name") + suffix, reward.text("color")} : Loot{};
}

void show(i64 merit, const Loot& found) { showLine(merit, found, kFound); }

void show(const Protocol::Packet_S2C_BattleDropedInfo& outcome, Style style) {
  const bool material = outcome.rewardId == 0 && outcome.materialId != 0;
  const i64 merit = i64(outcome.merit) * (material ? 1 : factorOf(kMerit));
  if (outcome.rewardId != 0) {
    const int times = style.rewardTimes * factorOf(kRewards);
    show(merit, ofReward(outcome.rewardId, times > 1 ? "*" + std::to_string(times) : ""));
  } else if (material) {
    const Loot found{CCDataTools::getMaterialInfo(outcome.materialId).text("name"), kLineColour};
    for (int times = factorOf(kMaterials); times > 0; --times) showLine(merit, found, kGained);
  } else {
    show(merit, ofItem(outcome.itemId));
  }
  const XmlRecord card = outcome.skillCardId ? CCDataTools::getSkillCardInfoById(outcome.skillCardId) : XmlRecord();
  if (!card) return;
  showLine(merit, {card.text("name") + "*" + std::to_string(outcome.skillCardCount), kCardColour}, kGained,
           style.cardInBrackets);
}

}  // namespace loot
