#include "login/accounts/phone_register_dialog.h"

#include "login/accounts/account_checks.h"
#include "login/login_scene.h"
#include "login/login_tools.h"
#include "platform/clock.h"
#include "state/store/device.h"
#include "ui/kit/kit.h"
#include "ui/kit/web_asking.h"

namespace login {
namespace {

using User = GameUserData;
using Self = CCMobileRegisterDialog;

constexpr size_t kPhoneDigits = 11;
constexpr int kPhoneLimit = 16, kCodeLimit = 6, kCodeWaitSeconds = 60;

const Door kDoor = door("CCMobileRegisterDialog", [](const Open& open) -> Node* {
  auto* dialog = make<Self>();
  dialog->setNewLoginLayer(dynamic_cast<CCNewLoginScene*>(open.opener));
  return dialog;
});

}  // namespace

CCMobileRegisterDialog::CCMobileRegisterDialog() : ModalLayer({.back = "UI/a/a1342_1.png", .close = nullptr}) {
  phone_ = addStripRow(background, {"newlogin.text4", 280, kPhoneLimit, Typing::Digits});
  code_ = addStripRow(background, {"newlogin.text5", 235, kCodeLimit, Typing::Digits});
  password_ = addStripRow(background, {"newlogin.text2", 190, kPasswordLimit, Typing::Password});
  repetition_ = addStripRow(background, {"newlogin.text3", 145, kPasswordLimit, Typing::Password});

  Menu* buttons = addMenuTo<MyMenu>(background, 255);
  MenuItem* askCode = button(buttons, {.looks = "c471", .text = "newlogin.text6", .size = 16, .colour = kWhite},
                             {this, &Self::menuMobilCallback});
  const Rect codeRow = code_->parent()->boundingBox();
  askCode->setPosition({codeRow.right() - askCode->width() / 2, codeRow.centre().y});
  code_->rect.width -= askCode->width();

  const float width = background->width();
  button(buttons, {"c48", "newlogin.register", {width * 0.25f, 40}, kNoTag, 20, kWhite}, {this, &Self::menuCallback});
  button(buttons, {"c47", "cancel", {width * 0.75f, 40}, kNoTag, 20, kWhite}, {this, &Self::menuCloseCallback});
  slideIn(this);
}

void CCMobileRegisterDialog::setNewLoginLayer(CCNewLoginScene* layer) { loginLayer_ = layer; }

int CCMobileRegisterDialog::getCaptchaCDtime() {
  const i64 askedAt = DeviceStore::s_mobileBindTimeCountBegin;
  return askedAt == 0 ? 0 : std::max<i64>(0, askedAt - clocks::now() + kCodeWaitSeconds);
}

void CCMobileRegisterDialog::menuMobilCallback(Object*) {
  const std::string phone = readTrimmed(phone_);
  if (!passes({{!phone.empty(), "newlogin.error.text3"}, {phone.size() == kPhoneDigits, "newlogin.error.text3_1"}}))
    return;
  if (getCaptchaCDtime() > 0) return toast("newlogin.error.text7");
  codeRequested_ = false;
  askWeb(
      this, [phone] { return CCGameHttp::sharedGameHttp()->getPhoneCaptcha(phone); },
      [this] {
        schedule(&Self::waitGetBindPhoneCaptcha);
        DeviceStore::s_mobileBindTimeCountBegin = clocks::now();
      });
}

void CCMobileRegisterDialog::waitGetBindPhoneCaptcha(float) {
  if (!std::exchange(CCGameHttp::s_MobileResponse, false)) return;
  unschedule(&Self::waitGetBindPhoneCaptcha);
  codeRequested_ = CCGameHttp::s_MobileStatus == 0;
  if (codeRequested_) return;
  DeviceStore::s_mobileBindTimeCountBegin = 0;
  toast("newlogin.error.text6");
}

void CCMobileRegisterDialog::menuCallback(Object*) {
  const std::string phone = readTrimmed(phone_), code = readTrimmed(code_), password = readPassword(password_);
  const bool confirmed = passes({{codeRequested_, "newlogin.error.text5"},
                                 {!phone.empty(), "newlogin.error.text3"},
                                 {!code.empty(), "newlogin.error.text1"}});
  if (!confirmed || !acceptsNewPassword(password, readPassword(repetition_), this)) return;
  CCProgress::openProgress();
  trial_.begin();
  User::s_vornId = registeredPhone_ = phone;
  User::s_vornPw = registeredPassword_ = password;
  User::s_mobileCode = code;
  User::s_userTrueName.clear();
  User::s_userAuthNumber.clear();
  if (!loginManager().mobileRegistGame({this, &Self::waitRegisterRes})) waitRegisterRes(false, 0);
}

void CCMobileRegisterDialog::waitRegisterRes(bool ok, int code) {
  CCProgress::closeProgress();
  registered_ = ok;
  if (ok) {
    onComfirm();
    return loginManager().checkAuthenticationStatus(User::s_vornId);
  }
  trial_.giveBack();
  notice(phoneRegistrationRefusalKey(code), kBoxZ, this);
}

void CCMobileRegisterDialog::onComfirm() {
  if (!std::exchange(registered_, false)) return;
  trial_.accept();
  if (loginLayer_) loginLayer_->greet(registeredPhone_);
  User::s_vornId = registeredPhone_;
  User::s_vornPw = registeredPassword_;
  adoptMakerAccount(true);
  tieRole();
  removeFromParent();
}

// A guest's role has stayed with him, and from now on it is the account's.
void CCMobileRegisterDialog::tieRole() {
  const std::string playedOn = loginManager().getServerId();
  if (playedOn.empty() || User::s_loginname.empty()) return;
  loginManager().registBindGame(registeredPhone_, registeredPassword_, User::s_loginname, GameServerInfo({playedOn}));
}

void CCMobileRegisterDialog::onLeave() {
  ModalLayer::onLeave();
  trial_.giveBack();
}

void CCMobileRegisterDialog::menuCloseCallback(Object*) {
  openWindow("CCLoginAccountDialog", {.z = kBoxZ, .opener = loginLayer_});
  removeFromParent();
}

}  // namespace login
