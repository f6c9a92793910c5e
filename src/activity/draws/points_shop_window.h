#pragma once

#include "ui/kit/modal_layer.h"

class ItemInfoPanel;

namespace activity {

// The shop in which the points of the seven-day dials are spent.
class CCIntegralShopDialog : public ModalLayer {
 public:
  CCIntegralShopDialog();

  static i64 refreshPrice();  // points for the next new goods before their time
  void loadRes(bool ok, int code);
  void waitMsg(float);

 private:
  void addWindow();
  void createItemInfo();
  void menuShopItemCallback(u32 goodsId);
  void exchange();
  void buy(u32 goodsId);
  void bought();
  void refreshGoods();

  Menu* goodsMenu_ = nullptr;
  Label* pointsLabel_ = nullptr;
  ItemInfoPanel* itemPanel_ = nullptr;
  std::optional<u32> selected_;
  bool hasOffer_ = false;
};

}  // namespace activity
