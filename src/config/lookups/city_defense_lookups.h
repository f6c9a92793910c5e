#pragma once

#include "config/xml_data.h"

// The city defence battle: its field, its soldiers and its shops.
struct CityDefenseLookups {
  // Cells of the field, each written "x,y".
  static std::vector<std::string> getCityWaterTile();
  static std::vector<std::string> getCityMoveAbleTile();
  static std::vector<std::string> getCityBattleReborns(bool firstSide);
  static std::vector<std::string> getCityBattleHomes(bool firstSide);

  static XmlRecords getCityBattleGates();
  static XmlRecords getCityBattleRobbers();
  static XmlRecord getCityBattleRobbersById(int ident);
  static XmlRecord getCityBattleSoldier(int level);
  static XmlRecords getCityBattleItemsByType(int type);

  // What the battle's credit buys.
  enum ExchangeKind { kExchangeItems = 1, kExchangeResources, kExchangeEtches, kExchangeFamilies };
  static XmlRecords getCityBattleExItems(int kind);
};
