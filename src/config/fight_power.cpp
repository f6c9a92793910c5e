/*
 * Reckons the fighting power of generals and tells callers by how much an event changes it.
 * GlobelValue::rankPowerAtriInfo holds the shared state: one entry per listed general, the bonuses
 * that apply to all of them, and the last total. An event method first updates the bonus or
 * general concerned, then reckons the entries anew and returns a difference. Some differences
 * compare a general with his own former power, others the whole list with the stored total. Here
 * that total is replaced in refreshPower, so until then the second kind keeps measuring from the
 * old figure.
 */
#include "config/fight_power.h"

#include <numeric>

#include "config/lookups/general_lookups.h"
#include "config/lookups/horse_lookups.h"
#include "config/numbers.h"
#include "config/power_bonuses.h"
#include "protocol/character.h"
#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/item.h"
#include "protocol/ranking.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"

using namespace Protocol;
using config::wholePart;

namespace {

int listTotal() {
  // Summed as double, because adding many powers as int could overflow.
  double sum = 0;
  for (const GeneralPower& entry : GlobelValue::rankPowerAtriInfo.generals) sum += entry.power;
  return wholePart(sum);
}

// The subtraction is done as double too, since two ints far apart can differ by more than an int
// holds.
int difference(int after, int before) { return wholePart(static_cast<double>(after) - before); }
int changeOfTotal() { return difference(listTotal(), GlobelValue::rankPowerAtriInfo.power); }

int changeOfAll() {
  FightPower::resetFormationPower();
  return changeOfTotal();
}

// Points into the list, so the pointer must not be used after an entry is added or erased.
GeneralPower* entryOf(int generalId) {
  return findBy(GlobelValue::rankPowerAtriInfo.generals, &GeneralPower::generalId, generalId);
}

// Who is just being loaded anew keeps his power.
void reckon(GeneralPower& entry) {
  if (const SGeneralInfo* general = roster::findGeneral(entry.generalId))
    entry.power = FightPower::getGeneralForce(*general);
}

// Measures against the general's own former power, not the stored total. One who is not in the
// list counts for nothing and gives 0.
int changeOfGeneral(int generalId) {
  GeneralPower* entry = entryOf(generalId);
  if (!entry) return 0;
  const int before = entry->power;
  reckon(*entry);
  return difference(entry->power, before);
}

int appendEntry(int generalId) {
  // A general who is not found still gets an entry, with power 0.
  const int power = FightPower::getGeneralForceById(generalId);
  GlobelValue::rankPowerAtriInfo.generals.push_back({static_cast<u32>(generalId), power});
  return power;
}

int horseEffectOr(int type, int none) {
  // Uses find, since operator[] on a standard map would add an entry for each missing type.
  const auto found = GlobelValue::s_horseSumEffect.find(type);
  return found != GlobelValue::s_horseSumEffect.end() ? found->second : none;
}

// Adds one effect to its places in the bonus list; types not named here add nothing. Effect 28
// with value 5 adds 5 to the place after kEffect27 and 5 to kThreeAttrs, the sum that
// getGeneralForce reads.
void addLinkEffect(std::vector<int>& bonus, int effect, int value) {
  const auto addTo = [&](int which) { bonus[which] = wholePart(static_cast<double>(bonus[which]) + value); };
  if (effect >= 27 && effect <= 29) {
    addTo(FightPower::kEffect27 + effect - 27);
    addTo(FightPower::kThreeAttrs);
  }
  if (effect == 43 || effect == 44) addTo(FightPower::kEffects43And44);
  if (effect == 7) addTo(FightPower::kEffect7);
  if (effect >= 8 && effect <= 10) addTo(FightPower::kEffects8To10);
}

double multiplierOf(const SGeneralInfo& general) {
  const auto& rates = GlobelValue::rankPowerAtriInfo;
  const XmlRecord stage = GeneralLookups::getGeneralAppointData(static_cast<int>(GlobelValue::charInfo.appointStage));
  return rates.bosomFriendRate + player::cityLevel() / 200.f + general.transferTimes * 0.2f + rates.prestigeRate +
         stage.number("effectAttack") / 100 * 0.5;
}

}  // namespace

// Null when nothing is stored for the general or he lacks that link. The result points into the
// stored data, so it must not be kept across a change of it.
const SwornCondition* FightPower::getSwornConditionByIdAndIdent(int generalId, int link) {
  const auto known = GlobelValue::s_sAllGeneralLinkData.find(generalId);
  if (known == GlobelValue::s_sAllGeneralLinkData.end()) return nullptr;
  return findBy(known->second.links, &SwornCondition::linkId, link);
}

