#pragma once

#include "city/city_map.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/city_defense.h"
#include "state/globel_value.h"
#include "support/empty_windows.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "support/tables.h"

using namespace city;

// A rich player in an area that allows level 100, with a free building queue.
inline void foundCity(int level) {
  tables::put(XML_NAME::WorldMap, R"(<WorldMap><Object ident="1" maxLevel="20"/><Object ident="9" maxLevel="100"/>
      <Object ident="2" name="许昌" maxLevel="40" attackable="0" premiseCampaignId="1"/></WorldMap>)");
  setBuildingLevel(0, level);
  GlobelValue::charInfo.worldAreaId = 9;
  GlobelValue::charInfo.silver = 1'000'000'000;
  GlobelValue::charInfo.gold = 1000;
  GlobelValue::buildTime.queueCount = 1;
  GlobelValue::s_cityDefenseBattleStatus.status = 1;  // no battle runs
}

inline void passStage(int stage) {
  GlobelValue::charInfo.openInstanceIds.push_back(stage);
  GlobelValue::isPassCampagin[stage] = true;
}

// Everything that other features would open is empty.
struct Town : testing::Test {
  Robot r;
  EmptyWindows windows{"CCMainCtiyScene", "CCMainCtiyDialog"};

  Town() { foundCity(30); }
};
