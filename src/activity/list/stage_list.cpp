// Rewards for clearing stages of the campaigns.

#include "activity/list/reward_list.h"
#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "protocol/campaign.h"
#include "protocol/requests/campaign.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace activity {
namespace {

using namespace Protocol;

// A stage the server has not listed has state 0, which matches neither of these and so shows as
// Locked.
constexpr u32 kClaimable = 1, kClaimed = 2;
constexpr int kIconsPerLine = 4;

// From "campaign,stage".
std::pair<int, int> stageOf(std::string_view key) {
  // The first toInt is handed the whole key and has to stop at the comma: "3,12" gives {3, 12}. In
  // a key without a comma, npos + 1 wraps to 0, so the same number comes back twice.
  return {config::toInt(key), config::toInt(key.substr(key.find(',') + 1))};
}

u32 getPassStatus(u32 stageId) {
  const auto* entry = findBy(GlobelValue::s_npcRewardInfo.rewards, &NpcRewardState::npcId, stageId);
  return entry ? entry->state : 0;
}

// Tries the ordinary campaign's map first and the hard one's second. The record is null when
// neither has the map, so callers must test it.
XmlRecord stageRecord(int campaign, int stageId) {
  const int mapId = CampaignLookups::getCampainMapId(campaign);
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  store.initCampaignCfg(campaign, true);
  // A map can be present but hold no objects; that also has to lead on to the hard campaign.
  if (const auto map = store.campaignMaps.find(mapId); map != store.campaignMaps.end() && !map->second.objects.empty())
    return map->second.object(stageId);
  store.initHardCampaignCfg(campaign, true);
  const auto map = store.hardCampaignMaps.find(mapId);
  return map != store.hardCampaignMaps.end() ? map->second.object(stageId) : nullptr;
}

// Rewards that the look-up can't name are dropped, so the result may be shorter than the list
// passed in.
std::vector<RewardRow> stageRewardRows(const std::vector<Reward>& rewards) {
  std::vector<RewardRow> rows;
  for (const Reward& reward : rewards) {
    RewardRow row = lookedUp(reward.type, reward.id);
    // Only things take the written count. For other types the look-up has already made a count
    // from reward.id, which is then an amount.
    if (row.thing && reward.count > 0) row.count = std::to_string(reward.count);
    if (row) rows.push_back(std::move(row));
  }
  return rows;
}

}  // namespace

void activityContentScroll::loadStages() {
  ask(this, Packet_C2S_RequestNpcRewardInfo(), &activityContentScroll::waitPassMapsInfo);
}

void activityContentScroll::waitPassMapsInfo(float) {
  if (take<Packet_S2C_NpcRewardInfo>(this)) PassMapsView();
}

void activityContentScroll::PassMapsView() {
  for (const auto& [key, written] : content_.rewardsByKey) {
    const auto [campaign, stageId] = stageOf(key);
    const auto rewards = stageRewardRows(written);
    const int count = rewards.size();
    // Rounds up to whole lines of icons, with at least one: 4 rewards give 3 / 4 + 1 = 1 line, 5
    // give 4 / 4 + 1 = 2.
    Node* row = addRow(std::max(count - 1, 0) / kIconsPerLine + 1);

    std::string title = gameText("allactivity.passMaps.text1") + CampaignLookups::getCampaginTitle(campaign);
    if (const XmlRecord stage = stageRecord(campaign, stageId)) title += ":" + stage.text("name");
    textBlock(row, title, {80, kRow.height / 2 - 5}, 12, kWhite, {120, 0, Align::Left});

    const u32 state = getPassStatus(stageId);
    // The button carries the stage and its parent's tag the campaign. getPassMapReward needs both
    // to find the key again, as a stage number is not matched alone.
    addClaim(row,
             state == kClaimable ? Claim::Ready
             : state == kClaimed ? Claim::Taken
                                 : Claim::Locked,
             stageId)
        ->parent()
        ->setTag(campaign);

    for (int i = 0; i < count; ++i) {
      const Vec at = iconPlace(i % kIconsPerLine) + Vec{40, -kRow.height * (i / kIconsPerLine)};
      row->add(bareIcon(rewards[i], 50), at);
      label(row, rewards[i].name, at - Vec{0, 15}, 10, kGold);
      label(row, rewards[i].count, at - Vec{0, 30}, 10, kGold);
    }
  }
  fitToRows();
}

void activityContentScroll::getPassMapReward(float) {
  // take comes first, so the answer is used up even when no button is waiting for it.
  if (!take<Packet_S2C_GetNpcReward>(this) || !claimedButton) return;
  markClaimed();
  const std::pair<int, int> claimed{claimedButton->parent()->tag(), claimedButton->userData()};
  for (const auto& [key, written] : content_.rewardsByKey) {
    if (stageOf(key) != claimed) continue;
    for (const RewardRow& reward : stageRewardRows(written))
      toast(gameText("dialog.supperFirstRecharge.text9", reward.name, reward.count), kToastGreen);
  }
}

}  // namespace activity
