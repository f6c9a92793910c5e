/*
 * Works out soul levels and the progress towards the next one from the Souls table. Experience
 * comes in two forms: a plain total, which getGeneralSoulLvl compares with the levels of one soul,
 * and a packed number, which getSoulValue and getSoulPreBill measure against nextLevel().
 */
#include "config/lookups/soul_lookups.h"

#include "config/fixed_rules.h"
#include "config/numbers.h"
#include "config/xml_config.h"
#include "platform/log.h"

namespace {

constexpr int kTopSoulLevel = 30;
constexpr int kLevelsOfAKind = 17;

// 0x012C05 holds level 5 and experience 0x012C, which is 300.
int gathered(int packed) { return packed >> 8 & 0xffff; }

// All kinds need the same experience, so the first stands for them.
XmlRecord nextLevel(int packed) {
  return SoulLookups::getNewGeneralSoulItems().first().children("Level").byIdent(FixedRules::getSoulPreLevel(packed) +
                                                                                 1);
}

}  // namespace

XmlRecords SoulLookups::getNewGeneralSoulItems() { return config::table(XML_NAME::Souls).children("Soul"); }

int SoulLookups::getGeneralSoulLvl(int experience, int soulId) {
  const XmlRecords levels = getNewGeneralSoulItems().byIdent(soulId).children("Level");
  if (levels.empty()) return 0;
  // This level isn't reached yet, so the soul stands one below it; when none needs more, it is at
  // the top.
  const XmlRecord next = levels.above("exp", experience);
  return next ? next.ident() - 1 : kTopSoulLevel;
}

XmlRecord SoulLookups::getSoulInfoByCostTypeAndLevel(int kind, int index) {
  return index < kLevelsOfAKind ? getNewGeneralSoulItems().find("costType", kind).children("Level")[index] : nullptr;
}

// Level 0 adds nothing and has no record; level 1 is at index 0.
int SoulLookups::getSoulAddValue(int kind, int level) {
  return level > 0 ? getSoulInfoByCostTypeAndLevel(kind, level - 1).integer("value") : 0;
}
int SoulLookups::getAttackStarCost(int star) {
  return config::table(XML_NAME::Stars).children("Star")[star].integer("needSoul");
}

int SoulLookups::getSoulValue(int packed) {
  const XmlRecord next = nextLevel(packed);
  if (!next) return 0;
  logDebug("experence=%f,preExp=%d", next.real("exp"), gathered(packed));
  return config::wholePart(next.real("exp") - float(gathered(packed)));
}

float SoulLookups::getSoulPreBill(int packed) {
  const float needed = nextLevel(packed).real("exp");
  // Without a next level the need reads as 0, which must not be divided by. With 300 of 500
  // gathered the part is 0.6.
  return needed != 0 ? float(gathered(packed)) / needed : 0;
}
