/*
 * Declares the server's answers about the world boss as plain records. The order and types inside
 * each io call are the wire format itself, so moving or resizing a field shifts all that follow
 * it. Some answers repeat fields of the player info: attacksUsed comes again after a battle or a
 * purchase, and damageTotal and autoAttacking after a switch.
 */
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
  // A row takes 166 bytes and is normally read under one length check. A shorter last row is kept
  // from 106 bytes on, with reportHost cut; below that a number or a text's length is incomplete
  // and the row is dropped.
  void wire(auto& io) { io(valueA, damage, reportId, playerName, serverName, reportHost); }
};

// Whether the boss is there.
struct Packet_S2C_CrossServerWorldBossStatus : Answer<Packet_S2C_CrossServerWorldBossStatus, 3887> {
  u32 status{};
  u32 value2{};
  void wire(auto& io) { io(status, value2); }
};

// The player's attacks and achievements.
struct Packet_S2C_CrossServerWorldBossPlayerInfo : Answer<Packet_S2C_CrossServerWorldBossPlayerInfo, 3888> {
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

// The player attacked.
struct Packet_S2C_CrossServerWorldBossBattle : Answer<Packet_S2C_CrossServerWorldBossBattle, 3889> {
  u32 attacksUsed{};
  u64 reportId{};
  void wire(auto& io) { io(attacksUsed, reportId); }
};

// The boss.
struct Packet_S2C_CrossServerWorldBossInfo : Answer<Packet_S2C_CrossServerWorldBossInfo, 3890> {
  u32 bossId{};
  u32 level{};
  void wire(auto& io) { io(bossId, level); }
};

// Attacks were bought.
struct Packet_S2C_CrossServerWorldBossBuyTimes : Answer<Packet_S2C_CrossServerWorldBossBuyTimes, 3891> {
  u32 attacksUsed{};
  u32 lotsBought{};
  void wire(auto& io) { io(attacksUsed, lotsBought); }
};

// Automatic attack was switched.
struct Packet_S2C_CrossServerWorldBossAutoAttack : Answer<Packet_S2C_CrossServerWorldBossAutoAttack, 3892> {
  u32 damageTotal{};
  u32 autoAttacking{};
  void wire(auto& io) { io(damageTotal, autoAttacking); }
};

// An achievement was rewarded.
struct Packet_S2C_CrossServerWorldBossAchieveReward : Answer<Packet_S2C_CrossServerWorldBossAchieveReward, 3893> {
  u32 achievementId{};
  u32 doubled{};
  void wire(auto& io) { io(achievementId, doubled); }
};

// The damage rank.
struct Packet_S2C_CrossServerWorldBossRankInfo : Answer<Packet_S2C_CrossServerWorldBossRankInfo, 3894> {
  u32 ownRank{};
  u32 ownDamage{};
  std::vector<WorldBossRankInfo> entries;
  // Three rows make 12 + 3 * 166 = 510 bytes. Reading ends with the bytes, even if the count
  // promises more.
  void wire(auto& io) { io(ownRank, ownDamage, list32(entries)); }
};

// Has no fields: the empty wire of Answer serves it, and reading it uses up no bytes.
struct Packet_S2C_CrossServerWorldBossSava : Answer<Packet_S2C_CrossServerWorldBossSava, 3895> {};

}  // namespace Protocol
