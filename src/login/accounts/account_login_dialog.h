#pragma once

#include "login/accounts/platform_logins.h"
#include "login/form_rows.h"
#include "ui/dialog/receivers.h"

namespace login {

class CCNewLoginScene;

// Over the login scene: account and password, and the way to the registration.
class CCLoginAccountDialog : public PlatformLoginLayer, public OnComfirm {
 public:
  static constexpr int kWeiXinButtonTag = 20160714;

  CCLoginAccountDialog();
  void setNewLoginLayer(CCNewLoginScene* layer);

  void menuCallback(Object* sender);  // register
  void menuLoginCallback(Object* sender);
  void waitLoginRes(bool ok, int code);
  void waitConnectRes(bool ok, int code);
  void waitPlayerInfo(std::vector<GameBindPlayerInfo> roles, int code) {}
  void onComfirm() override;
  void onEnter() override;
  void onLeave() override;
  void onBackKey() override;  // closes it, which no button does

  // The logins of other editions and platforms.
  void menuFacebookCallback(Object* sender);
  void waitFaceBookloginRes(float);
  void menuJapanMultiCallback(Object* sender);
  void waitJapanMultiloginRes(float);
  void taiwanScheduel(float);
  void menuOtherLoginCallback(Object* sender);
  void menuOtherLoginCallback(int type);
  void waitAutoClickWeiXin(float);
  void autoLoginOther(float);

  Weak<MenuItem> otherLoginButton;  // of an edition that adds one; `waitAutoClickWeiXin` presses it

 private:
  void platformAnswered(const SdkLogin& login) override;
  void platformAccountKnown() override;
  void goOnToServers();

  InputField *account_, *password_;
  Label* message_;
  Weak<CCNewLoginScene> loginLayer_;
};

}  // namespace login
