#pragma once

#include "config/xml_data.h"
#include "platform/types.h"
#include "state/for_player.h"

// What the quality of a child's city decides.
struct ChildCityGrade {
  int quality;
  std::array<float, 4> baseBonuses, growthBonuses;
  std::array<int, 4> thresholds;   // the last is a value's full mark
  std::array<int, 3> seasonCosts;  // in the three resources
  int valuesAtStart, policyLimit, guidanceGain;
  const char* policyGain;
  std::array<int, 2> stages;  // the development up to which its first two pictures show

  int fullMark() const { return thresholds.back(); }
  const std::array<float, 4>& bonusesOf(int key) const { return key >= 2 && key <= 4 ? baseBonuses : growthBonuses; }
};

// What is known of the city of each child, by the child's position.
struct RedChildData {
  static constexpr int kPolicies = 6;  // each raises the value whose key is its number, from 1
  static constexpr u32 kSeasons = 8;
  enum Key {
    kDevelopment = 7,
    kGuidanceBase = 13,  // plus the number of the policy
    kExtraTreasures = 20,
    kActionPoints = 28,
    kGoldTreasuresDug = 30,
    kPaidDigs,
    kTreasuresDug = 39,
    kFreeSeasonChanges,
  };
  enum Status { kNotFound = -1, kOpen, kFinished };

  static inline ForPlayer<std::map<int, std::map<int, int>>> m_rc_eventdata;     // state by event
  static inline ForPlayer<std::map<int, std::map<int, int>>> m_rc_buildingdata;  // level by building
  static inline ForPlayer<std::map<int, std::map<int, int>>> m_rc_policydata;    // value by affair
  static inline ForPlayer<std::map<int, std::vector<int>>> m_rc_skilldata;
  static inline ForPlayer<std::map<int, std::vector<int>>> m_rc_achivementsdata;

  static XmlRecord getRedchildCityInfo(int cityId);
  static XmlRecord getIncidentDataById(int incidentId);
  static XmlRecord getRedChildTreatureInfo(int digId);
  static XmlRecords standingTargets();
  static XmlRecords digRewards();
  static const ChildCityGrade* gradeOf(int quality);  // null outside 1 to 3
  static const ChildCityGrade* gradeOfCity(int cityId);
  static std::string getAchivementIcon(int id);
  static std::string capitalOf(int cityId);  // what its pictures are called; empty for a lesser city
  static std::string TickOutFontColor(std::string description);  // without its <…> tags

  static int getRedChildPolicyValue(int pos, int key);
  static int getRedChildEventIsFinish(int pos, int incidentId);
  static bool isFinished(int pos, int incidentId) { return getRedChildEventIsFinish(pos, incidentId) == kFinished; }
  static bool getRedChildAchivementExist(int pos, int id);
  static float getRedChildAddGenerakAttri(int pos, int key, int quality);
  static int getRedChildTeachPrice(int pos);

  // Of the city that the server has last told of.
  static i64 getRedChildTreatureNum(int pos);
  static i64 getRedChildTreatureNumLeft(int pos);
  static i64 getRedChildGoldTreatureNum(int pos);
  static i64 getRedChildGoldTreatureNumLeft(int pos);

  static void ClearRedChildData(int pos);  // its achievements stay
};
