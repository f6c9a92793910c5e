/*
 * Reads the field, soldiers and shops of the city defence battle. Nearly everything about the
 * field hangs on one map table, whose cell lists are split into texts here and left for the caller
 * to parse. The shop goods come from several sources, chosen by kind.
 */
#include "config/lookups/city_defense_lookups.h"

#include "config/entity_manager.h"
#include "config/texts.h"
#include "config/xml_config.h"

using config::table;

namespace {

XmlRecord field() { return table(XML_NAME::CityFightMap_150); }
// The content "3,4|5,6" becomes the two texts "3,4" and "5,6".
std::vector<std::string> cells(XmlRecord element) { return TextTools::mySplit(element.content(), '|'); }
// The table numbers the sides 1 and 2, and the first side is 1.
XmlRecord ofSide(std::string_view kind, bool firstSide) {
  return field().children(kind).find("type", firstSide ? 1 : 2);
}

}  // namespace

std::vector<std::string> CityDefenseLookups::getCityWaterTile() { return cells(field().child("Water")); }
std::vector<std::string> CityDefenseLookups::getCityMoveAbleTile() { return cells(field().child("Movable")); }
std::vector<std::string> CityDefenseLookups::getCityBattleReborns(bool firstSide) {
  return cells(ofSide("Reborn", firstSide));
}
std::vector<std::string> CityDefenseLookups::getCityBattleHomes(bool firstSide) {
  return cells(ofSide("Camp", firstSide));
}

XmlRecords CityDefenseLookups::getCityBattleGates() { return field().children("Gate"); }
XmlRecords CityDefenseLookups::getCityBattleRobbers() { return field().children("Robber"); }
XmlRecord CityDefenseLookups::getCityBattleRobbersById(int ident) {
  return table(XML_NAME::CityFightMap_150, config::FileCheck::Clear).children("Robber").byIdent(ident);
}
XmlRecord CityDefenseLookups::getCityBattleSoldier(int level) {
  return table(XML_NAME::CityFightSoldier).children("Soldier").find("level", level);
}
XmlRecords CityDefenseLookups::getCityBattleItemsByType(int type) {
  return table(XML_NAME::CityFightItem).children("Item").where("type", type);
}

// An unknown kind gives an empty list. The plain items come from the entity manager rather than
// from a table opened here, so that object must exist before they are asked for.
XmlRecords CityDefenseLookups::getCityBattleExItems(int kind) {
  const XmlRecord exchange = table(XML_NAME::CityFightExchange);
  // Families without a positive needScore are not offered in this shop.
  const auto isForSale = [](XmlRecord family) { return family.integer("needScore") > 0; };
  switch (kind) {
    case kExchangeItems: return CCGameEntityManager::gameEntityManager->cityBattleCostItems;
    case kExchangeResources: return exchange.section("Resource", "Item");
    case kExchangeEtches: return exchange.section("Etched", "Item");
    case kExchangeFamilies: return table(XML_NAME::Famous).children("Famous").whereIf(isForSale);
    default: return {};
  }
}
