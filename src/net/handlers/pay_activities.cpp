#include "protocol/pay_activities.h"

#include "config/fight_power.h"
#include "config/lookups/state_lookups.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/account.h"
#include "protocol/activity_schedule.h"
#include "protocol/character.h"
#include "protocol/general.h"
#include "protocol/requests/activities.h"
#include "state/events.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/step_orders.h"
#include "state/wearer.h"

namespace Handlers {

namespace {

constexpr u8 kGoldPlan = 27;
constexpr u8 kSilverPlan = 34;
constexpr u32 kSteps = 12;

void noteStep(u32 step, Packet_S2C_ActivityDay& schedule, u8& running) {
  if (!running || schedule.type != StepOrders::latest) return;
  schedule.value |= 1 << step;
  if (schedule.value == (1 << kSteps) - 1) running = false;
}

}  // namespace

ON_QUIET(pay_Activity_State, Packet_S2C_PayActivityState) {
  GlobelValue::pay_activityState = m.closed == 0;
  if (m.closed == 0) GlobelValue::activityIsOpen = true;
}

KEEP_THEN(pay_Activity_Load, chargeRewardLoad) {
  constexpr int kMostTiers = 20;
  logDebug("MAX_PAY_ACTIVITY_COUNT=%d,startTime=%d,endTime=%d,totalGold=%d,paCount=%d", kMostTiers, m.startTime,
           m.endTime, m.totalGold, m.count);
}

KEEP_THEN(pay_Activity_DrawReward, payDrawReward) { logDebug("ret=%d", m.result); }

KEEP_THEN(load_consume_reward, g_activityLoadConsumeReward) {
  logDebug("index:%d", m.index);
  logDebug("cost_coins:%d", m.costCoins);
  logDebug("count:%d", int(m.tiers.size()));
  for (int i = 0; i < std::ssize(m.tiers); ++i) {
    logDebug("reward%d golden_coins:%d", i, m.tiers[i].goldenCoins);
    logDebug("reward%d get_state:%d", i, m.tiers[i].getState);
  }
}

KEEP(get_consume_reward_reply, g_getConsumeRewardReply)
// Here, since he may have left the steps by now.
KEEP_THEN(get_Activity_Draw_Reward, s_activityDrawReward) {
  if (m.step >= kSteps) return;
  noteStep(m.step, GlobelValue::s_everyStep, GlobelValue::s_everyStepState);
  noteStep(m.step, GlobelValue::s_newEveryStep, GlobelValue::s_newEveryStepState);
}
KEEP(sea_fest_exchange_gift, s_seaFestExchangeGift)
KEEP(rebuild_General_Info, s_rebuildGeneralInfo)
KEEP(smelt_draw_reward, s_smeltDrawReward)
KEEP(get_smelt_info, s_smeltInfo1)
KEEP(load_epiphany_info, s_loadEpiphanyInfo)
KEEP(get_epiphany_reward, s_getEpiphanyReward)
IN_PLACE(load_Activity_Shake_Info, activityShakeInfo)
KEEP_THEN(activity_Shake, activeShakeReward) { ++GlobelValue::activityShakeInfo.shakesUsed; }
FLAG(Packet_S2C_ShakeFailed::kId, shake_Failed)

ON(buy_Investment, Packet_S2C_BuyInvestment) {
  if (m.activityType == kGoldPlan) GlobelValue::s_buyInvestment = m;
  if (m.activityType == kSilverPlan) GlobelValue::s_buySilverIInvestment = m;
  if (m.result == 0) return;
  // Told here, since he may have left the plans by now. Which one is his, only the list says.
  events::post(events::kToast, events::Toast{gameText("rich.label.comupter"), "0x00ff00"});
  Packet_C2S_Investment_Info::of(m.activityType).send();
}

ON(load_Investment_Info, Packet_S2C_InvestmentInfo) {
  if (m.activityType == kGoldPlan) GlobelValue::s_investInfoStatus = m;
  if (m.activityType == kSilverPlan) GlobelValue::s_silverInvestInfoStatus = m;
}

KEEP_THEN(rebuild_General, s_rebuildGeneral) {
  // He begins anew. If he still stands in a formation, that brings him back.
  addPower(FightPower::formationAboutFightForce(int(m.general.generalId), FightPower::kGeneralRemoved));
  roster::reloadRoster();
  StateLookups::ResetFormations();
}

EMPTY(3227, extreme_vip_reward_draw)
EMPTY(3228, extreme_vip_buy)

KEEP_THEN(use_cash_gift, s_useCashGift) {
  auto& account = GlobelValue::accinfo;
  if (m.vipLevel != account.vipLevel) {
    GlobelValue::s_lastVipLvl = account.vipLevel;
    account.vipLevel = GlobelValue::charInfo.vipLevel = u8(m.vipLevel);
    GlobelValue::s_isShowVipUPLvl = true;
  }
  account.rechargeTotal += m.gold;
}

}  // namespace Handlers
