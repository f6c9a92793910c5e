#pragma once

#include "config/xml_data.h"

// The field of the city defence battle.
struct CityDefenseLookups {
  static XmlRecord getCityBattleRobbersById(int ident);
};
