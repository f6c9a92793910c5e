// Logging in, registering, and changing or binding an account.

#include "net/web/service.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "state/globel_value.h"

using namespace web;
using User = GameUserData;
using Text = CCGameHttp::Text;

namespace {

constexpr int kPlatformOk = 1;

/// This channel's answers tell, under "fcm", whether the real name is registered.
bool channelTellsOfRealName() { return GlobelValue::current_chanel_flag == "baiduSEM"; }

bool lacksRealName(const Json::Value& data) { return data.isObject() && jsonInt(data, "fcm") == 0; }

void readPlatformRealName(const Answer& answer) {
  if (GlobelValue::s_pelmar_aid == "998" && lacksRealName(jsonMember(answer.json, "data")))
    GlobelValue::s_certificationNameState = 1;
}

void readLogin(const Answer& answer) {
  if (!answer.confirmed()) {
    if (answer.header("ErrorMessage") == "Basic Auth Failed")
      WebResults::s_loginErrorCode = WebResults::kWrongAccountOrPassword;
    return;
  }
  WebResults::s_loginErrorCode = WebResults::kLoginOk;
  Json::Value servers = answer.json;
  if (channelTellsOfRealName()) {
    const size_t head = std::min(std::strlen(R"({"fcm":0})"), answer.body.size());
    GlobelValue::s_certificationNameState = lacksRealName(parseJson(answer.body.substr(0, head)));
    servers = parseJson(answer.body.substr(head));
  }
  int index = 0;
  for (const Json::Value& item : listIn(servers)) {
    const GameServerInfo server(fieldsOf(item));
    if (!item.isArray())
      logDebug("PARSER GAMESERVER %d FAILED", index);
    else if (!CCGameHttp::checkLastServerIsIn(server))
      User::s_lastLoginData.push_back(server);
    ++index;
  }
}

void readPlatformLogin(const Answer& answer) {
  using enum WebResults::Code;
  WebResults::s_loginErrorCode =
      codeFor(answer.serviceStatus(),
              {{kPlatformOk, kLoginOk}, {13, kWrongAccountOrPassword}, {31, kLoginRefusedByPlatform}}, kLoginFailed);
  if (answer.serviceStatus() != kPlatformOk) return;
  readPlatformRealName(answer);
  for (const Json::Value& item : jsonList(jsonMember(answer.json, "data"), "servers"))
    if (item.isArray()) User::s_lastLoginData.emplace_back(fieldsOf(item, false));
}

void readRegistration(const Answer& answer) {
  if (answer.confirmed()) {
    WebResults::s_registErrorCode = WebResults::kRegistOk;
    if (channelTellsOfRealName()) GlobelValue::s_certificationNameState = lacksRealName(answer.json);
  } else if (answer.header("ErrorMessage") == "username exists") {
    WebResults::s_registErrorCode = WebResults::kNameTaken;
  }
}

void readPlatformRegistration(const Answer& answer) {
  using enum WebResults::Code;
  WebResults::s_registErrorCode =
      codeFor(answer.serviceStatus(), {{kPlatformOk, kRegistOk}, {3, kNameTaken}, {22, kNameTaken}}, kRegistFailed);
  if (answer.serviceStatus() != kPlatformOk) return;
  for (char& letter : User::s_pelmarId)
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  readPlatformRealName(answer);
}

/// The refusals that both kinds of phone registration know.
int phoneRefusal(const Answer& answer, int otherwise) {
  using enum WebResults::Code;
  return codeFor(answer.serviceStatus(), {{25, kPhoneRefusal2}, {26, kPhoneRefusal3}, {27, kPhoneRefusal4}}, otherwise);
}

std::string platformRegistrationPath(i64 time, Text sign) {
  return address("/mobileapi/register?appid=1&time=%d&sign=%s&regfrom=android&aid=%s&machineid=%s",
                 {time, sign, GlobelValue::s_pelmar_aid, GlobelValue::s_imei});
}

GameServerInfo guestServer(const Json::Value& server) {
  return GameServerInfo({jsonText(server, "serverid"), jsonText(server, "name"), jsonText(server, "address"),
                         jsonText(server, "port"), "ZAD", "ZAD", jsonInt(server, "iswalled") ? "1" : "0", "1.0.0",
                         "12345678901234567890123456789012", "0", ""});
}

void readTempAccount(const Answer& answer) {
  if (!answer.confirmed() || !answer.json.isObject()) return;
  const Json::Value& servers = jsonList(answer.json, "servers");
  if (!servers.empty()) User::s_lastLoginData.clear();
  for (const Json::Value& server : servers)
    if (server.isObject()) User::s_lastLoginData.push_back(guestServer(server));
  WebResults::s_GetTempError = WebResults::kTempAccountOk;
  User::s_loginname = jsonText(answer.json, "account_name");
  User::s_loginToken = jsonText(answer.json, "token");
}

void readRefusedBinding(const Json::Value& refusal) {
  const int type = User::s_loginType;
  if (jsonText(refusal, "status") == "2" && type >= User::kQqLogin && type <= User::kWeiXinLogin) {
    User::s_vornPw = settings::text(strf("web.passwordOfLoginType%d", type));
    if (!User::s_vornPw.empty()) User::s_isLogined = true;
  }
  WebResults::s_loginGameInfo = jsonText(refusal, "info");
}

}  // namespace

