#include "items/flags/flag_list.h"

#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/items/item_cells.h"
#include "ui/items/piece_detail.h"
#include "ui/kit/follow.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"

namespace items {
namespace {

constexpr int kPerPage = 20, kPageHeight = 350, kPageUpTag = 1, kPageDownTag = 2;
constexpr Size kView{500, kPageHeight};
constexpr Grid kPage{5, 100, 85, 50, 47};
constexpr Colour kFigures{233, 234, 187};

}  // namespace

CFlagList::CFlagList() {
  static constexpr Piece kLayout[] = {
      picture("UI/a/a200.png", {}, kBottomLeft),
      button("c56", "", {550, 245}, calls<&CFlagList::pageCallback>).tagged(kPageUpTag),
      picture("d358.png", {550, 245}, kCentre, 11),
      button("c56", "", {550, 115}, calls<&CFlagList::pageCallback>).tagged(kPageDownTag),
      picture("d359.png", {550, 115}, kCentre, 11),
  };
  addPieces(this, kLayout);
  pageLabel_ = label(this, "1/1", {550, 180}, 18, kFigures);
  timer_ = add(make<Node>(), {}, kLabelZ);
  label(timer_, "dialog.storage.timeup", {550, 50}, 16, kFigures);
  follow(label(timer_, {}, {550, 30}, 16, kFigures), [this] {
    const ItemData* flag = bag::findItem(selectedUid_);
    return flag ? CCDataUitls::getTimeHourStr(flag->getExpireTime()) : "";
  });

  view_ = add(make<CCScrollViewFix>(kView), {3, 3}, 1);
  view_->setDirection(ScrollView::kVertical);
  view_->setContentSize(kView);
  view_->onScroll = {this, &CFlagList::scrollViewDidScroll};
  cells_ = listMenu(view_->container());
  frame_ = picture(view_->container(), "d473.png", {}, kCentre, 2);
  frame_->setScale(0.9f);
}

void CFlagList::updateList() {
  flags_.clear();
  for (const ItemData* flag : GlobelValue::getBattleFlags()) flags_.push_back(flag->dbId);
  const int count = flags_.size();
  const float place = scrolled(*view_);
  pageCount_ = Pager{count, kPerPage}.pages();
  view_->setContentSize({kView.width, pageCount_ * kView.height});

  cells_->removeAllChildren();
  for (int index = 0; index < count; ++index) {
    const Vec pageTop{0, (pageCount_ - index / kPerPage) * kPageHeight};
    cells_->add(cellOf(flags_[index]), pageTop + kPage.at(index % kPerPage))->setCallback({this, [this, index] {
                                                                                             flagItemCallback(index);
                                                                                           }});
  }
  scrollTo(*view_, place);
  scrollViewDidScroll();

  const int chosen = choice_.among(flags_);
  selectedUid_ = 0;
  frame_->setVisible(chosen != Choice::kNone);
  timer_->setVisible(false);
  if (chosen != Choice::kNone) flagItemCallback(chosen);
}

MenuItem* CFlagList::cellOf(u32 uid) {
  MenuItem* cell = button(nullptr, {.looks = "UI/a/a634.png", .tag = int(uid)}, {});
  cell->add(iconOf(itemPicture(kindOfItem(uid))), cell->contentSize().centre(), 1)->setScale(0.75f);
  refreshItemCell(cell, {.timed = true, .fresh = true});
  if (Node* timed = cell->childByTag(ItemMarks::kTimedTag)) timed->setPosition({65, 12});
  return cell;
}

void CFlagList::flagItemCallback(int index) {
  Node* cell = cells_->children()[index];
  selectedUid_ = flags_[index];
  choice_.set(selectedUid_);
  frame_->setVisible(true);
  frame_->setPosition(cell->position());
  const ItemData* flag = bag::findItem(selectedUid_);
  if (!flag) return;
  timer_->setVisible(flag->getExpireTime() > 0);
  markItemSeen(cell);
  withDetail(this, selectedUid_, [this](const bag::Detail&) { chosen_(); });
}

void CFlagList::scrollViewDidScroll() {
  const int pagesBelow = (int(-view_->contentOffset().y) + kPageHeight / 2) / kPageHeight;
  currentPage_ = std::clamp(pageCount_ - pagesBelow, 1, pageCount_);
  pageLabel_->setText(strf("%d/%d", currentPage_, pageCount_));
}

void CFlagList::pageCallback(Object* sender) {
  const int step = static_cast<Node*>(sender)->tag() == kPageUpTag ? -1 : 1;
  currentPage_ = std::clamp(currentPage_ + step, 1, pageCount_);
  adjustListPosition();
}

void CFlagList::adjustListPosition() {
  view_->setContentOffsetInDuration({0, (currentPage_ - pageCount_) * kPageHeight}, 0.15f);
}

}  // namespace items
