// The building pop-up's part that raises the building, and what may stand in the way: a busy queue, an area that is too
// small, and the city's lock.

#include "city/building_dialog.h"
#include "protocol/area.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "protocol/requests/world.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace city {
namespace {

using Dialog = CCMainCtiyDialog;

constexpr u32 kLevelAnswer = Packet_S2C_CityLvlUp::kId, kMoveAnswer = Packet_S2C_MoveinRes::kId,
              kLockAnswer = Packet_S2C_MainCityLock::kId, kQueueAnswer = Packet_S2C_DeleteCDTime::kId;
constexpr int kQueueQuestion = 0, kLockQuestion = 100;  // numbers of "do not ask again"
constexpr int kBoxZ = 60, kLongRun = 5;

CCOKDialog* boxAsking(std::function<std::string()> text, const char* okKey, const char* cancelKey) {
  auto* box = make<CCOKDialog>(nullptr, "", gameText(okKey), gameText(cancelKey));
  box->say([text = std::move(text)](CCOKDialog& on) { on.setStr2(text()); });
  return box;
}

}  // namespace

void Dialog::confirm(Pending kind, CCOKDialog* box) {
  pendingKind = kind;
  box->whenOk = {this, [this, kind](bool checked) {
                   pendingKind = kind;
                   onOk(checked);
                 }};
  box->closeWith(this);
  runningScene()->addChild(box, kBoxZ);
}

void Dialog::onOk(bool checked) {
  if (pendingKind == kFinishQueue) {
    if (checked) setDontAskAgain(kQueueQuestion);
    if (!payForQueue()) levelsToGo_ = 0;
  } else if (pendingKind == kSwitchLock) {
    if (checked) setDontAskAgain(kLockQuestion);
    ask(this, Packet_C2S_MainCityLock(), &Dialog::updateMainCityLock);
  } else if (pendingKind == kMoveCity) {
    ask(this, Packet_C2S_AreaMoveCity::of(player::ownArea(), moveTarget_), &Dialog::waitMoveInRes);
  }
}

// ---- Raising.

bool Dialog::raisingIsUnderWay() const {
  return levelsToGo_ > 0 || OpenRequests::shared().isOut({kLevelAnswer, kQueueAnswer, kMoveAnswer});
}

// A run of five calls it without a sender.
void Dialog::menuLvlupCallback(Object* sender) {
  if (sender && raisingIsUnderWay()) return;
  if (!requestLevel()) levelsToGo_ = 0;
}

void Dialog::menuLvlup5Callback(Object*) {
  if (raisingIsUnderWay()) return;
  levelsToGo_ = kLongRun;
  schedule(&Dialog::updateLv5State, 0.3f);
}

void Dialog::updateLv5State(float) {
  // Where it pays for the queue unasked, the next price is known only after the answers to the last step.
  if (dontAskAgain(kQueueQuestion) && OpenRequests::shared().isOut({kLevelAnswer, kQueueAnswer})) return;
  if (levelsToGo_ > 0) menuLvlupCallback();
  if (levelsToGo_ > 0) --levelsToGo_;
  if (levelsToGo_ == 0) unschedule(&Dialog::updateLv5State);
}

bool Dialog::requestLevel() {
  auto refuse = [this](const Text& reason) {
    say(reason);
    return false;
  };
  const bool isCity = buildingId_ == player::kMainBuilding;
  if (isCity && cityIsLocked()) return refuse("maincity.lock.error.text01");
  // The silver for all five is asked for at the first.
  if (player::silver() < (levelsToGo_ == kLongRun ? costs_.five : costs_.one)) return refuse("maincity.dialog.error5");
  if (isCity && mustMoveToGrow()) {
    offerMove();
    return false;
  }
  if (const std::string refusal = upgradeRefusal(buildingId_); !refusal.empty()) return refuse(refusal);
  if (idleBuildQueues() == 0 && !getQueueFree()) return false;

  if (!isScheduled(&Dialog::waitLvUp)) levelAsked_ = levelBefore_ = player::buildingLevel(buildingId_);
  ++levelAsked_;
  schedule(&Dialog::waitLvUp);
  Packet_C2S_CityLvlUp::of(buildingId_).send();
  return true;
}

void Dialog::waitLvUp(float) {
  if (player::buildingLevel(buildingId_) <= levelBefore_) return;
  levelBefore_ = player::buildingLevel(buildingId_);
  // On a slow link the other levels of a run are still to come.
  if (levelBefore_ >= levelAsked_) unschedule(&Dialog::waitLvUp);
  showLevel();
  if (buildingId_ == player::kMainBuilding) addFunctions();
}

