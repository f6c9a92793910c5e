/*
 * Reads cities, areas, resources, plots and events from the map tables. Most city details start
 * from getWorldItem, which finds the city among the "Object" records of the world map. Some lists
 * depend on the current player: the next cities on the country and the plots on the VIP level. The
 * world city war has a table of its own, so its city lookup doesn't go through getWorldItem.
 */
#include "config/lookups/world_lookups.h"

#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "state/player.h"

using config::FileCheck;
using config::table;

namespace {

// Each cap leads to its right-hand neighbour, so 20 gives 40. The last cap, 100, and values that
// aren't in the list give -1. The caps must stay in ascending order, as the next entry is taken as
// the next step.
int levelCapAfter(int cap) {
  constexpr std::array kCaps{10, 20, 40, 60, 80, 100};
  for (size_t i = 1; i < kCaps.size(); ++i) {
    if (kCaps[i - 1] == cap) return kCaps[i];
  }
  return -1;
}

}  // namespace

XmlRecords WorldLookups::getWorldItems() { return table(XML_NAME::WorldMap).children("Object"); }
XmlRecord WorldLookups::getWorldItem(unsigned cityId) { return getWorldItems().byIdent(int(cityId)); }
std::string WorldLookups::getWorldName(unsigned cityId) { return getWorldItem(cityId).text("name"); }
std::string WorldLookups::getCropType(unsigned cityId) { return getWorldItem(cityId).text("type"); }
int WorldLookups::getCountryMaxLvl(unsigned cityId) { return getWorldItem(cityId).integerOr("maxLevel", -1); }
int WorldLookups::getCountryId(unsigned cityId) { return getWorldItem(cityId).integerOr("initCountryType", -1); }
// The background belongs to the city's "Troop" child, not to the city record itself.
std::string WorldLookups::getAreaBattleBack(unsigned cityId) {
  return getWorldItem(cityId).child("Troop").text("battleBg");
}

// Keeps the cities exactly one step up: a cap of 20 looks for "maxLevel" 40 and skips 60. Of
// these, a city stays only if "attackable" is 0 and its initial country is 0 or the player's own.
// After the last cap the search is for -1, which no ordinary level cap matches.
XmlRecords WorldLookups::getNextCityInfos(int maxLevel) {
  const auto isOpen = [](XmlRecord city) {
    const int country = city.integer("initCountryType");
    return city.integer("attackable") == 0 && (country == 0 || country == player::country());
  };
  return getWorldItems().where("maxLevel", levelCapAfter(maxLevel)).whereIf(isOpen);
}

// An empty list gives a ready text instead of names. Otherwise the table is walked once and
// `toCome` counts down with each name found, so that a comma follows only while more are expected.
// For "3,1" it starts at 2: feature 1 leaves 1 and gets a comma, feature 3 leaves 0 and gets none.
std::string WorldLookups::getCityFeature(std::string_view featureIds) {
  if (featureIds.empty()) return gameText("world.nocityfeature");
  std::multiset<int> listed;
  for (const std::string& id : TextTools::mySplit(featureIds, ',')) listed.insert(config::toInt(id));
  int toCome = int(listed.size());
  std::string names;
  for (XmlRecord feature : table(XML_NAME::CityFeature, FileCheck::Clear).children("Feature")) {
    if (listed.contains(feature.ident())) names += feature.text("name") + (--toCome > 0 ? "," : "");
  }
  return names;
}

// An area outside 1 to 5 has no root, so there are no items to list.
XmlRecords WorldLookups::getAreaItems(int area) { return StoreLookups::getAreaBack(area).children("Object"); }
XmlRecords WorldLookups::getResourceItems() { return table(XML_NAME::ResourceMap).children("Object"); }

XmlRecords WorldLookups::getWorldFightMapXml() {
  return table(XML_NAME::WorldFightMap, FileCheck::Clear).children("Object");
}
XmlRecord WorldLookups::getWorldFightCityInfoById(int cityId) {
  return config::loadedTable(XML_NAME::WorldFightMap).children("Object").byIdent(cityId);
}
XmlRecords WorldLookups::getWorldMapPlots() {
  return table(XML_NAME::Plot150).children("Plot").upTo("vipRestrict", player::vip());
}
// Searches all plots, including those that getWorldMapPlots holds back because of the VIP level.
// The flag changes only how the table is fetched, not which plot is matched.
XmlRecord WorldLookups::getWorldMapPlotById(int plot, bool checkFile) {
  return table(XML_NAME::Plot150, checkFile ? FileCheck::Set : FileCheck::Clear).children("Plot").byIdent(plot);
}
XmlRecord WorldLookups::getScourgeTypeInfoById(int ident) { return config::types("Scourge").byIdent(ident); }
XmlRecord WorldLookups::getScourgeEventInfoById(int event) {
  return table(XML_NAME::ScourgeEvent).children("Event").byIdent(event);
}
