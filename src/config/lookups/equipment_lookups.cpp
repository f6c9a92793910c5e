/*
 * Looks up what improves equipment and works out costs and bonuses from it. Plain lookups filter a
 * table and return its records, while some sums and costs also depend on the player's bag and worn
 * items. The etch lookups share one filter by type, and the effects of exclusive weapons share one
 * walk over levels and stars. Drawings work differently: the first request after their table is
 * loaded writes extra attributes into its records, and later requests read them there.
 */
#include "config/lookups/equipment_lookups.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/numbers.h"
#include "config/texts.h"
#include "protocol/bag.h"
#include "protocol/item.h"
#include "state/bag.h"
#include "state/player.h"

using config::table;

// ---- Intensifying, stones and enchantments

namespace {

XmlRecords stones() { return table(XML_NAME::AttStone).children("AttStone"); }
XmlRecords enchantments() { return table(XML_NAME::Enchant).children("Enchant"); }

}  // namespace

float EquipmentLookups::getIntensifyIncreace(int quality, int itemKind) {
  // The two highest qualities have their rows further down, in whole numbers.
  constexpr int kFirstWholeQuality = 7;
  const XmlRecords rows = table(XML_NAME::Intensify).children("Type");
  if (quality < kFirstWholeQuality) return rows.find("qualityType", quality, "itemType", itemKind).real("increase");
  // Quality 7 is searched from row 42 and any higher one from row 49, counting from 0. The order
  // of the table therefore matters: a matching row before that start is passed over.
  for (int i = quality == kFirstWholeQuality ? 42 : 49; i < rows.count(); ++i) {
    if (rows[i].integer("qualityType") == quality && rows[i].integer("itemType") == itemKind)
      return float(rows[i].integer("increase"));
  }
  return 0;
}

double EquipmentLookups::getGeneralEquipAddition(int effectType) {
  constexpr int kSpecialSlots = 3;
  double sum = 0;
  // The utensils must have at least three entries, of which the last three count. Each is a bag
  // id, and 0 is an empty slot. An empty slot, or an id that the bag doesn't hold, leaves the item
  // none and adds nothing.
  for (u32 dbId : std::span(player::utensils()).last(kSpecialSlots)) {
    const ItemData* worn = dbId != 0 ? bag::findItem(dbId) : nullptr;
    const XmlRecord item = worn ? StoreLookups::getItemInfo(worn->itemId) : nullptr;
    if (item.integer("effectType") == effectType) sum += item.integer("effectValue");
  }
  return sum;
}

XmlRecord EquipmentLookups::getAttStoneInfoById(int ident) { return stones().byIdent(ident); }
XmlRecords EquipmentLookups::getAttStoneInfoByType(int effectType) { return stones().where("effectType", effectType); }
XmlRecord EquipmentLookups::getAttStoneInfoByTypeAndNum(int effectType, int value) {
  return getAttStoneInfoByType(effectType).halfOpenBand("minLimit", "maxLimit", value);
}

// Gives the Effect1 entry itself, not the enchantment around it; the first match in table order
// wins.
XmlRecord EquipmentLookups::getEnchantByEffectType(int effectType) {
  for (XmlRecord enchantment : enchantments()) {
    if (const XmlRecord effect = enchantment.children("Effect1").find("effectType", effectType)) return effect;
  }
  return nullptr;
}

std::string EquipmentLookups::getEnchantNameByEffectType(int effectType) {
  return getEnchantByEffectType(effectType).text("name");
}
XmlRecords EquipmentLookups::getEnchantByEquipmentType(int equipmentType) {
  return enchantments().find("equipmentType", equipmentType).children("Effect1");
}

// ---- Etches

namespace {

constexpr int kEtchKinds = 3;
constexpr int kFirstEtch = 29;
constexpr int kFirstHighEtch = 53;

bool isKindFrom(int first, int type) { return type >= first && type < first + kEtchKinds; }
// Pools the levels of every Etched record of that type, so an ident or a level is searched across
// all of them.
XmlRecords etchLevels(int type) {
  return table(XML_NAME::Etcheds).children("Etched").where("type", type).children("Level");
}
XmlRecord etch(int type, int ident) { return ident != 0 ? etchLevels(type).byIdent(ident) : nullptr; }

}  // namespace

XmlRecord EquipmentLookups::getEtchXmlInfo(int type, int ident) { return etchLevels(type).byIdent(ident); }

