#include "protocol/sea_trade.h"

#include "net/handlers/rows.h"
#include "platform/log.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

// Forgets what the sea has shown already, and lines the record up; it takes the place of an older one that still waits.
template <class T>
void lineUp(std::vector<std::pair<T, bool>>& waiting, const T& record, u64 T::*key) {
  std::erase_if(waiting, [](const auto& entry) { return !entry.second; });
  if (auto* older = findIf(waiting, [&](const auto& entry) { return entry.first.*key == record.*key; })) {
    older->first = record;
  } else {
    waiting.emplace_back(record, true);
  }
}

}  // namespace

ON(sea_trade_enter_port, Packet_S2C_SeaTradeEnterPort) { GlobelValue::getTradeRet = m.result; }

ON(sea_trade_start, Packet_S2C_SeaTradeStart) { GlobelValue::getTradeStartRet = m.result; }

KEEP(sea_trade_enter, s_tradeEnter)
KEEP(sea_trade_other_info, otherShipInfo)

KEEP_THEN(sea_trade_load_self_info, tradeLoadSelfInfo) { logDebug("GlobelValue::tradeLoadSelfInfo"); }

HANDLER(Packet_S2C_SeaTradeLoadShipsBegin::kId, sea_trade_load_ships_begin) {
  GlobelValue::tradeLoadShips.ships.clear();
  GlobelValue::m_gShipVector.clear();
  GlobelValue::m_gAddShipMap.clear();  // older than the list that follows
  raiseFlag(cmd);
}

KEEP_THEN(sea_trade_load_ships, tradeLoadShips) {
  GlobelValue::m_gShipVector.insert(GlobelValue::m_gShipVector.end(), m.ships.begin(), m.ships.end());
}

HANDLER(Packet_S2C_SeaTradeLoadShipsEnd::kId, sea_trade_load_ships_end) {
  GlobelValue::tradeLoadShips.ships = GlobelValue::m_gShipVector;
  raiseFlag(cmd);
}

KEEP_THEN(sea_trade_accelerate, addShipSpeedInfo) {
  if (m.result != 0) return;
  setCooldown(Slot::Voyage, m.cooldown);
  countDown(GlobelValue::tradeLoadSelfInfo.accelerateLeft);
}

KEEP_THEN(sea_trade_rob, robShipInfo) {
  if (m.result != 0 || m.wasRobbed) return;  // whoever was robbed is told how long his ship is safe
  setCooldown(Slot::SeaRob, m.cooldown.seconds);
  countDown(GlobelValue::tradeLoadSelfInfo.robLeft);
}

KEEP_THEN(sea_trade_ship_info, m_seaTradeShipInfo) { lineUp(GlobelValue::m_gAddShipMap, m.ship, &SeaShip::ownerId); }

ON(sea_trade_rob_battle, Packet_S2C_SeaTradeRobBattle) {
  lineUp(GlobelValue::m_gRobBattleMap, m, &Packet_S2C_SeaTradeRobBattle::battleId);
}

}  // namespace Handlers
