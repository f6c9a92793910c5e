// Rankings, fighting power and achievements.

#include "protocol/ranking.h"
#include "config/fight_power.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(2447, load_rank_info, loadRankInfo)
KEEP(2448, self_rank_info, selfRankInfo)
KEEP(2451, rank_power_progress, rankPowerProress)
KEEP(2477, load_chievement, achievementInfo)

ON_QUIET(2449, rank_power_self_info, Packet_S2C_RankPowerSelfInfo) {
  GlobelValue::selfRankPowerInfo = m;
  logInfo("my fight Power = %d", m.fighting_power);
}

KEEP_THEN(2450, rank_power_attri_info, rankPowerAtriInfo) {
  if (m.generals.empty()) FightPower::changeFormationAboutForce();
}

ON(2478, draw_achieve_reward, Packet_S2C_DrawAchievementReward) { GlobelValue::achieveBool = m.result; }

}  // namespace Handlers
