#pragma once

#include "engine/layer.h"
#include "engine/menu.h"

namespace family {

// The terrace on which the six famous beauties stand.
class BronzeSparrowTeracceLayer : public Layer {
 public:
  BronzeSparrowTeracceLayer();
  void resCheck(bool ok, int code);
  bool onTouchBegan(const Touch& touch) override { return back_ && back_->containsWorldPoint(touch.location); }

 private:
  MenuItem* createBeautyItem(int index);

  Node* back_ = nullptr;
};

}  // namespace family
