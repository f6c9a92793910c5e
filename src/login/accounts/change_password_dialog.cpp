#include "login/accounts/account_checks.h"
#include "login/accounts/account_dialog_base.h"
#include "login/login_tools.h"
#include "ui/kit/kit.h"

namespace login {

using User = GameUserData;

// Changes the password of the maker account, and leads back to the account centre.
class CCExchangePasswordsDialog : public ModalLayer, public OnComfirm {
 public:
  CCExchangePasswordsDialog() : ModalLayer({.back = kAccountBackground}) {
    static constexpr Piece kCaptions[] = {picture("d432.png", {170, 340}), picture("d434.png", {170, 265}),
                                          picture("d433.png", {170, 190})};
    constexpr int kOldPasswordLimit = 20;
    picture(background, "d429.png", {background->width() / 2, background->height() - 100});
    addPieces(background, kCaptions);
    old_ = addWideRow(this, background, {{460, 335}, {268, 335}, {264, 315}, kOldPasswordLimit, Typing::Password});
    new_ = addWideRow(this, background, {{460, 265}, {268, 265}, {264, 245}, kPasswordLimit, Typing::Password});
    repetition_ = addWideRow(this, background, {{460, 195}, {268, 195}, {274, 175}, kPasswordLimit, Typing::Password});
    accountButton(addMenuTo<MyMenu>(this), "d425.png", {400, 100}, kNoTag,
                  {this, &CCExchangePasswordsDialog::menuCallback});
  }

  void menuCallback(Object*) {
    const std::string before = readPassword(old_), after = readPassword(new_);
    if (!passes({{before.size() >= kShortestEntry, kBadPasswordText}}, kDialogZ) ||
        !acceptsNewPassword(after, readPassword(repetition_), this, kBadRepetitionText, kDialogZ))
      return;
    CCProgress::openProgress();
    // Only a real server can confirm that it is this request.
    if (loginManager().modifyAccPwd(User::s_vornId, before, after, User::s_serverInfo,
                                    {this, &CCExchangePasswordsDialog::waitLoginRes}))
      sentPassword_ = after;
  }

  void waitLoginRes(bool ok, int) {
    CCProgress::closeProgress();
    m_changed = ok;
    if (ok) {
      User::s_vornPw = sentPassword_;
      loginManager().setVornpwd();
    }
    notice(ok ? "accountmanager.exchage.sucess" : "accountmanager.exchage.faith", kDialogZ, this);
  }

  void onComfirm() override { m_changed ? menuCloseCallback() : clearFields({old_, new_, repetition_}); }

  void menuCloseCallback(Object* = nullptr) override {
    openWindow("CCAccountManagerDialog");
    removeFromParent();
  }

 private:
  InputField *old_, *new_, *repetition_;
  std::string sentPassword_;
  bool m_changed = false;
};

static const Door kDoor = door<CCExchangePasswordsDialog>("CCExchangePasswordsDialog");

}  // namespace login
