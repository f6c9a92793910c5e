#include "items/smithy/bench.h"

#include "protocol/bag.h"
#include "protocol/rebuild.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/items/item_cells.h"

namespace items::bench {

u32 pieceIn(Slot slot) {
  const auto& held = GlobelValue::rebuildEqInfo;
  const u32 uid = std::max(slot == kMain ? i32(held.rebuildDbId) : i32(held.materialUid), 0);
  return ::bag::findItem(uid) ? uid : 0;  // he may have sold it
}

void setPiece(Slot slot, u32 uid) {
  if (slot == kMain) GlobelValue::rebuildEqInfo.rebuildDbId = uid;
  if (slot == kMaterial) GlobelValue::rebuildEqInfo.materialUid = uid;
}

std::array<f64*, kAttributes> pendingChanges() {
  auto& held = GlobelValue::rebuildEqInfo;
  return {&held.pendingValue1, &held.pendingValue2, &held.pendingValue3};
}

bool resultPending() {
  const auto changes = pendingChanges();
  return std::none_of(changes.begin(), changes.end(),
                      [](const f64* change) { return *change == Protocol::kNothingPending; });
}

std::array<int, kAttributes> attributesOf(const bag::Detail& piece) {
  constexpr f64 kBeyondAnyCap = 1e6;
  const auto whole = [=](f64 value) {
    return std::isnan(value) ? 0 : int(std::clamp(value, -kBeyondAnyCap, kBeyondAnyCap));
  };
  return {whole(piece.rebuildValue1), whole(piece.rebuildValue2), whole(piece.rebuildValue3)};
}

int attributeCap() { return player::cityLevel() - 90; }

int silverOf(int value) {
  constexpr struct {
    int lower, upper, rate;
  } kBands[] = {{0, 20, 5}, {20, 40, 10}, {40, 60, 50}, {60, 80, 500}, {80, 100, 10'000}, {100, kHighestValue, 40'000}};
  if (value > kHighestValue) return 0;
  int cost = 0;
  for (const auto [lower, upper, rate] : kBands) cost += rate * std::max(std::min(value, upper) - lower, 0);
  return cost;
}

int reachableValue(int smithyLevel) {
  const int tens = (smithyLevel + 9) / 10;
  if (smithyLevel < 100) return 0;
  return smithyLevel <= 130 ? tens * 10 - 80 : smithyLevel <= 250 ? tens * 5 - 15 : kHighestValue;
}

u32 freeRebuilds(int vip) { return vip > 12 ? 3 : vip > 9 ? 2 : vip > 7 ? 1 : 0; }

bool hasAdvancedLock(u32 uid) {
  constexpr u8 kAdvancedLock = 2;
  const ItemData* piece = bag::findItem(uid);
  return piece && piece->bindState == kAdvancedLock;
}

void showPiece(MenuItem* slot, u32 uid, float scale) {
  if (Node* old = slot->child<MenuItem>()) old->removeFromParent();
  if (!bag::findItem(uid)) return;
  // The slot takes the tap; its picture is no button of its own.
  slot->add(itemCell(uid, {.scale = scale, .wearer = true}), slot->contentSize().centre(), 1)->setEnabled(false);
}

int stonesHeld(int stoneId) {
  const auto* stone = findBy(GlobelValue::s_attStone.stones, &Protocol::AttStone::stoneId, u32(stoneId));
  return stone ? std::min<u32>(stone->count, std::numeric_limits<int>::max()) : 0;
}

}  // namespace items::bench
