#pragma once

#include "config/xml_data.h"

// The tiled fields of the cross-server battle. A cell is written "x,y"; maps are numbered 1 to 7.
struct CrossServerLookups {
  static XmlRecords getCSBattleGateInfo(int map);
  static std::vector<std::string> getCSBattleCamp(int map);
  static std::vector<std::string> getCSBattleWaterTile(int map);
  static std::vector<std::string> getCSBattleMoveAbleTile(int map);
  static std::vector<std::string> getCSBattleReborns(int map);
  static std::vector<std::string> getCSBattleObserve(int map);
  static XmlRecord getSmallMapInfo(int mapId);
  static XmlRecord getCSBattleSkill(int ident);
  static XmlRecords getCSBattleTask();
};
