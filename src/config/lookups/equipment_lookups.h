#pragma once

#include "config/xml_data.h"

// What the tables say about improving equipment, about battle flags and about exclusive weapons.
struct EquipmentLookups {
  // What one intensify step adds to the main value; 0 when the table doesn't say.
  static float getIntensifyIncreace(int quality, int itemKind);
  // What the three special pieces that the lord himself wears give of one effect.
  static double getGeneralEquipAddition(int effectType);

  static XmlRecord getAttStoneInfoById(int ident);
  static XmlRecords getAttStoneInfoByType(int effectType);
  static XmlRecord getAttStoneInfoByTypeAndNum(int effectType, int value);  // the stone whose range holds the value

  static XmlRecord getEnchantByEffectType(int effectType);
  static std::string getEnchantNameByEffectType(int effectType);
  static XmlRecords getEnchantByEquipmentType(int equipmentType);

  // An etch is named by its type and the ident of its level; ident 0 is no etch.
  static XmlRecord getEtchXmlInfo(int type, int ident);
  static XmlRecord getEtchXmlInfoExt(int ident, int type) { return getEtchXmlInfo(type, ident); }
  static XmlRecord getEtchXmlInfoByTypeAndLvl(int type, int level);  // 53 to 55 are the high quality of 29 to 31
  static std::string getEtchquality(int type, int ident);
  static std::string getEtchIcon(int type, int ident);
  static int getEtchValue(int type, int ident);
  static std::string getEtchName(int type, int ident);
  static std::vector<std::string> getEtchedsPath(int type, int ident);  // name and icon of every match

  static XmlRecords getBattleFlagComposeInfos();
  static XmlRecord getBattleFlagUpgrade(int level);    // beyond the table, its last level
  static int getBattleFlagUpgradeCost(unsigned dbId);  // cloth for the next level of a flag in the bag

  static XmlRecord getExclusiveWeaponByWeaponID(int weaponId);
  static XmlRecord getExclusiveWeaponByDrawingID(int drawing);
  static XmlRecord getExclusiveWeaponByGeneral(int generalId);
  static int getExclusiveWeaponUnlockCost(int rank);              // -1 for an unknown rank
  static int getExclusiveWeaponUpgradeStone(int rank, int step);  // -1 for an unknown step
  // All that a weapon has gained up to that level and star, by effect type.
  static std::map<int, float> getExclusiveWeaponEffects(int weaponId, int level, int star);
  // A drawing. Those that make up a set know its "belong", "iconInList", "iconGray" and "targetObject".
  static XmlRecord getExclusiveWeaponInfo(int drawing);
};
