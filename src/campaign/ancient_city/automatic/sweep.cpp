#include "campaign/ancient_city/automatic/sweep.h"

#include "state/answers.h"

namespace campaign::ancient {

void Sweep::beginSweep(bool oneKey) {
  // What an earlier run has left unread must not steer this one.
  forgetEncounters();
  for (u32 answer : {kSweepBegun, kFloorEntered, kDetoured}) Answers::clear(answer);
  Packet_C2S_AncientCitySweep::of(cityId, oneKey).send();
  schedule(&Sweep::waitEvents);
}

void Sweep::waitEvents(float) {
  if (takeNews(kSweepBegun)) {
    sendEnterAncientCitySenceMsg(1);
  } else if (takeNews(kFloorEntered)) {
    // On any earlier floor the walk would go round in circles.
    if (currentFloor() >= floorAskedFor_) sendMoveMsg();
  } else if (takeNews(kMoved)) {
    sendMoveMsg();
  } else if (takeNews(kMetTroop)) {
    sendSkipBattleMsg();
  } else if (takeNews(kDetoured)) {
    sendMoveMsg();
  } else if (Answers::isRaised(kMetTreasure) && takeNews(kRewarded)) {
    Answers::clear(kMetTreasure);
    floorDone();
  } else if (!meetSomebody() && takeNews(kRobbed)) {
    toastRobbery();
  }
}

void Sweep::sendEnterAncientCitySenceMsg(int floor) {
  floorAskedFor_ = floor;
  Answers::clear(kFloorEntered);
  Packet_C2S_EnterAncientCityScene::of(cityId, floor, 0).send();
}

void Sweep::sendMoveMsg() { sendStep(secretRoomByte()); }

void Sweep::sendSkipBattleMsg() {
  Answers::clear(kDetoured);
  Packet_C2S_AncientCityDetour().send();
}

void Sweep::quit() {
  if (std::exchange(closing, true)) return;
  stopWalking();
  scheduleOnce("quit", kQuitPatience, [this] { backToCities(); });
  askThen(this, Packet_C2S_AncientCityQuitScene(), [this] { backToCities(); });
}

void Sweep::backToCities() {
  if (cities) cities->sendAncientCityEnterMsg();
  removeFromParent();
}

}  // namespace campaign::ancient
