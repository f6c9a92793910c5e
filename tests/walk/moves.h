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
  std::string button;  // the same whatever picture it shows: a choice looks different once it is made

  bool isInList() const;
  bool mayRest() const;  // nothing need happen: it looks chosen, was tapped just now, or is only a picture
};

// What is typed into every field. A phone number will do as a name, a password and a count.
constexpr char kEntry[] = "13800138000";

std::vector<Move> movesOnStage();
// Scrolls to the place of the move, and fills in the empty text fields on the screen. False if neither was needed.
bool prepare(Robot& r, const Move& move);
// False if something else lies over it. Afterwards the game has come to rest; `seen` gains the doors that were on
// stage.
bool play(Robot& r, const Move& move, std::set<std::string>& seen);
// Lets as much time pass as a tap takes.
void standStill(Robot& r);
// A figure for all that a tap may change: the stage, and what has left the game.
size_t lookOf(Robot& r);
void noteDoors(std::set<std::string>& seen);

}  // namespace walk
