#include "protocol/activity_schedule.h"

#include "config/json_settings.h"
#include "net/handlers/activity_content.h"
#include "net/handlers/rows.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/generals.h"
#include "state/activity_data.h"
#include "state/activity_hooks.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

using G = GlobelValue;

// What a schedule entry sets off.
enum Acts : unsigned {
  kAnnounces = 1 << 0,   // lights the activity button, open or not
  kDial = 1 << 1,        // asks for the lucky dial
  kAsk = 1 << 2,         // asks for the content
  kClears = 1 << 3,      // first clears the content's flag, so that pages wait for the new one
  kAsksIfOpen = 1 << 4,  // a closed entry asks for nothing
  kKeptIfOpen = 1 << 5,  // a closed entry does not replace the copy
  kWhenOpen = kAsksIfOpen | kKeptIfOpen,
  kAskAnew = kAsk | kClears,
};

struct ScheduleRule {
  u8 type;
  Packet_S2C_ActivityDay* copy;
  u8* open;
  unsigned acts;
};

const ScheduleRule kScheduleRules[] = {
    {2, &G::camActivity, nullptr, 0},
    {3, &G::pariteBusiness, nullptr, 0},
    {4, &G::s_announcement, nullptr, kAskAnew},
    {5, &G::s_firstPay, nullptr, 0},
    {6, &G::rewardByOne, &G::pay_activityStateByOne, kAnnounces},
    {7, &G::g_activitySpinWin, &G::spinWinState, kDial},
    {10, &G::activityUpLevel, &G::upLevel, kAnnounces},
    {11, &G::activityadvancement, &G::advancement, kAnnounces},
    {12, &G::activitybubugaosheng, &G::bubugaosheng, kAnnounces},
    {14, &G::activityshilianta, &G::shilianta, kAnnounces},
    {15, &G::activityloadreward, &G::loadreward, kAnnounces},
    {17, &G::g_activityCrop, &G::g_cropActivityFlag, kAnnounces},
    {18, &G::s_activityDiscount, &G::s_isDiscountActivity, kAnnounces},
    {19, &G::g_activityCost, &G::g_costactivity, kAnnounces},
    {20, &G::g_activityCostThenGive, &G::g_costActivityThenGive, kAnnounces},
    {21, &G::g_activityVipLevel, &G::g_vipLevelRecharge, kAnnounces},
    {22, nullptr, &G::s_RiderState, 0},
    {23, &G::s_supperFirstPay, nullptr, kAskAnew},
    {25, &G::s_onlineRewardActivity, &G::s_bOnlineRewardStatus, kAskAnew},
    {26, &G::g_activitySpinWin, &G::spinWinState, kDial},
    {27, &G::s_investment, &G::s_investmentState, kWhenOpen | kAskAnew},
    {28, &G::s_everyStep, &G::s_everyStepState, kWhenOpen | kAskAnew},
    {29, &G::s_cityShapeActivity, &G::s_cityShapeActivityState, kWhenOpen | kAskAnew},
    {30, &G::g_activityExchange, &G::g_activityExchangeFlag, kAnnounces},
    {31, nullptr, &G::g_tavernActivityState, kWhenOpen | kAsk},
    {32, &G::s_demote, &G::s_demoteState, kAnnounces | kWhenOpen | kAskAnew},
    {33, &G::g_activitySmelting, &G::g_smeltingActivity, kAnnounces},
    {34, &G::s_silverInvestment, &G::s_silverInvestmentState, kWhenOpen | kAskAnew},
    {35, &G::g_activitySevenSpinWin, &G::g_sevenSpinWinState, kAsksIfOpen | kDial},
    {36, &G::s_epiphqny, &G::s_epiphqnyState, kAnnounces | kWhenOpen | kAskAnew},
    {37, &G::g_activityEveryDayRechargeInfo, &G::g_everyDayRechargeState, 0},
    {38, nullptr, &G::g_signInActivityState, kWhenOpen | kAsk},
    {39, nullptr, &G::g_sevenSpinWinExchangeState, kWhenOpen | kAsk},
    {40, &G::s_activityMoreDayLoginRewardDay, nullptr, kAsk},
    {42, nullptr, &G::g_NewLoginActivityState, kAsk},
    {43, &G::g_activityNewSevenSpinWin, &G::g_newSevenSpinWinState, kAsksIfOpen | kDial | kAsk},
    {44, &G::s_crossServerCorpsOpenStu, nullptr, kAsk},
    {45, &G::s_demoteExt, &G::s_demoteStateExt, kAnnounces | kWhenOpen | kAsk},
    {46, &G::skillBookCamActivity, nullptr, 0},
    {47, &G::g_activityMasterUpLvl, &G::g_masterUpLvl, kAnnounces},
    {48, &G::g_activityNewSevenSpinWin, &G::g_newSevenSpinWinState1, kAsksIfOpen | kDial},
    {49, &G::s_newEveryStep, &G::s_newEveryStepState, kWhenOpen | kAskAnew},
    {50, &G::g_activityRedEnvelope, nullptr, kAsk},
    {51, &G::g_activityCostExt, &G::g_costactivityExt, kAnnounces},
    {52, &G::g_activityMonthCard, nullptr, kAsk},
    {53, &G::g_activityOrderConsume, &G::g_activityContunityStatus, kAnnounces},
    {54, &G::g_activityContunityPay, nullptr, kAsk},
    {55, nullptr, &G::g_HardArmyDoubleReward, 0},
    {56, &G::g_activitycrossServerShopAuction, nullptr, kAsk},
    {57, &G::s_activityCountriesJudegeBattleInfo, nullptr, 0},
    {59, &G::s_activityTotal, nullptr, 0},
    {60, &G::s_activityJINNANG, nullptr, kAsk},
    {61, &G::s_activityDiscountShop, nullptr, kAsk},
    {62, &G::rewardByOne, &G::pay_activityStateByOne, kAnnounces},
    {65, &G::s_activityOtherBroadCast, nullptr, kAnnounces | kAsk},
    {66, &G::s_activityLowestPower, nullptr, kAnnounces},
    {67, &G::s_activityBorrowArrows, nullptr, kAsk},
    {68, &G::s_activityPassport, nullptr, kAsk},
    {69, nullptr, nullptr, kWhenOpen | kAsk},
    {70, nullptr, nullptr, kWhenOpen | kAsk},
    {71, &G::s_activityServiceMM, nullptr, kAsk},
    {72, &G::s_activityNineYear, nullptr, kAsk},
    {73, &G::g_activityContunityPayNew, nullptr, kAsk},
    {74, &G::s_activityPatFace, nullptr, kAsk},
    {76, &G::s_activityEightMatrix, nullptr, kAsk},
};

