/*
 * Carries out the login screens' requests by polling: a request goes to the web client, a
 * scheduled method watches a flag in WebResults, and the callback gets the outcome. Account
 * requests share the pair start and finish, driven by a Kind that names the flag, the code and the
 * poll. Server lists and role requests are queued while the client is busy, and role requests run
 * one at a time. A connect to the game server works the same way with the flags of MyThread, and
 * shares the callback slot with the account requests. Methods without account arguments read
 * GameUserData, which must be filled first.
 */
#include "login/login_manager.h"

#include "login/login_tools.h"
#include "login/play_time.h"
#include "net/my_thread.h"
#include "net/web/result_texts.h"
#include "platform/java_tools.h"
#include "state/channel.h"
#include "ui/kit/catalogue.h"

namespace login {

using Manager = CCGameLoginManager;
using User = GameUserData;
using Web = WebResults;

// Where one kind of account request leaves its result, and who looks there.
struct Manager::Kind {
  // These two are references to the globals themselves, so a poll sees the values of the moment
  // and not those at start-up. The code means something only once the flag is true.
  bool& ended;
  int& code;
  int success;
  Poll poll;
  int everyFailure = 0;  // if set, the one code that all failures are told as
};

// This kind and the next share one error code but have separate flags. Both report any failure as
// kLoginFailed, so callers can't tell the reasons apart.
const Manager::Kind Manager::kLogin{Web::s_isLoginEnd, Web::s_loginErrorCode, Web::kLoginOk, &Manager::waitLoginRes,
                                    Web::kLoginFailed};
const Manager::Kind Manager::kOtherName{Web::s_isGetOtherloginnameEnd, Web::s_loginErrorCode, Web::kLoginOk,
                                        &Manager::waitGetOtherLoginnameRes, Web::kLoginFailed};
const Manager::Kind Manager::kRegistration{Web::s_isRegistEnd, Web::s_registErrorCode, Web::kRegistOk,
                                           &Manager::waitRegistRes};
const Manager::Kind Manager::kGuestAccount{Web::s_isGetTempAcc, Web::s_GetTempError, Web::kTempAccountOk,
                                           &Manager::waitGetTempNameRes};
const Manager::Kind Manager::kNameChange{Web::s_isChangeNameEnd, Web::s_changeNameErrorCode, Web::kChangeNameOk,
                                         &Manager::waitChangeNameRes};
const Manager::Kind Manager::kBinding{Web::s_isBindEnd, Web::s_bindErrorCode, Web::kBindOk, &Manager::waitBindRes};
const Manager::Kind Manager::kPasswordChange{Web::s_isModifyPwdEnd, Web::s_modifyPwdErrorCode, Web::kPasswordOk,
                                             &Manager::waitModifyRes};

namespace {

constexpr int kRealNameDialogZ = 6220;
// The type picks the polling overload of loginGame; the bare name would be ambiguous when it is
// scheduled.
constexpr void (Manager::*kLoginRetry)(float) = &Manager::loginGame;

Manager* shared = nullptr;

CCGameHttp& http() { return *CCGameHttp::sharedGameHttp(); }

bool hasAddress(const GameServerInfo& server) { return !server.getServerInfo(GameServerInfo::kAddress).empty(); }

// A refused request leaves the flag alone: it may be telling of the one before.
bool askAfresh(bool& ended, const std::function<bool()>& request) {
  // The flag is cleared before the request, not after it, so an answer that arrives during the
  // call isn't wiped out.
  const bool was = std::exchange(ended, false);
  if (request()) return true;
  ended = was;
  return false;
}

}  // namespace

// Made on first use; a call after releaseLoginManager makes a new one with empty queues.
Manager* Manager::sharedLoginManager() { return shared ? shared : shared = new Manager; }

void Manager::releaseLoginManager() {
  if (!shared) return;
  // The polls must stop first, or the scheduler would go on calling an object that is about to go.
  // Its waiting requests and callbacks are dropped with it.
  scheduler().unscheduleAll(shared);
  // The pointer is cleared at once, while autorelease puts off the destruction, so a callback of
  // the manager may release it and still return into it.
  std::exchange(shared, nullptr)->autorelease();
}

// ---- What the device keeps.

void Manager::setServerid() { JavaTools::setInfo("setServerId", User::s_serverId); }
void Manager::setVornId() { JavaTools::setInfo("setVornId", User::s_vornId); }
void Manager::setVornpwd() { JavaTools::setInfo("setVornPw", User::s_vornPw); }
void Manager::setLoginName() { JavaTools::setInfo("setAccountInfo", User::s_loginname); }
std::string Manager::getServerId() const { return JavaTools::getInfo("getServerId"); }
std::string Manager::getVornId() const { return JavaTools::getInfo("getVornId"); }
std::string Manager::getVornPwd() const { return JavaTools::getInfo("getVornPw"); }
std::string Manager::getLoginName() const { return JavaTools::getInfo("getAccountInfo"); }
std::string Manager::getLastLoginAcc() { return User::s_vornId = getVornId(); }

// ---- Accounts.

bool Manager::start(const Kind& kind, const std::function<bool()>& request, LoginCallback then) {
  // A refused request changes nothing: the callback and the poll of an earlier one stay in place,
  // and the caller gets false.
  if (!askAfresh(kind.ended, request)) return false;
  result_ = std::move(then);
  schedule(kind.poll);
  return true;
}

void Manager::finish(const Kind& kind) {
  if (!kind.ended) return;
  // The poll stops before the callback runs, because the callback may start a request of the same
  // kind, whose poll would otherwise be stopped here.
  unschedule(kind.poll);
  const bool ok = kind.code == kind.success;
  // A success passes its own code. A failure passes the service's code if everyFailure is 0, as
  // for a registration, and everyFailure otherwise, as for a login.
  result_(ok, ok || !kind.everyFailure ? kind.code : kind.everyFailure);
}

void Manager::waitLoginRes(float) { finish(kLogin); }
void Manager::waitGetOtherLoginnameRes(float) { finish(kOtherName); }
void Manager::waitRegistRes(float) { finish(kRegistration); }
void Manager::waitGetTempNameRes(float) { finish(kGuestAccount); }
void Manager::waitChangeNameRes(float) { finish(kNameChange); }
void Manager::waitBindRes(float) { finish(kBinding); }
void Manager::waitModifyRes(float) { finish(kPasswordChange); }

void Manager::loginGame(LoginCallback then) {
  // The answer to a request that still runs must not be taken for this login's.
  for (const Kind* kind :
       {&kLogin, &kOtherName, &kRegistration, &kGuestAccount, &kNameChange, &kBinding, &kPasswordChange}) {
    unschedule(kind->poll);
  }
  result_ = std::move(then);
  // Scheduled before the direct call below, so that a request accepted at once can take the retry
  // off again. If the client is busy, the retry stays and asks on later ticks.
  schedule(kLoginRetry);
  loginGame(0.f);
}

void Manager::loginGame(float) {
  // The account and password are read at each try, so a retry sends what GameUserData holds by
  // then.
  const auto request = [] { return http().loginGame(User::s_vornId, User::s_vornPw); };
  // The waiting callback is handed over as a copy and put back by start, so it survives any number
  // of refusals.
  if (start(kLogin, request, result_)) unschedule(kLoginRetry);
}

bool Manager::loginHttp(Str account, Str password, LoginCallback then) {
  // The lambda holds references to the arguments. That works because start runs it before
  // returning and doesn't store it; the same goes for the requests below.
  const auto request = [&] { return http().loginGame_http(account, password); };
  return start(kLogin, request, then);
}

bool Manager::loginPelmar(Str account, Str password, LoginCallback then) {
  const auto request = [&] { return http().loginGame_pelmar(account, password); };
  return start(kLogin, request, then);
}

bool Manager::getOtherLoginUsername(LoginCallback then) {
  const auto request = [] { return http().getOtherUsername(User::s_vornId); };
  return start(kOtherName, request, then);
}

bool Manager::registGame(LoginCallback then) {
  const auto request = [] { return http().registGame(User::s_vornId, User::s_vornPw); };
  return start(kRegistration, request, then);
}

bool Manager::registHttp(Str account, Str password, Str extra, LoginCallback then) {
  const auto request = [&] { return http().registGame_http(account, password, extra); };
  return start(kRegistration, request, then);
}

bool Manager::registGame_pelmar(Str account, Str password, LoginCallback then) {
  const auto request = [&] { return http().registGame_pelmar(account, password); };
  return start(kRegistration, request, then);
}

bool Manager::mobileRegistGame(LoginCallback then) {
  // Takes all five values from GameUserData, so the form must have stored them there before.
  return mobileRegistGame_pelmar(User::s_vornId, User::s_vornPw, User::s_mobileCode, User::s_userTrueName,
                                 User::s_userAuthNumber, then);
}

bool Manager::mobileRegistGame_pelmar(Str id, Str password, Str code, Str realName, Str idNumber, LoginCallback then) {
  const auto request = [&] { return http().mobileRegistGame(id, password, code, realName, idNumber); };
  return start(kRegistration, request, then);
}

bool Manager::getTempaccout_http(LoginCallback then) {
  const auto request = [] { return http().getTempAccount_http(); };
  return start(kGuestAccount, request, then);
}

bool Manager::changeName_pelmar(Str tempName, Str newName, LoginCallback then) {
  const auto request = [&] { return http().changeName_pelmar(tempName, newName); };
  return start(kNameChange, request, then);
}

bool Manager::bindGame_http(LoginCallback then) {
  const auto request = [] { return http().bindGame_http(User::s_tempAccname, User::s_loginToken); };
  // Waits on the flag and code of a name change, not on those of kBinding, so a success reaches
  // the caller as kChangeNameOk.
  return start(kNameChange, request, then);
}

bool Manager::bindGamePlayer(LoginCallback then) {
  const auto request = [] {
    return http().bindGameAcc(User::s_vornId, User::s_vornPw, User::s_loginname, User::s_serverInfo);
  };
  return start(kBinding, request, then);
}

bool Manager::modifyAccPwd(Str account, Str oldPassword, Str newPassword, const GameServerInfo&, LoginCallback then) {
  // The server argument has no name because it plays no part in the request.
  const auto request = [&] { return http().modifyAccPwd(account, oldPassword, newPassword); };
  return start(kPasswordChange, request, then);
}

bool Manager::modifyAccPwd_pelmar(Str account, Str oldPassword, Str newPassword, LoginCallback then) {
  const auto request = [&] { return http().modifyAccPwd_pelmar(account, oldPassword, newPassword); };
  return start(kPasswordChange, request, then);
}

bool Manager::modifyAccPwdHttp(Str account, Str oldPassword, Str newPassword, LoginCallback then) {
  // Besides the old password this needs the session id, which is read from GameUserData at the
  // moment of the call.
  const auto request = [&] { return http().modifyAccPwd_http(account, oldPassword, newPassword, User::s_sessionId); };
  return start(kPasswordChange, request, then);
}

// ---- Without a result.

void Manager::registBindGame(Str account, Str password, Str loginName, const GameServerInfo& server) {
  if (http().bindGameAcc(account, password, loginName, server)) return;
  // The arguments are references that may be gone by the next tick, so copies are kept. There is
  // one slot: a later binding that also has to wait takes the place of this one.
  binding_ = {account, password, loginName, server};
  schedule(&Manager::waitBindGame);
}

void Manager::waitBindGame(float) {
  if (!http().bindGameAcc(binding_.account, binding_.password, binding_.loginName, binding_.server)) return;
  unschedule(&Manager::waitBindGame);
  // The copy contains a password, so it is dropped as soon as the request has been accepted.
  binding_ = {};
}

void Manager::recordLastLoginServer(const GameServerInfo& server) { http().recordLastLoginServer(server); }
void Manager::recordLastLoginServer_http(const GameServerInfo& server) { http().recordLastLoginServer_http(server); }
void Manager::recordLastLoginServer_pelmar(const GameServerInfo& server) {
  http().recordLastLoginServer_pelmar(server);
}

void Manager::checkAuthenticationStatus(Str name) {
  if (nameToCheck_ != name) Web::m_authInfo = {};  // the last account's, and the check may get no answer
  nameToCheck_ = name;
  Web::s_checkAuthenticationResponse = false;
  // Assumed true until the answer says otherwise, so only an answer that sets it to false opens
  // the dialog.
  Web::s_checkAuthenticationSuc = true;
  // A check for another name may still be waiting for its answer; its poll must stop before the
  // new request is sent.
  unschedule(&Manager::waitcheckAuthentication);
  schedule(&Manager::checkAuthenticationStatusDelay);
}

void Manager::checkAuthenticationStatusDelay(float) {
  // Tries again on each tick until the client takes the request, and only then begins to wait for
  // the answer.
  if (!http().CheckAuthentication(nameToCheck_)) return;
  unschedule(&Manager::checkAuthenticationStatusDelay);
  schedule(&Manager::waitcheckAuthentication);
}

void Manager::waitcheckAuthentication(float) {
  if (!Web::s_checkAuthenticationResponse) return;
  unschedule(&Manager::waitcheckAuthentication);
  if (!Web::s_checkAuthenticationSuc) {
    openWindow("TrueAuthenticationDialog", {.z = kRealNameDialogZ, .p = jsonOf({{"account", nameToCheck_}})});
  }
  // Runs after each answer, whether or not the dialog was opened.
  GameTimeLimit::limitTime();
}

// ---- Servers and roles.

void Manager::loadLastLoginGameServer(ServersCallback then) {
  User::s_serverId = getServerId();
  // With a stored server id this asks for the last server only, as {false, true}. On a device
  // without one the flags are {true, true}, so the recommended servers are asked for as well.
  loadServers({User::s_serverId.empty(), true, then});
}

void Manager::loadRecommondGameServer(ServersCallback then) { loadServers({true, false, then}); }
void Manager::loadAllGameServer(ServersCallback then) { loadServers({false, false, then}); }

void Manager::loadServers(ListRequest request) {
  // The callback goes to the web client itself, so an accepted list request needs no poll here.
  if (http().getGameServers(request.recommended, request.lastOnly, request.then)) return;
  listQueue_.push_back(std::move(request));
  schedule(&Manager::waitGetServerHttps);
}

void Manager::waitGetServerHttps(float) {
  // A callback may ask for the next list, so the queue is walked as a copy.
  for (ListRequest& request : std::exchange(listQueue_, {})) {
    // A request with nobody left to call is dropped. The others are tried again, and loadServers
    // puts those refused back into the queue.
    if (request.then) loadServers(std::move(request));
  }
  // Looks at the queue after the walk, since refused and newly made requests are both in it by
  // now.
  if (listQueue_.empty()) unschedule(&Manager::waitGetServerHttps);
}

void Manager::loadAllGameServer_pelmar(Str text, ServersCallback then) {
  platformList_ = std::move(then);
  platformListText_ = text;
  // Cleared already here, because the request may have to wait and a poll left from an earlier
  // list would take the old flag for this one's answer.
  Web::s_isLoadServerEnd = false;
  schedule(&Manager::waitLoadAllGameServer);
}

void Manager::waitLoadAllGameServer(float) {
  // Sends the text kept by loadAllGameServer_pelmar, on each tick until the client accepts it;
  // then the second poll waits for the list.
  if (!askAfresh(Web::s_isLoadServerEnd, [&] { return http().loadGameServer_pelmar(platformListText_); })) return;
  unschedule(&Manager::waitLoadAllGameServer);
  schedule(&Manager::waitLoadServer_pelmar);
}

bool Manager::loadAllGameServerHttp(Str text, ServersCallback then) {
  // The callback is stored only after the request was accepted, so a refusal leaves that of a list
  // still on its way untouched.
  if (!askAfresh(Web::s_isLoadServerEnd, [&] { return http().loadGameServer_http(text); })) return false;
  platformList_ = std::move(then);
  schedule(&Manager::waitLoadServer_pelmar);
  return true;
}

void Manager::waitLoadServer_pelmar(float) {
  if (!Web::s_isLoadServerEnd) return;
  unschedule(&Manager::waitLoadServer_pelmar);
  // The status is the same whatever came back, so the caller has to judge by the list, which may
  // be empty.
  platformList_(kServiceAnswered, User::s_gameServerList_pelmar);
}

void Manager::getServerPlayers(const GameServerInfo& server, RolesCallback then, std::vector<std::string> loginNames) {
  if (onChannel({kSeveralRolesChannel})) {
    // On this channel the account is first bound to the server, with the account id serving as the
    // login name too.
    registBindGame(User::s_vornId, User::s_vornPw, User::s_vornId, server);
  }
  RolesRequest request{server, std::move(then), std::move(loginNames)};
  // Goes straight out only if nobody is waiting; otherwise a new request would overtake the older
  // ones.
  if (rolesQueue_.empty() && startRoles(request)) return;
  rolesQueue_.push_back(std::move(request));
  schedule(&Manager::waitGetPlayerDataHttps);
}

bool Manager::startRoles(const RolesRequest& request) {
  // The flag, the error code and the role data are shared, so a second request must not start
  // while roles_ is set.
  if (roles_ || !askAfresh(Web::s_isGetPlayerDataEnd,
                           [&] { return http().getServerPlayers(request.server, request.loginNames); })) {
    return false;
  }
  // Kept as a copy, because the caller removes the original from the queue right after this
  // returns.
  roles_ = request;
  schedule(&Manager::waitGetPlayerDataRes);
  return true;
}

void Manager::waitGetPlayerDataHttps(float) {
  // Removes from the front what has nobody left to call or could be started. With A closed and B
  // and C waiting, A is dropped, B is sent, and C stops the loop because roles_ is now set.
  while (!rolesQueue_.empty() && (!rolesQueue_.front().then || startRoles(rolesQueue_.front()))) {
    rolesQueue_.pop_front();
  }
  if (rolesQueue_.empty()) unschedule(&Manager::waitGetPlayerDataHttps);
}

void Manager::waitGetPlayerDataRes(float) {
  if (!Web::s_isGetPlayerDataEnd) return;
  unschedule(&Manager::waitGetPlayerDataRes);
  // The slot is emptied before the callback runs, so that a screen can ask for another server's
  // roles from inside it.
  const RolesRequest request = *std::exchange(roles_, std::nullopt);
  const auto found = User::s_bindServerInfo.find(request.server.id());
  // A server without an entry gives an empty list; the error code passed along tells whether that
  // came from a failure.
  request.then(found == User::s_bindServerInfo.end() ? std::vector<GameBindPlayerInfo>{} : found->second,
               Web::s_getPlayerDataErrorCode);
}

// ---- The game server.

void Manager::connectServer(LoginCallback then) {
  // A name that is already set wins; the one stored on the device only fills an empty one.
  if (User::s_loginname.empty()) User::s_loginname = JavaTools::getInfo("getNewAccountInfo");
  connect(std::move(then));
}

void Manager::connect(LoginCallback then) {
  const GameServerInfo& server = User::s_serverInfo;
  // All these fields must be set before startConnect, which takes no arguments and so depends on
  // them.
  MyThread::SERVER_IP = MyThread::REPORT_IP = MyThread::SERVER_IP_STR = server.getServerInfo(GameServerInfo::kAddress);
  // A missing or non-numeric port becomes 0, as atoi reports no error.
  MyThread::SERVER_PORT = std::atoi(server.getServerInfo(GameServerInfo::kPort).c_str());
  MyThread::SERVER_ID = server.id();
  MyThread::SERVER_NAME = server.getServerInfo(GameServerInfo::kName);
  MyThread::isWalled = server.getServerInfo(GameServerInfo::kWalled) == "1";
  MyThread::username = User::s_loginname;

  result_ = std::move(then);
  MyThread::startConnect();
  schedule(&Manager::waitInitSockt);
}

void Manager::waitInitSockt(float) {
  if (!MyThread::isConnectedEnd) return;
  unschedule(&Manager::waitInitSockt);
  const bool ok = MyThread::isConnected;
  // Uses the login's success code, so a screen can treat a connect and an account login with one
  // callback.
  result_(ok, ok ? Web::kLoginOk : kNotConnected);
}

void Manager::loginDebug(std::string account, GameServerInfo server, LoginCallback then) {
  // The id must be read before the next line moves the server away. Account and server are taken
  // by value because callers pass the very fields of GameUserData that are overwritten here.
  User::s_serverId = server.id();
  User::s_serverInfo = std::move(server);
  User::s_loginname = std::move(account);
  connectServer(std::move(then));
}

void Manager::autoLoginBySDK(LoginCallback then) {
  // Replaces the name even if the method then gives up for want of an address. It calls connect
  // directly, so an empty name isn't filled in as connectServer would do.
  User::s_loginname = getLoginName();
  if (!hasAddress(User::s_serverInfo)) return;
  JavaTools::setInfo("setServerId", User::s_serverInfo.id());
  connect(std::move(then));
}

void Manager::autoLogin(const GameServerInfo& server, LoginCallback then) {
  // The stored account is loaded before the address is checked, so GameUserData holds it even when
  // nothing is started.
  User::s_vornId = getVornId();
  User::s_vornPw = getVornPwd();
  User::s_loginname = getLoginName();
  if (!hasAddress(server)) return;
  User::s_serverInfo = server;
  // With a stored account id this only logs in to the account service, and the caller still has to
  // connect. Without one it connects to the game server at once, under the name stored for a new
  // account.
  if (!User::s_vornId.empty()) return loginGame(std::move(then));
  User::s_loginname = JavaTools::getInfo("getNewAccountInfo");
  connect(std::move(then));
}

}  // namespace login
