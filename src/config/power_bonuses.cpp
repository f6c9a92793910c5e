/*
 * Works out what each source adds to the fighting power, as a rate or as a flat value. The
 * functions that take no arguments read the player's present state; the others do the sums for
 * whatever medals, intimates, wife or beasts they are given. Medals, techs and beauties count only
 * from a certain city level, and that check sits with the player's state, not in the sums for
 * given data. A medal's effect type decides whether it is a rate or a value, and no single effect
 * counts as both.
 */
#include "config/power_bonuses.h"

#include "config/lookups/beauty_lookups.h"
#include "config/lookups/master_lookups.h"
#include "config/lookups/soul_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/medal_power.h"
#include "config/numbers.h"
#include "config/office_power.h"
#include "config/texts.h"
#include "protocol/beauties.h"
#include "protocol/city.h"
#include "protocol/general_soul.h"
#include "protocol/medals.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace {

// The level of the main building from which each counts.
constexpr int kResearchLevel = 9;
constexpr int kBeautyLevel = 120;

constexpr u32 kFightingTechs = 6;
constexpr double kMedalRateLimit = 0.1;

bool isRateEffect(int type) { return (type >= 11 && type <= 16) || (type >= 19 && type <= 23); }
// Type 12 is a rate and 17 a value, while 7 and 18 count as neither.
bool isValueEffect(int type) { return type != 7 && type != 18 && !isRateEffect(type); }

struct Effect {
  int type;
  float value;
};

std::vector<Protocol::MedalInfo> wornMedals() {
  std::vector<Protocol::MedalInfo> worn;
  // An empty list makes both medal sums 0, so they need no level check of their own.
  if (player::cityLevel() < medal_power::kFromCityLevel) return worn;
  for (int id : GlobelValue::newMedalPos) {
    if (const auto* medal = id != 0 ? findOwned(GlobelValue::medalMap, i16(id)) : nullptr) worn.push_back(*medal);
  }
  return worn;
}

Effect plainEffect(XmlRecord medal) {
  const XmlRecord effect = medal.section("Effects", "Effect").first();
  return {effect.integer("effectType"), effect.real("value")};
}

// Splits a list such as "1.5|2|3". A piece that is no number becomes 0.
std::vector<float> numbersOf(XmlRecord medal, std::string_view attribute) {
  std::vector<float> numbers;
  for (const auto& piece : TextTools::mySplitStr(medal.chars(attribute), "|"))
    numbers.push_back(std::strtof(piece.c_str(), nullptr));
  return numbers;
}

// The value of the medal's level, and an extra for every ten levels where that is of the same type.
Effect seniorValue(XmlRecord medal, size_t level) {
  const std::vector<float> byLevel = numbersOf(medal, "effectValue2");
  // Level 1 takes the first number and a level beyond the list the last: of three numbers, level 5
  // takes the third. The level must be at least 1, or the index would wrap; valueOf sees to that.
  Effect effect{medal.integer("attrType2"), byLevel.empty() ? 0 : byLevel[std::min(level, byLevel.size()) - 1]};
  if (medal.integer("actType") != effect.type) return effect;
  const std::vector<float> extras = numbersOf(medal, "actAttr");
  // The extras add up, so level 25 brings the first two.
  for (size_t i = 0; i < std::min(level / 10, extras.size()); ++i) effect.value += extras[i];
  return effect;
}

int pieceOf(XmlRecord beauty, std::string_view attribute, size_t index) {
  const auto pieces = TextTools::mySplit(beauty.chars(attribute), '|');
  // The index counts from 0, and one beyond the list adds nothing.
  return index < pieces.size() ? config::toInt(pieces[index]) : 0;
}

XmlRecord beautyOf(u32 id) { return BeautyLookups::getGirlProperty(std::to_string(id)); }

}  // namespace

double office_power::rateOf(i64 prestige) {
  // wholePart limits the prestige to what an int holds, so three thousand million is looked up as
  // 2147483647. Half of the rate in the table counts.
  return MasterLookups::getPrestigeInfo(config::wholePart(double(prestige))).real("atkDamageRate") * 0.5f;
}

double PowerBonuses::resetForceOfficialRate() { return office_power::rateOf(player::prestige()); }

