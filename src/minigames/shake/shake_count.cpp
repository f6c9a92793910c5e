#include "minigames/shake/shake_count.h"

#include "protocol/pay_activities.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/count_field.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/text_input.h"

namespace minigames {

namespace {

constexpr i64 kMostShakes = 9999;
const auto& info = GlobelValue::activityShakeInfo;

Price shakePrice() { return {info.baseCost, info.costStep, info.costCap}; }
i64 paidShakes() { return std::max<i64>(i64{info.shakesUsed} - info.freeShakes, 0); }

i64 getMaxTimes() {
  return std::min(cappedSum(freeShakesLeft(), shakePrice().affordable(player::gold(), paidShakes())), kMostShakes);
}

std::string noticeString(i64 shakes) {
  return gameText("rider.label.autoJoyStickNotice", shakes, getNeedGoldByTimes(shakes));
}

}  // namespace

i64 freeShakesLeft() { return std::max<i64>(i64{info.freeShakes} - info.shakesUsed, 0); }
i64 getNeedGoldByTimes(i64 shakes) {
  return shakePrice().sum(paidShakes(), std::max<i64>(shakes - freeShakesLeft(), 0));
}

CRiderBuyTimes::CRiderBuyTimes(Node* lottery, Callback<int> chosen) : chosen_(std::move(chosen)) {
  pollUntil(
      this, [lottery = Weak(lottery)] { return !lottery; }, [this] { removeFromParent(); });
  withFiles(this, {{"UI/a/a145.png", "UI/a/a318.png"}}, &CRiderBuyTimes::loadRes);
}

void CRiderBuyTimes::loadRes(bool ok, int) {
  if (!loaded(this, ok)) return;
  addFrame({.back = "UI/a/a145.png", .closeAt = {650, 360}});
  picture(background, "UI/a/a318.png", {150, 170});
  count_ = countField(
      this, {.start = std::max<i64>(freeShakesLeft(), 1), .least = 0, .most = getMaxTimes, .line = noticeString});
  count_->addInput({168, 260}, {168, 265, 250, 35}, 26, kBottomLeft)->field()->setColour({198, 195, 117});
  count_->showLineIn(textBlock(this, {}, {160, 315}, 15, {0, 128, 0}, {505, 200}, kTopLeft));
  count_->addPlus(menu, {.looks = "c63", .text = "+", .at = {450, 275}, .size = 24}, nullptr);
  count_->addMinus(menu, {.looks = "c63", .text = "-", .at = {520, 275}, .size = 24}, nullptr);
  count_->addMost(menu, {"c62", "seatrade.max", {620, 275}});
  button(menu, {"c47", "seatrade.sure", {300, 160}}, {this, &CRiderBuyTimes::makeSure});
  button(menu, {"c47", "seatrade.nosure", {500, 160}}, {this, &ModalLayer::menuCloseCallback});
}

void CRiderBuyTimes::makeSure() {
  if (!count_->lineHolds()) return;
  chosen_(count_->value());
  removeFromParent();
}

}  // namespace minigames
