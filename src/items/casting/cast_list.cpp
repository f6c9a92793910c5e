#include "items/casting/cast_list.h"

#include "items/casting/cast_rules.h"
#include "items/icon_drag.h"
#include "protocol/item.h"
#include "state/globel_value.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace items {

CCItemCastScroll::CCItemCastScroll(Callback<u32> chosen) : chosen_(std::move(chosen)) {
  Sprite* back = picture(this, "UI/a/a402.png", {}, kBottomLeft);
  label(back, "etched.zhuzao.text1", {back->width() / 2, back->height() - 10}, 14, kPaleYellow);
  if (Node* strip = NineSlice::fromFile("UI/a/a195.png")) {
    strip->setAnchor(kBottomLeft);
    add(strip, {2, 2})->setContentSize({235, 44});
  }
  Menu* menu = addMenuTo(this, 2);
  showAll_ = menu->add(make<TickBox>(true, TapCallback(this, &CCItemCastScroll::updateItemList)), {52, 24.5f});
  showAll_->setScale(0.8f);
  menu->add(
      make<LabelItem>(labelOf("etched.zhuzao.text20", 18), TapCallback(this, &CCItemCastScroll::menuSelectCallback)),
      {132, 24.5f});

  cells_ = list(this,
                {.pos = {2, 48},
                 .view = {234, 340},
                 .grid = {3, 78, 85, 39, 43},
                 .pickFirst = false,
                 .id = [this](int i) { return uids_[i]; },
                 .cell = [this](int i) { return itemCell(uids_[i], {.wearer = true}); },
                 .picked = [this](int i) { chosen_(uids_[i]); }},
                1);
}

void CCItemCastScroll::updateItemList() {
  uids_.clear();
  for (const ItemData* item : GlobelValue::getCanCastItems()) {
    if (isShowAllItem() || isMaterialEnough(*item)) uids_.push_back(item->dbId);
  }
  cells_->reload(int(uids_.size()));
}

void CCItemCastScroll::menuSelectCallback() { showAll_->activate(); }
bool CCItemCastScroll::isShowAllItem() const { return showAll_->ticked(); }
u32 CCItemCastScroll::getOnSelectItem() const { return pressedTagIn(cells_); }
void CCItemCastScroll::touchStoped() { cells_->forgetTouches(); }

}  // namespace items
