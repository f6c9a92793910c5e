#include "ui/dialog/box.h"

#include "engine/quick_taps.h"
#include "state/channel.h"
#include "ui/kit/modal_layer.h"

FramedBox::FramedBox(int touchPriority) {
  // The small package has the boxes' pictures as single files. The makers try a name as a frame, then as a file.
  background_ = picture(this, isSmallPackage() ? "a141.png" : "UI/a/a141.png", kScreenCentre);
  fitToScreen(this);
  claimTouches(touchPriority, true);
  keepInSight(this);
}

// Boxes are alike, and each asks something else.
void FramedBox::onEnter() {
  Layer::onEnter();
  quickTaps::cameUp();
}

Label* FramedBox::addTitle(const Text& title) {
  return label(background_, title, {background_->width() / 2, background_->height() - 20}, 20, kPaleYellow);
}

Label* FramedBox::addButton(Menu* menu, const Text& caption, Vec at, ButtonTag tag, TapCallback callback) {
  MenuItem* item = button(menu, {.looks = "c57", .at = at, .tag = tag, .z = tag + 1}, std::move(callback));
  return label(item, caption, item->contentSize().centre(), 18, kPaleYellow);
}

bool liesUnderABox(const MenuItem& item) {
  const Node* box = item.ancestor<FramedBox>();
  if (!box || !box->parent()) return false;
  const auto& all = box->parent()->children();
  return std::any_of(std::next(std::find(all.begin(), all.end(), box)), all.end(),
                     [](Node* other) { return other->visible() && dynamic_cast<FramedBox*>(other); });
}
