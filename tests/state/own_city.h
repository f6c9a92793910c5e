#pragma once

#include "net/protocol/city.h"
#include "state/globel_value.h"

inline void setBuildingLevel(int buildingId, int level) {
  static std::map<int, Protocol::CityBuilding> buildings;
  buildings[buildingId].level = level;
  GlobelValue::buildings[buildingId] = &buildings[buildingId];
}
