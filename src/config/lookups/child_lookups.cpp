/*
 * Looks up the training, skills, awakening and events of children. Skills are spread over three
 * tables, for red, awakened and plain skills, and only the plain ones name a detail series instead
 * of a series. Much of the logic here bridges that difference. The rest filters single tables,
 * except for the event chains, which are matched event by event against what has happened so far.
 */
#include "config/lookups/child_lookups.h"

#include "config/xml_config.h"

using config::table;
using config::types;
using config::uncheckedTypes;

namespace {

// Detail series are numbered through all series, so series 1 has 1 to 4 and series 2 has 5 to 8.
// The range test on plain skills rests on this numbering.
constexpr int kDetailsPerSeries = 4;
constexpr size_t kLongestChain = 5;

XmlRecords trainings() { return table(XML_NAME::ChildTrainSeries).children("Type"); }
XmlRecords plainSkills() { return table(XML_NAME::ChildSkill).children("Skill"); }
XmlRecords awakeSkills() { return table(XML_NAME::ChildAwakeSkill).children("Skill"); }

// The skill id alone does not settle the row here; the country has to match as well.
XmlRecord skillIn(const XmlRecords& skills, int country, int skillId) {
  return skills.find("skillId", skillId, "countryId", country);
}

// A plain skill names its detail series, an awakened one its series.
bool isOfSeries(int series, int skillId, int country) {
  // Without the table of plain skills the answer is false, even for an awakened skill.
  if (!table(XML_NAME::ChildSkill)) return false;
  if (const XmlRecord skill = skillIn(plainSkills(), country, skillId)) {
    const int detail = skill.integer("seriesId");
    // For series 2 this accepts details above 4 and up to 8.
    return detail > (series - 1) * kDetailsPerSeries && detail <= series * kDetailsPerSeries;
  }
  return skillIn(awakeSkills(), country, skillId).integer("seriesId") == series;
}

// Positions count from 0 but the attributes from 1, so position 0 reads "event1".
int eventAt(XmlRecord chain, size_t position) { return chain.integer("event" + std::to_string(position + 1)); }

}  // namespace

XmlRecord ChildLookups::getSeriesNameById(int series) { return uncheckedTypes("Series").byIdent(series); }
std::string ChildLookups::getDetailSeriesNameById(int detailSeries) {
  return types("DetailSeries").byIdent(detailSeries).text("name");
}

// Collects the idents of the series' details first, then picks the trainings with those idents.
// The result follows the order of the training table, not that of the details.
XmlRecords ChildLookups::getDetailSeriesById(int series) {
  const std::vector<int> details = types("DetailSeries").where("seriesId", series).integers("ident");
  std::vector<XmlRecord> found;
  for (XmlRecord training : trainings())
    found.insert(found.end(), std::count(details.begin(), details.end(), training.ident()), training);
  return found;
}

std::vector<std::string> ChildLookups::getDetailSeriesVectorById(int detailSeries) {
  std::vector<std::string> texts;
  for (XmlRecord training : trainings().where("ident", detailSeries))
    texts.insert(texts.end(), {training.child("Before").content(), training.child("After").content()});
  return texts;
}

XmlRecord ChildLookups::getChildTrainById(int plan) { return uncheckedTypes("ChildTrain").byIdent(plan); }
XmlRecord ChildLookups::getHobbyById(int hobby) { return table(XML_NAME::Hobby).children("Hobby").byIdent(hobby); }
std::string ChildLookups::getEffectNameById(int effect) {
  return uncheckedTypes("Effect").byIdent(effect).text("name");
}
std::string ChildLookups::getTemperaById(int temperament) {
  return uncheckedTypes("TemperaType").byIdent(temperament).text("name");
}

