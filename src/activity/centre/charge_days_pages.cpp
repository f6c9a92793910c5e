#include "platform/clock.h"
#include "protocol/account.h"
#include "protocol/activity_schedule.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "recharge/payment.h"
#include "state/globel_value.h"
#include "ui/dialog/activity_page.h"
#include "ui/flows/charge_days.h"
#include "ui/items/fitted_icon.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace activity {
namespace {

using G = GlobelValue;

constexpr u32 kDays = Packet_S2C_ActivityDailyRechargeInfo::kId,
              kBoxClaimed = Packet_S2C_ActivityDailyRechargeRewardDraw::kId,
              kChosen = Packet_S2C_ActivityDailyRechargeRewardDrawChoose::kId,
              kNewDays = Packet_S2C_ActivityDailyRechargeNewInfo1::kId,
              kNewBoxClaimed = Packet_S2C_ActivityDailyRechargeNewInfo::kId;
constexpr u32 kSuperTakenFlag = 8;
constexpr int kBarLength = 500;
constexpr Vec kSuperFrameAt{90, 310}, kSuperRewardAt{90, 320};
constexpr Size kSlotSize{64, 64};  // the list shows no more
constexpr Colour kSand{255, 255, 176};
constexpr TextBox kRuleBox{400, 0, Align::Left};

std::string hourText(u64 time) {
  const std::tm local = clocks::local(u32(time));
  return gameText("continue.charge.text34", local.tm_mon + 1, local.tm_mday, local.tm_hour);
}

// 1 to 3; 0 while none is chosen.
int choiceIn(u32 flags) { return flags & 4 ? 3 : flags & 2 ? 2 : flags & 1; }

MenuItem* choiceButton(const RewardRow& reward, TapCallback tap) {
  MenuItem* item = rewardButton(reward, {96, 96}, {.name = false, .count = CellStyle::Nowhere}, std::move(tap));
  label(item, reward.count, {5, 10}, 16, kWhite, kLeft);
  return item;
}

// What the two pages share: the rules, a box for each day of recharging, and the chosen box's rewards.
class ChargeDaysPage : public NewActivityDialogBase {
 public:
  void addDownloadFiles() override { withFiles(this, files_, &NewActivityDialogBase::resCheck); }

  void initUI() override {
    back_ = picture(this, "UI/a/a1189.png", {});
    menu_ = addMenuTo<MyMenu>(back_, 255);
    addRules();
    addBoxPanel();
    initSuperReward(picture(back_, "UI/a/a799.png", kSuperFrameAt, kCentre, 7));
    RefreshBoxes();
    load();
    schedule(&ChargeDaysPage::followAccount, 1);
  }

 protected:
  ChargeDaysPage(const Packet_S2C_ActivityInfo& info, const Packet_S2C_ActivityDay& day)
      : days_(info.content, day.value), info_(info) {}

  virtual void initSuperReward(Node* frame) = 0;
  virtual void load() = 0;
  virtual void sendClaim(i32 boxKey) = 0;

  void showAmount(u32 recharged) { amount_->setText(gameText("continue.charge.text5", recharged)); }

  void RefreshBoxes() {
    boxes_->removeAllChildren();
    const int step = kBarLength / std::max(days_.count() - 1, 1);
    for (int box = 0; box < days_.count(); ++box)
      boxes_->add(days_.createSingleBox(box, 14, {this, &ChargeDaysPage::ItemBoxCallback}), {20 + box * step, 11}, 1,
                  box);
    const int reached = std::min(days_.getPayDays(), days_.count());
    progress_->setScaleX(float(std::max(reached - 1, 0) * step) / kBarLength);
    rewards_->reload(shownRewards());
  }

  Files files_{{"UI/a/a{790..792}.png", "UI/a/a797.png", "UI/a/a799.png", "UI/a/a1189.png", "UI/a/a1190.png"}};
  ChargeDays days_;
  Menu* menu_ = nullptr;

 private:
  void addRules() {
    Label* period = textBlock(back_, "continue.charge.text2_1", {355, 350}, 16, kSand, kRuleBox);
    label(period, hourText(info_.startTime) + "-" + hourText(info_.endTime), {190, period->height() / 2}, 16,
          {2, 253, 0});
    textBlock(back_, gameText("continue.charge.text3", days_.money), {355, 320}, 16, kSand, kRuleBox);
    textBlock(back_, "continue.charge.text32", {355, 290}, 16, {228, 0, 0}, kRuleBox);

    Sprite* strip = picture(back_, "UI/a/a792.png", {back_->width(), 260}, kRight);
    Label* today = label(strip, "continue.charge.text4", {200, strip->height() / 2}, 16, {255, 156, 0});
    amount_ =
        textBlock(today, {}, {today->width() + 110, today->height() / 2}, 16, {255, 228, 0}, {200, 0, Align::Left});
    button(menu_, {"c235", "continue.charge.text33", {520, 260}, 0, 16},
           {this, [] { recharge::CCRechargeManage::getInstance()->recharge(); }});
  }