// What the activity's own flag becomes.
bool isOpen(const Packet_S2C_ActivityDay& day) {
  constexpr i32 kAllStepsTaken = 4095;
  switch (day.type) {
    case 7:
    case 26: return true;
    case 28:
    case 49: return day.value >= 0 && day.value < kAllStepsTaken;
    case 53: return day.value != -1;
    case 55: return day.endTime > clocks::now();
    default: return day.value >= 0;
  }
}

// What only one or two activities need, after their content was asked for.
void followUp(u8 type) {
  switch (type) {
    case 18:
      resetDiscounts();
      G::s_isGetDiscountInfo = false;  // the city then asks for the new ones
      break;
    case 32: Answers::clear(Packet_S2C_RebuildGeneralInfo::kId); [[fallthrough]];
    case 45: Packet_C2S_RebuildGeneralInfo().send(); break;
    case 54:
    case 73: Packet_C2S_ActivityDailyRechargeInfo::of(type == 73).send(); break;
    case 56: G::s_activitycrossServerShopAuctionInfo = {.activityType = u32(-1)}; break;
  }
}

void applySchedule(const ScheduleRule& rule, const Packet_S2C_ActivityDay& day) {
  const bool open = isOpen(day);
  if (rule.open) *rule.open = open;
  if (rule.acts & kAnnounces) G::activityIsOpen = true;
  if (rule.copy && (open || !(rule.acts & kKeptIfOpen))) *rule.copy = day;
  if ((rule.acts & kAsksIfOpen) && !open) return;
  if (rule.acts & kDial) Packet_C2S_ActivityRotaryDrawLoad::of(day.type).send();
  if (rule.acts & kClears) Answers::clear(Packet_TEMP_ActivityInfo::kId);
  if (rule.acts & kAsk) Packet_C2S_ActivityInfo::of(day.type).send();
  followUp(day.type);
}

struct ContentRule {
  u32 type;
  Packet_S2C_ActivityInfo* copy;
  void (*read)(std::string_view content) = nullptr;
};

