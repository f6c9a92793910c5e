#include "activity/season_pass/level_tab.h"
#include "activity/season_pass/task_tab.h"
#include "platform/clock.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"
#include "protocol/season_pass.h"
#include "state/globel_value.h"
#include "state/window_statics.h"
#include "ui/kit/animations.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace activity {
namespace {

using G = GlobelValue;

constexpr u32 kExperienceAnswer = Protocol::Packet_S2C_PassportAddexp::kId,
              kStateAnswer = Protocol::Packet_S2C_PassportInfo::kId,
              kSecretOrderAnswer = Protocol::Packet_S2C_PassportUseSecretorder::kId;
constexpr int kLevelTab = 0, kDayTab = 1, kWeekTab = 2, kTabs = 3;

const Files kFiles{{"UI/a/a107.png",     "UI/a/a108.png",          "UI/a/a173.png",          "UI/a/a221.png",
                    "UI/a/a393.png",     "UI/a/a668_{1..2}.png",   "UI/a/a832.png",          "UI/a/a854.png",
                    "UI/a/a928.png",     "UI/a/a1051_1.png",       "UI/a/a1051_3.png",       "UI/a/a1052_1.png",
                    "UI/a/a1052_3.png",  "UI/a/a1052_6.png",       "UI/a/a1053_{1..4}.png",  "UI/a/a1054.png",
                    "UI/a/a1054_01.png", "UI/a/a1054_{1..2}.png",  "UI/a/a{1293..1297}.png", "UI/a/a1298_{1..2}.png",
                    "UI/a/a1299.png",    "Image/Anim/QT093QT094*", "Image/QT_Button_c47_1*", "Image/QT_KS0*",
                    "Image/QT_KS1*"}};

std::string endDate() {
  const std::tm local = clocks::local(G::s_activityPassport.endTime);
  return strf("%d.%d.%d", local.tm_year + 1900, local.tm_mon + 1, local.tm_mday);
}

}  // namespace

// The season pass: its levels' rewards, and the daily and weekly tasks that raise it.
class PassportTZDialog : public ModalLayer, public PassportStatics {
 public:
  PassportTZDialog() { withFiles(this, kFiles, &PassportTZDialog::resCheck); }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a107.png", .closeInset = 30});
    sheets_.load("Image/Anim/QT093QT094.plist");
    ask(this, Protocol::Packet_C2S_PassportInfo(), &PassportTZDialog::waitActivityData, {.layer = true});
  }

  void waitActivityData(float) {
    if (G::s_activityPassportInfo.activityType != Protocol::ActivityKind::kSeasonPass || !take(this, {kStateAnswer}))
      return;
    initUI();
    showTab(kLevelTab);
    showFigures();
    knownAdvanced_ = PassportTZData::advanced();
    watchAnswers(this, {kExperienceAnswer, kStateAnswer, kSecretOrderAnswer}, &PassportTZDialog::waitPassPortData);
    if (toShowAnimUpgrade) showAnimUpgrade();
  }

  void waitPassPortData(float) {
    const u32 answer = take(this, {kExperienceAnswer, kStateAnswer, kSecretOrderAnswer}, {.any = true});
    const bool upgraded = !std::exchange(knownAdvanced_, PassportTZData::advanced()) && knownAdvanced_;
    if (upgraded) showAnimUpgrade();
    if (answer || upgraded) showFigures();
    if (answer == kExperienceAnswer || upgraded) levels_->ScrollToNowLv();
  }

 private:
  void initUI() {
    const float top = background->height();
    Menu* tabMenu = addMenuTo<MyMenu>(background);
    for (int tab = 0; tab < kTabs; ++tab) {
      MenuItem* item = button(tabMenu,
                              {.looks = {"c200_1.png", "c200_2.png", "c201_1.png"},
                               .text = gameText(strf("passport.title%d", tab + 1)),
                               .colour = kWhite},
                              {this, [this, tab] { showTab(tab); }});
      item->setPosition({item->width() / 2 + 10 + (item->width() - 5) * tab, top - item->height() / 2});
      tabs_.push_back(item);
      if (tab == kLevelTab) continue;
      Sprite* dot = picture(item, "d934.png", item->contentSize().corner() - Vec{15, 10}, kCentre, 1);
      dot->setScale(0.8f);
      dot->showWhile({this, [tab] { return hasTaskFinished(tab == kWeekTab ? kWeekTasks : kDayTasks); }});
    }
    Label* ends = label(background, "passport.text12", {530, 453}, 18);
    label(ends, endDate(), {ends->width() + 10, ends->height() / 2}, 18, kPaleYellow, kLeft);

    badges_ = add(make<Node>(), {}, 1);
    Sprite* level = picture(badges_, "d1194.png", {30, top - 50}, kTopLeft);
    levelLabel_ = label(level, "", {level->width() + 20, level->height() / 2}, 22, {255, 197, 108}, kLeft);
    Sprite* secret = picture(badges_, "d1253.png", {190, 30});
    secretLabel_ = label(secret, "", {40, secret->height() / 2}, 20, {255, 255, 176}, kLeft);
    pages_[kLevelTab] = levels_ = background->add(make<PassportAwardLayer>(), {});
  }

  void showTab(int tab) {
    chosen_ = chooseOne(tabs_, chosen_, tab);
    if (!pages_[tab])
      pages_[tab] = background->add(make<PassportTaskLayer>(tab == kDayTab ? kDayTasks : kWeekTasks), {});
    for (Node* page : pages_) {
      if (page) page->setVisible(page == pages_[tab]);
    }
    badges_->setVisible(tab != kLevelTab);
  }

  void showFigures() {
    levels_->ReShowLvAndExp();
    levelLabel_->setText(std::to_string(PassportTZData::level()));
    secretLabel_->setText(std::to_string(i32(G::s_passportInfo.secretOrders)));
  }

  void showAnimUpgrade() {
    constexpr int kFrames = 62;
    toShowAnimUpgrade = false;
    sheets_.load("Image/QT_KS0.plist");
    sheets_.load("Image/QT_KS1.plist");
    playOnce(this, {"QT_KS_%04d.png", kFrames, kFrames * 0.05f}, kScreenCentre, 2);
  }

  Sheets sheets_;
  std::vector<MenuItem*> tabs_;
  std::array<Node*, kTabs> pages_{};
  PassportAwardLayer* levels_ = nullptr;
  Node* badges_ = nullptr;
  Label *levelLabel_ = nullptr, *secretLabel_ = nullptr;
  int chosen_ = -1;
  bool knownAdvanced_ = false;
};

static const Door kDoor = door<PassportTZDialog>("PassportTZDialog");

}  // namespace activity
