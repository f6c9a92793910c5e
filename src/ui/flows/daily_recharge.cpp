#include "ui/flows/daily_recharge.h"

#include "config/fixed_rules.h"
#include "protocol/activity_schedule.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/items/fitted_icon.h"
#include "ui/kit/kit.h"

namespace {

enum ClaimState { kNotReached, kClaimable, kTaken };

u32 status() { return GlobelValue::g_activityEveryDayRechargeStatusInfo.status; }
u32 claimState() { return status() & 3; }

std::vector<Reward> rewardsOfType(int type, const Json::Value& list, DailyRecharge::LonePair lonePair) {
  std::vector<Reward> found;
  const bool scales = FixedRules::isNeedMultiply(type);
  if (type == kItemReward) {
    for (const Json::Value& item : list) found.push_back({type, jsonInt(item, "id"), 1});
  } else if (list[0].isArray()) {
    for (const Json::Value& element : list) {
      const i64 id = intIn(listIn(element)[0]), count = intIn(listIn(element)[1]);
      found.push_back(scales ? Reward{type, 0, count == 1 ? player::cityLevel() : count} : Reward{type, id, count});
    }
  } else if (!list.empty()) {
    const i64 first = intIn(list[0]), second = intIn(list[1]);
    const bool isAmount = scales || lonePair == DailyRecharge::LonePair::Amount;
    found.push_back(isAmount ? Reward{type, 0, first * (second == 1 ? player::cityLevel() : 1)}
                             : Reward{type, first, second});
  }
  return found;
}

}  // namespace

void DailyRecharge::setRewardInfo(const std::string& content, LonePair lonePair) {
  logDebug("activityInfo=%s", content.c_str());
  const Json::Value terms = parseJson(content);
  amount_ = jsonInt(terms, "value");
  items_.clear();
  const Json::Value& byType = jsonMember(terms, "reward");
  if (!byType.isObject()) return;
  for (const std::string& type : byType.getMemberNames()) {
    for (RewardRow& row : rewardRows(rewardsOfType(config::toInt(type), jsonList(byType, type), lonePair)))
      items_.push_back(std::move(row));
  }
}

std::string DailyRecharge::amountText() const { return gameText("every.day.recharge.text7", amount_); }

u32 DailyRecharge::rechargedToday() { return status() >> 2; }

Node* DailyRecharge::cellOf(const RewardRow& item, float captionBelow) {
  Sprite* frame = spriteOf("UI/a/a554.png");
  fittedIcon(frame, item.picture, 70);
  label(frame, item.amount < 2 ? item.name : item.text(), {frame->width() / 2, -captionBelow}, 15, {255, 255, 176});
  return frame;
}

void DailyRecharge::addButtons(Menu* menu, Vec rechargeAt, Vec claimAt, float captionSize, Colour ink) {
  button(menu, {"c235", "every.day.recharge.text2", rechargeAt, 0, captionSize, ink}, {this, [this] { recharge_(); }});
  claimButton_ = button(
      menu, {{"c235_1.png", "c235_2.png", "c235_3.png"}, "every.day.recharge.text3", claimAt, 1, captionSize, ink},
      {this, &DailyRecharge::claim});
  if (claimState() == kTaken) showClaimed();
}

void DailyRecharge::claim() {
  if (claimState() == kNotReached) {
    question(this, {.text = "every.day.recharge.text4", .z = boxZ_, .yes = [this](bool) { recharge_(); }});
  } else if (claimState() == kClaimable) {
    ask(this, Protocol::Packet_C2S_GetRechargeReward(), &DailyRecharge::waitGetReward);
  }
}

void DailyRecharge::waitGetReward(float) {
  if (!take<Protocol::Packet_S2C_GetRechargeReward>(this)) return;
  showClaimed();
  for (const RewardRow& item : items_) toast(gameText("every.day.recharge.text6") + item.text(), kToastGreen);
}

void DailyRecharge::showClaimed() {
  captionOf(claimButton_)->setText(gameText("every.day.recharge.text5"));
  claimButton_->setEnabled(false);
}
