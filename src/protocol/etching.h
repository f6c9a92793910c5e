#pragma once

// The etched house: stamps, casting and the caravan.

#include "protocol/wire.h"

namespace Protocol {

// The etches of one kind and level that the player holds.
struct EtchedInfo {
  i32 etchType{};
  i32 etchId{};
  i32 count{};
  void wire(auto& io) { io(etchType, etchId, count); }
};

// What a caravan brought.
struct Packet_S2C_EtchedHouseCaravanDispatch : Answer<Packet_S2C_EtchedHouseCaravanDispatch, 3087> {
  EtchedInfo dispatch;
  void wire(auto& io) { io(dispatch); }
};

// The state of the caravan.
struct Packet_S2C_EtchedHouseCaravanInfo : Answer<Packet_S2C_EtchedHouseCaravanInfo, 3088> {
  u32 activeMask{};  // a bit for each of the four that stands ready
  u32 refreshCount{};
  u32 dispatchCount{};
  u32 batchesBought{};
  void wire(auto& io) { io(activeMask, refreshCount, dispatchCount, batchesBought); }
};

// All etch materials held.
struct Packet_S2C_EtchedHouseMix : Answer<Packet_S2C_EtchedHouseMix, 3089> {
  std::vector<EtchedInfo> etcheds;
  void wire(auto& io) { io(list32(etcheds)); }
};

// A stamp was set into a piece.
struct Packet_S2C_EtchedHouseBrand : Answer<Packet_S2C_EtchedHouseBrand, 3090> {
  u32 spare{};
  i32 etchType{};
  i32 etchId{};
  void wire(auto& io) { io(spare, etchType, etchId); }
};

// A stamp was taken out.
struct Packet_S2C_EtchedHouseUnBrand : Answer<Packet_S2C_EtchedHouseUnBrand, 3091> {
  u32 spare{};
  i32 notchKind{};
  void wire(auto& io) { io(spare, notchKind); }
};

// A piece was cast into a better one.
struct Packet_S2C_EtchedHouseCasting : Answer<Packet_S2C_EtchedHouseCasting, 3092> {
  u32 oldDbId{};
  u32 materialDbId1{};
  u32 materialDbId2{};
  u32 newDbId{};
  u32 newItemId{};
  u16 level{};
  void wire(auto& io) { io(oldDbId, materialDbId1, materialDbId2, newDbId, newItemId, level); }
};

// A stamp was raised.
struct Packet_S2C_EtchedHouseStampUpgrade : Answer<Packet_S2C_EtchedHouseStampUpgrade, 3093> {
  u32 dbId{};  // the piece that holds it, if any
  u32 stampKind{};
  u32 stampValue{};
  void wire(auto& io) { io(dbId, stampKind, stampValue); }
};

// A stamp was lowered.
struct Packet_S2C_EtchedHouseStampDegrade : Answer<Packet_S2C_EtchedHouseStampDegrade, 3094> {
  u32 stampValue1{};
  u32 stampValue2{};
  u32 stampValue3{};
  void wire(auto& io) { io(stampValue1, stampValue2, stampValue3); }
};

// Stamps were combined.
struct Packet_S2C_EtchedHouseStampCombine : Answer<Packet_S2C_EtchedHouseStampCombine, 3096> {
  u32 stampValue1{};
  u32 stampValue2{};
  u32 stampValue3{};
  void wire(auto& io) { io(stampValue1, stampValue2, stampValue3); }
};

// Stamps were raised all at once.
struct Packet_S2C_EtchedHouseAutoUpgrade : Answer<Packet_S2C_EtchedHouseAutoUpgrade, 3095> {
  u32 autoValue{};
  void wire(auto& io) { io(autoValue); }
};

}  // namespace Protocol
