/*
 * Looks up horse records and sums the bonuses of the horses that the player owns. The lookups read
 * the tables, except that getHorseIdentByBlood tries the player's horses first.
 * setHorseEffectValue rebuilds both totals in HorseStore from the owned list, so it has to run
 * again for them to follow a change of that list.
 */
#include "config/lookups/horse_lookups.h"

#include "config/horse_stars.h"
#include "config/lookups/store_lookups.h"
#include "config/numbers.h"
#include "protocol/horse.h"
#include "state/store/horse.h"

namespace {

XmlRecords horses() { return StoreLookups::getHorseCfg().children("Horse"); }
XmlRecords bloodLines() { return StoreLookups::getHorseBloodCfg().children("Blood"); }

// The total is made whole after each addition, so fractions don't carry over to the next one.
void add(int& sum, double value) { sum = config::wholePart(sum + value); }

void addBonuses(XmlRecord horse, i64 exp) {
  // The experience decides which stars are lit, and these shape the attributes. s_horseSumAttrs
  // needs a place for each attribute.
  const auto attributes = horseAttributes(horse, StarProgress(horse, exp).lit);
  for (size_t i = 0; i < attributes.size(); ++i) add(HorseStore::s_horseSumAttrs[i], double(attributes[i]));
  for (XmlRecord effect : horse.section("ExtendAttr", "Effect")) {
    const int type = effect.integer("effectType");
    int& sum = HorseStore::s_horseSumEffect[type];
    // A rate counts in hundredths, so 0.25 adds 25 here, before the integer reading of the same
    // value is added as for other effects.
    if (isHorseRate(type)) add(sum, std::trunc(effect.real("value") * 100));
    add(sum, effect.integer("value"));
  }
}

}  // namespace

XmlRecord HorseLookups::getHorseCfgByIdent(int horseId) { return horses().byIdent(horseId); }
XmlRecord HorseLookups::getHorseBloodCfgByIdent(int blood) { return bloodLines().byIdent(blood); }
int HorseLookups::getHorseBloodByIdent(int horseId) { return getHorseCfgByIdent(horseId).integer("blood"); }

int HorseLookups::getHorseIdentByBlood(int blood) {
  for (const auto& owned : HorseStore::s_horseInfo.horses) {
    if (getHorseBloodByIdent(int(owned.ident)) == blood) return int(owned.ident);
  }
  return horses().find("blood", blood).ident();
}

int HorseLookups::getHorseAllLevelByBlood(int blood) { return std::max(horses().where("blood", blood).count() - 1, 1); }

int HorseLookups::getHorseAllLevel() {
  // A stage with nextID 0 is the last of its line. Lines that end at level 3 with star 5 and at
  // level 4 with star 0 come to 5 + 10 * 7 = 75.
  const XmlRecords lastStages = horses().where("nextID", 0);
  return config::wholePart(lastStages.sum("star") + 10.0 * lastStages.sum("level"));
}

int HorseLookups::getHorseCountBloodCfg() { return bloodLines().count() - bloodLines().where("canShow", 0).count(); }

std::string HorseLookups::getHorseQuality(int quality, std::string_view attribute) {
  return config::types("HorseQuality").byIdent(quality).textOr(attribute, "0xffffff");
}
std::string HorseLookups::getHorseGrowth(int grade) {
  return config::types("HorseGrowth").byIdent(grade).textOr("name", "E");
}

int HorseLookups::getHorseTrainingPaymentByNum(int count) {
  const XmlRecords fees = StoreLookups::getHorseTrainingCfg().section("TrainingPayment", "Type");
  return fees.find("num", count).integerOr("cost", fees.last().integer("cost"));
}

void HorseLookups::setHorseEffectValue() {
  // Both totals start from nothing, as adding to the old ones would count the horses again.
  HorseStore::s_horseSumEffect.clear();
  HorseStore::s_horseSumAttrs.fill(0);
  const auto& owned = HorseStore::s_horseInfo.horses;
  for (const auto& each : owned) {
    const XmlRecord horse = getHorseCfgByIdent(int(each.ident));
    // A stage that a horse has outgrown stays in the list until that comes anew.
    const u32 next = horse.integer("nextID");
    // If stages 11 and 12 are both in the list and 11 has nextID 12, only 12 counts.
    const bool outgrown =
        next != 0 && std::any_of(owned.begin(), owned.end(), [next](const auto& other) { return other.ident == next; });
    if (!outgrown) addBonuses(horse, each.exp);
  }
}
