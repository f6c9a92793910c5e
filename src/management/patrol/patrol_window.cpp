#include "config/cost_types.h"
#include "management/captions.h"
#include "management/patrol/draws.h"
#include "protocol/requests/city.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace management {
namespace {

constexpr int kPaidQuestion = 19, kRedrawSilver = 5000, kOverWindow = 100;
constexpr Colour kGreen{0, 227, 85};

// The patrol: where it goes and whom it meets, drawn anew for silver, by hand or automatically.
class CCPatrolDialog : public CCDialogBase1, public OnPatrolAutoConfirm {
 public:
  CCPatrolDialog() {
    for (const char* sheet : {"Image/Anim/XC01.plist", "Image/Anim/XC02.plist", "Image/Anim/XC03.plist"}) {
      sheets_.load(sheet);
    }
    rounds_.preload();
    redrawn_.preload();
    addDescription();
    addDraws();
    Menu* buttons = addMenuTo(this);
    button(buttons, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "dialog.patrol.text4", {640, 35}, 1, 18, kCream},
           {this, [this] { patrol(); }})
        ->enableWhile({this, [this] { return opened_ && GlobelValue::patrolInfo.leftTimes > 0; }});
    button(buttons, {"c47", "dialog.patrol.combination", {95, 35}, 3, 18, kCream},
           {this, [] { openWindow("PatrolCombinationPanel"_door, {.z = kOverWindow}); }});
    auto_ =
        button(buttons, {"c47", "dialog.patrol.autopatrol", {455, 35}, 4, 18, kCream}, {this, [this] { onAuto(); }});
    showAutoCaption();
    ask(this, Packet_C2S_LoadPatrolInfo(), &CCPatrolDialog::loadPotral, {.busy = &patrolling_});
  }

  void onPatrolAutoConfirm(std::vector<std::string> names, int count) override {
    if (count == 0) return;
    GlobelValue::g_patrolAutoTypes = std::move(names);
    GlobelValue::g_patrolAutoCount = count;
    showAutoCaption();
    AutoUpdateSetting();
  }

 private:
  void addDescription() {
    static constexpr Piece kRules[] = {
        label("dialog.patrol.cont1", {10, 330}, 18, kPaleYellow, kTopLeft).boxed(170, 0, Align::Left),
        label("dialog.patrol.cont2", {10, 260}, 18, kPaleYellow, kTopLeft).boxed(170, 0, Align::Left),
        label("dialog.patrol.cont3", {10, 170}, 18, kPaleYellow, kTopLeft).boxed(170, 0, Align::Left),
        label("dialog.patrol.cont5", {10, 90}, 18, kPaleYellow, kTopLeft).boxed(170, 0, Align::Left),
    };
    Sprite* back = picture(this, "UI/a/a201.png", {12, 58}, {0, 0});
    label(back, "dialog.patrol.title1", {back->width() / 2, back->height() - 11}, 14, kPaleYellow);
    addPieces(back, kRules);
  }

  void addDraws() {
    board_ = picture(this, "UI/a/a300.png", {203, 58}, {0, 0});
    Menu* buttons = addMenuTo(board_);
    for (int slot = 0; slot < kDrawCount; ++slot) {
      const float x = 110 + 180 * slot;
      Sprite* frame = picture(board_, "UI/a/a301.png", {x, 235});
      const float middle = frame->width() / 2;
      label(frame, gameText("dialog.patrol.title" + std::to_string(slot + 2)), {middle, frame->height() - 20}, 21,
            kPaleYellow);
      icons_[slot] = frame->add(make<Sprite>(), {middle, 91});
      names_[slot] = label(frame, {}, {middle, 22}, 20);
      const auto tapped = [this, slot] {
        if (!patrolling_) redraw(slot);
      };
      button(buttons, {"c48", "dialog.patrol.title5", {x, 110}, slot, 18, kCream}, {this, tapped});
    }
    const Label* caption = label(board_, "dialog.patrol.text1", {60, 30}, 20, kGreen);
    left_ = figureLabel(board_, "", {65 + caption->width() / 2, 30});
    left_->setAnchor(kLeft);
    left_->setScale(1.1f);
    left_->setColour(kGreen);
    caption = label(board_, "dialog.patrol.text2", {260, 30}, 20);
    reward_ = label(board_, {}, {265 + caption->width() / 2, 30}, 20, {255, 204, 102}, kLeft);
  }

  void loadPotral(float) {
    if (!take<Packet_S2C_PatrolInfo>(this)) return;
    for (int slot = 0; slot < kDrawCount; ++slot) roll(slot);
    left_->setText(std::to_string(GlobelValue::patrolInfo.leftTimes) + "/16");
    updateReward();
    int& toGo = GlobelValue::g_patrolAutoCount;
    // What is left of a run that he has walked away from doesn't go on to cost gold by itself.
    if (!std::exchange(opened_, true)) toGo = std::min<i64>(toGo, i64{GlobelValue::patrolInfo.leftTimes} + 1);
    --toGo > 0 ? AutoUpdateSetting() : StopAutoPatrol();
  }

  void roll(int slot) {
    std::string icon = kDraws[slot].drawn().text("icon");
    CCDataTools::replaceStr(icon, "jpg", "png");
    if (!icon.empty()) resources().spriteChangeFile(icons_[slot], "Image/" + icon, "d756.png");
    icons_[slot]->setVisible(false);
    Sprite* rolling = playOnce(board_, {kDraws[slot].frames, 12, 1}, {kDraws[slot].rollX, 232}, 1,
                               {this, &CCPatrolDialog::actionCallback});
    rolling->setTag(slot);
    rolling->setScale(1.28f);
  }

