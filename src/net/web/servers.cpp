// The lists of game servers, and the account's roles on them.

#include "net/login_trouble.h"
#include "net/my_thread.h"
#include "net/web/service.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "state/globel_value.h"

using namespace web;
using User = GameUserData;
using Text = CCGameHttp::Text;
using Servers = std::vector<GameServerInfo>;

namespace {

constexpr size_t kRolesShown = 3;

const GameServerInfo* lastServerIn(const Servers& servers) {
  for (const GameServerInfo& server : servers)
    if (server.id() == User::s_serverId) return &server;
  return nullptr;
}

const GameServerInfo* firstOf(const Servers& servers) { return servers.empty() ? nullptr : &servers.front(); }

/// Once the player is on a server, only his own choice names another: orders and the next login go there.
void propose(const GameServerInfo& server) {
  const std::string current = User::s_serverInfo.id();
  if (!MyThread::isConnected || current.empty() || current == server.id()) User::s_serverInfo = server;
}

/// What the lists that are here already say; nothing when the service must be asked.
std::optional<Servers> knownServers(bool recommend, bool useLast) {
  if (useLast && !User::s_serverInfo.id().empty()) return Servers{User::s_serverInfo};
  const Servers& list = recommend ? User::s_recommondServerList : User::s_gameServerList;
  if (list.empty()) return std::nullopt;
  if (!useLast) return list;
  const GameServerInfo* server = User::s_serverId.empty() ? firstOf(list) : lastServerIn(list);
  if (!server) server = firstOf(User::s_recommondServerList);
  if (!server) return std::nullopt;
  User::s_serverInfo = *server;
  return Servers{*server};
}

bool isServerList(const Answer& answer) {
  if (!answer.json.isArray()) logDebug("PARSER GAMESERVER FAILED");
  return answer.json.isArray();
}

void storeRecommended(const Answer& answer) {
  if (isServerList(answer) && answer.json.size() > 0)
    User::s_recommondServerList = {GameServerInfo(fieldsOf(answer.json))};
}

void readRecommended(const Answer& answer) {
  storeRecommended(answer);
  const GameServerInfo* server = firstOf(User::s_recommondServerList);
  if (answer.json.isArray() && server && (server->id() == User::s_serverId || User::s_serverInfo.id().empty()))
    propose(*server);
}

void enterRecommended() {
  if (const GameServerInfo* server = firstOf(User::s_recommondServerList)) propose(*server);
}

std::string serverListFlag() {
  if (GlobelValue::current_chanel_flag != "zadraroziru") return GlobelValue::current_server_flag;
  return GlobelValue::quillmar_channel.find("jianguo") != std::string::npos ? "yijie_jianguo" : "raroziru";
}

bool hasMakerAccount() { return !User::s_vornId.empty() && !User::s_vornPw.empty(); }

void addRole(Text serverId, const Answer& answer) {
  const Json::Value& accounts = jsonList(answer.json, "account_info");
  if (accounts.empty() || jsonText(accounts[0], "login_name").empty()) return;
  const Json::Value& role = accounts[0];
  const auto number = [&](const char* key) { return std::to_string(jsonInt(role, key)); };
  User::s_bindServerInfo[serverId].push_back(
      GameBindPlayerInfo({serverId, jsonText(role, "login_name"), jsonText(role, "acc_name"), number("level"),
                          number("country_id"), number("vip_lvl")}));
}

}  // namespace

bool CCGameHttp::checkLastServerIsIn(const GameServerInfo& server) {
  return std::any_of(User::s_lastLoginData.begin(), User::s_lastLoginData.end(),
                     [&](const GameServerInfo& known) { return known.id() == server.id(); });
}

bool CCGameHttp::playerCmp(const GameBindPlayerInfo& a, const GameBindPlayerInfo& b) {
  const auto level = [](const GameBindPlayerInfo& role) {
    return std::atoi(role.getPlayerInfo(GameBindPlayerInfo::kLevel).c_str());
  };
  return level(a) > level(b);
}

bool CCGameHttp::getGameServers(bool recommend, bool useLast, ServersCallback callback) {
  if (std::optional<Servers> known = callback ? knownServers(recommend, useLast) : std::nullopt) {
    callback(kHttpOk, *known);
    return true;
  }
  const auto read = [this, recommend](const Answer& answer) {
    recommend ? readRecommended(answer) : readAllServers(answer);
  };
  const auto end = [=] {
    constexpr int kListRequest = 327, kLastServerRequest = 328;
    logDebug("s_httpRequestType == %d ", useLast ? kLastServerRequest : kListRequest);
    Servers servers = useLast     ? Servers{User::s_serverInfo}
                      : recommend ? User::s_recommondServerList
                                  : User::s_gameServerList;
    if (servers.empty()) tellLoginTrouble("web.accountHost gave no list of servers");
    callback(s_retcode, servers);
  };
  return start({[&] { return loadGameServer(recommend); }, read, end});
}

