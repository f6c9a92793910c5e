#pragma once

#include "login/accounts/account_trial.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"

namespace login {

// A login through another platform's SDK, by the names under which the Java side offers it.
struct SdkLogin {
  GameUserData::LoginType type;
  const char *startKey, *endKey, *identityKey;
  const char* shownAccount;  // stands in the account field meanwhile
  bool identityIsAccount;

  std::string password() const;  // the same for all players of the platform
};

// A dialog that can log in through QQ, Sina Weibo, 360 or WeChat. An account that was not accepted leaves with it.
class PlatformLoginLayer : public ModalLayer {
 public:
  enum Platform { kQq = 1, kSina = 2, k360 = 3, kWeiXin = 4 };

  void waitQQloginRes(float);
  void waitSinaloginRes(float);
  void wait360LoginRes(float);
  void waitWeiXinLoginRes(float);
  // The account service's answer on the account name behind the platform's identity.
  void waitGetOtherLoginNameRes(bool ok, int code);
  void onLeave() override;

 protected:
  using ModalLayer::ModalLayer;

  // Payments open these dialogs far above the usual boxes, which would then be hidden.
  int boxZ() const { return std::max(60, z()); }
  void tell(const Text& text, OnComfirm* receiver = nullptr);

  void startPlatformLogin(int platform);  // nothing for an unknown one
  virtual void platformAnswered(const SdkLogin& login) = 0;
  virtual void platformAccountKnown() = 0;

  AccountTrial trial_;

 private:
  void poll(Platform platform);
};

}  // namespace login
