/*
 * Turns a reward's type and number into the texts that a screen shows. thing() is tried first and
 * finds the record of a type whose number is an id; only when it gives nullopt does resource()
 * read the number as an amount. The public variants share this path and differ in where they start
 * to shorten amounts and in the texts they add. spliteRepeatReward uses the same split into things
 * and resources to add up written rewards. Amounts that grow with the city level use the level at
 * the time of the call.
 */
#include "config/lookups/reward_lookups.h"

#include "config/cost_types.h"
#include "config/lookups/beauty_lookups.h"
#include "config/lookups/equipment_lookups.h"
#include "config/lookups/general_lookups.h"
#include "config/lookups/ship_lookups.h"
#include "config/lookups/skill_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/lookups/world_lookups.h"
#include "config/numbers.h"
#include "config/texts.h"
#include "config/xml_config.h"
#include "state/general_data.h"
#include "state/player.h"

namespace {

using Texts = RewardLookups::Texts;
using namespace cost_type;

constexpr i64 kWan = 10000;

// An unknown record gives three empty texts, so callers can still read indexes 0 to 2.
Texts thingOf(XmlRecord record, const char* folder = "Image/") {
  return record ? Texts{folder + record.text("icon"), record.text("name"), "1"} : Texts(3);
}

// The record only proves that the etch exists; its picture and name come from their own lookups.
Texts etchOf(int type, int id) {
  if (!EquipmentLookups::getEtchXmlInfo(type, id)) return Texts(3);
  return {"Image/Item/" + EquipmentLookups::getEtchIcon(type, id), EquipmentLookups::getEtchName(type, id), "1"};
}

// Nothing when the type names a resource.
std::optional<Texts> thing(int type, int id) {
  // clang-format off
  switch (type) {
    case kItem: case kSingleItem:       return thingOf(StoreLookups::getItemInfo(id));
    case 24: case 25: case 34: case 59: return thingOf(ShipLookups::getShipMaterialInfo(id));
    case 29: case 30: case 31:          return etchOf(type, id);
    case kFamousFamily:                 return thingOf(BeautyLookups::getFamousProperty(id));
    case 42: case 82: case 83: case 84: return thingOf(StoreLookups::getMaterialInfo(id));
    case 50:                            return thingOf(EquipmentLookups::getAttStoneInfoById(id));
    case 53:                            return thingOf(SkillLookups::getSkillCardInfoById(id));
    case 61:                            return thingOf(EquipmentLookups::getExclusiveWeaponInfo(id), "Image/ExWeapon/");
    case kSpecialGeneral:               return thingOf(GeneralLookups::getGeneralSuperIdent(id));
    case 80:                            return thingOf(GeneralLookups::getTokenInfo(id));
    case kSkin:                         return thingOf(GeneralData::getGeneralSkinInfo(id));
    // nullopt means "not a thing", unlike the three empty texts of a thing whose id is unknown.
    // Only nullopt leads on to resource().
    default:                            return std::nullopt;
  }
  // clang-format on
}

// The division drops the rest, so 25999 becomes "2W". With a limit of kWan, 10000 is shown as
// "1W"; with kWan + 1 it stays "10000" and 10001 is the first to become "1W".
Texts resource(int type, i64 amount, i64 shortenedFrom) {
  const XmlRecord kind = TypeLookups::getRewardInfo(type);
  if (!kind) return Texts(3);
  return {kind.text("icon1"), kind.text("name"),
          amount >= shortenedFrom ? std::to_string(amount / kWan) + "W" : std::to_string(amount)};
}

Texts thingOrResource(int type, i64 idOrAmount, i64 shortenedFrom, bool withKind) {
  // The cast matters to ids alone; resource() below still gets the full 64-bit amount.
  const std::optional<Texts> found = thing(type, static_cast<int>(idOrAmount));
  Texts texts = found ? *found : resource(type, idOrAmount, shortenedFrom);
  if (withKind) texts.push_back(found ? "1" : "0");
  return texts;
}

// Whether the second number of a written reward is an id.
bool namesAThing(int type) {
  // Id 0 is only a probe: a listed type gives a value even when it has no such record, so the
  // result tells whether the type is listed. The three types before it are named because this
  // function must count them as things whatever thing() says.
  return type == kNewGeneral || type == kOtherThing || type == kCountedItem || thing(type, 0);
}

std::string rewardLine(XmlRecord owner) {
  std::string line;
  for (XmlRecord reward : owner.children("Reward")) {
    // Multiplied before it is made whole, so that fractions count: 0.5 at city level 20 gives 10.
    const int amount = config::wholePart(reward.real("value") * float(player::cityLevel()));
    const Texts shown = RewardLookups::getRewardIconPathAndNameAndCount(reward.integer("costType"), amount);
    line += (line.empty() ? "" : " ") + shown[2] + shown[1];
  }
  return line;
}

XmlRecords rowsOf(XML_NAME table) { return config::table(table).children(); }

// The name comes first here and the picture second, the reverse of thingOf(). A missing record
// gives an empty list, not empty texts, so check the size before indexing.
Texts nameAndImage(XmlRecord record, const char* folder = "") {
  return record ? Texts{record.text("name"), folder + record.text("icon")} : Texts();
}

}  // namespace