const ContentRule kContentRules[] = {
    {4, &G::s_announcementInfo},
    {18, nullptr, readDiscounts},
    {23, &G::s_supperFirstPayInfo},
    {25, &G::s_onlineRewardActivityInfo},
    {27, &G::s_investmentInfo},
    {28, &G::s_everyStepInfo},
    {29, &G::s_cityShapeActivityInfo},
    {31, &G::s_travelActivityInfo, [](std::string_view) { G::g_tavernActivityState = true; }},
    {32, &G::s_demoteInfo, readDemoteHeroes},
    {34, &G::s_silverInvestmentInfo},
    {35, &G::g_activitySevenSpinWinInfo},
    {36, &G::s_epiphqnyInfo},
    {37, &G::g_activityEveryDayRechargeInfoDetail},
    {38, nullptr, JsonSettings::setSignInActivityReawrdInfo},
    {39, nullptr, JsonSettings::setIntegateExchangeList},
    {40, &G::s_activityMoreDayLoginRewardInfo, readLoginRewards},
    {42, &G::s_NewLoginActivityInfo},
    {43, &G::s_SevenStarChestActivityInfo},
    {44, &G::s_crossServerCorpsInfoStu},
    {45, &G::s_demoteInfoExt, readDemotePrices},
    {47, &G::s_activityMasterUpLvlInfo},
    {48, &G::g_activityNewSevenSpinWinInfo},
    {49, &G::s_newEveryStepInfo},
    {50, &G::s_activityRedEnvelopeInfo, readRedEnvelopeSchedule},
    {52, &G::s_activityMonthCardInfo},
    {54, &G::s_activityContunityPayInfo},
    {56, &G::s_activitycrossServerShopAuctionInfo, readAuctionLots},
    {60, &G::s_activityJINNANGInfo, [](std::string_view) { ActivityHooks::silkBagContent(); }},
    {61, &G::s_activityDiscountShopInfo, readDiscountShop},
    {65, &G::s_activityOtherBroadCastInfo},
    {67, &G::s_activityBorrowArrowsInfo, readBorrowArrows},
    {68, &G::s_activityPassportInfo, [](std::string_view) { ActivityHooks::passportContent(); }},
    {69, nullptr, readIntegralGoods},
    {70, nullptr, readPointGoods},
    {72, &G::s_activityNineYearInfo, readAnniversaryLink},
    {73, &G::s_activityContunityPayInfoNew},
    {74, &G::s_activityPatFaceInfo},
    {76, &G::s_activityEightMatrixInfo, [](std::string_view) { ActivityHooks::eightMatrixContent(); }},
};

// Adds a piece to the content that is being joined, or starts a new one with it.
const Packet_TEMP_ActivityInfo& join(Packet_TEMP_ActivityInfo& piece) {
  constexpr size_t kLongestContent = 65535;
  Packet_TEMP_ActivityInfo& joined = ActivityData::getInstance()->joined;
  if (joined.index == 0 || joined.activityType != piece.activityType) return joined = std::move(piece);
  joined.index = piece.index;
  joined.content.append(piece.content, 0, kLongestContent - joined.content.size());
  return joined;
}

template <class Rule, size_t N>
const Rule* ruleFor(const Rule (&rules)[N], u32 type) {
  const Rule* rule = std::find_if(rules, rules + N, [&](const Rule& each) { return each.type == type; });
  return rule == rules + N ? nullptr : rule;
}

}  // namespace

ON_QUIET(activity_day, Packet_S2C_ActivityDay) {
  logDebug("CurActivityType=%d", m.type);
  logDebug("ActivityName=%s", m.name.c_str());
  logDebug("Activity value=%d", m.value);
  if (m.value < 0) G::activityClose = true;
  ActivityData::getInstance()->initData(m);
  if (const auto* rule = ruleFor(kScheduleRules, m.type)) applySchedule(*rule, m);
  logDebug(G::g_everyDayRechargeState ? "GlobelValue::g_everyDayRechargeState true"
                                      : "GlobelValue::g_everyDayRechargeState false");
}

ON_QUIET(activity_info, Packet_TEMP_ActivityInfo) {
  const auto& joined = join(m);
  const auto length = static_cast<u16>(joined.content.size());
  logDebug("activityInfo.activityType = %d", joined.activityType);
  logDebug("activityInfo.index = %d", joined.index);
  logDebug("activityInfo.activityInfoLen = %d", length);
  logDebug("activityInfo.activityInfoStr = %s", joined.content.c_str());
  if (joined.index != 0) return;

  const Packet_S2C_ActivityInfo info{joined.activityType, joined.startTime, joined.endTime, length, joined.content};
  ActivityData::getInstance()->initActivityInfo(info);
  if (const auto* rule = ruleFor(kContentRules, info.activityType)) {
    if (rule->copy) *rule->copy = info;
    if (rule->read) rule->read(info.content);
  }
  G::activityInfo = info;
  raiseFlag(cmd);
}

ON_QUIET(activity_status_info, Packet_S2C_ActivityStatusInfo) {
  switch (m.type) {
    case 10: G::activityUpLevelStatusInfo = m; break;
    case 11: G::activityAdvancementStatusInfo = m; break;
    case 15: G::activityLoadRewardStatusInfo = m; break;
    case 21: G::g_activityVipLevelStatusInfo = m; break;
    case 37: G::g_activityEveryDayRechargeStatusInfo = m; break;
    case 47: G::g_activityMasterUpLvlInfo = m; break;
    case 53:
      G::g_activityOrderConsume.value = m.status;
      G::g_activityOrderConsumeStatusInfo = m;
      break;
  }
  G::activityIsCanGet = true;
}

}  // namespace Handlers
