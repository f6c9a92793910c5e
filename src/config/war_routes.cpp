#include "config/war_routes.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/world_lookups.h"
#include "config/texts.h"
#include "platform/log.h"
#include "protocol/world_city.h"
#include "state/containers.h"
#include "state/store/world_city.h"

using Protocol::WorldCityInfo;

namespace {

constexpr int kInBattle = 1;

// A city that the search has reached.
struct WorldBattleSearchCell {
  int cameFrom;
  int depth;  // roads from the destination
};
using Reached = std::map<int, WorldBattleSearchCell>;

std::map<int, WorldCityInfo> listedCities() {
  std::map<int, WorldCityInfo> cities;
  for (const WorldCityInfo& city : WorldCityStore::s_worldCityList.cities) cities.emplace(city.cityId, city);
  return cities;
}

bool isOurs(const WorldCityInfo& city) { return city.master == WorldCityStore::s_worldCityPlayerInfo.masterId; }

std::vector<int> roadsOf(XmlRecord city) {
  std::vector<int> neighbours;
  for (const std::string& id : TextTools::mySplit(city.chars("path"), ',')) neighbours.push_back(config::toInt(id));
  return neighbours;
}

// Breadth first from the destination, so that the links read in marching order from the army's city.
Reached searchBack(int from, int to) {
  const auto listed = listedCities();
  const auto friendly = [&](int id) { return listed.contains(id) && isOurs(listed.at(id)); };
  const XmlRecords warMap = WorldLookups::getWorldFightMapXml();
  Reached reached{{to, {-1, 0}}};
  for (std::deque<int> waiting{to}; !waiting.empty() && !reached.contains(from); waiting.pop_front()) {
    const int city = waiting.front();
    if (city != to && !friendly(city)) continue;
    const bool anyNeighbour = city == to && friendly(to);
    for (XmlRecord record : warMap.where("ident", city)) {
      for (int next : roadsOf(record)) {
        if (!anyNeighbour && !friendly(next) && !(next == from && listed.contains(from))) continue;
        if (reached.insert({next, {city, reached.at(city).depth + 1}}).second) waiting.push_back(next);
      }
    }
  }
  return reached;
}

}  // namespace

std::vector<int> WarRoutes::getCanMovetoCities(int leftOut) {
  auto listed = listedCities();
  std::vector<int> result;
  const auto consider = [&](int id) {
    const WorldCityInfo& city = listed[id];  // one that isn't listed belongs to side 0
    if (id != leftOut && (city.battleState == kInBattle || isOurs(city)) && !holds(result, id)) result.push_back(id);
  };
  for (const WorldCityInfo& city : WorldCityStore::s_worldCityList.cities) {
    const XmlRecord record = StoreLookups::getWorldMapCityItem(city.cityId);
    if (!record || !isOurs(city)) continue;
    for (int neighbour : roadsOf(record)) consider(neighbour);
    consider(city.cityId);
  }
  return result;
}

std::vector<std::string> WarRoutes::getWorldBattlePath(int from, int to) {
  const Reached reached = searchBack(from, to);
  if (!reached.contains(from)) return {};
  std::vector<std::string> route;
  std::string line;
  for (int city = from, roads = reached.at(from).depth; roads >= 0; city = reached.at(city).cameFrom, --roads) {
    route.push_back(std::to_string(city));
    line += route.back() + ",";
  }
  logDebug("%s", line.c_str());
  return route;
}
