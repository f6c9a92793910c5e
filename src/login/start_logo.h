#pragma once

#include "engine/layer.h"

class Sprite;

namespace login {

// The maker's logo, about three seconds long. The check for updated files follows it.
class StartLogo : public Layer {
 public:
  static StartLogo* node() { return make<StartLogo>(); }

  StartLogo();
  void actionCallBack(Node* sender);
  void delayClear(float);

 private:
  void showNextPicture(float);

  Sprite* logo_;
  int pictureNumber_ = 1;
};

}  // namespace login
