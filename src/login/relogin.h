#pragma once

#include "engine/layer.h"
#include "ui/dialog/receivers.h"

class CCSocketErrorLayer;

namespace login {

// The scene that drops the link and logs in again with the stored account and server.
class CCGameChanglePlayerSence : public Scene {
 public:
  CCGameChanglePlayerSence();

  void stopWaiting();

 private:
  Weak<Node> waitingLayer_;
};

// Its layer, which does the work.
class CCGameChangePlayer : public Layer, public OnComfirm {
 public:
  explicit CCGameChangePlayer(CCGameChanglePlayerSence* scene);

  void relogin(float);
  void connectServerRes(bool ok, int code);
  void huaweirelogin(float);
  void loadingStep(float);
  void onComfirm() override;

 private:
  CCGameChanglePlayerSence* scene_;
  Weak<CCSocketErrorLayer> watcher_;
};

// The same for the older login screens.
class CCReloginLayer : public Layer {
 public:
  CCReloginLayer();

  void relogin(float);
  void loadingStep(float);
};

}  // namespace login
