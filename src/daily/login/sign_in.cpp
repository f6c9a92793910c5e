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

  void showSigned() {
    for (int day = 0; day < days_->count(); ++day) {
      if (Node* cell = days_->cell(day)) cell->childByTag(kSignedTag)->setVisible(isSigned(day));
    }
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
    cell->add(spriteOf("d892.png"), middle, kLabelZ + 1, kSignedTag)->setVisible(isSigned(index));
    return cell;
  }

  static bool isSigned(int day) { return hasBit(GlobelValue::g_loadActivitySignInfo.signedDays, day); }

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
    watchAnswers<Packet_S2C_ActivitySignIn>(this, &Self::waitSignIn);
  }

  void menuCallback(Object* sender) {
    if (static_cast<Node*>(sender)->tag() == kToday) return signIn(kToday);
    const int vip = GlobelValue::g_activitySignInNeedLvl;
    if (player::vip() < vip) return toast(gameText("sign.in.activity.text10", vip), kToastGreen);
    const auto makeUp = [] {
      if (daysToMakeUp() > 0) signIn(kMakeUp);  // an earlier order may have done so under the question
    };
    spend(this, {.price = makeUpPrice,
                 .pay = makeUp,
                 .box = {.text = [] { return gameText("sign.in.activity.text5", makeUpPrice(), daysToMakeUp()); }},
                 .lackText = "sign.in.activity.text9"});
  }

  void waitSignIn(float) {
    if (!take<Packet_S2C_ActivitySignIn>(this)) return;
    calendar_->showSigned();
    showStanding();
  }

 private:
  static i64 makeUpPrice() { return i64{daysToMakeUp()} * GlobelValue::g_activitySignInNeedGold; }

  static void signIn(u8 kind) { Packet_C2S_ActivitySignIn::of(kind).send(); }

  void init() {
    addFrame({.back = "UI/a/a607.png", .closeAt = {750, 440}});
    picture(this, "UI/a/a608.png", kScreenCentre);
    const float top = kScreenCentre.y + background->height() / 2;
    title_ = label(this, {}, {400, top - 20}, 24, kGold);
    subtitle_ = label(this, {}, {400, top - 60}, 20, {255, 254, 179});
    button(menu, {kConfirmLooks, "sign.in.activity.text3", {310, 40}, kToday, 20}, {this, &Self::menuCallback})
        ->enableWhile({this, [this] { return calendar_ && !signedToday(); }});
    makeUp_ =
        button(menu, {kConfirmLooks, gameText("sign.in.activity.text4", 0), {490, 40}, kMakeUp, 20, {254, 255, 175}},
               {this, &Self::menuCallback});
    makeUp_->enableWhile({this, [this] { return calendar_ && daysToMakeUp() > 0; }});
  }

  void showStanding() {
    subtitle_->setText(gameText("sign.in.activity.text2", getHaveSignInDays()));
    setCaption(makeUp_, gameText("sign.in.activity.text4", daysToMakeUp()));
    calendar_->setOffset(getHaveSignInDays());
  }

  Label *title_ = nullptr, *subtitle_ = nullptr;
  MenuItem* makeUp_ = nullptr;
  CCSignInScrollView* calendar_ = nullptr;
};

const Door kDoor = door<CCSignInDialog>("CCSignInDialog");

}  // namespace
}  // namespace daily
