#include "citywar/war_map/war_state.h"
#include "config/entity_manager.h"
#include "support/robot.h"
#include "support/window_tour.h"

using namespace Protocol;

// What the map would have asked for.
static void joinTheWar(Robot& r, const std::string& window) {
  CCGameEntityManager::gameEntityManager->initWorldFightResMapCfg();
  if (window == "WarFightMasterChooseLayer") Packet_C2S_WorldCityAliveMaster().send();
  GlobelValue::s_worldCityList.cities.clear();
  Packet_C2S_WorldCityMasterChoose::of(1).send();
  Packet_C2S_WorldCityBaseInfo().send();
  Packet_C2S_WorldCityArmyInfo().send();
  Packet_C2S_WorldCityReserveArmyList().send();
  Packet_C2S_WorldCityFieldInfo().send();
  Packet_C2S_WorldCityLeaveMsgInfo().send();
  Packet_C2S_WorldCityPlotList().send();
  Packet_C2S_WorldCityEnter::of(2).send();
  r.answered();
}

TOUR_WINDOWS("src/citywar", .prepare = joinTheWar, .except = "auto_play|defence|exchange/|tournament");