// Both ends belong to a band, so a growth on a shared border gets the band that is found first.
std::string ChildLookups::getIncreaseByValue(float growth) {
  const auto holds = [&](XmlRecord band) { return band.real("minValue") <= growth && growth <= band.real("maxValue"); };
  return uncheckedTypes("ThreeGrowUp").findIf(holds).text("name");
}

std::string ChildLookups::getBaseByValue(int value) {
  return uncheckedTypes("ThreeValue").band("minValue", "maxValue", value).text("name");
}

XmlRecords ChildLookups::getTrainSkill(int country, int detailSeries) {
  return plainSkills().where("seriesId", detailSeries).where("countryId", country);
}
XmlRecord ChildLookups::getRedChildSkillInfo(int country, int skillId) {
  return skillIn(table(XML_NAME::RedChildrenSkill).children("Skill"), country, skillId);
}
// Searches by skill id alone, whereas the series checks above also ask for the country.
XmlRecord ChildLookups::getChildAwakeSkillInfoBySkillId(int skillId) { return awakeSkills().find("skillId", skillId); }
XmlRecord ChildLookups::getInheritInfoBySkillId(int skillId) {
  return table(XML_NAME::Inherit).children("Inherit").find("skill2", skillId);
}

// Tries the red skills, then the awakened, then the plain ones; a series of 0 counts as not found
// and passes on to the next table. The order matters if a skill is in more than one.
int ChildLookups::getTranTypeById(int country, int skillId) {
  if (const int series = getRedChildSkillInfo(country, skillId).integer("seriesId")) return series;
  if (const int series = getChildAwakeSkillInfoBySkillId(skillId).integer("seriesId")) return series;
  const XmlRecord skill = skillIn(plainSkills(), country, skillId);
  // A plain skill holds a detail series, which has to be translated. With seriesId 6, the series
  // comes from the DetailSeries row with ident 6.
  return skill ? types("DetailSeries").byIdent(skill.integer("seriesId")).integer("seriesId") : 0;
}

bool ChildLookups::checkSkillTypeById(int skillId, int country) { return isOfSeries(1, skillId, country); }
bool ChildLookups::checkPhysicsSkillTypeById(int skillId, int country) { return isOfSeries(2, skillId, country); }
bool ChildLookups::checkAttackSkillTypeById(int skillId, int country) { return isOfSeries(3, skillId, country); }
bool ChildLookups::checkMentalSkillTypeById(int skillId, int country) { return isOfSeries(4, skillId, country); }

XmlRecord ChildLookups::getAwakenInfoById(int ident) { return table(XML_NAME::Awake).children("Awake").byIdent(ident); }
XmlRecord ChildLookups::getSpecialEvtInfoById(int ident) {
  return table(XML_NAME::SpeicalEvt).children("SpecialEvt").byIdent(ident);
}
XmlRecord ChildLookups::getEventInfo(int ident) { return types("EventType").byIdent(ident); }
XmlRecord ChildLookups::getEventRewardInfo(int ident) { return types("EventTypeReward").byIdent(ident); }
XmlRecords ChildLookups::getEventHitInfo() { return table(XML_NAME::EventHit).children("EventHit"); }

// Treats the sequence as the beginning of a chain. After 3 and 7, a chain of 3, 7, 2 contributes
// 2. Chains that share both beginning and next event add it once each, so the result may hold
// duplicates.
std::vector<int> ChildLookups::getEventIds(const std::vector<int>& sequence) {
  std::vector<int> next;
  // The empty check protects sequence[0] below. Five events fill a chain, so nothing can follow
  // them.
  if (sequence.empty() || sequence.size() >= kLongestChain) return next;
  for (XmlRecord chain : getEventHitInfo().where("event1", sequence[0])) {
    // Counting starts at 1 because the filter on event1 has already matched the first event.
    size_t alike = 1;
    while (alike < sequence.size() && eventAt(chain, alike) == sequence[alike]) ++alike;
    if (alike == sequence.size()) next.push_back(eventAt(chain, alike));
  }
  return next;
}