  void addBoxPanel() {
    Sprite* panel = picture(back_, "UI/a/a1190.png", {back_->width() / 2, 0}, kBottom);
    const float middle = panel->width() / 2;
    Sprite* banner = picture(panel, "UI/a/a791.png", {middle, panel->height() - 5}, kTop);
    Sprite* heading = picture(banner, "d1005.png", banner->contentSize().centre());
    picture(heading, days_.getNumImgByNum(), {105, heading->height() / 2});

    Sprite* bar = picture(panel, "b27.png", {middle + 10, 170});
    progress_ = picture(bar, "b28.png", {5, bar->height() / 2}, kLeft);
    boxes_ = addMenuTo<MyMenu>(bar, 1);

    Sprite* frame = picture(panel, "UI/a/a790.png", {middle, 50});
    frame->stretchTo({524, 84});
    rewards_ = list(panel, {.pos = {middle - 242, 18},
                            .view = {450, 65},
                            .dir = ScrollView::kHorizontal,
                            .grid = {1, 80, 0, 40, 32},
                            .cell = [this](int i) { return rewardSlot(days_.boxes[selected_].rewards[i]); }});
  }

  static Node* rewardSlot(const RewardRow& reward) {
    Node* slot = make<Node>();
    slot->setContentSize(kSlotSize);
    slot->setAnchor(kCentre);
    picture(slot, "c51.png", kSlotSize.centre())->stretchTo(kSlotSize);
    if (!reward) return slot;
    fittedIcon(slot, reward.picture, 60);
    label(slot, reward.text(), {slot->width() / 2, 20}, 10);
    return slot;
  }

  int shownRewards() const { return days_.boxes.empty() ? 0 : days_.boxes[selected_].rewards.size(); }

  // He comes back to this page from paying.
  void followAccount(float) {
    const u32 inAll = G::accinfo.rechargeTotal;
    if (std::exchange(rechargedInAll_, inAll) != inAll) load();
  }

  void ItemBoxCallback(Object* sender) {
    selected_ = static_cast<Node*>(sender)->tag();
    if (days_.beginClaim(selected_)) sendClaim(days_.boxes[selected_].key);
    rewards_->restart(shownRewards());
  }

  const Packet_S2C_ActivityInfo& info_;
  Sprite *back_ = nullptr, *progress_ = nullptr;
  Menu* boxes_ = nullptr;
  Label* amount_ = nullptr;
  ListView* rewards_ = nullptr;
  int selected_ = 0;
  u32 rechargedInAll_ = G::accinfo.rechargeTotal;
};

// Continuous recharge: the super reward comes with the last box.
class NewAcitivityConCharge : public ChargeDaysPage {
 public:
  NewAcitivityConCharge() : ChargeDaysPage(G::s_activityContunityPayInfo, G::g_activityContunityPay) {}

  void waitInfo(float) {
    const u32 answer = take(this, {kDays, kBoxClaimed}, {.any = true});
    if (answer == kDays) {
      showAmount(G::g_activityDailyRechargeInfo.rechargeGold);
    } else if (answer == kBoxClaimed) {
      G::g_activityContunityPay.value = G::g_activityDailyRechargeInfo.value =
          G::s_activityDailyRechargeRewardDraw.value;
      days_.finishClaim(true);
    }
    if (answer) RefreshBoxes();
  }

 private:
  void initSuperReward(Node* frame) override {
    if (days_.superReward.size() != 1 || !days_.superReward[0]) return;
    frame->add(rewardCell(days_.superReward[0], {85, 85}, {.name = false}), frame->contentSize().centre() + Vec{0, 10});
  }

  void load() override {
    showAmount(G::g_activityDailyRechargeInfo.rechargeGold);
    watchAnswers(this, {kDays, kBoxClaimed}, &NewAcitivityConCharge::waitInfo);
    Packet_C2S_ActivityDailyRechargeInfo::of(0).send();
  }

  void sendClaim(i32 boxKey) override { Packet_C2S_ActivityDailyRechargeDrawReward::of(boxKey).send(); }
};

// The three super rewards to pick from.
class RewardUI : public Layer {
 public:
  explicit RewardUI(const std::array<RewardRow, 3>& choices) {
    claimTouches(0, true);
    Sprite* back = picture(this, "UI/a/a1289.png", {}, kBottomLeft);
    Menu* menu = addMenuTo(this);
    for (int i = 0; i < int(choices.size()); ++i) {
      if (!choices[i]) continue;
      menu->add(choiceButton(choices[i], {this, &RewardUI::ItemCallback}),
                {back->width() * (2 * i + 1) / 6, back->height() / 2}, 0, i + 1);
    }
  }

