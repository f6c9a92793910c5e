#include "protocol/world_boss.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

RANGE(3887, 3916, crossServerWordBoss) { raiseFlag(cmd); }
LAYOUT(Packet_S2C_CrossServerWorldBossSava)

KEEP(cross_server_world_boss_status, s_crossServerWorldBossStatus)
KEEP(cross_server_world_boss_player_info, s_crossServerWorldBossPlayerInfo)
KEEP(cross_server_world_boss_info, s_crossServerWorldBossInfo)
KEEP(cross_server_world_boss_rank_info, s_crossServerWorldBossRankInfo)

KEEP_THEN(cross_server_world_boss_battle, s_crossServerWorldBossBattle) {
  GlobelValue::s_crossServerWorldBossPlayerInfo.attacksUsed = m.attacksUsed;
}

KEEP_THEN(cross_server_world_boss_buy_times, s_crossServerWorldBossBuyTimes) {
  GlobelValue::s_crossServerWorldBossPlayerInfo.attacksUsed = m.attacksUsed;
  GlobelValue::s_crossServerWorldBossPlayerInfo.lotsBought = m.lotsBought;
}

KEEP_THEN(cross_server_world_boss_auto_attack, s_crossServerWorldBossAutoAttack) {
  GlobelValue::s_crossServerWorldBossPlayerInfo.damageTotal = m.damageTotal;
  GlobelValue::s_crossServerWorldBossPlayerInfo.autoAttacking = m.autoAttacking;
}

KEEP_THEN(cross_server_world_boss_achieve_reward, s_crossServerWorldBossAchieveReward) {
  GlobelValue::s_crossServerWorldBossPlayerInfo.achievementIds.push_back(m.achievementId);
}

}  // namespace Handlers
