#include "minigames/travel/controls.h"

#include "minigames/travel/board.h"
#include "minigames/travel/pop_ups.h"
#include "protocol/requests/mini_games.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/hud_controls.h"
#include "ui/kit/kit.h"

namespace minigames {

using namespace Protocol;
using Controls = CTravelButtonLayer;

namespace {

constexpr int kForcedQuestion = 41, kBuyQuestion = 42, kMostThrows = 36;
constexpr int kChatZ = 55, kPromptZ = 66, kDiceZ = 100000;
constexpr char kGiveUp[] = "give up";

Frames faceFrames(Controls::Dice dice, int face) {
  return {strf("%s_%d_00%%02d.png", dice == Controls::kForcedDice ? "sj" : "sy", face), 10, 0.5f};
}

// The six faces of a forced throw. A touch beside them chooses none.
class FacePicker : public ModalLayer {
 public:
  explicit FacePicker(Callback<int> chosen)
      : ModalLayer({.back = "UI/a/a358.png", .at = {400, 250}, .close = nullptr}), chosen_(std::move(chosen)) {
    background->stretchTo({548, 125});
    for (int face = 1; face <= 6; ++face) {
      Node* item = button(menu, {.looks = "c275", .at = {130 + 80 * face, 230}, .tag = face},
                          {this, [this, face] { choose(face); }});
      picture(item, strf("c276_%d.png", face), {40, 30}, kCentre, 1);
    }
  }

  void onTouchEnded(const Touch& touch) override {
    if (!background->containsWorldPoint(touch.start)) choose(0);
  }

 private:
  void choose(int face) {
    removeFromParent();
    chosen_(face);
  }

