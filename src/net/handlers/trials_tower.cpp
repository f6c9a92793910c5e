#include "protocol/trials_tower.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(load_trials_tower_info, loadTrialsTowerInfo)
KEEP(enter_trials_tower, enterTrialsTower)
KEEP(attack_trials_tower_npc, attackTrialsTowerNpc)
KEEP(pass_trials_tower_layer, passTrialsTowerLayer)
EMPTY(Packet_S2C_LeaveTrialsTower::kId, leave_trials_tower)
KEEP(continue_rush_tower, continueRushTower)
KEEP(load_tower_recruit_info, loadTowerRecruitInfo)
KEEP(recruit_tower_general, recruitTowerGeneral)
KEEP(load_tower_melt_info, loadTowerMeltInfo)
KEEP(melt_soul, meltSoul)
KEEP(tower_inspire, towerInspire)
KEEP(autorush_tower_exchange, autoRushTowerExchange)
KEEP(tower_npc_guide, towerNpcGuide)

}  // namespace Handlers
