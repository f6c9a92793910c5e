/*
 * Finds configuration records either in the maps of the shared CCGameEntityManager or directly in
 * the children of a table's root. Map lookups come in two sorts: some read a map as it stands, so
 * it must have been filled earlier, and others pass through after(), which runs the loader for
 * that map first. Table lookups go through config::table and search by a named attribute at the
 * time of the call. Nothing is cached here, so the results depend on what the store and the tables
 * hold at that moment.
 */
#include "config/lookups/store_lookups.h"

#include "config/entity_manager.h"

namespace {

using Store = CCGameEntityManager;

// AreaDQ1 and the area tables after it must stay consecutive in XML_NAME, because getAreaBack
// reaches them by adding to AreaDQ1. This count has to change together with that run.
constexpr int kAreas = 5;

// Dereferences the global pointer without a test, so the entity manager must exist before the
// first lookup that uses the store.
Store& store() { return *Store::gameEntityManager; }

// Runs the given loader and only then hands out the store, so `after(loader).map[id]` reads the
// map once the loader is done. The loader is called at every lookup, not just the first. A new
// lookup must name the loader that fills the very map it reads.
Store& after(void (Store::*loader)()) {
  (store().*loader)();
  return store();
}

// Resolves the ids one by one through getItemInfo and pushes each result without testing it. The
// vector thus keeps the order of the ids, and an id without an item still takes its place in it.
XmlRecords itemsOf(const std::vector<int>& ids) {
  std::vector<XmlRecord> items;
  for (int id : ids) items.push_back(StoreLookups::getItemInfo(id));
  return items;
}

}  // namespace

XmlRecord StoreLookups::getXMLRootData(XML_NAME table) { return config::table(table); }

// Looks at the direct children of the root only, not at deeper levels. The caller names the
// attribute, so the same search serves tables keyed by "ident", "level" or "id".
XmlRecord StoreLookups::getXMLDataInfoById(int value, std::string_view attribute, XML_NAME table) {
  return config::table(table).children().find(attribute, value);
}

XmlRecord StoreLookups::getMainCityBack() { return config::loadedTable(XML_NAME::CastleMap); }
XmlRecord StoreLookups::getWorldBack() { return config::table(XML_NAME::WorldMap); }
XmlRecord StoreLookups::getResourceBack() { return config::table(XML_NAME::ResourceMap); }
XmlRecord StoreLookups::getAncientCityInfo() { return config::table(XML_NAME::Ancient); }
XmlRecord StoreLookups::getAncientCityItemInfo() { return config::table(XML_NAME::AncientTrader); }
XmlRecord StoreLookups::getAncientCityGoldItemInfo() { return config::table(XML_NAME::AncientGoldTrader); }
XmlRecord StoreLookups::getHorseCfg() { return config::table(XML_NAME::Horses); }
XmlRecord StoreLookups::getHorseBloodCfg() { return config::table(XML_NAME::HorseBlood); }
XmlRecord StoreLookups::getHorseTrainingCfg() { return config::table(XML_NAME::HorseTraining); }
XmlRecord StoreLookups::getDrawSevenRewards() { return config::table(XML_NAME::SevenRegister); }
XmlRecord StoreLookups::getSevenDayRegister() { return config::table(XML_NAME::SevenDayRegister); }

// Area 1 maps to AreaDQ1 and area 5 to AreaDQ1 + 4. The range test comes before the addition,
// since 0 or 6 would otherwise name a table outside the run of areas.
XmlRecord StoreLookups::getAreaBack(int area) {
  return area >= 1 && area <= kAreas ? config::table(XML_NAME::AreaDQ1 + (area - 1)) : nullptr;
}

int StoreLookups::getCoexistInfoBySkillId(int) {
  config::table(XML_NAME::Coexist);
  return 0;
}

