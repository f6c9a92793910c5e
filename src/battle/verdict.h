#pragma once

#include "engine/sprite.h"

namespace battle {

// The writing that ends a group or challenge battle.
inline constexpr char kVictoryEffect[] = "TZTX002", kDefeatEffect[] = "TZTX003", kBothFallenEffect[] = "QT124";

// It flies in over `seconds`, calls `then` and goes on flickering.
Sprite* showVerdict(Node* parent, const std::string& effect, Vec at, float seconds, Callback<Node*> then = {});

}  // namespace battle
