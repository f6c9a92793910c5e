#pragma once

#include "engine/layer.h"
#include "protocol/city.h"
#include "ui/kit/pieces.h"

namespace shops {

namespace market {

inline constexpr u32 kInfoAnswer = Protocol::Packet_S2C_LoadMarketInfo::kId,
                     kBoughtAnswer = Protocol::Packet_S2C_BuyFood::kId,
                     kSoldAnswer = Protocol::Packet_S2C_SaleFood::kId,
                     kBlackBoughtAnswer = Protocol::Packet_S2C_BuyIllegalMarketFood::kId;

i64 dailyLimit();  // of food bought and sold together
double price();    // 0 before the server has told it
i64 roomForFood();
bool silverIsFull();

}  // namespace market

// The slider and the buttons of one kind of trade.
class CMarketPanel : public Layer {
 public:
  enum Mode { kBuy = 1, kSell, kBlackMarket };

  explicit CMarketPanel(Mode mode);

  void refresh();  // after the price or the day's trade has changed

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;

 private:
  void addButtons();
  bool isOpen() const;
  Label* addRow(const char* caption, float x);
  i64 most() const;
  void choose(i64 quantity);
  void moveKnob(float share);

  void menuMinCallBack();
  void menuMaxCallBack();
  void menuAddCallBack();
  void menuSubCallBack();
  void trade();

  Mode mode_;
  i64 quantity_ = 0;
  float grabbedAt_ = 0;  // from the knob's left edge
  MenuItem* knob_;
  Sprite* fill_;
  Size fullFill_;
  Label *quantityLabel_, *limitLabel_, *costLabel_;
};

}  // namespace shops
