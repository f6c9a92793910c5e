#include "state/red_child_data.h"

#include "config/xml_config.h"
#include "platform/log.h"
#include "protocol/children_city.h"
#include "state/containers.h"
#include "state/store/red_child.h"

namespace {

// clang-format off
constexpr ChildCityGrade kGrades[] = {
    {1, {1, 1, 1, 1},         {0.02, 0.02, 0.02, 0.03}, {65, 150, 320, 370},  {375, 150, 40},   240, 320, 50,  "8-10",  {100, 300}},
    {2, {1.5, 1.5, 1.5, 1.5}, {0.03, 0.04, 0.04, 0.04}, {90, 215, 500, 575},  {750, 300, 80},   300, 500, 75,  "12-15", {200, 400}},
    {3, {1.5, 1.5, 1.5, 2},   {0.05, 0.05, 0.05, 0.05}, {120, 300, 700, 800}, {1125, 450, 120}, 400, 700, 100, "16-20", {300, 500}},
};
// clang-format on

constexpr i64 kEarlyGrowth = 2000;

int valueIn(const std::map<int, std::map<int, int>>& tables, int pos, int key, int otherwise) {
  const auto table = tables.find(pos);
  return table != tables.end() && table->second.contains(key) ? table->second.at(key) : otherwise;
}

// One treasure for every so much that the city has grown, at another rate later on.
i64 treasures(int pos, int earlyStep, int lateStep) {
  const ChildCityGrade* grade = RedChildData::gradeOfCity(RedChildStore::s_redchildInfoReturn.cityId);
  if (!grade) return 0;
  i64 growth = -grade->valuesAtStart;
  for (int key = 1; key <= RedChildData::kPolicies; ++key) growth += RedChildData::getRedChildPolicyValue(pos, key);
  return growth <= kEarlyGrowth ? growth / earlyStep : kEarlyGrowth / earlyStep + (growth - kEarlyGrowth) / lateStep;
}

XmlRecords incidents() { return config::table(XML_NAME::RequirementIncident).children("Requirement"); }

}  // namespace

XmlRecord RedChildData::getRedchildCityInfo(int cityId) {
  return config::table(XML_NAME::RedChildrenCity).children("City").byIdent(cityId);
}
XmlRecord RedChildData::getIncidentDataById(int incidentId) { return incidents().byIdent(incidentId); }
XmlRecords RedChildData::standingTargets() { return incidents().where("isSingle", 1); }
XmlRecords RedChildData::digRewards() { return config::table(XML_NAME::DigForTreasure).children("DigReward"); }
XmlRecord RedChildData::getRedChildTreatureInfo(int digId) { return digRewards().byIdent(digId); }

const ChildCityGrade* RedChildData::gradeOf(int quality) {
  return quality >= 1 && quality <= std::ssize(kGrades) ? &kGrades[quality - 1] : nullptr;
}
const ChildCityGrade* RedChildData::gradeOfCity(int cityId) {
  return gradeOf(getRedchildCityInfo(cityId).integer("quality"));
}

std::string RedChildData::getAchivementIcon(int id) {
  constexpr std::pair<int, int> kBorrowed[] = {{561, 64}, {562, 101}, {563, 356}};
  int number = id >= 54 && id <= 59 ? id : 0;
  for (const auto& [achievement, picture] : kBorrowed) {
    if (achievement == id) number = picture;
  }
  return strf("Image/RedChild/Achivement/CJ%03d.jpg", number);
}

std::string RedChildData::capitalOf(int cityId) {
  return cityId == 3 ? "yecheng" : cityId == 4 ? "changan" : cityId == 12 ? "luoyang" : "";
}

std::string RedChildData::TickOutFontColor(std::string description) {
  for (size_t open; (open = description.find('<')) != description.npos;) {
    const size_t close = description.find('>');
    description.erase(open, close != description.npos && close > open ? close - open + 1 : description.npos);
  }
  return description;
}

int RedChildData::getRedChildPolicyValue(int pos, int key) { return valueIn(m_rc_policydata, pos, key, 0); }

int RedChildData::getRedChildEventIsFinish(int pos, int incidentId) {
  return valueIn(m_rc_eventdata, pos, incidentId, kNotFound);
}

bool RedChildData::getRedChildAchivementExist(int pos, int id) { return holds(m_rc_achivementsdata[pos], id); }

float RedChildData::getRedChildAddGenerakAttri(int pos, int key, int quality) {
  const ChildCityGrade* grade = gradeOf(quality);
  float bonus = 0;
  for (size_t i = 0; grade && i < grade->thresholds.size(); ++i) {
    if (getRedChildPolicyValue(pos, key) >= grade->thresholds[i]) bonus = grade->bonusesOf(key)[i];
  }
  return bonus;
}

int RedChildData::getRedChildTeachPrice(int pos) {
  int price = 100;
  for (int policy = 1; policy <= kPolicies; ++policy) {
    if (getRedChildPolicyValue(pos, kGuidanceBase + policy) > 0) price += 100;
  }
  return std::min(price, 300);
}

i64 RedChildData::getRedChildTreatureNum(int pos) {
  return treasures(pos, 200, 300) + getRedChildPolicyValue(pos, kExtraTreasures);
}
i64 RedChildData::getRedChildTreatureNumLeft(int pos) {
  return getRedChildTreatureNum(pos) - getRedChildPolicyValue(pos, kTreasuresDug);
}
i64 RedChildData::getRedChildGoldTreatureNum(int pos) { return treasures(pos, 500, 250); }
i64 RedChildData::getRedChildGoldTreatureNumLeft(int pos) {
  return getRedChildGoldTreatureNum(pos) - getRedChildPolicyValue(pos, kGoldTreasuresDug);
}

void RedChildData::ClearRedChildData(int pos) {
  m_rc_eventdata.erase(pos);
  m_rc_buildingdata.erase(pos);
  m_rc_policydata.erase(pos);
  m_rc_skilldata.erase(pos);
}
