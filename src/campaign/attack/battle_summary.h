#pragma once

#include "engine/geometry.h"

namespace battle {
struct PersonalBattleData;
}
namespace Protocol {
struct Packet_S2C_BattleDropedInfo;
}

// The toasts that stand for the replay of a battle won: the merit, and what dropped.
namespace campaign {

inline constexpr Vec kSummaryPlace{400, 320};

void showVictory(const battle::PersonalBattleData& report);
void showVictory(const Protocol::Packet_S2C_BattleDropedInfo& outcome, int battleKind);

}  // namespace campaign
