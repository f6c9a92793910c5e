#pragma once

#include "engine/label.h"
#include "engine/layer.h"
#include "engine/sprite.h"

namespace city {

// The strip with the phone's clock, battery and network. Its position is the strip's middle.
class MobilePhoneInfoLayer : public Layer {
 public:
  static MobilePhoneInfoLayer* create();

  void initUI();
  void setMobileInfo(float);

 private:
  Label* clock_ = nullptr;
  Sprite *charge_ = nullptr, *network_ = nullptr;
};

}  // namespace city
