#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"
#include "recharge/payment.h"
#include "state/globel_value.h"
#include "ui/dialog/activity_page.h"
#include "ui/flows/daily_recharge.h"
#include "ui/kit/follow.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace activity {
namespace {

constexpr int kBoxZ = 511;
constexpr Colour kAmountInk{255, 255, 0};

// The day's reward for recharging a set amount.
class NewActivityDailyRecharge : public NewActivityDialogBaseEx<NewActivityDailyRecharge> {
 public:
  void addDownloadFiles() override {
    withFiles(this, {{"UI/a/a554.png", "UI/a/a1187.png", "UI/a/a1188.png"}}, &NewActivityDailyRecharge::resCheck);
  }

  void resCheck(bool ok, int) override {
    if (!loaded(this, ok, Fail::Remove)) return;
    Protocol::Packet_C2S_ActivityInfo::of(GlobelValue::g_activityEveryDayRechargeInfo.type).send();
    schedule(&NewActivityDailyRecharge::waitLoadInfo);
  }

  void waitLoadInfo(float) {
    const auto& info = GlobelValue::g_activityEveryDayRechargeInfoDetail;
    if (info.activityType != DailyRecharge::kActivity || info.getLeftTime() == 0) return;
    unschedule(&NewActivityDailyRecharge::waitLoadInfo);
    const Callback<> pay{this, [] { recharge::CCRechargeManage::getInstance()->recharge(); }};
    offer_ = add(make<DailyRecharge>(pay, kBoxZ), {});
    offer_->setRewardInfo(info.content, DailyRecharge::LonePair::Amount);
    initUI();
  }

  void initUI() override {
    Sprite* back = picture(this, "UI/a/a1187.png", {});
    const float middle = back->width() / 2;
    Sprite* title = picture(back, "d1276.png", {middle, back->height() - 20}, kTop);
    label(title, offer_->amountText(), {195, 15}, 30, kAmountInk);
    Sprite* panel = picture(back, "UI/a/a1188.png", back->contentSize().centre());
    // He comes back to this page from paying.
    follow(label(panel, {}, {panel->width() / 2, 18}, 18, kAmountInk),
           [] { return gameText("every.day.recharge.text8", DailyRecharge::rechargedToday()); });
    label(back, "every.day.recharge.text9", {middle, 15}, 18, {228, 0, 0});
    offer_->addButtons(addMenuTo(back, 255), {middle - 160, 60}, {middle + 160, 60}, 16, kWhite);
    showRewardInfo();
  }

  void showRewardInfo() {
    list(this,
         {.pos = {-280, -40},
          .view = {580, 130},
          .dir = ScrollView::kHorizontal,
          .grid = {1, 115, 0, 57, 65},
          .count = int(offer_->items().size()),
          .cell = [this](int i) { return DailyRecharge::cellOf(offer_->items()[i], 14); }},
         127);
  }

 private:
  DailyRecharge* offer_ = nullptr;
};

const Door kDoor = activityPage<NewActivityDailyRecharge>("NewActivityDailyRecharge");

}  // namespace
}  // namespace activity