// A general without stored data is treated as having met no condition, which gives zeros
// throughout.
std::vector<int> FightPower::getGeneralLinkAddPower(int generalId) {
  const auto known = GlobelValue::s_sAllGeneralLinkData.find(generalId);
  return getGeneralLinkAddPower(generalId, known == GlobelValue::s_sAllGeneralLinkData.end()
                                               ? std::vector<SwornCondition>()
                                               : known->second.links);
}

std::vector<int> FightPower::getGeneralLinkAddPower(int generalId, const std::vector<SwornCondition>& links) {
  std::vector<int> bonus(kLinkBonuses);
  const XmlRecord group = GeneralLookups::getGeneralLinkCfg(generalId);
  if (!group) return bonus;
  for (XmlRecord link : GeneralLookups::getGeneralLinkDataByGeneralID(group.ident())) {
    const SwornCondition* met = findBy(links, &SwornCondition::linkId, link.ident());
    const XmlRecords effects = link.children("Effect");
    // Each condition met unlocks one more effect, and the limit keeps the index inside the list
    // when the count is higher. The type of the first effect holds for the whole link: two
    // conditions met, with values 5, 8, 12 and type 7, add 13 to kEffect7.
    const int steps = met ? std::min(static_cast<int>(met->metCount), effects.count()) : 0;
    for (int i = 0; i < steps; ++i)
      addLinkEffect(bonus, effects.first().integer("effectType"), effects[i].integer("value"));
  }
  return bonus;
}

// Which parts are single precision decides the last digit: keep them so.
int FightPower::getGeneralForce(const SGeneralInfo& general) {
  const auto& extra = GlobelValue::rankPowerAtriInfo;
  const std::vector<int> link = getGeneralLinkAddPower(static_cast<int>(general.generalId));
  const auto battleAttrs = [&](int from, int to) {
    // Starting from an i64 makes the whole sum 64 bits wide. The end place is excluded: 0 to 6
    // reads places 0 to 5.
    return std::accumulate(general.battleAttrs.begin() + from, general.battleAttrs.begin() + to, i64{0});
  };
  const auto& tavern = general.tavernAttrPoints;
  const u32 threeAttrs = tavern[1] + tavern[2] + tavern[3] + general.leader + general.strength + general.intellect;

  // kThreeAttrs already contains the link effects 27 to 29, so adding their single places as well
  // would count them twice.
  const float own = static_cast<float>(threeAttrs) + extra.horseEffect27 + extra.horseEffect28 + extra.horseEffect29 +
                    link[kThreeAttrs];
  const i64 fighting = battleAttrs(0, 6) + extra.horseAttrSum + i64{3} * link[kEffects43And44] + extra.soulValue +
                       extra.bosomFriendValue + extra.medalValue;
  const i64 rebuilt = battleAttrs(6, 9) + extra.horseEffects8To10 + link[kEffects8To10];
  const double base = double{own} + static_cast<float>(fighting) / 150 + static_cast<float>(rebuilt) * 0.25f +
                      static_cast<float>(general.soldierMax) / 250 + 35 * (extra.techRate + extra.medalRate);
  // Whole division on purpose of the steps: levels 20 to 29 give 2, and level 30 gives 3.
  const u32 skillTens = general.skillLevel / 10;
  return wholePart(base * (1 + multiplierOf(general)) + 20.0 * general.skillLevel + 80.0 * skillTens);
}

int FightPower::getGeneralForceById(int generalId) {
  const SGeneralInfo* general = roster::findGeneral(generalId);
  return general ? getGeneralForce(*general) : 0;
}

// Updates the entries and returns their sum, but leaves the stored total alone so that callers can
// still compare with it.
int FightPower::resetFormationPower() {
  for (GeneralPower& entry : GlobelValue::rankPowerAtriInfo.generals) reckon(entry);
  return listTotal();
}

void FightPower::refreshPower() {
  const int total = resetFormationPower();
  // A sum of 0, as from an empty list, neither replaces the last total nor is announced.
  if (total == 0) return;
  // Stored before the event is posted, so a listener that reads the total finds the new one.
  const int before = std::exchange(GlobelValue::rankPowerAtriInfo.power, total);
  if (before != total) events::post(events::kPowerChanged, events::PowerChange{before, total});
}

// Rebuilds the list in the order of the default formation. Members already listed keep their power
// without a new reckoning, newcomers are reckoned and left out at 0, and generals no longer in the
// formation drop out. Without a default formation the list stays as it is.
int FightPower::changeFormationAboutForce() {
  const Formation_Info* formation = roster::defaultFormation();
  if (!formation) return 0;
  auto& stored = GlobelValue::rankPowerAtriInfo;
  // Built apart from the stored list, which is still being searched while this one grows.
  std::vector<GeneralPower> list;
  for (const FormationMember& member : formation->members) {
    if (const GeneralPower* known = findBy(stored.generals, &GeneralPower::generalId, member.generalId)) {
      list.push_back(*known);
    } else if (const int power = getGeneralForceById(member.generalId)) {
      list.push_back({member.generalId, power});
    }
  }
  stored.generals = std::move(list);
  return changeOfTotal();
}

