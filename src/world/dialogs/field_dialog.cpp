#include "protocol/character.h"
#include "protocol/requests/city.h"
#include "protocol/requests/world.h"
#include "protocol/resource_field.h"
#include "protocol/secretary.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/flows/battle_gate.h"
#include "ui/flows/clear_wait.h"
#include "ui/kit/countdown.h"
#include "ui/kit/replay.h"
#include "ui/resources/resource_manager.h"
#include "world/areas.h"
#include "world/dialogs/area_rules.h"
#include "world/dialogs/dialog_parts.h"

namespace world {
namespace {

using namespace Protocol;

constexpr int kOccupationQuestion = 115, kExtensionQuestion = 242, kBoxZ = 150;
constexpr int kFarmland = 2, kSilverMine = 3, kBarred = 2, kDoubled = 1, kPatrolled = 2;
constexpr int kHarvestSeason = 2, kNoPlunderAnswer = 10, kWon = 3;
constexpr u32 kDailyPlunders = 10, kLeastSecondsToDouble = 10201;
constexpr int kFirstCapToDouble = 60, kLevelWithoutReplay = 130;
constexpr Looks kFieldButton{"c72_1.png", "c72_2.png", "c72_3.png"};

// A farm or a mine: who holds it, and what the player may do with it.
class CResDialog : public CCDialogBase2 {
 public:
  explicit CResDialog(int index);

  void loadInfo(float);
  void myTimer(float);

  void menuOccupyCallBack();
  void menuAbandonCallBack();
  void menuDoubleCallBack();
  void menuPatrolCallBack();
  void menuPlunderCallBack();
  void menuAddCDTimeCallback();
  void menuOwnerCallBack() { openPlayerCard(field_.ownerName); }

  void waitBattle(float);
  void waitAddResTime(float);
  void battleResultCallback(int result);
  void delayBattleResult(float);

 private:
  enum Row { kYield, kOccupation, kProtection, kOwner };

  template <class Request>
  Request aboutField() const {
    return Request::of(area_, page_, index_);
  }
  bool isTold() const { return int(field_.worldId) == area_; }
  bool isAtHome() const { return area_ == player::ownArea(); }
  bool hasOwner() const { return !field_.ownerName.empty(); }
  bool isHis() const { return hasOwner() && field_.ownerName == player::name(); }
  bool mayOccupy() const { return !isHis() && isAtHome(); }
  bool mayDouble() const;
  bool mayPatrol() const { return isHis() && (field_.flags & (kDoubled | kPatrolled)) == kDoubled; }
  bool isPrey() const { return hasOwner() && !isHis() && !isAtHome() && field_.flags != 0 && isOfHomeRank(area_); }

  void addButtons();
  void showField();
  void showDoubling();
  bool hasRoom(bool heedBars);
  void offerToEndOccupationWait();
  void fight(const Packet& request);
  void say(const Text& text, const char* colour = kToastGreen) { toast(text, colour, kScreenCentre, toasts_); }

  const int area_ = GlobelValue::currWorldId, page_ = GlobelValue::resourcePage, index_;
  const int kind_ = GlobelValue::getResType(index_);
  Packet_S2C_ResOwnerInfo field_;