// Type 54 is listed as 54 - 53 + 29 = 30 and read at quality 2, while type 30 itself is read at
// quality 1. The quality has to come from the type that was asked for, since listedAs no longer
// tells the two apart. Types outside both ranges keep their number, with quality 1 below 29 and
// quality 2 above 31.
XmlRecord EquipmentLookups::getEtchXmlInfoByTypeAndLvl(int type, int level) {
  const int listedAs = isKindFrom(kFirstHighEtch, type) ? type - kFirstHighEtch + kFirstEtch : type;
  return etchLevels(listedAs).find("level", level, "quality", type < kFirstEtch + kEtchKinds ? 1 : 2);
}

std::string EquipmentLookups::getEtchquality(int type, int ident) { return etch(type, ident).text("quality"); }
std::string EquipmentLookups::getEtchIcon(int type, int ident) { return etch(type, ident).text("icon"); }
int EquipmentLookups::getEtchValue(int type, int ident) { return etch(type, ident).integer("value"); }

// The name is the level followed by a word for the kind. Type 30 takes etched.text10 when its
// record has quality 2 and etched.text7 otherwise; type 54 takes etched.text10 whatever the record
// says. Other types get the level alone.
std::string EquipmentLookups::getEtchName(int type, int ident) {
  constexpr const char* kPlain[kEtchKinds] = {"etched.text6", "etched.text7", "etched.text8"};
  constexpr const char* kHigh[kEtchKinds] = {"etched.text9", "etched.text10", "etched.text11"};
  const XmlRecord record = etch(type, ident);
  if (!record) return "";
  std::string kind;
  if (isKindFrom(kFirstEtch, type))
    kind = gameText((record.text("quality") == "2" ? kHigh : kPlain)[type - kFirstEtch]);
  if (isKindFrom(kFirstHighEtch, type)) kind = gameText(kHigh[type - kFirstHighEtch]);
  return record.text("level") + kind;
}

std::vector<std::string> EquipmentLookups::getEtchedsPath(int type, int ident) {
  std::vector<std::string> texts;
  for (XmlRecord level : etchLevels(type).where("ident", ident))
    texts.insert(texts.end(), {level.text("name"), level.text("icon")});
  return texts;
}

// ---- Battle flags

XmlRecords EquipmentLookups::getBattleFlagComposeInfos() {
  return table(XML_NAME::BattleFlagCompose).children("BattleFlag");
}

// Any level without a row, not only one past the end, falls back to the last row.
XmlRecord EquipmentLookups::getBattleFlagUpgrade(int level) {
  const XmlRecords levels = table(XML_NAME::BattleFlagUpgrade).children("Level");
  const XmlRecord found = levels.find("upgradeLevel", level);
  return found ? found : levels.last();
}

// Multiplies the cloth of the next level by a factor for the flag's kind, so 20 cloth at a factor
// of 1.5 make 30. Gives 0 unless the flag, its detail and its item record are all found. A flag at
// the top level still has a cost, that of the last row.
int EquipmentLookups::getBattleFlagUpgradeCost(unsigned dbId) {
  const bag::Detail* detail = bag::findDetail(dbId);
  const ItemData* flag = bag::findItem(dbId);
  const XmlRecord item = flag ? StoreLookups::getItemInfo(flag->itemId) : nullptr;
  if (!detail || !item) return 0;
  // The cast reads the level as a signed 16-bit number, so 65535 counts as -1 and asks for level
  // 0.
  const int cloth = getBattleFlagUpgrade(i16(detail->level) + 1).integer("costCloth");
  return config::wholePart(cloth * TypeLookups::getBattleFlagUpgradeValue(item.integer("battleFlag")));
}

// ---- Exclusive weapons

