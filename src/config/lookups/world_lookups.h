#pragma once

#include "config/xml_data.h"

// The maps of the world, of its areas and of the world city war.
struct WorldLookups {
  static XmlRecords getWorldItems();  // the cities of the world map
  static XmlRecord getWorldItem(unsigned cityId);
  static std::string getWorldName(unsigned cityId);
  static std::string getCropType(unsigned cityId);  // its "type"
  static int getCountryMaxLvl(unsigned cityId);     // -1 for an unknown city
  static int getCountryId(unsigned cityId);         // -1 for an unknown city
  static std::string getAreaBattleBack(unsigned cityId);
  static XmlRecords getNextCityInfos(int maxLevel);  // where the player may move from a city with that level cap
  static std::string getCityFeature(std::string_view featureIds);  // "3,1" gives their names, in table order
  static XmlRecords getAreaItems(int area);
  static XmlRecords getResourceItems();

  // The world city war.
  static XmlRecords getWorldFightMapXml();
  static XmlRecord getWorldFightCityInfoById(int cityId);
  static XmlRecords getWorldMapPlots();  // those that the player's VIP level unlocks
  static XmlRecord getWorldMapPlotById(int plot, bool checkFile);
  static XmlRecord getScourgeTypeInfoById(int ident);
  static XmlRecord getScourgeEventInfoById(int event);
};
