#pragma once

#include "host/server/sample.h"

inline constexpr int kAttacksADay = 5;

// How often the armies of the campaigns were attacked today.
struct Attempts {
  struct Army {
    u8 made = 0;
    u16 paid = 0;
  };
  std::map<u32, Army> byArmy;
};

// Against whoever holds that stage.
practice::Battle battleAt(const Reply& reply, u32 campaign, u32 stage);
// The same, where several armies wait for a team.
practice::GroupBattle groupBattleAt(const Reply& reply, u32 campaign, u32 stage);

inline Attempts::Army& attemptsOn(Reply& reply, u32 army) { return reply.kept<Attempts>().byArmy[army]; }
