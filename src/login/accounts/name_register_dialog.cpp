#include "login/accounts/account_checks.h"
#include "login/accounts/account_trial.h"
#include "login/form_rows.h"
#include "login/login_scene.h"
#include "login/login_tools.h"
#include "ui/kit/kit.h"

namespace login {

using User = GameUserData;

// Over the login scene: registers an account under a name of the player's choice.
class CCRegisterDialog : public ModalLayer, public OnComfirm {
 public:
  CCRegisterDialog() : ModalLayer({.back = packagedPicture("UI/a/a416.png").c_str(), .close = nullptr}) {
    account_ = addRow("newlogin.text1", 305, kNameLimit, Typing::Plain);
    password_ = addRow("newlogin.text2", 235, kPasswordLimit, Typing::Password);
    repetition_ = addRow("newlogin.text3", 165, kPasswordLimit, Typing::Password);

    Menu* buttons = addMenuTo<MyMenu>(this);
    button(buttons, {.looks = "c249", .text = "newlogin.back", .at = {175, 377}, .size = 28, .off = {0, -5}},
           {this, &CCRegisterDialog::menuCloseCallback});
    button(buttons, {.looks = "c248", .text = "newlogin.registeraccount", .at = {400, 73}, .size = 28, .off = {-3, -5}},
           {this, &CCRegisterDialog::menuCallback})
        ->setScale(0.8f);
    slideIn(this);
  }

  void setNewLoginLayer(CCNewLoginScene* layer) { loginLayer_ = layer; }

  void menuCallback(Object*) {
    const std::string name = readAccountName(account_), password = readPassword(password_);
    if (!acceptsAccountName(name, kShortestEntry) || !acceptsNewPassword(password, readPassword(repetition_), this))
      return;
    CCProgress::openProgress();
    trial_.begin();
    User::s_vornId = name;
    User::s_vornPw = password;
    // Only a real server can confirm that it is this request.
    if (!loginManager().registGame({this, &CCRegisterDialog::waitRegisterRes})) waitRegisterRes(false, 0);
  }

  void waitRegisterRes(bool ok, int code) {
    CCProgress::closeProgress();
    reportRegistration(User::s_vornId);
    if (ok) return trial_.accept();
    trial_.giveBack();
    notice(registrationRefusalKey(code), kBoxZ, this);
  }

  void onLeave() override {
    ModalLayer::onLeave();
    trial_.giveBack();
  }

  void menuCloseCallback(Object* = nullptr) override { giveWayTo("CCLoginAccountDialog", kBoxZ, loginLayer_); }
  void menuMobilCallback(Object*) { giveWayTo("CCMobileRegisterDialog", kBoxZ, loginLayer_); }
  void menuOtherCallback(Object*) { giveWayTo("CCLoginAccountDialog", kDialogZ, nullptr); }
  void menuAgree2WebCallback(Object*) { openUserTerms(); }
  void menuConfirmCallback(Object* sender) { toggleAgreement(sender); }

 private:
  InputField* addRow(const char* caption, float y, int limit, Typing typing) {
    label(background, caption, {180, y + 5}, 28, kPaleYellow);
    return addWideRow(this, background,
                      {{480, y}, {288, y + 2}, {284, y - 20}, limit, typing, packagedPicture("UI/a/a417.png")});
  }

  void giveWayTo(const char* window, int z, CCNewLoginScene* loginLayer) {
    openWindow(window, {.z = z, .opener = loginLayer});
    removeFromParent();
  }

  InputField *account_, *password_, *repetition_;
  Weak<CCNewLoginScene> loginLayer_;
  AccountTrial trial_;
};

static const Door kDoor = door("CCRegisterDialog", [](const Open& open) -> Node* {
  auto* dialog = make<CCRegisterDialog>();
  dialog->setNewLoginLayer(dynamic_cast<CCNewLoginScene*>(open.opener));
  return dialog;
});

}  // namespace login