bool CCGameHttp::loginGame(Text user, Text password) {
  const auto ask = [&] {
    User::s_lastLoginData.clear();
    s_loginErrorCode = kLoginFailed;
    return httpGet(address("/restnew/player/%s?version=%s&agent=%s&flag=%s,android&oauth=%d&sign=%s&is_full=1",
                           {user, GlobelValue::gameVersionName, GlobelValue::current_chanel_flag,
                            GlobelValue::current_server_flag, oauthFlag(), md5({user, s_Vorn_Other_Login_KeyAuth()})}),
                   user, password);
  };
  return start({ask, readLogin, raises(s_isLoginEnd)});
}

bool CCGameHttp::loginGame_pelmar(Text user, Text password) {
  const auto ask = [&] {
    User::s_lastLoginData.clear();
    s_loginErrorCode = kLoginFailed;
    const i64 time = clocks::phoneTime();
    const std::string sign = md5({1, user, md5({password}), time, s_pelmar_appkey()});
    return httpPost(address("/mobileapi/login?appid=1&gameid=1&time=%d&sign=%s", {time, sign}),
                    form("username=%s&password=%s", {user, md5({password})}));
  };
  return start({ask, readPlatformLogin, raises(s_isLoginEnd)});
}

bool CCGameHttp::registGame(Text name, Text password) {
  const auto ask = [&] {
    s_registErrorCode = kRegistFailed;
    Text channel = GlobelValue::current_chanel_flag;
    return httpPost(address("/restnew/player?agent=%s&regfrom=android&ad_key=%s", {channel, channel}),
                    form("name=%s&password=%s", {name, password}));
  };
  return start({ask, readRegistration, raises(s_isRegistEnd)});
}

bool CCGameHttp::registGame_pelmar(Text user, Text password) {
  const auto ask = [&] {
    s_registErrorCode = kRegistFailed;
    const i64 time = clocks::phoneTime();
    return httpPost(platformRegistrationPath(time, md5({1, user, md5({password}), time, s_pelmar_appkey()})),
                    form("username=%s&password=%s", {user, md5({password})}));
  };
  return start({ask, readPlatformRegistration, raises(s_isRegistEnd)});
}

bool CCGameHttp::mobileRegistGame(Text user, Text password, Text smsCode, Text trueName, Text cardNumber) {
  const auto ask = [&] {
    s_registErrorCode = kRegistFailed;
    return httpPost("/mobileapi/register",
                    form("username=%s&password=%s&regfrom=android&agent=%s&mobilecode=%s&idcard=%s&truename=%s",
                         {user, password, GlobelValue::current_chanel_flag, smsCode, cardNumber, trueName}),
                    {}, user, password);
  };
  const auto read = [](const Answer& answer) {
    s_registErrorCode = codeFor(answer.serviceStatus(), {{0, kRegistOk}, {2, kNameTaken}, {3, kPhoneRefusal1}},
                                phoneRefusal(answer, kRegistFailed));
  };
  return start({ask, read, raises(s_isRegistEnd)});
}

