#pragma once

#include "ui/kit/modal_layer.h"
#include "ui/kit/rules.h"

namespace sea {

// Which of the harbour's goods a cargo slot is to carry.
class SeaTradeGoodsChoice : public ModalLayer {
 public:
  SeaTradeGoodsChoice(int current, Callback<int> chosen);  // gets the goods' ident

 private:
  void choose(MenuItem* item, int goods);

  Sprite* mark_;
  std::optional<int> goods_;
};

// How many units: plus, minus and maximum round a number that can't be typed.
class UnitsPicker : public ModalLayer {
 public:
  UnitsPicker(int start, int least, int most, int step, Callback<int> chosen);
};

// How many units a cargo slot is to carry.
class SeaTradeGoodsChoiceNum : public UnitsPicker {
 public:
  SeaTradeGoodsChoiceNum(int amount, int least, Callback<int> chosen);
};

// How many units go into the hold at the wharf, or out of it.
class ShipDialog : public UnitsPicker {
 public:
  ShipDialog(int most, Callback<int> chosen) : UnitsPicker(most, 0, most, 1, std::move(chosen)) {}
};

}  // namespace sea
