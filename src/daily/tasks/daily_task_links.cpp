// Where the "go" button of a daily task leads.

#include "daily/tasks/daily_task_list.h"
#include "protocol/ancient_city.h"
#include "protocol/requests/sea.h"
#include "protocol/sea_aggression.h"
#include "protocol/travel.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/entries/place.h"
#include "ui/kit/kit.h"

namespace daily {
namespace {

using Self = CCNewDaylyTaskList;

constexpr u32 kTravelEntered = Protocol::Packet_S2C_EnterTravelWorld::kId,
              kAncientCityEntered = Protocol::Packet_S2C_EnterAncientCity::kId;
constexpr int kOverFrame = 51, kIntensifyTag = 9, kLevyTag = 0;

enum TaskType {
  kCampaign = 1,
  kIntensify = 6,
  kLevy = 7,
  kTavern = 20,
  kChallengeCup = 61,
  kAncientCity = 62,
  kHome = 63,
  kTravel = 64,
  kSuperCampaign = 65,
  kWorldBoss = 66,
  kPirates = 67,
};

Place windowOf(int taskType) {
  switch (taskType) {
    case kIntensify: return tabPlace(5, kOverFrame);
    case kLevy: return tabPlace(9, kOverFrame);
    case 10: return tabPlace(14, kOverFrame);  // training
    case 28: return tabPlace(6, kOverFrame);   // appointment
    case 42: return {"CCPlayJarDialog"_door, kOverFrame};
    case 43: return {"CCHuntingDialog"_door, kOverFrame};
    case 44: return tabPlace(12, kOverFrame);  // workshop
    case 45: return {"CCPatrolDialog"_door, kOverFrame, 21};
    default: return {};
  }
}

}  // namespace

void CCNewDaylyTaskList::menuGoToCallback(Object* sender) {
  switch (const int type = static_cast<Node*>(sender)->tag()) {
    case kCampaign:
      enter(Feature::Campaign, this);
      closeFrame();
      break;
    case kChallengeCup:
    case kSuperCampaign:
    case kWorldBoss: enter(Feature::DailyMission, this); break;
    case kTavern: enter(Feature::Tavern, this, {this, &Self::enterTavernDialog}); break;
    case kAncientCity: enter(Feature::AncientCity, this, {this, &Self::sendAncientCityMsg}); break;
    case kHome: enter(Feature::Home, this, {this, &Self::homeresCheck}); break;
    case kTravel: enter(Feature::Travel, this, {this, &Self::travelCallback}); break;
    case kPirates: ask(this, Protocol::Packet_C2S_SeaAggressionHangUpInfo(), &Self::waitKjhd); break;
    default:
      Node* window = windowOf(type).open();
      if (!window) return;
      if (type == kIntensify || type == kLevy) window->setTag(type == kIntensify ? kIntensifyTag : kLevyTag);
      closeFrame();
  }
}

void CCNewDaylyTaskList::enterTavernDialog(bool ok, int) { leaveAfterFiles(Feature::Tavern, ok); }
void CCNewDaylyTaskList::homeresCheck(bool ok, int) { leaveAfterFiles(Feature::Home, ok); }

void CCNewDaylyTaskList::sendAncientCityMsg(bool ok, int) {
  afterFiles(Feature::AncientCity, this, ok, &Self::ancientCityCallBack);
}
void CCNewDaylyTaskList::ancientCityCallBack(float) { leaveAfterAnswer(Feature::AncientCity, kAncientCityEntered); }

void CCNewDaylyTaskList::travelCallback(bool ok, int) { afterFiles(Feature::Travel, this, ok, &Self::travelEnter); }
void CCNewDaylyTaskList::travelEnter(float) { leaveAfterAnswer(Feature::Travel, kTravelEntered); }

void CCNewDaylyTaskList::waitKjhd(float) {
  constexpr u8 kRaidOver = 2;
  if (!take<Protocol::Packet_S2C_SeaAggressionHangUpInfo>(this)) return;
  logDebug("GlobelValue::hangUpInfo.pirate_aggression_state=%d", GlobelValue::hangUpInfo.hangUp);
  if (GlobelValue::hangUpInfo.hangUp & 1) {
    notice("kjhd.text11", 55);
  } else if (GlobelValue::seaAggressionState.state == kRaidOver) {
    if (openWindow("KjhdLayer"_door, {.z = 100})) closeFrame();
  } else {
    go("CCKjhdScene"_door);
  }
}

void CCNewDaylyTaskList::leaveAfterFiles(Feature feature, bool ok) {
  afterFiles(feature, this, ok);
  if (ok) closeFrame();
}

void CCNewDaylyTaskList::leaveAfterAnswer(Feature feature, u32 answer) {
  if (!arrived(this, answer)) return;
  afterAnswer(feature, this);
  closeFrame();
}

void CCNewDaylyTaskList::closeFrame() { owner_->menuCloseCallback(); }

}  // namespace daily
