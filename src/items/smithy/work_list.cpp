#include "items/smithy/work_list.h"

#include "items/icon_drag.h"
#include "items/smithy/work_window.h"
#include "state/events.h"
#include "ui/items/flag_signs.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/items/piece_detail.h"

namespace items {
namespace {

constexpr ItemMarks kMarks{.wearer = true, .level = true};

MenuItem* pieceCell(u32 uid) {
  MenuItem* cell = itemCell(uid, kMarks);
  addFlagSigns(cell, kindOfItem(uid));
  return cell;
}

}  // namespace

IntensifyItemScroll::IntensifyItemScroll(Vec position, int index) : selectedIndex(index) {
  setPosition(position);
  constexpr Size kFrame{353, 424};
  picture(this, "UI/a/a208.png", {}, kBottomLeft)->stretchTo(kFrame);
  label(this, "dialog.intensify.title1", {kFrame.width / 2, kFrame.height - 11}, 14, kPaleYellow);
  grid_ = list(this,
               {.pos = {0, 60},
                .view = {345, 341},
                .grid = {4, 84, 90, 50, 48},
                .pickFirst = false,
                .id = [this](int i) { return uids_[i]; },
                .cell = [this](int i) { return pieceCell(uids_[i]); },
                .picked = [this](int i) { choose(i); },
                .nonePicked = [this] { chooseNone(); }},
               1);
  notifications::observe(events::kFlagIntensified, {this, &IntensifyItemScroll::updateItem});
}

void IntensifyItemScroll::updateItemList(const std::vector<ItemData*>& pieces) {
  uids_.clear();
  for (const ItemData* piece : pieces) uids_.push_back(piece->dbId);
  const bool opens = grid_->count() == 0;
  grid_->reload(uids_.size());
  if (!opens) return;
  if (const Vec kept = CCIntensifyDialog::lastPoint; kept.x != -1) grid_->setContentOffset(grid_->restingOffset(kept));
  grid_->pick(std::min(std::max(selectedIndex, 0), grid_->count() - 1));
}

void IntensifyItemScroll::choose(int index) {
  selectedIndex = index;
  selectedUid = uids_[index];
  updateItem();
  CCIntensifyDialog::lastPoint = grid_->contentOffset();
}

// The piece has gone onto the bench, or out of the bag.
void IntensifyItemScroll::chooseNone() {
  selectedUid = 0;
  updateItem();
}

void IntensifyItemScroll::updateItem() {
  if (selectedUid == 0) {
    leavePopupAlone();
    intensify_->updateCost(0);
    busy = false;
    return;
  }
  busy = true;
  withDetail(this, selectedUid, [this](const bag::Detail& piece) {
    popup_->updateInfos(piece.dbId);
    intensify_->updateCost(piece.dbId);
    RefreshSingleItem(piece.dbId);
    busy = false;
  });
}

void IntensifyItemScroll::leavePopupAlone() { stopWaitingForDetail(this); }

void IntensifyItemScroll::RefreshSingleItem(u32 uid) {
  if (Node* cell = grid_->cell(std::find(uids_.begin(), uids_.end(), uid) - uids_.begin()))
    refreshItemCell(cell, kMarks);
}

u32 IntensifyItemScroll::getSelectItem() const { return pressedTagIn(grid_); }

}  // namespace items
