#pragma once

#include "ui/kit/modal_layer.h"

class CountField;

namespace minigames {

i64 freeShakesLeft();
i64 getNeedGoldByTimes(i64 shakes);  // for that many more today

// Asks how many shakes shall run by themselves. It closes with the lottery.
class CRiderBuyTimes : public ModalLayer {
 public:
  CRiderBuyTimes(Node* lottery, Callback<int> chosen);

 private:
  void loadRes(bool ok, int code);
  void makeSure();

  Callback<int> chosen_;
  CountField* count_ = nullptr;
};

}  // namespace minigames
