#include "config/warehouse_counters.h"

#include "config/lookups/store_lookups.h"
#include "protocol/character.h"
#include "state/item_tools.h"
#include "state/store/player.h"

namespace {

bool count(int itemId, int change) {
  const XmlRecord item = StoreLookups::getItemInfo(itemId);
  if (!item) return false;
  auto& me = PlayerStore::charInfo;
  if (item.integer("type") != ItemType::kBattleFlag) {
    if (change > 0 || me.bagUsed > 0) me.bagUsed += change;
  } else {
    me.battleFlagCount += change;  // read as signed: it may reach -1
  }
  return true;
}

}  // namespace

bool WarehouseCounters::increaseWareHouse(int itemId) { return count(itemId, +1); }

bool WarehouseCounters::reduceWareHouse(int itemId) { return count(itemId, -1); }
