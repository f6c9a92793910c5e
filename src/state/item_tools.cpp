/*
 * Takes pieces out of the bag and tells whether an item can be sold and for how much, going by its
 * type and levels in the item table.
 */
#include "state/item_tools.h"

#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/warehouse_counters.h"
#include "protocol/item.h"
#include "protocol/training.h"
#include "state/bag.h"
#include "state/globel_value.h"

namespace {

using cost_type::kOrange, cost_type::kSilver;
constexpr int kFlagCloth = 65;  // a kind of cost

}  // namespace

void ItemTools::deleteItem(int dbId, int count) {
  ItemData* item = bag::findItem(dbId);
  if (!item) return;
  // A stack of 5 less 2 keeps 3; taking 5 or more ends the stack, and just then the warehouse
  // counter goes down.
  if (i64{item->count} > count) {
    item->count -= count;
    return;
  }
  // Read before the removal, because the counter needs it afterwards.
  const int itemId = item->itemId;
  bag::removeItem(dbId);
  WarehouseCounters::reduceWareHouse(itemId);
}

bool ItemTools::getCanSell(int itemId) {
  const XmlRecord item = StoreLookups::getItemInfo(itemId);
  const int type = item.integer("type");
  return item && item.integer("boxType") != 1 && type != 109 && type != 111 && type != 112;
}

ItemTools::Price ItemTools::getItemSellPrice(int itemId) {
  const XmlRecord item = StoreLookups::getItemInfo(itemId);
  const int listed = item.integer("sell");
  switch (item.integer("type")) {
    case ItemType::kBattleFlag: return {kFlagCloth, listed};
    case 107:
    case 108: return {kOrange, listed};
    case 102: return {item.integer("level") >= 10 ? kOrange : kSilver, listed};
    default:
      const int needLevel = item.integer("needLevel");
      // From needLevel 120 the listed price is ignored: 120 gives 10, 130 gives 20.
      return needLevel >= 120 ? Price{kOrange, needLevel - 110} : Price{kSilver, listed};
  }
}

int ResourcreData::getResourceNum(int kind) {
  // Place 3 is skipped, so kind 39 reads counts[4].
  constexpr std::pair<int, size_t> kPlaces[] = {{26, 0}, {27, 1}, {28, 2}, {39, 4}, {40, 5},
                                                {41, 6}, {55, 7}, {56, 8}, {57, 9}};
  for (const auto& [known, place] : kPlaces)
    if (known == kind) return GlobelValue::g_RewardGeneralResourceInfo.counts[place];
  return 0;
}
