#pragma once

#include "engine/label.h"
#include "state/sea_cargo.h"

namespace sea {

// The four slots of a voyage's cargo, each with its goods and its amount. A pick goes into the edited settings.
class CargoSlots : public Node {
 public:
  struct Places {
    float goodsX, amountX, top;
    int pickerZ;
    int least = 0;  // units in a slot
  };

  explicit CargoSlots(Places places);

  Cargo loaded() const;  // without the empty slots
  void SeaTradeChooseGoods(int slot, int goods);
  void SeaTradeChooseGoodsNum(int slot, int amount);

 private:
  void menuCallbackChoice(int slot);
  void menuCallbackChoiceNum(int slot);
  void storeAndShow();

  int pickerZ_, least_;
  Cargo cargo_ = SeaTradeData::editedCargo();
  std::array<TextNode*, SeaTradeData::kSlots> names_, amounts_;
};

}  // namespace sea
