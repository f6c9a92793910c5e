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
  u32 wareValue{};
  std::array<u32, 5> shipIds{};
  void wire(auto& io) { io(row, wareValue, shipIds); }
};

// A country's place in the defence.
struct SeaCountryDefense {
  u32 defRank{};
  u32 defValue{};
  void wire(auto& io) { io(defRank, defValue); }
};

// 3018: The player's waits, grade and inspiration.
struct Packet_S2C_SeaAggressionLoadMainInfo : Answer<Packet_S2C_SeaAggressionLoadMainInfo> {
  Countdown cooldownA;
  Countdown cooldownB;
  Countdown cooldownC;
  u32 grade{};
  u32 gradeRank{};
  u32 inspireA{};
  u32 inspireB{};
  void wire(auto& io) { io(cooldownA, cooldownB, cooldownC, grade, gradeRank, inspireA, inspireB); }
};

// 3019: The best players.
struct Packet_S2C_SeaAggressionLoadPlayerGradeRank : Answer<Packet_S2C_SeaAggressionLoadPlayerGradeRank> {
  std::vector<PlayerGrade> grades;
  void wire(auto& io) { io(list16(grades, 10)); }
};

// 3020: The places of countries 1 to 3.
struct Packet_S2C_SeaAggressionLoadCountryDefRank : Answer<Packet_S2C_SeaAggressionLoadCountryDefRank> {
  std::array<SeaCountryDefense, 3> countries{};
  void wire(auto& io) { io(countries); }
};

// 3021: A player fought the pirates.
struct Packet_S2C_SeaAggressionAttackBattleResult : Answer<Packet_S2C_SeaAggressionAttackBattleResult> {
  u8 result{};
  u32 attackA{};
  u32 attackB{};
  u8 attackKind{};
  u32 cooldownB{};
  u32 cooldownC{};
  Str<36> attackerName;
  u64 battleId{};
  void wire(auto& io) { io(result, attackA, attackB, attackKind, cooldownB, cooldownC, attackerName, battleId); }
};

// 3022: Inspiration was answered.
struct Packet_S2C_SeaAggressionInspire : Answer<Packet_S2C_SeaAggressionInspire> {
  u8 result{};
  u32 inspireA{};
  u32 inspireB{};
  void wire(auto& io) { io(result, inspireA, inspireB); }
};

// 3023: The rows of pirates.
struct Packet_S2C_SeaAggressionWareInfo : Answer<Packet_S2C_SeaAggressionWareInfo> {
  std::vector<WareInfo> wares;
  void wire(auto& io) { io(list16(wares)); }
};

// 3024: The event is over.
struct Packet_S2C_SeaAggressionResult : Answer<Packet_S2C_SeaAggressionResult> {
  u8 resultFlag{};
  u32 seaResultA{};
  u32 seaResultB{};
  u32 seaResultC{};
  u32 seaResultD{};
  u32 seaResultE{};
  u32 seaResultF{};
  u32 seaResultG{};
  void wire(auto& io) {
    io(resultFlag, seaResultA, seaResultB, seaResultC, seaResultD, seaResultE, seaResultF, seaResultG);
  }
};

// 3025: The event's state.
struct Packet_S2C_SeaAggressionState : Answer<Packet_S2C_SeaAggressionState> {
  u8 state{};  // 1 while it runs
  void wire(auto& io) { io(state); }
};

// 3026: The player's grade.
struct Packet_S2C_SeaAggressionUpdateGrade : Answer<Packet_S2C_SeaAggressionUpdateGrade> {
  u32 grade{};
  u32 gradeRank{};
  void wire(auto& io) { io(grade, gradeRank); }
};

// 3027: Whether the player fights automatically.
struct Packet_S2C_SeaAggressionHangUpInfo : Answer<Packet_S2C_SeaAggressionHangUpInfo> {
  u8 hangUp{};
  void wire(auto& io) { io(hangUp); }
};

}  // namespace Protocol
