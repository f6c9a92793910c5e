#pragma once

#include "login/accounts/platform_logins.h"
#include "login/form_rows.h"

namespace login {

// What the full-screen account dialogs share.
inline constexpr char kAccountBackground[] = "UI/a/a416_2.png";
inline constexpr int kAccountDialogTag = 100;
inline constexpr Vec kAccountTitleAt{400, 425};

// The base of the dialogs that ask, during play, for an account and its password or for another platform's login.
class CCDialogBase3 : public PlatformLoginLayer {
 public:
  enum Mode { kBindMode, kLoginMode };

  virtual void waitBindRes(bool ok, int code) {}
  virtual void waitLoginRes(bool ok, int code) {}
  virtual void waitPlayerInfo(std::vector<GameBindPlayerInfo> roles, int code) {}

  void menuOtherLoginCallback(Object* item);  // its tag is the platform
  void loginPlayer(float);
  void bindPlayer(float);

  int m_loginMode = kBindMode;  // what follows another platform's login

 protected:
  CCDialogBase3();

  void giveWayTo(const char* window, int leastZ = 50);  // which opens no lower than this dialog stands
  void hideBehindWaitingLayer(const char* captionKey);  // nothing while none is open
  // Logs in to the maker account that the two fields name; the result goes to `waitLoginRes`.
  void logIn(InputField* name, const InputField* password);

  Sprite* m_background;

 private:
  void platformAnswered(const SdkLogin& sdk) override;
  void platformAccountKnown() override;
};

}  // namespace login
