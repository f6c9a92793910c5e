#pragma once

#include "engine/node.h"

// Of CityEnterScene, which inherits it: the menu of the city defence battle. Whoever opens a window from that menu
// hides it, and the window shows it again when it leaves.
struct BattleMenuStatics {
  static Node* getBattleMenu() { return battleMenu; }
  static void hideBattleMenu() {
    if (battleMenu) battleMenu->setVisible(false);
  }
  static void showBattleMenu() {
    if (battleMenu) battleMenu->setVisible(true);
  }

  static inline Weak<Node> battleMenu;
};
