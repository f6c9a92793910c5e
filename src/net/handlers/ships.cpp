#include "protocol/ships.h"

#include "net/handlers/rows.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr u32 kFirstShipTech = 25;  // the map's keys count from here
constexpr u32 kShipLevelTech = 40;

}  // namespace

KEEP_THEN(ship_load_info, shipLoadInfo) { GlobelValue::shipInfos = m.ships; }

ON(ship_manufacture, Packet_S2C_ShipManufacture) {
  GlobelValue::buildShipRet = m.result;
  GlobelValue::buildShipId = m.shipId;
}

ON(ship_repair, Packet_S2C_ShipRepair) {
  GlobelValue::repairRet = m.result;
  GlobelValue::repairShipId = m.shipId;
}

EMPTY(2936, ship_broken_info)

ON(ship_tech_load_info, Packet_S2C_ShipTechLoadInfo) {
  GlobelValue::shipTechIdList.clear();
  clearOwned(GlobelValue::shipTechMap);
  for (const ShipTech& tech : m.techs) {
    GlobelValue::shipTechIdList.push_back(tech.techId);
    replaceOwned(GlobelValue::shipTechMap, tech.techId - kFirstShipTech, tech);
  }
  GlobelValue::bLoadShipTech = true;
}

ON(ship_tech_levelup, Packet_S2C_ShipTechLevelUp) {
  if (auto* tech = findOwned(GlobelValue::shipTechMap, m.techId - kFirstShipTech)) tech->level = m.level;
}

// The list of technologies leaves this one out: it is filled in from the character record.
KEEP_THEN(ship_upgrade, shipUpgrade) {
  GlobelValue::charInfo.specialTechLevel = m.level;
  if (auto* tech = findOwned(GlobelValue::techMap, kShipLevelTech)) tech->level = u16(m.level);
}

KEEP_THEN(ship_formation_load_info, shipFormationLoadinfo) { GlobelValue::shipFormationItemInfos = m.positions; }

KEEP(ship_formation_choose_ship, shipFormationChooseShip)
KEEP(ship_formation_exchange_general, shipExchangeGeneral)

}  // namespace Handlers