  bool onTouchBegan(const Touch&) override { return visibleWithAncestors(); }

  void ItemCallback(Object* sender) {
    Packet_C2S_ActivityDailyRechargeDrawRewardChoose::of(static_cast<Node*>(sender)->tag()).send();
    removeFromParent();
  }
};

// Continuous recharge with a super reward that the player picks, and claims once every day is charged.
class NewAcitivityConChargeNew : public ChargeDaysPage {
 public:
  NewAcitivityConChargeNew() : ChargeDaysPage(G::s_activityContunityPayInfoNew, G::g_activityContunityPayNew) {
    files_.list.push_back("UI/a/a{1288..1289}.png");
  }

  void waitInfo(float) {
    const u32 answer = take(this, {kNewDays, kNewBoxClaimed, kChosen}, {.any = true});
    if (!answer) return;
    auto& info = G::s_activityDailyRechargeNewInfo1;
    if (answer == kNewDays) {
      G::g_activityContunityPayNew.value = info.value;
      showAmount(info.rechargeGold);
    } else if (answer == kNewBoxClaimed) {
      info.value = G::g_activityContunityPayNew.value;
      days_.finishClaim(false);
    }
    RefreshBoxes();
    refreshRewardItem();
  }

  void refreshRewardItem() {
    const u32 flags = G::s_activityDailyRechargeNewInfo1.choice;
    const int choice = choiceIn(flags);
    const TapCallback choose{this, &NewAcitivityConChargeNew::openChooser};
    if (superButton_) superButton_->removeFromParent();
    superButton_ = choice && days_.choices[choice - 1] ? choiceButton(days_.choices[choice - 1], choose)
                                                       : button(nullptr, {"c467_1.png"}, choose);
    superButton_->stretchTo({96, 96});
    menu_->add(superButton_, kSuperRewardAt);

    const bool taken = flags & kSuperTakenFlag;
    claimButton_->setVisible(!taken && days_.getPayDays() >= days_.count());
    if (!taken) return;
    superButton_->setEnabled(false);
    const Size size = superButton_->contentSize();
    picture(superButton_, "UI/a/a1288.png", size.centre(), kCentre, 10)->stretchTo(size);
    picture(superButton_, "d892.png", size.centre(), kCentre, 10);
  }

 private:
  void initSuperReward(Node* frame) override {
    const Vec at{kSuperFrameAt.x, frame->boundingBox().origin().y + 5};
    claimButton_ = button(
        menu_, {{"c350_1.png", "c350_2.png", "c350_3.png"}, "draw.seven.reward.text12", at, 2, 16, kPaleYellow, 1},
        {this, &NewAcitivityConChargeNew::claimSuperReward});
    refreshRewardItem();
    claimButton_->setVisible(false);
  }

  void load() override {
    showAmount(G::s_activityDailyRechargeNewInfo1.rechargeGold);
    watchAnswers(this, {kNewDays, kNewBoxClaimed, kChosen}, &NewAcitivityConChargeNew::waitInfo);
    Packet_C2S_ActivityDailyRechargeInfo::of(1).send();
  }

  void sendClaim(i32 boxKey) override { Packet_C2S_ActivityDailyRechargeDrawRewardNew::of(boxKey).send(); }

  // The chooser is left only by choosing, so it must have something to choose.
  void openChooser() {
    const auto& choices = days_.choices;
    if (choices[0] || choices[1] || choices[2]) add(make<RewardUI>(choices), {-160, 60}, 256);
  }

  void claimSuperReward() {
    if (choiceIn(G::s_activityDailyRechargeNewInfo1.choice) == 0) return openChooser();
    const auto claimed = [this] {
      refreshRewardItem();
      const u32 flags = G::s_activityDailySup.choice;
      if (choiceIn(flags) && (flags & kSuperTakenFlag)) ChargeDays::toastRewards({days_.choices[choiceIn(flags) - 1]});
    };
    askThen(this, Packet_C2S_ActivityDailyRechargeDrawRewardSup(), claimed);
  }

  MenuItem *superButton_ = nullptr, *claimButton_ = nullptr;
};

template <class Page>
Node* openChargeDays(const Open& open) {
  Page* page = make<Page>();
  page->addDownloadFiles();
  return page->openedAs(open);
}

const Door kDoor = door("NewAcitivityConCharge", openChargeDays<NewAcitivityConCharge>);
const Door kNewDoor = door("NewAcitivityConChargeNew", openChargeDays<NewAcitivityConChargeNew>);

}  // namespace
}  // namespace activity
