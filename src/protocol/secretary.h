#pragma once

// The secretary, who does the player's routine on the server.

#include "protocol/bag.h"
#include "protocol/wire.h"

namespace Protocol {

// A reward she brought.
struct SecrtaryAward {
  u32 rewardType{};
  u64 amount{};
  void wire(auto& io) { io(rewardType, amount); }
};

// What one patrol brought.
struct SecrtaryPatrolAward {
  u32 valueA{};
  u32 valueB{};
  u32 valueC{};
  void wire(auto& io) { io(valueA, valueB, valueC); }
};

// What one tower floor brought.
struct TowerReward {
  u32 valueA{};
  u32 valueB{};
  u32 valueC{};
  void wire(auto& io) { io(valueA, valueB, valueC); }
};

// What one elite fight brought.
struct EliteInstance {
  u32 valueA{};
  u32 valueB{};
  u32 valueC{};
  void wire(auto& io) { io(valueA, valueB, valueC); }
};

// What one deal brought.
struct BusinessObject {
  u32 valueA{};
  u32 valueB{};
  u32 valueC{};
  void wire(auto& io) { io(valueA, valueB, valueC); }
};

// The result of levying.
struct SecretaryNewLevy {
  u32 valueA{};
  u32 valueB{};
  std::vector<SecrtaryAward> awards;
  void wire(auto& io) { io(valueA, valueB, list32(awards)); }
};

// The result of patrolling.
struct SecretaryNewPatrol {
  std::vector<SecrtaryPatrolAward> entries;
  void wire(auto& io) { io(list32(entries)); }
};

// The result of hitting jars.
struct SecretaryNewJar {
  u32 value{};
  std::vector<u32> values;
  void wire(auto& io) {
    auto count = static_cast<u32>(values.size());
    io(count, value, items(values, count));
  }
};

// The result of fighting pirates.
struct SecretaryNewPirate {
  u32 value1{};
  u32 value2{};
  u32 value3{};
  u32 value4{};
  u32 value5{};
  u32 value6{};
  u32 value7{};
  void wire(auto& io) { io(value1, value2, value3, value4, value5, value6, value7); }
};

// The result of climbing the tower.
struct SecretaryNewTower {
  std::vector<TowerReward> entries;
  void wire(auto& io) { io(list32(entries)); }
};

// The result of tavern talks.
struct SecretaryNewTraverntalk {
  u32 value1{};
  u32 value2{};
  u32 value3{};
  u32 value4{};
  std::vector<SecrtaryAward> awards;
  std::vector<u32> values;
  void wire(auto& io) { io(value1, value2, value3, value4, list32(awards), list32(values)); }
};

// The result of elite fights.
struct SecretaryNewElite {
  std::vector<EliteInstance> entries;
  void wire(auto& io) { io(list32(entries)); }
};

// The result of city business.
struct SecretaryNewCityBusiness {
  std::vector<BusinessObject> entries;
  void wire(auto& io) { io(list32(entries)); }
};

// 4147: The result of one action. Only the slot of its type travels, so the store keeps the other types' last results.
struct Packet_S2C_SecretaryNew : Answer<Packet_S2C_SecretaryNew> {
  u32 type{};  // the action, and the number in a slot's name
  u32 value{};
  SecretaryNewLevy levy;
  std::array<u32, 2> values1{};
  SecretaryNewPatrol patrol;
  std::array<u32, 2> values5{};
  std::array<u32, 3> values7{};
  std::vector<SecrtaryAward> awards8;
  SecretaryNewJar jar;
  std::array<u32, 3> values18{};
  std::vector<SecrtaryAward> awards19;
  std::vector<AppointItem> appointItems;
  SecretaryNewPirate pirate;
  SecretaryNewTower tower;
  SecretaryNewTraverntalk tavernTalk;
  std::vector<SecrtaryAward> awards27;
  SecretaryNewElite elite;
  u32 value29{};
  SecretaryNewCityBusiness cityBusiness;
  std::vector<SecrtaryAward> awards32;
  std::vector<SecrtaryAward> awards33;
  u32 value34{};
  u32 value35{};
  std::array<u32, 3> values36{};
  void wire(auto& io) {
    io(type, value);
    switch (type) {
      case 0: return io(levy);
      case 1: return io(values1);
      case 4: return io(patrol);
      case 5: return io(values5);
      case 7: return io(values7);
      case 8: return io(list32(awards8));
      case 10: return io(jar);
      case 18: return io(values18);
      case 19: return io(list32(awards19));
      case 21: return io(list32(appointItems));
      case 22: return io(pirate);
      case 23: return io(tower);
      case 26: return io(tavernTalk);
      case 27: return io(list32(awards27));
      case 28: return io(elite);
      case 29: return io(value29);
      case 30: return io(cityBusiness);
      case 32: return io(list32(awards32));
      case 33: return io(list32(awards33));
      case 34: return io(value34);
      case 35: return io(value35);
      case 36: return io(values36);
      default: return;
    }
  }
};

// 4148: The actions she can do now.
struct Packet_S2C_SecretaryNewCheck : Answer<Packet_S2C_SecretaryNewCheck> {
  u32 value{};
  std::vector<u32> ids;
  void wire(auto& io) { io(value, list32(ids)); }
};

// 4149: Whether the player may occupy a resource field.
struct Packet_S2C_OccuppancyInfo : Answer<Packet_S2C_OccuppancyInfo> {
  u32 farmlandState{};  // 2 = none may be occupied
  u32 silverState{};
  u32 cooldown{};  // seconds until the next occupation
  void wire(auto& io) { io(farmlandState, silverState, cooldown); }
};

}  // namespace Protocol
