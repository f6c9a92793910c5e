#include "items/bag/bag_cells.h"

#include "engine/notifications.h"
#include "protocol/warehouse.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/countdown.h"

namespace items {
namespace {

constexpr u32 kUsualFullCost = 10;
constexpr int kDiscount = 4;

auto& opening() { return GlobelValue::s_loadWarehouseCellInfo; }

void finishOpening() {
  opening().elapsedSeconds = BagCells::openingSeconds();
  opening().startTime = now() - BagCells::openingSeconds();
}

// The last cell goes on from the clock of the one before it. After it none opens by itself.
void beginOpening(u32 cellId) {
  const bool wasLast = opening().cellId == BagCells::kTimedCells;
  opening().cellId = wasLast ? 0 : std::min<u32>(cellId, BagCells::kTimedCells);
  opening().fullCost = kUsualFullCost;
  if (cellId >= BagCells::kTimedCells) return;
  opening().elapsedSeconds = 0;
  opening().startTime = now();
}

// The server tells of the cells at the login only, and the bag may be closed when it answers.
[[maybe_unused]] const bool kFollowsTheCells = [] {
  const auto observe = [](u32 answer, void (*follow)()) {
    notifications::observe(std::to_string(answer), Callback<Object*>::unowned([follow](Object*) { follow(); }));
  };
  observe(Protocol::Packet_S2C_AccelerateWarehouseCell::kId, finishOpening);
  observe(Protocol::Packet_S2C_UnbindWarehouseCell::kId,
          [] { beginOpening(GlobelValue::s_unbindWarehouseCell.nextCellId); });
  return true;
}();

}  // namespace

int BagCells::getTimeByCellId(int cellId) { return cellId > 27 ? 720 : cellId * (cellId - 1) + 5; }

int BagCells::getAddCellCost(int capacity) { return capacity < 200 ? 10 : capacity < kMostCells ? 50 : -1; }

bool BagCells::oneIsOpening() { return opening().cellId >= 1 && opening().cellId <= kTimedCells; }

i64 BagCells::openingSeconds() { return oneIsOpening() ? getTimeByCellId(opening().cellId) * 60 : 0; }

i64 BagCells::openingLeft() { return std::max<i64>(0, openingSeconds() - (now() - opening().startTime)); }

i64 BagCells::nextCellCost() {
  if (!oneIsOpening()) {
    const int full = getAddCellCost(player::bagSize());
    return full < 0 ? full : GlobelValue::s_getDiscountedValue(kDiscount, full);
  }
  return i64(std::ceil(float(opening().fullCost) * (float(openingLeft()) / float(openingSeconds()))));
}

i64 BagCells::freeCells() { return std::max<i64>(0, i64{player::bagSize()} - player::bagUsed()); }

}  // namespace items
