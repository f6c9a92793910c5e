#pragma once

#include "platform/types.h"

// What the player can be made to wait for: the slots of GlobelValue::charTimeInfo.
enum class Slot {
  Fight = 0,
  Levy = 1,
  Technology = 2,
  SuddenFight = 3,  // pushing a general's training ahead
  Intensify = 4,
  Appointment = 5,
  Workshop = 6,
  MoveCity = 7,
  LeaveGuild = 8,
  FreeDraft = 9,
  Unnamed = 10,  // can be bought off, but no screen shows it
  Merit = 11,
  Harvest = 12,
  Invest = 13,
  Plunder = 15,
  SeaRob = 19,
  Voyage = 21,
  Visit = 22,
  GuildApplication = 23,
  Dice = 24,  // bit 31 of its seconds is a flag
};

void setCooldown(Slot slot, u32 seconds);  // starting now
i64 cooldownLeft(Slot slot);               // seconds; 0 when ready

// Buying a wait off names it by a kind, which is not its slot.
inline constexpr int kBuildQueueKind = 0;
inline constexpr int kOccupationKind = 33;
std::optional<Slot> slotOfKind(int kind);
