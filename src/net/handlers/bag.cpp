// Items that come into the bag and leave it.

#include "protocol/bag.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "config/warehouse_counters.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/character.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/window_statics.h"

namespace Handlers {

using namespace bag;

namespace {

// The detail of a piece that is new and not yet intensified.
Detail firstDetail(const auto& m) {
  const XmlRecord kind = StoreLookups::getItemInfo(static_cast<int>(m.itemId));
  Detail detail;
  detail.dbId = m.dbId;
  detail.level = 1;
  detail.mainValue = kind.integer("effectValue");
  detail.subValue = kind.child("SubEffect").integer("value");
  detail.rebuildValue1 = m.rebuildValue1;
  detail.rebuildValue2 = m.rebuildValue2;
  detail.rebuildValue3 = m.rebuildValue3;
  return detail;
}

// A known stack only takes the new count. Before the bag is loaded the item is left for the load to bring. One with a
// time limit takes no place until the player has taken it in.
void receive(const ItemData& item, Detail detail) {
  if (!GlobelValue::isLoadItems) return;
  if (ItemData* stack = findItem(item.dbId)) {
    stack->count = item.count;
    return;
  }
  addItem(item);
  storeDetail(std::move(detail));
  if (item.getExpireTime() == 0) WarehouseCounters::increaseWareHouse(item.itemId);
}

// The account of many composites: the keys that were used up, ";", then key and kind of each new item.
void applyComposites(const std::string& account) {
  const auto parts = TextTools::mySplit(account, ';');
  if (parts.size() < 2) return;
  const auto number = [](const std::string& text) { return static_cast<u32>(config::toInt64(text)); };
  for (const std::string& dbId : TextTools::mySplit(parts[0], ',')) consumeItem(number(dbId));
  const auto made = TextTools::mySplit(parts[1], ',');
  for (size_t i = 0; i + 1 < made.size(); i += 2) {
    const ItemData* item = appendItem(newItem(number(made[i]), number(made[i + 1])));
    WarehouseCounters::increaseWareHouse(item->itemId);
  }
  sortItems();
}

}  // namespace

EMPTY(2230, equipment_num_in_shop)
EMPTY(2235, load_warehouse_num)

KEEP(composite_putin_item, compositePutInItem)
KEEP(composite_takeout_item, compositeTakeOutItem)
KEEP(load_appoint_info, appointInfo)

HANDLER(Packet_S2C_EquipmentLoadAllBegin::kId, equipment_loadall_begin) {
  logDebug("GlobelValue::isLoadItems=%d", GlobelValue::isLoadItems);
  logDebug("GlobelValue::itemList.size()=%d", static_cast<int>(GlobelValue::itemList.size()));
  for (const ItemData* item : GlobelValue::itemList) logDebug("ItemData=%x", item->dbId);
  clearItems();
}

ON_QUIET(equipment_loadall, Packet_S2C_EquipmentLoadAllResult) {
  for (const ItemData& item : m.items) {
    if (StoreLookups::getItemInfo(item.itemId)) appendItem(item);
  }
}

HANDLER(Packet_S2C_EquipmentLoadAllEnd::kId, equipment_loadall_end) {
  sortItems();
  GlobelValue::isLoadItems = true;
}

ON_QUIET(add_new_equipment, Packet_S2C_AddNewEquipment) {
  if (!StoreLookups::getItemInfo(static_cast<int>(m.itemId))) return;
  ItemData item = newItem(m.dbId, m.itemId);
  item.expireSeconds = m.expireSeconds;
  item.level = m.level;
  item.count = m.count;
  Detail detail = firstDetail(m);
  detail.level = m.level;
  detail.mainValue = m.mainValue;
  detail.subValue = m.subValue;
  detail.etchStamp1 = m.etchStamp1;
  detail.etchStamp2 = m.etchStamp2;
  detail.etchStamp3 = m.etchStamp3;
  detail.extraAttrs = std::move(m.extraAttrs);
  receive(item, std::move(detail));
}

KEEP_THEN(buy_equipment, buyEquipment) {
  if (m.result != 0) return;
  ItemData item = newItem(m.dbId, m.itemId);
  item.count = m.count;
  receive(item, firstDetail(m));
}

ON(receive_store_reward, Packet_S2C_ReceiveReward) {
  if (!GlobelValue::isLoadItems) return;
  ItemData item = newItem(m.dbId, m.itemId);
  item.expireSeconds = m.expireSeconds;
  appendItem(item);
  storeDetail(firstDetail(m));
}

ON(draw_equipment, Packet_S2C_DrawEquipment) {
  GlobelValue::drawItemRet = m.result == 0;
  ItemData* item = findItem(m.dbId);
  if (m.result != 0 || !item) return;
  item->expireSeconds = 0;
  item->receivedTime = {};
  WarehouseCounters::increaseWareHouse(item->itemId);
}

ON_QUIET(equipment_ChangeNew, Packet_S2C_EquipmentChangeNew) {
  if (ItemData* item = findItem(m.dbId)) item->newFlag = m.newFlag;
}

ON(equipment_Delete, Packet_S2C_Equipment_Delete) {
  ItemData* item = findItem(m.dbId);
  if (!item) return;
  if (item->getExpireTime() == 0) item->count = m.count;
  if (item->count != 0) return;
  countDown(GlobelValue::charInfo.bagUsed);
  removeItem(m.dbId);
}

ON(sale_equipment_from_warehouse, Packet_S2C_SaleEquipmentFromWareHouse_Result) {
  GlobelValue::saleEqRes = m.result == 0;
  ItemData* item = findItem(m.dbId);
  if (m.result != 0 || !item) return;
  item->count = m.count;
  if (item->count == 0) consumeItem(m.dbId);
}

ON(sellFlag_ack, Packet_S2C_SellItem_Ack) {
  const ItemData* item = findItem(m.itemKey);
  if (m.result != 0 || !item) return;
  if (item->getExpireTime() == 0) WarehouseCounters::reduceWareHouse(item->itemId);
  removeItem(m.itemKey);
}

// The better item is the next kind of the item table after the one in the first slot.
KEEP_THEN(composite_item, compositeItem) {
  if (m.result != 0) return;
  auto& slots = GlobelValue::charInfo.utensilIds;
  const ItemData* first = findItem(slots[0]);
  const int betterKind = first ? first->itemId + 1 : 0;
  removeItem(std::exchange(slots[0], m.dbId));
  removeItem(std::exchange(slots[1], 0));
  if (betterKind == 0) return;

  const XmlRecord kind = StoreLookups::getItemInfo(betterKind);
  addItem(newItem(m.dbId, betterKind));
  Detail detail;
  detail.dbId = m.dbId;
  detail.level = static_cast<u16>(kind.integer("level"));
  detail.mainValue = kind.integer("effectValue");
  storeDetail(std::move(detail));
}

ON_QUIET(update_one_key_composite_item, Packet_S2C_UpdateOneKeyCompositeItem) {
  constexpr u8 kLastPiece = 255;
  logDebug("packetNum:%d, itemlen:%d, item:%s", m.packetNum, static_cast<int>(m.text.size()), m.text.c_str());
  GlobelValue::g_oneKeyCompositeItemMsg += m.text;
  if (m.packetNum != kLastPiece) return;
  applyComposites(GlobelValue::g_oneKeyCompositeItemMsg);
  raiseFlag(cmd);
}

ON(add_warehouse_num, Packet_S2C_AddWareHouseNum_Result) {
  GlobelValue::isAddSuc = m.result == 0;
  if (GlobelValue::isAddSuc) ++GlobelValue::charInfo.bagCapacity;
}

ON_QUIET(load_limit_equipment_num, Packet_S2C_LoadEquipmentNum) {
  for (const EquipmentLimit& limit : m.limits) GlobelValue::mallItemNums[limit.itemId] = limit.num;
}

ON(show_jades_num, Packet_S2C_ShowJadesNum) {
  m.jadeCounts.resize(2);
  GlobelValue::clientPurpleNum = m.jadeCounts[0];
  GlobelValue::clientOrangeNum = m.jadeCounts[1];
}

KEEP_THEN(appoint_item, appointItemsInfo) {
  GlobelValue::appointInfo.silverDrawsUsed = m.silverDrawsUsed;
  GlobelValue::appointInfo.goldDrawsUsed = m.goldDrawsUsed;
  GlobelValue::appointInfo.exclusiveFreeUsed = m.exclusiveFreeUsed;
  GlobelValue::appointInfo.exclusiveMeter = m.exclusiveMeter;
  GlobelValue::appointInfo.exclusiveDrawCount = m.exclusiveDrawCount;
  AssistantListenerStatics::autoAppoint = true;
}

}  // namespace Handlers
