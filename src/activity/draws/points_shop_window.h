#pragma once

#include "ui/kit/modal_layer.h"

class ItemInfoPanel;

namespace activity {

// The shop in which the points of the seven-day dials are spent.
class CCIntegralShopDialog : public ModalLayer {
 public:
  CCIntegralShopDialog();

  void setDelegate(Callback<i64> pointsLeft) { delegate_ = std::move(pointsLeft); }  // told at the closing
  static i64 getTimeStamp();  // seconds until the goods are renewed
  static i64 refreshPrice();  // points for the next new goods before their time
  void loadRes(bool ok, int code);
  void waitMsg(float);
  void menuCloseCallback(Object* sender = nullptr) override;

 private:
  void addWindow();
  void createItemInfo();
  void menuShopItemCallback(u32 goodsId);
  void exchange();
  void buy(u32 goodsId);
  void bought();
  void refreshGoods();

  Callback<i64> delegate_;
  Menu* goodsMenu_ = nullptr;
  Label* pointsLabel_ = nullptr;
  ItemInfoPanel* itemPanel_ = nullptr;
  std::optional<u32> selected_;
  bool hasOffer_ = false, busy_ = false;
};

}  // namespace activity
