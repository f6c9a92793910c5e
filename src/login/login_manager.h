#pragma once

#include "engine/node.h"
#include "net/web/game_http.h"
#include "state/user_data.h"

namespace login {

using LoginCallback = Callback<bool, int>;  // whether it worked, and a code of WebResults or net/web/result_texts.h
using ServersCallback = CCGameHttp::ServersCallback;
using RolesCallback = Callback<std::vector<GameBindPlayerInfo>, int>;

// The login screens' way to the account service and the game server. Each operation starts a request and calls back
// with its result; a screen that has closed meanwhile is not called.
//
//   loginManager().loginGame({this, &Dialog::waitLoginRes});
//
// Account requests and connects share one result slot: a new one takes the place of an unfinished one.
class CCGameLoginManager : public Object {
 public:
  using Str = const std::string&;

  static CCGameLoginManager* sharedLoginManager();
  static void releaseLoginManager();

  // ---- What the device keeps. The setters store the values of GameUserData.
  void setServerid();
  void setVornId();
  void setVornpwd();
  void setLoginName();
  std::string getServerId() const;
  std::string getVornId() const;
  std::string getVornPwd() const;
  std::string getLoginName() const;
  std::string getLastLoginAcc();  // also becomes `s_vornId`
  bool getIsLogined() const { return GameUserData::s_isLogined; }
  std::vector<GameServerInfo> getLoginServers() const { return GameUserData::s_lastLoginData; }

  // ---- Accounts. False: the web client is busy, nothing was sent and nothing is called back.
  void loginGame(LoginCallback then);  // waits for a busy client
  bool loginHttp(Str account, Str password, LoginCallback then);
  bool loginPelmar(Str account, Str password, LoginCallback then);
  bool getOtherLoginUsername(LoginCallback then);
  bool registGame(LoginCallback then);
  bool registHttp(Str account, Str password, Str extra, LoginCallback then);
  bool registGame_pelmar(Str account, Str password, LoginCallback then);
  bool mobileRegistGame(LoginCallback then);
  bool mobileRegistGame_pelmar(Str id, Str password, Str code, Str realName, Str idNumber, LoginCallback then);
  bool getTempaccout_http(LoginCallback then);
  bool changeName_pelmar(Str tempName, Str newName, LoginCallback then);
  bool bindGame_http(LoginCallback then);
  bool bindGamePlayer(LoginCallback then);
  bool modifyAccPwd(Str account, Str oldPassword, Str newPassword, const GameServerInfo& unused, LoginCallback then);
  bool modifyAccPwd_pelmar(Str account, Str oldPassword, Str newPassword, LoginCallback then);
  bool modifyAccPwdHttp(Str account, Str oldPassword, Str newPassword, LoginCallback then);

  // ---- Without a result.
  void registBindGame(Str account, Str password, Str loginName, const GameServerInfo& server);  // waits if busy
  void recordLastLoginServer(const GameServerInfo& server);
  void recordLastLoginServer_http(const GameServerInfo& server);
  void recordLastLoginServer_pelmar(const GameServerInfo& server);
  // Opens the real-name dialog if the account has none registered, then applies the play-time rule.
  void checkAuthenticationStatus(Str name);

  // ---- Servers and roles. These wait for a busy client; a list that is known already is given before they return.
  void loadLastLoginGameServer(ServersCallback then);
  void loadRecommondGameServer(ServersCallback then);
  void loadAllGameServer(ServersCallback then);
  void loadAllGameServer_pelmar(Str text, ServersCallback then);
  bool loadAllGameServerHttp(Str text, ServersCallback then);           // doesn't wait
  void loadLastLoginGameServer_Pelmar(std::vector<GameServerInfo>&) {}  // that platform keeps no last server
  // Beside the account's roles, those of these login names.
  void getServerPlayers(const GameServerInfo& server, RolesCallback then, std::vector<std::string> loginNames = {});

  // ---- The game server.
  void connectServer(LoginCallback then);  // to `s_serverInfo`, as `s_loginname`
  void loginDebug(std::string account, GameServerInfo server, LoginCallback then);
  // These two do nothing for a server without an address.
  void autoLoginBySDK(LoginCallback then);
  void autoLogin(const GameServerInfo& server, LoginCallback then);

  // ---- Polls.
  void loginGame(float);
  void waitLoginRes(float);
  void waitGetOtherLoginnameRes(float);
  void waitRegistRes(float);
  void waitGetTempNameRes(float);
  void waitChangeNameRes(float);
  void waitBindRes(float);
  void waitModifyRes(float);
  void waitInitSockt(float);
  void waitBindGame(float);
  void checkAuthenticationStatusDelay(float);
  void waitcheckAuthentication(float);
  void waitGetServerHttps(float);
  void waitLoadAllGameServer(float);
  void waitLoadServer_pelmar(float);
  void waitGetPlayerDataHttps(float);
  void waitGetPlayerDataRes(float);

 private:
  using Poll = void (CCGameLoginManager::*)(float);
  struct Kind;
  struct ListRequest {
    bool recommended, lastOnly;
    ServersCallback then;
  };
  struct RolesRequest {
    GameServerInfo server;
    RolesCallback then;
    std::vector<std::string> loginNames;
  };
  struct Binding {
    std::string account, password, loginName;
    GameServerInfo server;
  };
  static const Kind kLogin, kOtherName, kRegistration, kGuestAccount, kNameChange, kBinding, kPasswordChange;

  CCGameLoginManager() = default;
  void schedule(Poll poll) { scheduler().schedule(this, poll); }
  void unschedule(Poll poll) { scheduler().unschedule(this, poll); }
  bool start(const Kind& kind, const std::function<bool()>& request, LoginCallback then);
  void finish(const Kind& kind);
  void loadServers(ListRequest request);
  bool startRoles(const RolesRequest& request);
  void connect(LoginCallback then);

  LoginCallback result_;
  ServersCallback platformList_;
  std::string platformListText_, nameToCheck_;
  Binding binding_;
  std::optional<RolesRequest> roles_;
  std::deque<ListRequest> listQueue_;
  std::deque<RolesRequest> rolesQueue_;
};

inline CCGameLoginManager& loginManager() { return *CCGameLoginManager::sharedLoginManager(); }

}  // namespace login
