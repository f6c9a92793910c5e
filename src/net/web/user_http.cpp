#include "net/web/user_http.h"

#include "config/texts.h"
#include "net/my_thread.h"
#include "net/web/signing.h"
#include "platform/cipher.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "state/store/device.h"

using namespace web;
using Text = UserHttp::Text;

// Never destroyed: detached workers may still use them while the process ends.
decltype(UserHttp::vPlayerData) UserHttp::vPlayerData = *new std::map<Pair, PlayerData>;
decltype(UserHttp::vVornData) UserHttp::vVornData = *new std::map<Pair, std::string>;
decltype(UserHttp::vMoneyList) UserHttp::vMoneyList = *new std::map<Pair, std::string>;

namespace {

auto& cacheLock = *new std::mutex;

template <class Cache>
std::optional<typename Cache::mapped_type> cached(const Cache& cache, const typename Cache::key_type& key) {
  const std::lock_guard guard(cacheLock);
  const auto found = cache.find(key);
  return found == cache.end() ? std::nullopt : std::optional(found->second);
}

template <class Cache>
void keep(Cache& cache, const typename Cache::key_type& key, const typename Cache::mapped_type& value) {
  const std::lock_guard guard(cacheLock);
  cache[key] = value;
}

using Column = std::string ServerData::*;
constexpr Column kAccountColumns[] = {
    &ServerData::server_id, &ServerData::server_name, &ServerData::login_name, &ServerData::address, &ServerData::port,
    &ServerData::game,      &ServerData::server_type, &ServerData::is_walled,  &ServerData::version, &ServerData::md5};
constexpr Column kMobileColumns[] = {&ServerData::server_id, &ServerData::server_name, &ServerData::address,
                                     &ServerData::port,      &ServerData::game,        &ServerData::server_type,
                                     &ServerData::is_walled, &ServerData::version,     &ServerData::md5};

// The answer is an array of arrays, read as one flat list of values.
std::vector<ServerData> serversIn(std::string body, std::span<const Column> columns) {
  TextTools::replaceStr(body, "\"\"", "0");
  std::erase_if(body, [](char c) { return c == ' ' || c == '"' || c == '[' || c == ']'; });
  const std::vector<std::string> values = TextTools::mySplit(body, ',');
  std::vector<ServerData> servers(values.size() / columns.size());
  auto value = values.begin();
  for (ServerData& server : servers) {
    for (Column column : columns) server.*column = *value++;
    logDebug("sd->server_id=%s", server.server_id.c_str());
  }
  return servers;
}

std::string paySign(Text text) { return Cipher::getMD5String(text + settings::text("payment.service_salt")); }
bool saysYes(Text body) { return body.find("\"status\":1,") != body.npos; }

}  // namespace

std::string web::formOf(Fields fields) {
  std::string form;
  for (const auto& [name, value] : fields) form += strf("%s%s=", form.empty() ? "" : "&", name) + escapeValue(value);
  return form;
}

UserHttp::UserHttp()
    : baseUrl(settings::text("web.accountHost")),
      agent(DeviceStore::current_chanel_flag),
      serverFlag(DeviceStore::current_server_flag),
      serverId(MyThread::SERVER_ID),
      userName(MyThread::username) {}

UserHttp::UserHttp(long) : UserHttp() {
  static bool emptied = false;
  const std::lock_guard guard(cacheLock);
  if (std::exchange(emptied, true)) return;
  vPlayerData.clear();
  vVornData.clear();
  vMoneyList.clear();
}

void UserHttp::inBackground(Job job, Done then) const {
  const auto work = [client = *this, job, then]() mutable {
    const std::string result = job(client);
    // Moved, so that whatever the callback holds is let go on the main thread.
    threads::onMain([client, result, then = std::move(then)] { then(client, result); });
  };
  if (MyThread::startJob(work)) return;
  UserHttp failed = *this;
  failed.status = kFailed;
  threads::onMain([=] { then(failed, ""); });
}

// ---- Requests

void UserHttp::setBasic(Text user, Text password) {
  authHeader = "Authorization:Basic " + game_http_encodeBase64(user + ":" + password);
}

std::string UserHttp::httpGet(Text path) { return perform(Verb::get, path.empty() ? requestPath : path, ""); }
std::string UserHttp::httpPost(Text path, Text body) { return perform(Verb::post, path, body); }
std::string UserHttp::httpPut(Text path, Text body) { return perform(Verb::put, path, body); }

std::string UserHttp::perform(Verb verb, Text path, Text body) {
  Transfer transfer{.url = baseUrl + path,
                    .verb = verb,
                    .body = body,
                    .headers = {kFormTypeLine},
                    .followRedirects = verb == Verb::post,
                    .timeoutSeconds = settings::number("web.timeoutSeconds")};
  if (!authHeader.empty()) transfer.headers.push_back(authHeader);
  transfer.headers.push_back(fixedSignatureLine(verb, path));
  logDebug("url=%s", transfer.url.c_str());
  const Reply reply = web::perform(transfer);
  receiveData(reply);
  // The answer to a form may repeat a password or a card's number.
  logDebug("status=%d body=%s", status, verb == Verb::get ? reply.body.c_str() : "***");
  return reply.body;
}

// Services that send no error code keep the success that the caller has set beforehand.
void UserHttp::receiveData(const Reply& reply) {
  const std::string code = reply.header("ErrorCode"), message = reply.header("ErrorMessage");
  if (reply.status != 200) {
    status = kFailed;
  } else if (code == "1000") {
    status = kOk;
  } else if (message.starts_with("Basic Auth Failed")) {
    status = kWrongCredentials;
  } else if (message.starts_with("username exists")) {
    status = kNameTaken;
  } else if (!code.empty() || !reply.ok()) {
    status = kFailed;
  } else if (status != kOk) {
    status = kNoErrorCode;
  }
}