// False if the player is asked first, or can't pay.
bool Dialog::getQueueFree() {
  if (!dontAskAgain(kQueueQuestion)) {
    auto* box = make<CCOKDialog>(nullptr, true);
    box->say([id = buildingId_](CCOKDialog& on) { on.costNoticeExt("maincity.dialog.error4", buildQueuePrice(id)); });
    confirm(kFinishQueue, box);
    return false;
  }
  const int told = buildQueuePrice(buildingId_);
  if (!payForQueue()) return false;
  toasts_->showCostMsg("sysset.notice.text10", told, 400, 200);
  return true;
}

bool Dialog::payForQueue() {
  if (idleBuildQueues() > 0) return true;  // one has become free under the question
  if (player::gold() < buildQueuePrice(buildingId_)) {
    say("build.panel.error1");
    return false;
  }
  Answers::clear(kQueueAnswer);
  player::clearWait(kBuildQueueKind);
  return true;
}

void Dialog::offerMove() {
  const std::vector<XmlRecord> areas = CCDataTools::getNextCityInfos(CCDataTools::getCountryMaxLvl(player::ownArea()));
  const XmlRecord area = areas.empty() ? XmlRecord() : areas[lrand48() % areas.size()];
  const int premise = area.integer("premiseCampaignId");
  if (!area || (premise != 0 && !player::pass(premise))) {
    openWindow("CCCityMoveGuideDialog"_door, {.z = kBoxZ, .p = jsonOf({{"level", player::cityLevel()}})});
    return;
  }
  moveTarget_ = area.ident();
  const auto text = [name = area.text("name")] { return gameText("battelfailed.dialog.text45", name); };
  confirm(kMoveCity, boxAsking(text, "battelfailed.dialog.text46", "wifeandson.onekeysendgift.text5"));
}

void Dialog::waitMoveInRes(float) {
  if (!take(this, {kMoveAnswer}) || GlobelValue::moveInRes.result != 0) return;
  GlobelValue::currWorldId = player::ownArea();
  GlobelValue::areaPage = player::areaPage();
  say("battelfailed.dialog.text47", kToastGreen);
}

// ---- The lock.

void Dialog::setMainCityLockUi(Node* back) {
  const Vec at = back->boundingBox().origin() + Vec{70, 330};
  const TapCallback tap{this, &Dialog::mainCityLockCallback};
  button(menu, {.looks = {"c351_1.png", "c351_2.png", "c351_2.png"}, .at = at, .tag = kUnlockTag, .z = 1}, tap)
      ->showWhile({this, cityIsLocked});
  button(menu, {.looks = {"c352_1.png", "c352_2.png", "c352_2.png"}, .at = at, .tag = kLockTag, .z = 1}, tap)
      ->showWhile({this, std::not_fn(cityIsLocked)});
  for (int tag : {kUnlockTag, kLockTag}) menu->childByTag(tag)->setScale(0.7f);
  // Its countdown ends where the button that raises the city begins.
  lockLabel_ = textBlock(back, Text(), back->position() + Vec{40, 82}, 18, kWhite, {200, 20, Align::Left});
  updateMainCityLockTime(0);
  schedule(&Dialog::updateMainCityLockTime, 1);
}

void Dialog::updateMainCityLockTime(float) {
  if (!lockLabel_) return;
  const bool locked = cityIsLocked();
  if (const i64 left = lockSwitchesIn(); left > 0) {
    lockLabel_->setText(gameText(locked ? "maincity.lock.text04" : "maincity.lock.text03") + " " +
                        CCDataUitls::getTimeHourStr(left, true));
    lockLabel_->setColour({222, 186, 63});
  } else {
    lockLabel_->setText(gameText(locked ? "maincity.lock.text02" : "maincity.lock.text01"));
    lockLabel_->setColour(kWhite);
  }
}

void Dialog::mainCityLockCallback(Object*) {
  if (OpenRequests::shared().isOut({kLockAnswer})) return;  // a second switch would undo the first
  // While it is open, the lock may switch by itself.
  const auto text = [] {
    return gameText(lockSwitchesIn() == 0 ? "maincity.lock.text08"
                    : cityIsLocked()      ? "maincity.lock.text05"
                                          : "maincity.lock.text06");
  };
  confirm(kSwitchLock, boxAsking(text, "comfirm", "cancel"));
}

void Dialog::updateMainCityLock(float) {
  if (take(this, {kLockAnswer})) updateMainCityLockTime(0);
}

}  // namespace city
