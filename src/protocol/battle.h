#pragma once

// How a battle has ended, and what it dropped.

#include "protocol/result.h"

namespace Protocol {

// A battle was fought.
struct Packet_S2C_BattleRes : Answer<Packet_S2C_BattleRes, 2263> {
  u8 result{};
  u64 reportKey{};
  u32 coolDownSeconds{};
  Str<30> serverId;  // who keeps the report, empty for the own server
  void wire(auto& io) { io(result, reportKey, coolDownSeconds, serverId); }
};

// Why no battle was fought.
struct Packet_S2C_BattleFaield : Answer<Packet_S2C_BattleFaield, 2264> {
  u8 failCode{};
  void wire(auto& io) { io(failCode); }
};

// Whether a team battle was declared.
struct Packet_S2C_BattleApplyRes : ResultAnswer<Packet_S2C_BattleApplyRes, 2265> {};

// What a battle dropped.
struct Packet_S2C_BattleDropedInfo : Answer<Packet_S2C_BattleDropedInfo, 2266> {
  u32 result{};  // 3 = won
  u32 dropValue2{};
  u32 merit{};
  u32 itemId{};
  u32 rewardId{};
  u32 rewardCount{};
  u32 materialId{};
  u32 dropValue8{};
  u32 skillCardId{};
  u32 skillCardCount{};
  void wire(auto& io) {
    io(result, dropValue2, merit, itemId, rewardId, rewardCount, materialId, dropValue8, skillCardId, skillCardCount);
  }
};

}  // namespace Protocol
