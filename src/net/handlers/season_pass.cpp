#include "protocol/season_pass.h"

#include "config/lookups/activity_lookups.h"
#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

void gainExperience(u32 gained) {
  auto& pass = GlobelValue::s_passportInfo;
  u64 exp = u64(pass.exp) + gained;
  while (true) {
    const int need = PassportLevels::getCurlvExpNeed(pass.level);
    if (need <= 0 || exp < u64(need)) break;
    // Where all levels cost the same they are taken in one step, however much was gained.
    const u64 levels = pass.level >= PassportLevels::kEvenFrom ? exp / need : 1;
    pass.level += u32(levels);
    exp -= levels * need;
  }
  pass.exp = u32(exp);
}

void markRewarded(bool daily, u32 taskId) {
  constexpr i32 kRewarded = -1;
  for (auto& task : daily ? GlobelValue::s_passportDaylyTaskInfo.tasks : GlobelValue::s_passportWeekTaskInfo.tasks) {
    if (task.taskId == taskId) task.state = kRewarded;
  }
}

}  // namespace

KEEP(passportInfo, s_passportInfo)
KEEP(passport_dayly_task_info, s_passportDaylyTaskInfo)
KEEP(passport_week_task_info, s_passportWeekTaskInfo)
KEEP_THEN(passport_get_level_reward, s_passportGetLevelReward) {
  GlobelValue::s_passportInfo.rewardMark = m.rewardMark;
}
KEEP(passport_recharge, s_passportRecharge)

KEEP_THEN(passport_addexp, s_passportAddExp) { gainExperience(m.exp); }

KEEP_THEN(passport_get_task_reward, s_passportGetTaskReward) { markRewarded(m.daily != 0, m.taskId); }

KEEP_THEN(passport_upgrade_by_item, s_passportUpgradeByItem) { GlobelValue::s_passportInfo.upgraded = 1; }

KEEP_THEN(passport_use_secretorder, s_passportUseSecretorder) {
  GlobelValue::s_passportInfo.secretOrders = m.secretOrders;
  markRewarded(m.daily != 0, m.taskId);
}

}  // namespace Handlers