bool CCGameHttp::mobileRegistGamePelmar(Text user, Text password, Text, Text trueName, Text cardNumber) {
  const auto ask = [&] {
    s_registErrorCode = kRegistFailed;
    const i64 time = clocks::phoneTime();
    return httpPost(platformRegistrationPath(time, md5({1, user, md5({password}), user, time, s_pelmar_appkey()})),
                    form("username=%s&password=%s&mobile=%s&idcard=%s&truename=%s",
                         {user, md5({password}), user, cardNumber, trueName}));
  };
  const auto read = [](const Answer& answer) {
    readPlatformRegistration(answer);
    s_registErrorCode = phoneRefusal(answer, s_registErrorCode);
  };
  return start({ask, read, raises(s_isRegistEnd)});
}

bool CCGameHttp::getTempAccount_http() {
  const auto ask = [&] {
    s_GetTempError = kTempAccountFailed;
    return httpPost(s_http_tempaccountInterface, {}, kNoParams);
  };
  return start({ask, readTempAccount, raises(s_isGetTempAcc)});
}

bool CCGameHttp::modifyAccPwd(Text user, Text oldPassword, Text newPassword) {
  const auto ask = [&] {
    s_modifyPwdErrorCode = kPasswordFailed;
    Text channel = GlobelValue::current_chanel_flag;
    return httpPut(address("/restnew/player/%s/agent/%s", {user, channel}),
                   form("password=%s&oldpwd=%s&agent=%s", {newPassword, oldPassword, channel}), user, oldPassword);
  };
  const auto read = [](const Answer& answer) {
    if (answer.confirmed()) s_modifyPwdErrorCode = kPasswordOk;
  };
  return start({ask, read, raises(s_isModifyPwdEnd)});
}

bool CCGameHttp::modifyAccPwd_pelmar(Text user, Text oldPassword, Text newPassword) {
  const auto ask = [&] {
    s_modifyPwdErrorCode = kPasswordFailed;
    const i64 time = clocks::phoneTime();
    const std::string before = md5({oldPassword}), after = md5({newPassword});
    return httpGet(address("/mobileapi/password?appid=1&username=%s&oldpwd=%s&newpwd=%s&time=%d&sign=%s",
                           {user, before, after, time, md5({1, user, before, after, time, s_pelmar_appkey()})}));
  };
  const auto read = [](const Answer& answer) {
    s_modifyPwdErrorCode = codeFor(answer.serviceStatus(),
                                   {{kPlatformOk, kPasswordOk}, {32, kPasswordRefusedByPlatform}}, kPasswordFailed);
  };
  return start({ask, read, raises(s_isModifyPwdEnd)});
}

bool CCGameHttp::changeName_pelmar(Text temporaryName, Text user) {
  const auto ask = [&] {
    s_changeNameErrorCode = kChangeNameFailed;
    const i64 time = clocks::phoneTime();
    const std::string serverId = User::s_serverInfo.id();
    const std::string sign = md5({1, temporaryName, user, serverId, time, s_pelmar_appkey()});
    return httpGet(address("/mobileapi/changename?appid=1&tmpname=%s&username=%s&serverid=%s&time=%d&sign=%s",
                           {temporaryName, user, serverId, time, sign}));
  };
  const auto read = [](const Answer& answer) {
    if (!answer.json.isObject()) return;
    if (answer.serviceStatus() == kPlatformOk) s_changeNameErrorCode = kChangeNameOk;
    if (answer.serviceStatus() == 44 && jsonInt(answer.json, "data") == 4) s_changeNameErrorCode = kChangeNameRefused;
    s_changeNameInfo = jsonText(answer.json, "info");
  };
  return start({ask, read, raises(s_isChangeNameEnd)});
}

