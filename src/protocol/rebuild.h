#pragma once

// Rolling new attribute values for a piece of equipment.

#include "protocol/result.h"

namespace Protocol {

// In all three pending values: no roll waits to be accepted.
inline constexpr f64 kNothingPending = -100.0;

// The state of the rebuild slot.
struct Packet_S2C_LoadRebuildInfo : Answer<Packet_S2C_LoadRebuildInfo, 2677> {
  u64 rebuildDbId{};  // the low half is the piece, 0 for none
  u8 rebuildType{};   // 4 uses up a second piece
  i64 materialUid{};
  f64 pendingValue1{kNothingPending};
  f64 pendingValue2{kNothingPending};
  f64 pendingValue3{kNothingPending};
  u32 discountPercent{};  // of the gold price that is to be paid; only 1 to 99 count
  u32 freeUsed{};         // rebuilds for gold that were free
  void wire(auto& io) {
    io(rebuildDbId, rebuildType, materialUid, pendingValue1, pendingValue2, pendingValue3, discountPercent, freeUsed);
  }
};

// A roll.
struct Packet_S2C_RebuildResult : Answer<Packet_S2C_RebuildResult, 2678> {
  u8 result{};
  f64 pendingValue1{};
  f64 pendingValue2{};
  f64 pendingValue3{};
  u32 rebuildResultValue1{};
  u32 rebuildResultValue2{};
  u32 freeUsed{};
  void wire(auto& io) {
    io(result, pendingValue1, pendingValue2, pendingValue3, rebuildResultValue1, rebuildResultValue2, freeUsed);
  }
};

// Whether the roll was thrown away.
struct Packet_S2C_ResetRebuild : ResultAnswer<Packet_S2C_ResetRebuild, 2679> {};

// Whether a piece went into the slot.
struct Packet_S2C_PutRebuildEquip : ResultAnswer<Packet_S2C_PutRebuildEquip, 2681> {};

// Whether the piece left the slot.
struct Packet_S2C_UnloadRebuildEquip : ResultAnswer<Packet_S2C_UnloadRebuildEquip, 2682> {};

// Whether the kind of rebuild was changed.
struct Packet_S2C_RebuildChangeType : ResultAnswer<Packet_S2C_RebuildChangeType, 2683> {};

// Whether the roll was accepted.
struct Packet_S2C_UpdateRebuild : ResultAnswer<Packet_S2C_UpdateRebuild, 2680> {};

// An attribute stone was added.
struct Packet_S2C_RebuildEqAttStone : Answer<Packet_S2C_RebuildEqAttStone, 2684> {
  u32 dbId{};
  u32 stoneId{};
  void wire(auto& io) { io(dbId, stoneId); }
};

// The piece's new rebuild values.
struct Packet_S2C_NormalRebuildEq_Ack : Answer<Packet_S2C_NormalRebuildEq_Ack, 2686> {
  u8 result{};
  f64 rebuildValue1{};
  f64 rebuildValue2{};
  f64 rebuildValue3{};
  void wire(auto& io) { io(result, rebuildValue1, rebuildValue2, rebuildValue3); }
};

// One kind of attribute stone.
struct AttStone {
  u32 stoneId{};
  u32 count{};
  void wire(auto& io) { io(stoneId, count); }
};

// The attribute stones held.
struct Packet_S2C_BuyBussinessMan : Answer<Packet_S2C_BuyBussinessMan, 2157> {
  std::vector<AttStone> stones;
  void wire(auto& io) { io(list16(stones)); }
};

}  // namespace Protocol
