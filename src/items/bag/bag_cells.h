#pragma once

#include "platform/types.h"

namespace items {

// How the bag grows: fifty cells open by time, one after the other, and the rest are bought.
struct BagCells {
  static constexpr int kTimedCells = 50, kMostCells = 400;

  static int getTimeByCellId(int cellId);   // minutes
  static int getAddCellCost(int capacity);  // gold, before the discount; -1 when there are no more

  static bool oneIsOpening();
  static i64 openingSeconds();  // the whole wait of that cell
  static i64 openingLeft();
  static i64 nextCellCost();  // of the rest of the wait, or of a bought cell; -1 when there are no more
  static i64 freeCells();
};

}  // namespace items
