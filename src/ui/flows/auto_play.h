#pragma once

#include "engine/object.h"
#include "platform/types.h"
#include "ui/flows/path_search.h"

struct CSBattleCDTimes;

// What the automatic players of the city defence battle and of the battle across servers have in common. Their
// settings are the window "CCBattleHangUpLayer", opened with {"mode": 1} for the latter.
namespace autoplay {

struct Cell {
  int x = 0, y = 0;

  bool operator==(const Cell&) const = default;
};

std::optional<Cell> cellOf(std::string_view text);  // "x,y", as the tables write it
std::vector<Cell> cellsOf(const std::vector<std::string>& texts);

// The ground of a battle, on which at first nothing can be walked.
class Ground {
 public:
  Ground(int width, int height) : width_(width), height_(height), walkable_(width * height) {}

  void setWalkable(const std::vector<Cell>& cells, bool walkable);  // those outside are passed over
  std::optional<Cell> firstStep(Cell from, Cell to);                // none if he is there, or no way leads there

 private:
  Cell getPointFromIndex(int index) const { return {index % width_, index / width_}; }

  int width_, height_;
  std::vector<bool> walkable_;
  AStar search_;
};

bool armyIsWeak();  // too few soldiers to storm a gate or a camp
// These two tell the player why he has to wait.
bool restsAfterMove(const CSBattleCDTimes& waits);
bool lacksFood();

// One draft at a time. A member of the automatic player.
class Drafting {
 public:
  explicit Drafting(const Object* owner) : owner_(owner) {}

  bool pending() const { return pending_; }
  void send(u32 soldiers, u32 battleId);
  bool stillWaits();  // takes the answer if it has come, and gives up one that is lost

 private:
  const Object* owner_;
  bool pending_ = false;
  i64 sentAt_ = 0;
};

}  // namespace autoplay
