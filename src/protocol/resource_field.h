#pragma once

// The farms and mines of an area that players occupy and plunder.

#include "protocol/result.h"

namespace Protocol {

// One field.
struct AreaResInfo {
  u32 resId{};  // its place on the page
  Str<36> ownerName;
  Str<9> guildName;
  u8 plunderMark{};
  Countdown occupyLeft;
  void wire(auto& io) { io(resId, ownerName, guildName, plunderMark, occupyLeft); }
};

// A page of fields, or with fewer than 20 the fields that changed.
struct Packet_S2C_AreaResInfo : Answer<Packet_S2C_AreaResInfo, 2197> {
  u32 worldId{};
  u32 page{};
  std::vector<AreaResInfo> fields;
  void wire(auto& io) { io(worldId, page, list8(fields)); }
};

// The details of a tapped field.
struct Packet_S2C_ResOwnerInfo : Answer<Packet_S2C_ResOwnerInfo, 2198> {
  u32 worldId{};
  u32 page{};
  u8 resId{};
  u32 spare1{};
  Countdown occupyLeft;
  u32 extensions{};  // of the protection
  u16 ownerLevel{};
  Str<36> ownerName;
  u32 spare2{};
  Countdown protectLeft;
  u8 flags{};  // bit 0 yield doubled, bit 1 patrolled
  void wire(auto& io) {
    io(worldId, page, resId, spare1, occupyLeft, extensions, ownerLevel, ownerName, spare2, protectLeft, flags);
  }
};

// A field's protection was extended.
struct Packet_S2C_PLunderResTimeAdd : Answer<Packet_S2C_PLunderResTimeAdd, 2201> {
  u32 worldId{};
  u32 page{};
  u8 resId{};
  u32 spare{};
  u32 result{};  // 1 or more = extended
  void wire(auto& io) { io(worldId, page, resId, spare, result); }
};

// Whether a field was given up.
struct Packet_S2C_GiveupWorldRes : ResultAnswer<Packet_S2C_GiveupWorldRes, 2179> {};

// Whether a field's yield was doubled.
struct Packet_S2C_DoubleResProduct : ResultAnswer<Packet_S2C_DoubleResProduct, 2270> {};

// How an attack on a field went.
struct Packet_S2C_PlunderRes : Answer<Packet_S2C_PlunderRes, 2271> {
  u8 result{};
  u8 kind{};  // 2 food, 3 silver
  u32 cooldown{};
  u32 plunderCount{};  // today
  u32 amount{};
  void wire(auto& io) { io(result, kind, cooldown, plunderCount, amount); }
};

// Whether a field is now patrolled.
struct Packet_S2C_PatrolRes : ResultAnswer<Packet_S2C_PatrolRes, 2272> {};

}  // namespace Protocol
