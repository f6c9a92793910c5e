// The official post, vassals and lord.

#include "protocol/official.h"
#include "net/handlers/rows.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(load_follower_info_by_id, s_followerInfo)
KEEP(load_majesty_info, s_majestyInfo)

KEEP_THEN(load_officialposition, officialPosition) {
  clearOwned(GlobelValue::followerIdNameList);
  GlobelValue::followerIdNameMap.clear();
}

ON(draw_salary, Packet_S2C_DrawSalary) {
  GlobelValue::drawSalaryRet = m.result;
  if (m.result == 0) GlobelValue::officialPosition.salaryDrawn = 1;
}

ON(geste_to_prestige, Packet_S2C_GesteToPrestige) { setCooldown(Slot::Merit, m.cooldown); }

ON(give_up_follower, Packet_S2C_GiveUpFollower) {
  GlobelValue::giveUpFollowerRet = m.result;
  if (m.result != 0) return;
  eraseFirst(GlobelValue::followerIdNameList, findOwned(GlobelValue::followerIdNameMap, GlobelValue::giveUpFollowerId));
  eraseOwned(GlobelValue::followerIdNameMap, GlobelValue::giveUpFollowerId);
}

KEEP_THEN(load_sub_city_reward_draw, s_subcityRwardDraw) {
  GlobelValue::s_followerInfo.subCityReward = m.subCityReward;
}

KEEP_THEN(load_majesty_reward_draw, s_majestyRewardDraw) {
  (m.kind ? GlobelValue::s_majestyInfo.draws1 : GlobelValue::s_majestyInfo.draws0) = m.drawsLeft;
}

}  // namespace Handlers
