#include "protocol/activity_schedule.h"
#include "protocol/activity_kinds.h"

#include "config/json_settings.h"
#include "net/handlers/activity_content.h"
#include "net/handlers/rows.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/activity_centre.h"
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
    {ActivityKind::kCampaign, &G::camActivity, nullptr, 0},
    {ActivityKind::kPirateTrade, &G::pariteBusiness, nullptr, 0},
    {ActivityKind::kAnnouncement, &G::s_announcement, nullptr, kAskAnew},
    {ActivityKind::kFirstRecharge, &G::s_firstPay, nullptr, 0},
    {ActivityKind::kSingleRecharge, &G::rewardByOne, &G::pay_activityStateByOne, kAnnounces},
    {ActivityKind::kLuckyBox, &G::g_activitySpinWin, &G::spinWinState, kDial},
    {ActivityKind::kLevelTargets, &G::activityUpLevel, &G::upLevel, kAnnounces},
    {ActivityKind::kPrestigeTargets, &G::activityadvancement, &G::advancement, kAnnounces},
    {ActivityKind::kLevelRanks, &G::activitybubugaosheng, &G::bubugaosheng, kAnnounces},
    {ActivityKind::kTowerRanks, &G::activityshilianta, &G::shilianta, kAnnounces},
    {ActivityKind::kLoginDays, &G::activityloadreward, &G::loadreward, kAnnounces},
    {ActivityKind::kGuildRewards, &G::g_activityCrop, &G::g_cropActivityFlag, kAnnounces},
    {ActivityKind::kDiscounts, &G::s_activityDiscount, &G::s_isDiscountActivity, kAnnounces},
    {ActivityKind::kSpending, &G::g_activityCost, &G::g_costactivity, kAnnounces},
    {ActivityKind::kSpendingGifts, &G::g_activityCostThenGive, &G::g_costActivityThenGive, kAnnounces},
    {ActivityKind::kVipGifts, &G::g_activityVipLevel, &G::g_vipLevelRecharge, kAnnounces},
    {ActivityKind::kShake, nullptr, &G::s_RiderState, 0},
    {ActivityKind::kSuperFirstRecharge, &G::s_supperFirstPay, nullptr, kAskAnew},
    {ActivityKind::kOnlineTime, &G::s_onlineRewardActivity, &G::s_bOnlineRewardStatus, kAskAnew},
    {ActivityKind::kLuckyWheel, &G::g_activitySpinWin, &G::spinWinState, kDial},
    {ActivityKind::kGoldInvestment, &G::s_investment, &G::s_investmentState, kWhenOpen | kAskAnew},
    {ActivityKind::kEveryStep, &G::s_everyStep, &G::s_everyStepState, kWhenOpen | kAskAnew},
    {ActivityKind::kCitySkins, &G::s_cityShapeActivity, &G::s_cityShapeActivityState, kWhenOpen | kAskAnew},
    {ActivityKind::kSeafoodExchange, &G::g_activityExchange, &G::g_activityExchangeFlag, kAnnounces},
    {ActivityKind::kTavern, nullptr, &G::g_tavernActivityState, kWhenOpen | kAsk},
    {ActivityKind::kDemotion, &G::s_demote, &G::s_demoteState, kAnnounces | kWhenOpen | kAskAnew},
    {ActivityKind::kSmeltingTiers, &G::g_activitySmelting, &G::g_smeltingActivity, kAnnounces},
    {ActivityKind::kSilverInvestment, &G::s_silverInvestment, &G::s_silverInvestmentState, kWhenOpen | kAskAnew},
    {ActivityKind::kSevenWheel, &G::g_activitySevenSpinWin, &G::g_sevenSpinWinState, kAsksIfOpen | kDial},
    {ActivityKind::kEpiphanyGifts, &G::s_epiphqny, &G::s_epiphqnyState, kAnnounces | kWhenOpen | kAskAnew},
    {ActivityKind::kDailyRecharge, &G::g_activityEveryDayRechargeInfo, &G::g_everyDayRechargeState, 0},
    {ActivityKind::kSignIn, nullptr, &G::g_signInActivityState, kWhenOpen | kAsk},
    {ActivityKind::kWheelPointsShop, nullptr, &G::g_sevenSpinWinExchangeState, kWhenOpen | kAsk},
    {ActivityKind::kMoreLoginDays, &G::s_activityMoreDayLoginRewardDay, nullptr, kAsk},
    {ActivityKind::kLoginOffers, nullptr, &G::g_NewLoginActivityState, kAsk},
    {ActivityKind::kSevenStarChest, &G::g_activityNewSevenSpinWin, &G::g_newSevenSpinWinState,
     kAsksIfOpen | kDial | kAsk},
    {ActivityKind::kTeamBattle, &G::s_crossServerCorpsOpenStu, nullptr, kAsk},
    {ActivityKind::kRebuilding, &G::s_demoteExt, &G::s_demoteStateExt, kAnnounces | kWhenOpen | kAsk},
    {ActivityKind::kSkillBookCampaign, &G::skillBookCamActivity, nullptr, 0},
    {ActivityKind::kLordTargets, &G::g_activityMasterUpLvl, &G::g_masterUpLvl, kAnnounces},
    {ActivityKind::kRebels, &G::g_activityNewSevenSpinWin, &G::g_newSevenSpinWinState1, kAsksIfOpen | kDial},
    {ActivityKind::kBeaconFire, &G::s_newEveryStep, &G::s_newEveryStepState, kWhenOpen | kAskAnew},
    {ActivityKind::kRedEnvelopes, &G::g_activityRedEnvelope, nullptr, kAsk},
    {ActivityKind::kSpendingExt, &G::g_activityCostExt, &G::g_costactivityExt, kAnnounces},
    {ActivityKind::kMonthCard, &G::g_activityMonthCard, nullptr, kAsk},
    {ActivityKind::kOrdersSpent, &G::g_activityOrderConsume, &G::g_activityContunityStatus, kAnnounces},
    {ActivityKind::kChargeDays, &G::g_activityContunityPay, nullptr, kAsk},
    {ActivityKind::kDoubleHardArmies, nullptr, &G::g_HardArmyDoubleReward, 0},
    {ActivityKind::kAuction, &G::g_activitycrossServerShopAuction, nullptr, kAsk},
    {ActivityKind::kCountryWar, &G::s_activityCountriesJudegeBattleInfo, nullptr, 0},
    {ActivityKind::kTitle, &G::s_activityTotal, nullptr, 0},
    {ActivityKind::kSilkBag, &G::s_activityJINNANG, nullptr, kAsk},
    {ActivityKind::kDiscountShop, &G::s_activityDiscountShop, nullptr, kAsk},
    {ActivityKind::kSingleRechargeExt, &G::rewardByOne, &G::pay_activityStateByOne, kAnnounces},
    {ActivityKind::kFindsOfAll, &G::s_activityOtherBroadCast, nullptr, kAnnounces | kAsk},
    {ActivityKind::kClearedStages, &G::s_activityLowestPower, nullptr, kAnnounces},
    {ActivityKind::kBorrowArrows, &G::s_activityBorrowArrows, nullptr, kAsk},
    {ActivityKind::kSeasonPass, &G::s_activityPassport, nullptr, kAsk},
    {ActivityKind::kIntegralShop, nullptr, nullptr, kWhenOpen | kAsk},
    {ActivityKind::kPointShop, nullptr, nullptr, kWhenOpen | kAsk},
    {ActivityKind::kCustomerService, &G::s_activityServiceMM, nullptr, kAsk},
    {ActivityKind::kAnniversary, &G::s_activityNineYear, nullptr, kAsk},
    {ActivityKind::kChargeDaysNew, &G::g_activityContunityPayNew, nullptr, kAsk},
    {ActivityKind::kPictureNotices, &G::s_activityPatFace, nullptr, kAsk},
    {ActivityKind::kEightMatrix, &G::s_activityEightMatrix, nullptr, kAsk},
};

