#pragma once

#include "ui/dialog/receivers.h"
#include "ui/kit/pieces.h"

// What the two boxes share: a framed picture in the middle of a layer that keeps every touch from what lies below.
class FramedBox : public Layer {
 public:
  enum ButtonTag { kCancelTag = 0, kOkTag = 1 };

  bool onTouchBegan(const Touch&) override { return true; }
  void onEnter() override;

 protected:
  explicit FramedBox(int touchPriority);
  Label* addTitle(const Text& title);
  Label* addButton(Menu* menu, const Text& caption, Vec at, ButtonTag tag, TapCallback callback);  // its caption

 private:
  Sprite* background_;
};

// Of several boxes only the uppermost is in reach.
bool liesUnderABox(const MenuItem& item);
