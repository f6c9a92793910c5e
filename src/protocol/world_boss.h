#pragma once

// The cross-server world boss.

#include "protocol/wire.h"

namespace Protocol {

// A row of the damage rank.
struct WorldBossRankInfo {
  u32 valueA{};
  u32 damage{};
  u64 reportId{};
  Str<36> playerName;
  Str<48> serverName;
  Str<60> reportHost;
  void wire(auto& io) { io(valueA, damage, reportId, playerName, serverName, reportHost); }
};

// 3887: Whether the boss is there.
struct Packet_S2C_CrossServerWorldBossStatus : Answer<Packet_S2C_CrossServerWorldBossStatus> {
  u32 status{};
  u32 value2{};
  void wire(auto& io) { io(status, value2); }
};

// 3888: The player's attacks and achievements.
struct Packet_S2C_CrossServerWorldBossPlayerInfo : Answer<Packet_S2C_CrossServerWorldBossPlayerInfo> {
  u32 damageTotal{};
  u32 autoAllowance{};
  u32 attacksUsed{};
  u32 lotsBought{};
  u32 autoAttacking{};
  std::vector<u32> achievementIds;
  void wire(auto& io) {
    io(damageTotal, autoAllowance, attacksUsed, lotsBought, autoAttacking, list16(achievementIds));
  }
};

// 3889: The player attacked.
struct Packet_S2C_CrossServerWorldBossBattle : Answer<Packet_S2C_CrossServerWorldBossBattle> {
  u32 attacksUsed{};
  u64 reportId{};
  void wire(auto& io) { io(attacksUsed, reportId); }
};

// 3890: The boss.
struct Packet_S2C_CrossServerWorldBossInfo : Answer<Packet_S2C_CrossServerWorldBossInfo> {
  u32 bossId{};
  u32 level{};
  void wire(auto& io) { io(bossId, level); }
};

// 3891: Attacks were bought.
struct Packet_S2C_CrossServerWorldBossBuyTimes : Answer<Packet_S2C_CrossServerWorldBossBuyTimes> {
  u32 attacksUsed{};
  u32 lotsBought{};
  void wire(auto& io) { io(attacksUsed, lotsBought); }
};

// 3892: Automatic attack was switched.
struct Packet_S2C_CrossServerWorldBossAutoAttack : Answer<Packet_S2C_CrossServerWorldBossAutoAttack> {
  u32 damageTotal{};
  u32 autoAttacking{};
  void wire(auto& io) { io(damageTotal, autoAttacking); }
};

// 3893: An achievement was rewarded.
struct Packet_S2C_CrossServerWorldBossAchieveReward : Answer<Packet_S2C_CrossServerWorldBossAchieveReward> {
  u32 achievementId{};
  u32 doubled{};
  void wire(auto& io) { io(achievementId, doubled); }
};

// 3894: The damage rank.
struct Packet_S2C_CrossServerWorldBossRankInfo : Answer<Packet_S2C_CrossServerWorldBossRankInfo> {
  u32 ownRank{};
  u32 ownDamage{};
  std::vector<WorldBossRankInfo> entries;
  void wire(auto& io) { io(ownRank, ownDamage, list32(entries)); }
};

}  // namespace Protocol