  Callback<int> chosen_;
};

std::string recordLine(const BlackShopMsgInfo& fight) {
  if (fight.defended && fight.lost) return gameText("rich.battle.dffailreport", fight.playerName, fight.loss);
  if (fight.defended) return gameText("rich.battle.dfwinreport", fight.playerName);
  return gameText(fight.lost ? "rich.battle.atkfailreport" : "rich.battle.atkwinreport", fight.playerName);
}

}  // namespace

Controls::CTravelButtonLayer() {
  struct BarButton {
    Looks looks;
    const char* caption;
    Vec at;  // from the middle of the screen
    void (Controls::*tap)();
  };
  static constexpr BarButton kBar[] = {
      {"c277", "dialog.Travel.text2", {-106, -110}, &Controls::diceSieveCallBack},
      {"c278", "dialog.Travel.text3", {40, -110}, &Controls::forceDiceSieveCallBack},
      {"c47", "seatrade.chat", {-330, -210}, &Controls::chatCallBack},
      {"c48", "dialog.Travel.text1", {-215, -210}, &Controls::blackInnCallBack},
      {"c47", "dialog.supercampaign.text3", {215, -210}, &Controls::explainCallBack},
      {"c47", "tower.enter.notice16", {330, -210}, &Controls::closeCallBack},
  };
  fitToScreen(this);
  Menu* menu = addMenuTo(this);
  for (const BarButton& each : kBar) {
    button(menu, {.looks = each.looks, .text = each.caption, .at = kScreenCentre + each.at, .colour = kTravelYellow},
           {this, [this, tap = each.tap] {
              if (enabled_) (this->*tap)();
            }});
  }
  addSkipSwitch(menu);
  picture(this, "UI/a/a355.png", {400, 40}, kCentre, 1)->stretchTo({201, 28});
  throwsLabel_ = label(this, {}, {400, 40}, 18, kTravelYellow);
  updateDiceNum();
}

void Controls::addSkipSwitch(Menu* menu) {
  Node* box = button(menu, {.looks = "c206_1.png", .at = kScreenCentre + Vec{250, -110}},
                     {this, [this] { skipTick_->setVisible(!getSkipStatus()); }});
  skipTick_ = picture(box, "d603.png", box->contentSize().centre(), kCentre, 1);
  skipTick_->setVisible(false);
  label(box, "rich.label.skipAnimal", {105, box->height() / 2}, 18, {244, 244, 146});
}

bool Controls::getSkipStatus() const { return skipTick_->visible(); }

void Controls::updateDiceNum() {
  throwsLabel_->setText(gameText("rich.label.leftTimes", strf("%d/%d", journey().diceLeft, kMostThrows)));
}

void Controls::lock() {
  enabled_ = false;
  unschedule(kGiveUp);
}

void Controls::lockUntilAnswered(float atMost) {
  enabled_ = false;
  scheduleOnce(kGiveUp, atMost, [this] { enabled_ = true; });
}

void Controls::unlock() {
  enabled_ = true;
  unschedule(kGiveUp);
}

// ---- Throwing.

void Controls::diceSieveCallBack() {
  lock();
  forcedFace_ = 0;
  throwOrBuy();
}

void Controls::forceDiceSieveCallBack() {
  lock();
  showOnScene(make<FacePicker>(Callback<int>{this, &Controls::forceSendPlayDiceCmd}), z());
}

void Controls::forceSendPlayDiceCmd(int face) {
  if (!isDieFace(face)) return unlock();
  forcedFace_ = face;
  const auto cost = [] { return throwPrice(journey().forceForwardCount); };
  const i64 throwToBuy = journey().diceLeft > 0 ? 0 : throwPrice(journey().boughtThrows);
  if (goldIsEnough(cost() + throwToBuy)) confirmCost(kForcedQuestion, "rich.tip.t17", cost, [this] { throwOrBuy(); });
}

// If not, it says so and ends the move.
bool Controls::goldIsEnough(int cost) {
  if (player::gold() > cost) return true;
  toast("rich.label.goldNotEnough");
  unlock();
  return false;
}

void Controls::confirmCost(int question, const char* key, std::function<int()> cost, std::function<void()> then) {
  spend(this, {.kind = question,
               .purse = Spend::kOwnTest,
               .pay = std::move(then),
               .box = {.caption = "wifeandson.nonoitce222", .no = [this] { unlock(); }},
               .fill = [=](CCOKDialog& box) { box.costNotice1(key, cost(), 1); }});
}

void Controls::throwOrBuy() {
  if (journey().diceLeft > 0) return sendPlayDiceCmd();
  const auto cost = [] { return throwPrice(journey().boughtThrows); };
  if (!dontAskAgain(kBuyQuestion) && !goldIsEnough(cost())) return;
  confirmCost(kBuyQuestion, "rich.tip.t16", cost, [=, this] {
    lockUntilAnswered();
    tellUnasked(kBuyQuestion, cost());
    ask(this, Packet_C2S_TravelBuyTimes(), &Controls::waitBuyTimes);
  });
}

void Controls::waitBuyTimes(float) {
  if (!take<Packet_S2C_TravelBuyTimes>(this)) return;
  if (GlobelValue::s_travelBuyTimes.result != 1) {
    toast("rich.label.goldLess");
    return unlock();
  }
  ++journey().boughtThrows;
  sendPlayDiceCmd();
}

void Controls::sendPlayDiceCmd() {
  board->leaveCell();
  lockUntilAnswered();
  if (forcedFace_ == 0) return ask(this, Packet_C2S_PlayDice(), &Controls::waitPlayDice);
  tellUnasked(kForcedQuestion, throwPrice(journey().forceForwardCount));
  ask(this, Packet_C2S_ForceForward::of(forcedFace_), &Controls::waitForceSendPlayDiceCmd);
}

void Controls::waitPlayDice(float) {
  if (take<Packet_S2C_PlayDice>(this)) roll(kPlainDice, GlobelValue::s_travelPlayDice.diceValue);
}

void Controls::waitForceSendPlayDiceCmd(float) {
  if (take<Packet_S2C_ForceFoward>(this)) roll(kForcedDice, GlobelValue::s_forceFoward.diceValue);
}

void Controls::roll(Dice dice, int value) {
  updateDiceNum();
  if (!isDieFace(value)) return unlock();
  lock();
  const bool forced = dice == kForcedDice;
  playAndRemove({forced ? "QT027_%02d.png" : "QT026_%02d.png", 13, 0.65f}, {forced ? 360 : 340, 170}, [=, this] {
    removeAnimal();
    die_ =
        playOnce(this, faceFrames(dice, value), {300, 270}, kDiceZ, {this, [=, this] { board->ProcessReward(value); }});
  });
}

void Controls::playAndRemove(const Frames& frames, Vec at, std::function<void()> then) {
  playOnce(this, frames, at, kDiceZ, {this, [then](Node* played) {
                                        played->removeFromParent();
                                        then();
                                      }});
}

void Controls::playDiceNum(Dice dice, std::array<u8, 3> faces, std::function<void()> then) {
  playOnce(this, faceFrames(dice, faces[0]), {400, 270}, kDiceZ);
  playOnce(this, faceFrames(dice, faces[1]), {450, 270}, kDiceZ);
  playAndRemove(faceFrames(dice, faces[2]), {500, 270}, std::move(then));
}

void Controls::removeAnimal() {
  if (die_) die_->removeFromParent();
}

// ---- The other buttons.

void Controls::blackInnCallBack() { ask(this, Packet_C2S_BlackShopMsg(), &Controls::waitBlackInnMsg); }

void Controls::waitBlackInnMsg(float) {
  if (!take<Packet_S2C_TravelBlackShopMsg>(this)) return;
  std::vector<PromptLine> lines;
  for (const auto& fight : GlobelValue::s_travelBlackShopMsg.entries)
    lines.push_back({recordLine(fight), fight.reportKey});
  showOnScene(make<CTravelPromptLayer>("dialog.Travel.text1", lines), kPromptZ);
}

void Controls::explainCallBack() {
  std::vector<PromptLine> lines;
  for (int rule = 1; rule <= 17; ++rule) {
    lines.push_back({gameText(rule == 7 ? "rich.content.desc7_1" : strf("rich.content.desc%d", rule))});
  }
  showOnScene(make<CTravelPromptLayer>("rich.title.richdesc", lines), kPromptZ);
}

void Controls::chatCallBack() { openWindow("CCChatDialog"_door, {.z = kChatZ}); }

void Controls::closeCallBack() {
  if (!go(kCityScene, {.fade = 0.5f})) return;
  if (HudControls* hud = HudControls::on(director().nextScene())) hud->enterDailyMission();
}

}  // namespace minigames