Texts RewardLookups::getRewardIconPathAndNameAndCount(int type, int idOrAmount, bool withKind) {
  return thingOrResource(type, idOrAmount, kWan, withKind);
}

Texts RewardLookups::getRewardIconPathAndNameAndCount1(int type, int id, int amount) {
  std::optional<Texts> found = thing(type == kCountedItem ? kItem : type, id);
  // The limit of INT64_MAX keeps the amount written in full, and the 64-bit product can't
  // overflow: 3000000 at level 1000 would not fit an int.
  if (!found) return resource(type, i64{amount} * (id == 1 ? player::cityLevel() : 1), INT64_MAX);
  std::string& count = (*found)[2];
  const bool alwaysOne = type == kSpecialGeneral || type == kSingleItem || type == kSkin;
  // The "1" from thing() stays for an amount of 0 and for the three types above. An empty count
  // marks an unknown thing and must stay empty.
  if (amount != 0 && !alwaysOne && !count.empty()) count = std::to_string(amount);
  return *found;
}

// A skin is shown here as a resource, with the name of its type and its number as the amount,
// though thing() could find the skin itself. The last text is added in every case, so the result
// has four.
Texts RewardLookups::getRewardIconPathAndNameAndCount2(int type, int idOrAmount) {
  Texts texts = type == kNewGeneral ? thingOf(StoreLookups::getGeneralInfo(idOrAmount))
                : type == kSkin     ? resource(type, idOrAmount, kWan + 1)
                                    : thingOrResource(type, idOrAmount, kWan + 1, false);
  texts.push_back(type == kFamousFamily ? BeautyLookups::getFamousProperty(idOrAmount).text("effect") : "");
  return texts;
}

Texts RewardLookups::getRewardIconPathAndNameAndCount3(int type, std::int64_t idOrAmount, bool withKind) {
  return thingOrResource(type, idOrAmount, kWan + 1, withKind);
}

// "6x101x2" and "6x101x3" become "6x101x5" when type 6 is a thing. For a resource of type 3,
// "3x100" and "3x50" become "3x100x150": the middle number is that of the first entry. At city
// level 10, "3x1x100" alone becomes "3x1x1000". The order of first appearance is kept.
Texts RewardLookups::spliteRepeatReward(const Texts& rewards) {
  Texts merged;
  std::vector<i64> totals;
  std::map<std::string, size_t> placeOf;
  for (const std::string& reward : rewards) {
    const Texts numbers = TextTools::mySplit(reward, 'x');
    if (numbers.size() < 2) continue;
    const bool hasId = namesAThing(config::toInt(numbers[0]));
    const bool threeParts = numbers.size() == 3;
    const bool byLevel = !hasId && threeParts && config::toInt(numbers[1]) != 0;
    const std::string head = numbers[0] + "x" + numbers[1] + "x";
    // Things are told apart by type and id, resources by type alone. emplace leaves an existing
    // entry as it is, so a repeat finds the place of the first; a new one gets the index that the
    // two push_backs below fill, which keeps merged and totals in step.
    const auto [place, isNew] = placeOf.emplace(hasId ? head : numbers[0], merged.size());
    if (isNew) {
      merged.push_back(head);
      totals.push_back(0);
    }
    // The level counts as at least 1, so a city level of 0 doesn't wipe out the reward.
    totals[place->second] +=
        i64{config::toInt(numbers[threeParts ? 2 : 1])} * (byLevel ? std::max(player::cityLevel(), 1) : 1);
  }
  for (size_t i = 0; i < merged.size(); ++i) merged[i] += std::to_string(totals[i]);
  return merged;
}

Texts RewardLookups::getScourgeRewardInfoById(int event) {
  const XmlRecord record = WorldLookups::getScourgeEventInfoById(event);
  return record ? Texts{rewardLine(record), rewardLine(record.child("GoldReward"))} : Texts();
}

std::string RewardLookups::getRewardInfoName(int kind) {
  return config::uncheckedTypes("Cost").byIdent(kind).text("name");
}

Texts RewardLookups::getRewardNameAndImg(int kind) {
  return nameAndImage(config::table(XML_NAME::Types).child("Cost").children().byIdent(kind));
}
Texts RewardLookups::getItemsNameAndImg(int itemId) { return nameAndImage(rowsOf(XML_NAME::Items).byIdent(itemId)); }
Texts RewardLookups::getFamousNameAndImg(int family) { return nameAndImage(rowsOf(XML_NAME::Famous).byIdent(family)); }
// Etches are grouped by type, so the ident is searched within the group of that type only.
Texts RewardLookups::getSealNameAndImg(int etchType, int ident) {
  return nameAndImage(rowsOf(XML_NAME::Etcheds).find("type", etchType).children().byIdent(ident), "Image/Item/");
}
Texts RewardLookups::getMaterialNameAndImg(int material) {
  return nameAndImage(rowsOf(XML_NAME::Material).byIdent(material));
}
Texts RewardLookups::getMaterialNameAndImg(int material, int type) {
  return nameAndImage(rowsOf(XML_NAME::Material).find("ident", material, "type", type));
}
