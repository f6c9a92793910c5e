#pragma once

#include "engine/sprite.h"
#include "protocol/tournament.h"

namespace citywar::tournament {

// One player of a finished match: his figures and his formation.
Sprite* createBattleInfo(const Protocol::TournamentPlayerResult& result);

}  // namespace citywar::tournament
