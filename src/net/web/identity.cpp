// Real names and phone numbers.

#include "net/my_thread.h"
#include "net/web/service.h"
#include "platform/clock.h"
#include "platform/settings.h"
#include "state/globel_value.h"

using namespace web;
using User = GameUserData;
using Text = CCGameHttp::Text;
using Results = WebResults;

namespace {

using Ask = std::function<Transfer()>;

// The status by which each service says that a real name is registered.
constexpr int kPlatformRegistered = 1, kMakerRegistered = 0;

void readProtection(const Answer& answer) {
  if (jsonMember(answer.json, "data").isObject())
    CCGameHttp::getAuthInfo(Results::m_authInfo, jsonMember(answer.json, "data"));
}

/// A check without a usable answer leaves the account as registered as it was.
Service realNameCheck(int registered, Ask transfer) {
  const auto ask = [transfer] {
    Results::s_checkAuthenticationResponse = false;
    Results::s_checkAuthenticationStatus = 0;
    return transfer();
  };
  const auto read = [registered](const Answer& answer) {
    if (!answer.json.isObject()) return;
    Results::s_checkAuthenticationStatus = answer.verdict("status");
    readProtection(answer);
    if (Results::s_checkAuthenticationStatus != registered) Results::s_checkAuthenticationSuc = false;
  };
  return {ask, read, raises(Results::s_checkAuthenticationResponse)};
}

/// A request whose screen shows status 0 as success, so that silence must not leave it at 0.
Service withStatus(int& status, bool& endFlag, Ask transfer, std::function<void(const Answer&)> readMore = {}) {
  const auto ask = [&status, &endFlag, transfer] {
    status = Results::kNoStatus;
    endFlag = false;
    return transfer();
  };
  const auto read = [&status, readMore](const Answer& answer) {
    status = answer.serviceStatus();
    if (readMore) readMore(answer);
  };
  return {ask, read, raises(endFlag)};
}

Service realNameSubmission(int registered, Ask transfer) {
  const auto read = [registered](const Answer& answer) {
    if (answer.serviceStatus() == registered) Results::s_checkAuthenticationSuc = true;
    readProtection(answer);
  };
  return withStatus(Results::s_AuthenticationStatus, Results::s_AuthenticationResponse, transfer, read);
}

std::string realNameForm(Text uid, Text trueName, Text cardNumber) {
  const i64 time = clocks::phoneTime();
  return form("appid=1&idcard=%s&uid=%s&truename=%s&time=%d&sign=%s",
              {cardNumber, uid, trueName, time, md5({1, cardNumber, uid, time})});
}

void readRegistrationCode(const Answer& answer) {
  if (jsonMember(answer.json, "data").isString()) Results::s_mobileSmsid = jsonText(answer.json, "data");
}

}  // namespace

void CCGameHttp::getAuthInfo(UserAuthInfo& info, const Json::Value& data) {
  info = {.xzflag = jsonInt(data, "xzflag"),
          .idcard = jsonText(data, "idcard"),
          .age = jsonInt(data, "age"),
          .isendtime = jsonInt(data, "isendtime"),
          .isholiday = jsonInt(data, "isholiday"),
          .tips1 = jsonText(data, "tips1"),
          .tips2 = jsonText(data, "tips2"),
          .authInfo = jsonInt(data, "authInfo")};
}

bool CCGameHttp::CheckAuthentication(Text userName) {
  return start(realNameCheck(kPlatformRegistered,
                             [&] { return httpGet(address("/mobileapi/checkusername?username=%s", {userName})); }));
}

bool CCGameHttp::CheckAuthenticationVorn(Text userName) {
  return start(realNameCheck(kMakerRegistered,
                             [&] { return httpPost("/mobileapi/checkusername", form("username=%s", {userName})); }));
}

bool CCGameHttp::AuthenticationName(Text uid, Text trueName, Text cardNumber) {
  return start(realNameSubmission(
      kPlatformRegistered, [&] { return httpGet("/mobileapi/idcard?" + realNameForm(uid, trueName, cardNumber)); }));
}

