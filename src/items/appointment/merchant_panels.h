#pragma once

#include "engine/layer.h"

namespace items {

// The eight pieces that appointments collect towards.
class AppointTopPanel : public Layer {
 public:
  AppointTopPanel();
};

// The two rows of merchants, each with the offer of a better one.
class AppointDownPanel : public Layer {
 public:
  AppointDownPanel();

 private:
  void buyBusinessMan();
};

}  // namespace items
