#include "activity/list/list_window.h"

#include "activity/festival/festival_page.h"
#include "activity/list/list_column.h"
#include "activity/list/page_header.h"
#include "activity/list/reward_list.h"
#include "protocol/activity_schedule.h"
#include "protocol/festival.h"
#include "protocol/guild.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/guild.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"

namespace activity {
namespace {

using namespace Protocol;
using G = GlobelValue;

constexpr u32 kSingleRechargeAnswer = Packet_S2C_ActivityPayReward::kId, kContentAnswer = Packet_TEMP_ActivityInfo::kId,
              kTotalRechargeAnswer = Packet_S2C_PayActivityLoad::kId,
              kSpendingAnswer = Packet_S2C_LoadConsumeReward::kId, kRebuildAnswer = Packet_S2C_RebuildGeneralInfo::kId;
constexpr int kColumnTag = 1, kNoticeTag = 2, kFirstPageTag = 50, kLastPageTag = 9015;
constexpr int kColumnZ = 3, kHeaderZ = 57, kBodyZ = 58, kNoticeZ = 60, kOverNoticesZ = 63;

struct Listed {
  int type;
  const u8* open;
  const Packet_S2C_ActivityDay* day;
  const char *before = nullptr, *after = "";  // round the number in a row's title
};

const Listed kListed[] = {
    {kLevelTargets, &G::upLevel, &G::activityUpLevel, "allactivity.zhuchengdadao", "allactivity.ji"},
    {kPrestigeTargets, &G::advancement, &G::activityadvancement, "allactivity.weiwangdadao"},
    {kLevelRanks, &G::bubugaosheng, &G::activitybubugaosheng, "allactivity.zhuchengpaihang"},
    {kTowerRanks, &G::shilianta, &G::activityshilianta, "allactivity.shiliantapaihang"},
    {kLoginDays, &G::loadreward, &G::activityloadreward, "allactivity.loadreward1", "allactivity.loadreward2"},
    {kDiscounts, &G::s_isDiscountActivity, &G::s_activityDiscount},
    {kSpending, &G::g_costactivity, &G::g_activityCost, "allactivity.xiaofeiman", "allactivity.goldcoin"},
    {kSpendingExt, &G::g_costactivityExt, &G::g_activityCostExt, "allactivity.xiaofeiman", "allactivity.goldcoin"},
    {kOrdersSpent, &G::g_activityContunityStatus, &G::g_activityOrderConsume, "allactivity.xiaofeiman",
     "allactivity.orderNum"},
    {kSpendingGifts, &G::g_costActivityThenGive, &G::g_activityCostThenGive, "allactivity.xiaofeiman",
     "allactivity.goldcoin"},
    {kVipGifts, &G::g_vipLevelRecharge, &G::g_activityVipLevel, "allactivity.viplevel", "allactivity.ji"},
    {kSmeltingTiers, &G::g_smeltingActivity, &G::g_activitySmelting},
    {kGuildRewards, &G::g_cropActivityFlag, &G::g_activityCrop},
    {kSeafoodExchange, &G::g_activityExchangeFlag, &G::g_activityExchange},
    {kDemotion, &G::s_demoteState, &G::s_demote},
    {kEpiphanyGifts, &G::s_epiphqnyState, &G::s_epiphqny},
    {kRebuilding, &G::s_demoteStateExt, &G::s_demoteExt},
    {kLordTargets, &G::g_masterUpLvl, &G::g_activityMasterUpLvl, "allactivity.masterLevelNum"},
};

bool hasContentToAskFor(int type) {
  return among<int>(type, {kLevelTargets, kPrestigeTargets, kLevelRanks, kTowerRanks, kLoginDays, kGuildRewards,
                           kDiscounts, kSpending, kSpendingGifts, kVipGifts, kSeafoodExchange, kSmeltingTiers,
                           kEpiphanyGifts, kLordTargets, kSpendingExt, kOrdersSpent, kClearedStages});
}

// It belongs on the scene, whoever opens it.
const Door kDoor = door("allActivityDialog", [](const Open& open) -> Node* {
  Node* dialog = allActivityDialog::create();
  if (dialog) showOnScene(dialog, open.z);
  return dialog;
});

}  // namespace

allActivityDialog* allActivityDialog::create() {
  getActivity();
  if (!G::g_map_activity.empty()) return make<allActivityDialog>();
  notice("allactivity.activityover", 55);
  return nullptr;
}

allActivityDialog::allActivityDialog() : ModalLayer({.back = "UI/a/a413.png", .close = "c52", .menuZ = 222}) {
  const Rect area = background->boundingBox();
  label(this, "allactivity.toplable", {area.centre().x, area.top() - 20}, 21, kCream);
  if (background->frame()) closeButton->setPosition({area.right() - 10, area.top() - 20});
  notices_ = add(make<CCNoticeLayer>(false), {}, kNoticeZ, kNoticeTag);
  column_ = add(make<activityListScroll>(this), {58, 28}, kColumnZ, kColumnTag);
  column_->updateListScroll(G::g_map_activity);
  choose(G::g_map_activity.begin()->first);
  schedule(&allActivityDialog::listenActivityClose);
  watchAnswers(this, {kSpendingAnswer}, &allActivityDialog::waitSpendingRecord);
}

void allActivityDialog::getActivity() {
  auto& titles = G::g_map_activity;
  titles.clear();
  G::activityLable.clear();
  if (G::pay_activityState) titles[kTotalRecharge] = "allactivity.payactivity";
  if (G::pay_activityStateByOne) titles[G::rewardByOne.type] = G::rewardByOne.name;
  if (G::festivalStat.flag == 0) titles[kFestivalPage] = "allactivity.festivalactivity";
  for (const Listed& each : kListed) {
    if (!*each.open) continue;
    titles[each.type] = each.day->name;
    if (each.before) G::activityLable[each.type] = {each.before, each.after};
  }
  if (u32(G::s_activityMoreDayLoginRewardInfo.endTime) > now())
    titles[kMoreLoginDays] = G::s_activityMoreDayLoginRewardDay.name;
  if (G::s_activityOtherBroadCast.getLeftTime() > 0) titles[kFindsOfAll] = G::s_activityOtherBroadCast.name;
  if (G::s_activityLowestPower.getLeftTime() > 0) titles[kClearedStages] = G::s_activityLowestPower.name;
  if (titles.empty()) G::activityIsOpen = false;
}

void allActivityDialog::listenActivityClose(float) {
  if (!std::exchange(G::activityClose, false)) return;
  getActivity();
  column_->updateListScroll(G::g_map_activity);
}

void allActivityDialog::choose(int type) {
  if (type == type_) return;
  savedOffset_.reset();
  clearActivityDialog();
  getContentInfo(type);
}

void allActivityDialog::reloadPage(std::optional<Vec> offset) {
  savedOffset_ = offset;
  clearActivityDialog();
  getContentInfo(type_);
}

void allActivityDialog::clearActivityDialog() {
  rewardList_ = nullptr;
  for (Node* part : std::vector(children())) {
    if (part->tag() >= kFirstPageTag && part->tag() <= kLastPageTag) part->removeFromParent();
  }
}

// The polls run each frame, since the next activity's content overwrites the one that they wait for.
void allActivityDialog::getContentInfo(int type) {
  using Self = allActivityDialog;
  const AskOpt blocking{.layer = true};
  type_ = type;
  for (auto poll : {&Self::waitforload, &Self::waitforCostActivityLoad, &Self::waitLoadCropsRewardStatus})
    unschedule(poll);

  const auto request = Packet_C2S_ActivityInfo::of(type);
  const auto askThenBuild = [&](const Packet& packet, u32 answer) {
    askThen(
        this, packet, {answer}, [this, type] { type == type_ ? getContent() : void(); }, blocking);
  };
  if (type == kSpending || type == kSpendingGifts) {
    ask(this, request, {kContentAnswer, kSpendingAnswer}, &Self::waitforCostActivityLoad, blocking);
  } else if (hasContentToAskFor(type)) {
    ask(this, request, {kContentAnswer}, &Self::waitforload, blocking);
  } else if (type == kSingleRecharge || type == kSingleRechargeExt) {
    askThenBuild(Packet_C2S_ActivityPayReward(), kSingleRechargeAnswer);
  } else if (type == kTotalRecharge) {
    askThenBuild(Packet_C2S_PayActivityLoad(), kTotalRechargeAnswer);
  } else if (type == kRebuilding) {
    askThenBuild(Packet_C2S_RebuildGeneralInfo(), kRebuildAnswer);
  } else {
    getContent();
  }
}

bool allActivityDialog::contentHasCome() {
  return arrived(this, kContentAnswer) && G::activityInfo.activityType == u32(type_);
}

void allActivityDialog::readContent() {
  logDebug(type_ == kLordTargets ? "masterInfos=%s" : "infoThings=%s", G::activityInfo.content.c_str());
  content_ = PageContent::read(type_, G::activityInfo.content);
  period_ = {G::activityInfo.startTime, G::activityInfo.endTime};
}

void allActivityDialog::waitforload(float) {
  if (!contentHasCome() || !take(this, {kContentAnswer})) return;
  readContent();
  if (type_ != kGuildRewards) return getContent();
  ask(this, Packet_C2S_Crops_reward_status(), &allActivityDialog::waitLoadCropsRewardStatus);
}

void allActivityDialog::waitforCostActivityLoad(float) {
  if (!contentHasCome() || !take(this, {kContentAnswer, kSpendingAnswer})) return;
  readContent();
  getContent();
}

void allActivityDialog::waitLoadCropsRewardStatus(float) {
  if (take<Packet_S2C_CropsRewardStatus>(this)) getContent();
}

// The amount spent names no activity. One page doesn't wait for it, and another may have got that of the page before.
void allActivityDialog::waitSpendingRecord(float) {
  if (!take(this, {kSpendingAnswer}) || !rewardList_) return;
  if (!among<int>(type_, {kSpending, kSpendingGifts, kSpendingExt})) return;
  for (const ConsumeRewardTier& tier : G::g_activityLoadConsumeReward.tiers)
    if (!holds(content_.thresholds, int(tier.goldenCoins))) return;  // news of another one
  if (rewardList_->isScheduled(&activityContentScroll::waitGetConsumeReward)) return;
  savedOffset_ = rewardList_->contentOffset();
  getContent();
}

void allActivityDialog::getContent() {
  clearActivityDialog();
  switch (type_) {
    case kFestivalPage: add(make<FestivalActivityContent>(notices_), {}, kBodyZ, kFirstPageTag); break;
    case kSingleRecharge:
    case kSingleRechargeExt: addForeignPage("ChargeRewardByOne"_door, "ScrollViewMid"_door, 53); break;
    case kTotalRecharge: addForeignPage("ChargeRewardTotal"_door, "ChargeTotalMid"_door, 55); break;
    case kMoreLoginDays: addForeignPage("MoreLoginReward"_door, "MoreLoginMid"_door, 61); break;
    case kDemotion: addGenericPage(57, false); break;
    case kEpiphanyGifts: addGenericPage(58, true); break;
    case kRebuilding: addGenericPage(60, false); break;
    case kFindsOfAll: addGenericPage(63, false); break;
    default:
      if (hasContentToAskFor(type_)) addGenericPage(51, true);
  }
  const auto offset = std::exchange(savedOffset_, {});
  if (offset && rewardList_) rewardList_->setContentOffset(rewardList_->restingOffset(*offset));
}

void allActivityDialog::addGenericPage(int tag, bool withList) {
  add(make<activityContent>(type_, int(content_.thresholds.size()), this), {},
      type_ == kFindsOfAll ? kOverNoticesZ : kHeaderZ, tag);
  if (withList) rewardList_ = add(make<activityContentScroll>(type_, content_, this), kListAt, kBodyZ, tag + 1);
}

void allActivityDialog::addForeignPage(const char* frameName, const char* listName, int tag) {
  Node* frame = makeWindow(frameName, {.opener = this});
  if (!frame) return;
  addChild(frame, kHeaderZ, tag);
  const Json::Value place = jsonOf({{"type", type_}, {"x", int(kListAt.x)}, {"y", int(kListAt.y)}});
  if (Node* rows = makeWindow(listName, {.p = place, .opener = this, .with = frame})) addChild(rows, kBodyZ, tag + 1);
}

}  // namespace activity
