#pragma once
#include "engine/node.h"
#include "ui/flows/guide_script.h"

namespace citywar {

// The walkthroughs of a player's first war. Each shows once in a run of the game.
enum class WarGuide {
  ArmyPage,
  ArmyCreated,
  Bases,
  Battles,
  CreateArmy,
  Sides,
  Player,
  Plots,
  Reserves,
  MapBar,
  FirstBase,
  ResourceMap
};

// A player's first war lasts until one has ended, or until its walkthroughs were skipped.
void noteWarEntered();
void noteWarEnded();

// On `parent`, or else on the running scene. `change` may fit the script to the screen. Null if it is not due.
Node* showWarGuide(WarGuide guide, Node* parent = nullptr, const std::function<void(GuideScript&)>& change = {});

}  // namespace citywar
