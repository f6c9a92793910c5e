/*
 * Answers questions about beauties and wives by picking rows from XML tables and turning them into
 * texts, numbers or records. Small helpers in the unnamed namespace open the tables, and the
 * static methods filter what these return. No state is kept here, so each call starts again from
 * the table. Several methods walk the rows and depend on their order in the table, notably the
 * effects, the experience totals and the grades of intimacy.
 */
#include "config/lookups/beauty_lookups.h"

#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "config/xml_config.h"

using config::FileCheck;
using config::table;
using config::uncheckedTypes;

namespace {

XmlRecords women(FileCheck check = FileCheck::Clear) { return table(XML_NAME::Women, check).children("Woman"); }
XmlRecords wifeEffects() { return table(XML_NAME::WifeEffect, FileCheck::Clear).children("Effect"); }
XmlRecords levels() { return table(XML_NAME::WomanLevel).children("Effect"); }
XmlRecords talks(int dear, int function) {
  return table(XML_NAME::WomenTalk).children("Talk").where("functionType", function).where("dear", dear);
}

// Both numbers are needed, since the same level occurs once more under each level type. The level
// is 64 bits wide so that a caller may pass level + 1 without overflow at the largest int.
bool isLevel(XmlRecord record, std::int64_t level, int levelType) {
  return record.integer("level") == level && record.integer("levelType") == levelType;
}

}  // namespace

XmlRecord BeautyLookups::getGirlProperty(std::string_view ident) { return women().find("ident", ident); }
std::vector<int> BeautyLookups::getYellowGirlIds() {
  return women().where("iconType", 2).where("type", 1).integers("ident");
}
XmlRecord BeautyLookups::getFamousProperty(int family) {
  return table(XML_NAME::Famous).children("Famous").byIdent(family);
}
std::string BeautyLookups::getEffectById(std::string_view effect, bool forDisplay) {
  return uncheckedTypes("Effect").find("ident", effect).text(forDisplay ? "display" : "name");
}
std::string BeautyLookups::getPlaceIconById(int place) {
  return uncheckedTypes("ConfidantScene").byIdent(place).text("icon");
}

std::vector<std::string> BeautyLookups::getPlaceUrlById(int place) {
  const XmlRecord scene = uncheckedTypes("ConfidantScene").byIdent(place);
  if (!scene) return {};
  return {scene.text("icon"), scene.text("name")};
}

float BeautyLookups::getWifeEffectFloat(int level, int levelType) {
  return wifeEffects().find("level", level, "levelType", levelType).real("effect") * 100;
}

// Walks the table in its own order, adding each row of the level and stopping after the first row
// of the next one. With effects 0.05 at level 3 and 0.06 at level 4, level 3 gives "+5%" and
// "+6%".
std::vector<std::string> BeautyLookups::getWifeEffect(int level, int levelType) {
  constexpr int kTopOfFirstType = 120;  // the row after which no next level is shown
  const XmlRecords effects = wifeEffects();
  std::vector<std::string> texts;
  for (int i = 0; i < effects.count(); ++i) {
    const bool next = isLevel(effects[i], std::int64_t{level} + 1, levelType);
    if (!next && !isLevel(effects[i], level, levelType)) continue;
    texts.push_back("+" + TextTools::floatTostr(effects[i].real("effect") * 100) + "%");
    // The index counts all rows of the table from 0, not just the matching ones, so inserting rows
    // before this one shifts the stop.
    if (next || i == kTopOfFirstType) break;
  }
  return texts;
}

std::string BeautyLookups::getExpByLvl(int level, int levelType) {
  return levels().find("level", level, "levelType", levelType).text("exp");
}

// Sums the experience of the rows from level 1 of the type through the wanted level, which is
// included. With 10, 20 and 30 for the first three levels, level 3 gives "60".
std::string BeautyLookups::getTotalExpByLvl(int level, int levelType) {
  std::int64_t total = 0;
  for (XmlRecord record : levels()) {
    // Starting again at level 1 drops what the rows of earlier types added. The rows of a type
    // must therefore stand together, with level 1 first.
    if (isLevel(record, 1, levelType)) total = 0;
    total += record.integer("exp");
    if (isLevel(record, level, levelType)) return std::to_string(total);
  }
  return "";
}

int BeautyLookups::getIntimacyScoreById(int ident) {
  return uncheckedTypes("IntimacyType").byIdent(ident).integer("score");
}

// When no grade reaches the score, the number of grades stands in for the ident.
int BeautyLookups::getDearByLvl(int score) {
  const XmlRecords grades = uncheckedTypes("DearType");
  return grades.atLeast("rank", score).integerOr("ident", grades.count());
}

// Finds the first grade whose rank exceeds the score, with the present grade trailing one row
// behind. With ranks 0, 100 and 300, a score of 150 gives the second and third grade. A score
// below the first rank yields the first grade as both. The ranks must ascend.
std::vector<std::string> BeautyLookups::getLoveLvlByRank(int score, bool fourGrades) {
  const XmlRecords grades = uncheckedTypes("DearType");
  XmlRecord present = grades.first();
  for (XmlRecord next : grades) {
    if (next.integer("rank") > score)
      return {present.text("name"), next.text("name"), present.text("ident"), next.text("ident")};
    present = next;
  }
  // Indexes count from 0, so four grades give rows 2 and 3, and five give rows 3 and 4. Callers
  // can tell the top by the result having two texts instead of four.
  const int top = fourGrades ? 3 : 4;
  return {grades[top - 1].text("name"), grades[top].text("name")};
}

std::string BeautyLookups::getWomenSpeak(std::string_view suffix) {
  const std::string ident = "Women.SpeakText.text" + std::string(suffix);
  return table(XML_NAME::WomenSpeakText).children("SimpleText").find("ident", ident).content();
}

std::string BeautyLookups::getWifeTalkContent(int dear, int function, int addressee) {
  const XmlRecords fitting = talks(dear, function).where("sendTo", addressee);
  // The test for an empty list also keeps the remainder from dividing by zero.
  return fitting.empty() ? "" : fitting[lrand48() % fitting.count()].child("Content").content();
}

std::string BeautyLookups::getTalkContent(int dear, int function, int talkType, int temperament) {
  return talks(dear, function).find("talkType", talkType, "temperaType", temperament).child("Content").content();
}

std::vector<std::string> BeautyLookups::talkWithNormalMan(int woman, int event) {
  std::vector<std::string> texts;
  for (XmlRecord record : women(FileCheck::Set).where("ident", woman).children("Event").where("ident", event)) {
    const XmlRecord reward = record.child("Reward");
    // Without a reward the kind stays null, yet five texts are still added, so a reader stepping
    // by five keeps its place.
    const XmlRecord kind = reward ? TypeLookups::getRewardInfo(reward.integer("costType")) : nullptr;
    texts.insert(texts.end(), {record.child("Talk").content(), kind.text("name") + "*", reward.text("value"),
                               reward.text("multiplyLv"), kind.text("ident")});
  }
  return texts;
}
