#pragma once

#include <string>
#include <vector>

#include "config/xml_config.h"

// Roots of whole tables and records by their key. What is not there gives none.
struct StoreLookups {
  static XmlRecord getXMLRootData(XML_NAME table);
  // The first child of the table's root whose attribute has the value.
  static XmlRecord getXMLDataInfoById(int value, std::string_view attribute, XML_NAME table);

  static XmlRecord getMainCityBack();
  static XmlRecord getWorldBack();
  static XmlRecord getAreaBack(int area);
  static XmlRecord getResourceBack();
  static XmlRecord getAncientCityInfo();
  static XmlRecord getAncientCityItemInfo();
  static XmlRecord getAncientCityGoldItemInfo();
  static XmlRecord getHorseCfg();
  static XmlRecord getHorseBloodCfg();
  static XmlRecord getHorseTrainingCfg();
  static XmlRecord getDrawSevenRewards();
  static XmlRecord getSevenDayRegister();
  static int getCoexistInfoBySkillId(int skillId);  // only loads the table; always 0

  static XmlRecord getGeneralInfo(int id);
  static XmlRecord getItemInfo(int id);
  static XmlRecord getSoldierInfo(int id);
  static XmlRecord getSkillInfo(int id);
  static XmlRecord getCampaginCfg(int id);
  static XmlRecord getTaskInfo(int id);  // after initTaskCfg
  static XmlRecord getWorldMapCityItem(int id);
  static XmlRecord getWorldMapCityResItem(int id);  // after initWorldFightResMapCfg
  static XmlRecord getGameFormation(int id);
  static XmlRecord getGameTech(int id);
  static XmlRecord getGameNPCDialog(int id);
  static XmlRecord getCollectionEventInfo(int id);
  static XmlRecord getPatrolAreaInfo(int id);
  static XmlRecord getPatrolLocationInfo(int id);
  static XmlRecord getPatrolPersonInfo(int id);
  static XmlRecord getMedalInfo(int id);  // a medal or a senior medal
  static XmlRecord getGameGuide(int id);
  static XmlRecord getVitalityItem(int id);
  static XmlRecord getVitalityScoreReward(int id);
  static XmlRecord getVitalityDayReward(int id);
  static XmlRecord getOnlineReward(int id);
  static XmlRecord getOfflineReward(int id);
  static XmlRecord getOnceReward(int id);
  static XmlRecord getLoginReward(int id);
  static XmlRecord getFirstPayReward(int id);
  static XmlRecord getHuntingAnimal(int id);
  static XmlRecord getHuntingPath(int id);
  static XmlRecord getItemCastXml(int sourceItemId);
  static XmlRecord getCityBattleItem(int id);
  static XmlRecord getMaterialInfo(int id);

  static XmlRecord getGameBattleSoldier(const std::string& fileName);
  static XmlRecord getGameBattleSkill(const std::string& skillName);
  static XmlRecord getGameSimpleText(const std::string& ident);
  static XmlRecord getGameHyperText(const std::string& ident);
  static XmlRecord getTaskTextInfo(const std::string& ident);  // after initTaskCfg

  // The items that are bought with the purple and the orange currency, in table order.
  static std::vector<int> getPurpleCostItemIds();
  static std::vector<int> getOrangeCostItemIds();
  static XmlRecords getPurpleCostItems();
  static XmlRecords getOrangeCostItems();

  static XmlRecord getMedalInfoById(int ident);
  static XmlRecord getSeniorMedalById(int ident);
  static XmlRecord getJunYinEXPById(int level);
  static int getJunYinEXPByLevel(int level);  // the experience that a medal needs to reach the level
  // Searches `start` and all below it, depth first.
  static XmlRecord getAncientCityArmyInfoById(int ident, XmlRecord start);
  static XmlRecord getAncientCityInfoByCityId(int cityId);
  static XmlRecord getTravelNPCInfoById(int ident);
  static XmlRecord getTravelInfoById(int cellId);
};
