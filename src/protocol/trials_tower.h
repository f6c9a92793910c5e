#pragma once

// The tower that one player climbs floor by floor.

#include "protocol/campaign.h"
#include "protocol/wire.h"

namespace Protocol {

// A row of the tower's ranking.
struct TrialsTowerEntry {
  u32 floor{};
  Str<36> name;
  u8 country{};
  void wire(auto& io) { io(floor, name, country); }
};

// A reward won in the tower.
struct TowerRewardEntry {
  u8 rewardType{};
  u32 rewardValue{};
  void wire(auto& io) { io(rewardType, rewardValue); }
};

// The tower's front page.
struct Packet_S2C_LoadTrialsTowerInfo : Answer<Packet_S2C_LoadTrialsTowerInfo, 2627> {
  u32 towerLayer{};  // the highest floor passed
  std::vector<TrialsTowerEntry> ranking;
  void wire(auto& io) { io(towerLayer, list16(ranking, 10)); }
};

// The player entered the tower.
struct Packet_S2C_EnterTrialsTower : Answer<Packet_S2C_EnterTrialsTower, 2628> {
  u8 result{};
  u32 floor{};
  void wire(auto& io) { io(result, floor); }
};

// A fight against a floor's guard.
struct Packet_S2C_AttackTrialsTowerNpc : Answer<Packet_S2C_AttackTrialsTowerNpc, 2629> {
  u8 result{};
  u32 attackValue{};
  u64 reportId{};
  u32 soul{};
  u32 secondGain{};
  u32 thirdGain{};
  u32 attackValue4{};
  void wire(auto& io) { io(result, attackValue, reportId, soul, secondGain, thirdGain, attackValue4); }
};

// A floor was cleared.
struct Packet_S2C_PassTrialsTowerLayer : Answer<Packet_S2C_PassTrialsTowerLayer, 2630> {
  u32 layer{};
  std::vector<TowerRewardEntry> rewards;
  void wire(auto& io) { io(layer, list16(rewards, 10)); }
};

// The climb goes on after a defeat.
struct Packet_S2C_ContinueRushTower : Answer<Packet_S2C_ContinueRushTower, 2632> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// The tower's recruiting page.
struct Packet_S2C_LoadTowerRecruitInfo : Answer<Packet_S2C_LoadTowerRecruitInfo, 2633> {
  i64 souls{};
  u32 floorReached{};
  u32 lastCardId{};
  void wire(auto& io) { io(souls, floorReached, lastCardId); }
};

// A tower general was recruited.
struct Packet_S2C_RecruitTowerGeneral : Answer<Packet_S2C_RecruitTowerGeneral, 2634> {
  u8 result{};
  u32 generalId{};
  u32 recruitValue{};
  void wire(auto& io) { io(result, generalId, recruitValue); }
};

// The soul melting page.
struct Packet_S2C_LoadTowerMeltInfo : Answer<Packet_S2C_LoadTowerMeltInfo, 2635> {
  u64 soulPoints{};
  u32 meltable{};
  void wire(auto& io) { io(soulPoints, meltable); }
};

// Souls were melted.
struct Packet_S2C_MeltSoul : Answer<Packet_S2C_MeltSoul, 2636> {
  u32 gained{};
  void wire(auto& io) { io(gained); }
};

// Inspiration was bought.
struct Packet_S2C_TowerInspire : Answer<Packet_S2C_TowerInspire, 2637> {
  u8 result{};
  u8 normalLevel{};
  u8 goldLevel{};
  void wire(auto& io) { io(result, normalLevel, goldLevel); }
};

// What an automatic climb brought.
struct Packet_S2C_AutoRushTowerExchange : Answer<Packet_S2C_AutoRushTowerExchange, 2638> {
  u32 exchangeValue{};
  std::vector<TowerRewardEntry> rewards;
  void wire(auto& io) { io(exchangeValue, list16(rewards, 103)); }
};

// Players who have beaten a guard.
struct Packet_S2C_TowerNpcGuide : Answer<Packet_S2C_TowerNpcGuide, 2639> {
  u32 guideValue{};
  std::vector<InstanceNpcGuide> guides;
  void wire(auto& io) { io(guideValue, list8(guides, 5)); }
};

// The tower was left.
struct Packet_S2C_LeaveTrialsTower : Answer<Packet_S2C_LeaveTrialsTower, 2631> {};

}  // namespace Protocol
