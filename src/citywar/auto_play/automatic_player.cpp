#include "citywar/auto_play/automatic_player.h"

#include "citywar/defence/battle_map.h"
#include "citywar/defence/battle_strip.h"
#include "protocol/requests/city_defense.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/draft.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"

namespace citywar::defence {
namespace {

using namespace Protocol;
using G = GlobelValue;
using Self = CCCityBattleHangUpListennerLayer;

constexpr u32 kBought = Packet_S2C_CityDefenseBattleEquipRes::kId,
              kUpgraded = Packet_S2C_CityDefenseBattleUpgradeEquipRes::kId;
constexpr int kSoldierLevel = 0, kLastEquipmentKind = 6;  // what `s_firstBuy` may name
constexpr int kLevelsPerKind = 10, kWays = 3;

// By side.
constexpr struct Plan {
  int enemyGates[kWays][2];  // on each way, in the order in which they are stormed
  Cell ownFront, enemyFront;
} kPlans[] = {
    {{{8, 12}, {7, 10}, {11, 9}}, {1, 7}, {26, 7}},
    {{{2, 6}, {4, 1}, {5, 3}}, {26, 7}, {1, 7}},
};

const Plan& planOf(int side) { return kPlans[side == 1 ? 0 : 1]; }

Cell getCityBattleGatesPointById(int id) {
  const auto cell = autoplay::cellOf(CCDataTools::getCityBattleGates().find("id", id).content());
  if (!cell) logDebug("gate id isn't exist!");
  return cell.value_or(Cell{});
}

// 0 if no enemy gate stands there.
int enemyGateOn(Cell cell, int side) {
  for (const auto& way : planOf(side).enemyGates) {
    for (int id : way) {
      if (gateHealth(id) > 0 && getCityBattleGatesPointById(id) == cell) return id;
    }
  }
  return 0;
}

bool isNextEnemyCampPoint(Cell cell, int side) { return holds(campOf(side == 1 ? 2 : 1), cell); }

// The id of his item of that kind, or null.
const u8* isBuyedItem(int kind) {
  return findIf(G::s_cityBattleField.items, [kind](int id) { return id / kLevelsPerKind == kind; });
}

int getNextIdFromNowId(int id) { return CCDataTools::getCityBattleItem(id).integer("nextId"); }

bool isCanCostFirstBuy(XmlRecord wanted) { return wanted && wanted.integer("cost") < battlePoints(); }

}  // namespace

// Robbers are walked round, also after they have fallen.
Self::CCCityBattleHangUpListennerLayer(CityBattleFightLayer* fightLayer, int side)
    : fightLayer(fightLayer), side(side) {
  ground_.setWalkable(autoplay::cellsOf(CCDataTools::getCityMoveAbleTile()), true);
  ground_.setWalkable(autoplay::cellsOf(CCDataTools::getCityBattleRobbers().texts("TextValue")), false);
  watchAnswers(this, {kBought, kUpgraded}, &Self::hangUpListenner, 1);
}

void Self::hangUpListenner(float) {
  for (u32 answer : {kBought, kUpgraded}) {
    if (take(this, {answer}) && fightLayer->menuLayer) fightLayer->menuLayer->reloadItemMenu();
  }
  if (!G::s_isStartCityBattleHangUp || !ownFighter() || autoplay::restsAfterMove(G::s_cityBattleMoveCDTimes)) return;
  const Cell here = cellOf(*ownFighter());
  if (isCanUseFirstBuyPoint(here) && buyFirst(ownFighter()->shape)) return;

  const bool mayDraft = CityBattleMenuLayer::isCanZB;
  const bool needsSoldiers = player::food() > 0 || autoplay::armyIsWeak();
  if (mayDraft && needsSoldiers && !drafting_.pending()) return draft();
  if (drafting_.stillWaits()) return;

  if (!mayDraft && autoplay::armyIsWeak()) {  // an order to attack would lead him back at once
    if (battlePoints() < kReturnCost) return aStarMoveToDestination(here, planOf(side).ownFront);
    Packet_C2S_CityDefenseBattleReturnCamp().send();
    return;
  }
  if (side == 1 || side == 2) aStarMoveToDestination(here, target());
}

bool Self::isCanUseFirstBuyPoint(Cell here) const { return here == homeOf(side) || isOnOwnCampCell(); }

bool Self::buyFirst(int soldierLevel) {
  const int kind = G::s_firstBuy;
  if (kind == kSoldierLevel) {
    if (soldierLevel >= kTopSoldierLevel || !isCanCostFirstBuy(CCDataTools::getCityBattleSoldier(soldierLevel + 1)))
      return false;
    fightLayer->upLvlSoilder();
    return true;
  }
  if (kind < 1 || kind > kLastEquipmentKind) return false;

  if (const u8* owned = isBuyedItem(kind)) {
    const int next = getNextIdFromNowId(*owned);
    if (next < 1 || !isCanCostFirstBuy(CCDataTools::getCityBattleItem(next))) return false;
    Packet_C2S_CityDefenseBattleUpgradeEquip::of(*owned).send();
    return true;
  }
  if (std::ssize(G::s_cityBattleField.items) >= kEquipmentSlots) {
    logDebug("Have already 4 equips!");
    return false;
  }
  const int first = kind * kLevelsPerKind + 1;
  if (!isCanCostFirstBuy(CCDataTools::getCityBattleItem(first))) return false;
  Packet_C2S_CityDefenseBattleBuyEquip::of(first).send();
  return true;
}

// An army above its limit asks for all that the food allows.
void Self::draft() {
  if (autoplay::lacksFood()) return;
  const i64 room = CCDataUitls::getMaxArmyCount(player::buildingLevel(player::kBarracks)) - player::soldiers();
  const i64 fed = draft::kSoldiersPerFood * std::clamp<i64>(player::food(), 0, INT32_MAX / draft::kSoldiersPerFood);
  G::maxDraftNum = room < 0 ? fed : std::min(room, fed);
  drafting_.send(G::maxDraftNum, G::s_cityBattleFormation.battleId);
}

Cell Self::target() const {
  if (G::s_selectWay >= 0 && G::s_selectWay < kWays) {
    for (int gate : planOf(side).enemyGates[G::s_selectWay]) {
      if (gateHealth(gate) > 0) return getCityBattleGatesPointById(gate);
    }
  }
  return planOf(side).enemyFront;
}

void Self::aStarMoveToDestination(Cell here, Cell destination) {
  const auto step = ground_.firstStep(here, destination);
  if (!step) return;
  if (const int gate = enemyGateOn(*step, side)) {
    Packet_C2S_CityDefenseBattleMoveToGate::of(gate).send();
  } else if (isNextEnemyCampPoint(*step, side)) {
    fightLayer->attackCamp(*step);
  } else {
    Packet_C2S_CityDefenseBattleMove::of(step->x, step->y).send();
  }
}

}  // namespace citywar::defence
