#include "items/bag/bag_cells.h"

#include "protocol/warehouse.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/countdown.h"

namespace items {
namespace {

constexpr u32 kUsualFullCost = 10;

auto& opening() { return GlobelValue::s_loadWarehouseCellInfo; }

}  // namespace

int BagCells::getTimeByCellId(int cellId) { return cellId > 27 ? 720 : cellId * (cellId - 1) + 5; }

int BagCells::getAddCellCost(int capacity) { return capacity < 200 ? 10 : capacity < kMostCells ? 50 : -1; }

bool BagCells::oneIsOpening() { return opening().cellId >= 1 && opening().cellId <= kTimedCells; }

i64 BagCells::openingSeconds() { return oneIsOpening() ? getTimeByCellId(opening().cellId) * 60 : 0; }

i64 BagCells::openingLeft() { return std::max<i64>(0, openingSeconds() - (now() - opening().startTime)); }

i64 BagCells::nextCellCost() {
  if (!oneIsOpening()) return getAddCellCost(player::bagSize());
  return i64(std::ceil(float(opening().fullCost) * (float(openingLeft()) / float(openingSeconds()))));
}

i64 BagCells::freeCells() { return std::max<i64>(0, i64{player::bagSize()} - player::bagUsed()); }

void BagCells::finishOpening() {
  opening().elapsedSeconds = openingSeconds();
  opening().startTime = now() - openingSeconds();
}

// The last cell goes on from the clock of the one before it.
void BagCells::beginOpening(u32 cellId) {
  opening().cellId = std::min<u32>(cellId, kTimedCells);
  opening().fullCost = kUsualFullCost;
  if (cellId >= kTimedCells) return;
  opening().elapsedSeconds = 0;
  opening().startTime = now();
}

}  // namespace items
