#pragma once

#include "support/robot.h"

namespace walk {

// Something that a player can do on the screen as it is. Its key finds it again in another run.
struct Move {
  enum Way { Button, Picture, Beside, Wait };

  Way way;
  std::string kind;  // shared by the rows of a list
  std::string key;
  std::string said;  // for people
  Node* node = nullptr;
};

std::vector<Move> movesOnStage();
// False if something else lies over it. Afterwards the game has come to rest; `seen` gains the doors that were on
// stage.
bool play(Robot& r, const Move& move, std::set<std::string>& seen);
void noteDoors(std::set<std::string>& seen);

}  // namespace walk
