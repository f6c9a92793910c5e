#pragma once

#include "ui/kit/modal_layer.h"
#include "ui/kit/rules.h"

class CountField;

namespace activity {

// Asks for a count from 0 up. OK does nothing at 0.
class ArrowCountChooser : public ModalLayer {
 public:
  explicit ArrowCountChooser(Count rule);

 private:
  void confirm();

  CountField* count_;
};

// Asks how many voyages to buy, or to sail automatically.
class HandleTimeLayer : public ArrowCountChooser {
 public:
  enum Mode { kBuy = 1, kAutoSail = 2 };

  explicit HandleTimeLayer(int mode);
  static i64 getNeedCoinsByNum(i64 count);
  static i64 getMaxNum();
};

}  // namespace activity
