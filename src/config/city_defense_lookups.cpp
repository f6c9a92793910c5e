/*
 * Finds a "Robber" record of the city battle by ident in the CityFightMap_150 table.
 */
#include "config/city_defense_lookups.h"

#include "config/xml_config.h"

XmlRecord CityDefenseLookups::getCityBattleRobbersById(int ident) {
  return config::table(XML_NAME::CityFightMap_150, config::FileCheck::Clear).children("Robber").byIdent(ident);
}
