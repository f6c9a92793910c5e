#pragma once

#include "engine/layer.h"
#include "login/skip_update.h"
#include "state/user_data.h"
#include "ui/dialog/receivers.h"

class Sprite;
class TextFieldTTFDefaultTest;
struct UpdateInfo;

namespace login {

// The screen after the launch: it checks the version, and then offers the update or the choice of server.
class CCGameEnter : public Layer, public OnComfirm, public OnOk, public onSkipUpdate {
 public:
  CCGameEnter();

  void onEntranceFinished() override;
  void checkUpdateRes(int retCode, bool needUpdate, const UpdateInfo& info);
  void endGame(float);
  void enterLogin(float);
  void onSkip() override;

  void onBackKey() override;
  void onOk(bool) override;
  void onComfirm() override;

  // ---- The roads of particular channels.
  void waitUpdateRes(int retCode, bool needUpdate, const UpdateInfo& info);
  void checkTengXunUpdateRes(int retCode, bool needUpdate, const UpdateInfo& info);
  void waitTengXunLoginRes(bool ok, int code);
  void waitRegisterRes(bool ok, int code);
  void waitSdkLogin(float);
  void vnLoginListener(float);
  void waitKakaoLoginRes(float);
  void logoAction(float);

  // ---- For developers: the test account, and a form that connects to any address.
  void getServers(float);
  void waitGetServer(int status, std::vector<GameServerInfo>& servers);
  void loginGame(float);
  void debugLogin();
  void initDebugData();
  void ipTextCallback();
  void menuOkCallback(Object* sender);
  void debugLoginCallback(bool ok, int code);

 private:
  static constexpr int kFirstLoopPicture = 10, kLoopPictures = 12;

  bool mayGoOn(int retCode, bool needUpdate);  // if not, the player is being told why
  void openServerDialog();
  void acceptChannelAccount();

  Sprite* background_;
  int loopPicture_ = kFirstLoopPicture;
  bool begun_ = false;
  GameServerInfo chosenServer_;
  TextFieldTTFDefaultTest *accountField_{}, *addressField_{}, *reportField_{}, *walledField_{};
};

}  // namespace login
