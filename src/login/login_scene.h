#pragma once

#include "engine/menu.h"
#include "login/login_manager.h"
#include "ui/dialog/receivers.h"

class Label;
class Sprite;

namespace login {

// The login screen: it greets the account, names the server, and has the start button.
// The account dialog is opened as "CCLoginAccountDialog", with this layer as its opener.
class CCNewLoginScene : public Layer, public OnOk, public OnComfirm {
 public:
  static CCNewLoginScene* node();
  static Scene* scene();
  // Replaces the running scene. With `mayCover`, editions that have guests get their cover over it.
  static void show(bool mayCover = false);
  static void leaveServer();  // the same, after the link to the game server has been dropped

  CCNewLoginScene();
  void greet(const std::string& account);

  void menuCallback(Object* sender);
  void menuStartCallback(Object* sender);
  void waitLastServicerVec(int status, std::vector<GameServerInfo>& servers);
  void waitConnectRes(bool ok, int code);
  void waitAutoChangeAccount(float);
  void wait360LoginRes(float);
  void scheduleLogin(float);

  void onEnter() override;
  void onBackKey() override;
  void onOk(bool) override;
  void onComfirm() override;

  // ---- The roads of other editions: a login by the scene itself, guests, platform accounts.
  void waitLoginRes(bool ok, int code);
  void waitPlayerInfo(std::vector<GameBindPlayerInfo> roles, int code);
  void waitTaiwanTempServer(bool ok, int code);
  void waitGetTempAccRes(bool ok, int code);
  void guestLogin(float);
  void waitServerTemp(float);
  void menuOtherLoginCallback(Object* sender);
  void hanguoEnd(float);
  void waitOtherSdkLoginRes(float);
  void kakaoAutologin(float);

 private:
  enum class OnConfirm { Nothing, OpenAccountDialog, Quit };

  void addAccountRow(Menu* menu);
  void addServerRow(Menu* menu, Node* background);
  void addAdvice();
  void choose(const GameServerInfo& server);
  void enableButtons();
  void tell(const char* key, OnConfirm then);
  void enterChosenServer();
  void checkAccount();
  void openAccountDialog();
  void openServerDialog();

  MenuItem* startButton_;
  LabelItem *exchangeItem_, *serverItem_;
  Label* welcomeLabel_;
  Sprite* welcomeIcon_;
  GameServerInfo chosenServer_;
  OnConfirm onConfirm_ = OnConfirm::Nothing;
};

}  // namespace login