// What the activity's own flag becomes.
bool isOpen(const Packet_S2C_ActivityDay& day) {
  constexpr i32 kAllStepsTaken = 4095;
  switch (day.type) {
    case ActivityKind::kLuckyBox:
    case ActivityKind::kLuckyWheel: return true;
    case ActivityKind::kEveryStep:
    case ActivityKind::kBeaconFire: return day.value >= 0 && day.value < kAllStepsTaken;
    case ActivityKind::kOrdersSpent: return day.value != -1;
    case ActivityKind::kDoubleHardArmies: return day.endTime > clocks::now();
    default: return day.value >= 0;
  }
}

template <class Rule, size_t N>
const Rule* ruleFor(const Rule (&rules)[N], u32 type) {
  const Rule* rule = std::find_if(rules, rules + N, [&](const Rule& each) { return each.type == type; });
  return rule == rules + N ? nullptr : rule;
}

// Draws name no activity: they are for the one that was loaded last, which stays the one that he plays.
void loadDial(u8 type) {
  Packet_C2S_ActivityRotaryDrawLoad::of(type).send();
  const auto* played = ruleFor(kScheduleRules, G::g_activityRotaryDrawThirdLoad.activityId);
  if (played && played->type != type && played->open && *played->open)
    Packet_C2S_ActivityRotaryDrawLoad::of(played->type).send();
}

// What only one or two activities need, after their content was asked for.
void followUp(u8 type) {
  switch (type) {
    case ActivityKind::kDiscounts:
      resetDiscounts();
      G::s_isGetDiscountInfo = false;  // the city then asks for the new ones
      break;
    case ActivityKind::kDemotion: Answers::clear(Packet_S2C_RebuildGeneralInfo::kId); [[fallthrough]];
    case ActivityKind::kRebuilding: Packet_C2S_RebuildGeneralInfo().send(); break;
    case ActivityKind::kChargeDays:
    case ActivityKind::kChargeDaysNew:
      Packet_C2S_ActivityDailyRechargeInfo::of(type == ActivityKind::kChargeDaysNew).send();
      break;
    case ActivityKind::kAuction: G::s_activitycrossServerShopAuctionInfo = {.activityType = u32(-1)}; break;
  }
}

