#pragma once

#include "ui/items/rewards.h"

namespace recharge {

// The gift that a player of one VIP level or above may buy once, below its list price.
class CVIPGiftShopDialog : public Layer {
 public:
  CVIPGiftShopDialog(int level, const Node* page);

  void menuCallBack();
  void onOk(bool);
  void updateaState(float);

 private:
  void addPrices(const std::string& listPrice);
  bool isBought() const;

  int level_;
  const Node* page_;
  i64 price_ = 0;
  std::vector<RewardRow> contents_;
  MenuItem* buyButton_ = nullptr;
};

}  // namespace recharge
