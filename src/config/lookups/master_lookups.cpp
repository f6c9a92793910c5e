/*
 * Looks up the lord's portrait, skills, nobility, prestige and office. A portrait id can mean a
 * head, a general or a skin, and getMasterHead picks the table by the kind. The current and the
 * next prestige rank share one search over the bands. An office leads to a salary grade, and the
 * grade to its amounts.
 */
#include "config/lookups/master_lookups.h"

#include "config/lookups/store_lookups.h"
#include "config/numbers.h"
#include "protocol/master.h"
#include "state/general_data.h"
#include "state/store/player.h"

using config::table;

namespace {

enum PortraitKind { kHeadOrGeneral = 1, kGeneral = 2, kSkin = 7 };
constexpr int kDefaultHead = 27;
constexpr int kLastStartingHead = 29;

XmlRecords heads() { return table(XML_NAME::MajestyHead).children("Head"); }
XmlRecords skillTypes() { return table(XML_NAME::MajestySkill).children("SkillType"); }
XmlRecords prestigeBands() { return table(XML_NAME::PrestigeCfg).children("Official"); }
XmlRecords offices() { return table(XML_NAME::NationPosCfg).children("Position"); }
XmlRecords salaryGrades() { return table(XML_NAME::NationPosSalLevel).children("Type"); }

// The position of the first band that starts above the prestige; the number of bands when none does.
int bandAbove(const XmlRecords& bands, int prestige) {
  // Needs the bands in ascending order of prestige. With bands at 0, 100 and 300, a prestige of
  // 100 or 150 gives position 2.
  int position = 0;
  while (position < bands.count() && bands[position].integer("prestige") <= prestige) ++position;
  return position;
}

}  // namespace

XmlRecord MasterLookups::getMasterHeadById(int ident) { return heads().byIdent(ident); }
XmlRecord MasterLookups::getMasterHeadByType(int type) { return heads().find("type", type); }

XmlRecord MasterLookups::getMasterHead(int kind, int id) {
  // This comes before the check of the kind, so id 0 gives head 27 whatever the kind.
  if (id == 0) return getMasterHeadById(kDefaultHead);
  if (kind < 0 || kind > kSkin) return nullptr;
  if (kind == kSkin) return GeneralData::getGeneralSkinInfo(id);
  const bool startingHead = id >= kDefaultHead && id <= kLastStartingHead;
  // For kind 1, the ids 27 to 29 are heads and all others generals: 28 is a head, 30 a general.
  // Kind 0 and kinds 3 to 6 go on to the heads.
  if (kind == kGeneral || (kind == kHeadOrGeneral && !startingHead)) return StoreLookups::getGeneralInfo(id);
  return getMasterHeadById(id);
}

std::string MasterLookups::getMasterHeadIconPath() {
  const auto& chosen = PlayerStore::s_sendMasterImg;
  return "Image/" + getMasterHead(chosen.headType, chosen.headId).text("icon");
}

XmlRecord MasterLookups::getMasterInfoById(int skillType) { return skillTypes().find("id", skillType); }

int MasterLookups::getIdentBySkillIdForMajestySkillCfg(int battleSkill, int typePosition) {
  const auto usesIt = [&](XmlRecord skill) { return bool(skill.children("LvlSkill").find("gSkillId", battleSkill)); };
  // Positions count from 1. Widening before the subtraction keeps the lowest int from overflowing.
  return skillTypes()[std::int64_t{typePosition} - 1].children("Skill").findIf(usesIt).ident();
}

int MasterLookups::getLimitLevelByIdentForMajestySkillCfg5(int skill) {
  // This is the fifth skill type by its place in the table, so reordering the types would change
  // the answer.
  return skillTypes()[4]
      .children("Skill")
      .where("ident", skill)
      .children("LvlSkill")
      .byIdent(1)
      .integerOr("levelLimit", -1);
}

XmlRecords MasterLookups::getNobilityReward() { return table(XML_NAME::NobilityReward).children("NobilityReward"); }
std::string MasterLookups::getNobilityText(std::string_view ident) {
  return table(XML_NAME::NobilityText).children("SimpleText").find("ident", ident).content();
}

int MasterLookups::getNobilityData(int level, int overallLevel) {
  const XmlRecord step = table(XML_NAME::NobilityData).section("Levels", "Level").where("level", level).last();
  // A needExp of 50 stays 50 up to overall level 30, becomes 200 from level 31 and 600 from level
  // 71.
  const double factor = overallLevel > 70 ? 12 : overallLevel > 30 ? 4 : 1;
  return config::wholePart(step.integer("needExp") * factor);
}

XmlRecord MasterLookups::getPrestigeInfo(int prestige) {
  const XmlRecords bands = prestigeBands();
  // With bands at 0, 100 and 300, a prestige of 150 gives position 2, so the band before it, at
  // 100, is the current one.
  return prestige >= bands.last().integer("prestige") ? bands.last() : bands[bandAbove(bands, prestige) - 1];
}

XmlRecord MasterLookups::getNextPrestigeInfo(int prestige) {
  const XmlRecords bands = prestigeBands();
  // From the last band on, the position equals the count and there is no next band.
  return bands[bandAbove(bands, prestige)];
}

int MasterLookups::getOfficerRight(int position) {
  return position != 0 ? offices().byIdent(position).integer("right") : 0;
}
std::string MasterLookups::getOfficerName(int position) { return offices().byIdent(position).text("name"); }
std::string MasterLookups::getOfficerColor(int position) { return offices().byIdent(position).text("color"); }
int MasterLookups::getOfficerMaxSalary(int position) {
  // The last record of the position decides the grade.
  return getOfficerSalary(offices().where("ident", position).last().integer("salaryLevel"));
}
// Reads the grade's achievement, while getMaxSalary reads the salary from the same row.
int MasterLookups::getOfficerSalary(int grade) { return salaryGrades().find("level", grade).integer("achievement"); }
int MasterLookups::getMaxSalary(int grade) { return salaryGrades().find("level", grade).integer("salary"); }
// The achievement must match a row exactly; values between two grades find none.
int MasterLookups::getMaxSalary1(int achievement) {
  return salaryGrades().find("achievement", achievement).integer("salary");
}
