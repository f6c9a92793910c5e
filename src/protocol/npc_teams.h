#pragma once

// Teams that fight an NPC army together: the group-fight hall and the knight tower (the millennium prison).

#include "protocol/wire.h"

namespace Protocol {

// A team waiting in a hall.
struct NpcMutiBattleTeamInfo {
  Str<30> serverId;  // the leader's server
  Str<36> leaderName;
  u64 teamId{};
  u32 levelLimit{};
  u32 countryLimit{};  // 0 = any
  u32 cropsId{};       // the team's guild
  u8 ownServerOnly{};
  u32 playerCount{};
  u32 teamValueC{};
  u8 passed{};  // 1: joining takes no military order
  Str<30> guildName;
  void wire(auto& io) {
    io(serverId, leaderName, teamId, levelLimit, countryLimit, cropsId, ownServerOnly, playerCount, teamValueC, passed,
       guildName);
  }
};

// A member of such a team.
struct NpcMutiBattlePlayerInfo {
  Str<36> playerName;
  u32 level{};
  Str<30> serverId;
  void wire(auto& io) { io(playerName, level, serverId); }
};

// A player on the prison floor, known by his name and server together.
struct KnightMoveInfo {
  Str<36> playerName;
  Str<30> serverId;
  u32 seconds{};  // of his walk
  u8 gate{};      // 1 to 3
  void wire(auto& io) { io(playerName, serverId, seconds, gate); }
};

struct KnightTowerReward {
  u32 rewardType{};
  u32 rewardValue{};
  void wire(auto& io) { io(rewardType, rewardValue); }
};

// More teams for the hall.
struct Packet_S2C_NpcMutiBattleTeamInfo : Answer<Packet_S2C_NpcMutiBattleTeamInfo, 2687> {
  std::vector<NpcMutiBattleTeamInfo> teams;
  void wire(auto& io) { io(list32(teams)); }
};

// The members of the player's team.
struct Packet_S2C_NpcMutiBattlePlayerInfo : Answer<Packet_S2C_NpcMutiBattlePlayerInfo, 2688> {
  Str<30> serverId;
  u64 createId{};
  std::vector<NpcMutiBattlePlayerInfo> players;
  void wire(auto& io) { io(serverId, createId, list32(players)); }
};

// A team of the hall broke up.
struct Packet_S2C_DismissNpcMutiBattle : Answer<Packet_S2C_DismissNpcMutiBattle, 2690> {
  Str<30> serverId;
  u64 teamId{};
  void wire(auto& io) { io(serverId, teamId); }
};

// A team of the hall grew or shrank.
struct Packet_S2C_NpcMutiBattlePlayerCount : Answer<Packet_S2C_NpcMutiBattlePlayerCount, 2691> {
  Str<30> serverId;
  u64 teamId{};
  u32 playerCount{};
  void wire(auto& io) { io(serverId, teamId, playerCount); }
};

// Whether a group fight may be joined.
struct Packet_S2C_QueryNpcMutiBattle : Answer<Packet_S2C_QueryNpcMutiBattle, 2692> {
  u8 status{};  // 1 = the team can be joined
  u8 members{};
  void wire(auto& io) { io(status, members); }
};

// The player's attacks in group fights.
struct Packet_S2C_MutiNpcAttackInfo : Answer<Packet_S2C_MutiNpcAttackInfo, 2693> {
  u32 giftsEarned{};
  u32 giftsClaimed{};
  u8 attackFlag{};
  void wire(auto& io) { io(giftsEarned, giftsClaimed, attackFlag); }
};

// The knight tower's counters.
struct Packet_S2C_KnightTowerTeamNum : Answer<Packet_S2C_KnightTowerTeamNum, 3108> {
  u32 bossIdent{};
  u32 count{};  // of teams
  u32 num{};    // fights paid for today
  u8 isReConnect{};
  u32 bossLevel{};  // of the running fight
  void wire(auto& io) { io(bossIdent, count, num, isReConnect, bossLevel); }
};

// More teams for the knight tower.
struct Packet_S2C_KnightTowerTeamInfo : Answer<Packet_S2C_KnightTowerTeamInfo, 3109> {
  std::vector<NpcMutiBattleTeamInfo> teams;
  void wire(auto& io) { io(list32(teams)); }
};

// The members of the player's knight team.
struct Packet_S2C_KnightTowerPlayerInfo : Answer<Packet_S2C_KnightTowerPlayerInfo, 3110> {
  Str<30> serverId;
  u64 myTeamId{};
  std::vector<NpcMutiBattlePlayerInfo> players;
  void wire(auto& io) { io(serverId, myTeamId, list32(players)); }
};

// A knight team broke up.
struct Packet_S2C_KnightTowerTeamDismiss : Answer<Packet_S2C_KnightTowerTeamDismiss, 3112> {
  Str<30> serverId;
  u64 teamId{};
  void wire(auto& io) { io(serverId, teamId); }
};

// A knight team grew or shrank.
struct Packet_S2C_KnightTowerPlayerCount : Answer<Packet_S2C_KnightTowerPlayerCount, 3113> {
  Str<30> serverId;
  u64 teamId{};
  u32 playerCount{};
  void wire(auto& io) { io(serverId, teamId, playerCount); }
};

// Players moved on the prison floor.
struct Packet_S2C_KnightTowerPlayerMove : Answer<Packet_S2C_KnightTowerPlayerMove, 3115> {
  std::vector<KnightMoveInfo> moves;
  void wire(auto& io) { io(list32(moves)); }
};

// A player left the prison.
struct Packet_S2C_KnightTowerPlayerLeaveBattle : Answer<Packet_S2C_KnightTowerPlayerLeaveBattle, 3116> {
  Str<36> playerName;
  Str<30> serverId;
  void wire(auto& io) { io(playerName, serverId); }
};

// A player struck the boss.
struct Packet_S2C_KnightTowerPlayerAttack : Answer<Packet_S2C_KnightTowerPlayerAttack, 3117> {
  u32 attackValue{};
  Str<36> playerName;
  Str<30> serverId;
  Str<30> reportServer;
  i32 bossBlood{};  // the damage so far, and -1 in the store before the first blow
  u64 reportId{};
  void wire(auto& io) { io(attackValue, playerName, serverId, reportServer, bossBlood, reportId); }
};

// The end of a prison fight.
struct Packet_S2C_KnightTowerResult : Answer<Packet_S2C_KnightTowerResult, 3118> {
  u32 resultValue{};
  u8 result{};
  std::vector<KnightTowerReward> rewards;
  void wire(auto& io) { io(resultValue, result, list32(rewards)); }
};

// The player is back in a running prison fight.
struct Packet_S2C_KnightTowerReconnect : Answer<Packet_S2C_KnightTowerReconnect, 3119> {
  u32 reconnectValue{};
  u32 seconds{};
  Stamp receivedAt;
  i32 bossBlood{};
  u32 ownAttacks{};
  void wire(auto& io) { io(reconnectValue, seconds, receivedAt, bossBlood, ownAttacks); }
  i64 left() const { return Countdown{seconds, receivedAt}.left(); }
};

// A team mate is back.
struct Packet_S2C_KnightTowerReconnectNotice : Answer<Packet_S2C_KnightTowerReconnectNotice, 3120> {
  Str<36> playerName;
  Str<30> serverId;
  void wire(auto& io) { io(playerName, serverId); }
};

// The team was left.
struct Packet_S2C_MutiNpcBattleLeave : Answer<Packet_S2C_MutiNpcBattleLeave, 2689> {};

struct Packet_S2C_KnightTowerPlayerLeave : Answer<Packet_S2C_KnightTowerPlayerLeave, 3111> {};

struct Packet_S2C_KnightTowerTeamStart : Answer<Packet_S2C_KnightTowerTeamStart, 3114> {};

}  // namespace Protocol
