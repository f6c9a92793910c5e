#include "protocol/festival.h"

#include "config/lookups/reward_lookups.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"
#include "state/activity_data.h"
#include "state/activity_hooks.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/sign_in.h"

namespace Handlers {

namespace {

// The percentage that a yield or a price of this kind is taken by.
i32 bonusPercent(size_t kind, double factor) {
  const auto whole = [](double value) { return static_cast<i32>(std::min(value, 1e9)); };
  switch (kind) {
    case 4:
    case 5: return 200 - whole(factor);
    case 8:
    case 9: return 100 - whole(std::round(factor * 100));
    default: return 100 + whole(std::round(factor * 100));
  }
}

const char* bannerFrames(const std::string& imageName) {
  constexpr std::pair<const char*, const char*> kBanners[] = {
      {"c168.png", "f147,f148"}, {"c169.png", "f153,f154"}, {"c174.png", "f158,f157"}, {"c175.png", "f160,f164"}};
  for (const auto& [image, frames] : kBanners) {
    if (imageName == image) return frames;
  }
  return "f147,f146";
}

// The super first recharge counts as reached once any gold was recharged.
void noteRecharge(u32 gold) {
  constexpr u8 kSuperFirstPay = 23;
  auto& day = GlobelValue::s_supperFirstPay;
  if (day.type == kSuperFirstPay && gold > 0 && day.value <= 0) day.value = 1;
}

void tell(const std::string& text) { events::post(events::kToast, events::Toast{text, "0x00ff00"}); }

void tellSignedDay(const SignInMonth::Day& day) {
  constexpr int kItem = 6, kGeneral = 7, kCountedItem = 23;
  const auto texts = day.type == kGeneral ? RewardLookups::getRewardIconPathAndNameAndCount2(day.type, day.value)
                                          : RewardLookups::getRewardIconPathAndNameAndCount(
                                                day.type == kCountedItem ? kItem : day.type, day.value, true);
  if (texts[1].empty()) return;
  const bool isThing = day.type == kGeneral || texts[3] == "1";
  const bool doubled = day.doubledFromVip > 0 && player::vip() >= day.doubledFromVip;
  const i64 amount = (isThing ? 1 : i64{day.value}) * (doubled ? 2 : 1);
  tell(gameText("sign.in.activity.text7") + texts[1] + "*" + std::to_string(amount));
}

}  // namespace

// The festival

KEEP_THEN(load_festival_info, loadFestivalInfo) {
  for (size_t kind = 0; kind < m.bonuses.size(); ++kind) {
    const bool active = m.bonuses[kind] > 0;
    GlobelValue::s_acitivityFestivalAdd[i32(kind)] = {active, active ? bonusPercent(kind, m.bonuses[kind]) : 0};
  }
}

KEEP_THEN(draw_festival_gift, drawFestivalGift) {
  if (m.result == 0) countDown(GlobelValue::loadFestivalInfo.giftsLeft);
}

LAYOUT(Packet_S2C_FestivalStat)
HANDLER(Packet_S2C_FestivalStat::kId, festival_stat) {
  read(buf, GlobelValue::festivalStat);
  GlobelValue::activityIsOpen = true;
  const std::string& name = GlobelValue::festivalStat.festivalName;
  logDebug("FEST LEN=%d,FEST NAME=%s", int(name.size()), name.c_str());
  Answers::clear(Packet_S2C_LoadFestivalInfo::kId);
  Packet_C2S_LoadFestivalInfo().send();
}

ON_QUIET(festival_Activity_State, Packet_S2C_FestivalActivityState) {
  logInfo("festivalActivityState.startTime=");
  logInfo("festivalActivityState.endTime=");
  if (m.state <= 1) m.state = !m.state;
  logDebug("festivalActivityName=%s", m.activityName.c_str());
  logDebug("festivalActivityState=%d", m.state);
  logDebug("imageName=%s", m.imageName.c_str());
  m.imageName = bannerFrames(m.imageName);
  GlobelValue::festivalActivityState = m;
}

KEEP(festival_Activity_Load, festivalActivityInfo)

ON_QUIET(festival_Activity_DrawReward, Packet_S2C_FestivalActivityDrawReward) {
  if (m.result == 0) raiseFlag(cmd);
}

// Logging in, signing in and exchanges

KEEP(seven_days_login_reward_info, g_sevenDaysLoginRewardInfo)
KEEP(exchangeSuperSkillRewad, s_exchangeSuperSkillReward)
IN_PLACE(load_activity_sign_info, g_loadActivitySignInfo)

// He may have left the calendar by now.
KEEP_THEN(activity_sign_in, g_activitySignIn) {
  constexpr u8 kToday = 0, kMadeUp = 1;
  auto& month = GlobelValue::g_loadActivitySignInfo;
  if (m.kind == kToday) month.lastSignedDay = month.today;
  if (m.kind <= kMadeUp) tell(gameText(m.kind == kToday ? "sign.in.activity.text6" : "sign.in.activity.text8"));
  const u32 added = m.signedDays & ~std::exchange(month.signedDays, m.signedDays);
  for (int i = 0; const SignInMonth::Day& day : SignInMonth::getCurMonthSignInfo()) {
    if (i < 32 && added >> i & 1) tellSignedDay(day);
    ++i;
  }
}

KEEP_THEN(activityConsumeOrderReward, g_activityConsumeOrderReward) {
  GlobelValue::g_activityOrderConsume.value = m.status;
}

KEEP_THEN(get_seven_days_login_reward, g_getSevenDaysLoginReward) {
  if (auto* reward = findBy(GlobelValue::g_sevenDaysLoginRewardInfo.rewards, &SevenDaysLoginReward::day, m.day))
    reward->drawn = 1;
}

KEEP_THEN(activitySeaFestLimitNum, s_activitySeaFestLimitNum) {
  for (const auto& goods : m.limits) ActivityData::getInstance()->idMap[goods.ident] = goods.limit;
}

// Recharging

LAYOUT(Packet_S2C_GetRechargeReward)
HANDLER(Packet_S2C_GetRechargeReward::kId, get_recharge_reward) {
  constexpr u32 kDrawn = 2, kState = 3;  // the amount recharged today stands above the state
  u32& status = GlobelValue::g_activityEveryDayRechargeStatusInfo.status;
  status = (status & ~kState) | kDrawn;
  raiseFlag(cmd);
}

KEEP_THEN(activityDailyRechargeInfo, g_activityDailyRechargeInfo) {
  GlobelValue::g_activityContunityPay.value = m.value;
  noteRecharge(m.rechargeGold);
}

KEEP_THEN(activityDailyRechargeRewardNew, s_activityDailyRechargeNew) {
  GlobelValue::g_activityContunityPayNew.value = m.value;
  noteRecharge(m.rechargeGold);
}

KEEP(activityDailyRechargeRewardDraw, s_activityDailyRechargeRewardDraw)
KEEP(activityDailyRechargeNewInfo, s_activityDailyRechargeNewInfo1)

KEEP_THEN(activityDailyRechargeChoose, s_activityDailyChoose) {
  GlobelValue::s_activityDailyRechargeNewInfo1.choice = m.choice;
}

KEEP_THEN(activityDailyRechargeSup, s_activityDailySup) {
  GlobelValue::s_activityDailyRechargeNewInfo1.choice = m.choice;
}

KEEP_THEN(activityNewFirstPay, s_activityNewFirstPay) { ActivityHooks::firstPayUsed(m); }

KEEP_THEN(activityNewFirstPayInfo, s_activityNewFirstPayInfo) { ActivityHooks::firstPaysUsed(m); }

}  // namespace Handlers
