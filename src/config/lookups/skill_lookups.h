#pragma once

#include "config/xml_data.h"

// Skills of generals: their cards, upgrades and descriptions.
struct SkillLookups {
  static XmlRecord getSkillCardInfoById(int ident);
  static XmlRecord getSkillUpgradeInfoById(int ident);
  static XmlRecord getSkillUpgradeInfoBySkillId(int skillId);
  static int getSkillUpgradeCostByLvl(int level);
  static XmlRecord getBuffInfoById(int ident);
  static XmlRecord getSkillType();  // the catalogue itself

  // Fills the markers {1}, {2%}, ... of a description with the skill's values at that level.
  static std::string getSkillTotalDesByIdAndLvl(int skillId, int level, std::string description);
  // The base times the factor of one of the skill's buffs, if that has one.
  static double getSkillEffectValExt(int skillId, double base, int buff);
  static int getGeneralSkillDamageTypeByGeneralId(int generalId);  // -1 when the tables don't say
};
