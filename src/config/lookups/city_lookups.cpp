/*
 * Looks up the main city's buildings, dialogs, tasks and daily business, each by filtering one
 * table, apart from single buildings, which are sought in two.
 */
#include "config/lookups/city_lookups.h"

#include "config/xml_config.h"

using config::loadedTable;
using config::table;
using config::types;

XmlRecords CityLookups::getGameBuildings() { return loadedTable(XML_NAME::CastleMap).children("Object"); }

// The city is searched first, so if both maps use an ident, the city's building wins and the
// harbour's stays hidden.
XmlRecord CityLookups::getGameBuilding(int buildingId) {
  if (const XmlRecord building = getGameBuildings().byIdent(buildingId)) return building;
  return table(XML_NAME::HarborMap).children("Object").byIdent(buildingId);
}

// Menu items are found by a text id, the dialogs of the same table by a number.
XmlRecord CityLookups::getMainCityDialogItem(std::string_view menuId) {
  return loadedTable(XML_NAME::MainCityDialogConfig).children("MenuItem").find("id", menuId);
}
XmlRecord CityLookups::getMainCityDialogInfo(int dialogId) {
  return loadedTable(XML_NAME::MainCityDialogConfig).children("Dialog").find("id", dialogId);
}
XmlRecords CityLookups::getCityShapes() { return table(XML_NAME::CityFacade).children("Item"); }
XmlRecord CityLookups::getMoveNpcInfo(int figure) {
  return table(XML_NAME::Patrol).section("Mans", "UtilityMan").byIdent(figure);
}

// Takes the first appointment row of the kind and returns its businessmen; further rows of that
// kind are not consulted.
XmlRecords CityLookups::getBusinessman(int appointKind) {
  return table(XML_NAME::Appoint).children("Appoint").find("type", appointKind).children("Businessman");
}

// Despite the name, the type is fixed and only the level varies. Tasks of other types are left out
// however low their openLevel is.
XmlRecords CityLookups::getTaskInfoByTypeAndLevel(int level) {
  constexpr int kOpenedByLevel = 2;
  return table(XML_NAME::Task).children("Task").where("type", kOpenedByLevel).upTo("openLevel", level);
}

XmlRecords CityLookups::getVitalityItems() { return table(XML_NAME::Liveness).section("ItemList", "Item"); }
XmlRecords CityLookups::getDefaultSettings() { return table(XML_NAME::DefaultSettings).children("Setting"); }
XmlRecord CityLookups::getShareNodeProperty(int ident) {
  return table(XML_NAME::Shared1).children("Share").byIdent(ident);
}

XmlRecord CityLookups::getAssistantData(int function) { return types("Assistant").byIdent(function); }
// The high fallback keeps an unknown function locked when a caller compares the player's level
// with it.
int CityLookups::getAssitantLvLimit(int function) { return getAssistantData(function).integerOr("level", 9999); }

XmlRecords CityLookups::getFindTypeData() { return types("FindType"); }
XmlRecord CityLookups::getFindTypeXmlNode(int ident) { return getFindTypeData().byIdent(ident); }
