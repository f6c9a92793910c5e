/*
 * Turns a reward's type and number into texts for display: icon path, name and count, in that
 * order. thing() handles the types whose number is the id of a record; for the rest, resource()
 * takes the number as an amount. The public variants build on these two and differ in when an
 * amount is shortened and in what they append. A type that thing() knows but whose record is
 * missing gives three empty texts and is not treated as a resource.
 */
#include "config/reward_lookups.h"

#include "config/equipment_lookups.h"
#include "config/store_lookups.h"
#include "config/type_lookups.h"
#include "config/xml_config.h"
#include "state/general_data.h"
#include "state/player.h"

namespace {

using Texts = RewardLookups::Texts;

// Just the types that need a name below; thing() lists others by number.
enum RewardType {
  kItem = 6,
  kGeneral = 7,
  kCountedItem = 23,
  kFamousFamily = 32,
  kSpecialGeneral = 64,
  kSingleItem = 81,
  kSkin = 91,
};
constexpr i64 kWan = 10000;

XmlRecord material(int ident) { return config::table(XML_NAME::Material).children("Material").byIdent(ident); }

Texts thingOf(XmlRecord record, const char* folder = "Image/") {
  // Three empty texts and not an empty list, so that callers can still read the count at index 2.
  return record ? Texts{folder + record.text("icon"), record.text("name"), "1"} : Texts(3);
}

Texts etchOf(int type, int id) {
  if (!EquipmentLookups::getEtchXmlInfo(type, id)) return Texts(3);
  return {"Image/Item/" + EquipmentLookups::getEtchIcon(type, id), EquipmentLookups::getEtchName(type, id), "1"};
}

// Nothing when the type names a resource.
std::optional<Texts> thing(int type, int id) {
  // clang-format off
  switch (type) {
    case kItem: case kSingleItem:       return thingOf(StoreLookups::getItemInfo(id));
    case 24: case 25: case 34: case 59: return thingOf(material(id));
    case 29: case 30: case 31:          return etchOf(type, id);
    case kFamousFamily:                 return thingOf(RewardLookups::getFamousProperty(id));
    case 42: case 82: case 83: case 84: return thingOf(StoreLookups::getMaterialInfo(id));
    case 50:                            return thingOf(EquipmentLookups::getAttStoneInfoById(id));
    case 53:                            return thingOf(RewardLookups::getSkillCardInfoById(id));
    case 61:                            return thingOf(EquipmentLookups::getExclusiveWeaponInfo(id), "Image/ExWeapon/");
    case kSpecialGeneral:               return thingOf(RewardLookups::getGeneralSuperIdent(id));
    case 80:                            return thingOf(RewardLookups::getTokenInfo(id));
    case kSkin:                         return thingOf(GeneralData::getGeneralSkinInfo(id));
    default:                            return std::nullopt;
  }
  // clang-format on
}

Texts resource(int type, i64 amount, i64 shortenedFrom) {
  const XmlRecord kind = TypeLookups::getRewardInfo(type);
  // The division cuts, so 25000 becomes "2W". With a limit of kWan, 10000 becomes "1W"; with kWan
  // + 1 it stays "10000" and 10001 is the first to be shortened.
  return {kind.text("icon1"), kind.text("name"), amount >= shortenedFrom ? std::to_string(amount / kWan) + "W" : std::to_string(amount)};
}

Texts thingOrResource(int type, i64 idOrAmount, i64 shortenedFrom, bool withKind) {
  // The cast matters for ids only, as resource() gets the full number.
  const std::optional<Texts> found = thing(type, static_cast<int>(idOrAmount));
  Texts texts = found ? *found : resource(type, idOrAmount, shortenedFrom);
  // The fourth text tells the two apart: "1" for a thing, "0" for a resource.
  if (withKind) texts.push_back(found ? "1" : "0");
  return texts;
}

}  // namespace

Texts RewardLookups::getRewardIconPathAndNameAndCount(int type, int idOrAmount, bool withKind) {
  return thingOrResource(type, idOrAmount, kWan, withKind);
}

Texts RewardLookups::getRewardIconPathAndNameAndCount1(int type, int id, int amount) {
  std::optional<Texts> found = thing(type == kCountedItem ? kItem : type, id);
  // For a resource the id is a flag: 1 multiplies the amount by the city level, so 500 at level 30
  // gives 15000. The product is taken in 64 bits so that it cannot overflow, and the limit of
  // INT64_MAX keeps it from being shortened.
  if (!found) return resource(type, i64{amount} * (id == 1 ? player::cityLevel() : 1), INT64_MAX);
  std::string& count = (*found)[2];
  const bool alwaysOne = type == kSpecialGeneral || type == kSingleItem || type == kSkin;
  // Replaces the "1" from thing(). An empty count means that the record is missing, and it stays
  // empty.
  if (amount != 0 && !alwaysOne && !count.empty()) count = std::to_string(amount);
  return *found;
}

Texts RewardLookups::getRewardIconPathAndNameAndCount2(int type, int idOrAmount) {
  // These two go before the common path: thing() does not know kGeneral and would leave it to
  // resource(), while it does know kSkin, which here is to be a resource.
  Texts texts = type == kGeneral ? thingOf(StoreLookups::getGeneralInfo(idOrAmount))
                : type == kSkin  ? resource(type, idOrAmount, kWan + 1)
                                 : thingOrResource(type, idOrAmount, kWan + 1, false);
  // Appended for every type, so the fourth text exists even where there is no effect.
  texts.push_back(type == kFamousFamily ? getFamousProperty(idOrAmount).text("effect") : "");
  return texts;
}

// Differs from the first variant in leaving exactly 10000 unshortened and in taking amounts beyond
// the range of an int.
Texts RewardLookups::getRewardIconPathAndNameAndCount3(int type, std::int64_t idOrAmount, bool withKind) {
  return thingOrResource(type, idOrAmount, kWan + 1, withKind);
}

std::string RewardLookups::getShipImagePath(int ident) {
  // An unknown ident gives the word "error" here, not an empty text as in the functions above.
  return material(ident) ? "Image/" + material(ident).text("icon") : "error";
}

std::string RewardLookups::getMaterialName(int ident) { return material(ident).text("name"); }

// Serves both thing(), for the icon and name, and the second variant, for the effect.
XmlRecord RewardLookups::getFamousProperty(int ident) {
  return config::table(XML_NAME::Famous).children("Famous").byIdent(ident);
}

XmlRecord RewardLookups::getSkillCardInfoById(int ident) {
  return config::table(XML_NAME::SkillCard).children("SkillCard").byIdent(ident);
}

XmlRecord RewardLookups::getGeneralSuperIdent(int ident) {
  return config::table(XML_NAME::GeneralSuper).children("General").byIdent(ident);
}

XmlRecord RewardLookups::getTokenInfo(int ident) { return config::table(XML_NAME::Token).children("Token").byIdent(ident); }
