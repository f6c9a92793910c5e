#pragma once

// The announced mass battles, city by city.

#include "protocol/guild_war.h"
#include "pvp/parts.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"

namespace pvp::mass {

// Null once the server has withdrawn it.
inline const Protocol::Packet_S2C_MutiBattleMsg* chosenCity() {
  const size_t index = GlobelValue::multiBattleIndex;
  return index < GlobelValue::mutiBattleMsgs.size() ? &GlobelValue::mutiBattleMsgs[index] : nullptr;
}

// Null if fewer are announced.
inline const Protocol::CropsBattle* battle(size_t place) {
  const auto* city = chosenCity();
  return city && place < city->battles.size() ? &city->battles[place] : nullptr;
}
inline const Protocol::CropsBattle* firstBattle() { return battle(0); }

inline bool isAgainstGarrison() { return firstBattle() && firstBattle()->defenderKind == 0; }

inline std::string attackerName() { return firstBattle() ? std::string(firstBattle()->attackName) : ""; }

inline std::string defenderName() {
  if (isAgainstGarrison()) return CCDataTools::getWorldName(chosenCity()->groupId);
  return firstBattle() ? std::string(firstBattle()->defenseName) : "";
}

}  // namespace pvp::mass
