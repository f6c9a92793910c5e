#pragma once

#include "citywar/defence/battle_rules.h"

// What the map of the city defence battle is made of.
namespace citywar::defence {

// The steps to a cell's neighbours, in the order of the arrows' sheets.
inline constexpr Cell kDirections[] = {{1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}};

constexpr Cell neighbour(Cell cell, Cell step) { return {cell.x + step.x, cell.y + step.y}; }
Vec getPosByTileXY(Cell cell);

// A value for each cell. Outside the field all is 0 and stays so.
template <class T>
class PerCell {
 public:
  T operator[](Cell cell) const { return onField(cell) ? values_[cell.x * kRows + cell.y] : T{}; }
  void set(Cell cell, T value) {
    if (onField(cell)) values_[cell.x * kRows + cell.y] = value;
  }

 private:
  std::array<T, kColumns * kRows> values_{};
};

// One picture on hundreds of cells, without a node for each.
class FieldTiles : public Node {
 public:
  explicit FieldTiles(std::string_view picture)
      : frame_(spriteOf(picture)->frame()), size_(spriteOf(picture)->contentSize()) {}

  Size tileSize() const { return size_; }
  void draw(Painter& painter) override;

  std::vector<Vec> places;

 private:
  Ref<SpriteFrame> frame_;
  Size size_;
};

// Covers the cells that nobody of the player's side sees, and the ring round the field.
class FieldFog : public FieldTiles {
 public:
  FieldFog() : FieldTiles("UI/xx1.png") {}

  void addSight(Cell cell, int count);  // there and on its neighbours; a negative count takes it away
  void addCampSight(Cell cell);
  bool uncovered(Cell cell) const { return sightCounts_[cell] > 0; }
  void draw(Painter& painter) override;

 private:
  PerCell<int> sightCounts_;
  bool stale_ = true;
};

// A player's troop.
class FieldFigure : public Node {
 public:
  FieldFigure(const Protocol::Player& fighter, bool own);

  const Protocol::Player* fighter() const { return fighterOf(playerId_, serverName_); }
  int side() const { return side_; }
  Cell cell() const { return cell_; }

  void walkTo(Cell cell, bool water, Callback<> arrived);
  void showLevel(int level);

 private:
  void showPose();

  u64 playerId_;
  std::string serverName_;
  int side_, level_, facing_;
  Cell cell_;
  bool walking_ = false, onWater_ = false;
  Sprite* soldier_;
};

}  // namespace citywar::defence
