#pragma once

// The city patrol and the NPCs that wander over the map.

#include "protocol/wire.h"

namespace Protocol {

// A wandering NPC.
struct PatrolNpcInfo {
  u32 npcId{};
  u32 eventIdent{};
  u32 chooseValue{};  // what the player chose for him
  void wire(auto& io) { io(npcId, eventIdent, chooseValue); }
};

// One reward of a patrol.
struct PatrolGain {
  u32 rewardType{};
  u32 rewardValue{};
  void wire(auto& io) { io(rewardType, rewardValue); }
};

// Where the next patrol goes.
struct Packet_S2C_PatrolInfo : Answer<Packet_S2C_PatrolInfo, 2497> {
  u32 areaId{};
  u32 locationId{};
  u32 personId{};
  u32 spare{};
  u32 patrolPrice{};  // gold, once none is left
  u32 leftTimes{};    // patrols left
  void wire(auto& io) { io(areaId, locationId, personId, spare, patrolPrice, leftTimes); }
};

// More wandering NPCs.
struct Packet_S2C_PatrolNPCInfo : Answer<Packet_S2C_PatrolNPCInfo, 2498> {
  std::vector<PatrolNpcInfo> npcs;
  void wire(auto& io) { io(list32(npcs, 4)); }
};

// One of the patrol's three choices was redrawn.
struct Packet_S2C_PatrolRefresh : Answer<Packet_S2C_PatrolRefresh, 2499> {
  u32 refreshPos{};  // 0 area, 1 location, 2 person
  u32 refreshValue{};
  u32 refreshExtra{};
  void wire(auto& io) { io(refreshPos, refreshValue, refreshExtra); }
};

// The player's choice for an NPC.
struct Packet_S2C_PatrolNPCChoose : Answer<Packet_S2C_PatrolNPCChoose, 2500> {
  u32 npcId{};
  u32 chooseValue{};
  void wire(auto& io) { io(npcId, chooseValue); }
};

// What a patrol brought.
struct Packet_S2C_PatrolReward : Answer<Packet_S2C_PatrolReward, 2501> {
  std::vector<PatrolGain> rewards;
  void wire(auto& io) { io(list32(rewards, 5)); }
};

// One more wandering NPC.
struct Packet_S2C_PatrolNpcAdd : Answer<Packet_S2C_PatrolNpcAdd, 2502> {
  PatrolNpcInfo npc;
  void wire(auto& io) { io(npc); }
};

}  // namespace Protocol
