// The etched house: etches, casting and enchants.

#include "protocol/etching.h"
#include "net/handlers/rows.h"
#include "protocol/bag.h"
#include "protocol/requests/equipment.h"
#include "protocol/window_answers.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/item_tools.h"

namespace Handlers {

namespace {

constexpr size_t kDispatchesKept = 15;

// What a cast piece inherits from the old one.
bag::Detail inheritance(u32 oldDbId) {
  bag::Detail detail;
  if (const bag::Detail* old = bag::findDetail(oldDbId)) {
    detail.rebuildValue1 = old->rebuildValue1;
    detail.rebuildValue2 = old->rebuildValue2;
    detail.rebuildValue3 = old->rebuildValue3;
    detail.etchStamp1 = old->etchStamp1;
    detail.etchStamp2 = old->etchStamp2;
    detail.etchStamp3 = old->etchStamp3;
  }
  return detail;
}

}  // namespace

KEEP(etched_House_CaravanInfo, etchedHouseCaravanInfo)
KEEP(etched_House_Brand, etchedHouseBrand)
KEEP(etched_House_UnBrand, etchedHouseUnBrand)
KEEP(etched_house_stamp_upgrade, s_etchedHouseStampUpgrade)
KEEP(etched_house_stamp_degrade, s_etchedHouseStampDegrade)
KEEP(etched_house_auto_upgrade, s_etchedHouseAutoUpgrade)
KEEP(etched_house_stamp_combine, s_etchedHouseStampCombine)

KEEP_THEN(etched_House_Mix, etchedHouseMix) { GlobelValue::etchedsStorageAll = m.etcheds; }

KEEP_THEN(etched_House_CaravanDispatch, etchedHouseCaravanDispatch) {
  keepNewest(GlobelValue::etchedDispatchList, m, kDispatchesKept);
  ++GlobelValue::etchedHouseCaravanInfo.dispatchCount;
}

ON(etched_House_Casting, Packet_S2C_EtchedHouseCasting) {
  bag::Detail detail = inheritance(m.oldDbId);
  detail.dbId = m.newDbId;
  bag::detailValues(detail, static_cast<int>(m.newItemId), m.level);
  ItemData piece = bag::newItem(m.newDbId, m.newItemId);
  piece.level = m.level;
  if (const ItemData* old = bag::findItem(m.oldDbId)) piece.generalId = old->generalId;

  ItemTools::deleteItem(static_cast<int>(m.materialDbId1), 1);
  ItemTools::deleteItem(static_cast<int>(m.materialDbId2), 1);
  bag::removeItem(m.oldDbId);
  eraseOwned(GlobelValue::itemEquipmentInfoMap, m.oldDbId);
  bag::addItem(piece);
  bag::storeDetail(std::move(detail));
  Packet_C2S_LoadSingleEquipmentInfo::of(m.newDbId).send();  // the server may have kept more, such as its enchants
  events::post(events::kPieceCast);
}

ON(equipment_enchanting, Packet_S2C_EquipmentEnchanting) {
  if (bag::Detail* detail = bag::findDetail(m.dbId)) detail->enchants = m.enchants;
  events::post(events::kPieceCast);
}

ON(equipment_washing_lock, Packet_S2C_EquipmentWashingLock) {
  if (bag::Detail* detail = bag::findDetail(m.dbId)) detail->enchants.washLock = m.washLock;
}

}  // namespace Handlers
