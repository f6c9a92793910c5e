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

// 2687: More teams for the hall.
struct Packet_S2C_NpcMutiBattleTeamInfo : Answer<Packet_S2C_NpcMutiBattleTeamInfo> {
  std::vector<NpcMutiBattleTeamInfo> teams;
  void wire(auto& io) { io(list32(teams)); }
};

// 2688: The members of the player's team.
struct Packet_S2C_NpcMutiBattlePlayerInfo : Answer<Packet_S2C_NpcMutiBattlePlayerInfo> {
  Str<30> serverId;
  u64 createId{};
  std::vector<NpcMutiBattlePlayerInfo> players;
  void wire(auto& io) { io(serverId, createId, list32(players)); }
};

// 2690: A team of the hall broke up.
struct Packet_S2C_DismissNpcMutiBattle : Answer<Packet_S2C_DismissNpcMutiBattle> {
  Str<30> serverId;
  u64 teamId{};
  void wire(auto& io) { io(serverId, teamId); }
};

// 2691: A team of the hall grew or shrank.
struct Packet_S2C_NpcMutiBattlePlayerCount : Answer<Packet_S2C_NpcMutiBattlePlayerCount> {
  Str<30> serverId;
  u64 teamId{};
  u32 playerCount{};
  void wire(auto& io) { io(serverId, teamId, playerCount); }
};

// 2692: Whether a group fight may be joined.
struct Packet_S2C_QueryNpcMutiBattle : Answer<Packet_S2C_QueryNpcMutiBattle> {
  u8 status{};  // 1 = the team can be joined
  u8 members{};
  void wire(auto& io) { io(status, members); }
};

// 2693: The player's attacks in group fights.
struct Packet_S2C_MutiNpcAttackInfo : Answer<Packet_S2C_MutiNpcAttackInfo> {
  u32 giftsEarned{};
  u32 giftsClaimed{};
  u8 attackFlag{};
  void wire(auto& io) { io(giftsEarned, giftsClaimed, attackFlag); }
};

// 3108: The knight tower's counters.
struct Packet_S2C_KnightTowerTeamNum : Answer<Packet_S2C_KnightTowerTeamNum> {
  u32 bossIdent{};
  u32 count{};  // of teams
  u32 num{};    // fights paid for today
  u8 isReConnect{};
  u32 bossLevel{};  // of the running fight
  void wire(auto& io) { io(bossIdent, count, num, isReConnect, bossLevel); }
};

// 3109: More teams for the knight tower.
struct Packet_S2C_KnightTowerTeamInfo : Answer<Packet_S2C_KnightTowerTeamInfo> {
  std::vector<NpcMutiBattleTeamInfo> teams;
  void wire(auto& io) { io(list32(teams)); }
};

// 3110: The members of the player's knight team.
struct Packet_S2C_KnightTowerPlayerInfo : Answer<Packet_S2C_KnightTowerPlayerInfo> {
  Str<30> serverId;
  u64 myTeamId{};
  std::vector<NpcMutiBattlePlayerInfo> players;
  void wire(auto& io) { io(serverId, myTeamId, list32(players)); }
};

// 3112: A knight team broke up.
struct Packet_S2C_KnightTowerTeamDismiss : Answer<Packet_S2C_KnightTowerTeamDismiss> {
  Str<30> serverId;
  u64 teamId{};
  void wire(auto& io) { io(serverId, teamId); }
};

// 3113: A knight team grew or shrank.
struct Packet_S2C_KnightTowerPlayerCount : Answer<Packet_S2C_KnightTowerPlayerCount> {
  Str<30> serverId;
  u64 teamId{};
  u32 playerCount{};
  void wire(auto& io) { io(serverId, teamId, playerCount); }
};

// 3115: Players moved on the prison floor.
struct Packet_S2C_KnightTowerPlayerMove : Answer<Packet_S2C_KnightTowerPlayerMove> {
  std::vector<KnightMoveInfo> moves;
  void wire(auto& io) { io(list32(moves)); }
};

// 3116: A player left the prison.
struct Packet_S2C_KnightTowerPlayerLeaveBattle : Answer<Packet_S2C_KnightTowerPlayerLeaveBattle> {
  Str<36> playerName;
  Str<30> serverId;
  void wire(auto& io) { io(playerName, serverId); }
};

// 3117: A player struck the boss.
struct Packet_S2C_KnightTowerPlayerAttack : Answer<Packet_S2C_KnightTowerPlayerAttack> {
  u32 attackValue{};
  Str<36> playerName;
  Str<30> serverId;
  Str<30> reportServer;
  i32 bossBlood{};  // the damage so far, and -1 in the store before the first blow
  u64 reportId{};
  void wire(auto& io) { io(attackValue, playerName, serverId, reportServer, bossBlood, reportId); }
};

// 3118: The end of a prison fight.
struct Packet_S2C_KnightTowerResult : Answer<Packet_S2C_KnightTowerResult> {
  u32 resultValue{};
  u8 result{};
  std::vector<KnightTowerReward> rewards;
  void wire(auto& io) { io(resultValue, result, list32(rewards)); }
};

// 3119: The player is back in a running prison fight.
struct Packet_S2C_KnightTowerReconnect : Answer<Packet_S2C_KnightTowerReconnect> {
  u32 reconnectValue{};
  u32 seconds{};
  Stamp receivedAt;
  i32 bossBlood{};
  u32 ownAttacks{};
  void wire(auto& io) { io(reconnectValue, seconds, receivedAt, bossBlood, ownAttacks); }
  i64 left() const { return Countdown{seconds, receivedAt}.left(); }
};

// 3120: A team mate is back.
struct Packet_S2C_KnightTowerReconnectNotice : Answer<Packet_S2C_KnightTowerReconnectNotice> {
  Str<36> playerName;
  Str<30> serverId;
  void wire(auto& io) { io(playerName, serverId); }
};

}  // namespace Protocol
