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

// 2627: The tower's front page.
struct Packet_S2C_LoadTrialsTowerInfo : Answer<Packet_S2C_LoadTrialsTowerInfo> {
  u32 towerLayer{};  // the highest floor passed
  std::vector<TrialsTowerEntry> ranking;
  void wire(auto& io) { io(towerLayer, list16(ranking, 10)); }
};

// 2628: The player entered the tower.
struct Packet_S2C_EnterTrialsTower : Answer<Packet_S2C_EnterTrialsTower> {
  u8 result{};
  u32 floor{};
  void wire(auto& io) { io(result, floor); }
};

// 2629: A fight against a floor's guard.
struct Packet_S2C_AttackTrialsTowerNpc : Answer<Packet_S2C_AttackTrialsTowerNpc> {
  u8 result{};
  u32 attackValue{};
  u64 reportId{};
  u32 soul{};
  u32 secondGain{};
  u32 thirdGain{};
  u32 attackValue4{};
  void wire(auto& io) { io(result, attackValue, reportId, soul, secondGain, thirdGain, attackValue4); }
};

// 2630: A floor was cleared.
struct Packet_S2C_PassTrialsTowerLayer : Answer<Packet_S2C_PassTrialsTowerLayer> {
  u32 layer{};
  std::vector<TowerRewardEntry> rewards;
  void wire(auto& io) { io(layer, list16(rewards, 10)); }
};

// 2632: The climb goes on after a defeat.
struct Packet_S2C_ContinueRushTower : Answer<Packet_S2C_ContinueRushTower> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 2633: The tower's recruiting page.
struct Packet_S2C_LoadTowerRecruitInfo : Answer<Packet_S2C_LoadTowerRecruitInfo> {
  i64 souls{};
  u32 floorReached{};
  u32 lastCardId{};
  void wire(auto& io) { io(souls, floorReached, lastCardId); }
};

// 2634: A tower general was recruited.
struct Packet_S2C_RecruitTowerGeneral : Answer<Packet_S2C_RecruitTowerGeneral> {
  u8 result{};
  u32 generalId{};
  u32 recruitValue{};
  void wire(auto& io) { io(result, generalId, recruitValue); }
};

// 2635: The soul melting page.
struct Packet_S2C_LoadTowerMeltInfo : Answer<Packet_S2C_LoadTowerMeltInfo> {
  u64 soulPoints{};
  u32 meltable{};
  void wire(auto& io) { io(soulPoints, meltable); }
};

// 2636: Souls were melted.
struct Packet_S2C_MeltSoul : Answer<Packet_S2C_MeltSoul> {
  u32 gained{};
  void wire(auto& io) { io(gained); }
};

// 2637: Inspiration was bought.
struct Packet_S2C_TowerInspire : Answer<Packet_S2C_TowerInspire> {
  u8 result{};
  u8 normalLevel{};
  u8 goldLevel{};
  void wire(auto& io) { io(result, normalLevel, goldLevel); }
};

// 2638: What an automatic climb brought.
struct Packet_S2C_AutoRushTowerExchange : Answer<Packet_S2C_AutoRushTowerExchange> {
  u32 exchangeValue{};
  std::vector<TowerRewardEntry> rewards;
  void wire(auto& io) { io(exchangeValue, list16(rewards, 103)); }
};

// 2639: Players who have beaten a guard.
struct Packet_S2C_TowerNpcGuide : Answer<Packet_S2C_TowerNpcGuide> {
  u32 guideValue{};
  std::vector<InstanceNpcGuide> guides;
  void wire(auto& io) { io(guideValue, list8(guides, 5)); }
};

}  // namespace Protocol
