// Rolling and accepting the rebuild values of a piece.

#include "protocol/rebuild.h"
#include "config/fight_power.h"
#include "net/handlers/rows.h"
#include "protocol/bag.h"
#include "protocol/general.h"
#include "state/bag.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/wearer.h"

namespace Handlers {

namespace {

constexpr u8 kRebuildWithMaterial = 4;

using Roll = std::array<f64, 3>;
constexpr Roll kNoRoll = {kNothingPending, kNothingPending, kNothingPending};

u32 pieceInSlot() { return static_cast<u32>(GlobelValue::rebuildEqInfo.rebuildDbId); }

// Gives the roll that was pending before.
Roll exchangePending(const Roll& roll) {
  auto& slot = GlobelValue::rebuildEqInfo;
  return {std::exchange(slot.pendingValue1, roll[0]), std::exchange(slot.pendingValue2, roll[1]),
          std::exchange(slot.pendingValue3, roll[2])};
}

// 0 for a negative sum, and for one that is no number.
f64 sumFromZero(f64 value, f64 change) { return value + change > 0 ? value + change : 0; }

void changeWearer(const Roll& change) {
  changeRebuiltAttributes(pieceInSlot(), change);
  if (const ItemData* piece = bag::findItem(pieceInSlot()))
    addPower(FightPower::resetGeneralEquipExtAttr(piece->generalId));
}

void accept(const Roll& roll) {
  bag::Detail* detail = bag::findDetail(pieceInSlot());
  if (!detail) return;
  detail->rebuildValue1 = sumFromZero(detail->rebuildValue1, roll[0]);
  detail->rebuildValue2 = sumFromZero(detail->rebuildValue2, roll[1]);
  detail->rebuildValue3 = sumFromZero(detail->rebuildValue3, roll[2]);
  changeWearer(roll);
}

}  // namespace

KEEP(buy_Bussiness_Man, s_attStone)
KEEP(rebuild_equipment_att_stone, s_rebuildEqAttStone)

ON(rebuild_equipment_put_ret, Packet_S2C_PutRebuildEquip) { GlobelValue::RebuildPutInRes = m.result == 0; }
ON(rebuild_equipment_unload_ret, Packet_S2C_UnloadRebuildEquip) { GlobelValue::RebuildGetOutRes = m.result == 0; }
ON(rebuild_equipment_change_type_ret, Packet_S2C_RebuildChangeType) {
  GlobelValue::RebuildTypeChooseRes = m.result == 0;
}

KEEP_THEN(rebuild_equipment_load_info, rebuildEqInfo) {
  if (m.rebuildType != kRebuildWithMaterial) m.materialUid = 0;
}

ON(rebuild_equipment_rebuild_ret, Packet_S2C_RebuildResult) {
  GlobelValue::RebuildRes = m.result == 0;
  if (m.result != 0) return;
  exchangePending({m.pendingValue1, m.pendingValue2, m.pendingValue3});
  if (GlobelValue::rebuildEqInfo.materialUid > 0)
    bag::consumeItem(static_cast<u32>(GlobelValue::rebuildEqInfo.materialUid));
  GlobelValue::rebuildEqInfo.freeUsed = m.freeUsed;
}

ON(rebuild_equipment_reset_ret, Packet_S2C_ResetRebuild) {
  GlobelValue::RebuildResetRes = m.result == 0;
  if (m.result == 0) exchangePending(kNoRoll);
}

ON(rebuild_equipment_update_ret, Packet_S2C_UpdateRebuild) {
  if (m.result != 0) return;
  const Roll roll = exchangePending(kNoRoll);
  if (roll != kNoRoll) accept(roll);
}

ON(rebuildEquipmentNormalAck, Packet_S2C_NormalRebuildEq_Ack) {
  bag::Detail* detail = GlobelValue::rebuildEqInfo.rebuildDbId != 0 ? bag::findDetail(pieceInSlot()) : nullptr;
  if (!detail) return;
  changeWearer({m.rebuildValue1 - detail->rebuildValue1, m.rebuildValue2 - detail->rebuildValue2,
                m.rebuildValue3 - detail->rebuildValue3});
  detail->rebuildValue1 = m.rebuildValue1;
  detail->rebuildValue2 = m.rebuildValue2;
  detail->rebuildValue3 = m.rebuildValue3;
}

}  // namespace Handlers
