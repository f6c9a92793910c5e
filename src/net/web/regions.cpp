// The services of the Japanese and the Taiwan edition.

#include "net/my_thread.h"
#include "net/web/service.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "protocol/account.h"
#include "state/globel_value.h"

using namespace web;
using User = GameUserData;

namespace {

constexpr char kAskStatus[] = "1", kClaim[] = "2";

void readFacebookLogin(const Answer& answer) {
  if (answer.status != kHttpOk || !answer.confirmed() || !answer.json.isObject()) return;
  User::s_loginname = jsonText(answer.json, "loginname");
  User::s_taiwanfaced = true;
}

}  // namespace

Transfer CCGameHttp::httpGetJp(Text query) {
  Transfer transfer = bareTransfer(Verb::get, settings::text("web.awardHost") + "/restnew/payAwardsByJp" + query);
  transfer.verbose = logs::debugging();
  return transfer;
}

bool CCGameHttp::askForReward(Text type, int& status, std::string& endText) {
  endText.clear();
  const auto ask = [&] {
    status = kNoStatus;
    MyThread::SERVER_ID = settings::text("web.awardServerId");
    const std::string role = GlobelValue::accinfo.roleName;
    const std::string sign =
        md5({type, User::s_loginname, kGameCode, MyThread::SERVER_ID, role, settings::text("web.awardKey")});
    return httpGetJp(form("?login_name=%s&gameid=%s&server_id=%s&role_name=%s&sign=%s&type=%s",
                          {User::s_loginname, kGameCode, MyThread::SERVER_ID, role, sign, type}));
  };
  const auto read = [&status](const Answer& answer) { status = answer.serviceStatus(); };
  return start({ask, read, [&endText] { endText = "true"; }});
}

bool CCGameHttp::getReward() { return askForReward(kClaim, s_getRewardRequestStatus, s_getRewardEnd); }

bool CCGameHttp::getRewardStatus() { return askForReward(kAskStatus, s_rewardStatus, s_requestRewardStatusEnd); }

Transfer CCGameHttp::httpGetFB(Text path, Text user, Text password, Text params) {
  Transfer transfer = bareTransfer(Verb::get, s_IP_Addr() + path);
  addLogin(transfer, user, password);
  addDevice(transfer);
  addGameCode(transfer);
  // Unlike the other services, this one has "null" signed as it stands.
  if (params.empty())
    addSignature(transfer, path, {});
  else
    addAppSignature(transfer, path + params + addTimestamp(transfer));
  return transfer;
}

Transfer CCGameHttp::httpGetFBNeedEmail(Text path, Text, Text, Text params) { return httpGetFB(path, {}, {}, params); }

Transfer CCGameHttp::httpGet_forTaiWanYHListServer(Text path, Text user, Text password, Text) {
  Transfer transfer = bareTransfer(Verb::get, s_IP_Addr() + path);
  addLogin(transfer, user, password);
  addDevice(transfer);
  transfer.headers.push_back("gameCode:ruxazad_ruxa");
  const std::string time = addTimestamp(transfer);
  transfer.headers.push_back("mobileFrom:android");
  addAppSignature(transfer, path + time);
  return transfer;
}

Transfer CCGameHttp::httpPost_forTaiWanYHChangePwd(Text path, Text body, Text params, Text, Text) {
  return httpPost(path, body, params.empty() ? kNoParams : params);
}

Transfer CCGameHttp::httpPostTaiwanTemp(Text path, Text user, Text password) {
  Transfer transfer = bareTransfer(Verb::post, s_IP_Addr() + path);
  transfer.headers.push_back("machineid:" + GlobelValue::currend_android_deviceId);
  transfer.headers.push_back("gameCode:zad");
  transfer.headers.push_back("regFrom:android");
  const std::string time = addTimestamp(transfer);
  addLogin(transfer, user, password);
  addAppSignature(transfer, path + time);
  return transfer;
}

Transfer CCGameHttp::httpGetTaiwanTemp(Text path, Text method, Text gamecode, Text machineid, Text regfrom,
                                       Text username, Text password) {
  std::string query;
  if (method == "guessLogin")
    query = form("?method=%s&machineid=%s&gamecode=%s&regfrom=%s", {method, machineid, gamecode, regfrom});
  if (method == "guessBind")
    query = form("?method=%s&username=%s&password=%s&machineid=%s&gamecode=%s",
                 {method, username, password, machineid, gamecode});
  Transfer transfer = bareTransfer(Verb::get, query.empty() ? "" : s_IP_Addr() + path + query);
  transfer.headers = {"Accept: application/json", "Content-Type: application/json", "charsets: utf-8"};
  return transfer;
}

void CCGameHttp::taiwanFb_http(Text loginId) {
  const auto ask = [this, loginId] {
    s_http_gameCode += s_http_gameCode.empty() ? "regFrom=fb" : "android,regFrom:fb";
    return httpGetFB({}, {}, {}, "loginId=" + loginId);
  };
  startWhenFree({ask, readFacebookLogin});
}

void CCGameHttp::facebook_http(Text, Text) {
  startWhenFree({[this]() -> std::optional<Transfer> {
    readFacebookLogin(m_slot->lastAnswer);
    return std::nullopt;
  }});
}
