#include "engine/notifications.h"
#include "net/handlers/rows.h"
#include "protocol/requests/world.h"
#include "state/new_world_data.h"

namespace Handlers {

ON_QUIET(newWorldStatus, Packet_S2C_NewWorld_Status) { NewWorldData::newWorld_status = m; }

ON_QUIET(newWorldEnter, Packet_S2C_NewWorld_Enter) {
  NewWorldData::newWorld_enter = m;
  if (m.result != NewWorldData::kOpen) return;
  notifications::post(NewWorldData::kEnteredEvent);
  Packet_C2S_NewWorld_GetPersonalScoreRank().send();
}

ON_QUIET(newWorldCityList, Packet_S2C_NewWorld_CityList) {
  NewWorldData::refreshCityInfo(m);
  raiseFlag(cmd);
  notifications::post(NewWorldData::kCitiesEvent);
}

ON_QUIET(newWorldLegionsRank, Packet_S2C_NewWorld_LegionRank) {
  NewWorldData::getLegionsRank(m);
  notifications::post(NewWorldData::kLegionsEvent);
}

// No screen shows this ranking.
ON_QUIET(newWorldPersonalScoreRank, Packet_S2C_NewWorld_PersonalScoreRank) {}

}  // namespace Handlers
