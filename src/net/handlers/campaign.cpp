// Campaigns and their stages.

#include "protocol/campaign.h"
#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/store_lookups.h"
#include "net/handlers/open_campaigns.h"
#include "net/handlers/rows.h"
#include "protocol/activity_centre.h"
#include "protocol/character.h"
#include "protocol/npc_teams.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr int kSeaCampaign = 2;
constexpr u32 kStageThatTheGuideAwaits = 67;
constexpr size_t kMostActivityStages = 64;

const GameCampaginMapInfo* mapOf(int campaignId) {
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  const bool hard = !store.isCampaignLoaded(campaignId) && store.isHardCampaignLoaded(campaignId);
  if (!hard) store.initCampaignCfg(campaignId, true);
  const auto& maps = hard ? store.hardCampaignMaps : store.campaignMaps;
  const auto found = maps.find(CampaignLookups::getCampainMapId(campaignId));
  return found != maps.end() ? &found->second : nullptr;
}

void updatePassed(const Packet_S2C_InstanceInfo& campaign) {
  const int id = static_cast<int>(campaign.instanceId);
  const GameCampaginMapInfo* map = mapOf(id);
  GlobelValue::isPassCampagin[id] = map && std::ssize(campaign.passedIds) >= map->getPassCounts();
}

}  // namespace

void orderOpenCampaigns(std::vector<u16>& ids) {
  if (ids.empty()) return;
  const auto late = std::find(ids.begin() + 1, ids.end(), 32);
  if (late == ids.end()) return;
  const auto behind =
      std::find_if(ids.rbegin(), std::make_reverse_iterator(late + 1), [](u16 id) { return id >= 29 && id <= 31; });
  std::rotate(late, late + 1, behind.base());
}

// When a hall of teams is entered, this comes first: those in the list are against the army looked at before.
ON(instance_npcinfo, Packet_S2C_InstanceNpcInfp) {
  if (m.npcId != GlobelValue::npcInfo.npcId) GlobelValue::teamInfoList.clear();
  GlobelValue::npcInfo = m;
}
KEEP(instance_npc_guide, instanceNpcGuide)
KEEP(instance_refresh_time, s_instanceRefreshTime)
KEEP(battle_droped_state, battleDropedState)
KEEP(npc_reward_info, s_npcRewardInfo)
KEEP(get_npc_reward, s_getNpcReward)
KEEP(first_pass_strategy, s_firstPassStrategy)

KEEP_THEN(lowest_power_strategy, s_lowestPowerStrategy) {
  std::stable_sort(m.guides.begin(), m.guides.end(), compare_RemotInstanceNpcGuide);
}

KEEP_THEN(instance_info, instanceinfo) {
  const bool atSea = StoreLookups::getCampaginCfg(static_cast<int>(m.instanceId)).integer("type") == kSeaCampaign;
  (atSea ? GlobelValue::charInfo.currentHardInstanceId : GlobelValue::charInfo.currentInstanceId) = m.instanceId;
  updatePassed(m);
}

KEEP_THEN(add_pass_npcid, passNpcId) {
  GlobelValue::passNPCId = m.npcId;
  GlobelValue::instanceId = m.instanceId;
  if (m.npcId == kStageThatTheGuideAwaits) GlobelValue::guideId5lesson1 = 1;

  auto& activity = GlobelValue::activity_cam_info;
  if (m.instanceId == GlobelValue::instanceinfo.instanceId) {
    GlobelValue::instanceinfo.passedIds.push_back(m.npcId);
    updatePassed(GlobelValue::instanceinfo);
  } else if (m.instanceId == activity.value && activity.ids.size() < kMostActivityStages) {
    activity.ids.push_back(m.npcId);
  }
}

ON_QUIET(add_new_instance, Packet_S2C_NewInstance) {
  auto& open = GlobelValue::charInfo.openInstanceIds;
  if (GlobelValue::charInfo.charId == 0 && open.empty())
    return;  // the character record is still to come, and will list them
  for (u32 id : m.instanceIds) open.push_back(static_cast<u16>(id));
  orderOpenCampaigns(open);
}

}  // namespace Handlers