  PropertyRows rows_;
  Menu* buttons_;
  Weak<LabelItem> ownerLink_;
  TextNode *occupationClock_, *protectionClock_;
  CCNoticeLayer* toasts_;
  int battleResult_ = 0;
  bool occupied_ = false;
};

const Door kDoor = door(
    "CResDialog", [](const Open& open) -> Node* { return make<CResDialog>(jsonInt(open.p, "index")); },
    R"({"index": 7})");

CResDialog::CResDialog(int index) : index_(index) {
  GlobelValue::resIndex = index;
  picture(this, "UI/a/a159.png", {82, 406}, kTopLeft, 11);
  Sprite* help = picture(this, "UI/a/a160.png", {82, 148}, kTopLeft, 12);
  textBlock(help, "resource.msg", {help->width() / 2, help->height() - 43}, 18, kWhite,
            {std::max(help->width() - 10, 0.f), 0, Align::Left});
  rows_ = addPropertyRows(this, {.strip = "UI/a/a169.png", .first = {117, 385}, .step = 60},
                          {"resource.yield", "resource.occupyTime", "resource.plunderProtect", "resource.owner"});
  occupationClock_ = addRowClock(rows_[kOccupation]);
  protectionClock_ = addRowClock(rows_[kProtection]);
  addButtons();
  toasts_ = add(make<CCNoticeLayer>(), {}, 100);
  add(waitLine("resource.time.plunderTime", Slot::Plunder), {616, 70}, 5);
  const u32 plundersLeft = kDailyPlunders - std::min(GlobelValue::charInfo.plunderCount, kDailyPlunders);
  label(this, gameText("resource.plunderNums") + strf("%u/%u", plundersLeft, kDailyPlunders), {633, 100}, 15,
        kClockColour, kCentre, 7);

  Answers::clear(Packet_S2C_ResOwnerInfo::kId);
  watchAnswers<Packet_S2C_ResOwnerInfo>(this, &CResDialog::loadInfo, 0.1f);
  aboutField<Packet_C2S_ResOwnerInfo>().send();
  Packet_C2S_Occupancy_Info().send();
}

bool CResDialog::mayDouble() const {
  return isHis() && field_.flags == 0 && field_.occupyLeft.seconds >= kLeastSecondsToDouble &&
         levelCapOf(area_) >= kFirstCapToDouble;
}

void CResDialog::addButtons() {
  using Self = CResDialog;
  buttons_ = addMenuTo(this, 50);
  const auto addButton = [this](Looks looks, const char* key, float y, void (Self::*tap)(),
                                bool (Self::*shown)() const) {
    SpriteItem* item = cornerButton(buttons_, looks, key, {583, y}, {this, tap});
    item->showWhile({this, shown});
    return item;
  };
  addButton(kMainButton, "resource.occupy", 408, &Self::menuOccupyCallBack, &Self::isTold)
      ->enableWhile({this, &Self::mayOccupy});
  addButton(kFieldButton, "resource.abandon", 329, &Self::menuAbandonCallBack, &Self::isHis);
  addButton(kFieldButton, "resource.double", 249, &Self::menuDoubleCallBack, &Self::mayDouble);
  addButton(kFieldButton, "resource.patrol", 170, &Self::menuPatrolCallBack, &Self::mayPatrol);
  addButton(kFieldButton, "resource.plunder", 329, &Self::menuPlunderCallBack, &Self::isPrey)
      ->enableWhile({this, [this] { return field_.protectLeft.left() == 0; }});
  SpriteItem* extend =
      button(buttons_, {.looks = "c233", .at = {500, 310}, .z = 1}, {this, &Self::menuAddCDTimeCallback});
  extend->setScale(0.6f);
  extend->showWhile({this, [this] { return isHis() && field_.extensions == 0; }});
}

void CResDialog::loadInfo(float) {
  // The answer may be that of a field whose dialog was closed before it came.
  const auto& told = GlobelValue::resOwnerInfo;
  if (!take<Packet_S2C_ResOwnerInfo>(this) || int(told.worldId) != area_ || int(told.page) != page_ ||
      told.resId != index_)
    return;
  field_ = told;
  showField();
}

void CResDialog::showField() {
  setTitle(gameText(kind_ == kFarmland ? "resource.farmland" : "resource.silver"));
  rows_[kYield].setPropertyValue(std::to_string(GlobelValue::getResYield(index_)) +
                                 (GlobelValue::gameTime.season == kHarvestSeason ? " X 2" : ""));
  myTimer(0);
  schedule(&CResDialog::myTimer, 1);

  if (ownerLink_) ownerLink_->removeFromParent();
  const std::string owner =
      hasOwner() ? field_.ownerName + " Lv" + std::to_string(field_.ownerLevel) : gameText("resource.local");
  ownerLink_ = addNameLink(buttons_, owner, rows_[kOwner].getSprite()->position() + Vec{255, -18},
                           {this, &CResDialog::menuOwnerCallBack}, kPaleYellow);
  ownerLink_->setEnabled(hasOwner());
}

void CResDialog::myTimer(float) {
  auto show = [](TextNode* clock, i64 left) { clock->setText(left > 0 ? shortClockText(left) : ""); };
  show(occupationClock_, field_.occupyLeft.left());
  show(protectionClock_, field_.protectLeft.left());
  const bool occupied = field_.occupyLeft.left() > 0;
  if (std::exchange(occupied_, occupied) && !occupied)
    aboutField<Packet_C2S_ResOwnerInfo>().send();  // whose is it now?
}

void CResDialog::showDoubling() {
  const int result = GlobelValue::doubleResProduct.result;
  if (result == 1) notice("resource.notice.double.error", kBoxZ);
  if (result != 0) return;
  say("resource.open.double");
  field_.flags |= kDoubled;
}

void CResDialog::menuAbandonCallBack() {
  auto abandon = [this](bool) {
    aboutField<Packet_C2S_AbandonRes>().send();
    removeFromParent();
  };
  question(this, {.text = "resource.notice.text4", .form = Question::Line, .z = kBoxZ, .yes = abandon});
}

void CResDialog::menuDoubleCallBack() {
  const DoublePrice price = doublePrice(player::cityLevel());
  auto pay = [this, price](bool) {
    if (player::silver() < price.silver) return void(notice("resource.notice.text1", kBoxZ));
    askThen<Packet_S2C_DoubleResProduct>(this, aboutField<Packet_C2S_DoubleResProduct>(), [this] { showDoubling(); });
  };
  question(this, {.text = price.question, .z = kBoxZ, .yes = pay});
}

void CResDialog::menuPatrolCallBack() {
  auto patrolled = [this] {
    if (GlobelValue::patrolRes.result == 0) field_.flags |= kPatrolled;
  };
  auto patrol = [=, this] { askThen<Packet_S2C_PatrolRes>(this, aboutField<Packet_C2S_PatrolRes>(), patrolled); };
  const int gold = fieldPatrolGold(player::vip());
  if (gold == 0) return patrol();
  spend(this, {.price = [gold] { return gold; },
               .pay = patrol,
               .box = {.text = "resource.notice.patrol", .z = kBoxZ},
               .lack = Spend::Box,
               .lackText = "resource.notice.text2"});
}

void CResDialog::menuAddCDTimeCallback() {
  auto extend = [this] {
    ask<Packet_S2C_PLunderResTimeAdd>(this, aboutField<Packet_C2S_PLunderResTimeAdd>(), &CResDialog::waitAddResTime);
  };
  spend(this, {.kind = kExtensionQuestion,
               .price = [] { return extensionGold(player::cityLevel()); },
               .pay = extend,
               .box = {.text = gameText("resource.notice.text3", extensionGold(player::cityLevel()))},
               .lack = Spend::Box,
               .lackText = "resource.notice.text2"});
}

void CResDialog::waitAddResTime(float) {
  if (!take<Packet_S2C_PLunderResTimeAdd>(this) || GlobelValue::s_plunderResTimeAdd.result == 0) return;
  ++field_.extensions;
  aboutField<Packet_C2S_ResOwnerInfo>().send();
}

void CResDialog::menuPlunderCallBack() {
  if (player::left(Slot::Plunder) > 0) return say("resource.cool.plunderTime", kToastRed);
  if (GlobelValue::charInfo.plunderCount >= kDailyPlunders) return say("resource.over.plunderNums", kToastRed);
  fight(aboutField<Packet_C2S_PlunderRes>());
}

void CResDialog::menuOccupyCallBack() {
  auto occupy = [this] {
    if (!hasRoom(false)) return;  // he would pay for an end of the wait in vain
    if (GlobelValue::s_OccupPancyInfo.cooldown.left() > 0) return offerToEndOccupationWait();
    if (!hasRoom(true)) return;
    if (player::left(Slot::Fight) > 0 && !CCReourceManager::getIsCanBattle())
      return void(notice("sysset.notice.text17"));
    gate::pass(this, {gate::wait(), gate::check([this] { return hasRoom(false); }), gate::soldiers({.draftZ = 0})},
               [this] { fight(aboutField<Packet_C2S_OccupyRes>()); });
  };
  hasOwner() ? gate::pass(this, {gate::season()}, occupy) : occupy();
}

// Whether the player may hold one more field of this kind. Tells him if not.
bool CResDialog::hasRoom(bool heedBars) {
  const auto& held = GlobelValue::updateResNums;
  const auto& bars = GlobelValue::s_OccupPancyInfo;
  const bool farm = kind_ == kFarmland;
  if (!farm && kind_ != kSilverMine) return true;
  const bool barred = heedBars && (farm ? bars.farmlandState : bars.silverState) == kBarred;
  const bool full = farm ? held.fieldCount >= CCDataUitls::getFieldNums(player::prestige())
                         : held.mineCount >= CCDataUitls::getOreNums(player::prestige());
  if (barred || full) say(farm ? "resource.occupyFarmdisable" : "resource.occupySilverdisable");
  return !barred && !full;
}

void CResDialog::offerToEndOccupationWait() {
  const i64 seconds = GlobelValue::s_OccupPancyInfo.cooldown.left();
  auto pay = [] {
    if (GlobelValue::s_OccupPancyInfo.cooldown.left() == 0) return;  // it has run out under the question
    Packet_C2S_DeleteCDTime::of(kOccupationKind, 0).send();
  };
  spend(this, {.kind = kOccupationQuestion,
               .purse = Spend::kOwnTest,
               .pay = pay,
               .box = {.text = gameText("sysset.notice.text34", CCDataUitls::getTimeMiniteStr(seconds)), .z = kBoxZ}});
}

void CResDialog::fight(const Packet& request) {
  GlobelValue::plunderRes.result = kNoPlunderAnswer;
  gate::askBattle(this, request, &CResDialog::waitBattle);
}

void CResDialog::waitBattle(float) {
  const u32 answer = gate::takeBattle(this);
  // A field that nobody patrols is plundered without a battle; the map shows the loot.
  if (answer == 0 && GlobelValue::plunderRes.result == 0) {
    stopAsking(this, {gate::kFought, gate::kRefused});
    return removeFromParent();
  }
  if (answer != gate::kFought) return;
  gate::raiseBattleFailedGuide();
  if (player::cityLevel() >= kLevelWithoutReplay && !hasOwner()) {
    battleResult_ = kWon;
    return delayBattleResult(0);
  }
  buttons_->setEnabled(false);
  Replay replay = Replay::announced();
  replay.onResult = {this, &CResDialog::battleResultCallback};
  playReport(std::move(replay));
}

void CResDialog::battleResultCallback(int result) {
  battleResult_ = result;
  schedule(&CResDialog::delayBattleResult, 0.1f);
}

void CResDialog::delayBattleResult(float) {
  removeFromParent();
  if (battleResult_ == kWon) toast("area.battle.win", kToastGreen);
}

}  // namespace
}  // namespace world
