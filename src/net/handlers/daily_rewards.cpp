#include "protocol/daily_rewards.h"

#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/tasks.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

enum RewardType : u32 { kOnce, kOnline, kOffline, kLogin, kFirstPay, kSuperFirstPay };

// Up to these a drawn reward is followed by another.
constexpr i32 kLastOnceWithNext = 58;
constexpr i32 kLastOnlineWithNext = 19;
constexpr i32 kFirstPayDrawn = 3;

}  // namespace

KEEP_THEN(vitality_info, vitalityInfo) {
  GlobelValue::vitalityOnDo.clear();
  for (VitalityItem& item : m.items) GlobelValue::vitalityOnDo[item.taskIdent] = &item;
}

EMPTY(2888, vitality_reward_remind)
ON(vitality_reward_get, Packet_S2C_VitalityRewardGet) {}

ON_QUIET(online_reward_index, Packet_S2C_OnlineRewardIndex) {
  logDebug("rewardIndex.type=%d,ident=%d", m.rewardType, m.ident);
  Packet_S2C_OnlineRewardIndex* const byType[] = {&GlobelValue::onceReward, &GlobelValue::onlineReward,
                                                  &GlobelValue::offlineReward, &GlobelValue::loginReward};
  if (m.rewardType < std::size(byType)) *byType[m.rewardType] = m;
  if (m.rewardType == kOnce) Packet_C2S_ActivityDailyNewLoginInfo().send();
}

KEEP_THEN(online_reward_ok, s_onlineRewardOK) {
  switch (m.rewardType) {
    case kOnce:
      if (m.value <= kLastOnceWithNext) Packet_C2S_OnlineRewardBetaIndex().send();
      break;
    case kOnline:
      if (m.value <= kLastOnlineWithNext) Packet_C2S_OnlineRewardIndex().send();
      break;
    case kOffline: GlobelValue::offlineReward.ident = 0; break;
    case kLogin: GlobelValue::loginReward.ident = 0; break;
    case kFirstPay: GlobelValue::s_firstPay.value = kFirstPayDrawn; break;
    case kSuperFirstPay: GlobelValue::s_supperFirstPay.value = m.value; break;
  }
}

KEEP(online_reward_status, onlineRewardStatus)

KEEP_THEN(draw_online_reward, s_drawOnlineReward) {
  auto& status = GlobelValue::onlineRewardStatus;
  status.requiredMinutes = m.requiredMinutes;
  status.elapsedSeconds = 0;
  status.receivedAt.setNow();
}

ON(draw_vip_reward, Packet_S2C_DrawOnlineVipReward) {}
KEEP(buy_vip_reward_gift, s_buyVipRewardGift)
KEEP(get_draw_seven_reward, s_drawSevenReward)
KEEP(draw_seven_task_info, s_drawSevenTaskInfo)
KEEP(draw_seven_task_num_reward, s_drawSevenTaskNumReward)
KEEP(draw_seven_task_num_info, s_drawSevenTaskNumInfo)

}  // namespace Handlers
