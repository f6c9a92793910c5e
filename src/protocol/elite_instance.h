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

// 3247: Progress through the elite campaign.
struct Packet_S2C_EliteInstanceProcess : Answer<Packet_S2C_EliteInstanceProcess> {
  u32 processValue{};
  u32 processTotal{};
  void wire(auto& io) { io(processValue, processTotal); }
};

// 3248: One kind of elite campaign.
struct Packet_S2C_EliteInstanceInfo : Answer<Packet_S2C_EliteInstanceInfo> {
  u32 eliteType{};
  i32 attemptsLeft{};
  u32 eliteValue2{};
  u32 clearedFlag{};
  void wire(auto& io) { io(eliteType, attemptsLeft, eliteValue2, clearedFlag); }
};

// 3249: The elite cards.
struct Packet_S2C_EliteCardsInfo : Answer<Packet_S2C_EliteCardsInfo> {
  u32 cardValue{};
  std::string cardBytes;
  void wire(auto& io) { io(cardValue, text(cardBytes, 1024)); }
};

// 3250: An elite fight.
struct Packet_S2C_EliteInstanceAttack : Answer<Packet_S2C_EliteInstanceAttack> {
  u32 attackValue1{};
  u32 attackValue2{};
  u32 attackGain{};  // added to processTotal
  void wire(auto& io) { io(attackValue1, attackValue2, attackGain); }
};

// 3252: An elite card was turned.
struct Packet_S2C_EliteCardUse : Answer<Packet_S2C_EliteCardUse> {
  u32 cardValue{};
  std::vector<EliteReward> rewards;
  void wire(auto& io) { io(cardValue, list32(rewards)); }
};

// 3253: An elite campaign was swept.
struct Packet_S2C_EliteInstanceAutoAttack : Answer<Packet_S2C_EliteInstanceAutoAttack> {
  u32 eliteType{};
  u32 bonusAmount{};
  u32 rewardFactor{};  // the sweeps made
  void wire(auto& io) { io(eliteType, bonusAmount, rewardFactor); }
};

// 3254: Attack counts, which no screen shows.
struct Packet_S2C_EliteAttackNum : Answer<Packet_S2C_EliteAttackNum> {
  std::string counts;
  void wire(auto& io) { io(text(counts, 1024)); }
};

// 4267: The counts of all instance NPCs.
struct Packet_S2C_InstanceNpcNum : Answer<Packet_S2C_InstanceNpcNum> {
  std::vector<InstanceNpcNum> npcs;
  void wire(auto& io) { io(list32(npcs)); }
};

}  // namespace Protocol
