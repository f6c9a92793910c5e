#include "campaign/tower/floor_scene.h"

#include "campaign/tower/floor_result.h"
#include "campaign/tower/tower.h"
#include "config/lookups/tower_lookups.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/map_scene.h"
#include "ui/kit/replay.h"
#include "ui/resources/get_file.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr int kFloorZ = 1, kMenuZ = 50, kMarkerZ = 100, kHeroZ = 150, kFightZ = 201, kWinZ = 202, kLogZ = 250;
constexpr int kFailedZ = 300, kPassedZ = 500, kCountdownZ = 2555, kChatZ = 55, kQuestionZ = 500, kNoticeZ = 100;
constexpr int kGuardCalledBoss = 9, kHighestInspiration = 5, kSecondsBetweenFloors = 4;
constexpr u32 kLastAutomaticFloor = 249;
constexpr char kPictures[] = "Image/TowerPicture.plist";
constexpr Vec kAutoButtonAt{50, 220};

// "FB012" of "MapBg/fb012.jpg"; empty for a floor without a background.
std::string backgroundOf(u32 floor) {
  constexpr size_t kFolderLetters = 6, kNameLetters = 5;
  const std::string path = TowerLookups::getTowerGuardInfos(floor).first().parent().text("background");
  std::string name = path.size() >= kFolderLetters + kNameLetters ? path.substr(kFolderLetters, kNameLetters) : "";
  TextTools::replaceStr(name, "fb", "FB");
  return name;
}

const Door kDoor = sceneDoor(
    "CTowerScene", [](const Open& open) -> Node* { return make<CTowerScene>(jsonInt(open.p, "floor")); },
    R"({"floor": 3})");

}  // namespace

CTowerScene::CTowerScene(u32 floor) {
  addChild(make<CTowerLayer>(floor, false), kFloorZ);
  addChild(make<CCSocketErrorLayer>());
}

// ---- Building.

CTowerLayer::CTowerLayer(u32 floor, bool afterFloorBelow)
    : floor_(floor),
      afterFloorBelow_(afterFloorBelow),
      guardRecords_(TowerLookups::getTowerGuardInfos(floor)),
      backName_(backgroundOf(floor)) {
  fitToScreen(this);
  GlobelValue::isTowerNextLayer = true;
  // What an earlier floor has left of these would lock the automatic attack, the inspiration and the way out.
  isPlaying = false;
  GlobelValue::towerInspire = {};
  if (!afterFloorBelow) isAutoNext = isAutoEnter = false;
  Files files{{"Image/TowerPicture*", "Image/QT235*"}};
  if (!backName_.empty()) files.list.push_back("Image/MapBg2/" + backName_ + "*");
  withFiles(this, files, &CTowerLayer::resCheck);
}

void CTowerLayer::resCheck(bool ok, int) {
  if (!ok) return goBack();
  schedule(&CTowerLayer::preloadRes);
  if (GetFile::checkPlistExistAndDownLoad(kPictures)) preloadRes(0);
}

void CTowerLayer::preloadRes(float) {
  const bool present = GetFile::checkPlistExist(kPictures);
  if (!present && GetFile::state(kPictures) != GetFile::kFailed) return CCProgress::openProgress();
  unschedule(&CTowerLayer::preloadRes);
  if (onStage()) CCProgress::closeProgress();
  if (!present) {
    noticeThen("dialog.dynamic.text5", {this, [] { goBack(); }}, kNoticeZ);
    return;
  }
  sheets_.load(kPictures);
  sheets_.load("Image/QT235.plist");
  if (!backName_.empty()) {
    const std::string sheet = backName_ + ".plist";
    addChild(make<MapBackground>(
        MapPicture{"Image/MapBg/" + sheet, "Image/MapBg2/" + sheet, backName_ + ".png", kDesignSize}));
  }
  hero_ = picture(this, "slt_hero1.png", {180, 40}, kCentre, kHeroZ);
  Menu* menu = addMenuTo(this, kMenuZ);
  addGuards(menu);
  addControls(menu);
  fightLog_ = add(make<CCNoticeLayer>(true), {}, kLogZ);
  schedule(&CTowerLayer::loadInfo);
}

void CTowerLayer::addGuards(Menu* menu) {
  for (int i = 0; i < guardRecords_.count(); ++i) {
    const bool boss = i == guardRecords_.count() - 1;
    guards_.push_back(button(menu,
                             {.looks = boss ? "slt_boss.png" : "slt_bb.png",
                              .at = {215 + (boss ? 55 : 57) * i, 75 + 36 * i},
                              .tag = i,
                              .z = 20 + i},
                             {this, &CTowerLayer::menuGuardCallBack}));
    guards_.back()->setEnabled(false);
  }
}

