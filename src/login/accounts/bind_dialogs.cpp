#include "login/accounts/bind_dialogs.h"

#include "login/accounts/account_checks.h"
#include "login/login_tools.h"
#include "net/my_thread.h"
#include "platform/java_tools.h"
#include "platform/settings.h"
#include "state/channel.h"
#include "ui/kit/kit.h"
#include "ui/kit/web_asking.h"

namespace login {
namespace {

using User = GameUserData;

constexpr u8 kPressedOpacity = 100;

void adoptPlatformAccount() {
  JavaTools::setInfo("setPelmarAcc", User::s_pelmarId);
  JavaTools::setInfo("setPelmarPwd", User::s_pelmarPw);
  MyThread::username = User::s_loginname = User::s_pelmarId;
  loginManager().setLoginName();
  User::s_isLogined = true;
  User::s_bindServerInfo.clear();
}

const Door kNewAccountDoor = door<CCLoginBindDialog>("CCLoginBindDialog");
const Door kOldAccountDoor = door<CCBindOldAccountDialog>("CCBindOldAccountDialog");

}  // namespace

void BindDialog::addPlatformRow(Menu* buttons, bool offered) {
  if (onChannel({"lewan"})) return;
  Sprite* strip = picture(this, "d793.png", {400, 50});
  label(strip, "newlogin.accounttype", {130, strip->height() / 2}, 24, kPaleYellow);
  for (int platform = kQq; platform <= (on360Channel() ? k360 : kSina); ++platform) {
    const std::string look = platform == k360 ? "UI/d795_6.png" : strf("d795_%d.png", platform + 1);
    SpriteItem* item =
        button(buttons, {.looks = {look, look}, .at = {455 + 95 * (platform - kQq), 50}, .tag = platform},
               {this, &CCDialogBase3::menuOtherLoginCallback});
    item->selectedImage()->setOpacity(kPressedOpacity);
    item->setVisible(offered);
  }
}

void BindDialog::bindRole() {
  CCProgress::openProgress();
  User::s_loginType = User::kMakerLogin;
  const auto request = [this] { return loginManager().bindGamePlayer({this, &BindDialog::waitBindRes}); };
  askWeb(this, request, [] {});
}

void BindDialog::waitBindRes(bool ok, int) {
  CCProgress::closeProgress();
  if (ok) {
    trial_.accept();
    const std::string playedAs = User::s_loginname;  // his is the role that he has bound
    adoptMakerAccount(true);
    User::s_loginname = playedAs;
    loginManager().setLoginName();
    User::s_isLogined = true;
    return tell("accountmanager.bind.success", this);
  }
  trial_.giveBack();
  tell(serviceMessageOr(CCGameHttp::s_loginGameInfo, bindFailureKey_), this);
}

void BindDialog::forgetAccount() {
  trial_.giveBack();
  User::s_pelmarId.clear();
  User::s_pelmarPw.clear();
}

void BindDialog::onComfirm() {
  clearFields({name_, password_});
  if (repetition_) clearFields({repetition_});
  removeFromParent();
}

void BindDialog::onCancel() {
  BindDialog::forgetAccount();
  removeFromParent();
}

void BindDialog::changeName_pelmar(float) {
  unschedule(&BindDialog::changeName_pelmar);
  loginManager().changeName_pelmar(User::s_loginname, User::s_pelmarId, {this, &BindDialog::waitChangeNameRes});
}

void BindDialog::waitChangeNameRes(bool ok, int) {
  CCProgress::closeProgress();
  if (ok) {
    adoptPlatformAccount();
    tell("accountmanager.bind.success", this);
  } else if (CCGameHttp::s_changeNameErrorCode == CCGameHttp::kChangeNameRefused) {
    question(this, {.text = "user.alert39",
                    .z = boxZ(),
                    .yes = [this](bool ticked) { onOk(ticked); },
                    .no = [this] { onCancel(); }});
  } else {
    forgetAccount();
    tell(serviceMessageOr(CCGameHttp::s_changeNameInfo, bindFailureKey_), this);
  }
}

void BindDialog::onOk(bool) {
  adoptPlatformAccount();
  goToRelogin();
}

CCLoginBindDialog::CCLoginBindDialog() : BindDialog("accountmanager.bind.error2") {
  static constexpr Piece kHead[] = {picture("d798.png", kAccountTitleAt),
                                    label("accountmanager.noticebind", {400, 375}, 18, {204, 255, 0})};
  static constexpr Piece kCaptions[] = {label("newlogin.text1", {130, 325}, 28, kPaleYellow, kLeft),
                                        label("newlogin.text2", {130, 255}, 28, kPaleYellow, kLeft),
                                        label("newlogin.text3", {130, 185}, 28, kPaleYellow, kLeft)};
  addPieces(this, kHead);
  addPieces(m_background, kCaptions);
  name_ = addWideRow(this, m_background, {{470, 320}, {278, 323}, {274, 300}, kNameLimit});
  password_ = addWideRow(this, m_background, {{470, 250}, {278, 250}, {274, 230}, kPasswordLimit, Typing::Password});
  repetition_ = addWideRow(this, m_background, {{470, 180}, {278, 180}, {284, 160}, kPasswordLimit, Typing::Password});

  Menu* buttons = addMenuTo<MyMenu>(this, 1);
  const TapCallback tap{this, &CCLoginBindDialog::menuCallback};
  accountButton(buttons, "d440.png", {400, 115}, kBindTag, tap);
  button(buttons, {.looks = "d439.png", .at = {625, 115}, .tag = kOldAccountTag}, tap);
  addPlatformRow(buttons, true);
}

void CCLoginBindDialog::menuCallback(Object* item) {
  if (senderTag(item) == kOldAccountTag) return giveWayTo("CCBindOldAccountDialog");
  const std::string name = readAccountName(name_), password = readPassword(password_);
  if (!acceptsAccountName(name, 1, boxZ()) ||
      !acceptsNewPassword(password, readPassword(repetition_), this, kBadRepetitionText, boxZ()))
    return;
  CCProgress::openProgress();
  trial_.begin();
  User::s_vornId = name;
  User::s_vornPw = password;
  if (!loginManager().registGame({this, &CCLoginBindDialog::waitRegisterRes})) waitRegisterRes(false, 0);
}

void CCLoginBindDialog::waitRegisterRes(bool ok, int code) {
  CCProgress::closeProgress();
  if (ok) return bindRole();
  forgetAccount();
  tell(registrationRefusalKey(code));
}

void CCLoginBindDialog::forgetAccount() {
  BindDialog::forgetAccount();
  User::s_gameUserId.clear();
  User::s_gameUserPwd.clear();
}

void CCLoginBindDialog::waitOtherSdkLogin(float) {
  if (!javaSays("getIsKakaoLoginEnd")) return;
  unschedule(&CCLoginBindDialog::waitOtherSdkLogin);
  if (User::s_tempAccname.empty()) User::s_tempAccname = User::s_loginname;
  User::s_gameUserId = JavaTools::getInfo("getNickName");
  User::s_gameUserPwd = settings::text("login.messenger_password");
  User::s_loginname = loginManager().getLoginName();
  loginManager().bindGame_http({this, &BindDialog::waitChangeNameRes});
}

void CCLoginBindDialog::menuAgree2WebCallback(Object*) { openUserTerms(); }
void CCLoginBindDialog::menuConfirmCallback(Object* sender) { toggleAgreement(sender); }

CCBindOldAccountDialog::CCBindOldAccountDialog() : BindDialog("accountmanager.bind.error") {
  picture(this, "d463.png", kAccountTitleAt);
  label(m_background, "newlogin.vornpass", {180, 325}, 28, kPaleYellow);
  name_ = addWideRow(this, m_background, {{470, 320}, {278, 322}, {274, 308}, kNameLimit});
  label(m_background, "newlogin.password", {180, 250}, 28, kPaleYellow);
  password_ = addWideRow(this, m_background, {{470, 245}, {278, 242}, {274, 220}, kPasswordLimit, Typing::Password});

  Menu* buttons = addMenuTo<MyMenu>(this, 1);
  const TapCallback tap{this, &CCBindOldAccountDialog::menuCallback};
  accountButton(buttons, "d442.png", {400, 140}, kBindTag, tap);
  button(buttons, {.looks = "d438.png", .at = {625, 140}, .tag = kNewAccountTag}, tap);
  addPlatformRow(buttons, false);
}

void CCBindOldAccountDialog::menuCallback(Object* item) {
  senderTag(item) == kNewAccountTag ? giveWayTo("CCLoginBindDialog") : logIn(name_, password_);
}

void CCBindOldAccountDialog::waitLoginRes(bool ok, int code) {
  CCProgress::closeProgress();
  if (ok) return bindRole();
  forgetAccount();
  tell(loginFailureKey(code), this);
}

}  // namespace login
