#pragma once

#include "config/xml_data.h"

// Ships, the materials that they are built of, and the goods of the sea trade. A soldier record pictures each ship.
struct ShipLookups {
  // -1 for an unknown ship.
  static int getShipSkill(int shipId);
  static int getShipSoldierId(int shipId);
  static int getShipNavyLevel(int shipId);
  // 0 for an unknown ship.
  static int getSeaShipIdent(int shipId);  // its soldier's id
  static int getShipCostGold(int shipId);
  static int getShipCost(int shipId);

  static XmlRecords getShipMaterial(int shipId);
  static int getShipTypeId(int shipId);  // the type of its first material; 1 without one
  static std::string getShipsPath(int shipId);
  static std::vector<int> getNavyLevel(int navyLevel);  // the soldier ids of the ships that this level allows
  static std::string getSeaShipName(int soldierId);
  static int getSeaShipIdentByIdent(std::string_view soldierName);  // -1 for an unknown name

  static XmlRecord getShipMaterialInfo(int material);
  static std::string getMaterialName(int material);
  static std::string getMaterialContent(int material);
  static std::string getShipImagePath(int material);  // "error" for an unknown one

  static XmlRecord getSeaTradeGoodInfo(int goodsId);
  static std::string getSeaTradeGoodName(int goodsId);
  static XmlRecords getSeaTradeInfo(int level);  // the goods that are traded at that level
};
