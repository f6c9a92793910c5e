#pragma once

// Campaigns, their stages, and how other players passed them.

#include "protocol/wire.h"

namespace Protocol {

// The stages passed in one campaign.
struct Packet_S2C_InstanceInfo : Answer<Packet_S2C_InstanceInfo, 2317> {
  u32 instanceId{};
  std::vector<u32> passedIds;
  void wire(auto& io) { io(instanceId, list8(passedIds)); }
};

// Whether a stage can be fought.
struct Packet_S2C_InstanceNpcInfp : Answer<Packet_S2C_InstanceNpcInfp, 2318> {
  u32 instanceId{};
  u32 npcId{};
  u8 attacksLeft{};
  u16 paidCount{};  // gold attacks or resets today
  u8 blocked{};
  u8 fightFlag{};
  void wire(auto& io) { io(instanceId, npcId, attacksLeft, paidCount, blocked, fightFlag); }
};

// A stage was just passed.
struct Packet_S2C_AddPassNpcId : Answer<Packet_S2C_AddPassNpcId, 2319> {
  u32 instanceId{};
  u32 npcId{};
  void wire(auto& io) { io(instanceId, npcId); }
};

// Campaigns that were just opened.
struct Packet_S2C_NewInstance : Answer<Packet_S2C_NewInstance, 2320> {
  std::vector<u32> instanceIds;
  void wire(auto& io) { io(list8(instanceIds)); }
};

// A recent victory over a stage.
struct InstanceNpcGuide {
  Str<36> playerName;
  u16 level{};
  u64 reportId{};
  void wire(auto& io) { io(playerName, level, reportId); }
};

// The recent victories over a stage.
struct Packet_S2C_InstanceNpcGuide : Answer<Packet_S2C_InstanceNpcGuide, 2321> {
  u32 instanceId{};
  u32 npcId{};
  std::vector<InstanceNpcGuide> guides;
  void wire(auto& io) { io(instanceId, npcId, list8(guides)); }
};

// A notable victory, possibly from another server.
struct RemotInstanceNpcGuide {
  u32 headKind{};
  u32 headId{};
  u32 power{};
  u64 reportId{};
  Str<36> playerName;
  Str<48> serverName;
  Str<60> reportAddress;
  void wire(auto& io) { io(headKind, headId, power, reportId, playerName, serverName, reportAddress); }
};

// Lowest fighting power first.
inline bool compare_RemotInstanceNpcGuide(const RemotInstanceNpcGuide& a, const RemotInstanceNpcGuide& b) {
  return a.power < b.power;
}

// The first players to pass a stage.
struct Packet_S2C_FirstPassStrategy : Answer<Packet_S2C_FirstPassStrategy, 2494> {
  u32 ownServer{};  // 1, else the list is of all servers
  u32 value1{};
  u32 value2{};
  std::vector<RemotInstanceNpcGuide> guides;
  void wire(auto& io) { io(ownServer, value1, value2, list16(guides)); }
};

// The weakest armies to pass a stage.
struct Packet_S2C_LowestPowerStrategy : Answer<Packet_S2C_LowestPowerStrategy, 2490> {
  u32 value1{};
  u32 value2{};
  u32 value3{};
  std::vector<RemotInstanceNpcGuide> guides;
  void wire(auto& io) { io(value1, value2, value3, list16(guides)); }
};

// The attempts of a campaign were renewed.
struct Packet_S2C_InstanceRefreshTime : Answer<Packet_S2C_InstanceRefreshTime, 2322> {
  u32 value{};
  std::array<u8, 3> flags{};
  void wire(auto& io) { io(value, flags); }
};

// The reward of one stage.
struct NpcRewardState {
  u32 npcId{};
  u32 state{};  // 1 can be claimed, 2 claimed
  void wire(auto& io) { io(npcId, state); }
};

// The stage rewards.
struct Packet_S2C_NpcRewardInfo : Answer<Packet_S2C_NpcRewardInfo, 2491> {
  std::vector<NpcRewardState> rewards;
  void wire(auto& io) { io(list16(rewards)); }
};

// A stage reward was claimed.
struct Packet_S2C_GetNpcReward : Answer<Packet_S2C_GetNpcReward, 2492> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// Whether a stage has dropped its prize.
struct Packet_S2C_Battle_Droped_State : Answer<Packet_S2C_Battle_Droped_State, 2375> {
  u32 npcId{};
  u32 spare{};
  u32 state{};
  void wire(auto& io) { io(npcId, spare, state); }
};

}  // namespace Protocol
