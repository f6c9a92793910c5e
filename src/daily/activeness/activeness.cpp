#include "daily/activeness/activeness.h"

#include "config/lookups/reward_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "daily/parts.h"
#include "protocol/requests/tasks.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/widgets/tooltip.h"

namespace daily {
namespace {

constexpr int kGroupByLevel = 70;

std::string groupText(int group) {
  const XmlRecords rewards = getVitalityRewards(group);
  if (group == kGroupByLevel) {
    const XmlRecord best = rewards.upTo("levelLimit", player::cityLevel()).last();
    const auto texts = RewardLookups::getRewardIconPathAndNameAndCount1(best.integer("costType"), best.integer("value"),
                                                                        best.integer("num"));
    return texts[1].empty() ? "" : texts[1] + "*" + texts[2];
  }
  const RewardRow row = rowOf(rewards.first(), Shorten::Never);
  return row ? row.text() : "";
}

std::vector<std::string> groupTexts(const std::string& groups) {
  std::vector<std::string> texts;
  for (const std::string& group : TextTools::mySplit(groups, ',')) texts.push_back(groupText(config::toInt(group)));
  std::erase(texts, "");
  return texts;
}

}  // namespace

Protocol::Packet_S2C_VitalityInfo& activeness() { return GlobelValue::vitalityInfo; }

int doneCount(XmlRecord task) {
  const auto found = GlobelValue::vitalityOnDo.find(task.ident());
  return found == GlobelValue::vitalityOnDo.end() ? 0 : found->second->doneCount;
}

bool boxTaken(int box) { return hasBit(activeness().scoreRewardBits, box - 1); }

bool boxReached(int box) {
  const XmlRecord record = StoreLookups::getVitalityScoreReward(box);
  return record && activeness().vitality >= record.integer64("credit");
}

void takeBox(int box) {
  Protocol::Packet_C2S_TakeVitalityReward::of(StoreLookups::getVitalityScoreReward(box).integer("credit")).send();
  activeness().scoreRewardBits |= 1u << (box - 1);
}

void checkIn() {
  Protocol::Packet_C2S_Checkin().send();
  activeness().canCheckIn = 0;
  ++activeness().checkInDays;
}

XmlRecords getVitalityRewards(int group) {
  return config::table(XML_NAME::Liveness).section("RewardList", "LivenessReward").byIdent(group).children("Reward");
}

RewardRow rowOf(XmlRecord record, Shorten shorten) {
  const Reward reward = rewardOf(record);
  return rewardRow(reward, reward.item ? Show::Plain : Show::FlagOne, shorten);
}

void ShowReward(const std::string& groups) {
  for (const std::string& text : groupTexts(groups)) toast(gameText("dialog.active.text15") + text, kToastGreen);
}

void DisplayReward(const std::string& groups) {
  const std::vector<std::string> lines = groupTexts(groups);
  if (!lines.empty()) CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription(lines, kScreenCentre);
}

void hideReward() { CCDescriptionLayer::Hide(); }

}  // namespace daily