// Id 0 means no general and gives null without touching the map. This lookup and those down to
// getWorldMapCityResItem call no loader, so their maps must be filled beforehand.
XmlRecord StoreLookups::getGeneralInfo(int id) { return id != 0 ? store().generals[id] : nullptr; }
XmlRecord StoreLookups::getItemInfo(int id) { return store().items[id]; }
XmlRecord StoreLookups::getSoldierInfo(int id) { return store().soldiers[id]; }
XmlRecord StoreLookups::getSkillInfo(int id) { return store().skills[id]; }
XmlRecord StoreLookups::getCampaginCfg(int id) { return store().campaigns[id]; }
XmlRecord StoreLookups::getTaskInfo(int id) { return store().tasks[id]; }
XmlRecord StoreLookups::getWorldMapCityItem(int id) { return store().worldFightObjects[id]; }
XmlRecord StoreLookups::getWorldMapCityResItem(int id) { return store().worldFightResources[id]; }

// From here to getItemCastXml each lookup runs its own loader first, so callers need no
// preparation.
XmlRecord StoreLookups::getGameFormation(int id) { return after(&Store::initFormationCfg).formations[id]; }
XmlRecord StoreLookups::getGameTech(int id) { return after(&Store::initTechCfg).techs[id]; }
XmlRecord StoreLookups::getGameNPCDialog(int id) { return after(&Store::initNPCDialogCfg).npcDialogs[id]; }
XmlRecord StoreLookups::getCollectionEventInfo(int id) {
  return after(&Store::initCollectionEventCfg).collectionEvents[id];
}
// The areas, locations and persons of a patrol are three maps behind one loader, so their lookups
// can be called in any order.
XmlRecord StoreLookups::getPatrolAreaInfo(int id) { return after(&Store::initPatrolCfg).patrolAreas[id]; }
XmlRecord StoreLookups::getPatrolLocationInfo(int id) { return after(&Store::initPatrolCfg).patrolLocations[id]; }
XmlRecord StoreLookups::getPatrolPersonInfo(int id) { return after(&Store::initPatrolCfg).patrolPersons[id]; }
// Reads the map behind initMedalCfg, where getMedalInfoById and getSeniorMedalById below each
// search a single table by its "ident".
XmlRecord StoreLookups::getMedalInfo(int id) { return after(&Store::initMedalCfg).medals[id]; }
XmlRecord StoreLookups::getGameGuide(int id) { return after(&Store::initNewBieGuideCfg).guides[id]; }
// Vitality items, score rewards and day rewards all depend on initLivenessCfg; the day rewards are
// stored under the name checkinRewards.
XmlRecord StoreLookups::getVitalityItem(int id) { return after(&Store::initLivenessCfg).livenessItems[id]; }
XmlRecord StoreLookups::getVitalityScoreReward(int id) { return after(&Store::initLivenessCfg).livenessRewards[id]; }
XmlRecord StoreLookups::getVitalityDayReward(int id) { return after(&Store::initLivenessCfg).checkinRewards[id]; }
// The five reward lookups from here to getFirstPayReward share initRewardCfg but read separate
// maps, so the same id can stand for a different reward in each.
XmlRecord StoreLookups::getOnlineReward(int id) { return after(&Store::initRewardCfg).onlineRewards[id]; }
XmlRecord StoreLookups::getOfflineReward(int id) { return after(&Store::initRewardCfg).offlineRewards[id]; }
XmlRecord StoreLookups::getOnceReward(int id) { return after(&Store::initRewardCfg).onceRewards[id]; }
XmlRecord StoreLookups::getLoginReward(int id) { return after(&Store::initRewardCfg).loginRewards[id]; }
XmlRecord StoreLookups::getFirstPayReward(int id) { return after(&Store::initRewardCfg).firstPayRewards[id]; }
XmlRecord StoreLookups::getHuntingAnimal(int id) { return after(&Store::initHuntingCfg).huntingAnimals[id]; }
XmlRecord StoreLookups::getHuntingPath(int id) { return after(&Store::initHuntingCfg).huntingPaths[id]; }
XmlRecord StoreLookups::getCityBattleItem(int id) { return after(&Store::initCityBattleItemCfg).cityBattleItems[id]; }
XmlRecord StoreLookups::getMaterialInfo(int id) { return after(&Store::initMaterialConfig).materials[id]; }

