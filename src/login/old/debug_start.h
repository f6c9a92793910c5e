#pragma once

#include "login/skip_update.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/pieces.h"

class TextFieldTTFDefaultTest;

namespace login {

class CCEnterProgress;

// Where, and as whom, the start scene for development has logged in.
struct GameDebugInfo {
  static inline std::string username, serverIp;
  static inline int serverPort = 0;
  static inline bool isWalled = false;
};

class OnDebugLoginOk : public virtual Alive {
 public:
  virtual ~OnDebugLoginOk() = default;
  virtual void onLoginOk(std::string name) {}
};

// A start scene for development: straight into a game server, past every account service.
class HelloWorld : public Layer,
                   public OnComfirm,
                   public OnOk,
                   public OnCancel,
                   public onSkipUpdate,
                   public OnDebugLoginOk {
 public:
  static Scene* scene();  // logs in as the settings say
  static HelloWorld* node() { return make<HelloWorld>(); }
  HelloWorld();

  void onLoginOk(std::string name) override;
  void preLoadStep(float);
  void loadingStep(float);

  // The other road: the update check, then a server of the platform's account.
  void waitUpdateInfo(float);
  void onSkip() override;
  void loadGameUserInfos(float);
  void getServersRes(float);

  void onOk(bool) override;
  void onCancel() override;
  void onComfirm() override;
  void menuCloseCallback(Object* sender);
  void onBackKey() override;

 private:
  enum DialogKind { kLinkLost = 1, kQuit, kNoServers };

  void connect();
  void ask(DialogKind kind, const std::string& text, int tag = kNoTag);

  Sprite* background_;
  CCEnterProgress* bar_;
  DialogKind dialogKind = kQuit;
};

// Asks a developer for the account name to log in with.
class DebugLogin : public Layer {
 public:
  explicit DebugLogin(OnDebugLoginOk* listener);
  void menuOkCallback(Object* sender);

 private:
  Weak<OnDebugLoginOk> listener_;
  TextFieldTTFDefaultTest* input_;
};

}  // namespace login
