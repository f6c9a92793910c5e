#pragma once

// How a battle has ended, and what it dropped.

#include "protocol/result.h"

namespace Protocol {

// A battle was fought.
struct Packet_S2C_BattleRes : Answer<Packet_S2C_BattleRes> {
  u8 result{};
  u64 reportKey{};
  u32 coolDownSeconds{};
  Str<30> serverId;  // who keeps the report, empty for the own server
  void wire(auto& io) { io(result, reportKey, coolDownSeconds, serverId); }
};

// Why no battle was fought.
struct Packet_S2C_BattleFaield : Answer<Packet_S2C_BattleFaield> {
  u8 failCode{};
  void wire(auto& io) { io(failCode); }
};

// Whether a team battle was declared.
struct Packet_S2C_BattleApplyRes : ResultAnswer<Packet_S2C_BattleApplyRes> {};

// What a battle dropped.
struct Packet_S2C_BattleDropedInfo : Answer<Packet_S2C_BattleDropedInfo> {
  u32 dropKind{};  // 3 = a skill card
  u32 dropValue2{};
  u32 dropValue3{};
  u32 dropValue4{};
  u32 dropValue5{};
  u32 dropValue6{};
  u32 dropValue7{};
  u32 dropValue8{};
  u32 dropItemId{};
  u32 dropCount{};
  void wire(auto& io) {
    io(dropKind, dropValue2, dropValue3, dropValue4, dropValue5, dropValue6, dropValue7, dropValue8, dropItemId,
       dropCount);
  }
};

}  // namespace Protocol
