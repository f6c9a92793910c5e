#pragma once

// The cross-server world boss.

#include "protocol/wire.h"

namespace Protocol {

// A row of the damage rank.
struct WorldBossRankInfo {
  u32 valueA{};
  u32 valueB{};
  u64 reportId{};
  Str<36> playerName;
  Str<48> serverName;
  Str<60> text;
  void wire(auto& io) { io(valueA, valueB, reportId, playerName, serverName, text); }
};

// 3887: Whether the boss is there.
struct Packet_S2C_CrossServerWorldBossStatus : Answer<Packet_S2C_CrossServerWorldBossStatus> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// 3888: The player's attacks and achievements.
struct Packet_S2C_CrossServerWorldBossPlayerInfo : Answer<Packet_S2C_CrossServerWorldBossPlayerInfo> {
  u32 autoValue{};
  u32 value2{};
  u32 battleValue{};
  u32 buyValue{};
  u32 autoValue2{};
  std::vector<u32> achievementIds;
  void wire(auto& io) { io(autoValue, value2, battleValue, buyValue, autoValue2, list16(achievementIds)); }
};

// 3889: The player attacked.
struct Packet_S2C_CrossServerWorldBossBattle : Answer<Packet_S2C_CrossServerWorldBossBattle> {
  u32 battleValue{};
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(battleValue, value1, value2); }
};

// 3890: The boss.
struct Packet_S2C_CrossServerWorldBossInfo : Answer<Packet_S2C_CrossServerWorldBossInfo> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// 3891: Attacks were bought.
struct Packet_S2C_CrossServerWorldBossBuyTimes : Answer<Packet_S2C_CrossServerWorldBossBuyTimes> {
  u32 battleValue{};
  u32 buyValue{};
  void wire(auto& io) { io(battleValue, buyValue); }
};

// 3892: Automatic attack was switched.
struct Packet_S2C_CrossServerWorldBossAutoAttack : Answer<Packet_S2C_CrossServerWorldBossAutoAttack> {
  u32 autoValue{};
  u32 autoValue2{};
  void wire(auto& io) { io(autoValue, autoValue2); }
};

// 3893: An achievement was rewarded.
struct Packet_S2C_CrossServerWorldBossAchieveReward : Answer<Packet_S2C_CrossServerWorldBossAchieveReward> {
  u32 achievementId{};
  u32 value{};
  void wire(auto& io) { io(achievementId, value); }
};

// 3894: The damage rank.
struct Packet_S2C_CrossServerWorldBossRankInfo : Answer<Packet_S2C_CrossServerWorldBossRankInfo> {
  u32 valueA{};
  u32 valueB{};
  std::vector<WorldBossRankInfo> entries;
  void wire(auto& io) { io(valueA, valueB, list32(entries)); }
};

}  // namespace Protocol
