#pragma once

#include "engine/menu.h"
#include "ui/kit/kept.h"
#include "ui/widgets/scroll_views.h"

// Where the cells of a list stand.
struct Grid {
  int cols = 1;          // cells side by side; in a horizontal list, cells above each other
  float dx = 0, dy = 0;  // from one cell to the next, rightwards and downwards
  float x0 = 0, y0 = 0;  // the first cell, from the content's left and down from its top
  float least = 0;       // the content is at least this long

  Vec at(int index, int direction = ScrollView::kVertical) const;  // from the top left, so y is negative
  float height(int count) const;
  float width(int count) const;  // of a horizontal list
};

// A list or grid, all in design points:
//
//   list(this, {.pos = {40, 60}, .view = {300, 320}, .grid = {3, 100, 100, 50, 50}, .count = int(ids.size()),
//               .id = [this](int i) { return ids[i]; }, .cell = [this](int i) { return head(ids[i]); },
//               .picked = [this](int i) { showGeneral(ids[i]); }, .nonePicked = [this] { showGeneral(0); }});
struct List {
  Vec pos;  // the lower left corner
  Size view;
  int dir = ScrollView::kVertical;
  Grid grid;
  int count = 0;
  const char* mark = "d473.png";  // put on the chosen cell's middle, not stretched to it; null for none
  float markScale = 1.2f;
  int markTag = 321;
  bool disableChosen = false;  // the chosen cell shows its disabled look
  bool pickFirst = true;       // the first cell is chosen at the start, as by a tap
  // What a cell shows, such as a general's id or an item's uid. By it a reload finds again what was chosen and what was
  // in sight. Without it a cell is known by its index, and without `pickFirst` nothing is chosen after a reload.
  std::function<u64(int)> id{};
  // A MenuItem can be tapped. Any other node is only shown; buttons on it go into a `listMenu`. Null leaves a gap.
  std::function<Node*(int)> cell{};
  std::function<void(int)> picked{};   // without it nothing is chosen or marked
  std::function<void()> nonePicked{};  // the chosen one has gone, and nothing is chosen until he taps
};

class ListView : public CCScrollViewFix {
 public:
  static constexpr int kNone = -1;

  explicit ListView(List spec);

  void reload(int count);   // makes all cells anew; the same one stays chosen, and the player where he had scrolled to
  void restart(int count);  // for other cells: a page is turned, a search begins. Back to the start and the first cell
  void pick(int index);     // as a tap would
  void pickNone();
  int chosen() const { return chosen_; }
  int count() const { return cells_.size(); }
  Node* cell(int index) const;  // null outside the list
  void scrollTo(int index);     // as little as it takes to show that cell

 private:
  void addCell(int index, Menu& menu, Node& rows);
  float placeOf(int index) const;
  void showChosen(bool chosen);

  List spec_;
  Weak<Menu> menu_;
  std::vector<Weak<Node>> cells_;
  std::vector<u64> ids_, formerIds_;  // these and the place are of the last time that there were cells
  float formerPlace_ = 0;
  Choice choice_;
  int chosen_ = kNone;
};

// Adds the list and fills it. `picked` may be called before this returns.
ListView* list(Node* parent, List spec, int z = 0);

// Adds a menu for buttons inside any scroll view: a drag scrolls instead of tapping, and what is out of sight is dead.
Menu* listMenu(Node* parent, int z = 1);

// One of a row of buttons is disabled as the chosen one. Returns `now`; either index may lie outside the row.
int chooseOne(const std::vector<MenuItem*>& row, int was, int now);
