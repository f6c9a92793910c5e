// The player's own city: buildings, technologies, market and draft.

#include "protocol/city.h"
#include "config/fight_power.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/power_bonuses.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/character.h"
#include "protocol/city_defense.h"
#include "protocol/ranking.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/cross_server.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/data_utils.h"
#include "state/draft.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/window_statics.h"

namespace Handlers {

namespace {

constexpr std::pair<u32, u32> kLevelTakenFrom[] = {
    {1, player::kMainBuilding}, {2, player::kMainBuilding}, {4, player::kWorkshop}};

CityBuilding* building(u32 id) { return id < GlobelValue::buildings.size() ? GlobelValue::buildings[id] : nullptr; }

void indexBuildings() {
  for (CityBuilding& each : GlobelValue::citysInfo.buildings) {
    logDebug("get buildingId=%d", each.buildingId);
    if (each.buildingId < GlobelValue::buildings.size()) GlobelValue::buildings[each.buildingId] = &each;
  }
  CityBuilding* shared = GlobelValue::citysInfo.sharedLevels.data();
  for (auto [id, source] : kLevelTakenFrom) {
    *shared = {.level = static_cast<u16>(player::buildingLevel(source))};
    GlobelValue::buildings[id] = shared++;
  }
}

void addTechnology(TechnologyInfo tech) {
  if (!findOwned(GlobelValue::techMap, tech.techId)) GlobelValue::techIdList.push_back(tech.techId);
  replaceOwned(GlobelValue::techMap, tech.techId, tech);
}

// The server's list leaves this one out.
void addSpecialTechnology() {
  constexpr u16 kSpecialTech = 40, kSpecialTechFromLevel = 130;
  if (player::cityLevel() < kSpecialTechFromLevel) return;
  addTechnology({kSpecialTech, static_cast<u16>(GlobelValue::charInfo.specialTechLevel)});
}

}  // namespace

EMPTY(2153, city_info)
EMPTY(2158, city_skin_reset)
EMPTY(2351, update_cur_food_price)

KEEP(city_skin_add, s_citySkinAdd)
KEEP(city_skin_info, s_citySkinInfo)
KEEP(load_market_info, loadMarketInfo)
KEEP(buy_food, buyFood)
KEEP(sale_food, saleFood)
KEEP(buy_illegalmark_food, buyIllegalMarketFood)
KEEP(main_City_Lock, s_mainCityLock)
KEEP(city_get_skin_gift, s_cityGetSkinGift)

ON(city_infos, Packet_S2C_CitysInfo) {
  auto& known = GlobelValue::citysInfo.buildings;
  GlobelValue::citysInfo.value = m.value;
  known.insert(known.end(), m.buildings.begin(), m.buildings.end());
  indexBuildings();
}

ON_QUIET(city_build_time, Packet_S2C_CityBuildTime) {
  m.queueCount = static_cast<u8>(std::min<size_t>(m.queueCount, m.queues.size()));
  std::fill(m.queues.begin() + m.queueCount, m.queues.end(), Countdown{});
  GlobelValue::buildTime = m;
}

ON_QUIET(city_lvlup, Packet_S2C_CityLvlUp) {
  if (m.result != 0) return;
  if (CityBuilding* raised = building(m.buildingId)) raised->level = m.level;
  for (auto [id, source] : kLevelTakenFrom) {
    if (CityBuilding* follower = building(id); follower && source == m.buildingId) follower->level = m.level;
  }
  GlobelValue::build_id = m.buildingId;
  if (m.buildingId == player::kMainBuilding) {
    addSpecialTechnology();
    GlobelValue::rankPowerAtriInfo.power = FightPower::resetFormationPower();
  }
  raiseFlag(cmd);
}

ON(buy_build_list_res, Packet_S2C_BuyBuildListNumsRes) {
  if (m.result == 0)
    GlobelValue::buildTime.queueCount =
        static_cast<u8>(std::min<size_t>(m.queueCount, GlobelValue::buildTime.queues.size()));
  GlobelValue::buyBuildTeamRes = m.result;
}

LAYOUT(Packet_S2C_TechnologyLoad)
HANDLER(Packet_S2C_TechnologyLoad::kId, technology_load) {
  logDebug("length=%d", static_cast<int>(buf.bufLen));
  const auto m = read<Packet_S2C_TechnologyLoad>(buf);
  GlobelValue::techIdList.clear();
  clearOwned(GlobelValue::techMap);
  for (const TechnologyInfo& tech : m.techs) addTechnology(tech);
  addSpecialTechnology();
  GlobelValue::isloadTech = true;
  raiseFlag(cmd);
}

KEEP_THEN(technology_intersify, techLvlUp) {
  const double before = PowerBonuses::resetForceTechRate();
  if (TechnologyInfo* tech = findOwned(GlobelValue::techMap, m.techId)) tech->level = m.level;
  if (const double rise = PowerBonuses::resetForceTechRate() - before; rise != 0) {
    GlobelValue::rankPowerAtriInfo.techRate += rise;
    FightPower::refreshPower();
  }
  setCooldown(Slot::Technology, m.cooldown);
  StateLookups::ResetFormations();  // their levels are technologies
}

ON_QUIET(technology_appear, Packet_S2C_TechnologyAppear) {
  for (u16 id : m.techIds) {
    if (findOwned(GlobelValue::techMap, id)) continue;
    addTechnology({id, static_cast<u16>(StoreLookups::getGameTech(id).integer("initLevel"))});
  }
}

ON(draft_res, Packet_S2C_DraftRes) {
  GlobelValue::curfoodNum = static_cast<i32>(std::min<u64>(m.food, INT32_MAX));
  GlobelValue::maxDraftNum = draft::most(m.soldiers, GlobelValue::curfoodNum);
  if (GlobelValue::s_cityDefenseBattleStatus.status == 0 && CityBattleMenuStatics::isCanZB) {
    Packet_C2S_CityDefenseBattleDraftNotice().send();
  }
  if (GlobelValue::s_isInCSBattle && GlobelValue::s_isCSDraft) Packet_C2S_CrossServerBattleDraftNOTICE().send();
}

ON(draft_info, Packet_S2C_DraftInfo) { GlobelValue::freeDraftTimes = static_cast<i8>(m.freeDraftTimes); }

ON(draft_free_soldier, Packet_S2C_DraftFreeSoldierRes) {
  GlobelValue::maxDraftNum = draft::room(m.soldiers);
  setCooldown(Slot::FreeDraft, m.cooldown);
  if (m.freeDraftTimes < GlobelValue::freeDraftTimes) GlobelValue::s_isShowFreeSoldierTip = true;
  GlobelValue::freeDraftTimes = static_cast<i8>(m.freeDraftTimes);
}

}  // namespace Handlers
