#pragma once

#include <string>

#include "config/xml_data.h"

// The game's small enumerations (Types.xml): countries, positions, kinds of cost, soldiers, effects and the like.
struct TypeLookups {
  static int getPositionHarvestCount(int position);            // -1 for an unknown position
  static int getCropsMemberPositionId(std::string_view name);  // -1 for an unknown name
  static XmlRecord getPositionTypeXml(int position);

  static std::string getCountryIcon(int country);
  static std::string getCountryShortName(int country);
  static std::string getCountryType(int country);  // its name
  static XmlRecord getCountryTypeXml(int country);
  static std::string getWorldFeature(int feature);  // its name

  static XmlRecord getAttackCount(int count);  // the band that holds the count
  static XmlRecord getResourceInfo(int yield);
  static XmlRecords getDropRates();
  static XmlRecord GetCDGoldInfo(int id);
  static int GetMaxLimitBase(int limit);  // -1 for an unknown limit

  // High VIP levels train for free: their "cost" becomes "0" and stays so.
  static XmlRecord getTrainTypeInfo(int intensity);
  static XmlRecord getTrainTimeTypeInfo(int kind);

  static XmlRecord getOccupationInfo(int occupation);
  static XmlRecord getQualityTypeInfo(int quality);
  static XmlRecord getRewardInfo(int kind);  // a kind of cost or reward
  static bool getRewardCanXLvl(int kind);    // whether its amounts scale with the main building's level
  static int getRewardCanXLvlExt(std::string_view kind, std::string_view count);  // the count, scaled if so

  static XmlRecord getSoldierType(int kind);
  static XmlRecord getRecoveryQuotiety(float value);
  static XmlRecord getAttackQuotiety(float value);  // the "NOType" record when no band holds the value
  static XmlRecord getWorldHealthType(int status);
  static XmlRecord getTaskType(int kind);
  static XmlRecord getWorldFightPlotType(int kind);
  static XmlRecord getWorldFightType(int kind);
  static double getBattleFlagUpgradeValue(int kind);  // a factor on the cost; 1 for an unknown kind
  static XmlRecord getBattleFlagType(int id);
  static XmlRecord getEffectType(int effect);
  static XmlRecord getRebuildEqInfo(int id);
  static XmlRecords getCallBuffInfo();
  static XmlRecord getBuffInfo(int buff);
  static XmlRecord getGameFormation2(int formation);
  static XmlRecord getTeamType(int kind);
  static float getIntensifyCostCoefficient(int itemKind);
};
