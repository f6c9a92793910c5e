#pragma once

#include "protocol/city.h"
#include "state/globel_value.h"

// Gives the player's city that building, without an answer of the server.
inline void setBuildingLevel(int buildingId, int level) {
  static std::map<int, Protocol::CityBuilding> buildings;
  buildings[buildingId] = {u32(buildingId), 0, u16(level)};
  GlobelValue::buildings[buildingId] = &buildings[buildingId];
}
