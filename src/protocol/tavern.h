#pragma once

// The tavern, its guests and the attribute points won there.

#include "protocol/wire.h"

namespace Protocol {

// A guest.
struct TavernNpcInfo {
  u8 kind{};
  u32 npcId{};
  void wire(auto& io) { io(kind, npcId); }
};

// A special general.
struct TavernImmortalNpcInfo {
  u32 generalId{};
  u32 visitTimes{};
  u32 immortalState{};  // only the low byte counts
  void wire(auto& io) { io(generalId, visitTimes, immortalState); }
};

inline constexpr size_t kTavernSeats = 3;

// The guests were refreshed.
struct Packet_S2C_TavernFlashRes : Answer<Packet_S2C_TavernFlashRes, 2437> {
  u8 flashCount{};
  u32 flashValue{};
  void wire(auto& io) { io(flashCount, flashValue); }
};

// The talks left.
struct Packet_S2C_TavernTalkRes : Answer<Packet_S2C_TavernTalkRes, 2438> {
  u8 result{};
  u32 talkCount{};
  void wire(auto& io) { io(result, talkCount); }
};

// The state of the tavern.
struct Packet_S2C_TavernLoadTavernInfo : Answer<Packet_S2C_TavernLoadTavernInfo, 2439> {
  u32 progress{};  // out of 100
  u32 cityId{};
  u32 talkTimes{};
  std::vector<TavernImmortalNpcInfo> immortals;
  std::vector<TavernNpcInfo> npcs;
  void wire(auto& io) { io(progress, cityId, talkTimes, list32(immortals), list8(npcs, kTavernSeats)); }
};

// The guests of another city.
struct Packet_S2C_TavernLookForOtherCity : Answer<Packet_S2C_TavernLookForOtherCity, 2440> {
  u32 progress{};
  u32 cityId{};
  std::vector<TavernNpcInfo> npcs;
  void wire(auto& io) { io(progress, cityId, list8(npcs, kTavernSeats)); }
};

// How a talk went.
struct Packet_S2C_TavernTalkWithNpc : Answer<Packet_S2C_TavernTalkWithNpc, 2441> {
  u8 talkResult{};
  i16 talkTimes{};
  u8 npcKind{};
  u32 npcId{};
  void wire(auto& io) { io(talkResult, talkTimes, npcKind, npcId); }
};

// The guests who came for a drink.
struct Packet_S2C_TavernInviteForDrink : Answer<Packet_S2C_TavernInviteForDrink, 2442> {
  u32 progress{};
  std::vector<TavernNpcInfo> npcs;
  void wire(auto& io) { io(progress, list8(npcs, kTavernSeats)); }
};

// The guests who came on request.
struct Packet_S2C_TavernRequestImmortal : Answer<Packet_S2C_TavernRequestImmortal, 2446> {
  u32 progress{};
  std::vector<TavernNpcInfo> npcs;
  void wire(auto& io) { io(progress, list8(npcs, kTavernSeats)); }
};

// A general's points of one kind were set.
struct Packet_S2C_TavernAllocatePoints : Answer<Packet_S2C_TavernAllocatePoints, 2443> {
  u32 generalId{};
  u8 attrKind{};  // 7, 27, 28 or 29
  u32 points{};
  u32 talkTimes{};
  void wire(auto& io) { io(generalId, attrKind, points, talkTimes); }
};

// Points of the pool went to a general.
struct Packet_S2C_TavernAttriAdd : Answer<Packet_S2C_TavernAttriAdd, 2444> {
  u32 generalId{};
  u32 attrKind{};
  u32 points{};
  void wire(auto& io) { io(generalId, attrKind, points); }
};

// The free looks and invites used today.
struct Packet_S2C_TavernFreeExpireTime : Answer<Packet_S2C_TavernFreeExpireTime, 2445> {
  u32 looksUsed{};
  u32 invitesUsed{};
  void wire(auto& io) { io(looksUsed, invitesUsed); }
};

// How the visit to a special general went.
struct Packet_S2C_ExtraTavernGeneralState : Answer<Packet_S2C_ExtraTavernGeneralState, 4055> {
  u8 immortalState{};  // 0 = failed
  u32 generalId{};
  u32 stateValue{};
  void wire(auto& io) { io(immortalState, generalId, stateValue); }
};

}  // namespace Protocol