double PowerBonuses::resetForceTechRate() {
  if (player::cityLevel() < kResearchLevel) return 0;
  double sum = 0;
  for (u32 id = 1; id <= kFightingTechs; ++id) {
    // Techs that the player does not have add nothing. One with an increase of 0.01 at level 5
    // adds 0.05.
    if (const auto* tech = findOwned(GlobelValue::techMap, id))
      sum += StoreLookups::getGameTech(tech->techId).child("Effect").real("increase") * float(tech->level);
  }
  return sum;
}

double medal_power::rateOf(const std::vector<Protocol::MedalInfo>& worn) {
  double sum = 0;
  for (const Protocol::MedalInfo& medal : worn) {
    const XmlRecord record = StoreLookups::getMedalInfo(medal.medalId);
    // A medal with levels takes its rate from attrType here and its value from attrType2 in
    // valueOf, so it can count in both sums. One of level 0 has a single effect for both to judge.
    const Effect effect =
        medal.level > 0 ? Effect{record.integer("attrType"), record.real("effectValue")} : plainEffect(record);
    // Rates from the limit up are left out, not cut down to it. A float 0.1 lies slightly above
    // the double 0.1, so it is left out too.
    if (isRateEffect(effect.type) && effect.value < kMedalRateLimit) sum += effect.value;
  }
  return sum;
}

int medal_power::valueOf(const std::vector<Protocol::MedalInfo>& worn) {
  int total = 0;
  for (const Protocol::MedalInfo& medal : worn) {
    const XmlRecord record = StoreLookups::getMedalInfo(medal.medalId);
    const Effect effect = medal.level > 0 ? seniorValue(record, medal.level) : plainEffect(record);
    // Cut after every medal, so fractions do not add up: 1.5 and 1.5 give 1, then 2. wholePart
    // also keeps the total within an int.
    if (isValueEffect(effect.type)) total = config::wholePart(float(total) + effect.value);
  }
  return total;
}

double PowerBonuses::resetForceMedalRate() { return medal_power::rateOf(wornMedals()); }
int PowerBonuses::resetForceMadalVal() { return medal_power::valueOf(wornMedals()); }

int PowerBonuses::ofIntimates(const std::vector<Protocol::BosomFriendInfo>& intimates) {
  // A double, so that adding many large pieces cannot overflow before wholePart limits the sum.
  double sum = 0;
  for (const auto& intimate : intimates) {
    const XmlRecord beauty = beautyOf(intimate.npcId);
    sum += pieceOf(beauty, "effectValue", intimate.favour);
    // A negative level would become a huge index and add nothing; as 0 it takes the first piece.
    sum += pieceOf(beauty, "effectValue2", std::max(i32(intimate.happyLv), 0));
  }
  return config::wholePart(sum);
}

double PowerBonuses::ofWife(u32 id, u32 level) {
  // At level 10 this gives 0.07 for a beauty whose iconType is not 0, otherwise 0.05.
  return float(i32(level)) * (beautyOf(id).integer("iconType") != 0 ? 0.007f : 0.005f);
}

int PowerBonuses::resetForceBosomFriendVal() {
  return player::cityLevel() < kBeautyLevel ? 0 : ofIntimates(GlobelValue::bosomFriendInfo.friends);
}

double PowerBonuses::resetForceBosomFriendRate() {
  const u32 wifeId = GlobelValue::bosomFriendSysInfo.wifeId;
  const auto wife = GlobelValue::s_idBosomFriendPersonalInfo.find(i32(wifeId));
  // Without a wife, or before her personal info is in the map, there is no bonus.
  if (player::cityLevel() < kBeautyLevel || wifeId == 0 || wife == GlobelValue::s_idBosomFriendPersonalInfo.end())
    return 0;
  return ofWife(wifeId, wife->second.level);
}

int PowerBonuses::ofSoulBeasts(const Protocol::Packet_S2C_GeneralSoulInfo& beasts) {
  constexpr int kOfALevel = 10;
  int levels = 0, beast = 0;
  // The order matters: the beasts are looked up by idents 1 to 4 as they stand here. Levels of 3,
  // 2, 0 and 1 make 6 in all and give 60.
  for (i32 experience : {beasts.dragonExp, beasts.tigerExp, beasts.suzakuExp, beasts.basalticExp}) {
    const XmlRecords steps = SoulLookups::getNewGeneralSoulItems().byIdent(++beast).children("Level");
    levels += steps.upTo("exp", experience).last().ident();
  }
  return kOfALevel * levels;
}
