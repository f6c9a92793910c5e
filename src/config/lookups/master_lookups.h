#pragma once

#include "config/xml_data.h"

// The lord himself: his portrait, his skills, and his ranks of nobility, prestige and office.
struct MasterLookups {
  static XmlRecord getMasterHeadById(int ident);
  static XmlRecord getMasterHeadByType(int type);
  // The record whose "icon" is the portrait: a head, a general or a general's skin. Id 0 is the default head.
  static XmlRecord getMasterHead(int kind, int id);
  static std::string getMasterHeadIconPath();  // of the portrait that the player has chosen

  static XmlRecord getMasterInfoById(int skillType);
  // The skill that uses a battle skill, among those of the n-th skill type (from 1); 0 for none.
  static int getIdentBySkillIdForMajestySkillCfg(int battleSkill, int typePosition);
  static int getLimitLevelByIdentForMajestySkillCfg5(int skill);  // to learn one of the fifth type; -1 for none

  static XmlRecords getNobilityReward();
  static std::string getNobilityText(std::string_view ident);
  // The experience of a step. Every rank has the same ten levels, which cost more the higher the overall level.
  static int getNobilityData(int level, int overallLevel);

  static XmlRecord getPrestigeInfo(int prestige);      // none below the first band
  static XmlRecord getNextPrestigeInfo(int prestige);  // none in the last band

  // Offices of the country. Position 0 is no office.
  static int getOfficerRight(int position);  // a bit for each right
  static std::string getOfficerName(int position);
  static std::string getOfficerColor(int position);
  static int getOfficerMaxSalary(int position);  // the achievement that its salary grade needs
  static int getOfficerSalary(int grade);        // the achievement that the grade needs
  static int getMaxSalary(int grade);
  static int getMaxSalary1(int achievement);  // the salary of the grade that needs exactly that
};