XmlRecord StoreLookups::getItemCastXml(int sourceItemId) {
  return after(&Store::initItemCastCfg).itemCasts[sourceItemId];
}

XmlRecord StoreLookups::getGameBattleSoldier(const std::string& fileName) {
  return after(&Store::initBattleSoldiers).battleSoldiers[fileName];
}

// Battle skills have no loader of their own: initBattleSoldiers is run for them as well as for the
// soldiers.
XmlRecord StoreLookups::getGameBattleSkill(const std::string& skillName) {
  return after(&Store::initBattleSoldiers).battleSkills[skillName];
}

// The three text lookups are keyed by string and run no loader, so the texts must already be in
// the store.
XmlRecord StoreLookups::getGameSimpleText(const std::string& ident) { return store().simpleTexts[ident]; }
XmlRecord StoreLookups::getGameHyperText(const std::string& ident) { return store().hyperTexts[ident]; }
XmlRecord StoreLookups::getTaskTextInfo(const std::string& ident) { return store().taskTexts[ident]; }

// The id lists are returned by value, so a caller may sort or trim its list without changing the
// store.
std::vector<int> StoreLookups::getPurpleCostItemIds() { return store().purpleCostItemIds; }
std::vector<int> StoreLookups::getOrangeCostItemIds() { return store().orangeCostItemIds; }
XmlRecords StoreLookups::getPurpleCostItems() { return itemsOf(store().purpleCostItemIds); }
XmlRecords StoreLookups::getOrangeCostItems() { return itemsOf(store().orangeCostItemIds); }

XmlRecord StoreLookups::getMedalInfoById(int ident) { return getXMLDataInfoById(ident, "ident", XML_NAME::Medal); }
XmlRecord StoreLookups::getSeniorMedalById(int ident) {
  return getXMLDataInfoById(ident, "ident", XML_NAME::SeniorMedal2);
}
// Gives the one row whose "level" equals the argument, while getJunYinEXPByLevel adds up the rows
// before it.
XmlRecord StoreLookups::getJunYinEXPById(int level) { return getXMLDataInfoById(level, "level", XML_NAME::JunYinEXP); }

// Adds the "exp" of every row below the level and leaves out the row of the level itself. With
// rows 1, 2 and 3 worth 10, 20 and 30, level 3 gives 10 + 20 = 30. The comparison is by value, so
// the order of the rows doesn't matter.
int StoreLookups::getJunYinEXPByLevel(int level) {
  const auto isBelow = [&](XmlRecord step) { return step.integer("level") < level; };
  return config::table(XML_NAME::JunYinEXP).children().whereIf(isBelow).sum("exp");
}

// A null start and a start that matches both end the search at once, which also stops the
// recursion at the leaves. Each child is searched to its full depth before the next one, so with
// duplicate idents the first in document order wins. Null comes back only after all branches have
// failed.
XmlRecord StoreLookups::getAncientCityArmyInfoById(int ident, XmlRecord start) {
  if (!start || start.ident() == ident) return start;
  for (XmlRecord child : start.children()) {
    if (XmlRecord found = getAncientCityArmyInfoById(ident, child)) return found;
  }
  return nullptr;
}

// Searches only the top level of the table; for records nested deeper, getAncientCityArmyInfoById
// takes a record to start from.
XmlRecord StoreLookups::getAncientCityInfoByCityId(int cityId) {
  return getAncientCityInfo().children().byIdent(cityId);
}
XmlRecord StoreLookups::getTravelNPCInfoById(int ident) {
  return getXMLDataInfoById(ident, "ident", XML_NAME::RichNPC);
}
// This table is matched by "id", not by "ident" as the lookups above it.
XmlRecord StoreLookups::getTravelInfoById(int cellId) { return getXMLDataInfoById(cellId, "id", XML_NAME::RichMap142); }
