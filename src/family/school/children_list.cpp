/*
 * Builds the column of born children, one button for each, and keeps the chosen one marked. The
 * rows are thrown away and made anew from the global list; subclasses fill them in fillRow and may
 * add to what a tap does in chooseChild. A child's position, its index in rows_ and its row's tag
 * are one number, so the choice outlives a rebuild.
 */
#include "family/school/children_list.h"

#include "family/school/school_looks.h"
#include "ui/kit/list.h"

namespace family {
namespace {

constexpr const char* kRowLooks = "UI/a/a472";
constexpr int kRowsInSight = 3;
constexpr float kLineDrops[] = {40, 64, 88};

}  // namespace

// The menus outlast the rows: new ones would be asked for touches before a window that lies over the list.
ChildRows::ChildRows()
    : rowMenu_(listMenu(container())), buttonMenu_(container()->add(make<InScrollView<MyMenuNotPass>>(), {}, 30)) {
  setDirection(kVertical);
}

void ChildRows::addTo(Node* window) {
  Sprite* frame = picture(window, "UI/a/a474.png", {130, 250}, kCentre, 2);
  label(frame, "wifeandson.qinyuanlist", {frame->width() / 2, frame->height() - 10}, 16);
  window->addChild(this, 100);
  // The first rows are made here and not in the constructor, where the subclass's fillRow could
  // not be called yet.
  CreateChildren();
}

void ChildRows::CreateChildren() {
  rowMenu_->removeAllChildren();
  buttonMenu_->removeAllChildren();
  // Must be compared before rows_ is cleared. With the same count the size and scroll position
  // stay, so a rename does not throw the list back to its start.
  const bool sameRows = int(rows_.size()) == bornChildren();
  rows_.clear();
  const int count = bornChildren(), step = ITEMHEIGHT + SPACEHEIGHT;
  const bool full = count >= kRowsInSight;
  // With a step of 105, three children need 315, which just fills the view; two need 200.
  const int height = count * (full ? step : ITEMHEIGHT);
  if (!sameRows) {
    setViewSize({ITEMWIDTH, step * std::min(count, kRowsInSight)});
    setPosition({5, full ? 100 : 405 - ITEMHEIGHT * count});
    setContentSize({ITEMWIDTH, height});
    scrollToStart();
  }
  for (int position = 0; position < count; ++position) {
    const Child& child = *childAt(position);
    // Rows run downwards from the top: with three children the heights are 260, 155 and 50.
    SpriteItem* row =
        button(rowMenu_, {.looks = kRowLooks, .at = {125, height - 55 - step * position}, .tag = position},
               {this, [this, position] { chooseChild(position); }});
    label(row, gameText((child.sex ? "wifeandson.son" : "wifeandson.daughter") + std::to_string(child.slot)),
          {row->width() / 2, row->height() - 15}, 18);
    fillRow(row, child);
    rows_.push_back(row);
  }
  // The new buttons all start unmarked, so the choice has to be drawn again.
  highlight(chosen_);
}

void ChildRows::highlight(int position) {
  // The old row loses its mark before chosen_ is overwritten. hasRow also covers kNoChild and a
  // row that has gone.
  if (hasRow(chosen_)) markChoice(rows_[chosen_], kRowLooks, false);
  chosen_ = position;
  if (hasRow(chosen_)) markChoice(rows_[chosen_], kRowLooks, true);
}

Node* ChildRows::addPortrait(Node* row, const Child& child) {
  return schoolIcon(row, childPortraitFile(child), {40, 45}, 0.7f);
}

void ChildRows::addLine(Node* row, int line, const char* caption, const std::string& value, Colour colour) {
  const float middle = row->width() / 2, y = row->height() - kLineDrops[line];
  addCardLines(row, {{caption, {middle - 10, y}}, {value, {middle + 60, y}, colour}}, 18);
}

void SonsList::fillRow(SpriteItem* row, const Child& child) {
  addPortrait(row, child);
  addLine(row, 0, "wifeandson.name", child.name);
  addLine(row, 1, "wifeandson.job", childTemperament(child));
  addLine(row, 2, "wifeandson.skill", childHobby(child));
}

}  // namespace family
