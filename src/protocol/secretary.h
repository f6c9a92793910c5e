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
  u32 rewardType{};
  u32 amount{};
  u32 count{};
  void wire(auto& io) { io(rewardType, amount, count); }
};

// What one tower floor brought.
struct TowerReward {
  u32 rewardType{};
  u32 amount{};
  u32 count{};
  void wire(auto& io) { io(rewardType, amount, count); }
};

// What one elite fight brought.
struct EliteInstance {
  u32 cardId{};
  u32 merit{};
  u32 runs{};
  void wire(auto& io) { io(cardId, merit, runs); }
};

// What one deal brought.
struct BusinessObject {
  u32 rewardType{};
  u32 amount{};
  u32 count{};
  void wire(auto& io) { io(rewardType, amount, count); }
};

// The result of levying.
struct SecretaryNewLevy {
  u32 silver{};
  u32 gold{};
  std::vector<SecrtaryAward> awards;
  void wire(auto& io) { io(silver, gold, list32(awards)); }
};

// The result of patrolling.
struct SecretaryNewPatrol {
  std::vector<SecrtaryPatrolAward> entries;
  void wire(auto& io) { io(list32(entries)); }
};

// The result of hitting jars.
struct SecretaryNewJar {
  u32 kind{};
  std::vector<u32> values;
  void wire(auto& io) {
    auto count = static_cast<u32>(values.size());
    io(count, kind, items(values, count));
  }
};

// The result of fighting pirates.
struct SecretaryNewPirate {
  u32 silver{};
  u32 merit{};
  u32 third{};  // of reward type 12
  u32 firstCount{};
  u32 firstItem{};
  u32 secondCount{};
  u32 secondItem{};
  void wire(auto& io) { io(silver, merit, third, firstCount, firstItem, secondCount, secondItem); }
};

// The result of climbing the tower.
struct SecretaryNewTower {
  std::vector<TowerReward> entries;
  void wire(auto& io) { io(list32(entries)); }
};

// The result of tavern talks.
struct SecretaryNewTraverntalk {
  std::array<u32, 4> amounts{};  // of the reward types 43 to 46
  std::vector<SecrtaryAward> awards;
  std::vector<u32> values;
  void wire(auto& io) { io(amounts, list32(awards), list32(values)); }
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

// The result of one action. Only the slot of its type travels, so the store keeps the other types' last results.
struct Packet_S2C_SecretaryNew : Answer<Packet_S2C_SecretaryNew, 4147> {
  u32 type{};  // the action; a slot whose action has no name carries this number
  u32 value{};
  SecretaryNewLevy levy;
  std::array<u32, 2> harvest{};
  SecretaryNewPatrol patrol;
  std::array<u32, 2> workshop{};
  std::array<u32, 3> salary{};
  std::vector<SecrtaryAward> huntAwards;
  SecretaryNewJar jar;
  std::array<u32, 3> smelting{};
  std::vector<SecrtaryAward> developmentAwards;
  std::vector<AppointItem> appointItems;
  SecretaryNewPirate pirate;
  SecretaryNewTower tower;
  SecretaryNewTraverntalk tavernTalk;
  std::vector<SecrtaryAward> awards27;
  SecretaryNewElite elite;
  u32 cityBattleCredit{};
  SecretaryNewCityBusiness cityBusiness;
  std::vector<SecrtaryAward> worldBossAwards;
  std::vector<SecrtaryAward> awards33;
  u32 value34{};
  u32 value35{};
  std::array<u32, 3> values36{};
  void wire(auto& io) {
    io(type, value);
    switch (type) {
      case 0: return io(levy);
      case 1: return io(harvest);
      case 4: return io(patrol);
      case 5: return io(workshop);
      case 7: return io(salary);
      case 8: return io(list32(huntAwards));
      case 10: return io(jar);
      case 18: return io(smelting);
      case 19: return io(list32(developmentAwards));
      case 21: return io(list32(appointItems));
      case 22: return io(pirate);
      case 23: return io(tower);
      case 26: return io(tavernTalk);
      case 27: return io(list32(awards27));
      case 28: return io(elite);
      case 29: return io(cityBattleCredit);
      case 30: return io(cityBusiness);
      case 32: return io(list32(worldBossAwards));
      case 33: return io(list32(awards33));
      case 34: return io(value34);
      case 35: return io(value35);
      case 36: return io(values36);
      default: return;
    }
  }
};

// For each action asked about, whether it is done for today.
struct Packet_S2C_SecretaryNewCheck : Answer<Packet_S2C_SecretaryNewCheck, 4148> {
  u32 value{};
  std::vector<u32> done;
  void wire(auto& io) { io(value, list32(done)); }
};

// Whether the player may occupy a resource field.
struct Packet_S2C_OccuppancyInfo : Answer<Packet_S2C_OccuppancyInfo, 4149> {
  u32 farmlandState{};  // 2 = none may be occupied
  u32 silverState{};
  Countdown cooldown;  // until the next occupation
  void wire(auto& io) { io(farmlandState, silverState, cooldown); }
};

}  // namespace Protocol
