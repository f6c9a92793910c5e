#pragma once

#include "config/xml_data.h"

// Children: their training, their skills and their awakening. A series of training has several detail series.
struct ChildLookups {
  static XmlRecord getSeriesNameById(int series);
  static std::string getDetailSeriesNameById(int detailSeries);
  static XmlRecords getDetailSeriesById(int series);
  static std::vector<std::string> getDetailSeriesVectorById(int detailSeries);  // the texts before and after it
  static XmlRecord getChildTrainById(int plan);
  static XmlRecord getHobbyById(int hobby);
  static std::string getEffectNameById(int effect);
  static std::string getTemperaById(int temperament);

  // The school's grade for a growth rate and for a base value; empty outside all bands.
  static std::string getIncreaseByValue(float growth);
  static std::string getBaseByValue(int value);

  static XmlRecords getTrainSkill(int country, int detailSeries);
  static XmlRecord getRedChildSkillInfo(int country, int skillId);
  static XmlRecord getChildAwakeSkillInfoBySkillId(int skillId);
  static XmlRecord getInheritInfoBySkillId(int skillId);
  static int getTranTypeById(int country, int skillId);  // the series that teaches it; 0 for none

  // Whether a skill belongs to the first, second, third or fourth series.
  static bool checkSkillTypeById(int skillId, int country);
  static bool checkPhysicsSkillTypeById(int skillId, int country);
  static bool checkAttackSkillTypeById(int skillId, int country);
  static bool checkMentalSkillTypeById(int skillId, int country);

  static XmlRecord getAwakenInfoById(int ident);
  static XmlRecord getSpecialEvtInfoById(int ident);
  static XmlRecord getEventInfo(int ident);
  static XmlRecord getEventRewardInfo(int ident);
  static XmlRecords getEventHitInfo();  // the chains of up to five events
  // The next event of every chain that begins with these; 0 for a chain that ends there.
  static std::vector<int> getEventIds(const std::vector<int>& sequence);
};
