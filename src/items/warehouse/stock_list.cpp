#include "items/warehouse/stock_list.h"

#include "ui/items/rewards.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace items {
namespace {

constexpr Size kView{600, 339}, kIcon{72, 72};
constexpr float kHeaderHeight = 30, kDoubleTapSeconds = 0.25f, kMarkSide = 86.4f;
constexpr Grid kGrid{.cols = 7, .dx = 85, .dy = 85, .x0 = 42, .y0 = kHeaderHeight + 43};
constexpr Colour kInk{250, 239, 211};
constexpr int kMarkTag = 321;

float blockHeight(const std::vector<StockEntry>& entries) {
  return kHeaderHeight + kGrid.dy * ((entries.size() + kGrid.cols - 1) / kGrid.cols);
}

u64 idOf(const StockEntry& entry) {
  const u64 table = u64(u8(entry.kind)) << 2 | u64(entry.isMaterial) << 1 | u64(entry.isAttStone);
  return table << 48 | u64(u16(entry.materialType)) << 32 | u32(entry.ident);
}

}  // namespace

ResStorageList::ResStorageList() : CCScrollViewFix(kView) {
  setDirection(kVertical);
  headers_ = add(make<Node>(), {});
  menu_ = listMenu(container());
}

void ResStorageList::fill(const Stock& stock) {
  const int former = std::exchange(selected_, -1);
  refill(stock);
  select(choice_.among(entries_, idOf, former));
}

void ResStorageList::refill(const Stock& stock) {
  const KeptPlace place(this);
  headers_->removeAllChildren();
  menu_->removeAllChildren();
  entries_.clear();
  float top = 0;
  for (const auto& [category, entries] : stock) top += blockHeight(entries);
  setContentSize({kView.width, std::max(top, kView.height)});
  for (const auto& [category, entries] : stock) {
    addBlock(category, entries, top);
    top -= blockHeight(entries);
  }
}

void ResStorageList::addBlock(int category, const std::vector<StockEntry>& entries, float top) {
  Sprite* header = picture(headers_, "UI/a/a640.png", {0, top}, kTopLeft);
  label(header, gameText(strf("shop.res.text%d", category)), header->contentSize().centre(), 16, kInk);
  for (int i = 0; const StockEntry& entry : entries) {
    MenuItem* cell =
        rewardButton({entry.iconPath, entry.name, std::to_string(entry.count)}, kIcon,
                     {.name = false, .countPrefix = "*", .countColour = kInk}, {this, &ResStorageList::menuCallBack});
    entries_.push_back(entry);
    menu_->add(cell, kGrid.at(i++) + Vec{0, top}, 0, int(entries_.size()));
  }
}

void ResStorageList::select(int index) {
  if (index < 0 || index >= int(entries_.size())) return;
  if (selected_ >= 0) menu_->childByTag(selected_ + 1)->removeChildByTag(kMarkTag);
  selected_ = GlobelValue::resStorageIndex = index;
  choice_.set(idOf(entries_[index]));
  menu_->childByTag(index + 1)
      ->add(spriteOf("d473.png"), kIcon.centre(), kLabelZ, kMarkTag)
      ->stretchTo({kMarkSide, kMarkSide});
  whenSelected();
}

// Quick taps on two different entries are no double tap: it might spend the second.
void ResStorageList::menuCallBack(Object* sender) {
  const int index = static_cast<Node*>(sender)->tag() - 1;
  if (index != selected_) taps_ = 0;
  select(index);
  if (taps_++ > 0) return;
  scheduleOnce("updateDoubleDelay", kDoubleTapSeconds, [this] {
    if (std::exchange(taps_, 0) >= 2) whenDoubleTapped();
  });
}

}  // namespace items
