#pragma once

#include "login/old/account_forms.h"

namespace login {

// The older account screen's ways on: to the servers, to the password, and out of the game.
class AccountScreen : public AccountForm {
 protected:
  AccountScreen();

 private:
  void changePassword();
};

// The account screen that shows the role being played.
class DUserMsg : public AccountScreen {
 public:
  DUserMsg();
};

// The account screen of an account without a role.
class DUserMsg2 : public AccountScreen {
 public:
  DUserMsg2();
};

struct OnLoginOk {
  virtual ~OnLoginOk() = default;
  virtual void loginOk(std::string loginName) {}
};

struct OnRegistOk {
  virtual ~OnRegistOk() = default;
  virtual void registOk(std::string loginName) {}
};

// Asks, over an account screen, whether to quit the game.
class DExitAlert : public KitForm, public OnLoginOk, public OnRegistOk {
 public:
  DExitAlert();

  void loginOk(std::string loginName) override;
  void registOk(std::string loginName) override;
  void getSingleAccInfoRes(float);
};

}  // namespace login
