#include "items/utensils/utensil_list.h"

#include "items/icon_drag.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/items/piece_detail.h"
#include "ui/kit/pieces.h"

namespace items {

UtensilsScroll::UtensilsScroll(Vec origin) {
  setPosition(origin);
  picture(this, "UI/a/a378.png", {}, kBottomLeft);
  timeLeft_ = add(make<ItemTimeLeft>(), {577, 43});
  list_ = list(this, {.pos = {33, 10},
                      .view = {310, 390},
                      .grid = {3, 85, 90, 50, 52},
                      .markScale = 1.3f,
                      .id = [this](int i) { return uids_[i]; },
                      .cell = [this](int i) { return itemCell(uids_[i], {.timed = true}); },
                      .picked =
                          [this](int i) {
                            selectedUid = uids_[i];
                            updateItem();
                          },
                      .nonePicked =
                          [this] {
                            selectedUid = 0;
                            updateItem();
                          }});
}

void UtensilsScroll::setItemInfoPanel(ItemInfoPanel* panel) { popup_ = panel; }

void UtensilsScroll::updateUtensilsList(const std::vector<ItemData*>& utensils) {
  uids_.clear();
  for (const ItemData* utensil : utensils) uids_.push_back(utensil->dbId);
  list_->reload(uids_.size());
}

// The pop-up waits, so that a later tap on a slot ends the wait for a cell.
void UtensilsScroll::updateItem() {
  timeLeft_->showFor(selectedUid);
  if (!popup_) return;
  if (selectedUid == 0) popup_->updateInfos(0);
  withDetail(popup_, selectedUid, [popup = popup_.get()](const bag::Detail& shown) { popup->updateInfos(shown.dbId); });
}

u32 UtensilsScroll::getSelectMenulId() const { return pressedTagIn(list_); }

}  // namespace items
