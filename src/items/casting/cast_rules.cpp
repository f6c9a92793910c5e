#include "items/casting/cast_rules.h"

#include "config/lookups/store_lookups.h"
#include "items/intensify_curve.h"
#include "platform/log.h"
#include "protocol/item.h"
#include "state/bag.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "ui/kit/rules.h"

namespace items {

XmlRecord castOf(u32 uid) {
  const ItemData* item = bag::findItem(uid);
  return item ? StoreLookups::getItemCastXml(item->itemId) : XmlRecord();
}

std::vector<const ItemData*> getCastStones() {
  std::vector<const ItemData*> stones;
  for (const ItemData* item : GlobelValue::itemList) {
    if (item->getExpireTime() < 1 && StoreLookups::getItemInfo(item->itemId).integer("type") == ItemType::kMaterial)
      stones.push_back(item);
  }
  return stones;
}

bool isShowGetMethod(int itemId) { return itemId == 361 || itemId == 362 || (itemId >= 383 && itemId <= 389); }

bool ShowExchangeStone(int itemId) {
  const XmlRecord kind = StoreLookups::getItemInfo(itemId);
  return kind.integer("type") == ItemType::kMaterial && kind.integer("cost") >= 1;
}

bool isMaterialEnough(const ItemData& item) {
  const XmlRecord cast = StoreLookups::getItemCastXml(item.itemId);
  auto obtainable = [cast](const char* material) {
    return cast.integer(material) == 0 || isShowGetMethod(cast.integer(material));
  };
  return cast && obtainable("itemId1") && obtainable("itemId2");
}

int levelAfterCast(XmlRecord from, XmlRecord to, int level) {
  if (from.integer("qualityType") == to.integer("qualityType") && from.integer("type") == to.integer("type"))
    return level;
  auto cost = [](XmlRecord kind, int step) {
    const i64 silver = wholeSilver(intensifyCurve(kind, step));
    logDebug("ItemName=%s,lvl=%d,Cost=%d", kind.chars("name"), step, int(silver));
    return silver;
  };
  i64 spent = 0, needed = 0;
  for (int step = 1; step < level; ++step) spent = cappedSum(spent, cost(from, step));
  logDebug("ItemName=%s,totalCost=%d", from.chars("name"), int(spent));
  for (int step = 1; step < level; ++step) {
    needed = cappedSum(needed, cost(to, step));
    if (needed > spent) return step;
  }
  return std::max(level - 1, 1);
}

i64 worthOfLostLevels(int before, int after) {
  i64 worth = 0;
  for (int level = std::max(after, kLastPlainLevel) + 1; level <= before; ++level) worth += level;
  return worth;
}

}  // namespace items
