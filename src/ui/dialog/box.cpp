#include "ui/dialog/box.h"

#include "engine/quick_taps.h"
#include "state/channel.h"

FramedBox::FramedBox(int touchPriority) {
  // The small package has the boxes' pictures as single files. The makers try a name as a frame, then as a file.
  background_ = picture(this, isSmallPackage() ? "a141.png" : "UI/a/a141.png", kScreenCentre);
  fitToScreen(this);
  claimTouches(touchPriority, true);
}

void FramedBox::onEnter() {
  Layer::onEnter();
  // Asked for touches before all windows, it lies above them, whichever came first. One with an ordinary menu is asked
  // after the others.
  constexpr int kAboveWindows = 300'000;  // and below the waiting wheel
  setZ(std::max(z(), child<MyMenuHighProperty>() ? kAboveWindows + 1 : kAboveWindows));
  quickTaps::cameUp();  // boxes are alike, and each asks something else
}

Label* FramedBox::addTitle(const Text& title) {
  return label(background_, title, {background_->width() / 2, background_->height() - 20}, 20, kPaleYellow);
}

Label* FramedBox::addButton(Menu* menu, const Text& caption, Vec at, ButtonTag tag, TapCallback callback) {
  MenuItem* item = button(menu, {.looks = "c57", .at = at, .tag = tag, .z = tag + 1}, std::move(callback));
  return label(item, caption, item->contentSize().centre(), 18, kPaleYellow);
}

bool liesUnderABox(const MenuItem& item) {
  const auto isBox = [](Node* node) { return node->visible() && dynamic_cast<FramedBox*>(node); };
  for (const Node* node = &item; node->parent(); node = node->parent()) {
    const auto& all = node->parent()->children();
    if (std::any_of(std::find(all.begin(), all.end(), node) + 1, all.end(), isBox)) return true;
  }
  return false;
}
