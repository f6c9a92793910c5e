#pragma once

// Team battles of guilds for the world areas: who applies, who fights on which side.

#include "protocol/wire.h"

namespace Protocol {

// One player of a team battle.
struct MutiBattlerAttackerData {
  Str<36> playerName;
  u8 attackBoost{};
  u8 defenceBoost{};
  void wire(auto& io) { io(playerName, attackBoost, defenceBoost); }
};

// One announced battle.
struct CropsBattle {
  u32 battleId{};
  u32 year{};
  u8 season{};
  u8 hour{};
  u8 minute{};
  u32 battleValue2{};
  u32 defenderKind{};
  Str<30> attackName;
  Str<30> defenseName;
  void wire(auto& io) { io(battleId, year, season, hour, minute, battleValue2, defenderKind, attackName, defenseName); }
};

// The team was inspired.
struct Packet_S2C_MutiBattleInspire : Answer<Packet_S2C_MutiBattleInspire, 2253> {
  u8 inspireResult{};
  u8 inspireKind{};  // 1 to 4
  u32 inspireCdSeconds{};
  void wire(auto& io) { io(inspireResult, inspireKind, inspireCdSeconds); }
};

// The battles announced for one area.
struct Packet_S2C_MutiBattleMsg : Answer<Packet_S2C_MutiBattleMsg, 2254> {
  u32 groupId{};  // the area
  std::vector<CropsBattle> battles;
  void wire(auto& io) { io(groupId, list16(battles)); }
};

// A player has joined, left or changed.
struct Packet_S2C_MutiBattleChage : Answer<Packet_S2C_MutiBattleChage, 2255> {
  u8 changeByte{};
  u8 changeType{};  // 0 joined, 1 left, 2 changed
  u8 side{};        // 1 attack, 2 defence
  MutiBattlerAttackerData player;
  void wire(auto& io) { io(changeByte, changeType, side, player); }
};

// The players of one side.
struct Packet_S2C_MutiBattlerPVPAttackerData : Answer<Packet_S2C_MutiBattlerPVPAttackerData, 2256> {
  u8 dataByte{};
  u8 side{};  // 1 attack, 2 defence
  std::vector<MutiBattlerAttackerData> players;
  void wire(auto& io) { io(dataByte, side, list8(players)); }
};

// The player's own state in a team battle.
struct Packet_S2C_MutiBattlerPVPAddRep : Answer<Packet_S2C_MutiBattlerPVPAddRep, 2257> {
  u8 addResult{};
  u32 battleId{};
  Raw<4> inspireFlags{};
  u8 attackBoost{};
  u8 defenceBoost{};
  Countdown inspireCdSeconds;
  Countdown waitSeconds;
  void wire(auto& io) {
    io(addResult, battleId, inspireFlags, attackBoost, defenceBoost, inspireCdSeconds, waitSeconds);
  }
};

// The player has joined or quit.
struct Packet_S2C_HandleJoinOrQuitRes : Answer<Packet_S2C_HandleJoinOrQuitRes, 2281> {
  u8 kind{};  // 1 = join
  u8 result{};
  void wire(auto& io) { io(kind, result); }
};

// A member has applied.
struct Packet_S2C_AddMemberMutilBattle : Answer<Packet_S2C_AddMemberMutilBattle, 2282> {
  u32 areaId{};
  u8 position{};  // in the guild
  u8 hour{};
  u8 minute{};
  u64 memberId{};
  Str<36> memberName;
  void wire(auto& io) { io(areaId, position, hour, minute, memberId, memberName); }
};

// One applicant.
struct PlayerInfo_T {
  u64 playerId{};
  u8 position{};  // in the guild
  Str<36> name;
  u8 spare{};
  void wire(auto& io) { io(playerId, position, name, spare); }
};

// The applicants for a battle.
struct Packet_S2C_LoadMemberInfoFromMutilBattle : Answer<Packet_S2C_LoadMemberInfoFromMutilBattle, 2283> {
  u16 value{};
  u32 areaId{};
  u8 hour{};
  u8 minute{};
  std::vector<PlayerInfo_T> players;
  void wire(auto& io) { io(value, areaId, hour, minute, list16(players)); }
};

// The details of one applicant.
struct Packet_S2C_LoadSingleMemberFromMutiBattle : Answer<Packet_S2C_LoadSingleMemberFromMutiBattle, 2284> {
  u32 spare{};
  u64 memberId{};
  Str<36> memberName;
  u8 position{};
  u32 level{};
  u32 contribution{};
  u32 rank{};
  u32 memberExtra{};
  u32 worldId{};
  u32 areaIndex{};
  void wire(auto& io) {
    io(spare, memberId, memberName, position, level, contribution, rank, memberExtra, worldId, areaIndex);
  }
};

// Who may apply.
struct Packet_S2C_GetMutiBattleLimit : Answer<Packet_S2C_GetMutiBattleLimit, 2285> {
  u32 level{};
  u8 position{};
  void wire(auto& io) { io(level, position); }
};

// An applicant has left.
struct Packet_S2C_DelMemberMutiBattle : Answer<Packet_S2C_DelMemberMutiBattle, 2327> {
  u64 memberId{};
  u32 areaId{};
  u8 hour{};
  u8 minute{};
  void wire(auto& io) { io(memberId, areaId, hour, minute); }
};

// Whether the player has applied already.
struct Packet_S2C_HasApplyedMutiBattle : Answer<Packet_S2C_HasApplyedMutiBattle, 2328> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

}  // namespace Protocol
