#pragma once

#include "state/play_time.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"

namespace login {

// The rules for minors: no play at night, and only so long a day.
class GameTimeLimit : public OnComfirm, public PlayTimeStatics {
 public:
  static void limitTime1(int hour);  // with the hour of every keep-alive
  static void limitTime();           // after the real-name check
  // The role's play time today. The allowance holds for all roles of the device together.
  static void setRolePlayTime(u32 seconds);

  void onComfirm() override;
};

// The message that enforces them. After a time limit its button ends the game; after a spending limit it closes.
class GameTimeLimitDialog : public ModalLayer {
 public:
  static constexpr int kTag = 111111;

  // A null scene is the running one. A scene shows one at most, which is returned.
  static GameTimeLimitDialog* addToScene(int kind, Node* scene = nullptr);
  explicit GameTimeLimitDialog(int kind) : m_kind(kind) {}

  void initUI();
  void ItemMenuCallback(Object* sender);

 private:
  int m_kind;  // a PlayTimeStatics::Reason
};

}  // namespace login
