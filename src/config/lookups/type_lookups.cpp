/*
 * Looks up records of the types by category and then by ident, name or a range of values. Most
 * methods only read, but the two training lookups go through freeIf, which writes to the record it
 * returns. That change is seen by everyone who reads the same record until the player changes.
 * Reward scaling and free training also depend on the current player's state, so their results can
 * differ between calls.
 */
#include "config/lookups/type_lookups.h"

#include "config/xml_config.h"
#include "state/for_player.h"
#include "state/player.h"

using config::types;
using config::uncheckedTypes;

namespace {

// From then on all that he reads names no price, until another player enters.
XmlRecord freeIf(bool free, XmlRecord training) {
  // The old price is copied before it is overwritten, because the restoring callback needs it
  // later. The test against "0" keeps repeated calls from registering another callback that would
  // put back "0" instead of the real price.
  if (const std::string cost = training.text("cost"); free && cost != "0") {
    // Both captures are by value, since the callback runs long after this function has returned.
    atPlayerChange([training, cost] { training.set("cost", cost); });
    training.set("cost", "0");
  }
  return training;
}

}  // namespace

XmlRecord TypeLookups::getPositionTypeXml(int position) { return types("Position").byIdent(position); }
XmlRecord TypeLookups::getCountryTypeXml(int country) { return types("Country").byIdent(country); }
XmlRecord TypeLookups::getOccupationInfo(int occupation) { return types("Occupation").byIdent(occupation); }
XmlRecord TypeLookups::getQualityTypeInfo(int quality) { return types("ItemQuality").byIdent(quality); }
XmlRecord TypeLookups::getRewardInfo(int kind) { return types("Cost").byIdent(kind); }
XmlRecord TypeLookups::getSoldierType(int kind) { return types("Soldier").byIdent(kind); }
XmlRecord TypeLookups::getWorldHealthType(int status) { return types("WorldFightStatusType").byIdent(status); }
XmlRecord TypeLookups::getTaskType(int kind) { return types("Task").byIdent(kind); }
XmlRecord TypeLookups::getWorldFightPlotType(int kind) { return types("PlotType").byIdent(kind); }
XmlRecord TypeLookups::getWorldFightType(int kind) { return types("WorldFightType").byIdent(kind); }
XmlRecord TypeLookups::getBattleFlagType(int id) { return types("BattleFlagEffect").byIdent(id); }
XmlRecord TypeLookups::getEffectType(int effect) { return types("Effect").byIdent(effect); }
XmlRecord TypeLookups::getRebuildEqInfo(int id) { return types("Recast").byIdent(id); }
XmlRecord TypeLookups::getBuffInfo(int buff) { return types("Buff").byIdent(buff); }
XmlRecord TypeLookups::getGameFormation2(int formation) { return types("Formation").byIdent(formation); }
XmlRecord TypeLookups::getTeamType(int kind) { return types("Team").byIdent(kind); }

// Gives the whole category, where getBuffInfo picks one record of it.
XmlRecords TypeLookups::getCallBuffInfo() { return types("Buff"); }
XmlRecords TypeLookups::getDropRates() { return uncheckedTypes("Rate"); }
XmlRecord TypeLookups::getResourceInfo(int yield) { return uncheckedTypes("Yield").byIdent(yield); }
XmlRecord TypeLookups::GetCDGoldInfo(int id) { return uncheckedTypes("CDGold").byIdent(id); }
int TypeLookups::GetMaxLimitBase(int limit) { return uncheckedTypes("MaxLimit").byIdent(limit).integerOr("value", -1); }

int TypeLookups::getPositionHarvestCount(int position) {
  return uncheckedTypes("Position").byIdent(position).integerOr("harvestCount", -1);
}

// Goes from the name back to the ident, the reverse of the other position lookups.
int TypeLookups::getCropsMemberPositionId(std::string_view name) {
  return types("Position").find("name", name).integerOr("ident", -1);
}

std::string TypeLookups::getCountryIcon(int country) { return uncheckedTypes("Country").byIdent(country).text("icon"); }
std::string TypeLookups::getCountryType(int country) { return uncheckedTypes("Country").byIdent(country).text("name"); }

std::string TypeLookups::getCountryShortName(int country) {
  return uncheckedTypes("Country").byIdent(country).text("shortName");
}

std::string TypeLookups::getWorldFeature(int feature) {
  return uncheckedTypes("Feature").byIdent(feature).text("name");
}

XmlRecord TypeLookups::getAttackCount(int count) {
  return uncheckedTypes("AttackCount").band("minAttackCount", "maxAttackCount", count);
}

// Takes the first band whose "min" is not above the value, so the bands must be listed from the
// highest "min" down. With minimums 0.8, 0.5 and 0, a value of 0.6 fails the first and gets the
// second. No upper bound is tested.
XmlRecord TypeLookups::getRecoveryQuotiety(float value) {
  return types("RecoveryQuotiety").findIf([&](XmlRecord band) { return band.real("min") <= value; });
}

// A band includes its "min" but not its "max", so where one ends at 1.0 and the next starts there,
// 1.0 belongs to the next alone. The category record is fetched itself because the fallback
// "NOType" is a sibling of the "Type" records.
XmlRecord TypeLookups::getAttackQuotiety(float value) {
  const auto holds = [&](XmlRecord band) { return band.real("min") <= value && value < band.real("max"); };
  const XmlRecord category = config::table(XML_NAME::Types).child("AttackQuotiety");
  const XmlRecord band = category.children("Type").findIf(holds);
  return band ? band : category.child("NOType");
}

// Only intensity 5 can become free, from VIP level 11 on. Other intensities keep the price in
// their record.
XmlRecord TypeLookups::getTrainTypeInfo(int intensity) {
  return freeIf(intensity == 5 && player::vip() > 10, types("TrainingIntensity").byIdent(intensity));
}

// Kind 5 is free from VIP level 7 and kind 6 from level 10, so at level 8 only kind 5 costs
// nothing. The level is read once for both tests.
XmlRecord TypeLookups::getTrainTimeTypeInfo(int kind) {
  const int vip = player::vip();
  return freeIf((kind == 5 && vip > 6) || (kind == 6 && vip > 9), types("TrainingTime").byIdent(kind));
}

// A kind scales when at least one of its three icon attributes has text. Looking at the first
// character is enough, as an empty string starts with its terminator. Giving a kind an icon in the
// table therefore also changes its amounts.
bool TypeLookups::getRewardCanXLvl(int kind) {
  const XmlRecord cost = getRewardInfo(kind);
  return *cost.chars("icon") || *cost.chars("icon1") || *cost.chars("icon96");
}

// Both arguments arrive as text. A count of "100" at city level 5 gives 500 for a kind that scales
// and 100 for one that doesn't. The factor is 64 bits wide, so the product is too until it is
// turned into an int.
int TypeLookups::getRewardCanXLvlExt(std::string_view kind, std::string_view count) {
  const std::int64_t factor = getRewardCanXLvl(config::toInt(kind)) ? player::cityLevel() : 1;
  return int(config::toInt(count) * factor);
}

// The fallback 1.0 leaves a cost unchanged when it is multiplied by it.
double TypeLookups::getBattleFlagUpgradeValue(int kind) {
  return types("BattleFlag").byIdent(kind).numberOr("value", 1.0);
}

float TypeLookups::getIntensifyCostCoefficient(int itemKind) {
  return types("Item").byIdent(itemKind).real("costCoefficient");
}
