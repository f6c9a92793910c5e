#pragma once

#include "engine/label.h"
#include "engine/menu.h"
#include "engine/sprite.h"

// Tells of one etch: its picture, level and effect.
class CCEtchInfoPanel : public Layer {
 public:
  static constexpr int kSharedTag = 19891006;

  CCEtchInfoPanel(bool showClose, bool scaleToScreen);
  static CCEtchInfoPanel* sharedEtchInfoPanel(bool showClose);

  // Moves to the point times the screen's scale, unless one of its coordinates is 0.
  void showEtchInfo(int kind, int etchId, Vec at = {});
  void showCloseItem(bool show) { closeButton_->setVisible(show); }
  void close() { setVisible(false); }

  bool onTouchBegan(const Touch& touch) override;

 private:
  Sprite *card_, *icon_;
  MenuItem* closeButton_;
  Label *name_, *effect_, *limit_;
};
