#pragma once

#include "battle/report/personal_report.h"

namespace battle {

// One blow of a challenge.
struct BattleAction {
  u8 kind = 0;
  u32 value = 0;
  void wire(Protocol::Wire& io) { io(kind, value); }
};

// Single combat of two players' generals: A on the left, B on the right.
struct ChallengeBattle : Protocol::Record<ChallengeBattle> {
  std::string reportId;

  std::string nameA;   // the player
  u32 valueA1 = 0;     // his level
  u32 valueA2 = 0;     // the general's id
  u16 infoA = 0;       // the general's level
  std::string nameA2;  // the general's name; empty: the configured one
  u32 extraA = 0;      // his skin
  u32 valueA3 = 0;     // the value shown beside his name
  u32 valueA4 = 0;     // his health

  std::string nameB;
  u32 valueB1 = 0, valueB2 = 0;
  u16 infoB = 0;
  std::string nameB2;
  u32 extraB = 0, valueB3 = 0, valueB4 = 0;

  std::vector<BattleAction> actions;
  u8 result = 0;

  static bool accepts(std::string_view file) { return !file.empty(); }
  void wire(Protocol::Wire& io);
};

}  // namespace battle