void CTowerLayer::addControls(Menu* menu) {
  static constexpr Piece kLayout[] = {
      button("c210", "", {670, 40}, calls<&CTowerLayer::menuExitCallBack>),
      picture("d667.png", {670, 40}).atZ(kMenuZ + 1),
      button("c210", "", {750, 40}, calls<&CTowerLayer::openChat>),
      picture("d668.png", {750, 40}).atZ(kMenuZ + 1),
      button("c65", "tower.enter.notice4", kAutoButtonAt, calls<&CTowerLayer::menuAutoEnterCallBack>).font(16),
      label("tower.enter.notice6", {60, 315}, 18, kPaleYellow),
      label("tower.enter.notice7", {160, 315}, 18, kPaleYellow),
  };
  constexpr Colour kLevelInk{0, 255, 0};
  addPieces(this, kLayout, {.menu = menu});
  const std::string inspire = gameText("tower.enter.notice12");
  button(menu, {"c65", gameText("tower.enter.notice11") + inspire, {50, 270}, kNoTag, 14},
         {this, &CTowerLayer::menuEncCallBack});
  button(menu, {"c62", gameText("tower.enter.notice13") + inspire, {150, 270}, kNoTag, 14},
         {this, &CTowerLayer::menuGlodEncCallBack});
  normalLevel_ = label(this, "0", {90, 315}, 18, kLevelInk);
  goldLevel_ = label(this, "0", {190, 315}, 18, kLevelInk);
  playTip(isAutoEnter);
}

void CTowerLayer::loadInfo(float) {
  unschedule(&CTowerLayer::loadInfo);
  if (guards_.empty()) return;
  guards_[0]->setEnabled(true);
  marker_ = playForever(this, {"slt_ts_0%d.png", 8, 0.8f}, guards_[0]->position() + Vec{-10, 60}, kMarkerZ);
  if (afterFloorBelow_ && isAutoEnter) attack(0);
}

void CTowerLayer::onEnter() {
  Layer::onEnter();
  scenesOnEntering_ = director().sceneCount();
  playSceneMusic("Sound/shilianta.mp3");
  moveSound_.preload();
  fightSound_.preload();
}

// A replay, also one opened from the chat, only covers the floor.
void CTowerLayer::onLeave() {
  const bool covered = director().sceneCount() > scenesOnEntering_;
  if (!covered && std::exchange(inTower_, false)) Packet_C2S_LeaveTrialsTower().send();
  Layer::onLeave();
}

// ---- Fighting.

void CTowerLayer::menuGuardCallBack(Object* sender) { attack(static_cast<Node*>(sender)->tag()); }

void CTowerLayer::attack(int guard) {
  if (finishDialog_ || guard >= std::ssize(guards_) || !guards_[guard]->enabled()) return;
  isPlaying = true;
  current_ = guard;
  guards_[guard]->setEnabled(false);
  moveSound_.play();
  hero_->runAction(act::sequence({act::together({Frames{"slt_hero2_0%d.png", 4, 0.5f}.action(),
                                                 act::moveTo(1, guards_[guard]->position() - Vec{28, 15})}),
                                  act::call({this, &CTowerLayer::runBattleAction})}));
}

void CTowerLayer::runBattleAction() {
  Answers::clear(Packet_S2C_PassTrialsTowerLayer::kId);  // the result must not show an earlier floor's rewards
  // A refusal may have no answer, and the floor has been paid for: the guard soon lets himself be attacked again.
  ask(this, Packet_C2S_AttackTrialsTowerNpc::of(floor_, guardRecords_[current_].ident()), &CTowerLayer::waitBattleRes,
      {.off = guards_[current_]});
}

void CTowerLayer::waitBattleRes(float) {
  if (!take<Packet_S2C_AttackTrialsTowerNpc>(this)) return;
  guards_[current_]->setEnabled(false);
  fightSound_.play();
  auto then = [this, won = GlobelValue::attackTrialsTowerNpc.result == 0](Node* fight) {
    fight->removeFromParent();
    won ? runPassAction() : runNotPassAction();
  };
  playOnce(this, {"slt_zd_0%d.png", 8, 0.5f}, marker_->position(), kFightZ, {this, then});
}

void CTowerLayer::announceFight(const char* outcome) {
  const std::string enemy = current_ == kGuardCalledBoss
                                ? gameText("tower.enter.notice33")
                                : gameText("tower.enter.notice37") + std::to_string(current_ + 1);
  fightLog_->showMsgContByClick(
      gameText("tower.enter.notice32") + "[" + enemy + "]" + gameText(outcome) + gameText("tower.enter.notice34"),
      kToastGreen, 160, 330, {this, &CTowerLayer::onReportClick}, reports_.size());
  reports_.push_back(GlobelValue::attackTrialsTowerNpc.reportId);
}

void CTowerLayer::onReportClick(Object* sender) {
  const size_t index = static_cast<Node*>(sender)->tag();
  if (index < reports_.size() && reports_[index] != 0) playReport({.id = reportId(i64(reports_[index]))});
}

