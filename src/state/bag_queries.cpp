// Which items the screens offer.

#include "config/lookups/store_lookups.h"
#include "protocol/character.h"
#include "protocol/formation.h"
#include "protocol/item.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/player.h"

namespace {

constexpr int kEnchantLevel = 130;

// From this level on the player is warned of a formation that is not complete.
constexpr int kFormationWarningLevel = 230;
constexpr size_t kPiecesOfFullSet = 7;

// An item together with its record in the item table.
struct Known {
  const ItemData& item;
  XmlRecord record;

  int type() const { return record.integer("type"); }
  bool equipment() const { return type() <= ItemType::kLastEquipment; }
  bool battleFlag() const { return type() == ItemType::kBattleFlag; }
  bool permanent() const { return item.getExpireTime() == 0; }
  bool unworn() const { return item.generalId == 0; }
  bool inBag() const { return unworn() && !holds(player::utensils(), item.dbId); }
};

// The items that pass the test, in bag order. One that the table doesn't know never does.
template <class Test>
GlobelValue::Items itemsWhere(Test test) {
  GlobelValue::Items found;
  for (ItemData* item : GlobelValue::itemList) {
    const XmlRecord record = item ? StoreLookups::getItemInfo(item->itemId) : XmlRecord();
    if (record && test(Known{*item, record})) found.push_back(item);
  }
  return found;
}

}  // namespace

GlobelValue::Items GlobelValue::getEqItems() {
  return itemsWhere([](Known it) { return it.equipment() && it.unworn() && it.permanent(); });
}

GlobelValue::Items GlobelValue::getEqItemsSameType(int type) {
  return itemsWhere([&](Known it) { return it.type() == type && it.unworn() && it.permanent(); });
}

GlobelValue::Items GlobelValue::getIntensifyItems() {
  return itemsWhere([](Known it) { return (it.equipment() || it.battleFlag()) && it.permanent(); });
}

GlobelValue::Items GlobelValue::getIntensifyItemsWithoutRebuild(int excludeDbId1, int excludeDbId2) {
  return itemsWhere([&](Known it) {
    if (it.item.dbId == u32(excludeDbId1) || it.item.dbId == u32(excludeDbId2)) return false;
    return it.equipment() && it.permanent();
  });
}

GlobelValue::Items GlobelValue::getEnchantItems() {
  return itemsWhere(
      [](Known it) { return it.equipment() && it.permanent() && it.record.integer("needLevel") >= kEnchantLevel; });
}

GlobelValue::Items GlobelValue::getCanCastItems() {
  return itemsWhere([](Known it) {
    const XmlRecord cast = StoreLookups::getItemCastXml(it.item.itemId);
    return cast && it.permanent() && cast.integer("levelLimit") <= player::cityLevel();
  });
}

GlobelValue::Items GlobelValue::getUtensilsItems() {
  return itemsWhere(
      [](Known it) { return !it.equipment() && it.type() <= ItemType::kLastUtensil && it.inBag() && it.permanent(); });
}

GlobelValue::Items GlobelValue::getEtchedHouseItems() {
  return itemsWhere([](Known it) { return it.record.integer("hasNotch") == 1; });
}

GlobelValue::Items GlobelValue::getGeneralItems(unsigned generalId) {
  return itemsWhere([&](Known it) { return it.item.generalId == generalId; });
}

GlobelValue::Items GlobelValue::getGeneralItemsWithoutBattleFlag(unsigned generalId) {
  return itemsWhere([&](Known it) { return it.item.generalId == generalId && !it.battleFlag(); });
}

GlobelValue::Items GlobelValue::getBattleFlags() {
  Items flags = itemsWhere([](Known it) { return it.battleFlag() && it.unworn(); });
  std::stable_sort(flags.begin(), flags.end(), battleFlagCmp);
  return flags;
}

GlobelValue::Items GlobelValue::getStorageItems() {
  Items items = itemsWhere([](Known it) { return it.inBag() && !it.battleFlag(); });
  const auto isChest = [](ItemData* item) { return StoreLookups::getItemInfo(item->itemId).integer("boxType") == 1; };
  std::reverse(items.begin(), std::stable_partition(items.begin(), items.end(), isChest));
  return items;
}

int GlobelValue::getStorageItemsNumById(int itemId) { return static_cast<int>(getStorageDBIdById(itemId).size()); }

std::vector<int> GlobelValue::getStorageDBIdById(int itemId) {
  std::vector<int> ids;
  for (ItemData* item : itemsWhere([&](Known it) { return it.item.itemId == itemId && it.inBag(); }))
    ids.push_back(item->dbId);
  return ids;
}

void GlobelValue::correctStoreageNums() {
  charInfo.bagUsed = itemsWhere([](Known it) { return it.inBag() && it.permanent(); }).size();
}

bool GlobelValue::isFormationHaveItem(bool force) {
  if (!force && player::cityLevel() < kFormationWarningLevel) return true;
  const auto* formation = roster::defaultFormation();
  if (!formation) return true;
  const auto& members = formation->members;
  return members.size() >= Protocol::kFormationPlaces && std::all_of(members.begin(), members.end(), [](auto& member) {
           return getGeneralItemsWithoutBattleFlag(member.generalId).size() >= kPiecesOfFullSet;
         });
}