void applySchedule(const ScheduleRule& rule, const Packet_S2C_ActivityDay& day) {
  const bool open = isOpen(day);
  if (rule.open) *rule.open = open;
  if (rule.acts & kAnnounces) G::activityIsOpen = true;
  if (rule.copy && (open || !(rule.acts & kKeptIfOpen))) *rule.copy = day;
  if ((rule.acts & kAsksIfOpen) && !open) return;
  if (rule.acts & kDial) loadDial(day.type);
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
    {ActivityKind::kAnnouncement, &G::s_announcementInfo},
    {ActivityKind::kDiscounts, nullptr, readDiscounts},
    {ActivityKind::kSuperFirstRecharge, &G::s_supperFirstPayInfo},
    {ActivityKind::kOnlineTime, &G::s_onlineRewardActivityInfo},
    {ActivityKind::kGoldInvestment, &G::s_investmentInfo},
    {ActivityKind::kEveryStep, &G::s_everyStepInfo},
    {ActivityKind::kCitySkins, &G::s_cityShapeActivityInfo},
    {ActivityKind::kTavern, &G::s_travelActivityInfo, [](std::string_view) { G::g_tavernActivityState = true; }},
    {ActivityKind::kDemotion, &G::s_demoteInfo, readDemoteHeroes},
    {ActivityKind::kSilverInvestment, &G::s_silverInvestmentInfo},
    {ActivityKind::kSevenWheel, &G::g_activitySevenSpinWinInfo},
    {ActivityKind::kEpiphanyGifts, &G::s_epiphqnyInfo},
    {ActivityKind::kDailyRecharge, &G::g_activityEveryDayRechargeInfoDetail},
    {ActivityKind::kSignIn, nullptr, JsonSettings::setSignInActivityReawrdInfo},
    {ActivityKind::kWheelPointsShop, nullptr, JsonSettings::setIntegateExchangeList},
    {ActivityKind::kMoreLoginDays, &G::s_activityMoreDayLoginRewardInfo, readLoginRewards},
    {ActivityKind::kLoginOffers, &G::s_NewLoginActivityInfo},
    {ActivityKind::kSevenStarChest, &G::s_SevenStarChestActivityInfo},
    {ActivityKind::kTeamBattle, &G::s_crossServerCorpsInfoStu},
    {ActivityKind::kRebuilding, &G::s_demoteInfoExt, readDemotePrices},
    {ActivityKind::kLordTargets, &G::s_activityMasterUpLvlInfo},
    {ActivityKind::kRebels, &G::g_activityNewSevenSpinWinInfo},
    {ActivityKind::kBeaconFire, &G::s_newEveryStepInfo},
    {ActivityKind::kRedEnvelopes, &G::s_activityRedEnvelopeInfo, readRedEnvelopeSchedule},
    {ActivityKind::kMonthCard, &G::s_activityMonthCardInfo},
    {ActivityKind::kChargeDays, &G::s_activityContunityPayInfo},
    {ActivityKind::kAuction, &G::s_activitycrossServerShopAuctionInfo, readAuctionLots},
    {ActivityKind::kSilkBag, &G::s_activityJINNANGInfo, [](std::string_view) { ActivityHooks::silkBagContent(); }},
    {ActivityKind::kDiscountShop, &G::s_activityDiscountShopInfo, readDiscountShop},
    {ActivityKind::kFindsOfAll, &G::s_activityOtherBroadCastInfo},
    {ActivityKind::kBorrowArrows, &G::s_activityBorrowArrowsInfo, readBorrowArrows},
    {ActivityKind::kSeasonPass, &G::s_activityPassportInfo, [](std::string_view) { ActivityHooks::passportContent(); }},
    {ActivityKind::kIntegralShop, nullptr, readIntegralGoods},
    {ActivityKind::kPointShop, nullptr, readPointGoods},
    {ActivityKind::kAnniversary, &G::s_activityNineYearInfo, readAnniversaryLink},
    {ActivityKind::kChargeDaysNew, &G::s_activityContunityPayInfoNew},
    {ActivityKind::kPictureNotices, &G::s_activityPatFaceInfo},
    {ActivityKind::kEightMatrix, &G::s_activityEightMatrixInfo,
     [](std::string_view) { ActivityHooks::eightMatrixContent(); }},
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
    case ActivityKind::kLevelTargets: G::activityUpLevelStatusInfo = m; break;
    case ActivityKind::kPrestigeTargets: G::activityAdvancementStatusInfo = m; break;
    case ActivityKind::kLoginDays: G::activityLoadRewardStatusInfo = m; break;
    case ActivityKind::kVipGifts: G::g_activityVipLevelStatusInfo = m; break;
    case ActivityKind::kDailyRecharge: G::g_activityEveryDayRechargeStatusInfo = m; break;
    case ActivityKind::kLordTargets: G::g_activityMasterUpLvlInfo = m; break;
    case ActivityKind::kOrdersSpent:
      G::g_activityOrderConsume.value = m.status;
      G::g_activityOrderConsumeStatusInfo = m;
      break;
  }
  G::activityIsCanGet = true;
}

}  // namespace Handlers
