#include "login/accounts/account_login_dialog.h"

#include "login/accounts/account_checks.h"
#include "login/accounts/phone_register_dialog.h"
#include "login/login_scene.h"
#include "login/login_tools.h"
#include "login/server_dialog.h"
#include "net/sdk_calls.h"
#include "platform/java_tools.h"
#include "ui/kit/kit.h"

namespace login {
namespace {

using User = GameUserData;

constexpr int kLongestPassword = 30;
constexpr float kTouchWidth = 224, kSdkPollSeconds = 0.2f;
constexpr int kOverEverythingZ = 10086;

void storeGameAccount() {
  JavaTools::useJavaMethod("setAccname", User::s_gameUserId);
  JavaTools::useJavaMethod("setAccpwd", User::s_gameUserPwd);
}

void closeWaitingLayerIfOpen() {
  if (CCProgress::isOpen) CCProgress::closeProgress();
}

const Door kDoor = door("CCLoginAccountDialog", [](const Open& open) -> Node* {
  auto* dialog = make<CCLoginAccountDialog>();
  dialog->setNewLoginLayer(dynamic_cast<CCNewLoginScene*>(open.opener));
  return dialog;
});

}  // namespace

CCLoginAccountDialog::CCLoginAccountDialog()
    : PlatformLoginLayer({.back = "UI/a/a1342.png", .dim = 120, .close = nullptr}) {
  const float width = background->width();
  label(background, "login.passport", {width / 2, background->height() - 10}, 16, kPaleYellow);
  account_ = addStripRow(background, {"newlogin.vornpass", 200, kNameLimit, Typing::Plain, 18, kTouchWidth});
  password_ = addStripRow(background, {"newlogin.password", 145, kLongestPassword, Typing::Password, 28, kTouchWidth});

  Menu* buttons = addMenuTo<MyMenu>(background, 255);
  button(buttons, {"c47", "newlogin.register", {width * 0.25f, 30}}, {this, &CCLoginAccountDialog::menuCallback});
  button(buttons, {.looks = "c47", .text = "login", .at = {width * 0.75f, 30}, .off = {-3, 0}},
         {this, &CCLoginAccountDialog::menuLoginCallback});
  message_ = label(background, {}, {width / 2, 70}, 16, {255, 45, 45});
  slideIn(this);
  setBackKeyEnabled(true);
}

void CCLoginAccountDialog::setNewLoginLayer(CCNewLoginScene* layer) { loginLayer_ = layer; }

void CCLoginAccountDialog::onEnter() {
  PlatformLoginLayer::onEnter();
  SdkCalls::resetFloaticon(0);
}

void CCLoginAccountDialog::onLeave() {
  PlatformLoginLayer::onLeave();
  SdkCalls::resetFloaticon(1);
}

void CCLoginAccountDialog::onBackKey() {
  if (!CCProgress::getProgress()) removeFromParent();
}

void CCLoginAccountDialog::menuCallback(Object*) {
  openWindow("CCMobileRegisterDialog", {.z = kBoxZ, .opener = loginLayer_});
  removeFromParent();
}

void CCLoginAccountDialog::menuLoginCallback(Object*) {
  trial_.begin();
  User::s_vornId = readAccountName(account_);
  User::s_vornPw = readPassword(password_);
  User::s_loginType = User::kMakerLogin;
  message_->setText("");
  CCProgress::openProgress();
  // Only a real server can confirm that it is this request.
  loginManager().loginGame({this, &CCLoginAccountDialog::waitLoginRes});
}

void CCLoginAccountDialog::waitLoginRes(bool ok, int code) {
  CCProgress::closeProgress();
  if (!ok) {
    trial_.giveBack();
    return message_->setText(gameText(loginFailureKey(code)));
  }
  trial_.accept();
  User::s_isLogined = true;
  adoptMakerAccount();
  if (loginLayer_) loginLayer_->greet(User::s_vornId);
  loginManager().checkAuthenticationStatus(User::s_vornId);
  goOnToServers();
}

void CCLoginAccountDialog::waitConnectRes(bool ok, int code) { afterConnect(ok, connectFailureKey(code), kBoxZ, this); }

void CCLoginAccountDialog::onComfirm() { clearFields({password_}); }

void CCLoginAccountDialog::goOnToServers() {
  removeFromParent();
  auto* servers = CCExchangeServiverDialog::beforeGame(true);
  if (loginLayer_) servers->setNewLoginLayer(loginLayer_);
  runningScene()->addChild(servers, kBoxZ);
}

void CCLoginAccountDialog::menuFacebookCallback(Object*) {
  JavaTools::setInfo("faceBookLogin", "__");
  CCProgress::openProgress();
  schedule(&CCLoginAccountDialog::waitFaceBookloginRes, kSdkPollSeconds);
}

void CCLoginAccountDialog::waitFaceBookloginRes(float) {
  closeWaitingLayerIfOpen();
  if (!javaSays("getIsLoginEnd")) return;
  unschedule(&CCLoginAccountDialog::waitFaceBookloginRes);
  const std::string account = JavaTools::getInfo("getAccountInfo");
  if (account.empty()) return;
  User::s_gameUserId.clear();
  User::s_gameUserPwd.clear();
  User::s_loginname = account;
  User::s_isLogined = true;
  storeGameAccount();
  goOnToServers();
}

void CCLoginAccountDialog::menuJapanMultiCallback(Object*) {
  CCProgress::openProgress();
  if (User::s_gameUserId.empty() || User::s_gameUserPwd.empty())
    JavaTools::callFunctionReturnVoid("Zad_Vorn", "getWebLoginAccount");
  schedule(&CCLoginAccountDialog::waitJapanMultiloginRes, kSdkPollSeconds);
}

void CCLoginAccountDialog::waitJapanMultiloginRes(float) {
  closeWaitingLayerIfOpen();
  User::s_gameUserId = JavaTools::useJavaMethod("getAccname");
  User::s_gameUserPwd = JavaTools::useJavaMethod("getAccpwd");
  if (User::s_gameUserId.empty() || User::s_gameUserPwd.empty()) return;
  unschedule(&CCLoginAccountDialog::waitJapanMultiloginRes);
  goOnToServers();
}

void CCLoginAccountDialog::taiwanScheduel(float) {
  if (!User::s_taiwanfaced) return;
  CCProgress::closeProgress();
  unschedule(&CCLoginAccountDialog::taiwanScheduel);
  if (!User::s_errorMsg.empty()) {
    JavaTools::setInfo("setAccountInfo", "");
    return noticeBlock(User::s_errorMsg, kOverEverythingZ);
  }
  User::s_isFacebookLogin = User::s_isLogined = true;
  storeGameAccount();
  goOnToServers();
}

void CCLoginAccountDialog::menuOtherLoginCallback(Object* sender) {
  menuOtherLoginCallback(sender ? senderTag(sender) : int(kQq));
}

void CCLoginAccountDialog::menuOtherLoginCallback(int type) {
  // Here WeChat has a tag of its own, and its platform number means nothing.
  if (type != kWeiXin) startPlatformLogin(type == kWeiXinButtonTag ? int(kWeiXin) : type);
}

void CCLoginAccountDialog::waitAutoClickWeiXin(float) {
  unschedule(&CCLoginAccountDialog::waitAutoClickWeiXin);
  if (otherLoginButton) otherLoginButton->activate();
}

void CCLoginAccountDialog::platformAnswered(const SdkLogin& sdk) {
  account_->setText(sdk.shownAccount);
  password_->setText("*****************");
  password_->setPassWord(sdk.password());
}

void CCLoginAccountDialog::platformAccountKnown() { schedule(&CCLoginAccountDialog::autoLoginOther); }

void CCLoginAccountDialog::autoLoginOther(float) {
  unschedule(&CCLoginAccountDialog::autoLoginOther);
  CCProgress::closeProgress();
  reportRegistration(User::s_vornId);
}

}  // namespace login
