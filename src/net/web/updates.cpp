// Whether a newer package exists, and whether the player's server takes payments.

#include "config/texts.h"
#include "net/web/service.h"
#include "platform/log.h"
#include "state/client_records.h"
#include "state/globel_value.h"

using namespace web;
using Text = CCGameHttp::Text;

namespace {

bool hasSubChannels() { return GlobelValue::current_chanel_flag == "zadraroziru"; }

/// The second platform's agent brings a query value of its own along.
std::string updateAgent() {
  const std::string agent = agentOf(GlobelValue::current_chanel_flag);
  if (agent != "pelmar") return agent;
  return (GlobelValue::pelmar_dhor_key.empty() ? agent : GlobelValue::pelmar_dhor_key) +
         "&aid=" + GlobelValue::s_pelmar_aid;
}

std::vector<std::string> linesOf(Text notes) {
  return notes.empty() ? std::vector<std::string>() : TextTools::mySplitStr(notes, "\r\n");
}

void readPackage(const Answer& answer) {
  const Json::Value& package = answer.json;
  if (!package.isObject()) return logDebug("GET UPDATE INFO FAILED");
  GlobelValue::gameUpdateInfo = {.platform = jsonText(package, "platform"),
                                 .is_force = jsonText(package, "is_force") == "1",
                                 .file_path = jsonText(package, "file_path"),
                                 .file_md5 = jsonText(package, "file_md5"),
                                 .update_c = linesOf(jsonText(package, "update_c")),
                                 .correct_c = linesOf(jsonText(package, "correct_c")),
                                 .addtime = std::atol(jsonText(package, "addtime").c_str()),
                                 .version = jsonText(package, "version")};
}

void readPayPermission(const Answer& answer) {
  const Json::Value& data = jsonMember(answer.json, "data");
  if (answer.serviceStatus() != 0 || !data.isObject()) return;
  WebResults::s_canPayStatus = jsonInt(data, "is_pay");
  WebResults::s_isSpecialVersionStatus = jsonInt(data, "is_audi");
  GlobelValue::s_isSDKPaySwitch = jsonInt(data, "is_pay2");
  GlobelValue::s_isUserOurPay_to_OtherSDKState = jsonInt(data, "is_txpay") == 1;
  GlobelValue::s_isShare = jsonInt(data, "is_share") == 1;
}

}  // namespace

bool web::isNewer(Text version, Text than) {
  const auto offered = TextTools::mySplit(version, '.'), known = TextTools::mySplit(than, '.');
  for (size_t i = 0; i < offered.size(); ++i) {
    if (i == known.size()) return true;
    const int theirs = std::atoi(offered[i].c_str()), ours = std::atoi(known[i].c_str());
    if (theirs != ours) return theirs > ours;
  }
  return false;
}

Transfer CCGameHttp::loadUpdateInfo(Text path, Text version, Text agent) {
  std::string query = form("?curVersion=%s&agent=%s", {version, Part::unescaped(agent)});
  if (hasSubChannels()) query += form("&flag=%s", {GlobelValue::quillmar_channel});
  return signedTransfer(Verb::get, s_update_IP_Addr(), replaceSpace(path + query), {}, {});
}

bool CCGameHttp::getGameUpdateInfo(UpdateCallback callback) {
  const auto ask = [&] {
    GlobelValue::isNeedUpdate = false;
    return loadUpdateInfo(s_http_versionInterface, GlobelValue::gameVersionName, updateAgent());
  };
  const auto read = [this](const Answer& answer) {
    if (answer.body.empty()) return;
    if (answer.json.isNull()) logDebug("GET VERSION FAILED");
    const std::string offered = jsonText(answer.json, "version");
    GlobelValue::getUpdateInfo = true;
    GlobelValue::isNeedUpdate = isNewer(offered, GlobelValue::gameVersionName);
    if (GlobelValue::isNeedUpdate)
      followWith(loadUpdateInfo(s_http_updateInterface, offered, updateAgent()), readPackage);
  };
  const auto end = [callback] {
    constexpr int kUpdateRequest = 326;
    logDebug("s_httpRequestType == %d ", kUpdateRequest);
    callback(s_retcode, GlobelValue::isNeedUpdate, UpdateInfo(GlobelValue::gameUpdateInfo));
  };
  return start({ask, read, end});
}

bool CCGameHttp::getCanPayMsg(Text serverId) {
  const auto ask = [&] {
    s_canPayResponse = false;
    s_canPayStatus = s_isSpecialVersionStatus = 0;
    return httpGet(address("/restnew/mobserverinfo/server_id/%s", {serverId}));
  };
  const auto end = [] {
    GlobelValue::s_isSpecialVersion = s_isSpecialVersionStatus != 0;
    s_canPayResponse = true;
  };
  return start({ask, readPayPermission, end});
}

bool CCGameHttp::getPelmarUseOurPay(Text serverId) {
  const auto read = [](const Answer& answer) {
    if (answer.serviceStatus() == 1) GlobelValue::s_pelmar_ourpay = jsonInt(answer.json, "is_pay");
  };
  return start({[&] { return httpGet(address("/mobileapi/getServerInfo/?serverid=%s&gameid=9", {serverId})); }, read});
}
