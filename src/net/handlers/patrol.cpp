#include "protocol/patrol.h"

#include "net/handlers/rows.h"
#include "state/containers.h"
#include "state/find_marks.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP_THEN(patrol_info, patrolInfo) { markFound(Found::Patrol); }
KEEP(patrol_reward, patrolReward)

ON(patrol_refresh, Packet_S2C_PatrolRefresh) {
  auto& patrol = GlobelValue::patrolInfo;
  u32* const choices[] = {&patrol.areaId, &patrol.locationId, &patrol.personId};
  if (m.refreshPos < std::size(choices)) *choices[m.refreshPos] = m.refreshValue;
  GlobelValue::refreshPos = m.refreshPos;
}

ON_QUIET(patrol_npc_info, Packet_S2C_PatrolNPCInfo) {
  GlobelValue::patrolNpcInfos.insert(GlobelValue::patrolNpcInfos.end(), m.npcs.begin(), m.npcs.end());
}

ON(patrol_npc_add, Packet_S2C_PatrolNpcAdd) { GlobelValue::patrolNpcInfos.push_back(m.npc); }

ON_QUIET(patrol_npc_choose, Packet_S2C_PatrolNPCChoose) {
  if (auto* npc = findBy(GlobelValue::patrolNpcInfos, &PatrolNpcInfo::npcId, m.npcId)) npc->chooseValue = m.chooseValue;
}

}  // namespace Handlers
