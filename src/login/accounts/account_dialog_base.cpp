#include "login/accounts/account_dialog_base.h"

#include "login/login_manager.h"
#include "ui/kit/kit.h"

namespace login {

using User = GameUserData;

CCDialogBase3::CCDialogBase3() : PlatformLoginLayer({.back = kAccountBackground}), m_background(background) {
  setTag(kAccountDialogTag);
}

void CCDialogBase3::giveWayTo(const char* window, int leastZ) {
  openWindow(window, {.z = std::max(leastZ, z())});
  removeFromParent();
}

void CCDialogBase3::hideBehindWaitingLayer(const char* captionKey) {
  CCProgress* waiting = CCProgress::getProgress();
  if (!waiting) return;
  waiting->setText(captionKey);
  setVisible(false);
  for (Node* each : children()) {
    if (auto* field = dynamic_cast<InputField*>(each)) field->setTouchEnabled(false);  // it would open the keyboard
  }
}

void CCDialogBase3::logIn(InputField* name, const InputField* password) {
  trial_.begin();
  User::s_vornId = readAccountName(name);
  User::s_vornPw = readPassword(password);
  User::s_loginType = User::kMakerLogin;
  CCProgress::openProgress();
  loginManager().loginGame({this, &CCDialogBase3::waitLoginRes});
}

void CCDialogBase3::menuOtherLoginCallback(Object* item) { startPlatformLogin(senderTag(item)); }

void CCDialogBase3::platformAnswered(const SdkLogin& sdk) { User::s_vornPw = sdk.password(); }

void CCDialogBase3::platformAccountKnown() {
  if (m_loginMode == kBindMode) schedule(&CCDialogBase3::bindPlayer);
  if (m_loginMode == kLoginMode) schedule(&CCDialogBase3::loginPlayer);
}

void CCDialogBase3::loginPlayer(float) { unschedule(&CCDialogBase3::loginPlayer); }

void CCDialogBase3::bindPlayer(float) {
  unschedule(&CCDialogBase3::bindPlayer);
  hideBehindWaitingLayer("accountmanager.bind.error6");
}

}  // namespace login
