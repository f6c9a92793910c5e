#include "items/bag/bag_grid.h"

#include "items/bag/bag_cells.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/items/piece_detail.h"
#include "ui/kit/kit.h"

namespace items {
namespace {

constexpr int kMarkTag = 321, kProgressTag = 111;
constexpr i64 kMostFreeCellsShown = 1000;
constexpr u64 kNextCellId = u64{1} << 32, kFreeCellId = kNextCellId + 1;  // no item has such a key

}  // namespace

ItemScroll1::ItemScroll1(Vec origin, int selectedIndex) : selectedIndex(selectedIndex) {
  setPosition(origin);
  picture(this, "UI/a/a200.png", {}, kBottomLeft);
  timeLeft_ = add(make<ItemTimeLeft>(), {577, 43}, kLabelZ);
  list_ = list(this,
               {.pos = {15, 10},
                .view = {540, 335},
                .grid = {.cols = 6, .dx = 85, .dy = 90, .x0 = 36, .y0 = 36},
                .markTag = kMarkTag,
                .pickFirst = false,
                .id = [this](int index) { return idAt(index); },
                .cell = [this](int index) { return cellAt(index); },
                .picked = [this](int index) { select(index); },
                .nonePicked = [this] { show(kNoItem); }},
               1);
}

void ItemScroll1::updateItemList(const std::vector<ItemData*>& items) {
  uids_.clear();
  for (const ItemData* item : items) uids_.push_back(item->dbId);
  const bool opens = cellCount_ == 0;
  cellCount_ = int(uids_.size() + std::min(BagCells::freeCells(), kMostFreeCellsShown)) + 1;
  list_->reload(cellCount_);
  if (opens) list_->pick(std::clamp(selectedIndex, 0, cellCount_ - 1));
  if (selectedItemId == kNoItem) whenSelected();  // the places are counted all the same
}

u64 ItemScroll1::idAt(int index) const {
  if (index < int(uids_.size())) return uids_[index];
  return index < cellCount_ - 1 ? kFreeCellId : kNextCellId;
}

Node* ItemScroll1::cellAt(int index) {
  if (index < int(uids_.size())) return itemCell(uids_[index], {.count = true, .timed = true});
  return index < cellCount_ - 1 ? button(nullptr, {"UI/a/a634.png"}, {}) : nextCell();
}

// Only a tap offers the cell. A rebuild that selects it again must not, or a refused purchase would repeat for ever.
Node* ItemScroll1::nextCell() {
  MenuItem* cell = button(nullptr, {"c307_1.png"}, {this, [this] { whenNextCellTapped(); }});
  auto* progress = make<ProgressTimer>(spriteOf("c307_2.png"), ProgressTimer::Kind::Clockwise);
  cell->add(progress, cell->contentSize().centre(), 1, kProgressTag);
  const float left = BagCells::oneIsOpening() ? BagCells::openingLeft() : 0;
  const float percent = left > 0 ? 100 - 100 * left / BagCells::openingSeconds() : 100;
  progress->setPercent(percent);
  if (left > 0) progress->runAction(act::progress(left, percent, 100));
  return cell;
}

void ItemScroll1::select(int index) {
  selectedIndex = index;
  const bool isItem = index < int(uids_.size());
  if (!isItem) list_->cell(index)->childByTag(kMarkTag)->setScale(0.975f);
  show(isItem ? uids_[index] : kNoItem);
}

void ItemScroll1::show(u32 uid) {
  selectedItemId = uid;
  updateItem();
  whenSelected();
}

void ItemScroll1::updateItem() {
  if (infoPanel) infoPanel->setVisible(false);
  timeLeft_->showFor(selectedItemId);
  // A rebuild selects the same item again, which is no reason to ask twice.
  if (std::exchange(awaited_, selectedItemId) == selectedItemId) return;
  withDetails(this, {selectedItemId}, [this] {
    awaited_ = kNoItem;  // also when a reload has taken the item away: it may come back
    if (!bag::findDetail(selectedItemId) || !bag::findItem(selectedItemId)) return;
    if (!infoPanel) return;
    infoPanel->setVisible(true);
    infoPanel->updateInfos(selectedItemId);
  });
}

void refreshBagGrid() {
  if (auto* grid = findNamed<ItemScroll1>("ItemScroll1")) grid->updateItemList(GlobelValue::getStorageItems());
}

}  // namespace items
