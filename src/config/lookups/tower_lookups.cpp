/*
 * Answers questions about two towers from separate sources. The floors of the first are tables of
 * their own, which floorMap loads and returns, and the guards, troop and drops are read from that
 * root. The second is the single KingTower table, where a boss is found by its ident and a troop
 * by its position within the boss. Reward texts and images combine a kind of cost from the types
 * with item or etch data from the other lookups.
 */
#include "config/lookups/tower_lookups.h"

#include "config/entity_manager.h"
#include "config/lookups/equipment_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"

namespace {

// The number of floors is the gap between two enumerators, so the floor tables must stand together
// directly before FirstCampaignMap. Floor 3 becomes index 2, which initTowerCfg loads before
// loadedTable fetches FirstTowerFloor + 2; the order of these two calls matters. Floor 0 must be
// refused before the subtraction, as it would give index -1.
XmlRecord floorMap(unsigned floor) {
  constexpr unsigned kFloors = unsigned(XML_NAME::FirstCampaignMap) - unsigned(XML_NAME::FirstTowerFloor);
  if (floor < 1 || floor > kFloors) return nullptr;
  const int index = int(floor) - 1;
  CCGameEntityManager::gameEntityManager->initTowerCfg(index);
  return config::loadedTable(XML_NAME::FirstTowerFloor + index);
}

XmlRecords bosses() { return config::table(XML_NAME::KingTower).children("Boss"); }
// The boss is chosen by ident, but the troop by its place among the "Troop" children, so
// reordering them in the table changes the result.
XmlRecord troopOf(int bossId, int troop) { return bosses().byIdent(bossId).children("Troop")[troop]; }
XmlRecord costKind(int kind) { return config::uncheckedTypes("Cost").byIdent(kind); }

}  // namespace

XmlRecords TowerLookups::getTowerGuardInfos(unsigned floor) { return floorMap(floor).children("Object"); }
XmlRecord TowerLookups::getTowerTroopInfo(unsigned floor) { return floorMap(floor).child("Troop"); }

// A guard without a "DropItem", or with an itemId that has no item record, is passed over and the
// next guard is tried. The name is empty when no guard yields an item.
std::string TowerLookups::getTowerDropGood(unsigned floor) {
  for (XmlRecord guard : getTowerGuardInfos(floor)) {
    const XmlRecord drop = guard.child("DropItem");
    const XmlRecord item = drop ? StoreLookups::getItemInfo(drop.integer("itemId")) : nullptr;
    if (item) return item.text("name");
  }
  return "";
}

// The path is replaced in a local copy, so the record keeps its own text. Icons that don't contain
// the first path come back unchanged.
std::string TowerLookups::getTowerBackIcon(unsigned layer) {
  std::string icon = config::table(XML_NAME::TowerCfg).children("Layer").byIdent(int(layer)).text("icon");
  TextTools::replaceStr(icon, "Tower/a1184", "UI/a/a1394");
  return icon;
}

// With bosses limited to levels 10, 20 and 30, level 25 gives 2.
int TowerLookups::getKnightTowerBossNum(int level) { return bosses().upTo("lvLimit", level).count(); }
XmlRecord TowerLookups::getKingTowerBossXML(int bossId) { return bosses().byIdent(bossId); }
XmlRecord TowerLookups::getKnightTowerBossProperty(int bossId, int troop) {
  return troopOf(bossId, troop).child("Army");
}
XmlRecords TowerLookups::getKnightTowerBossGoods(int bossId, int troop) {
  return troopOf(bossId, troop).children("Reward");
}

// The kind is checked first, so an unknown kind gives an empty path in every mode. Item and etch
// icons get a folder put before them, while a resource's "icon1" is used as it stands and `id` is
// ignored. A missing item gives an empty path rather than a bare "Image/".
std::string TowerLookups::getKnightTowerRewardImagePath(int kind, int mode, int id) {
  const XmlRecord cost = costKind(kind);
  if (!cost) return "";
  if (mode == kEtchReward) return "Image/Item/" + EquipmentLookups::getEtchIcon(kind, id);
  if (mode != kItemReward) return cost.text("icon1");
  const XmlRecord item = StoreLookups::getItemInfo(id);
  return item ? "Image/" + item.text("icon") : "";
}

// The last argument is an id for items and etches but an amount for resources, so an amount of 500
// gives the cost's name followed by " * 500". Item and etch texts carry no amount.
std::string TowerLookups::getKnightTowerRewardString(int kind, int mode, int idOrAmount) {
  const XmlRecord cost = costKind(kind);
  if (!cost) return "";
  if (mode == kItemReward) return StoreLookups::getItemInfo(idOrAmount).text("name");
  if (mode == kEtchReward) return EquipmentLookups::getEtchName(kind, idOrAmount);
  return cost.text("name") + " * " + std::to_string(idOrAmount);
}
