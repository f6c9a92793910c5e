#pragma once

#include "ui/dialog/window_bases.h"
#include "ui/flows/battle_menu.h"

namespace shops {

inline constexpr char kPointsPlate[] = "UI/a/a542_01.png";

// A tab on which points are spent. The menu of the city battles would show through it.
class PointsWindow : public CCDialogBase1 {
 public:
  void onEnter() override {
    CCDialogBase1::onEnter();
    BattleMenuStatics::hideBattleMenu();
  }
  void onLeave() override {
    BattleMenuStatics::showBattleMenu();
    CCDialogBase1::onLeave();
  }

 protected:
  static void addSectionBar(Node* content, const Text& caption, Vec topLeft) {
    Sprite* bar = picture(content, "UI/a/a640.png", topLeft, kTopLeft);
    label(bar, caption, bar->contentSize().centre() - Vec{0, 2}, 16, {255, 255, 176});
  }
};

}  // namespace shops
