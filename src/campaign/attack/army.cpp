#include "campaign/attack/army.h"

#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/store_lookups.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace campaign {
namespace {

const GameCampaginMapInfo* mapOf(int campaignId) {
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  const bool hard = StoreLookups::getCampaginCfg(campaignId).integer("type") == kHardBattle;
  hard ? store.initHardCampaignCfg(campaignId, true) : store.initCampaignCfg(campaignId, true);
  const auto& maps = hard ? store.hardCampaignMaps : store.campaignMaps;
  const auto found = maps.find(CampaignLookups::getCampainMapId(campaignId));
  return found != maps.end() ? &found->second : nullptr;
}

}  // namespace

bool isGroupArmy(XmlRecord army) { return among(army.integer("type"), {4, 6}); }

int instanceOrCurrent(int instanceId) { return instanceId != 0 ? instanceId : player::lastStage(); }

XmlRecord chooseArmy(const Open& open) {
  const int armyId = jsonInt(open.p, "armyId");
  if (armyId == 0) return {};
  const GameCampaginMapInfo* map = mapOf(instanceOrCurrent(jsonInt(open.p, "instanceId")));
  const XmlRecord army = map ? map->object(armyId) : XmlRecord();
  GlobelValue::army = army.get();
  return army ? map->troop(army.integer("troops")) : XmlRecord();
}

}  // namespace campaign
