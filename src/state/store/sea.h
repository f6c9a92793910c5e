/*
 * Declares the state of sea trade, ships and sea battles as static members of SeaStore, one copy
 * for the whole program. Single records stand beside containers that gather many of them, and the
 * two are separate storage. At a new login of the same player only the ship technology members and
 * shipMaterialMap are emptied; the other rows are kept, lists included. Those lists go on growing
 * across logins unless the code that fills them also clears them.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// seaBattles keeps these results in a std::list, so adding or erasing one leaves iterators to the
// others valid. Its row is kept: results from before a new login of the same player stay in the
// list.
struct Packet_S2C_SeaAggressionAttackBattleResult;
struct Packet_S2C_SeaAggressionHangUpInfo;
struct Packet_S2C_SeaAggressionLoadMainInfo;
struct Packet_S2C_SeaAggressionLoadPlayerGradeRank;
struct Packet_S2C_SeaAggressionResult;
struct Packet_S2C_SeaAggressionState;
struct Packet_S2C_SeaAggressionWareInfo;
struct Packet_S2C_SeaTradeAccelerate;
struct Packet_S2C_SeaTradeEnter;
struct Packet_S2C_SeaTradeLoadSelfInfo;
struct Packet_S2C_SeaTradeLoadShips;
struct Packet_S2C_SeaTradeOtherInfo;
struct Packet_S2C_SeaTradeRob;
// This type is used twice: robBattleInfo holds a single record, and m_gRobBattleMap holds many,
// each paired with a flag. Despite its name the latter is a vector, so it keeps the order of
// insertion, allows duplicates and has no lookup by key.
struct Packet_S2C_SeaTradeRobBattle;
struct Packet_S2C_SeaTradeShipInfo;
struct Packet_S2C_ShipFormationChooseShip;
struct Packet_S2C_ShipFormationExchangeGeneral;
struct Packet_S2C_ShipFormationLoadInfo;
struct Packet_S2C_ShipLoadInfo;
struct Packet_S2C_ShipUpgrade;
struct SeaCountryDefense;
// m_gShipVector and m_gAddShipMap store ships by value, so a ship put in both is two copies and a
// change to one does not reach the other. m_gAddShipMap is a vector of pairs, not a map: its bool
// has to be set to false once the ship has been shown, or the ship still counts as new.
struct SeaShip;
struct ShipFormationPosInfo;
struct ShipInfo;
// shipTechMap owns the records it points to, which is why its row is freed and not fresh: setting
// it to {} alone would drop the pointers and leak the records. The same reset empties
// shipTechIdList and sets bLoadShipTech to 0, so no id or loaded flag outlives the records. Do not
// keep a ShipTech pointer across a login.
struct ShipTech;
}  // namespace Protocol

// clang-format off
#define SEA_MEMBERS(M) \
  M(bLoadShipTech,           {},   fresh, u8) \
  M(shipTechIdList,          {},   fresh, std::vector<u32>) \
  M(shipTechMap,             {},   freed, std::map<u32, Protocol::ShipTech*>) \
  M(getTradeRet,             {},   kept,  u8) \
  M(getTradeStartRet,        {},   kept,  u8) \
  M(repairRet,               {},   kept,  u8) \
  M(buildShipRet,            {},   kept,  u8) \
  M(repairShipId,            {},   kept,  i32) \
  M(buildShipId,             {},   kept,  i32) \
  M(s_tradeEnter,            {},   kept,  Protocol::Packet_S2C_SeaTradeEnter) \
  M(tradeLoadSelfInfo,       {},   kept,  Protocol::Packet_S2C_SeaTradeLoadSelfInfo) \
  M(tradeLoadShips,          {},   kept,  Protocol::Packet_S2C_SeaTradeLoadShips) \
  M(m_seaTradeShipInfo,      {},   kept,  Protocol::Packet_S2C_SeaTradeShipInfo) \
  M(addShipSpeedInfo,        {},   kept,  Protocol::Packet_S2C_SeaTradeAccelerate) \
  M(otherShipInfo,           {},   kept,  Protocol::Packet_S2C_SeaTradeOtherInfo) \
  M(robShipInfo,             {},   kept,  Protocol::Packet_S2C_SeaTradeRob) \
  M(robBattleInfo,           {},   kept,  Protocol::Packet_S2C_SeaTradeRobBattle) \
  M(shipFormationLoadinfo,   {},   kept,  Protocol::Packet_S2C_ShipFormationLoadInfo) \
  M(shipLoadInfo,            {},   kept,  Protocol::Packet_S2C_ShipLoadInfo) \
  M(shipFormationChooseShip, {},   kept,  Protocol::Packet_S2C_ShipFormationChooseShip) \
  M(shipExchangeGeneral,     {},   kept,  Protocol::Packet_S2C_ShipFormationExchangeGeneral) \
  M(shipUpgrade,             {},   kept,  Protocol::Packet_S2C_ShipUpgrade) \
  M(m_gShipVector,           {},   kept,  std::vector<Protocol::SeaShip>) \
  M(m_gAddShipMap,           {},   kept,  std::vector<std::pair<Protocol::SeaShip, bool>>) /* true = not yet shown */ \
  /* true = not yet shown */ \
  M(m_gRobBattleMap,         {},   kept,  std::vector<std::pair<Protocol::Packet_S2C_SeaTradeRobBattle, bool>>) \
  M(shipFormationItemInfos,  {},   kept,  std::vector<Protocol::ShipFormationPosInfo>) \
  M(shipInfos,               {},   kept,  std::vector<Protocol::ShipInfo>) \
  M(shipMaterialMap,         {},   fresh, std::map<i32, i32>) \
  M(tradePortId,             {},   kept,  i16) \
  M(portId,                  {},   kept,  i16) \
  M(seaInspireRes,           {},   kept,  u8) \
  M(seaIsInAggression,       {},   kept,  u8) \
  M(seaAggressionState,      {},   kept,  Protocol::Packet_S2C_SeaAggressionState) \
  M(hangUpInfo,              {},   kept,  Protocol::Packet_S2C_SeaAggressionHangUpInfo) \
  M(seaMainInfo,             {},   kept,  Protocol::Packet_S2C_SeaAggressionLoadMainInfo) \
  M(seaWareInfo,             {},   kept,  Protocol::Packet_S2C_SeaAggressionWareInfo) \
  M(seaResult,               {},   kept,  Protocol::Packet_S2C_SeaAggressionResult) \
  M(seaPlayerRank,           {},   kept,  Protocol::Packet_S2C_SeaAggressionLoadPlayerGradeRank) \
  M(seaShipIds,              {},   kept,  std::map<i32, std::vector<i32>>) \
  M(seaBattles,              {},   kept,  std::list<Protocol::Packet_S2C_SeaAggressionAttackBattleResult>) \
  M(seaAggressionDefRank,    {},   kept,  Protocol::SeaCountryDefense)
// clang-format on

// Sea trade, ships and the defence of the coast.
struct SeaStore {
  // Declaring a static member does not need a complete type, which is why even
  // std::vector<Protocol::SeaShip> works here with SeaShip only named. Using the member, for
  // instance to call size() or loop over it, needs the full record.
  SEA_MEMBERS(DECLARE_MEMBER)
};
