#include "state/bag.h"

#include "config/lookups/equipment_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/bag.h"
#include "protocol/character.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace bag {

ItemData* findItem(u32 dbId) { return findOwned(GlobelValue::itemMap, dbId); }

Detail* findDetail(u32 dbId) { return findOwned(GlobelValue::itemEquipmentInfoMap, dbId); }

ItemData newItem(u32 dbId, u32 itemId) {
  ItemData item;
  item.dbId = dbId;
  item.itemId = static_cast<u16>(itemId);
  item.level = 1;
  item.count = 1;
  item.receivedTime.setNow();
  return item;
}

ItemData* appendItem(const ItemData& item) {
  ItemData*& stored = GlobelValue::itemMap[item.dbId];
  if (!stored) GlobelValue::itemList.push_back(stored = new ItemData);
  *stored = item;
  return stored;
}

ItemData* addItem(const ItemData& item) {
  ItemData* stored = appendItem(item);
  sortItems();
  return stored;
}

bool removeItem(u32 dbId) {
  ItemData* item = findItem(dbId);
  if (!item) return false;
  eraseFirst(GlobelValue::itemList, item);
  eraseOwned(GlobelValue::itemMap, dbId);
  eraseOwned(GlobelValue::itemEquipmentInfoMap, dbId);
  return true;
}

void consumeItem(u32 dbId) {
  const ItemData* item = findItem(dbId);
  if (item && item->getExpireTime() == 0) countDown(GlobelValue::charInfo.bagUsed);
  removeItem(dbId);
}

void clearItems() {
  clearOwned(GlobelValue::itemList);
  GlobelValue::itemMap.clear();
}

Detail* storeDetail(Detail detail) {
  const u32 dbId = detail.dbId;
  return replaceOwned(GlobelValue::itemEquipmentInfoMap, dbId, std::move(detail));
}

void detailValues(Detail& detail, int itemId, u32 level) {
  constexpr int kTypeWithOneValue = 7;
  detail.level = static_cast<u16>(level);
  const XmlRecord kind = StoreLookups::getItemInfo(itemId);
  if (!kind) return;

  const XmlRecord subEffect = kind.child("SubEffect");
  const int type = kind.integer("type");
  const i64 steps = std::max(detail.level - 1, 0);
  const auto perLevel = static_cast<i64>(EquipmentLookups::getIntensifyIncreace(kind.integer("qualityType"), type));
  const i64 main = kind.integer("effectValue") + perLevel * steps;
  const i64 sub = subEffect.integer("value") + subEffect.integer("increase") * steps;
  detail.mainValue = static_cast<f64>(main);
  detail.subValue = static_cast<u32>(type == kTypeWithOneValue ? main : sub);
}

void changeWearer(u32 fromGeneralId, u32 toGeneralId) {
  const auto from = static_cast<u16>(fromGeneralId);
  if (from == 0) return;
  for (ItemData* item : GlobelValue::itemList) {
    if (item->generalId == from) item->generalId = static_cast<u16>(toGeneralId);
  }
}

}  // namespace bag
