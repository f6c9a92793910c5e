#include "login/accounts/account_checks.h"
#include "login/accounts/account_dialog_base.h"
#include "login/login_tools.h"
#include "ui/kit/kit.h"

namespace login {

using User = GameUserData;

// During play: logs in to a maker account and enters the game again with it.
class CCExchangeAccountDialog : public CCDialogBase3 {
 public:
  enum ButtonTag { kLoginTag = 1, kRetrieveTag = 2, kRegisterTag = 3 };

  explicit CCExchangeAccountDialog(bool fromChannelSdk = false) {
    picture(this, "d463.png", kAccountTitleAt);
    label(m_background, "newlogin.vornpass", {180, 335}, 28, kPaleYellow);
    name_ = addWideRow(this, m_background, {{470, 330}, {278, 332}, {274, 310}, kNameLimit});
    label(m_background, "newlogin.password", {180, 260}, 28, kPaleYellow);
    password_ = addWideRow(this, m_background, {{470, 255}, {278, 250}, {274, 230}, kPasswordLimit, Typing::Password});

    Menu* buttons = addMenuTo<MyMenu>(this, 1);
    const TapCallback tap{this, &CCExchangeAccountDialog::menuCallback};
    accountButton(buttons, "d442.png", {400, 130}, kLoginTag, tap);
    button(buttons, {.looks = "d438.png", .at = {580, 110}, .tag = kRegisterTag}, tap)->setVisible(false);
  }

  void menuCallback(Object* sender) {
    constexpr int kOverPaymentsZ = 2250;
    switch (senderTag(sender)) {
      case kLoginTag: return logIn(name_, password_);
      case kRetrieveTag: return giveWayTo("CCRetrievePasswordsDialog");
      case kRegisterTag: return giveWayTo("CCMobileRegisterDialog", kOverPaymentsZ);
    }
  }

  void waitLoginRes(bool ok, int code) override {
    if (ok) {
      User::s_isLogined = true;
      askedForRealName_ = false;
      // The flags still tell of the former account, or of none.
      loginManager().checkAuthenticationStatus(User::s_vornId);
      return schedule(&CCExchangeAccountDialog::waitAuthInfo);
    }
    CCProgress::closeProgress();
    trial_.giveBack();
    tell(loginFailureKey(code));
  }

  void waitAuthInfo(float) {
    if (!CCGameHttp::s_checkAuthenticationResponse) return;
    if (!CCGameHttp::s_checkAuthenticationSuc) {
      if (CCProgress::isOpen && !std::exchange(askedForRealName_, true)) CCProgress::closeProgress();
      return;
    }
    unschedule(&CCExchangeAccountDialog::waitAuthInfo);
    User::s_bindServerInfo.clear();
    if (User::s_loginType != User::kMakerLogin) hideBehindWaitingLayer("accountmanager.bind.error5");
    loginManager().getServerPlayers(User::s_serverInfo, {this, &CCExchangeAccountDialog::waitPlayerInfo});
  }

  void waitPlayerInfo(std::vector<GameBindPlayerInfo> roles, int) override {
    CCProgress::closeProgress();
    trial_.accept();
    adoptMakerAccount();
    if (!roles.empty()) playOneOf(roles);  // else the name that it has played under here leads to what no service knows
    goToRelogin();
  }

 private:
  InputField *name_, *password_;
  bool askedForRealName_ = false;
};

// During play: registers a maker account and enters the game again with it.
class CCNewAccountRegisterDialog : public CCDialogBase3, public OnComfirm {
 public:
  enum ButtonTag { kRegisterTag = 1, kLoginTag = 2 };

  CCNewAccountRegisterDialog() {
    picture(this, "d462.png", kAccountTitleAt);
    name_ = addRow("newlogin.text1", 350, kNameLimit, Typing::Plain);
    password_ = addRow("newlogin.text2", 280, kPasswordLimit, Typing::Password);
    repetition_ = addRow("newlogin.text3", 210, kPasswordLimit, Typing::Password);

    Menu* buttons = addMenuTo<MyMenu>(this);
    const TapCallback tap{this, &CCNewAccountRegisterDialog::menuCallback};
    accountButton(buttons, "d440.png", {400, 120}, kRegisterTag, tap);
    button(buttons, {.looks = "d439.png", .at = {560, 70}, .tag = kLoginTag}, tap);
  }

  void menuCallback(Object* sender) {
    if (senderTag(sender) == kLoginTag) return giveWayTo("CCExchangeAccountDialog");
    const std::string name = readAccountName(name_), password = readPassword(password_);
    if (!acceptsAccountName(name) || !acceptsNewPassword(password, readPassword(repetition_), this, kBadPasswordText))
      return;
    CCProgress::openProgress();
    trial_.begin();
    User::s_vornId = name;
    User::s_vornPw = password;
    // Only a real server can confirm that it is this request.
    if (!loginManager().registGame({this, &CCNewAccountRegisterDialog::waitRegisterRes})) waitRegisterRes(false, 0);
  }

  void waitRegisterRes(bool ok, int code) {
    CCProgress::closeProgress();
    m_registered = ok;
    if (!ok) {
      trial_.giveBack();
      return tell(registrationRefusalKey(code));
    }
    trial_.accept();
    tell("newlogin.registersuccess", this);
  }

  void onComfirm() override {
    if (!m_registered) return;
    clearFields({name_, password_, repetition_});
    removeFromParent();
    User::s_isLogined = true;
    User::s_bindServerInfo.clear();
    goToRelogin();
  }

 private:
  InputField* addRow(const char* caption, float y, int limit, Typing typing) {
    label(m_background, caption, {180, y + 5}, 28, kPaleYellow);
    return addWideRow(this, m_background, {{470, y}, {288, y}, {284, y - 20}, limit, typing});
  }

  InputField *name_, *password_, *repetition_;
  bool m_registered = false;
};

// Tells, in pictures, how a lost password is got back.
class CCRetrievePasswordsDialog : public CCDialogBase3 {
 public:
  CCRetrievePasswordsDialog() {
    static constexpr Piece kPage[] = {picture("d397.png", {400, 380}), picture("d435.png", {234, 250}),
                                      picture("UI/a/a187.png", {434, 250})};
    addPieces(this, kPage);
    accountButton(addMenuTo<MyMenu>(this), "d441.png", {400, 110}, 1, {});
  }
};

static const Door kSwitchDoor = door<CCExchangeAccountDialog>("CCExchangeAccountDialog");
static const Door kRegisterDoor = door<CCNewAccountRegisterDialog>("CCNewAccountRegisterDialog");
static const Door kRetrieveDoor = door<CCRetrievePasswordsDialog>("CCRetrievePasswordsDialog");

}  // namespace login
