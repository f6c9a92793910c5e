/*
 * Loads configuration tables and indexes their records by key in one shared store. Most loaders
 * ask firstUse or newTree for a table's root and pass its children to fill; when there is nothing
 * new to index the root is none and fill has nothing to loop over. Both helpers share m_indexed,
 * which has one slot per table. initGameConfig goes past them and fills its indexes on each call.
 */
#include "config/entity_manager.h"

#include "config/xml_config.h"
#include "config/xml_parser.h"
#include "platform/log.h"

// Created during static initialisation, so code that runs from main onwards finds it ready.
CCGameEntityManager* CCGameEntityManager::gameEntityManager = new CCGameEntityManager;

namespace {

constexpr int kPurpleCost = 15;
constexpr int kOrangeCost = 16;
constexpr int kCityBattleCost = 33;

// Of two records with one key the later is kept.
void fill(CCGameEntityManager::ById& member, const XmlRecords& records, std::string_view key = "ident") {
  for (XmlRecord record : records) member.put(record.integer(key), record);
}

void fill(CCGameEntityManager::ByName& member, const XmlRecords& records, std::string_view key = "ident") {
  for (XmlRecord record : records) member.put(record.text(key), record);
}

XmlRecord load(XML_NAME table, bool check) {
  return config::table(table, check ? config::FileCheck::Set : config::FileCheck::Clear);
}

}  // namespace

// The table's root for the first who asks; none for all later ones, which leaves them nothing to index.
XmlRecord CCGameEntityManager::firstUse(XML_NAME table, bool check) {
  // The slot is filled even when load returns none. An optional that holds none still counts as
  // set, so a table that failed once is not tried again here.
  auto& indexed = m_indexed[std::size_t(table)];
  return indexed ? nullptr : indexed.emplace(load(table, check));
}

// The table's root unless it has been indexed already. Trees are never freed, so parsing the same file again for each
// visit to a screen would only use up memory.
XmlRecord CCGameEntityManager::newTree(XML_NAME table, bool check) {
  const XmlRecord root = load(table, check);
  // An empty slot differs from any root, so the first call passes its root on. Roots A, A, B on
  // three calls give A, none, B. A failed load gives none as well, and the callers then leave
  // their indexes as they are.
  return std::exchange(m_indexed[std::size_t(table)], root) != root ? root : nullptr;
}

// The maps are filled without being cleared, so a second call replaces records with the same key
// and keeps the others. The three lists by cost type at the end are replaced as a whole.
void CCGameEntityManager::initGameConfig() {
  logDebug("CCGameEntityManager::initGameConfig() 22222");
  fill(campaigns, config::loadedTable(XML_NAME::CampaignCfg).children("Campaign"));

  logDebug("CCGameEntityManager::initGameConfig() 99999");
  const XmlRecord texts = config::loadedTable(XML_NAME::CastleText);
  fill(hyperTexts, texts.children("HyperText"));
  fill(simpleTexts, texts.children("SimpleText"));

  logDebug("CCGameEntityManager::initGameConfig() 181818181818");
  const XmlRecords allSoldiers = config::loadedTable(XML_NAME::Soldier).children("Soldier");
  for (XmlRecord soldier : allSoldiers) logDebug("soliderId = %d", soldier.ident());
  fill(soldiers, allSoldiers);
  fill(skills, config::loadedTable(XML_NAME::Skill).children("Skill"));

  // Kept in a variable because the index and the three cost type selections below are all made
  // from this one list.
  const XmlRecords allItems = config::loadedTable(XML_NAME::Items).children("Item");
  fill(items, allItems);
  purpleCostItemIds = allItems.where("costType", kPurpleCost).integers("ident");
  orangeCostItemIds = allItems.where("costType", kOrangeCost).integers("ident");
  cityBattleCostItems = allItems.where("costType", kCityBattleCost);
}

// Nothing is indexed here: the parser is a temporary and its result is not used.
void CCGameEntityManager::initXMLCfg(XML_NAME table) { CCMyXmlParser().initAndBegin(table, false); }

void CCGameEntityManager::initOtherXMLCfg() {
  using enum XML_NAME;
  for (XML_NAME table : {SkillUpgrade, CityFightMap_150, GeneralLinkCfg, GeneralLinkData}) initXMLCfg(table);
}

void CCGameEntityManager::initWorldFightMapCfg() {
  // Clearing happens inside the condition, so an unchanged or unreadable table leaves the old
  // index in place. A new tree may lack idents that the old one had, and without the clearing
  // those would linger.
  if (XmlRecord root = newTree(XML_NAME::WorldFightMap, false)) {
    worldFightObjects.clear();
    fill(worldFightObjects, root.children("Object"));
  }
  // Loaded on each call, whether or not the map above was new; no index is made from it.
  load(XML_NAME::ScourgeEvent, false);
}

