/*
 * Answers questions about the numbered battle fields from one table per map, and about the world
 * map, skills and tasks from one common table each.
 */
#include "config/lookups/cross_server_lookups.h"

#include "config/texts.h"
#include "config/xml_config.h"

using config::table;

namespace {

constexpr int kMaps = 7;

// The tables of the maps must stay consecutive in XML_NAME, starting at WarChengdu: map 3 reads
// WarChengdu + 2. The range check keeps map 0 or 8 from picking an unrelated table.
XmlRecord field(int map) { return map >= 1 && map <= kMaps ? table(XML_NAME::WarChengdu + (map - 1)) : nullptr; }
// Splits "3,4|5,6" into the cells "3,4" and "5,6"; the coordinates stay text.
std::vector<std::string> cells(int map, std::string_view kind) {
  return TextTools::mySplit(field(map).child(kind).content(), '|');
}

}  // namespace

XmlRecords CrossServerLookups::getCSBattleGateInfo(int map) { return field(map).children("Gate"); }
std::vector<std::string> CrossServerLookups::getCSBattleCamp(int map) { return cells(map, "Camp"); }
std::vector<std::string> CrossServerLookups::getCSBattleWaterTile(int map) { return cells(map, "Water"); }
std::vector<std::string> CrossServerLookups::getCSBattleMoveAbleTile(int map) { return cells(map, "Movable"); }
std::vector<std::string> CrossServerLookups::getCSBattleReborns(int map) { return cells(map, "Reborn"); }
std::vector<std::string> CrossServerLookups::getCSBattleObserve(int map) { return cells(map, "Observe"); }
XmlRecord CrossServerLookups::getSmallMapInfo(int mapId) {
  return table(XML_NAME::WarWorldMap).children("Object").find("mapId", mapId);
}
XmlRecord CrossServerLookups::getCSBattleSkill(int ident) {
  return table(XML_NAME::WarSkill).children("WarSkill").byIdent(ident);
}
XmlRecords CrossServerLookups::getCSBattleTask() { return table(XML_NAME::WarTask).children("Task"); }
