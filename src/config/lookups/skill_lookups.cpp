/*
 * Finds the records of skills, their cards and upgrades, and computes the numbers in their
 * descriptions. getSkillTotalDesByIdAndLvl collects the markers of a text and has valueOfMarker
 * compute each from the upgrade's effect, whose growth per level thousandthsAt adds up.
 * Percentages also pass through the buff factor of getSkillEffectValExt. Two skill ids are handled
 * in code instead of by the tables.
 */
#include "config/lookups/skill_lookups.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/numbers.h"
#include "config/texts.h"

using config::table;

namespace {

// Two skills that the tables can't describe.
constexpr int kSkillOfFixedDamageType = 387;
constexpr int kFixedDamageType = 3;
constexpr int kSkillOfSlowGrowth = 388;

XmlRecords upgrades() { return table(XML_NAME::SkillUpgrade).children("Skill"); }

// Every tenth level grows by the second step, all others by the first.
float thousandthsAt(int level, const XmlRecords& steps, const std::string& attribute) {
  // Each step is turned into whole thousandths first, so that the sum over many levels is done in
  // integers and gathers no rounding errors.
  const auto step = [&](int which) { return std::int64_t{config::wholePart(steps[which].number(attribute) * 1000)}; };
  const int tenths = level / 10;
  // With steps of 5 and 20 thousandths, level 25 has two tenth levels and 23 others: 20 * 2 + 5 *
  // 23 = 155.
  return float(step(1) * tenths + step(0) * (level - tenths));
}

// Each effect has two values: the markers 1 and 2 are those of effect 1, 3 and 4 those of effect 2.
std::optional<double> valueOfMarker(XmlRecord upgrade, int skillId, int level, std::string marker) {
  // Strips the sign from this function's own copy; the caller still needs the marker as written to
  // replace it.
  const bool percent = TextTools::replaceStr(marker, "%", "") > 0;
  const int number = config::toInt(marker);
  const bool odd = number % 2 == 1;
  // Marker 3 gives 3 / 2 + 1 = 2 and reads value1; marker 4 gives 4 / 2 + 0 = 2 and reads value2.
  const int effectId = number / 2 + odd;
  const XmlRecord effect = upgrade.children("Effect").find("effectId", effectId);
  // Without a value the marker stays in the text; an effect without exactly two steps shows 0
  // instead.
  if (!effect) return std::nullopt;
  const XmlRecords steps = effect.children("Level");
  if (steps.size() != 2) return 0;
  const float thousandths = thousandthsAt(level, steps, odd ? "value1" : "value2");
  // 155 thousandths are 15.5 percent or a plain 0.155. The sign is dropped, and only percentages
  // get the buff's factor.
  return std::abs(percent ? SkillLookups::getSkillEffectValExt(skillId, thousandths / 10, effectId)
                          : thousandths / 1000);
}

}  // namespace

XmlRecord SkillLookups::getSkillCardInfoById(int ident) {
  return table(XML_NAME::SkillCard).children("SkillCard").byIdent(ident);
}
XmlRecord SkillLookups::getSkillUpgradeInfoById(int ident) { return upgrades().byIdent(ident); }
XmlRecord SkillLookups::getSkillUpgradeInfoBySkillId(int skillId) { return upgrades().find("skillId", skillId); }
int SkillLookups::getSkillUpgradeCostByLvl(int level) {
  return table(XML_NAME::SkillUpgradeCost).children("Cost").find("level", level).integer("cost");
}
XmlRecord SkillLookups::getBuffInfoById(int ident) { return TypeLookups::getBuffInfo(ident); }
XmlRecord SkillLookups::getSkillType() { return table(XML_NAME::Types).child("SkillType"); }

std::string SkillLookups::getSkillTotalDesByIdAndLvl(int skillId, int level, std::string description) {
  const XmlRecord upgrade = getSkillUpgradeInfoBySkillId(skillId);
  const auto markers = TextTools::getStrByTwoChar(description, "{", "}");
  if (!upgrade || markers.empty()) return description;
  for (const std::string& marker : markers) {
    if (const auto value = valueOfMarker(upgrade, skillId, level, marker))
      TextTools::replaceStr(description, "{" + marker + "}", TextTools::anyToString(*value));
  }
  // This skill's text is reworked only after its markers are filled; a text without markers has
  // already returned unchanged.
  return skillId == kSkillOfSlowGrowth ? TextTools::getSpecialDesByIdAndTag(description, skillId, 5) : description;
}

double SkillLookups::getSkillEffectValExt(int skillId, double base, int buff) {
  // The effect number of a marker serves here as the buff's ident. A missing or "0" factor leaves
  // the base as it is instead of making it 0.
  const XmlRecord record = StoreLookups::getSkillInfo(skillId).children("Buff").byIdent(buff);
  const std::string factor = record.text("effectValue");
  return factor.empty() || factor == "0" ? base : base * record.number("effectValue");
}

int SkillLookups::getGeneralSkillDamageTypeByGeneralId(int generalId) {
  const XmlRecord general = StoreLookups::getGeneralInfo(generalId);
  if (!general) return -1;
  const int skillId = general.integer("skillId");
  // Must come before the lookup of the effect, which would otherwise decide the type.
  if (skillId == kSkillOfFixedDamageType) return kFixedDamageType;
  const XmlRecord effect = StoreLookups::getSkillInfo(skillId).child("Effect");
  return effect ? config::types("Damage").byIdent(effect.integer("damageType")).integerOr("type", -1) : -1;
}
