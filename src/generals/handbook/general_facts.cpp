#include "generals/handbook/general_facts.h"

#include "config/entity_manager.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "platform/log.h"
#include "protocol/evaluation.h"
#include "state/globel_value.h"

namespace generals::facts {

const XmlRecords& allGenerals() { return CCGameEntityManager::gameEntityManager->generals.records(); }

XmlRecords obtainableNamed(std::string_view name) {
  return allGenerals().where("name", name).whereIf([](XmlRecord each) { return !each.text("accessMethod").empty(); });
}

bool matchesSearch(XmlRecord general, const std::string& searchKey) {
  const std::string spelling = general.text("nameSpell"), name = general.text("name");
  const size_t inSpelling = spelling.find(searchKey), inName = name.find(searchKey);
  logDebug("--- searchKey = %s  nameSpell = %s  name = %s %d     %d", searchKey.c_str(), spelling.c_str(), name.c_str(),
           int(inSpelling), int(inName));
  return inSpelling != std::string::npos || inName != std::string::npos;
}

std::string occupationLine(XmlRecord general) {
  const XmlRecord occupation = TypeLookups::getOccupationInfo(general.integer("occupationType"));
  auto kindOf = [&](const char* place) {
    const XmlRecord soldier = StoreLookups::getSoldierInfo(occupation.integer(place));
    return soldier ? TypeLookups::getSoldierType(soldier.integer("type")).text("name") : "";
  };
  return gameText("general.handbook.text34", occupation.text("name"), kindOf("soldierId1"), kindOf("soldierId2"));
}

float shareOfUsers(i64 useCount) {
  const u32 users = GlobelValue::s_generalUserNum.userNum;
  return users ? float(useCount) / float(users) : 0;
}

}  // namespace generals::facts
