#pragma once

#include "ui/kit/modal_layer.h"

class CountField;

namespace shops {

class OnExchangeOrangeOK : public virtual Alive {
 public:
  virtual ~OnExchangeOrangeOK() = default;
  virtual void onExchangeOrangeOK(int orangeCount) {}
};

// Asks how many orange jades are to be made of purple ones.
class CCPurpleToOrangeDialog : public ModalLayer {
 public:
  explicit CCPurpleToOrangeDialog(OnExchangeOrangeOK* receiver);

 private:
  void confirm();

  Weak<OnExchangeOrangeOK> receiver_;
  CountField* count_;
};

}  // namespace shops
