#pragma once

#include "ui/flows/loot_toasts.h"

namespace battle {
struct PersonalBattleData;
}

// The toasts that stand for the replay of a battle won: the merit, and what dropped.
namespace campaign {

inline constexpr Vec kSummaryPlace = loot::kPlace;

void showVictory(const battle::PersonalBattleData& report);
void showVictory(const Protocol::Packet_S2C_BattleDropedInfo& outcome, int battleKind);

}  // namespace campaign
