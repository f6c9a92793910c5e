#pragma once

#include "ui/kit/modal_layer.h"

namespace city {

// The panel on which the player leaves the fight against the pirates to one of three automatic options.
class KjhdLayer : public ModalLayer {
 public:
  KjhdLayer();

  void menuChooseIndexCallback(Object* option);
  void menuCallback(Object* sender);

 private:
  void choose(int option);  // 0 for none

  Sprite* mark_;
  int chosen_ = 0;
};

}  // namespace city
