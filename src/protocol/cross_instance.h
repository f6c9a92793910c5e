#pragma once

// The cross-server instance (the ancient battle).

#include "protocol/wire.h"

namespace Protocol {

// A player of the instance.
struct CrossInsPlayerInfo {
  u64 playerId{};
  u32 value1{};
  u32 value2{};
  u32 value3{};
  u32 value4{};
  Str<36> playerName;
  Str<30> serverId;
  Str<48> serverName;
  void wire(auto& io) { io(playerId, value1, value2, value3, value4, playerName, serverId, serverName); }
};

// An entry on an enemy's card.
struct CrossInsEnemyEntry {
  u8 kind{};
  u32 amount{};
  void wire(auto& io) { io(kind, amount); }
};

// An enemy's card.
struct CrossInsEnemy {
  u64 playerId{};
  Str<30> serverId;
  u32 value1{};
  u32 value2{};
  u32 value3{};
  u32 value4{};
  u32 value5{};
  u32 value6{};
  Str<36> playerName;
  Str<48> serverName;
  std::vector<CrossInsEnemyEntry> entries;
  void wire(auto& io) {
    io(playerId, serverId, value1, value2, value3, value4, value5, value6, playerName, serverName, list16(entries, 5));
  }
};

// 3797: The state of the matching.
struct Packet_S2C_CrossInstanceMatching : Answer<Packet_S2C_CrossInstanceMatching> {
  u32 value1{};
  u32 value2{};
  u32 value3{};
  void wire(auto& io) { io(value1, value2, value3); }
};

// 3798: The player's standing and the others.
struct Packet_S2C_CrossInstancePlayerInfo : Answer<Packet_S2C_CrossInstancePlayerInfo> {
  u32 value1{};
  u32 value2{};
  u32 value3{};
  u32 value4{};
  u32 times{};  // attempts left or bought
  std::vector<CrossInsPlayerInfo> players;
  void wire(auto& io) { io(value1, value2, value3, value4, times, list32(players)); }
};

// 3799: The state of the instance.
struct Packet_S2C_CrossInstanceInfo : Answer<Packet_S2C_CrossInstanceInfo> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// 3800: The player may not enter.
struct Packet_S2C_CrossInstanceEnterError : Answer<Packet_S2C_CrossInstanceEnterError> {};

// 3801: Enemies that were looked up.
struct Packet_S2C_CrossInstanceLookup : Answer<Packet_S2C_CrossInstanceLookup> {
  u32 value{};
  std::vector<CrossInsEnemy> enemies;
  void wire(auto& io) { io(value, list16(enemies)); }
};

// 3802: The player's fight.
struct Packet_S2C_CrossInstanceBattleResult : Answer<Packet_S2C_CrossInstanceBattleResult> {
  u32 valueA{};
  u32 valueB{};
  u64 reportId{};
  Str<30> text;
  void wire(auto& io) { io(valueA, valueB, reportId, text); }
};

// 3803: Another fight has ended.
struct Packet_S2C_CrossInstanceBattleResultNotice : Answer<Packet_S2C_CrossInstanceBattleResultNotice> {
  u32 value1{};
  u32 value2{};
  u32 value3{};
  u32 value4{};
  u32 value5{};
  u32 value6{};
  u32 value7{};
  u32 value8{};
  u64 reportId{};
  Str<30> text;
  void wire(auto& io) { io(value1, value2, value3, value4, value5, value6, value7, value8, reportId, text); }
};

// 3804: A reward was drawn.
struct Packet_S2C_CrossInstanceBattleReward : Answer<Packet_S2C_CrossInstanceBattleReward> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// 3805: Attempts were bought.
struct Packet_S2C_CrossInstanceBuyTimes : Answer<Packet_S2C_CrossInstanceBuyTimes> {
  u32 valueA{};
  u32 times{};
  void wire(auto& io) { io(valueA, times); }
};

}  // namespace Protocol
