#pragma once

#include "config/xml_data.h"

// Soldiers: their army levels, their stronger kinds, and the elite forces.
struct ArmyLookups {
  static std::string getSoldierIconPath(XmlRecord soldier);  // empty for none

  static XmlRecord getArmiesLevelXml(int level);
  static XmlRecord getSeniorArmiesLevelXml(int level);
  // What the senior levels from 201 up to this one give in all, of the effect types 27, 28 and 29.
  static std::vector<int> getNewSeniorArmiesLevelXml(int level);

  static XmlRecords getReinforcedMaterials(int soldierId);
  static std::map<int, int> getReinforcedSoldierIds();  // a kind of soldier to the kind that it becomes

  static XmlRecords getEliteforceInfos();
  static XmlRecord getEliteforceInfo(int force);
  static int getEliteForceConnectSoldierId(int force);
  static XmlRecords getElitePosUnlockInfos(int soldierType);
  static XmlRecord getElitePosUnlockInfo(int soldierType, int position);
  static XmlRecord getEliteSoldierLevelUpInfo(int force, int level);
};
