#pragma once

// Answers that have no handler: the one window that asked reads them from the notification of their id. What the
// numbers called value mean, only a real server can confirm.

#include "protocol/bag.h"

namespace Protocol {

// One run of a repeated campaign battle.
struct SinglePveBattleRes : Record<SinglePveBattleRes> {
  u64 battleId{};
  u32 value1{};
  u32 value2{};
  u32 shownValue{};
  u8 outcome{};  // 3 won, 4 lost, 5 drawn
  void wire(auto& io) { io(battleId, value1, value2, shownValue, outcome); }
};

struct BattleDropedInfo : Record<BattleDropedInfo> {
  std::array<u32, 8> values{};
  void wire(auto& io) { io(values); }
};

struct Packet_S2C_RepeatedPveBattleRes : Answer<Packet_S2C_RepeatedPveBattleRes, 2493> {
  u8 result{};  // 0 and 2 stop the runs
  std::vector<SinglePveBattleRes> runs;
  std::vector<BattleDropedInfo> drops;
  void wire(auto& io) { io(result, list32(runs), list32(drops)); }
};

// Pieces of a general's own weapon were sold.
struct Packet_S2C_ExclusvieWeaponDecomposePatch : Answer<Packet_S2C_ExclusvieWeaponDecomposePatch, 3982> {
  u32 value{};
  u32 count{};
  void wire(auto& io) { io(value, count); }
};

struct Packet_S2C_TokenSell_Ack : Answer<Packet_S2C_TokenSell_Ack, 4027> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

struct Packet_S2C_UseTokenBox_Ack : Answer<Packet_S2C_UseTokenBox_Ack, 4033> {
  u32 result{};  // not 0 = success
  u32 value{};
  void wire(auto& io) { io(result, value); }
};

// What a general's extra attributes are made of.
struct Packet_S2C_GeneralAttrCompositions : Answer<Packet_S2C_GeneralAttrCompositions, 4063> {
  std::array<std::array<f64, 8>, 3> groups{};
  void wire(auto& io) { io(groups); }
};

struct Packet_S2C_ComposeBattleFlag : Answer<Packet_S2C_ComposeBattleFlag, 4387> {
  u32 value1{};
  u32 itemId{};
  u32 value2{};
  void wire(auto& io) { io(value1, itemId, value2); }
};

struct Packet_S2C_EquipmentEnchanting : Answer<Packet_S2C_EquipmentEnchanting, 4389> {
  u32 dbId{};
  Enchants enchants;
  void wire(auto& io) { io(dbId, enchants); }
};

struct Packet_S2C_EquipmentWashingLock : Answer<Packet_S2C_EquipmentWashingLock, 4390> {
  u32 dbId{};
  u32 washLock{};
  void wire(auto& io) { io(dbId, washLock); }
};

// The wish lantern.
struct Packet_S2C_WishInfo : Answer<Packet_S2C_WishInfo, 4418> {
  u32 ordinaryUsed{};  // today, of 4
  u32 seniorChances{};
  u32 progress{};  // 0 to 100
  u32 wishKind{};  // 0 none, 1 ordinary, 2 senior
  u32 seniorUsed{};
  u32 value1{};
  u32 value2{};
  u32 helpTime{};  // server time from which help may be asked again
  void wire(auto& io) { io(ordinaryUsed, seniorChances, progress, wishKind, seniorUsed, value1, value2, helpTime); }
};

}  // namespace Protocol
