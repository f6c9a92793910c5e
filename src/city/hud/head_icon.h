#pragma once

#include "engine/label.h"
#include "ui/widgets/menu_items.h"

namespace city {

// The player's portrait, in a ring that fills with his experience. The caller adds it to a menu; other features get
// one from the catalogue.
class MyHeadIcon : public CCMenuItemFrameImage {
 public:
  static constexpr int kRingTag = 19910912, kLevelTag = 19910915;

  static MyHeadIcon* create() { return make<MyHeadIcon>(); }
  MyHeadIcon();

  void activate() override;
  void updateExp();
  void updateMasterLvl(int level);
  void waitMsg(float);

 private:
  ProgressTimer* ring_;
  Label* levelLabel_;
  Sprite* head_;
  std::optional<int> shownLevel_;
};

}  // namespace city
