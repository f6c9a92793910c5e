#pragma once

// The five kinds of elite campaign, and the counts of instance NPCs.

#include "protocol/wire.h"

namespace Protocol {

// A reward behind an elite card. Only a real server can confirm that the id comes before the value.
struct EliteReward {
  u32 rewardType{};
  u32 rewardId{};  // of a material
  u32 rewardValue{};
  void wire(auto& io) { io(rewardType, rewardId, rewardValue); }
};

// How often an instance NPC may still be fought.
struct InstanceNpcNum {
  i32 battlesLeft{};  // below 0: only on its map
  i32 resetsUsed{};
  void wire(auto& io) { io(battlesLeft, resetsUsed); }
};

// Progress through the elite campaign.
struct Packet_S2C_EliteInstanceProcess : Answer<Packet_S2C_EliteInstanceProcess, 3247> {
  u32 processValue{};
  u32 processTotal{};
  void wire(auto& io) { io(processValue, processTotal); }
};

// One kind of elite campaign.
struct Packet_S2C_EliteInstanceInfo : Answer<Packet_S2C_EliteInstanceInfo, 3248> {
  u32 eliteType{};
  i32 attemptsLeft{};
  u32 eliteValue2{};
  u32 clearedFlag{};
  void wire(auto& io) { io(eliteType, attemptsLeft, eliteValue2, clearedFlag); }
};

// The elite cards.
struct Packet_S2C_EliteCardsInfo : Answer<Packet_S2C_EliteCardsInfo, 3249> {
  u32 cardValue{};
  std::string cardBytes;
  void wire(auto& io) { io(cardValue, text(cardBytes, 1024)); }
};

// An elite fight.
struct Packet_S2C_EliteInstanceAttack : Answer<Packet_S2C_EliteInstanceAttack, 3250> {
  u32 attackValue1{};
  u32 attackValue2{};
  u32 attackGain{};  // added to processTotal
  void wire(auto& io) { io(attackValue1, attackValue2, attackGain); }
};

// An elite card was turned.
struct Packet_S2C_EliteCardUse : Answer<Packet_S2C_EliteCardUse, 3252> {
  u32 cardValue{};
  std::vector<EliteReward> rewards;
  void wire(auto& io) { io(cardValue, list32(rewards)); }
};

// An elite campaign was swept.
struct Packet_S2C_EliteInstanceAutoAttack : Answer<Packet_S2C_EliteInstanceAutoAttack, 3253> {
  u32 eliteType{};
  u32 bonusAmount{};
  u32 rewardFactor{};  // the sweeps made
  void wire(auto& io) { io(eliteType, bonusAmount, rewardFactor); }
};

// Attack counts, which no screen shows.
struct Packet_S2C_EliteAttackNum : Answer<Packet_S2C_EliteAttackNum, 3254> {
  std::string counts;
  void wire(auto& io) { io(text(counts, 1024)); }
};

// The counts of all instance NPCs.
struct Packet_S2C_InstanceNpcNum : Answer<Packet_S2C_InstanceNpcNum, 4267> {
  std::vector<InstanceNpcNum> npcs;
  void wire(auto& io) { io(list32(npcs)); }
};

struct Packet_S2C_EliteCardBuy : Answer<Packet_S2C_EliteCardBuy, 3251> {};

}  // namespace Protocol
