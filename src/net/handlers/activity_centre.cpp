#include "protocol/activity_centre.h"

#include "config/json_settings.h"
#include "config/texts.h"
#include "config/xml_data.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/activity_schedule.h"
#include "state/activity_hooks.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

using Texts = std::vector<std::string>;

void turnPointer(u32 slot) {
  constexpr u32 kDegreesPerSlot = 36;
  GlobelValue::spinWinRotate = slot * kDegreesPerSlot;
}

// Lists two neighbouring texts of a reward among the winnings, if it has them.
void listWinning(const Texts& reward, size_t first) {
  if (first + 1 < reward.size()) GlobelValue::spinRewardTextVector.push_back({reward[first], reward[first + 1]});
}

std::vector<Texts> splitEach(const Texts& texts) {
  std::vector<Texts> rows;
  for (const auto& text : texts) rows.push_back(TextTools::mySplit(text, ','));
  return rows;
}

int firstNumber(const Texts& texts) { return texts.empty() ? 0 : config::toInt(texts.front()); }

// Marks a target as claimed, from 0. The low byte counts those that are reached.
void changeStatusInfo(Packet_S2C_ActivityStatusInfo& list, i64 target) {
  constexpr int kFirstTargetBit = 8;
  if (target >= 0 && kFirstTargetBit + target < 32) list.status |= 1u << (kFirstTargetBit + target);
}

}  // namespace

KEEP(load_player_activity_info, ActInfo)
KEEP(backActivityDrawEventReward, s_backActivityDrawEventReward)
KEEP(backActivityDrawDaysReward, s_backActivityDrawDaysReward)
KEEP(backActivityEventInfo, s_backActivityEventInfo)
KEEP(backActivityDaysInfo, s_backActivityDaysInfo)
KEEP(activityNewLoginDaysInfo, s_ActivityNewLoginDaysInfo)
KEEP(activityNewEightMatrixDiagramInfo, s_ActivityNewEightMatrixDiagramInfo)
KEEP(activityNewEightMatrixDiagramDraw, s_ActivityNewEightMatrixDiagramDraw)
KEEP(activity_instance_info, activity_cam_info)
KEEP(activity_use_chest, activityChest)
KEEP(activity_BroadCast, s_activityBroadCast)
KEEP(activity_pay_reward, chargeRewardLoadByOne)
KEEP(activity_pay_reward_receive, payRewardByOne)
KEEP_THEN(activity_pay_reward_appstore_info, s_NewLoginInfo) { GlobelValue::g_NewLoginActivityState = false; }

// The server doesn't tell the lists again once a reward is taken. Days and ranks count from 1.
KEEP_THEN(activity_reward_info, activityRewardInfo) {
  using G = GlobelValue;
  switch (m.type) {
    case 10: changeStatusInfo(G::activityUpLevelStatusInfo, m.value); break;
    case 11: changeStatusInfo(G::activityAdvancementStatusInfo, m.value); break;
    case 12: G::activitybubugaosheng.value = 0; break;
    case 14: G::activityshilianta.value = 0; break;
    case 15: changeStatusInfo(G::activityLoadRewardStatusInfo, i64{m.value} - 1); break;
    case 21: changeStatusInfo(G::g_activityVipLevelStatusInfo, m.value); break;
    case 47: changeStatusInfo(G::g_activityMasterUpLvlInfo, m.value); break;
  }
}

EMPTY(2909, activity_speaker_num)
EMPTY(2910, activity_speaker_use)
EMPTY(2920, activity_pay_reward_appstore)

ON(draw_activity_reward, Packet_S2C_DrawActivityReward) {
  auto& counts = GlobelValue::ActInfo.rewardCounts;
  if (auto* entry = findBy(counts, &ActivityRewardCount::ident, m.ident)) {
    ++entry->count;
  } else {
    counts.push_back({m.ident, 1});
  }
}

ON(activityVipButler, Packet_S2C_ActivityVipButler) { ActivityHooks::butlerInfo(m); }

// The lucky dials

KEEP(activity_rotary_draw_load, spinRotaryDrawLoad)
KEEP(activity_rotary_draw_third_load, g_activityRotaryDrawThirdLoad)

KEEP_THEN(activity_rotary_draw, spinRotaryDraw) {
  countDown(GlobelValue::spinRotaryDrawLoad.boxesLeft);
  if (m.index < GlobelValue::saveReword.size()) listWinning(GlobelValue::saveReword[m.index], 0);
  turnPointer(m.index);
}

KEEP_THEN(activity_rotary_draw_third, g_activityRotaryDrawThird) {
  const auto& dials = GlobelValue::s_sevenSpinReward;
  if (m.slot < dials.size() && m.option < dials[m.slot].size()) listWinning(dials[m.slot][m.option], 1);
  for (const auto& extra : GlobelValue::s_getRewardExt) {
    const Texts pieces = TextTools::mySplit(extra, '*');
    if (pieces.size() == 2) listWinning(pieces, 0);
  }
  turnPointer(m.slot);
}

ON(activity_rotary_draw_info, Packet_S2C_ActivityRotaryInfo) {
  GlobelValue::spinStartTime = m.startTime;
  GlobelValue::spinEndTime = m.endTime;
  logDebug("drawInfo : %s", m.config.c_str());
  auto lists = JsonSettings::parseJson(m.config);
  GlobelValue::spinReward = splitEach(lists["reward"]);
  GlobelValue::spinExpendNum = splitEach(lists["expend_num"]);
  GlobelValue::costlimit = firstNumber(lists["costlimit"]);
  GlobelValue::costgolden = firstNumber(lists["cost_golden"]);
  GlobelValue::costgoldenincrease = firstNumber(lists["cost_golden_increase"]);
  logDebug("test : %d", int(lists["costlimit"].size()));
}

}  // namespace Handlers