Transfer CCGameHttp::loadGameServer(bool recommend) {
  Text channel = GlobelValue::current_chanel_flag;
  return httpGet(
      address("/restnew/mobileserverex?fcm=1&timestamp=%ld&login_name=&recommond=%d&flag=%s,android&agent=%s&version=%s"
              "&is_full=1",
              {clocks::phoneTime(), int{recommend}, serverListFlag(), channel,
               channel == "ZADdhor" ? GlobelValue::true_version : GlobelValue::gameVersionName}));
}

void CCGameHttp::readAllServers(const Answer& answer) {
  if (!isServerList(answer)) return;
  User::s_gameServerList.clear();
  int index = 0;
  for (const Json::Value& item : listIn(answer.json)) {
    const GameServerInfo server(fieldsOf(item));
    if (!item.isArray())
      logDebug("PARSER GAMESERVER %d FAILED", index);
    else if (!isNewer(GlobelValue::gameVersionName, server.getServerInfo(GameServerInfo::kVersion)))
      User::s_gameServerList.push_back(server);
    ++index;
  }
  if (const GameServerInfo* last = lastServerIn(User::s_gameServerList)) return propose(*last);
  // The recommended server known so far stands if the service names no other.
  enterRecommended();
  const std::string path =
      address("/restnew/mobileserverex?fcm=1&timestamp=%ld&login_name=&recommond=1&flag=%s,android&agent=%s&version=%s",
              {clocks::phoneTime(), GlobelValue::current_server_flag, GlobelValue::current_chanel_flag,
               GlobelValue::gameVersionName});
  followWith(httpGet(path), [](const Answer& recommended) {
    storeRecommended(recommended);
    enterRecommended();
  });
}

bool CCGameHttp::loadGameServer_pelmar(Text user) {
  if (!User::s_gameServerList_pelmar.empty()) return s_isLoadServerEnd = true;
  const auto ask = [&] {
    const std::string name = user.empty() ? settings::text("web.defaultPlatformUser") : user;
    const i64 time = clocks::phoneTime();
    return httpGet(address("/mobileapi/servers?appid=1&gameid=1&username=%s&time=%d&sign=%s&version=%s",
                           {name, time, md5({"11", name, time, s_pelmar_appkey()}), GlobelValue::gameVersionName}));
  };
  const auto read = [](const Answer& answer) {
    for (const Json::Value& item : listIn(answer.json))
      if (item.isArray()) User::s_gameServerList_pelmar.emplace_back(fieldsOf(item, false));
  };
  return start({ask, read, raises(s_isLoadServerEnd)});
}

bool CCGameHttp::loadGameServer_http(Text) {
  if (!User::s_gameServerList_pelmar.empty()) return s_isLoadServerEnd = true;
  return start({[&] { return httpGet(s_http_serverInterface); }, nullptr, raises(s_isLoadServerEnd)});
}

bool CCGameHttp::recordLastLoginServer(const GameServerInfo& server) {
  const auto ask = [&] {
    return httpGet(address("/mobile/enterMobileServer?serverid=%s&gameid=1", {server.id()}), User::s_vornId,
                   User::s_vornPw);
  };
  return hasMakerAccount() && start({ask, logBody});
}

bool CCGameHttp::recordLastLoginServer_pelmar(const GameServerInfo& server) {
  const i64 time = clocks::phoneTime();
  const std::string sign = md5({"11", User::s_pelmarId, server.id(), time, s_pelmar_appkey()});
  return report(address("/mobileapi/history?appid=1&gameid=1&username=%s&serverid=%s&time=%d&sign=%s",
                        {User::s_pelmarId, server.id(), time, sign}));
}

bool CCGameHttp::recordLastLoginServer_http(const GameServerInfo& server) {
  const auto ask = [&] {
    return httpPost(s_http_recordServer, form("serverid=%s", {server.id()}), "serverid=" + server.id(),
                    User::s_loginname);
  };
  return start({ask, logBody});
}

