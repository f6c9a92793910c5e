#include "config/warehouse_counters.h"

#include "config/state_lookups.h"
#include "config/store_lookups.h"
#include "net/protocol/character.h"
#include "state/item_tools.h"
#include "state/store/player.h"

namespace {

bool count(int itemId, int change) {
  const XmlRecord item = StoreLookups::getItemInfo(itemId);
  if (!item) return false;
  auto& me = PlayerStore::charInfo;
  const auto apply = [&](u32& counter) {
    if (change > 0 || counter > 0) counter += change;
  };
  if (item.integer("type") != ItemType::kBattleFlag) {
    if (me.bagUsed < me.bagCapacity) apply(me.bagUsed);
  } else if (change < 0 || StateLookups::canIncreaseFlagWareHouse()) {
    apply(me.battleFlagCount);
  }
  return true;
}

}  // namespace

bool WarehouseCounters::increaseWareHouse(int itemId) { return count(itemId, +1); }

bool WarehouseCounters::reduceWareHouse(int itemId) { return count(itemId, -1); }
