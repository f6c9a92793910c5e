#include "protocol/trials_tower.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(2627, load_trials_tower_info, loadTrialsTowerInfo)
KEEP(2628, enter_trials_tower, enterTrialsTower)
KEEP(2629, attack_trials_tower_npc, attackTrialsTowerNpc)
KEEP(2630, pass_trials_tower_layer, passTrialsTowerLayer)
EMPTY(2631, leave_trials_tower)
KEEP(2632, continue_rush_tower, continueRushTower)
KEEP(2633, load_tower_recruit_info, loadTowerRecruitInfo)
KEEP(2634, recruit_tower_general, recruitTowerGeneral)
KEEP(2635, load_tower_melt_info, loadTowerMeltInfo)
KEEP(2636, melt_soul, meltSoul)
KEEP(2637, tower_inspire, towerInspire)
KEEP(2638, autorush_tower_exchange, autoRushTowerExchange)
KEEP(2639, tower_npc_guide, towerNpcGuide)

}  // namespace Handlers
