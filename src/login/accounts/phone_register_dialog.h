#pragma once

#include "login/accounts/account_trial.h"
#include "login/form_rows.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"

namespace login {

class CCNewLoginScene;

// Registers an account under a phone number, which a code sent by text message confirms.
class CCMobileRegisterDialog : public ModalLayer, public OnComfirm {
 public:
  CCMobileRegisterDialog();
  void setNewLoginLayer(CCNewLoginScene* layer);

  void menuMobilCallback(Object* sender);  // ask for the code
  void menuCallback(Object* sender);       // register
  void menuCloseCallback(Object* sender = nullptr) override;
  int getCaptchaCDtime();  // seconds until another code may be asked for
  void waitGetBindPhoneCaptcha(float);
  void waitRegisterRes(bool ok, int code);
  void onComfirm() override;
  void onLeave() override;

 private:
  void tieRole();

  InputField *phone_, *code_, *password_, *repetition_;
  Weak<CCNewLoginScene> loginLayer_;
  AccountTrial trial_;
  std::string registeredPhone_, registeredPassword_;
  bool registered_ = false, codeRequested_ = false;
};

}  // namespace login
