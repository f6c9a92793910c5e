#pragma once

#include "protocol/guild.h"
#include "ui/dialog/receivers.h"
#include "ui/dialog/window_bases.h"

namespace guild {

// A tab of the guild hall that leads back to the list when the player is no longer a member.
class HallPage : public CCDialogBase1, public OnComfirm {
 public:
  void onComfirm() override { reopenHall(); }
  void openPopUp(Node* popUp, int z = kPopUpZ);  // it goes when he leaves the guild

 protected:
  static constexpr u32 kExitAnswer = Protocol::Packet_S2C_ExitCrops::kId;
  static constexpr int kPopUpZ = 60;

  bool takeExit();  // for a poll that watches the answer: tells him, if he is out
  void reopenHall();

 private:
  void closePopUp();

  Weak<Node> popUp_;
};

}  // namespace guild
