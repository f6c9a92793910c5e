#include "management/background/listener.h"

#include "engine/notifications.h"
#include "protocol/levy.h"
#include "protocol/requests/sea.h"
#include "protocol/sea_trade.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/sea_cargo.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

using namespace assistant;

namespace management {
namespace {

using Self = CAssistantListennerLayer;

constexpr u32 kStateAnswers[] = {Protocol::Packet_S2C_SeaTradeLoadSelfInfo::kId,
                                 Protocol::Packet_S2C_SeaTradeLoadShipsBegin::kId,
                                 Protocol::Packet_S2C_SeaTradeLoadShipsEnd::kId},
              kStartAnswer = Protocol::Packet_S2C_SeaTradeStart::kId;
constexpr float kCheckSeconds = 30, kPollSeconds = 0.5f;
constexpr int kSeaTradeLevel = 130, kVoyagesPerDay = 8, kWindPrice = 5, kPort = 0;

bool sails() { return player::cityLevel() >= kSeaTradeLevel && isOn(kSeaTrade, kSaved); }

const Door kDoor = door<Self>("CAssistantListennerLayer");

}  // namespace

Self::CAssistantListennerLayer() {
  GlobelValue::harvest.result = 0;
  const auto stateAsked = [this] {
    awaitState();
    scheduleCollection(0);
  };
  notifications::observe(events::kSeaTradeSwitchedOn, {this, stateAsked});
}

void Self::onEntranceFinished() {
  Layer::onEntranceFinished();
  sendSeaTradeLoadSelfInfo();
  schedule(&Self::scheduleCollection, kCheckSeconds);
}

// The harbour's windows ask for the same, and clear the flags.
void Self::awaitState() {
  for (u32 id : kStateAnswers) Answers::shared().expect(this, id);
}

void Self::sendSeaTradeLoadSelfInfo() {
  if (!sails()) return;
  awaitState();
  Protocol::Packet_C2S_SeaTradeLoadSelfInfo::of(kPort).send();
}

void Self::scheduleCollection(float) {
  if (sails()) schedule(&Self::seaTradeLoadSelfInfo, kPollSeconds);
}

void Self::seaTradeLoadSelfInfo(float) {
  const auto told = [this](u32 id) { return Answers::shared().has(this, id); };
  if (!std::all_of(std::begin(kStateAnswers), std::end(kStateAnswers), told)) return;
  unschedule(&Self::seaTradeLoadSelfInfo);
  schedule(&Self::sendSeaTradeStart, kPollSeconds);
}

void Self::sendSeaTradeStart(float) {
  unschedule(&Self::sendSeaTradeStart);
  const auto& fleet = GlobelValue::tradeLoadSelfInfo;
  if (!sails() || fleet.voyagesLeft < 1 || fleet.voyagesLeft > kVoyagesPerDay) return;
  if (fleet.receivedAt + i64{fleet.secondsAtSea} > now(Clock::Device)) return;
  const int wind = option(kSeaTrade, 0, kSaved);
  if (wind == 1 && player::gold() < kWindPrice) return;
  if (!SeaTradeData::StartSeaTrade(kPort, char(wind), SeaTradeData::storedCargo(kSaved))) return;
  logDebug("before sea trade---money=%lld,food=%d", (long long)player::silver(), int(player::food()));
  schedule(&Self::seaTradeStart, kPollSeconds);
}

void Self::seaTradeStart(float) {
  if (!take(this, {kStartAnswer})) return;
  unschedule(&Self::seaTradeStart);
  if (GlobelValue::getTradeStartRet != 0) return;
  logDebug("success sea trade---money=%lld,food=%d", (long long)player::silver(), int(player::food()));
  sendSeaTradeLoadSelfInfo();
}

}  // namespace management
