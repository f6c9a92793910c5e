#include "protocol/cross_instance.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

RANGE(3797, 3816, cross_Instance_process) { raiseFlag(cmd); }

KEEP(cross_instance_matching, s_crossInstanceMatching)
KEEP(cross_instance_player_info, s_crossInstancePlayerInfo)
KEEP(cross_instance_info, s_crossInstanceInfo)
KEEP(cross_instance_lookup, s_crossInstanceLookup)
KEEP(cross_instance_battle_result, s_crossInstanceBattleResult)
KEEP(cross_instance_battle_result_notice, s_crossInstanceBattleResultNotice)
KEEP(cross_instance_battle_reward, s_crossInstanceBattleReward)

KEEP_THEN(cross_instance_buy_times, s_crossInstanceBuyTimes) {
  GlobelValue::s_crossInstancePlayerInfo.boughtAttacks = m.boughtAttacks;
}

}  // namespace Handlers
