// Rankings, fighting power and achievements.

#include "protocol/ranking.h"
#include "config/fight_power.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(load_rank_info, loadRankInfo)
KEEP(self_rank_info, selfRankInfo)
KEEP(rank_power_progress, rankPowerProress)
KEEP(load_chievement, achievementInfo)

ON_QUIET(rank_power_self_info, Packet_S2C_RankPowerSelfInfo) {
  GlobelValue::selfRankPowerInfo = m;
  logInfo("my fight Power = %d", m.fighting_power);
}

KEEP_THEN(rank_power_attri_info, rankPowerAtriInfo) {
  if (m.generals.empty()) FightPower::changeFormationAboutForce();
}

ON(draw_achieve_reward, Packet_S2C_DrawAchievementReward) { GlobelValue::achieveBool = m.result; }

}  // namespace Handlers
