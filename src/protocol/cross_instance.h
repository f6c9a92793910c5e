#pragma once

// The cross-server instance (the ancient battle).

#include "protocol/wire.h"

namespace Protocol {

// A player of the instance.
struct CrossInsPlayerInfo {
  u64 playerId{};
  u32 rowValue{};
  u32 level{};
  i32 seatExpiry{};  // by the server's clock; -1 = never
  u32 memberProgress{};
  Str<36> playerName;
  Str<30> serverId;
  Str<48> serverName;
  void wire(auto& io) { io(playerId, rowValue, level, seatExpiry, memberProgress, playerName, serverId, serverName); }
};

// A general in an enemy's formation.
struct CrossInsEnemyEntry {
  u8 position{};
  u32 generalId{};
  void wire(auto& io) { io(position, generalId); }
};

// An enemy's card.
struct CrossInsEnemy {
  u64 playerId{};
  Str<30> serverId;
  i32 power{};
  i32 level{};
  u32 enemyState{};
  u32 headKind{};
  u32 headId{};
  u32 formationId{};
  Str<36> playerName;
  Str<48> serverName;
  std::vector<CrossInsEnemyEntry> generals;
  void wire(auto& io) {
    io(playerId, serverId, power, level, enemyState, headKind, headId, formationId, playerName, serverName,
       list16(generals, 5));
  }
};

// The state of the matching.
struct Packet_S2C_CrossInstanceMatching : Answer<Packet_S2C_CrossInstanceMatching, 3797> {
  u32 value1{};
  u32 matchedCount{};
  u32 enterTime{};
  void wire(auto& io) { io(value1, matchedCount, enterTime); }
};

// The player's standing and the others.
struct Packet_S2C_CrossInstancePlayerInfo : Answer<Packet_S2C_CrossInstancePlayerInfo, 3798> {
  u32 value1{};
  u32 closeTime{};
  u32 pendingSeatCount{};
  u32 teamProgress{};
  u32 boughtAttacks{};
  std::vector<CrossInsPlayerInfo> players;
  void wire(auto& io) { io(value1, closeTime, pendingSeatCount, teamProgress, boughtAttacks, list32(players)); }
};

// The state of the instance.
struct Packet_S2C_CrossInstanceInfo : Answer<Packet_S2C_CrossInstanceInfo, 3799> {
  i32 enterReady{};   // above 0 when the client is to enter
  i32 matchResult{};  // -1: none
  void wire(auto& io) { io(enterReady, matchResult); }
};

// The player may not enter.
struct Packet_S2C_CrossInstanceEnterError : Answer<Packet_S2C_CrossInstanceEnterError, 3800> {};

// Enemies that were looked up.
struct Packet_S2C_CrossInstanceLookup : Answer<Packet_S2C_CrossInstanceLookup, 3801> {
  u32 stageIndex{};
  std::vector<CrossInsEnemy> enemies;
  void wire(auto& io) { io(stageIndex, list16(enemies)); }
};

// The player's fight.
struct Packet_S2C_CrossInstanceBattleResult : Answer<Packet_S2C_CrossInstanceBattleResult, 3802> {
  u32 valueA{};
  u32 teamProgress{};
  u64 reportId{};
  Str<30> reportServer;
  void wire(auto& io) { io(valueA, teamProgress, reportId, reportServer); }
};

// The fight of a member has ended.
struct Packet_S2C_CrossInstanceBattleResultNotice : Answer<Packet_S2C_CrossInstanceBattleResultNotice, 3803> {
  u32 resultKind{};
  u32 stageIndex{};
  u32 seatFlag{};
  u32 personalReward{};
  u32 teamReward{};
  i32 specialRewardIndex{};
  u32 outcome{};
  u32 value8{};
  u64 playerId{};
  Str<30> serverId;
  void wire(auto& io) {
    io(resultKind, stageIndex, seatFlag, personalReward, teamReward, specialRewardIndex, outcome, value8, playerId,
       serverId);
  }
};

// The stages whose reward the player has, a bit each.
struct Packet_S2C_CrossInstanceBattleReward : Answer<Packet_S2C_CrossInstanceBattleReward, 3804> {
  u32 rewardFlags{};
  u32 value2{};
  void wire(auto& io) { io(rewardFlags, value2); }
};

// Attempts were bought.
struct Packet_S2C_CrossInstanceBuyTimes : Answer<Packet_S2C_CrossInstanceBuyTimes, 3805> {
  u32 valueA{};
  u32 boughtAttacks{};
  void wire(auto& io) { io(valueA, boughtAttacks); }
};

}  // namespace Protocol
