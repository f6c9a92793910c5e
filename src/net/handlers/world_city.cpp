#include "protocol/world_city.h"

#include "config/lookups/store_lookups.h"
#include "net/handlers/rows.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/general.h"
#include "protocol/world_city_battle.h"
#include "state/containers.h"
#include "state/find_marks.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/own_player.h"

namespace Handlers {

namespace {

constexpr u32 kScourgeInfo = Protocol::Packet_S2C_WorldCityScourgeInfo::kId;
constexpr size_t kMostBases = 5;
constexpr size_t kMostArmies = 5;
constexpr int kCommonPoint = 0;  // the type of resource point that many bases share
constexpr u32 kPlotOnBase = 1;

// Whether a notice is about the city of a stored answer.
bool concerns(const auto& notice, const auto& city) {
  return notice.zoneId == city.zoneId && notice.cityId == city.cityId;
}

WorldCityArmyInfo* findArmy(u32 armyId) {
  return findBy(GlobelValue::s_worldCityArmyInfo.armies, &WorldCityArmyInfo::armyId, armyId);
}

WorldCityReserveArmyInfo* findReserve(u32 reserveId) {
  return findBy(GlobelValue::s_worldCityReserveArmyInfo.reserves, &WorldCityReserveArmyInfo::reserveId, reserveId);
}

WorldCityBaseInfo* findBase(u32 cityId) {
  return findBy(GlobelValue::s_worldCityBaseInfo.bases, &WorldCityBaseInfo::cityId, cityId);
}

WorldCityResInfo* findPoint(u32 resId) {
  return findIf(GlobelValue::s_worldCityEnter.resources, [&](const auto& point) { return point.resId == resId; });
}

void addSupplies(auto* army, u8 buyType, u32 amount) {
  if (!army) return;
  u32* const stocks[] = {&army->battleNum, &army->stock1, &army->stock2};
  if (buyType < std::size(stocks)) *stocks[buyType] += amount;
}

u32 commonPoint() {
  return config::loadedTable(XML_NAME::WorldFightResource).children("Object").find("type", kCommonPoint).ident();
}

void occupyPoint(const Packet_S2C_WorldCityOccupyBaseNotify& m) {
  const XmlRecord from = StoreLookups::getWorldMapCityResItem(m.oldResId);
  if (!from) return;
  auto& city = GlobelValue::s_worldCityEnter;
  eraseEntry(city.resources, findPoint(m.newResId));
  if (isMe(m.occupantName, m.occupantServer)) {
    city.ownResId = m.newResId;
  } else if (m.newResId == city.ownResId) {  // driven out, back to the common point
    city.ownResId = commonPoint();
  }
  if (from.integer("type") == kCommonPoint) {
    const Stamp arrival{clocks::arrival()};
    city.resources.push_back(
        {u16(m.newResId), m.guardSeconds, m.protectSeconds, arrival, arrival, m.occupantName, m.occupantServer});
  } else if (auto* point = findPoint(m.oldResId)) {
    point->resId = u16(m.newResId);
    point->guardSeconds = m.guardSeconds;
    point->protectSeconds = m.protectSeconds;
    point->guardReceivedAt.setNow();
    point->receivedAt.setNow();
  }
}

// Plots and disasters end with the base they were about.
void dropBase(const WorldCityBaseInfo* base) {
  auto& plots = GlobelValue::s_worldCityPlotlist.plots;
  eraseEntry(plots,
             findIf(plots, [&](const auto& plot) { return plot.kind == kPlotOnBase && plot.target == base->cityId; }));
  auto& scourges = GlobelValue::s_worldCityScourgeInfo.scourges;
  eraseEntry(scourges, findBy(scourges, &WorldCityScourgeInfo::cityId, base->cityId));
  eraseEntry(GlobelValue::s_worldCityBaseInfo.bases, base);
  raiseFlag(kScourgeInfo);
}

// The list of his bases is told once, and shows the same figures as the city.
void updateBase(const auto& city) {
  auto* base = findBase(city.cityId);
  if (!base) return;
  base->commonBaseNum = city.commonBaseNum;
  base->armyNum = city.armyNum;
}

SGeneralInfo* generalNamed(const std::string& name) {
  for (SGeneralInfo* general : GlobelValue::generalList) {
    if (!general) continue;
    const bool renamed = !general->customName.empty();
    if (name == (renamed ? general->customName : StoreLookups::getGeneralInfo(general->generalId).text("name")))
      return general;
  }
  return nullptr;
}

void callUpReserve(const WorldCityReserveArmyInfo& reserve) {
  const auto* stored = findReserve(reserve.reserveId);
  const u32 targetCity = stored ? stored->targetCity : reserve.targetCity;
  eraseEntry(GlobelValue::s_worldCityReserveArmyInfo.reserves, stored);
  auto& armies = GlobelValue::s_worldCityArmyInfo.armies;
  if (armies.size() >= kMostArmies) return;
  armies.push_back(reserve.asArmy());
  armies.back().targetCity = targetCity;
}

}  // namespace

// The war and the player's standing

KEEP(world_city_alive_master, s_worldCityAliveMater)
KEEP_THEN(world_city_master_choose, s_worldCityMasterChoose) {
  if (m.result != 0) return;
  GlobelValue::s_worldCityScourgeInfo.scourges.clear();  // they beset the bases that he had on his former side
  raiseFlag(kScourgeInfo);
}
KEEP_THEN(world_city_info, s_worldCityInfo) { updateBase(m); }
KEEP_THEN(world_city_enter, s_worldCityEnter) { updateBase(m); }

ON(world_city_list, Packet_S2C_WorldCityList) {
  auto& list = GlobelValue::s_worldCityList;
  list.listHead = m.listHead;
  list.cities.insert(list.cities.end(), m.cities.begin(), m.cities.end());
}

KEEP_THEN(world_city_player_info, s_worldCityPlayerInfo) {
  GlobelValue::s_worldCityPrepare.masterId = m.masterId;
  markFound(Found::WorldCity);
}

ON(world_city_update_battle_res, Packet_S2C_WorldCityUpdateBattleRes) {
  GlobelValue::s_worldCityPlayerInfo.battleRes = m.battleRes;
}

// Bases and resource points

KEEP(world_city_base_info, s_worldCityBaseInfo)

ON_QUIET(world_city_common_base_num_notify, Packet_S2C_WorldCityCommonBaseNumNotify) {
  if (concerns(m, GlobelValue::s_worldCityEnter)) GlobelValue::s_worldCityEnter.commonBaseNum = m.count;
  if (concerns(m, GlobelValue::s_worldCityInfo)) GlobelValue::s_worldCityInfo.commonBaseNum = m.count;
  if (auto* base = findBase(m.cityId)) base->commonBaseNum = m.count;
}

ON(world_city_common_base_create, Packet_S2C_WorldCityCommonBaseCreate) {
  auto& entered = GlobelValue::s_worldCityEnter;
  if (!concerns(m, entered)) return;
  entered.ownResId = m.resId;
  GlobelValue::s_worldCityPlayerInfo.battleRes = m.battleRes;
  auto& bases = GlobelValue::s_worldCityBaseInfo.bases;
  if (bases.size() >= kMostBases) return;
  const auto* city = findIf(GlobelValue::s_worldCityList.cities, [&](const auto& it) { return it.cityId == m.cityId; });
  bases.push_back({m.cityId, entered.commonBaseNum, entered.armyNum, city ? city->defence : 0u, 0, m.resId});
}

ON_QUIET(world_city_occupy_base_notify, Packet_S2C_WorldCityOccupyBaseNotify) {
  const bool own = isMe(m.occupantName, m.occupantServer);
  auto* base = findBase(m.cityId);
  if (base && base->resId == (own ? m.oldResId : m.newResId)) base->resId = own ? m.newResId : commonPoint();
  if (concerns(m, GlobelValue::s_worldCityEnter)) occupyPoint(m);
}

ON_QUIET(world_city_drop_base_notify, Packet_S2C_WorldCityDropBaseNotify) {
  // Other players' bases stand on the common point, too.
  const bool ofAnother = !m.occupantName.empty() && !isMe(m.occupantName, m.occupantServer);
  const auto* base = findBase(m.cityId);
  const bool own = base && base->resId == m.resId && !ofAnother;
  auto& entered = GlobelValue::s_worldCityEnter;
  if (concerns(m, entered)) {
    eraseEntry(entered.resources, findPoint(m.resId));
    if (own) entered.ownResId = 0;
  }
  if (own) {
    dropBase(base);
    raiseFlag(cmd);
  }
  logDebug("GlobelValue::s_worldCityEnter.ownResId = %d", entered.ownResId);
}

ON_QUIET(world_city_res_guard_time, Packet_S2C_WorldCityResGuardTime) {
  auto* point = findPoint(m.resId);
  if (!point || !concerns(m, GlobelValue::s_worldCityEnter)) return;
  point->guardSeconds = m.guardSeconds;
  point->guardReceivedAt.setNow();
}

ON_QUIET(world_city_update_res, Packet_S2C_WorldCityUpdateRes) {
  auto* point = findPoint(m.resource.resId);
  if (point && m.zoneId == GlobelValue::s_worldCityEnter.zoneId) *point = m.resource;
}

// Armies

KEEP(world_city_army_create, s_worldCityArmyCreate)
KEEP(world_city_army_info, s_worldCityArmyInfo)

ON(world_city_army_move, Packet_S2C_WorldCityArmyMove) {
  auto* army = findArmy(m.armyId);
  if (!army) return;
  army->state = m.state;
  army->currentCity = m.currentCity;
  army->targetCity = m.targetCity;
  army->moveSecondsLeft = m.moveSeconds;
  army->receivedAt.setNow();
}

KEEP_THEN(world_city_dispatch_kill_cd, s_worldCityDispatchKillCD) {
  auto* army = findArmy(m.armyId);
  if (!army || army->targetCity == 0) return;  // it has arrived by itself meanwhile
  army->currentCity = std::exchange(army->targetCity, 0);
  army->state = 0;
  army->moveSecondsLeft = 0;
}

ON(world_city_buy_army_status, Packet_S2C_WorldCityBuyArmyStatus) {
  if (m.result == 0) addSupplies(findArmy(m.armyId), m.buyType, m.amount);
}

ON(world_city_cure_general, Packet_S2C_WorldCityCureGeneral) {
  if (auto* army = findArmy(m.generalId)) army->injured = 0;
  if (auto* general = roster::findGeneral(m.generalId)) general->woundValue = 0;
}

ON(world_city_battle_num_sync, Packet_S2C_WorldCityBattleNumSync) {
  for (auto& army : GlobelValue::s_worldCityArmyInfo.armies) {
    if (army.armyId != m.armyId) continue;
    army.battleNum = std::min(army.battleNum, m.battleNum);
    army.battleNumOver = m.battleNum - army.battleNum;
  }
}

KEEP_THEN(world_city_army_dismiss, s_worldCityArmyDismiss) {
  logDebug("generalName = %s", m.generalName.c_str());
  auto& armies = GlobelValue::s_worldCityArmyInfo.armies;
  eraseEntry(armies, findIf(armies, [&](const auto& army) {
               logDebug("tempName = %s", army.generalName.c_str());
               return army.generalName == m.generalName;
             }));
  auto* general = generalNamed(m.generalName);
  if (general && m.wound != -1) general->woundValue = u16(m.wound);
  if (m.hasReserve) callUpReserve(m.reserve);
  GlobelValue::s_worldCityPlayerInfo.armySlots.resize(armies.size());
}

// Reserve armies

KEEP(world_city_reserve_army_create, s_worldCityReserveArmyCreate)
KEEP(world_city_reserve_army_list, s_worldCityReserveArmyInfo)

ON(world_city_buy_reserve_army_status, Packet_S2C_WorldCityBuyReserveArmyStatus) {
  addSupplies(findReserve(m.reserveId), m.buyType, m.amount);
}

ON(world_city_reserve_army_edit, Packet_S2C_WorldCityReserveArmyEdit) {
  auto* reserve = findReserve(m.reserveId);
  if (!reserve) return;
  reserve->city = m.city;
  reserve->targetCity = m.targetCity;
}

ON(world_city_reserve_army_dismiss, Packet_S2C_WorldCityReserveArmyDismiss) {
  eraseEntry(GlobelValue::s_worldCityReserveArmyInfo.reserves, findReserve(m.reserveId));
  GlobelValue::s_worldCityPlayerInfo.battleRes = m.battleRes;
}

}  // namespace Handlers
