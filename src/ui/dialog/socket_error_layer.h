#pragma once

#include "engine/layer.h"
#include "ui/dialog/receivers.h"

// The catalogue's name of the scene that drops the link and logs in again.
inline constexpr char kReloginScene[] = "CCGameChanglePlayerSence";

// Unseen on every map scene: `addChild(make<CCSocketErrorLayer>())`. When the link is lost it asks the player, once,
// whether to log in again or to quit.
class CCSocketErrorLayer : public Layer, public OnComfirm, public OnOk, public OnCancel {
 public:
  CCSocketErrorLayer();

  // While a login is out, a server that keeps the link open but stays silent gets the same question after a while.
  // The link is left alone, so a late answer still counts: `loginAnswered` then takes the question back.
  void awaitLogin();
  void loginAnswered();

  void onEntranceFinished() override;
  void checkSocketStatus(float);
  void onOk(bool) override;
  void onCancel() override;
  void waitLoginRes(bool ok, int code);

 private:
  void loginOverdue(float);
  Node* showQuestion();  // null if one is up already
  void logInAgain();

  bool asked_ = false;
  Weak<Node> overdueQuestion_;
};

// The place of a login check on the two city scenes. The server makes that check, so nothing is left to do here.
class CCLoginCheckLayer : public Layer, public OnComfirm {
 public:
  CCLoginCheckLayer() { schedule(&CCLoginCheckLayer::loginCheck, 1); }

  void loginCheck(float) {}
  void checkRes(float) {}
};
