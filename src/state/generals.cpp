#include "state/generals.h"

#include "config/lookups/store_lookups.h"
#include "protocol/arena.h"
#include "protocol/children.h"
#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/world_city.h"
#include "state/bag.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/military_office.h"

using namespace Protocol;

namespace roster {
namespace {

// Whom the player has chosen for the points of the automatic run stays chosen.
void keepInTavern(u32 oldId, u32 newId) {
  auto& chosen = GlobelValue::s_autoTavernConfigInfo.generalList;
  const auto place = std::find(chosen.begin(), chosen.end(), i32(oldId));
  if (oldId == newId || place == chosen.end()) return;
  *place = i32(newId);
  GlobelValue::sendGameConfig();
}

// The army or the reserve that he leads in the world city war. Its dismissal goes by his name.
void keepInWar(u32 oldId, u32 newId) {
  const std::string name = StoreLookups::getGeneralInfo(int(newId)).text("name");
  if (auto* army = findBy(GlobelValue::s_worldCityArmyInfo.armies, &WorldCityArmyInfo::armyId, oldId)) {
    army->armyId = newId;
    army->generalName = name;
  }
  auto& reserves = GlobelValue::s_worldCityReserveArmyInfo.reserves;
  if (auto* reserve = findBy(reserves, &WorldCityReserveArmyInfo::reserveId, oldId)) {
    reserve->reserveId = newId;
    reserve->name = name;
  }
}

}  // namespace

SGeneralInfo* findGeneral(u32 id) { return findOwned(GlobelValue::generalMap, id); }

SGeneralInfo* findListed(u32 id) { return findBy(GlobelValue::generalList, &SGeneralInfo::generalId, id); }

SGeneralInfo* storeGeneral(const SGeneralInfo& record) {
  SGeneralInfo*& stored = GlobelValue::generalMap[record.generalId];
  if (!stored) stored = new SGeneralInfo;
  *stored = record;
  return stored;
}

void replaceGeneral(u32 oldId, const SGeneralInfo& record) {
  auto& roster = GlobelValue::generalList;
  SGeneralInfo* old = findGeneral(oldId);
  SGeneralInfo* successor = storeGeneral(record);
  if (old && old != successor) {
    if (eraseFirst(roster, old) && !holds(roster, successor)) roster.push_back(successor);
    eraseOwned(GlobelValue::generalMap, oldId);
  }
  renumber(oldId, successor->generalId);
  sortRoster();
}

void renumber(u32 oldId, u32 newId) {
  bag::changeWearer(oldId, newId);
  keepInTavern(oldId, newId);
  keepInWar(oldId, newId);
  if (auto& fighter = GlobelValue::s_loadAthleticsInfo.fightGeneralId; fighter == oldId) fighter = newId;
  if (auto* led = findBy(military().soldiers, &CMilitaryMgr::Soldier::commander, oldId)) led->commander = newId;
  auto& linksOf = GlobelValue::s_sAllGeneralLinkData;
  if (auto his = linksOf.extract(i32(oldId))) linksOf[i32(newId)] = std::move(his.mapped());
}

void dropRoster() {
  GlobelValue::isloadGenerals = false;
  GlobelValue::generalList.clear();
  clearOwned(GlobelValue::generalMap);
}

void reloadRoster() {
  dropRoster();
  Packet_C2S_AllGeneralInfo().send();
}

void applyChildOverride(u32 id) {
  for (const GeneralSchoolChild& child : GlobelValue::generalSchoolChildren.children) {
    if (child.generalId != id) continue;
    CCXMLData* record = StoreLookups::getGeneralInfo(static_cast<int>(id)).get();
    if (!record) return;
    record->setAttribute("skillId", std::to_string(child.skillId));
    record->setAttribute("name", child.name);
  }
}

Formation_Info* findFormation(u32 id) { return findOwned(GlobelValue::formations, id); }

Formation_Info* defaultFormation() {
  auto& all = GlobelValue::allFormationInfo;
  return findBy(all.formationList, &Formation_Info::formationId, all.defaultFormationId);
}

void indexFormations() {
  GlobelValue::formations.clear();
  for (Formation_Info& formation : GlobelValue::allFormationInfo.formationList) {
    GlobelValue::formations[formation.formationId] = &formation;
  }
}

}  // namespace roster
