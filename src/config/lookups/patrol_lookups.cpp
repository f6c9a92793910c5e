/*
 * Reads the Patrol table, which holds areas, locations and persons. The name getters read one list
 * each. getPatrolCombInfos walks the persons, since the bonuses hang under them, and combination()
 * turns each kept bonus into display texts, resolving its area and location ids through those same
 * getters. A silver reward depends on the city level at the moment of the call, so a stored result
 * goes stale when that level changes.
 */
#include "config/lookups/patrol_lookups.h"

#include "config/colours.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "state/player.h"

namespace {

XmlRecords areas() { return config::table(XML_NAME::Patrol).section("Areas", "Area"); }
XmlRecords locations() { return config::table(XML_NAME::Patrol).section("Locations", "Location"); }
XmlRecords persons() { return config::table(XML_NAME::Patrol).section("Persons", "Person"); }

PatrolCombie combination(XmlRecord person, XmlRecord bonus, XmlRecord reward) {
  PatrolCombie result;
  result.costType = reward.integer("costType");
  result.area = PatrolLookups::getPatrolAreaName(bonus.integer("areaId"));
  result.location = PatrolLookups::getPatrolLocationName(bonus.integer("locationId"));
  result.person = person.text("name");
  if (result.costType == cost_type::kSilver) {
    result.rewardText = gameText("dialog.gift.text6");
    // Widened to 64 bits before the product, so that a large value can't overflow an int: 500 at
    // city level 20 gives "10000".
    result.rewardValue = std::to_string(i64{reward.integer("value")} * player::cityLevel());
  } else if (const XmlRecord item = StoreLookups::getItemInfo(reward.integer("value"));
             item && result.costType == cost_type::kItem) {
    result.rewardText = item.text("name");
    // For an item this field carries the colour of its quality, not a number.
    result.rewardValue = ColourTools::getQualityColor(item.integer("qualityType"));
  }
  return result;
}

}  // namespace

std::vector<std::string> PatrolLookups::getPatrolAllArea() { return areas().texts("name"); }
std::vector<std::string> PatrolLookups::getPatrolAllLocation() { return locations().texts("name"); }
std::vector<std::string> PatrolLookups::getPatrolAllPerson() { return persons().texts("name"); }
std::string PatrolLookups::getPatrolAreaName(int area) { return areas().byIdent(area).text("name"); }
std::string PatrolLookups::getPatrolLocationName(int location) { return locations().byIdent(location).text("name"); }

std::vector<PatrolCombie> PatrolLookups::getPatrolCombInfos() {
  std::vector<PatrolCombie> all;
  for (XmlRecord person : persons()) {
    for (XmlRecord bonus : person.children("Bonus")) {
      const XmlRecord reward = bonus.child("Reward");
      // A bonus without a reward or with area 0 is left out.
      if (reward && bonus.integer("areaId") != 0) all.push_back(combination(person, bonus, reward));
    }
  }
  return all;
}