void CCGameEntityManager::initWorldFightResMapCfg() {
  if (XmlRecord root = newTree(XML_NAME::WorldFightResource, false)) {
    worldFightResources.clear();
    fill(worldFightResources, root.children("Object"));
  }
}

// There is no clearing here: a new tree replaces records with the same ident, and idents that it
// lacks keep their old record.
void CCGameEntityManager::initMaterialConfig() {
  fill(materials, newTree(XML_NAME::Material, true).children("Material"));
}

// The two tables have separate slots, so a new tree for one does not cause the other to be indexed
// again.
void CCGameEntityManager::initTaskCfg() {
  fill(tasks, newTree(XML_NAME::Task, false).children("Task"));
  fill(taskTexts, newTree(XML_NAME::TaskText, false).children("HyperText"));
}

void CCGameEntityManager::initCityBattleItemCfg() {
  fill(cityBattleItems, firstUse(XML_NAME::CityFightItem).children("Item"));
}

void CCGameEntityManager::initItemCastCfg() {
  // Keyed by "oriItemId", so when two casts name the same item the later one is kept.
  fill(itemCasts, firstUse(XML_NAME::ItemCast).children("Cast"), "oriItemId");
}

void CCGameEntityManager::initHuntingCfg() {
  const XmlRecord root = firstUse(XML_NAME::Hunting);
  fill(huntingPaths, root.section("Layers", "Path"));
  fill(huntingAnimals, root.section("Animals", "Animal"));
}

void CCGameEntityManager::initRewardCfg() {
  const XmlRecord root = firstUse(XML_NAME::OnlineReward);
  // The other loaders can go on with none, but here the log lines would be repeated on each call.
  if (!root) return;
  fill(onlineRewards, root.section("OnlineRewards", "Online"));

  logDebug("离线奖励 offlineRewards.size=%d", root.children("OfflineRewards").count());
  const XmlRecords offline = root.section("OfflineRewards", "Offline");
  for (int position = 0; position < offline.count(); ++position) logDebug("离线奖励 %d", position);
  fill(offlineRewards, offline);

  fill(onceRewards, root.section("OnceRewards", "Once"));
  fill(loginRewards, root.section("LoginRewards", "Login"));
  fill(firstPayRewards, root.section("FirstPayRewards", "FirstPay"));
}

void CCGameEntityManager::initLivenessCfg() {
  const XmlRecord root = firstUse(XML_NAME::Liveness);
  fill(livenessItems, root.section("ItemList", "Item"));
  fill(livenessRewards, root.section("LivenessList", "Liveness"));
  fill(checkinRewards, root.section("CheckinList", "Checkin"));
}

void CCGameEntityManager::initNewBieGuideCfg() { fill(guides, firstUse(XML_NAME::NewbieGuide1).children("Guide")); }

void CCGameEntityManager::initMedalCfg() {
  fill(medals, firstUse(XML_NAME::Medal).children("Medal"));
  // Both tables share one map and the senior one comes second, so on an equal ident the senior
  // medal is kept.
  fill(medals, firstUse(XML_NAME::SeniorMedal).children("SeniorMedal"));
}

void CCGameEntityManager::initPatrolCfg() {
  const XmlRecord root = firstUse(XML_NAME::Patrol);
  fill(patrolPersons, root.section("Persons", "Person"));
  fill(patrolLocations, root.section("Locations", "Location"));
  fill(patrolAreas, root.section("Areas", "Area"));
}

void CCGameEntityManager::initCollectionEventCfg() {
  fill(collectionEvents, firstUse(XML_NAME::LevyEventCfg).children("Event"));
}

void CCGameEntityManager::initTechCfg() { fill(techs, firstUse(XML_NAME::Tech, false).children("Tech")); }

void CCGameEntityManager::initNPCDialogCfg() { fill(npcDialogs, firstUse(XML_NAME::NPCDialog150).children("Dialog")); }

void CCGameEntityManager::initFormationCfg() { fill(formations, firstUse(XML_NAME::Formation).children("Formation")); }

// These records are looked up by text instead of ident, hence the attribute names given as keys.
void CCGameEntityManager::initBattleSoldiers() {
  const XmlRecord root = firstUse(XML_NAME::BattleSoldier);
  fill(battleSoldiers, root.children("Soldier"), "filename");
  fill(battleSkills, root.children("Skill"), "skillname");
}

void CCGameEntityManager::initTowerCfg(int index) {
  const XML_NAME floor = XML_NAME::FirstTowerFloor + index;
  // The range check drops an index that would lead to a table other than a tower floor, or outside
  // m_indexed. The floor is loaded once and its root is not used here.
  if (floor >= XML_NAME::FirstTowerFloor && floor < XML_NAME::FirstCampaignMap) firstUse(floor);
}