namespace {

constexpr int kTopStar = 9;

XmlRecords weapons() { return table(XML_NAME::ExclusiveWeapon).children("Weapon"); }
XmlRecords weaponRanks() { return table(XML_NAME::ExclusiveWeaponStruct).children("Rank"); }

// The effects of all lower levels, and those of this level up to the star.
XmlRecords effectsReached(XmlRecord ladder, int level, int star) {
  std::vector<XmlRecord> stars;
  for (XmlRecord rung : ladder.children()) {
    // Stopping here needs the rungs in ascending order of ident, and the inner loop needs the same
    // of the stars.
    if (rung.ident() > level) break;
    for (XmlRecord step : rung.children()) {
      // For level 3 and star 2, levels 1 and 2 count up to star 9 and level 3 up to star 2.
      if (step.ident() > (rung.ident() == level ? star : kTopStar)) break;
      stars.push_back(step);
    }
  }
  return XmlRecords(std::move(stars)).children();
}

void assign(XmlRecord drawing, XmlRecord head, XmlRecord target) {
  drawing.set("belong", head.text("ident"));
  drawing.set("iconInList", head.text("icon"));
  drawing.set("targetObject", target.text("ident"));
}

// The table only says which drawings a weapon needs; screens ask the other way round.
void completeDrawings(const XmlRecords& drawings) {
  std::map<int, XmlRecord> byIdent;
  for (XmlRecord drawing : drawings) byIdent[drawing.ident()] = drawing;
  const XmlRecords targets = drawings.whereIf([](XmlRecord each) { return *each.chars("needDrawing"); });
  // Each target starts as its own head. This loop must finish before the sets are handled: a
  // target may also be part of another set, and its own assignment would then overwrite that
  // set's.
  for (XmlRecord target : targets) assign(target, target, target);
  for (XmlRecord target : targets) {
    // The set sorts the idents and drops repeats, so "5,3,3" becomes 3 and 5. The lowest, 3, is
    // the head that lends its ident and icon to the whole set.
    std::set<int> ids;
    for (const std::string& id : TextTools::mySplitStr(target.chars("needDrawing"), ",")) ids.insert(config::toInt(id));
    // Idents without a drawing have to go first, as byIdent[id] would insert an empty record for
    // them.
    std::erase_if(ids, [&](int id) { return !byIdent.contains(id); });
    if (ids.empty()) continue;
    const XmlRecord head = byIdent[*ids.begin()];
    std::string grey = head.text("icon");
    TextTools::replaceStr(grey, "_01", "_05");
    for (int id : ids) {
      byIdent[id].set("iconGray", grey);
      assign(byIdent[id], head, target);
    }
  }
}

}  // namespace

XmlRecord EquipmentLookups::getExclusiveWeaponByWeaponID(int weaponId) { return weapons().byIdent(weaponId); }
XmlRecord EquipmentLookups::getExclusiveWeaponByDrawingID(int drawing) { return weapons().find("drawingId", drawing); }
XmlRecord EquipmentLookups::getExclusiveWeaponByGeneral(int generalId) {
  return weapons().find("generalId", generalId);
}
int EquipmentLookups::getExclusiveWeaponUnlockCost(int rank) {
  return weaponRanks().byIdent(rank).integerOr("unlockCost", -1);
}
int EquipmentLookups::getExclusiveWeaponUpgradeStone(int rank, int step) {
  return weaponRanks().where("ident", rank).children().byIdent(step).integerOr("cost", -1);
}

// Effects from both ladders add up under one key when their types agree. An unknown weapon gives
// an empty map.
std::map<int, float> EquipmentLookups::getExclusiveWeaponEffects(int weaponId, int level, int star) {
  std::map<int, float> sums;
  const XmlRecord weapon = getExclusiveWeaponByWeaponID(weaponId);
  if (!weapon) return sums;
  const XmlRecord root = table(XML_NAME::ExclusiveWeaponAttrs);
  for (XmlRecord effect : effectsReached(root.child("Attr"), level, star)) {
    // Here the effect's type only picks a column: type 2 reads the weapon's "attr2", and if that
    // is 14, the value goes to sums[14].
    sums[weapon.integer("attr" + std::to_string(effect.integer("effectType")))] += effect.real("value");
  }
  for (XmlRecord effect : effectsReached(root.children("Eff").byIdent(weapon.integer("attackType")), level, star)) {
    // These effects are chosen by the weapon's attackType and name their final type directly.
    sums[effect.integer("effectType")] += effect.real("value");
  }
  return sums;
}

XmlRecord EquipmentLookups::getExclusiveWeaponInfo(int drawing) {
  static XmlRecord completed;
  const XmlRecord root = table(XML_NAME::ExclusiveWeaponDrawing);
  // The exchange remembers the current table while comparing it with the previous one, so the
  // drawings are completed once per loaded table and again after it is replaced.
  if (std::exchange(completed, root) != root) completeDrawings(root.children("Drawing"));
  return root.children("Drawing").byIdent(drawing);
}
