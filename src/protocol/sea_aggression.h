#pragma once

// Pirates attack a country's wares at sea.

#include "protocol/wire.h"

namespace Protocol {

// A row of the rank.
struct PlayerGrade {
  Str<36> name;
  u32 grade{};
  void wire(auto& io) { io(name, grade); }
};

// A row of pirate ships.
struct WareInfo {
  u32 row{};
  u32 crossingSeconds{};
  std::array<u32, 5> shipIds{};
  void wire(auto& io) { io(row, crossingSeconds, shipIds); }
};

// How much of a country's defence still stands.
struct SeaCountryDefense {
  double share{};
  void wire(auto& io) { io(share); }
};

// The player's waits, grade and inspiration.
struct Packet_S2C_SeaAggressionLoadMainInfo : Answer<Packet_S2C_SeaAggressionLoadMainInfo, 3018> {
  Countdown eventClock;
  Countdown battleCooldown;
  Countdown fixedCooldown;
  u32 grade{};
  u32 gradeRank{};
  u32 prestigeInspired{};
  u32 goldInspired{};
  void wire(auto& io) {
    io(eventClock, battleCooldown, fixedCooldown, grade, gradeRank, prestigeInspired, goldInspired);
  }
};

// The best players.
struct Packet_S2C_SeaAggressionLoadPlayerGradeRank : Answer<Packet_S2C_SeaAggressionLoadPlayerGradeRank, 3019> {
  std::vector<PlayerGrade> grades;
  void wire(auto& io) { io(list16(grades, 10)); }
};

// The places of countries 1 to 3.
struct Packet_S2C_SeaAggressionLoadCountryDefRank : Answer<Packet_S2C_SeaAggressionLoadCountryDefRank, 3020> {
  std::array<SeaCountryDefense, 3> countries{};
  void wire(auto& io) { io(countries); }
};

// A player fought the pirates.
struct Packet_S2C_SeaAggressionAttackBattleResult : Answer<Packet_S2C_SeaAggressionAttackBattleResult, 3021> {
  u8 result{};
  u32 row{};
  u32 lane{};
  u8 shipSurvived{};
  u32 battleCooldown{};
  u32 fixedCooldown{};
  Str<36> attackerName;
  u64 battleId{};
  void wire(auto& io) { io(result, row, lane, shipSurvived, battleCooldown, fixedCooldown, attackerName, battleId); }
};

// Inspiration was answered.
struct Packet_S2C_SeaAggressionInspire : Answer<Packet_S2C_SeaAggressionInspire, 3022> {
  u8 result{};
  u32 prestigeInspired{};
  u32 goldInspired{};
  void wire(auto& io) { io(result, prestigeInspired, goldInspired); }
};

// The rows of pirates.
struct Packet_S2C_SeaAggressionWareInfo : Answer<Packet_S2C_SeaAggressionWareInfo, 3023> {
  std::vector<WareInfo> wares;
  void wire(auto& io) { io(list16(wares)); }
};

// The event is over.
struct Packet_S2C_SeaAggressionResult : Answer<Packet_S2C_SeaAggressionResult, 3024> {
  struct Prize {
    u32 count{};
    u32 itemId{};
    void wire(auto& io) { io(count, itemId); }
  };
  u8 resultFlag{};
  std::array<u32, 3> figures{};  // in the order of the result panel
  std::array<Prize, 2> prizes{};
  void wire(auto& io) { io(resultFlag, figures, prizes); }
};

// The event's state.
struct Packet_S2C_SeaAggressionState : Answer<Packet_S2C_SeaAggressionState, 3025> {
  u8 state{};  // 1 while it runs
  void wire(auto& io) { io(state); }
};

// The player's grade.
struct Packet_S2C_SeaAggressionUpdateGrade : Answer<Packet_S2C_SeaAggressionUpdateGrade, 3026> {
  u32 grade{};
  u32 gradeRank{};
  void wire(auto& io) { io(grade, gradeRank); }
};

// Whether the player fights automatically.
struct Packet_S2C_SeaAggressionHangUpInfo : Answer<Packet_S2C_SeaAggressionHangUpInfo, 3027> {
  u8 hangUp{};
  void wire(auto& io) { io(hangUp); }
};

}  // namespace Protocol