bool CCGameHttp::AuthenticationNameVorn(Text uid, Text trueName, Text cardNumber) {
  return start(realNameSubmission(
      kMakerRegistered, [&] { return httpPost("/mobileapi/idcard", realNameForm(uid, trueName, cardNumber)); }));
}

void CCGameHttp::certificationNameCardId(Text trueName, Text cardNumber) {
  const auto ask = [this, trueName, cardNumber] {
    const i64 time = clocks::phoneTime();
    const std::string sign = md5({1, cardNumber, User::s_vornId, time, s_other_appKey()});
    return httpGet(address("/mobileapi/idcard?idcard=%s&uid=%s&truename=%s&sign=%s&time=%d&appid=%d",
                           {cardNumber, User::s_vornId, trueName, sign, time, 1}));
  };
  const auto read = [](const Answer& answer) {
    constexpr int kRefused = 500;
    if (answer.json.isObject()) GlobelValue::s_certificationNameState = answer.serviceStatus() != 0 ? kRefused : 0;
  };
  startWhenFree({ask, read});
}

bool CCGameHttp::bindPhoneNum(Text phone, Text code, Text smsId) {
  return start(withStatus(s_BindStatus, s_BindResponse, [&] {
    const std::string sign = md5({User::s_vornId, User::s_loginname, kGameCode, MyThread::SERVER_ID, phone, code, smsId,
                                  settings::text("web.shareKey")});
    return httpGet(address(
        "/restnew/bindPhone/username/%s/gameid/%s/login_name/%s/server_id/%s/sign/%s/mobile/%s/vdcode/%s/smsid/%s",
        {User::s_vornId, kGameCode, User::s_loginname, MyThread::SERVER_ID, sign, phone, code, smsId}));
  }));
}

bool CCGameHttp::getBindPhoneCaptcha(Text phone) {
  const auto ask = [&] {
    s_mobileBindSmsid.clear();
    s_MobileStatus = 0;
    s_MobileResponse = false;
    return httpGet(address("/restnew/getPhoneCode/username/%s/mobile/%s", {User::s_vornId, phone}));
  };
  const auto read = [](const Answer& answer) {
    const Json::Value& data = jsonMember(answer.json, "data");
    if (!data.isObject() || data.size() == 0) return;
    s_mobileBindSmsid =
        isJsonInteger(jsonMember(data, "smsid")) ? jsonText(data, "smsid") : std::to_string(jsonInt(data, "smsid"));
  };
  return start(withStatus(s_BindStatus, s_BindResponse, ask, read));
}

bool CCGameHttp::checkBindPhone() {
  return start(withStatus(s_BindStatus, s_BindResponse, [&] {
    return httpGet(address("/restnew/checkBindPhone/username/%s/gameid/zad", {User::s_vornId}));
  }));
}

bool CCGameHttp::getPhoneCaptcha(Text phone) {
  const auto ask = [&] {
    s_mobileSmsid.clear();
    return httpGet(address("/mobileapi/getSmsCode/?mobile=%s", {phone}));
  };
  return start(withStatus(s_MobileStatus, s_MobileResponse, ask, readRegistrationCode));
}

bool CCGameHttp::getPhoneCaptchaPelmar(Text phone) {
  const auto ask = [&] {
    s_mobileSmsid.clear();
    const i64 time = clocks::phoneTime();
    const std::string sign = md5({1, GlobelValue::s_pelmar_aid, phone, time, s_pelmar_appkey()});
    return httpGet(address("/mobileapi/sendsms?appid=1&mobile=%s&time=%d&sign=%s&aid=%s&machineid=%s",
                           {phone, time, sign, GlobelValue::s_pelmar_aid, GlobelValue::s_imei}));
  };
  const auto read = [](const Answer& answer) {
    readRegistrationCode(answer);
    if (jsonMember(answer.json, "info").isString()) s_mobileCodeInfo = jsonText(answer.json, "info");
  };
  return start(withStatus(s_MobileStatus, s_MobileResponse, ask, read));
}