  void actionCallback(Node* rolled) {
    const int slot = rolled->tag();
    rolled->removeFromParent();
    icons_[slot]->setVisible(true);
    names_[slot]->setText(kDraws[slot].drawn().text("name"));
  }

  void updateReward() {
    const auto& drawn = GlobelValue::patrolInfo;
    const XmlRecord bonus =
        kDraws[2].drawn().children("Bonus").find("areaId", int(drawn.areaId), "locationId", int(drawn.locationId));
    if (!bonus || drawn.areaId == 0 || drawn.locationId == 0) return reward_->setText(gameText("dialog.patrol.text3"));
    const int type = bonus.child("Reward").integer("costType"), value = bonus.child("Reward").integer("value");
    if (type == cost_type::kItem) reward_->setText(CCDataTools::getItemInfo(value).text("name"));
    if (type != cost_type::kSilver && type != cost_type::kGold) return;
    const i64 amount = i64{value} * (type == cost_type::kSilver ? player::cityLevel() : 1);
    reward_->setText(std::to_string(amount) + CCDataTools::getRewardInfo(type).text("name"));
  }

  void redraw(int slot) {
    if (player::silver() < kRedrawSilver) {
      notice("dialog.patrol.error1", kOverWindow);
      StopAutoPatrol();
    } else if (redrawing_) {
      notice("dialog.patrol.error2", kOverWindow);
    } else {
      askThen(this, Packet_C2S_PatrolRefresh::of(slot), [this] { onRedrawn(); }, {.busy = &redrawing_});
    }
  }

  void onRedrawn() {
    const int slot = GlobelValue::refreshPos;
    if (slot < 0 || slot >= kDrawCount) return StopAutoPatrol();
    redrawn_.play();
    roll(slot);
    updateReward();
    if (seeking_) seekAfter(slot);
  }

  void patrol() {
    if (patrolling_) return;
    awaitAnswers<Packet_S2C_PatrolReward>(this, &CCPatrolDialog::waitRes);
    ask<Packet_S2C_PatrolInfo>(this, Packet_C2S_PatorlOK(), &CCPatrolDialog::loadPotral, {.busy = &patrolling_});
  }

  void waitRes(float) {
    if (!take<Packet_S2C_PatrolReward>(this)) return;
    rounds_.play();
    for (const PatrolGain& gain : GlobelValue::patrolReward.rewards) {
      CCNoticeLayer::sharedNoticeLayer()->showReward(gain.rewardType, gain.rewardValue, 500, 100, true, 0);
    }
  }

  // ---- The automatic patrol. Its count and targets outlive the window.

  void onAuto() {
    if (GlobelValue::g_patrolAutoCount > 0) return StopAutoPatrol();
    openWindow("PatrolAutoPanel"_door, {.z = kOverWindow, .opener = this});
  }

  void showAutoCaption() {
    const bool runs = GlobelValue::g_patrolAutoCount > 0;
    setCaption(auto_, gameText(runs ? "dialog.patrol.stopauto" : "dialog.patrol.autopatrol"));
  }

  void StopAutoPatrol() {
    GlobelValue::g_patrolAutoCount = 0;
    seeking_ = false;
    showAutoCaption();
  }

  // Begins one round. An answer that is still out carries it on.
  void AutoUpdateSetting() {
    seeking_ = true;
    if (!redrawing_ && !patrolling_) seekAfter(0);
  }

  // The next slot after `start` that does not show its target yet, or -1.
  static int PatrolAutoType(int start) {
    const auto& targets = GlobelValue::g_patrolAutoTypes;
    for (int step = 1; step <= kDrawCount; ++step) {
      const int slot = (start + step) % kDrawCount;
      if (slot >= std::ssize(targets) || targets[slot] == anyTarget()) continue;
      if (targets[slot] != kDraws[slot].drawn().text("name")) return slot;
    }
    return -1;
  }

  void seekAfter(int start) {
    const int slot = PatrolAutoType(start);
    seeking_ = slot >= 0;
    seeking_ ? redraw(slot) : AutoPatrol();
  }

  void AutoPatrol() { GlobelValue::patrolInfo.leftTimes > 0 ? patrol() : offerPaidPatrol(); }

  void offerPaidPatrol() {
    const i64 price = GlobelValue::patrolInfo.patrolPrice;
    if (!dontAskAgain(kPaidQuestion)) {
      const auto yes = [this](bool ticked) {
        if (ticked) setDontAskAgain(kPaidQuestion);
        payPatrol();
      };
      const auto offer = [](CCOKDialog& box) {
        box.buyNotice("dialog.patrol.text7", GlobelValue::patrolInfo.patrolPrice);
      };
      question(this, {.tick = price > 0, .yes = yes, .no = [this] { StopAutoPatrol(); }, .fill = offer});
    } else if (payPatrol()) {
      CCNoticeLayer::sharedNoticeLayer()->showCostMsg("sysset.notice.text32", price);
    }
  }

  bool payPatrol() {
    if (player::gold() < GlobelValue::patrolInfo.patrolPrice) {
      notice("dialog.patrol.text8", kOverWindow);
      StopAutoPatrol();
      return false;
    }
    patrol();
    return true;
  }

  Sheets sheets_;
  ScreenSound rounds_{"Sound/13-Rounds.mp3"}, redrawn_{"Sound/14-Refresh.mp3"};
  Node* board_;
  std::array<Sprite*, kDrawCount> icons_;
  std::array<Label*, kDrawCount> names_;
  TextNode *left_, *reward_;
  MenuItem* auto_;
  bool opened_ = false;                          // and the draws are told
  bool patrolling_ = false, redrawing_ = false;  // the automatic patrol orders by itself
  bool seeking_ = false;                         // the automatic patrol is redrawing towards its targets
};

const Door kDoor = door<CCPatrolDialog>("CCPatrolDialog");

}  // namespace
}  // namespace management
