#pragma once

#include "ui/kit/modal_layer.h"

class CCGeneralsPanel;

namespace items {

// Swaps everything that two generals wear.
class CCExchangeEp : public ModalLayer {
 public:
  explicit CCExchangeEp(Callback<> refillOwner = {});

  void loadDatas(float);
  void menuExchangeCallback();
  void waitRes(float);

 private:
  CCGeneralsPanel* addSide(Vec listAt, Vec slotsAt);

  Callback<> refillOwner_;
  CCGeneralsPanel *left_, *right_;
  TickBox* withFlags_;
};

}  // namespace items