bool CCGameHttp::bindGame_http(Text name, Text token) {
  const auto ask = [&] {
    s_changeNameErrorCode = kChangeNameFailed;
    User::s_lastinfo.clear();
    s_http_tempinfo = "serverid:" + User::s_serverInfo.id();
    return httpPost(s_http_bindInterface, form("name=%s&token=%s", {name, token}), "name=" + name + "token=" + token,
                    User::s_gameUserId);
  };
  const auto read = [](const Answer& answer) {
    if (answer.confirmed())
      s_changeNameErrorCode = kChangeNameOk;
    else
      User::s_lastinfo = answer.header("ErrorMessage");
  };
  const auto end = [] {
    User::s_tempAccname.clear();
    s_isChangeNameEnd = true;
  };
  return start({ask, read, end});
}

bool CCGameHttp::bindGameAcc(Text account, Text password, Text loginName, const GameServerInfo& server) {
  const auto ask = [&] {
    s_bindErrorCode = kBindFailed;
    s_loginGameInfo.clear();
    return httpPut(address("/restnew/server/%s/agent/%s/oauth/%d/sign/%s",
                           {server.id(), GlobelValue::current_chanel_flag, oauthFlag(),
                            md5({account, s_Vorn_Other_Login_KeyAuth()})}),
                   form("login_name=%s", {loginName}), account, password);
  };
  const auto bindGame = [this, account, password, serverId = server.id()](const Answer& answer) {
    if (answer.confirmed()) {
      s_bindErrorCode = kBindOk;
      followWith(getBindPlayers(account, password, serverId), rolesReader(serverId));
    } else if (answer.header("ErrorCode") == "1001") {
      readRefusedBinding(answer.json);
    }
  };
  return start({ask, bindGame, raises(s_isBindEnd)});
}

bool CCGameHttp::deleteGameRole(Text user, Text loginName, Text serverId) {
  const auto ask = [&] {
    s_deleteStatus = kNoStatus;
    s_deleteInfo.clear();
    s_deleteReponse = false;
    const std::string sign = md5({kGameCode, user, serverId, loginName, settings::text("web.roleDeletionKey")});
    return httpGet(address("/restnew/unbindrole/gamekey/zad/username/%s/serverid/%s/login_name/%s/sign/%s",
                           {user, serverId, loginName, sign}));
  };
  const auto read = [](const Answer& answer) {
    s_deleteStatus = answer.serviceStatus();
    s_deleteInfo = jsonText(answer.json, "info");
  };
  return start({ask, read, raises(s_deleteReponse)});
}

bool CCGameHttp::deleteRole() {
  deleteRoleEnd.clear();
  const auto read = [](const Answer& answer) {
    deleteRoleEnd = answer.succeeded() ? "true" : jsonText(answer.json, "error");
  };
  return start(
      {[&] { return httpPost("/unregister", {}, kNoParams, User::s_loginname); }, read, falseIfEmpty(deleteRoleEnd)});
}

// No service is agreed for the requests below: they call at the base address, send nothing of theirs, and fail.
bool CCGameHttp::askWithoutService(int& code, int failure, bool& endFlag) {
  const auto ask = [&] {
    code = failure;
    if (failure != kLoginNameAsked) User::s_lastinfo.clear();
    return httpGet({});
  };
  return start({ask, nullptr, raises(endFlag)});
}

bool CCGameHttp::loginGame_http(Text, Text) { return askWithoutService(s_loginErrorCode, kLoginFailed, s_isLoginEnd); }

bool CCGameHttp::registGame_http(Text, Text, Text) {
  return askWithoutService(s_registErrorCode, kRegistFailed, s_isRegistEnd);
}

bool CCGameHttp::modifyAccPwd_http(Text, Text, Text, Text) {
  return askWithoutService(s_modifyPwdErrorCode, kPasswordFailed, s_isModifyPwdEnd);
}

bool CCGameHttp::getOtherUsername(Text) {
  return askWithoutService(s_loginErrorCode, kLoginNameAsked, s_isGetOtherloginnameEnd);
}