std::string UserHttp::getJson(Text text, Text key) {
  constexpr size_t kLongestValue = 499;
  const size_t at = text.find(key);
  if (at == text.npos) return "";
  const size_t from = at + key.size();
  std::string value = text.substr(from, text.find_first_of(",}", from) - from);
  std::erase_if(value, [](char c) { return c == ' ' || c == '"'; });
  return value.substr(0, kLongestValue);
}

// ---- Servers and roles

void UserHttp::getServerList(i64 timestamp) {
  const std::string body =
      httpGet("/rest/server?fcm=1&" +
              formOf({{"timestamp", std::to_string(timestamp)}, {"flag", serverFlag + ",android"}, {"agent", agent}}));
  bindServers = serversIn(isOK() ? body : "", kAccountColumns);
  threads::onMain([servers = bindServers] { OlderServerList::vServerData = servers; });
}

std::vector<ServerData> UserHttp::getMobileServer(Text loginName, i64 timestamp) {
  const std::string body = httpGet("/rest/mobileserver?fcm=1&" + formOf({{"timestamp", std::to_string(timestamp)},
                                                                         {"login_name", loginName},
                                                                         {"flag", serverFlag + ",android"},
                                                                         {"agent", agent}}));
  return serversIn(isOK() ? body : "", kMobileColumns);
}

void UserHttp::getPlayerData(Text address, Text loginName, PlayerData* out) {
  constexpr size_t kShortestAnswer = 11;
  status = kFailed;
  if (loginName.empty()) return;
  std::optional<PlayerData> player = cached(vPlayerData, {address, loginName});
  if (!player) {
    const Reply reply = web::perform({.url = "http://" + address + ":" + settings::text("web.playerDataPort") +
                                             "/public/account_query/loginname?name=" + escapeValue(loginName),
                                      .timeoutSeconds = settings::number("web.timeoutSeconds")});
    if (!reply.ok() || reply.body.size() < kShortestAnswer) return;
    player = {address, loginName, getJson(reply.body, "\"acc_name\" :"), getJson(reply.body, "\"country_id\" :"),
              getJson(reply.body, "\"level\" :")};
    keep(vPlayerData, {address, loginName}, *player);
  }
  if (out) *out = *player;
  status = kOk;
}

void UserHttp::forgetPlayers() {
  const std::lock_guard guard(cacheLock);
  vPlayerData.clear();
}

void UserHttp::bindToServer(Text server, Text loginName) {
  httpPut("/rest/server/" + escapePathPiece(server) + "?" + formOf({{"agent", agent}}),
          formOf({{"login_name", loginName}}));
}

void UserHttp::binding(Text server, Text loginName) {
  UserHttp client;
  const std::string account = JavaTools::getInfo("getVornId");
  client.setBasic(account, JavaTools::getInfo("getVornPw"));
  client.httpPut("/rest/server/" + escapePathPiece(server), formOf({{"login_name", loginName}}));
}

std::string UserHttp::sendBug(int group, Text server, Text roleName, Text title, Text content) {
  baseUrl = settings::text("older_login.feedback_host") + "/SendFeedBack";
  return httpPost("", formOf({{"group", std::to_string(group)},
                              {"serverid", server},
                              {"rolename", roleName},
                              {"title", title},
                              {"content", content}}));
}

// ---- The pay service

std::string UserHttp::postToPayService(const char* endpoint, Text body) {
  baseUrl = settings::text("web.accountHost") + "/mobilepay/" + endpoint;
  status = kOk;
  return httpPost("", body);
}

bool UserHttp::payMobile(Text server, Text user, Text loginName, Text amount, int cardType, Text cardNumber,
                         Text cardPassword) {
  const std::string payType = "szfmobile", type = std::to_string(cardType);
  const std::string card = (amount.starts_with('0') ? "50" : amount) + "@" + cardNumber + "@" + cardPassword;
  const std::string sign = paySign(agent + kGameCode + server + user + loginName + amount + payType + type + card);
  const std::string body = postToPayService("order", formOf({{"agent", agent},
                                                             {"game", kGameCode},
                                                             {"server_id", server},
                                                             {"username", user},
                                                             {"login_name", loginName},
                                                             {"amount", amount},
                                                             {"paytype", payType},
                                                             {"cardtype", type},
                                                             {"cardinfo", card},
                                                             {"sign", sign}}));
  if (!saysYes(body)) status = kFailed;
  return isOK();
}

std::string UserHttp::payMoneyList(Text payType, Text cardType) {
  status = kOk;
  if (const auto list = cached(vMoneyList, {payType, cardType})) return *list;
  const std::string sign = paySign(kGameCode + payType + cardType);
  const std::string list = postToPayService(
      "amountlist", formOf({{"game", kGameCode}, {"paytype", payType}, {"cardtype", cardType}, {"sign", sign}}));
  if (isOK()) keep(vMoneyList, {payType, cardType}, list);
  return list;
}

std::string UserHttp::getVornId(Text sid, Text server) {
  status = kOk;
  if (const auto id = cached(vVornData, {server, sid})) return *id;
  const std::string maker = "vorn", sign = paySign(maker + kGameCode + server + sid);
  const std::string body = postToPayService(
      "logincheck",
      formOf({{"agent", maker}, {"game", kGameCode}, {"server_id", server}, {"sid", sid}, {"sign", sign}}));
  if (!isOK() || !saysYes(body)) return "";
  const std::string id = getJson(body, "\"data\":");
  keep(vVornData, {server, sid}, id);
  return id;
}
