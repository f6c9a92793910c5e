#include "state/sign_in.h"

#include "daily/parts.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace daily {
namespace {

constexpr u8 kToday = 0, kMakeUp = 1;  // also the tags of their buttons
constexpr int kDaysPerRow = 6, kRowHeight = 115, kHighestBadge = 10;

// The month's days with their rewards.
class CCSignInScrollView : public Node {
  static constexpr int kSignedTag = 99;

 public:
  CCSignInScrollView() {
    const auto days = SignInMonth::getCurMonthSignInfo();
    days_ = list(this, {.pos = {40, 92},
                        .view = {720, 300},
                        .grid = {kDaysPerRow, 120, kRowHeight, 60, 60},
                        .count = int(days.size()),
                        .cell = [days](int i) { return cellOf(days[i], i); }});
  }

  void setHaveSign(int index) {
    if (Node* cell = days_->cell(index)) cell->childByTag(kSignedTag)->setVisible(true);
  }

  void setOffset(int signedDays) {
    if (signedDays <= 0) return;
    const float top = days_->minContainerOffset().y + kRowHeight * ((signedDays - 1) / kDaysPerRow);
    days_->setContentOffset(days_->restingOffset({0, top}));
  }

 private:
  static Node* cellOf(const SignInMonth::Day& day, int index) {
    MenuItem* cell = button(nullptr, {.looks = {"UI/a/a554_2.png", "UI/a/a554_1.png"}}, {});
    const Vec middle = cell->contentSize().centre();
    const RewardRow reward = oneOrAmount(day.type, day.value);
    fittedIcon(cell, reward.picture, 70, middle);
    label(cell, reward.count, {cell->width() - 20, 30}, 20, {255, 254, 179}, kRight);
    if (day.doubledFromVip >= 1 && day.doubledFromVip <= kHighestBadge) {
      picture(cell, strf("d919_%d.png", day.doubledFromVip), {middle.x, cell->height() - 7}, kCentre, 2);
    }
    cell->add(spriteOf("d892.png"), middle, kLabelZ + 1, kSignedTag)
        ->setVisible(hasBit(GlobelValue::g_loadActivitySignInfo.signedDays, index));
    return cell;
  }

  ListView* days_;
};

// The month's calendar: sign in once a day, or make up missed days for gold.
class CCSignInDialog : public ModalLayer, public SignInMonth {
  using Self = CCSignInDialog;

 public:
  CCSignInDialog() {
    withFiles(this, {{"UI/a/a607.png", "UI/a/a608.png", "UI/a/a554_2.png", "UI/a/a554_1.png"}}, &Self::resCheckRes);
  }

  void resCheckRes(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    init();
    ask(this, Packet_C2S_LoadActivitySignInfo(), &Self::waitLoadInfo, {.layer = true});
  }

  void waitLoadInfo(float) {
    if (take<Packet_S2C_LoadActivitySignInfo>(this)) loadInfo();
  }

  void loadInfo() {
    title_->setText(gameText("sign.in.activity.text1", GlobelValue::g_loadActivitySignInfo.month));
    calendar_ = add(make<CCSignInScrollView>(), {}, 10);
    showStanding();
  }

  void menuCallback(Object* sender) {
    if (static_cast<Node*>(sender)->tag() == kToday) return signIn(kToday);
    const int vip = GlobelValue::g_activitySignInNeedLvl;
    if (player::vip() < vip) return toast(gameText("sign.in.activity.text10", vip), kToastGreen);
    spend(this, {.price = makeUpPrice,
                 .pay = [this] { signIn(kMakeUp); },
                 .box = {.text = [] { return gameText("sign.in.activity.text5", makeUpPrice(), daysToMakeUp()); }},
                 .lackText = "sign.in.activity.text9"});
  }

  void waitSignIn(float) {
    if (!take<Packet_S2C_ActivitySignIn>(this)) return;
    auto& month = GlobelValue::g_loadActivitySignInfo;
    const auto& answer = GlobelValue::g_activitySignIn;
    if (answer.kind == kToday) month.lastSignedDay = month.today;
    if (answer.kind <= kMakeUp)
      toast(answer.kind == kToday ? "sign.in.activity.text6" : "sign.in.activity.text8", kToastGreen);
    for (int i = 0; const Day& day : getCurMonthSignInfo()) {
      if (hasBit(answer.signedDays & ~month.signedDays, i)) {
        toastReward(day);
        calendar_->setHaveSign(i);
      }
      ++i;
    }
    month.signedDays = answer.signedDays;
    showStanding();
  }

 private:
  static i64 makeUpPrice() { return i64{daysToMakeUp()} * GlobelValue::g_activitySignInNeedGold; }

  static void toastReward(const Day& day) {
    const RewardRow reward = oneOrAmount(day.type, day.value);
    const bool doubled = day.doubledFromVip > 0 && player::vip() >= day.doubledFromVip;
    if (!reward) return;
    toast(gameText("sign.in.activity.text7") + reward.name + "*" + std::to_string(reward.amount * (doubled ? 2 : 1)),
          kToastGreen);
  }

  void init() {
    addFrame({.back = "UI/a/a607.png", .closeAt = {750, 440}});
    picture(this, "UI/a/a608.png", kScreenCentre);
    const float top = kScreenCentre.y + background->height() / 2;
    title_ = label(this, {}, {400, top - 20}, 24, kGold);
    subtitle_ = label(this, {}, {400, top - 60}, 20, {255, 254, 179});
    sign_ = button(menu, {kConfirmLooks, "sign.in.activity.text3", {310, 40}, kToday, 20}, {this, &Self::menuCallback});
    makeUp_ =
        button(menu, {kConfirmLooks, gameText("sign.in.activity.text4", 0), {490, 40}, kMakeUp, 20, {254, 255, 175}},
               {this, &Self::menuCallback});
    for (MenuItem* item : {sign_, makeUp_}) item->setEnabled(false);
  }

  void showStanding() {
    subtitle_->setText(gameText("sign.in.activity.text2", getHaveSignInDays()));
    sign_->setEnabled(!signedToday());
    makeUp_->setEnabled(daysToMakeUp() > 0);
    setCaption(makeUp_, gameText("sign.in.activity.text4", daysToMakeUp()));
    calendar_->setOffset(getHaveSignInDays());
  }

  void signIn(u8 kind) { ask(this, Packet_C2S_ActivitySignIn::of(kind), &Self::waitSignIn); }

  Label *title_ = nullptr, *subtitle_ = nullptr;
  MenuItem *sign_ = nullptr, *makeUp_ = nullptr;
  CCSignInScrollView* calendar_ = nullptr;
};

const Door kDoor = door<CCSignInDialog>("CCSignInDialog");

}  // namespace
}  // namespace daily
