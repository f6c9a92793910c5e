/*
 * Opens the daily recharge window, draws its frame once the pictures are loaded, and then asks the
 * server for the details of the activity. DailyRecharge keeps the items, the amount text and the
 * buttons, while the window places them. The amount is drawn before the answer and written again
 * after it.
 */
#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"
#include "recharge/parts.h"
#include "state/globel_value.h"
#include "ui/flows/daily_recharge.h"
#include "ui/kit/with_files.h"

namespace recharge {
namespace {

constexpr int kInRow = 5, kBoxZ = 100;

// The day's reward for recharging a set amount, in a window of its own.
class CCEveryDayRecharge : public ModalLayer {
 public:
  CCEveryDayRecharge() {
    withFiles(this, {{"UI/a/a592.png", "UI/a/a605.png", "UI/a/a606.png", "UI/a/a554.png"}},
              &CCEveryDayRecharge::resCheckRes);
  }

  // offer_ and amount_ are set here before the request goes out, because waitLoadInfo uses both
  // without a check.
  void resCheckRes(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a592.png", .title = "every.day.recharge.text1", .titleSize = 24, .closeInset = 25});
    titleLabel->setColour(kGold);
    picture(background, "UI/a/a605.png", {510, 207});
    picture(background, "UI/a/a606.png", {510, 207});
    offer_ = add(make<DailyRecharge>(Callback<>{this, [] { openRecharge(); }}, kBoxZ), {});
    offer_->addButtons(menu, {365, 45}, {645, 45}, 18, kSand);
    amount_ =
        textBlock(picture(background, "d939.png", {500, 390}), offer_->amountText(), {260, 30}, 30, kWhite, {300});
    ask<Protocol::Packet_TEMP_ActivityInfo>(
        this, Protocol::Packet_C2S_ActivityInfo::of(GlobelValue::g_activityEveryDayRechargeInfo.type),
        &CCEveryDayRecharge::waitLoadInfo, {.layer = true});
  }

  void waitLoadInfo(float) {
    const auto& info = GlobelValue::g_activityEveryDayRechargeInfoDetail;
    // The packet and its detail record serve other activities too. One of another type is not
    // taken here, and the wait goes on.
    if (!arrived(this, Protocol::Packet_TEMP_ActivityInfo::kId) || info.activityType != DailyRecharge::kActivity)
      return;
    take<Protocol::Packet_TEMP_ActivityInfo>(this);
    offer_->setRewardInfo(info.content, DailyRecharge::LonePair::Id);
    const int count = offer_->items().size();
    for (int i = 0; i < count; ++i) {
      // Up to five cells stand in one row at y 230. With more, the rows start at y 290 and go down
      // by 120: the seventh cell, i = 6, lands at {405, 170}.
      background->add(DailyRecharge::cellOf(offer_->items()[i], 18),
                      {305 + 100 * (i % kInRow), count <= kInRow ? 230 : 290 - 120 * (i / kInRow)});
    }
    amount_->setText(offer_->amountText());
  }

 private:
  DailyRecharge* offer_ = nullptr;
  Label* amount_ = nullptr;
};

const Door kDoor = door<CCEveryDayRecharge>("CCEveryDayRecharge");

}  // namespace
}  // namespace recharge
