#pragma once

#include "state/user_data.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"

namespace login {

// The account centre of the settings: the role being played, a change of server, and the way out of the account.
class CCAccountManagerDialog : public ModalLayer, public OnOk {
 public:
  enum ButtonTag { kRolesTag, kServerTag, kPasswordTag, kExitTag };

  CCAccountManagerDialog();

  void waitPlayerInfo(std::vector<GameBindPlayerInfo> roles, int code);
  void menuCallback(Object* sender);
  void menuDeleteRole(Object* sender);
  void onOk(bool ticked) override;
  void waitDeleteRoleRes(float);

 private:
  void switchServer();
  void changePassword();
  void leaveAccount();

  Sprite* m_background;
};

// Asks whether to leave the account.
class CCAccountExitDialog : public ModalLayer {
 public:
  enum ButtonTag { kConfirmTag, kCancelTag };

  CCAccountExitDialog();

  void menuCallback(Object* sender);
  // The steps of a change of account that the channel's SDK leads.
  void waitLoginRes(bool ok, int code);
  void waitAuthInfo(float);
  void waitlogin(float);
};

}  // namespace login