bool CCGameHttp::getServerPlayers(const GameServerInfo& server, std::vector<std::string> loginNames) {
  const std::string id = server.id();
  const auto known = User::s_bindServerInfo.find(id);
  const bool isKnown = known != User::s_bindServerInfo.end() && !known->second.empty();
  const auto ask = [&]() -> std::optional<Transfer> {
    if (isKnown || !hasMakerAccount()) return std::nullopt;
    return getBindPlayers(User::s_vornId, User::s_vornPw, id);
  };
  std::erase(loginNames, "");
  if (!hasMakerAccount()) loginNames.push_back(User::s_loginname);
  if (isKnown) loginNames.clear();
  // Whatever the account service says: the login names lead to roles by themselves.
  return start({ask, rolesReader(id), [=, this] { addRolesOf(loginNames, server); }});
}

void CCGameHttp::addRolesOf(std::vector<std::string> loginNames, const GameServerInfo& server) {
  const auto known = User::s_bindServerInfo.find(server.id());
  if (known != User::s_bindServerInfo.end()) {
    for (const GameBindPlayerInfo& role : known->second)
      std::erase(loginNames, role.getPlayerInfo(GameBindPlayerInfo::kLoginName));
  }
  if (loginNames.empty()) {
    s_getPlayerDataErrorCode = kRolesFetched;
    s_isGetPlayerDataEnd = true;
    return;
  }
  const std::string next = loginNames.back();
  std::erase(loginNames, next);
  startWhenFree({[=, this] { return httpGetPlayerData(server, next); },
                 [id = server.id()](const Answer& answer) { addRole(id, answer); },
                 [=, this] { addRolesOf(loginNames, server); }});
}

Transfer CCGameHttp::getBindPlayers(Text name, Text password, Text serverId) {
  return httpGet(address("/restnew/server?fcm=1&timestamp=%ld&server_id=%s&flag=%s,android&agent=%s&oauth=%d&sign=%s",
                         {clocks::phoneTime(), serverId, GlobelValue::current_server_flag,
                          GlobelValue::current_chanel_flag, oauthFlag(), md5({name, s_Vorn_Other_Login_KeyAuth()})}),
                 name, password);
}

CCGameHttp::Reader CCGameHttp::rolesReader(Text serverId) {
  return [serverId](const Answer& answer) {
    if (!answer.confirmed() || listIn(answer.json).empty()) return;
    std::vector<GameBindPlayerInfo> roles;
    for (const Json::Value& item : listIn(answer.json))
      if (item.isArray() && item.size() == GameBindPlayerInfo::kFieldCount) roles.emplace_back(fieldsOf(item));
    std::stable_sort(roles.begin(), roles.end(), playerCmp);
    roles.resize(std::min(roles.size(), kRolesShown));
    User::s_bindServerInfo[serverId] = roles;
  };
}

Transfer CCGameHttp::httpGetPlayerData(const GameServerInfo& server, Text loginName) {
  Transfer transfer = bareTransfer(Verb::get, address("http://%s:%s/public/account_query/loginname?name=%s",
                                                      {server.getServerInfo(GameServerInfo::kAddress),
                                                       settings::text("web.playerDataPort"), loginName}));
  transfer.headers.clear();
  return transfer;
}

bool CCGameHttp::checkServer() {
  checkServerEnd.clear();
  const auto readEvent = [](const Answer& answer) {
    if (answer.confirmed() && !answer.json.isNull())
      User::s_activeUrl = withoutBackslashes(jsonText(answer.json, "url"));
    checkServerEnd = "true";
  };
  const auto checkService = [this, readEvent](const Answer& answer) {
    if (!answer.succeeded()) {
      checkServerEnd = answer.header("ErrorMessage");
      if (checkServerEnd.empty()) checkServerEnd = jsonText(answer.json, "error");
      return;
    }
    User::s_gift_message = jsonText(answer.json, "gift_message");
    User::s_invite_message = jsonText(answer.json, "invite_message");
    followWith(httpPost("/event_alive", "id=10000", "id=10000"), readEvent);
  };
  return start({[&] { return httpPost("/check", {}, kNoParams); }, checkService, falseIfEmpty(checkServerEnd)});
}

bool CCGameHttp::getCreateRoleTime(Text loginName, Text serverId) {
  const auto ask = [&] {
    s_createRoleResponse = false;
    s_createRoleTimes.clear();
    return httpGet(address("/restnew/getCreateTime?loginname=%s&server_id=%s", {loginName, serverId}));
  };
  const auto read = [](const Answer& answer) {
    if (answer.serviceStatus() == 0)
      s_createRoleTimes = jsonText(answer.json, "data");
    else
      logDebug("%s", jsonText(answer.json, "info").c_str());
  };
  return start({ask, read, raises(s_createRoleResponse)});
}