void CTowerLayer::runPassAction() {
  auto then = [this](Node* win) {
    win->removeFromParent();
    waitPass();
  };
  playOnce(this, {"slt_sw_%02d.png", 15, 1}, marker_->position() + Vec{0, 30}, kWinZ, {this, then});
  announceFight("tower.enter.notice35");
  const auto& fight = GlobelValue::attackTrialsTowerNpc;
  for (const auto& [key, amount] : {std::pair{"world.dev.getSoul", fight.soul},
                                    {"tower.enter.notice14", fight.secondGain},
                                    {"tower.enter.notice15", fight.thirdGain}}) {
    if (amount != 0) toast(gameText(key) + std::to_string(amount), kToastGreen, {400, 300});
  }
}

void CTowerLayer::waitPass() {
  const bool boss = current_ == std::ssize(guards_) - 1;
  guards_[current_]->setDisabledImage(spriteOf(boss ? "slt_boss_sw.png" : "slt_bb_sw.png"));
  isPlaying = false;
  if (boss) return finishFloor();
  MenuItem* next = guards_[current_ + 1];
  next->setEnabled(true);
  marker_->setPosition(next->position() + Vec{0, 55});
  if (isAutoEnter) attack(current_ + 1);
}

void CTowerLayer::runNotPassAction() {
  guards_[current_]->setEnabled(true);
  announceFight("tower.enter.notice36");
  finishDialog_ = add(make<CTowerFinishedDialog>(false, defeats_++, this), {}, kFailedZ);
  --current_;
  isPlaying = false;
  setAutomatic(false);
}

// ---- On to the next floor.

void CTowerLayer::finishFloor() {
  marker_->setVisible(false);
  finishDialog_ = add(make<CTowerFinishedDialog>(true, defeats_, this), {}, kPassedZ);
  if (!isAutoNext || floor_ > kLastAutomaticFloor) return;
  countdown_ = kSecondsBetweenFloors;
  countdownLabel_ = label(this, {}, kScreenCentre, 24, {255, 0, 0}, kCentre, kCountdownZ);
  schedule(&CTowerLayer::waitGoToNextFloor, 1);
}

void CTowerLayer::waitGoToNextFloor(float) {
  countdownLabel_->setText(gameText("tower.enter.notice40", --countdown_));
  if (countdown_ > 0) return;
  unschedule(&CTowerLayer::waitGoToNextFloor);
  countdownLabel_->setVisible(false);
  const std::optional<bool> withOrders = entryKind();
  if (!withOrders) return;
  Packet_C2S_LeaveTrialsTower().send();
  ask(this, Packet_C2S_EnterTrialsTower::of(*withOrders, floor_ + 1), &CTowerLayer::waitEnterNextFloor);
}

void CTowerLayer::waitEnterNextFloor(float) {
  if (!take<Packet_S2C_EnterTrialsTower>(this)) return;
  inTower_ = false;
  if (GlobelValue::enterTrialsTower.result != 0) return;  // the result stays, with its way out
  parent()->addChild(make<CTowerLayer>(floor_ + 1, true), kFloorZ);
  removeFromParent();
}

// ---- Buttons.

void CTowerLayer::menuAutoEnterCallBack() {
  if (isPlaying && !isAutoEnter) return;
  setAutomatic(!isAutoEnter);
  if (isAutoEnter) attack(current_ + 1);
}

void CTowerLayer::setAutomatic(bool on) {
  isAutoNext = isAutoEnter = on;
  playTip(on);
}

void CTowerLayer::playTip(bool shown) {
  if (shown && !glow_) glow_ = playForever(this, {"QT235_%04d.png", 12, 2}, kAutoButtonAt, kMarkerZ);
  if (glow_) glow_->setVisible(shown);
}

void CTowerLayer::inspire(bool withGold) {
  const auto& levels = GlobelValue::towerInspire;
  if (levels.normalLevel == kHighestInspiration && levels.goldLevel == kHighestInspiration)
    return toast("tower.enter.notice10");
  ask(this, Packet_C2S_TowerInspire::of(withGold), &CTowerLayer::waitInspireRes);
}

void CTowerLayer::waitInspireRes(float) {
  if (!take<Packet_S2C_TowerInspire>(this)) return;
  const auto& answer = GlobelValue::towerInspire;
  if (answer.result != 0) return toast("tower.enter.notice9");
  toast("tower.enter.notice8", kToastGreen);
  normalLevel_->setText(std::to_string(answer.normalLevel));
  goldLevel_->setText(std::to_string(answer.goldLevel));
}

void CTowerLayer::openChat() { openWindow("CCChatDialog"_door, {.z = kChatZ}); }

void CTowerLayer::menuExitCallBack() {
  if (!isAutoEnter) question(this, {.text = "tower.enter.notice17", .z = kQuestionZ, .yes = [](bool) { goBack(); }});
}

}  // namespace campaign
