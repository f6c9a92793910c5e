#include "campaign/ancient_city/city_window.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/replay.h"
#include "ui/kit/rules.h"

namespace campaign::ancient {
namespace {

using Self = CCAncientCityDialog;

constexpr int kFloorBoxZ = 1024, kLeaveBoxZ = 100;
constexpr int kIntensifyTab = 5, kIntensifyTag = 9, kGeneralsTab = 13, kGeneralsTag = 6;

}  // namespace

void Self::sendEnterAncientCitySceneMsg(int floor) {
  const bool paid = floor == 1 && runsLeft() <= 0;
  cityOfRun_ = cityId_;
  if (floor == 1) GlobelValue::s_ancientCityChangeReward = {};
  request(Packet_C2S_EnterAncientCityScene::of(cityId_, floor, paid), kFloorEntered, &Self::enterAncientCityScene);
}

void Self::enterAncientCityScene(float) {
  if (!take(this, {kFloorEntered})) return;
  onEntryPage_ = false;
  cityId_ = cityOfRun_;
  sendAncientCityMoveMsg();
}

void Self::sendAncientCityMoveMsg() {
  sendStep(GlobelValue::s_isHasSecretRoom);
  awaitEncounter();
}

void Self::awaitEncounter() {
  hold();
  schedule(&Self::ancientCityMove);
}

// The bag (3474) comes with a chest's rewards, before or after them, and by itself changes no screen.
void Self::ancientCityMove(float) {
  if (takeNews(kMoved)) {
    sendAncientCityMoveMsg();
  } else if (takeNews(kMetTroop)) {
    meet(nullptr);
    revealTroop();
  } else if (takeNews(kMetPlayer)) {
    meet("dialog.ancientCity.text85");
    createChallengerLayer();
  } else if (takeNews(kMetMerchant)) {
    meet("dialog.ancientCity.text86");
    createSecretShopLayer();
  } else if (takeNews(kMetGoldMerchant)) {
    meet("dialog.ancientCity.text86");
    openWindow("CCAncientCityMeetGoldMerchantDialog", {.z = kEncounterZ, .opener = this});
  } else if (takeNews(kMetSecretRoom) && secretRoomIsOpen()) {
    meet("dialog.ancientCity.text84");
    revealSecretRoom();
  } else if (takeNews(kRewarded)) {
    meet("dialog.ancientCity.text83");
    revealChest();
  } else {
    takeNews(kMetTreasure);
  }
}

void Self::meet(const char* greeting) {
  unschedule(&Self::ancientCityMove);
  leaveSence();
  release();
  if (greeting) toast(greeting, kToastGreen);
}

// ---- A troop.

void Self::skipCallback() {
  const auto price = [] { return kDetourPrice.at(std::max<int>(GlobelValue::s_enterAncientCityScene.detours, 0)); };
  charge(kDetourQuestion, price,
         {[=] { return gameText("dialog.ancientCity.text49", price()); }, Question::Line, kFloorBoxZ},
         [this] { sendAncientCityDetourMsg(); });
}

void Self::sendAncientCityDetourMsg() {
  request(Packet_C2S_AncientCityDetour(), kDetoured, &Self::waitAncientCityDetour);
}

void Self::waitAncientCityDetour(float) {
  if (take(this, {kDetoured})) sendAncientCityMoveMsg();
}

void Self::attackCallback() {
  awaitFight();
  Packet_C2S_AncientCityAttack().send();
}

void Self::awaitFight() {
  awaitAnswers(this, {kBattleReport, kFought}, &Self::waitAncientCityAttack, {.busy = &busy_});
}

void Self::waitAncientCityAttack(float) {
  if (!take(this, {kBattleReport, kFought})) return;
  playReport(Replay::announced());
  const auto& fight = GlobelValue::s_ancientCityBattleRes;
  const bool lost = fight.outcome == 0;
  if (fight.opponent == 0) {
    leaveSence();
    lost ? createAncientCityLayer(false) : sendAncientCityMoveMsg();
  } else if (lost) {
    hold();
    schedule(&Self::waitAncientCityLoseReward);
  } else {
    addToBag(bag_, challengeLoot());
    toastGains(challengeLoot());
    sendAncientCityMoveMsg();
  }
}

void Self::randerCallback() {
  request(Packet_C2S_AncientCityLookUpGuide::of(player::country()), kGuides, &Self::waitAncientCityLookUpGuide);
}

void Self::waitAncientCityLookUpGuide(float) {
  if (take(this, {kGuides}))
    openWindow("CCStrategyDialog", {.z = kBoxZ, .p = jsonOf({{"country", player::country()}})});
}

void Self::escapeCallback() {
  question(this, {.text = "dialog.ancientCity.text48", .z = kBoxZ, .yes = [this](bool) {
                    request(Packet_C2S_AncientCityEscape(), kRewarded, &Self::waitAncientCityGetReward);
                  }});
}

void Self::inspireButtonCallBack() {
  if (!checkGold(1)) return toast("cs.battle.text26");
  request(Packet_C2S_AncientCityInspire(), kInspired, &Self::waitInspireMsg);
}

void Self::waitInspireMsg(float) {
  if (!take(this, {kInspired})) return;
  const auto& answer = GlobelValue::s_ancientCityInspire;
  if (answer.result != 1) return toast("cs.battle.text28");
  if (answer.kind < inspiration_.size()) {
    inspiration_[answer.kind] = answer.value;
    if (TextNode* shown = inspirationLabels_[answer.kind]) shown->setText(std::to_string(answer.value));
  }
  toast("cs.battle.text27", kToastGreen);
}

void Self::menuEqCallback() { openTab(kIntensifyTab, {.tag = kIntensifyTag}); }
void Self::menuGeneralCallback() { openTab(kGeneralsTab, {.tag = kGeneralsTag}); }

// ---- After a lost fight against it.

void Self::fornicationCallback() {
  if (!troopRecord(cityId_)) return;
  const std::string text = gameText("dialog.ancientCity.text61", kSearchPrice, cityRecord(cityId_).text("name"));
  charge(
      kSearchQuestion, [] { return kSearchPrice; }, {.text = text, .z = kFloorBoxZ},
      [this] { request(Packet_C2S_AncientCityFindReward(), kSearched, &Self::waitAncientCityFindReward); });
}

void Self::waitAncientCityFindReward(float) {
  if (!take(this, {kSearched})) return;
  toastGains(treasure());
  sendAncientCityEnterMsg();
}

void Self::closeAncientCitySence() { request(Packet_C2S_AncientCityQuitScene(), kQuit, &Self::waitBattleFailClose); }

void Self::waitBattleFailClose(float) {
  if (take(this, {kQuit})) sendAncientCityEnterMsg();
}

// The server answers it by letting the player meet the troop anew.
void Self::continueChallenge() {
  const auto price = [this] { return kAttackAgainPrice.at(attacksAgain_); };
  charge(kAttackAgainQuestion, price,
         {[=] { return gameText("dialog.ancientCity.text90", price()); }, Question::Line, kFloorBoxZ}, [this] {
           ++attacksAgain_;
           forgetEncounters();
           Packet_C2S_AncientCityAttack().send();
           awaitEncounter();
         });
}

// ---- Another player.

void Self::sendAncientCityChallengeMsg(bool accept) {
  sendChallenge(accept);
  accept ? awaitFight() : sendAncientCityMoveMsg();
}

void Self::waitAncientCityLoseReward(float) {
  if (!takeNews(kRobbed)) return;
  unschedule(&Self::waitAncientCityLoseReward);
  toastRobbery();
  takeOneFromBag(bag_, GlobelValue::s_getLoseJade.rewardType);
  sendAncientCityMoveMsg();
}

// ---- The end of a floor.

void Self::repairSecretRoomCallback() {
  charge(
      kRepairQuestion, [] { return kRepairPrice; },
      {gameText("dialog.ancientCity.text62", kRepairPrice), Question::Line, kBoxZ},
      [this] {
        Packet_C2S_AncientCityRepairSecretRoom().send();
        continueMoveCallback();
      });
}

void Self::getRewardAndLeaveCallback() {
  question(this, {.text = "dialog.ancientCity.text88", .z = kLeaveBoxZ, .yes = [this](bool) {
                    sendAncientCityGetRewardMsg(0);
                  }});
}

void Self::sendAncientCityGetRewardMsg(u8 doubled) {
  request(Packet_C2S_AncientCityGetReward::of(doubled), kRewarded, &Self::waitAncientCityGetReward);
}

void Self::waitAncientCityGetReward(float) {
  if (!take(this, {kRewarded})) return;
  toastGains(lastRewards());
  sendAncientCityEnterMsg();
}

}  // namespace campaign::ancient
