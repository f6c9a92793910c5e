#pragma once

#include "ui/kit/kit.h"

namespace activity {

// A picture that keeps the touches on it from what lies below, while it shows.
class PassportPanel : public Layer {
 public:
  bool onTouchBegan(const Touch& touch) override;

 protected:
  explicit PassportPanel(const char* back);

  Sprite* panel;
  Menu* menu;
};

// Three packs of pass levels for gold.
class PassportBuyLvLayer : public PassportPanel {
 public:
  PassportBuyLvLayer();

 private:
  void ItemBuyCallBack(Object* sender);
};

// Folds out beside the level rewards: the next featured reward, and the buttons to buy levels and to claim.
class PassportBoxLayer : public PassportPanel {
 public:
  PassportBoxLayer();

  void refreshInfo();

 private:
  void ItemBuyLvCallback(Object* sender);
  void ItemGetRewardCallBack();

  Label* nextLevel_;
  Sprite* holder_;
  PassportBuyLvLayer* packs_ = nullptr;
};

}  // namespace activity
