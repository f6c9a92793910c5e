#pragma once

#include "citywar/defence/battle_map.h"
#include "host/server/sample.h"
#include "protocol/requests/city_defense.h"
#include "state/globel_value.h"
#include "support/robot.h"

// The veteran is in the line-up of a running battle.
inline Robot& joinBattle(Robot& r) {
  Packet_C2S_CityDefenseBattleReEnter().send();
  return r.answered();
}

inline autoplay::Cell ownCell() { return citywar::defence::cellOf(*citywar::defence::ownFighter()); }

inline Robot& tapCell(Robot& r, autoplay::Cell cell) {
  return r.tapTag(citywar::defence::CityBattleFightLayer::tagOf(cell));
}
