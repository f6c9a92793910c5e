#pragma once

#include "engine/label.h"
#include "engine/menu.h"
#include "engine/sprite.h"

namespace city {

// VIP level, gold and silver in one row, for a scene without the HUD. Its catalogue name is "MyMoneyWidget".
class MyMoneyWidget : public Layer {
 public:
  static MyMoneyWidget* create();

  void initUI();
  void updateMsg(float);

  void itemVIPCallback(Object* sender);
  void menuChargeCallback(Object* sender);

  BitmapLabel* vipLabel = nullptr;
  Sprite* vipGlow = nullptr;
  BitmapLabel* goldLabel = nullptr;
  i32 shownGold = 0;
  MenuItem* chargeItem = nullptr;
  Sprite* silverIcon = nullptr;
  BitmapLabel* silverLabel = nullptr;
  i64 shownSilver = 0;

 private:
  void layOutRow();
};

}  // namespace city
