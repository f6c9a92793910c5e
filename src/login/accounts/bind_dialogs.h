#pragma once

#include "login/accounts/account_dialog_base.h"
#include "ui/dialog/receivers.h"

namespace login {

// What the two dialogs share that tie a guest's role to a maker account, so that it survives a change of device.
class BindDialog : public CCDialogBase3, public OnComfirm, public OnOk, public OnCancel {
 public:
  void waitBindRes(bool ok, int code) override;
  void onComfirm() override;
  void onCancel() override;

  // The second account platform binds by renaming the guest account.
  void changeName_pelmar(float);
  void waitChangeNameRes(bool ok, int code);
  void onOk(bool) override;  // that account has a role here already, and the player goes over to it

 protected:
  explicit BindDialog(const char* bindFailureKey) : bindFailureKey_(bindFailureKey) {}

  void addPlatformRow(Menu* buttons, bool offered);
  void bindRole();
  virtual void forgetAccount();

  InputField *name_ = nullptr, *password_ = nullptr, *repetition_ = nullptr;

 private:
  const char* bindFailureKey_;
};

// Registers a new maker account and binds the role to it.
class CCLoginBindDialog : public BindDialog {
 public:
  enum ButtonTag { kBindTag = 1, kOldAccountTag = 2 };

  CCLoginBindDialog();

  void menuCallback(Object* item);
  void waitRegisterRes(bool ok, int code);
  void waitOtherSdkLogin(float);
  void menuAgree2WebCallback(Object* sender);
  void menuConfirmCallback(Object* sender);

 private:
  void forgetAccount() override;
};

// Logs in to a maker account that the player has, and binds the role to it.
class CCBindOldAccountDialog : public BindDialog {
 public:
  enum ButtonTag { kBindTag = 1, kNewAccountTag = 3 };

  CCBindOldAccountDialog();

  void menuCallback(Object* item);
  void waitLoginRes(bool ok, int code) override;
};

}  // namespace login
