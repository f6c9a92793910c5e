#pragma once

#include "platform/types.h"

namespace Handlers {

inline constexpr u32 kBattleSeconds = 5400;  // how long a declared battle for a city lasts

// What the chat tells of the world city war.
namespace news {

void battleDeclared(u32 masterId, u32 cityId, u32 applyTime);
// Follows that line with a link to the city. Gives 0 while the chat has not taken the line before.
int world_city_battle_apply_notify_continue(u32 cityId);
void battleBegun(u32 attacker, u32 defender);
void masterDefeated(u32 loser, u32 winner);
void masterBetrayed(u32 masterId, const std::string& playerName, const std::string& serverId);
void warWon(u32 masterId);
void scourgeStruck(u32 cityId, u32 eventId);

}  // namespace news
}  // namespace Handlers
