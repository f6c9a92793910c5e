#include "protocol/cross_instance.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

RANGE(3797, 3816, cross_Instance_process) { raiseFlag(cmd); }

KEEP(3797, cross_instance_matching, s_crossInstanceMatching)
KEEP(3798, cross_instance_player_info, s_crossInstancePlayerInfo)
KEEP(3799, cross_instance_info, s_crossInstanceInfo)
KEEP(3801, cross_instance_lookup, s_crossInstanceLookup)
KEEP(3802, cross_instance_battle_result, s_crossInstanceBattleResult)
KEEP(3803, cross_instance_battle_result_notice, s_crossInstanceBattleResultNotice)
KEEP(3804, cross_instance_battle_reward, s_crossInstanceBattleReward)

KEEP_THEN(3805, cross_instance_buy_times, s_crossInstanceBuyTimes) {
  GlobelValue::s_crossInstancePlayerInfo.boughtAttacks = m.boughtAttacks;
}

}  // namespace Handlers
