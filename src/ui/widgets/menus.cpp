#include "ui/widgets/menus.h"

#include "platform/clock.h"
#include "platform/log.h"
#include "ui/kit/pieces.h"

constexpr float kLongPressSeconds = 1.0f, kMoveThreshold = 10;  // design points, on either axis

void GameMenu::setPriority(int priority) {
  priority_ = priority;
  if (onStage()) registerTouches();
}

void GameMenu::registerTouches() { claimTouches(priority_, swallows_); }

void GameMenu::addItems(std::initializer_list<MenuItem*> items) {
  int z = 0;
  for (MenuItem* item : items) {
    if (!item) break;
    addChild(item, z++);
  }
}

void GameMenu::releaseAsTap(const Touch& touch) {
  if (auto* map = dynamic_cast<DoubleTapWatcher*>(parent())) map->forgetFirstTap();
  Menu::onTouchEnded(touch);
}

bool GameMenu::isDrag(Vec from, Vec to) {
  const Vec moved = inDesignPoints(to - from);
  return std::abs(moved.x) > kMoveThreshold || std::abs(moved.y) > kMoveThreshold;
}

bool MyMenu::onTouchBegan(const Touch& touch) {
  down_ = touch.location;
  if (!Menu::onTouchBegan(touch)) return false;
  moved_ = false;  // a cancelled drag leaves it set
  return true;
}

void MyMenu::onTouchMoved(const Touch& touch) {
  if (isDrag(down_, touch.location)) moved_ = true;
  Menu::onTouchMoved(touch);
}

void MyMenu::onTouchEnded(const Touch& touch) {
  if (std::exchange(moved_, false)) {
    letGo();
  } else {
    releaseAsTap(touch);
  }
}

i64 MyMenuLongPress::millisecondNow() { return clocks::nowMs(); }

bool MyMenuLongPress::onTouchBegan(const Touch& touch) {
  down_ = touch.location;
  if (!Menu::onTouchBegan(touch)) return false;
  moved_ = long_ = releaseLong_ = false;
  if (needLong_) schedule(&MyMenuLongPress::heldLongEnough, kLongPressSeconds);
  return true;
}

void MyMenuLongPress::onTouchMoved(const Touch& touch) {
  if (isDrag(down_, touch.location)) {
    moved_ = true;
    unschedule(&MyMenuLongPress::heldLongEnough);
  }
  if (!long_) Menu::onTouchMoved(touch);
}

void MyMenuLongPress::heldLongEnough(float) {
  unschedule(&MyMenuLongPress::heldLongEnough);
  if (!tracking_) return;  // the menu left the stage under the finger
  long_ = true;
  if (!current_) {
    // It was at rest when the finger came. Whoever holds on has seen it since.
    current_ = itemAt(down_);
    if (!current_ || (isDead && isDead(*current_))) return void(current_ = nullptr);
    current_->selected();
  }
  if (!needReleaseLong_) current_->unselected();
  activate(current_);
}

void MyMenuLongPress::onTouchEnded(const Touch& touch) {
  unschedule(&MyMenuLongPress::heldLongEnough);
  const bool wasLong = std::exchange(long_, false), wasMoved = std::exchange(moved_, false);
  releaseLong_ = wasLong && needReleaseLong_ && current_;
  if (releaseLong_ || (!wasLong && !wasMoved)) {
    releaseAsTap(touch);
  } else {
    letGo();
  }
}

void MyMenuLongPress::onTouchCancelled(const Touch& touch) {
  unschedule(&MyMenuLongPress::heldLongEnough);
  Menu::onTouchCancelled(touch);
}

bool MyTouchEventMenu::onTouchBegan(const Touch& touch) {
  if (!Menu::onTouchBegan(touch)) return false;
  kept_ = current_;
  touchBegin_ = true;
  logDebug("touch began");
  if (kept_) activate(kept_);
  return true;
}

void MyTouchEventMenu::onTouchEnded(const Touch& touch) {
  logDebug("touch end");
  touchBegin_ = false;
  const bool besideAllItems = !current_;
  Menu::onTouchEnded(touch);
  if (kept_ && besideAllItems) activate(kept_);
}

void MyTouchEventMenu::onTouchCancelled(const Touch& touch) {
  touchBegin_ = false;
  Menu::onTouchCancelled(touch);
  if (kept_) activate(kept_);  // else its pop-up would stay when a call takes the finger away
}

void MyRadioMenu::onTouchEnded(const Touch& touch) {
  if (kept_) kept_->unselected();
  Menu::onTouchEnded(touch);
  if (current_) kept_ = current_;
  if (kept_) kept_->selected();
}

bool MyRadioAndTipMenu::onTouchBegan(const Touch& touch) {
  if (!Menu::onTouchBegan(touch)) return false;
  touchBegin_ = true;
  if (current_) activate(current_);
  return true;
}

void MyRadioAndTipMenu::onTouchEnded(const Touch& touch) {
  touchBegin_ = false;
  MyRadioMenu::onTouchEnded(touch);
}
