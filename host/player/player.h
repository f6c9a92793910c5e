#pragma once

#include "engine/node.h"

// The screens of an evening, in their order.
enum class Stage { Logo, Login, City, Battle };

std::optional<Stage> stageNamed(std::string_view name);  // "logo", "login", "city", "battle"

// Plays by himself up to a stage. He follows no script: each time he looks at the screen and taps what leads on, so he
// finds his way from wherever a fault has left him. He answers every box with yes, and skips the guide.
//
//   while (!player.advance(Stage::City)) runFrame();
class Player {
 public:
  // Call it between frames. True once the stage is on the screen.
  bool advance(Stage goal);
  static bool isAt(Stage stage);

  std::vector<std::string> told;  // the texts of the boxes that he has answered
  std::vector<Vec> tapped;        // where, in window points from the top left

 private:
  Node* nextToTap(Stage goal);

  u64 restUntilFrame_ = 0;
  Weak<const Node> answered_;  // a box that has just come up needs more than one tap
};
