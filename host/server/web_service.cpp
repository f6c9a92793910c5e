#include "host/server/web_service.h"

#include <httplib.h>
#include <json/writer.h>
#include <openssl/evp.h>

#include <random>

#include "engine/files.h"
#include "host/server/sample_book.h"
#include "platform/cipher.h"
#include "platform/json_values.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "state/user_data.h"

namespace practice {
namespace {

constexpr char kLoopback[] = "127.0.0.1", kNewestVersion[] = "9.9";
constexpr std::string_view kFilesPath = "/resources/";
constexpr int kForbidden = 403, kNotFound = 404;

constexpr char kNotice[] =
    "欢迎来到练兵场！\n\n关闭公告后，点击“新增”，选一个国家，即可入城。\n\n"
    "在城中点击建筑可以升级，点击滚动的公告可以观看演武。";

void answer(httplib::Response& out, const Json::Value& json) {
  out.set_content(Json::writeString(Json::StreamWriterBuilder(), json), "application/json");
}

// The way in which the account service says yes.
void confirm(httplib::Response& out, const Json::Value& json) {
  out.set_header("ErrorCode", "1000");
  answer(out, json);
}

Json::Value rowOf(const std::vector<std::string>& fields) {
  Json::Value row = Json::arrayValue;
  for (const std::string& field : fields) row.append(field);
  return row;
}

Json::Value serverRow(const std::string& host, int port) {
  using Info = GameServerInfo;
  std::vector<std::string> fields(Info::kClassic + 1);
  fields[Info::kId] = kServerId;
  fields[Info::kName] = "练兵场";
  fields[Info::kAddress] = host;
  fields[Info::kPort] = std::to_string(port);
  fields[Info::kVersion] = kNewestVersion;
  fields[Info::kOpen] = "1";
  fields[Info::kWalled] = fields[Info::kState] = fields[Info::kClassic] = "0";
  return rowOf(fields);
}

// Name and password of the "Authorization" line.
std::pair<std::string, std::string> credentialsOf(const httplib::Request& in) {
  constexpr std::string_view kScheme = "Basic ";
  const std::string line = in.get_header_value("Authorization");
  if (!line.starts_with(kScheme)) return {};
  std::string plain(line.size(), '\0');
  EVP_DecodeBlock(reinterpret_cast<u8*>(plain.data()), reinterpret_cast<const u8*>(line.data()) + kScheme.size(),
                  line.size() - kScheme.size());
  plain.resize(std::strlen(plain.c_str()));
  const size_t colon = plain.find(':');
  if (colon == plain.npos) return {};
  return {plain.substr(0, colon), plain.substr(colon + 1)};
}

void breakOff(httplib::Response& out) {
  out = {};
  out.set_content_provider(1, "text/plain", [](size_t, size_t, httplib::DataSink&) { return false; });
}

}  // namespace

WebService::WebService(World& world, Faults& faults)
    : world_(world), faults_(faults), server_(std::make_unique<httplib::Server>()) {
  const httplib::Server::Handler any = [this](Request in, Response out) { serve(in, out); };
  server_->Get(".*", any).Post(".*", any).Put(".*", any).set_keep_alive_max_count(1).set_tcp_nodelay(true);
}

WebService::~WebService() {
  server_->stop();
  if (listener_.joinable()) listener_.join();
}

int WebService::listen(int port) {
  port = port == 0                                ? std::max(0, server_->bind_to_any_port(kLoopback))
         : server_->bind_to_port(kLoopback, port) ? port
                                                  : 0;
  world_.webHost = strf("%s:%d", kLoopback, port);
  return port;
}

void WebService::listServer(const std::string& host, int port) {
  const std::lock_guard guard(world_.lock);
  listed_ = serverRow(host, port);
}

void WebService::start(int gamePort) {
  listed_ = serverRow(kLoopback, gamePort);
  listener_ = std::thread([this] { server_->listen_after_bind(); });
  while (!server_->is_running()) std::this_thread::yield();
}

void directServicesTo(int port) {
  const std::string address = strf("http://%s:%d", kLoopback, port);
  for (const char* host :
       {"web.accountHost", "web.updateHost", "web.forumHost", "web.awardHost", "web.advertiserHost",
        "payment.page_host", "payment.order_host", "older_login.feedback_host", "hud.questionnaireHost"}) {
    settings::set(host, address);
  }
  for (const char* mirror : {"resources.first_mirror", "resources.second_mirror"}) {
    settings::set(mirror, address + std::string(kFilesPath));
  }
}

void directWebTo(int port) {
  directServicesTo(port);
  for (const char* key : {"web.playerDataPort", "link.report_port"}) settings::set(key, std::to_string(port));
}

void WebService::serve(Request in, Response out) {
  const Faults::Kind fault = faults_.meet(in.path);
  if (fault != Faults::kCut) route(in, out);
  if (fault == Faults::kCut || fault == Faults::kLose) breakOff(out);
}

void WebService::route(Request in, Response out) {
  // By the beginning of the path; the first that fits.
  static constexpr std::pair<std::string_view, void (WebService::*)(Request, Response)> kRoutes[] = {
      {"/Updol/download", &WebService::package},
      {"/Updol", &WebService::version},
      {"/restnew/mobileserverex", &WebService::servers},
      {"/mobileapi/getBulletinInfo/", &WebService::notices},
      {kFilesPath, &WebService::file},
      {"/BattleReport/", &WebService::report},
      {"/mobile/equipment", &WebService::count},
      {"/mobileapi/getSmsCode/", &WebService::sendCode},
      {"/mobileapi/register", &WebService::registerPhone},
      {"/restnew/player/", &WebService::logIn},
      {"/mobileapi/checkusername", &WebService::realName},
      {"/mobile/createaccount", &WebService::roleCreated},
      {"/restnew/server", &WebService::rolesOfAccount},
      {"/public/account_query/loginname", &WebService::roleOfGuest},
  };
  const std::lock_guard guard(world_.lock);
  if (serveFromSamples(in, out)) return;
  if (in.method == "PUT" && in.path.starts_with("/restnew/server/")) return tieRole(in, out);
  for (const auto& [path, serve] : kRoutes) {
    if (in.method != "PUT" && in.path.starts_with(path)) return (this->*serve)(in, out);
  }
  logInfo("practice: no answer to %s %s", in.method.c_str(), in.path.c_str());
  out.status = kNotFound;
}

bool WebService::serveFromSamples(Request in, Response out) {
  const auto answerer = sampleBook().forTarget(in.target);
  if (!answerer || !world_.lastEntered) return false;
  out.set_header("ErrorCode", "1000");
  out.set_content(answerer({in.target, in.body, {in.params.begin(), in.params.end()}}, *world_.lastEntered),
                  "application/json");
  return true;
}

// ---- Before the login.

void WebService::version(Request in, Response out) {
  answer(out, jsonOf({{"version", offersUpdate ? kNewestVersion : in.get_param_value("curVersion")}}));
}

void WebService::package(Request, Response out) {
  answer(out, jsonOf({{"version", kNewestVersion}, {"is_force", "0"}, {"update_c", "练兵场没有安装包，请跳过。"}}));
}

void WebService::servers(Request in, Response out) {
  if (in.get_param_value("recommond") == "1") return answer(out, listed_);
  Json::Value list;
  list.append(listed_);
  answer(out, list);
}

void WebService::notices(Request, Response out) {
  Json::Value list;
  list.append(jsonOf({{"classid", "2"}, {"content", kNotice}}));
  answer(out, jsonOf({{"code", 0}, {"data", list}}));
}

void WebService::file(Request in, Response out) {
  const std::string name = in.path.substr(kFilesPath.size());
  const bool isPublic = files::staysInside(name) && name.find(".ini") == name.npos;  // the settings hold the keys
  if (const auto bytes = isPublic ? files::readFromPackage(name) : std::nullopt) {
    return out.set_content(*bytes, "application/octet-stream");
  }
  logInfo("practice: no file %s", name.c_str());
  out.status = kNotFound;
}

void WebService::report(Request in, Response out) {
  if (const auto packed = world_.reportAt(in.path)) return out.set_content(*packed, "application/gzip");
  out.status = kNotFound;
}

// ---- Accounts.

std::string WebService::codeSentTo(const std::string& phone) {
  const std::lock_guard guard(world_.lock);
  return codes_.contains(phone) ? codes_[phone] : "";
}

void WebService::sendCode(Request in, Response out) {
  const std::string phone = in.get_param_value("mobile");
  codes_[phone] = strf("%06u", std::random_device()() % 1'000'000);
  logInfo("practice: a text message to %s reads %s", phone.c_str(), codes_[phone].c_str());
  answer(out, jsonOf({{"status", 0}}));
}

void WebService::registerPhone(Request in, Response out) {
  enum Status { kRegistered = 0, kNameTaken = 2, kWrongCode = 3 };
  const std::string phone = in.get_param_value("username");
  const auto code = codes_.find(phone);
  Status status = kWrongCode;
  if (code != codes_.end() && code->second == in.get_param_value("mobilecode")) {
    status = world_.addAccount(phone, in.get_param_value("password")) ? kRegistered : kNameTaken;
  }
  answer(out, jsonOf({{"status", int(status)}}));
}

Account* WebService::authorised(Request in, Response out) {
  const auto [name, password] = credentialsOf(in);
  Account* account = world_.logIn(name, password);
  if (!account) out.set_header("ErrorMessage", "Basic Auth Failed");
  return account;
}

void WebService::logIn(Request in, Response out) {
  const Account* account = authorised(in, out);
  if (!account) return;
  Json::Value playedOn = Json::arrayValue;
  if (!account->loginNames.empty()) playedOn.append(listed_);
  confirm(out, playedOn);
}

// Everybody who practises is a known adult.
void WebService::realName(Request, Response out) {
  answer(out, jsonOf({{"status", 1}, {"data", jsonOf({{"xzflag", 0}, {"age", 30}})}}));
}

// This report is all that tells the account service whose a new role is.
void WebService::roleCreated(Request in, Response out) {
  std::string signedText;
  for (const char* key : {"account", "nickname", "serverid", "eq_num", "ip", "ad_id"}) {
    signedText += in.get_param_value(key);
  }
  if (in.get_param_value("sign") != Cipher::getMD5String(signedText + settings::text("web.channelReportKey"))) {
    out.status = kForbidden;
    return;
  }
  Account* account = world_.account(in.get_param_value("account"));
  for (const auto& [loginName, role] : world_.roles()) {
    if (account && role.name == in.get_param_value("nickname")) account->loginNames.insert(loginName);
  }
}

void WebService::tieRole(Request in, Response out) {
  constexpr char kRefused[] = "1001";
  Account* account = authorised(in, out);
  if (!account) return;
  const std::string loginName = in.get_param_value("login_name");
  if (!world_.role(loginName) || world_.hasOwner(loginName)) return out.set_header("ErrorCode", kRefused);
  account->loginNames.insert(loginName);
  confirm(out, Json::objectValue);
}

void WebService::rolesOfAccount(Request in, Response out) {
  const Account* account = authorised(in, out);
  if (!account) return;
  Json::Value rows = Json::arrayValue;
  for (const std::string& loginName : account->loginNames) {
    const Lord& role = *world_.role(loginName);
    rows.append(rowOf({kServerId, loginName, role.name, std::to_string(role.cityLevel()),
                       std::to_string(role.character.country), std::to_string(role.character.vipLevel)}));
  }
  confirm(out, rows);
}

void WebService::roleOfGuest(Request in, Response out) {
  const std::string loginName = in.get_param_value("name");
  Json::Value found = Json::arrayValue;
  if (const Lord* role = world_.role(loginName)) {
    found.append(jsonOf({{"login_name", loginName},
                         {"acc_name", role->name},
                         {"level", role->cityLevel()},
                         {"country_id", int(role->character.country)},
                         {"vip_lvl", int(role->character.vipLevel)}}));
  }
  answer(out, jsonOf({{"account_info", found}}));
}

}  // namespace practice