int FightPower::equipAboutFightForce(int generalId) { return changeOfGeneral(generalId); }
int FightPower::soliderAboutFightForce(int generalId) { return changeOfGeneral(generalId); }
// General 0 stands for nobody, so there is nothing to reckon.
int FightPower::resetGeneralEquipExtAttr(int generalId) { return generalId != 0 ? changeOfGeneral(generalId) : 0; }

int FightPower::resetGeneralEquipAttr(unsigned dbId, int attribute, int amount) {
  // Attributes count from 1 and are stored in another order: attribute 3 goes to place 4,
  // attribute 4 to place 2.
  constexpr std::array kPlaceOfAttribute{0, 1, 4, 2, 5, 3};
  const ItemData* item = bag::findItem(dbId);
  SGeneralInfo* wearer = item && item->generalId != 0 ? roster::findGeneral(item->generalId) : nullptr;
  if (!wearer) return 0;
  // Another attribute number changes no value, but the wearer is still reckoned anew below.
  if (attribute >= 1 && attribute <= std::ssize(kPlaceOfAttribute))
    wearer->battleAttrs[kPlaceOfAttribute[attribute - 1]] += static_cast<u16>(amount);
  return changeOfGeneral(item->generalId);
}

int FightPower::resetGeneralEpiphqnyPower(int oldGeneralId, int newGeneralId) {
  const GeneralPower* old = entryOf(oldGeneralId);
  if (!old) return 0;
  // Copied first, because the erase below invalidates the pointer to the old entry.
  const int before = old->power;
  auto& list = GlobelValue::rankPowerAtriInfo.generals;
  list.erase(list.begin() + (old - list.data()));
  return difference(appendEntry(newGeneralId), before);
}

int FightPower::formationAboutFightForce(int generalId, int change) {
  if (change == kGeneralAdded) {
    appendEntry(generalId);
    // An addition is measured against the stored total, while the removal below compares the list
    // before and after. Removing someone who is not listed therefore gives 0.
    return changeOfTotal();
  }
  if (change != kGeneralRemoved) return 0;
  const int before = listTotal();
  std::erase_if(GlobelValue::rankPowerAtriInfo.generals,
                [&](const GeneralPower& entry) { return entry.generalId == static_cast<u32>(generalId); });
  return difference(listTotal(), before);
}

int FightPower::horseAboutForce() {
  HorseLookups::setHorseEffectValue();
  auto& stored = GlobelValue::rankPowerAtriInfo;
  const auto& attributes = GlobelValue::s_horseSumAttrs;
  stored.horseAttrSum = wholePart(std::accumulate(attributes.begin(), attributes.end(), 0.0));
  stored.horseEffects8To10 = wholePart(0.0 + horseEffectOr(8, 0) + horseEffectOr(9, 0) + horseEffectOr(10, 0));
  // A missing effect 27, 28 or 29 keeps its former value, whereas a missing 8, 9 or 10 counts as 0
  // above.
  stored.horseEffect27 = horseEffectOr(27, stored.horseEffect27);
  stored.horseEffect28 = horseEffectOr(28, stored.horseEffect28);
  stored.horseEffect29 = horseEffectOr(29, stored.horseEffect29);
  return changeOfAll();
}

int FightPower::resetGeneralSoulValue(int soulValue) {
  // The new value is stored either way, but the list is reckoned again when it differs from the
  // old one.
  return std::exchange(GlobelValue::rankPowerAtriInfo.soulValue, soulValue) != soulValue ? changeOfAll() : 0;
}

int FightPower::bosomFriendAboutForce() {
  const int value = PowerBonuses::resetForceBosomFriendVal();
  return std::exchange(GlobelValue::rankPowerAtriInfo.bosomFriendValue, value) != value ? changeOfAll() : 0;
}

int FightPower::wifeAboutForce() {
  GlobelValue::rankPowerAtriInfo.bosomFriendRate = PowerBonuses::resetForceBosomFriendRate();
  return changeOfAll();
}

int FightPower::marryAboutForce() {
  // Set before the call, whose single reckoning then covers both the value and the rate.
  GlobelValue::rankPowerAtriInfo.bosomFriendValue = PowerBonuses::resetForceBosomFriendVal();
  return wifeAboutForce();
}

int FightPower::medalAboutFightForce() {
  // Both figures enter each general's power, so they are stored before the one reckoning at the
  // end.
  GlobelValue::rankPowerAtriInfo.medalRate = PowerBonuses::resetForceMedalRate();
  GlobelValue::rankPowerAtriInfo.medalValue = PowerBonuses::resetForceMadalVal();
  return changeOfAll();
}
