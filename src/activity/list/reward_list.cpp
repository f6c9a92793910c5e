#include "activity/list/reward_list.h"

#include "activity/list/list_window.h"
#include "protocol/campaign.h"
#include "protocol/festival.h"
#include "protocol/guild.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/guild.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/list.h"

namespace activity {
namespace {

using namespace Protocol;
using Self = activityContentScroll;

constexpr u32 kGuildStatusAnswer = Packet_S2C_CropsRewardStatus::kId, kStageAnswer = Packet_S2C_GetNpcReward::kId,
              kTargetAnswer = Packet_S2C_ActivityRewardInfo::kId,
              kSpendingAnswer = Packet_S2C_GetConsumeRewardReply::kId,
              kSmeltingAnswer = Packet_S2C_SmeltDrawReward::kId, kEpiphanyAnswer = Packet_S2C_GetEpiphanyReward::kId,
              kOrdersAnswer = Packet_S2C_ActivityConsumeOrderReward::kId;
constexpr float kWidestTitle = 100;

}  // namespace

activityContentScroll::activityContentScroll(int type, PageContent content, allActivityDialog* dialog)
    : CCScrollViewFix({497, type == kDiscounts ? 183 : 195}),
      activityType(type),
      content_(std::move(content)),
      ownerDialog(dialog),
      contentLayer(add(make<Node>(), {})) {
  setDirection(kVertical);
  init();
  fitToRows();
}

void activityContentScroll::init() {
  switch (activityType) {
    case kLevelTargets:
    case kPrestigeTargets:
    case kVipGifts:
    case kLordTargets: return targetView();
    case kLoginDays: return loginDayView();
    case kLevelRanks:
    case kTowerRanks: return rankView();
    case kSpending:
    case kSpendingGifts:
    case kSpendingExt: return spendingView();
    case kOrdersSpent: return ordersView();
    case kSmeltingTiers: return smeltingView();
    case kGuildRewards: return guildView();
    case kSeafoodExchange: return haixianExchangeView();
    case kEpiphanyGifts: return loadEpiphany();
    case kClearedStages: return loadStages();
    case kDiscounts: return discountView();
  }
}

void activityContentScroll::fitToRows() {
  const float height = std::max(contentHeight, viewSize().height);
  setContentSize({viewSize().width, height});
  contentLayer->setY(height);
  scrollToStart();
}

Node* activityContentScroll::addRow(int lines) {
  const char* ground = rowCount_++ % 2 == 0 ? "UI/a/a519_1.png" : "UI/a/a519_2.png";
  Sprite* row = picture(contentLayer, ground, {250, -contentHeight}, kTop);
  row->setContentSize(kRow);
  for (int line = 1; line < lines; ++line) picture(row, ground, {0, -line * kRow.height}, kBottomLeft, -1);
  contentHeight += lines * kRow.height;
  return row;
}

void activityContentScroll::addTitle(Node* row, const std::string& title) {
  Label* words = label(row, title, kRow.centre() - Vec{190, 0}, 16, kCream);
  logDebug("label contentsize width:%f", words->width());
  if (words->width() > kWidestTitle) words->setScale(kWidestTitle / words->width());
}

MenuItem* activityContentScroll::addClaim(Node* row, Claim state, i64 value) {
  if (state == Claim::Ahead) {
    const Vec at{kRow.width - 70, kButtonAt.y};
    picture(row, "d878.png", at);
    label(row, "allactivity.jinxingzhong", at, 16, kCream);
  }
  if (state == Claim::Ahead || state == Claim::None) return nullptr;
  const char* caption = state == Claim::Taken ? "allactivity.isget" : "allactivity.getreward";
  MenuItem* item =
      button(listMenu(row), {{"c68_1.png", "c68_2.png", "c68_3.png"}, caption, kButtonAt, kNoTag, 16, kCream},
             {this, &Self::buttonCallback});
  item->setScale(0.8f);
  item->setUserData(value);
  item->setEnabled(state == Claim::Ready);
  return item;
}

Vec activityContentScroll::iconPlace(size_t index) { return {kRow.width - 365 + 55 * index, kRow.height / 2}; }

void activityContentScroll::createRewardSpr(const RewardRow& reward, Node* row, Vec at) {
  if (!reward) return;
  row->add(bareIcon(reward, 50), at);
  label(row, reward.text(), at - Vec{0, 20}, 8, kGold);
}

void activityContentScroll::addIcons(Node* row, const std::vector<RewardRow>& rewards) {
  for (size_t i = 0; i < std::min(rewards.size(), kMostIcons); ++i) createRewardSpr(rewards[i], row, iconPlace(i));
}

void activityContentScroll::buttonCallback(Object* sender) {
  auto* item = static_cast<MenuItem*>(sender);
  const u32 value = item->userData();
  const auto target = [&](const Packet& request) { claim(item, request, kTargetAnswer, &Self::rewardListener); };
  switch (activityType) {
    case kLevelTargets: return target(Packet_C2S_ActivityLvTargetReward::of(value));
    case kPrestigeTargets: return target(Packet_C2S_ActivityPrestigeTargetReward::of(value));
    case kLevelRanks: return target(Packet_C2S_ActivityLvRankReward::of(value));
    case kTowerRanks: return target(Packet_C2S_ActivityTowerRankReward::of(value));
    case kLoginDays: return target(Packet_C2S_ActivityLoginDayReward::of(value));
    case kVipGifts: return target(Packet_C2S_GetVipGiftReward::of(value));
    case kLordTargets: return target(Packet_C2S_ActivityMasterLvTargetReward::of(value));
    case kSpending:
    case kSpendingGifts:
    case kSpendingExt:
      return claim(item, Packet_C2S_GetConsumeReward::of(activityType, value), kSpendingAnswer,
                   &Self::waitGetConsumeReward);
    case kOrdersSpent:
      return claim(item, Packet_C2S_ActivityConsumeOrderReward::of(value), kOrdersAnswer,
                   &Self::waitGetConsumeOrderReward);
    case kSmeltingTiers:
      return claim(item, Packet_C2S_SmeltDrawReward::of(value), kSmeltingAnswer, &Self::waitGetSmeltReward);
    case kEpiphanyGifts:
      return claim(item, Packet_C2S_GetEpiphanyReward::of(value), kEpiphanyAnswer, &Self::getDunWuReward);
    case kClearedStages:
      return claim(item, Packet_C2S_GetNpcReward::of(item->parent()->tag(), value), kStageAnswer,
                   &Self::getPassMapReward);
    case kGuildRewards:
      awaitAnswers<Packet_S2C_CropsRewardGet>(this, &Self::waitGetCropsRewardsPos);
      return claim(item, Packet_C2S_Crops_reward_gain_by_member(), kGuildStatusAnswer, &Self::waitGetCropsRewards);
    case kSeafoodExchange: claimedButton = item; return askToExchange(value);
  }
}

void activityContentScroll::claim(MenuItem* item, const Packet& request, u32 answer, TimerId poll) {
  claimedButton = item;
  ask(this, request, {answer}, poll);
}

void activityContentScroll::markClaimed() {
  if (!claimedButton) return;
  claimedButton->setEnabled(false);
  if (Label* caption = captionOf(claimedButton.get())) caption->setText(gameText("allactivity.isget"));
}

void activityContentScroll::toastOnPage(const std::string& text) {
  toast(text, kToastGreen, {400, 160}, ownerDialog->noticeLayer());
}

void activityContentScroll::removeLastLayer(float) {
  unschedule(&Self::removeLastLayer);
  ownerDialog->reloadPage(contentOffset());
}

void activityContentScroll::discountView() {
  constexpr float kLine = 20;
  const auto& discounts = GlobelValue::s_activityIdAndDiscount;
  int number = 0;
  for (const auto& [id, discount] : discounts) {
    if (!discount.first || id < 0 || id >= std::ssize(discounts)) continue;
    const std::string text = gameText(strf("activity.label.discount.%d.1", id), 100 - i64{discount.second});
    label(contentLayer, std::to_string(++number) + text, {7, -contentHeight - kLine / 2}, 18, {0, 255, 0}, kLeft);
    contentHeight += kLine;
  }
}

}  // namespace activity
