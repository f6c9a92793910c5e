#include "config/lookups/horse_lookups.h"

#include "config/lookups/store_lookups.h"
#include "config/numbers.h"
#include "protocol/horse.h"
#include "state/store/horse.h"

namespace {

// In the order of the six sums.
constexpr struct {
  const char *base, *perStar;
} kAttributes[] = {
    {"baseLeaderAtk", "addRateLeaderAtk"},       {"baseLeaderDef", "addRateLeaderDef"},
    {"baseIntellectAtk", "addRateIntellectAtk"}, {"baseIntellectDef", "addRateIntellectDef"},
    {"baseStrengthAtk", "addRateStrengthAtk"},   {"baseStrengthDef", "addRateStrengthDef"},
};

XmlRecords horses() { return StoreLookups::getHorseCfg().children("Horse"); }
XmlRecords bloodLines() { return StoreLookups::getHorseBloodCfg().children("Blood"); }

bool isRate(int effectType) { return effectType >= 11 && effectType <= 16; }
void add(int& sum, double value) { sum = config::wholePart(sum + value); }

void addBonuses(XmlRecord horse, int starExperience) {
  const std::int64_t perStar = horse.integer("starExp");
  const double stars =
      perStar != 0 ? double(std::min<std::int64_t>(starExperience / perStar, horse.integer("star"))) : 0;
  const XmlRecord attributes = horse.child("Attrs");
  for (size_t i = 0; i < std::size(kAttributes); ++i) {
    add(HorseStore::s_horseSumAttrs[i],
        attributes.integer(kAttributes[i].base) + stars * attributes.integer(kAttributes[i].perStar));
  }
  for (XmlRecord effect : horse.section("ExtendAttr", "Effect")) {
    const int type = effect.integer("effectType");
    int& sum = HorseStore::s_horseSumEffect[type];
    if (isRate(type)) add(sum, std::trunc(effect.real("value") * 100));
    add(sum, effect.integer("value"));
  }
}

}  // namespace

XmlRecord HorseLookups::getHorseCfgByIdent(int horseId) { return horses().byIdent(horseId); }
XmlRecord HorseLookups::getHorseBloodCfgByIdent(int blood) { return bloodLines().byIdent(blood); }
int HorseLookups::getHorseBloodByIdent(int horseId) { return getHorseCfgByIdent(horseId).integer("blood"); }

int HorseLookups::getHorseIdentByBlood(int blood) {
  for (const auto& owned : HorseStore::s_horseInfo.horses) {
    if (getHorseBloodByIdent(int(owned.horseId)) == blood) return int(owned.horseId);
  }
  return horses().find("blood", blood).ident();
}

int HorseLookups::getHorseAllLevelByBlood(int blood) { return std::max(horses().where("blood", blood).count() - 1, 1); }

int HorseLookups::getHorseAllLevel() {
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
  HorseStore::s_horseSumEffect.clear();
  HorseStore::s_horseSumAttrs.fill(0);
  for (const auto& owned : HorseStore::s_horseInfo.horses)
    addBonuses(getHorseCfgByIdent(int(owned.horseId)), int(owned.horseExp));
}
