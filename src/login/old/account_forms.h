#pragma once

#include "net/my_thread.h"
#include "ui/old_kit/form.h"

namespace login {

// The older forms of the maker's account. They lead to each other, and into the game through `CCReloginLayer`.

namespace olderLogin {

// Runs one of MyThread's account jobs. `then` gets the client as the job has left it.
void runJob(MyThread::Body job, const UserHttp& client, Callback<const UserHttp&> then = {});

Node* accountScreen();  // with a role if the account has servers, else without
void tell(const char* key);
void rememberServer();  // the one that MyThread holds, for the next start
void takeServer(const ServerData& server);
void relogin(bool withCaption = false);

}  // namespace olderLogin

// What the forms share: background, title and close button, and the usual rows.
class AccountForm : public KitForm {
 protected:
  using Str = const std::string&;

  explicit AccountForm(const char* title, std::function<void(AccountForm&)> close = {});
  MyText& addRow(const char* caption, Vec fieldAt, bool password);
  void addPictureButton(Looks looks, const char* caption, Vec at, std::function<void()> action);
  void addConfirm(const char* caption, std::function<void()> action);  // with the alert line above it
  static void closeToAccountScreen(AccountForm& form);

  // Tells the player what is wrong with them, if anything.
  static bool acceptable(std::string name, std::string password);
  static void storeAccount(Str name, Str password);
  // Counts a step on. True when it has passed 3, and it is idle again: by then the alert has been seen.
  static bool isDue(int& step);

  void startJob(MyThread::Body job);  // with `lastHttp`, whose status is kRunning meanwhile

  static constexpr int kIdle = -1;
  UserHttp lastHttp;
};

// Logs the maker's account in, and binds the login name being played to it.
class DLogin : public AccountForm, public OlderServerList {
 public:
  static inline std::string curLoginId, curServerId;
  static inline bool islogined = false;    // in this run
  static inline bool isBindRight = false;  // the login name is known to be the account's

  DLogin(Str loginId, Str serverId);
  // Fetch the servers of a platform's login name; they end with GlobelValue::isGetSingleAccInfoEnd.
  static void loginSingleAcc(Str loginId, Str serverId);
  static void login91(Str loginId, Str serverId) { loginSingleAcc(loginId, serverId); }

  void toLogin(Str id, Str password);
  void loginSchedule(float);
  void getServerSchedule(float);
  void getServerAccs(float);
  void update(float seconds) override;

 private:
  bool busy() const override { return AccountForm::busy() || autoLoginStep != kIdle || manualLoginStep != kIdle; }
  void onLogin();
  void stepAutoLogin();
  void fetchServers();
  void fail(const char* key);
  void showAccount();

  MyText *account_, *password_;
  std::string typedId_, typedPassword_;
  int autoLoginStep = kIdle, manualLoginStep = kIdle, bindCount = 0;
  bool isInCurrentVornId = false, bindingSent_ = false;
};

// Makes a new account.
class DRegist : public AccountForm {
 public:
  DRegist(Str loginId, Str serverId);

  void toRegist(Str name, Str password);
  void registRes(float);
  void update(float seconds) override;

 private:
  bool busy() const override { return AccountForm::busy() || registStep != kIdle; }
  void onRegister();

  MyText *account_, *password_, *repeat_;
  std::string name_, trimmedPassword_;
  int registStep = kIdle;
};

// Changes the account's password.
class DEditPw : public AccountForm {
 public:
  DEditPw();

 private:
  void onConfirm();

  MyText* fields_[3];  // old, new, new again
};

// Asks for the account whose password is forgotten. No service takes it yet.
class DForgetPw : public AccountForm {
 public:
  DForgetPw();
};

}  // namespace login
