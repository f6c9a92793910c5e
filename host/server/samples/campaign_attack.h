#pragma once

#include "host/server/sample.h"

inline constexpr int kAttacksADay = 5;

// How often the armies of the campaigns were attacked today. Several campaigns share one map.
struct Attempts {
  struct Army {
    u8 made = 0;
    u16 paid = 0;
    u32 wins = 0;  // on all days
  };
  std::map<std::pair<u32, u32>, Army> byArmy;  // by campaign and stage
};

// Against whoever holds that stage.
practice::Battle battleAt(const Reply& reply, u32 campaign, u32 stage);
// The same, where several armies wait for a team.
practice::GroupBattle groupBattleAt(const Reply& reply, u32 campaign, u32 stage);

inline Attempts::Army& attemptsOn(Reply& reply, u32 campaign, u32 stage) {
  return reply.kept<Attempts>().byArmy[{campaign, stage}];
}

// Fights them, and takes and pays what that costs and brings, but for what they drop.
practice::Battle fightAt(Reply& reply, u32 campaign, u32 stage, int orders);
bool receive(Reply& reply, u32 itemId, u32 count);              // of what they dropped; false if a letter brings it
XmlRecord winSkillCard(Reply& reply, u32 campaign, u32 stage);  // of an army that he has just beaten; it may have none

// The lord has beaten whoever holds that stage. What follows from the first time is told at once: the next stage, the
// campaign's reward, and the campaigns behind it.
void passStage(Reply& reply, u32 campaign, u32 stage);
