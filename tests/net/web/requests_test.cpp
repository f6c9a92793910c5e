// What each request sends, and that no answer can make it crash, hang or pass for a success.

#include "net/my_thread.h"
#include "net/web/transfer.h"
#include "protocol/account.h"
#include "protocol/ranking.h"
#include "state/client_records.h"
#include "support/robot_link.h"
#include "web_fixture.h"

namespace {

struct Case {
  std::function<bool(Http&)> launch;
  /// Verb and target.
  std::string line;
  std::string body;
  /// "user:password" of the Basic authorisation.
  std::string login;
  /// What the application key signs between path and time; none for the fixed key.
  std::optional<std::string> params;
  /// Holds once the request has ended in failure.
  std::function<bool()> failed;
};

#define ASK(call) [](Http& http) { return http.call; }

const GameServerInfo kServer({"7", "Seven", "127.0.0.1", "9000"});

std::vector<Case> accountCases() {
  const std::string pw = md5("pw");
  const auto loginFailed = [] { return Http::s_isLoginEnd && Http::s_loginErrorCode == 1006; };
  const auto registFailed = [] { return Http::s_isRegistEnd && Http::s_registErrorCode == 2006; };
  const auto passwordFailed = [] { return Http::s_isModifyPwdEnd && Http::s_modifyPwdErrorCode == 4006; };
  const auto nameFailed = [] { return Http::s_isChangeNameEnd && Http::s_changeNameErrorCode == 7006; };
  const auto platformRegister = [](const std::string& signedText) {
    return "POST /mobileapi/register?appid=1&time=1000&sign=" + md5(signedText) +
           "&regfrom=android&aid=aid&machineid=imei";
  };
  return {
      {ASK(loginGame("u", "pw")),
       "GET /restnew/player/u?version=1.8.5.0&agent=chan&flag=flag,android&oauth=0&sign=" + md5("u<login>") +
           "&is_full=1",
       "",
       "u:pw",
       {},
       loginFailed},
      {ASK(loginGame_pelmar("u", "pw")),
       "POST /mobileapi/login?appid=1&gameid=1&time=1000&sign=" + md5("1u" + pw + "1000<platform>"),
       "username=u&password=" + pw,
       "",
       {},
       loginFailed},
      {ASK(registGame("u", "pw")),
       "POST /restnew/player?agent=chan&regfrom=android&ad_key=chan",
       "name=u&password=pw",
       "",
       {},
       registFailed},
      {ASK(registGame_pelmar("u", "pw")),
       platformRegister("1u" + pw + "1000<platform>"),
       "username=u&password=" + pw,
       "",
       {},
       registFailed},
      {ASK(mobileRegistGame("u", "pw", "sms", "name", "card")),
       "POST /mobileapi/register",
       "username=u&password=pw&regfrom=android&agent=chan&mobilecode=sms&idcard=card&truename=name",
       "u:pw",
       {},
       registFailed},
      {ASK(mobileRegistGamePelmar("u", "pw", "sms", "name", "card")),
       platformRegister("1u" + pw + "u1000<platform>"),
       "username=u&password=" + pw + "&mobile=u&idcard=card&truename=name",
       "",
       {},
       registFailed},
      {ASK(getTempAccount_http()), "POST /tempaccount", "", "", "",
       [] { return Http::s_isGetTempAcc && Http::s_GetTempError == 8006; }},
      {ASK(modifyAccPwd("u", "pw", "new")),
       "PUT /restnew/player/u/agent/chan",
       "password=new&oldpwd=pw&agent=chan",
       "u:pw",
       {},
       passwordFailed},
      {ASK(modifyAccPwd_pelmar("u", "pw", "new")),
       "GET /mobileapi/password?appid=1&username=u&oldpwd=" + pw + "&newpwd=" + md5("new") +
           "&time=1000&sign=" + md5("1u" + pw + md5("new") + "1000<platform>"),
       "",
       "",
       {},
       passwordFailed},
      {ASK(changeName_pelmar("tmp", "u")),
       "GET /mobileapi/changename?appid=1&tmpname=tmp&username=u&serverid=7&time=1000&sign=" +
           md5("1tmpu71000<platform>"),
       "",
       "",
       {},
       nameFailed},
      {ASK(bindGame_http("u", "t+")), "POST /bind", "name=u&token=t%2B", "", "name=utoken=t+", nameFailed},
      {ASK(bindGameAcc("u", "pw", "role", kServer)),
       "PUT /restnew/server/7/agent/chan/oauth/0/sign/" + md5("u<login>"),
       "login_name=role",
       "u:pw",
       {},
       [] { return Http::s_isBindEnd && Http::s_bindErrorCode == 6006; }},
      {ASK(deleteGameRole("u", "role", "7")),
       "GET /restnew/unbindrole/gamekey/zad/username/u/serverid/7/login_name/role/sign/" +
           md5("zadu7role<roleDeletion>"),
       "",
       "",
       {},
       [] { return Http::s_deleteReponse && Http::s_deleteStatus == -1; }},
      {ASK(deleteRole()), "POST /unregister", "", "", "", [] { return Http::deleteRoleEnd == "false"; }},
  };
}

Case get(std::function<bool(Http&)> launch, const std::string& target, std::function<bool()> failed = {}) {
  return {launch, "GET " + target, "", "", {}, failed};
}

std::vector<Case> serverCases() {
  const std::string list = "/restnew/mobileserverex?fcm=1&timestamp=1000&login_name=&recommond=";
  return {
      get(ASK(getGameServers(false, false, {})), list + "0&flag=flag,android&agent=chan&version=1.8.5.0&is_full=1"),
      get(ASK(getGameServers(true, false, {})), list + "1&flag=flag,android&agent=chan&version=1.8.5.0&is_full=1"),
      get(ASK(loadGameServer_pelmar("u")),
          "/mobileapi/servers?appid=1&gameid=1&username=u&time=1000&sign=" + md5("11u1000<platform>") +
              "&version=1.8.5.0",
          [] { return Http::s_isLoadServerEnd; }),
      get(ASK(loadGameServer_http("")), "/listserver"),
      {ASK(recordLastLoginServer(kServer)), "GET /mobile/enterMobileServer?serverid=7&gameid=1", "", "liu:secret"},
      get(ASK(recordLastLoginServer_pelmar(kServer)),
          "/mobileapi/history?appid=1&gameid=1&username=pid&serverid=7&time=1000&sign=" + md5("11pid71000<platform>")),
      {ASK(recordLastLoginServer_http(kServer)), "POST /history", "serverid=7", "", "serverid=7"},
      {ASK(getServerPlayers(kServer)),
       "GET /restnew/server?fcm=1&timestamp=1000&server_id=7&flag=flag,android&agent=chan&oauth=0&sign=" +
           md5("liu<login>"),
       "",
       "liu:secret",
       {},
       [] { return Http::s_isGetPlayerDataEnd && Http::s_getPlayerDataErrorCode == 5005; }},
      {ASK(checkServer()), "POST /check", "", "", "", [] { return Http::checkServerEnd == "false"; }},
      get(ASK(getCreateRoleTime("role", "7")), "/restnew/getCreateTime?loginname=role&server_id=7",
          [] { return Http::s_createRoleResponse && Http::s_createRoleTimes.empty(); }),
      get(ASK(getGameUpdateInfo({})), "/Updol?curVersion=1.8.5.0&agent=chan",
          [] { return !GlobelValue::isNeedUpdate; }),
      get(ASK(getCanPayMsg("7")), "/restnew/mobserverinfo/server_id/7",
          [] { return Http::s_canPayResponse && Http::s_canPayStatus == 0; }),
      get(ASK(getPelmarUseOurPay("7")), "/mobileapi/getServerInfo/?serverid=7&gameid=9",
          [] { return GlobelValue::s_pelmar_ourpay == 1; }),
  };
}

std::vector<Case> identityCases() {
  const std::string realName = "appid=1&idcard=card&uid=u&truename=name&time=1000&sign=" + md5("1cardu1000");
  const auto checked = [] { return Http::s_checkAuthenticationResponse; };
  const auto submissionFailed = [] { return Http::s_AuthenticationResponse && Http::s_AuthenticationStatus == -1; };
  const auto bindingFailed = [] { return Http::s_BindResponse && Http::s_BindStatus == -1; };
  const auto codeFailed = [] { return Http::s_MobileResponse && Http::s_MobileStatus == -1; };
  return {
      get(ASK(CheckAuthentication("u")), "/mobileapi/checkusername?username=u", checked),
      {ASK(CheckAuthenticationVorn("u")), "POST /mobileapi/checkusername", "username=u", "", {}, checked},
      get(ASK(AuthenticationName("u", "name", "card")), "/mobileapi/idcard?" + realName, submissionFailed),
      {ASK(AuthenticationNameVorn("u", "name", "card")), "POST /mobileapi/idcard", realName, "", {}, submissionFailed},
      get([](Http& http) { return http.certificationNameCardId("name", "card"), true; },
          "/mobileapi/idcard?idcard=card&uid=liu&truename=name&sign=" + md5("1cardliu1000<otherApp>") +
              "&time=1000&appid=1"),
      get(ASK(bindPhoneNum("138", "code", "sms")),
          "/restnew/bindPhone/username/liu/gameid/zad/login_name/login/server_id/9/sign/" +
              md5("liuloginzad9138codesms<share>") + "/mobile/138/vdcode/code/smsid/sms",
          bindingFailed),
      get(ASK(getBindPhoneCaptcha("138")), "/restnew/getPhoneCode/username/liu/mobile/138", bindingFailed),
      get(ASK(checkBindPhone()), "/restnew/checkBindPhone/username/liu/gameid/zad", bindingFailed),
      get(ASK(getPhoneCaptcha("138")), "/mobileapi/getSmsCode/?mobile=138", codeFailed),
      get(ASK(getPhoneCaptchaPelmar("138")),
          "/mobileapi/sendsms?appid=1&mobile=138&time=1000&sign=" + md5("1aid1381000<platform>") +
              "&aid=aid&machineid=imei",
          codeFailed),
  };
}

std::vector<Case> reportCases() {
  return {
      get(ASK(sendCreatRoleInfo("nick", "u", "7", "ip", "eq", "xiaomi")),
          "/mobile/createaccount?account=u&nickname=nick&serverid=7&eq_num=eq&ip=ip&ad_id=zadxm&sign=" +
              md5("unick7eqipzadxm<channelReport>")),
      get(ASK(sendEquipInfo("eq", "ip", "360tg")),
          "/mobile/equipment?eq_num=eq&ip=ip&ad_id=zad360&sign=" + md5("eqipzad360<channelReport>")),
      get(ASK(sendRegistInfoExt("u", "eq", "ip", "xiaomi")),
          "/mobile/register?account=u&eq_num=eq&ip=ip&ad_id=xiaomi&sign=" + md5("ueqipxiaomi<channelReport>")),
      get(ASK(sendCreatRoleInfoSns("u", "nick", "uid", "7", "ip", "eq", "other")),
          "/mobileapi/createrole?username=u&uid=uid&role=nick&serverid=7&eq_num=eq&gameid=9&ip=ip&ad_id=aid&sign=" +
              md5("unick7eqipaid<platformReport>")),
      get(ASK(sendEquipInfoSns("eq", "ip", "other")),
          "/mobileapi/equipment?eq_num=eq&ip=ip&gameid=9&apptype=android&ad_id=aid&sign=" +
              md5("eqipaid<platformReport>")),
      get(ASK(sendRegistInfoSns("u", "eq", "ip", "ad")),
          "/mobileapi/equipmentreg?account=u&eq_num=eq&ip=ip&ad_id=ad&sign=" + md5("ueqipad<platformReport>") +
              "&gameid=9"),
      {ASK(sendTaskMsg("3")), "POST /task", "adID=17&IMEI=imei&taskID=3&code=" + md5("17,imei,3,<task>"), "", "",
       [] { return !Http::s_taskMsgEnd.empty(); }},
  };
}

std::vector<Case> socialCases() {
  const std::string forum = "/plugin.php?id=enjoy:send&action=";
  const auto share = [](Http& http) {
    return http.getbattleShare(
        {{"subject", "a&b"}, {"message", "well done"}, {"warurl", "r%2F1"}, {"playformation", "%7B%7D"}});
  };
  return {
      {ASK(getKakaoRank()), "POST /player_info", "serverid=7&nickname=A%26B&level=0&exp=0&fighting_power=88&fame=1", "",
       "serverid=7nickname=A&Blevel=0exp=0fighting_power=88fame=1", [] { return Http::getKakaoRankEnd == "false"; }},
      {ASK(invitedFriendCheck()), "POST /invite_list", "", "", "", [] { return !Http::invitedCheckEnd.empty(); }},
      {ASK(invitedFriend("5")), "POST /invite_friend", "user_id=5&serverid=7", "", "user_id=5serverid=7",
       [] { return Http::invitedEnd == "false"; }},
      {ASK(sendGift("5")), "POST /send_gift", "user_id=5&serverid=7", "", "user_id=5serverid=7",
       [] { return Http::sendGiftEnd == "false"; }},
      {ASK(reciveGift("g")), "POST /receive_gift", "gift_sid=g&serverid=7", "", "gift_sid=gserverid=7",
       [] { return Http::getGiftRevEnd == "false"; }},
      {ASK(messageBlock(true)), "POST /message_block", "message_blocked=true", "", "message_blocked=true",
       [] { return !Http::getMsgBlockEnd.empty(); }},
      get(ASK(getReportData("12", "2")), forum + "getform&npcid=12&country=2&sign=" + md5("<forum>getform")),
      get(ASK(lookupReport("4")), forum + "lookup&id=4&sign=" + md5("<forum>lookup")),
      get(ASK(replyReport("5", "6")), forum + "reply&tid=5&fid=6&sign=" + md5("<forum>reply")),
      get(share, forum +
                     "post&subject=a%26b&name=&serverid=&formation=&level=&country=&sword=&attack=&swordscore="
                     "&attackhh=&warid=&warurl=r%2F1&npcid=&countryid=&message=well-done&sign=" +
                     md5("<forum>post") + "&playformation=%7B%7D"),
      get(ASK(bindWeiboReward("qq")),
          "/restnew/shareawards/login_name/login/gameid/zad/server_id/7/share_agent/qq/sign/" +
              md5("loginzad7qq<share>"),
          [] { return Http::bindRewardRes == "false"; }),
      get(ASK(shareNode(3)),
          "/restnew/shareawardssystem/login_name/login/gameid/zad/server_id/7/share_ident/3/sign/" +
              md5("loginzad73<share>"),
          [] { return Http::s_isShardEnd == "false" && GlobelValue::isEndLoadShareNodeInfo; }),
      get(ASK(getGameActivityNoticeContent(0)),
          "/mobileapi/getBulletinInfo/type=0&gamekey=zad&num=1&encode=utf-8&striptag=1",
          [] { return Http::s_getGameNoticeReponse && GlobelValue::s_isGetGameNoticeOver == -1; }),
      {ASK(getTopInfo()), "POST /api/newstop.php", "", "", "", [] { return !Http::s_getTopInfoEnd.empty(); }},
      get(ASK(getPelmar_Questionnare("pid")), "/Ruzovev/submit/uid/pid"),
  };
}

class Requests : public Web {
 protected:
  Requests() {
    User::s_pelmarId = "pid";
    MyThread::SERVER_ID = "9";
    GlobelValue::accinfo.roleName = "A&B";
    GlobelValue::selfRankPowerInfo.fighting_power = 88;
    for (const auto& some : {accountCases(), serverCases(), identityCases(), reportCases(), socialCases()})
      cases.insert(cases.end(), some.begin(), some.end());
  }

  std::string signatureFor(const Case& request) const {
    const size_t space = request.line.find(' ');
    const std::string verb = request.line.substr(0, space), target = request.line.substr(space + 1);
    if (verb == "PUT") return "";
    if (request.params) return game_http_getHmacSha1("<app>", verb + target + *request.params + "1000");
    const std::string host = target.starts_with("/plugin.php") ? web.url() : "";
    return game_http_getHmacSha1("<signature>", verb + host + target + "application/x-www-form-urlencoded");
  }

  /// Leaves what an earlier success would have left, which must not outlast a failure.
  static void pretendEarlierSuccess() {
    Http::s_loginErrorCode = 1005, Http::s_registErrorCode = 2005, Http::s_modifyPwdErrorCode = 4005;
    Http::s_bindErrorCode = 6005, Http::s_changeNameErrorCode = 7005, Http::s_GetTempError = 8005;
    Http::s_BindStatus = Http::s_MobileStatus = Http::s_AuthenticationStatus = Http::s_deleteStatus = 0;
    Http::s_isLoginEnd = Http::s_isRegistEnd = Http::s_isModifyPwdEnd = Http::s_isChangeNameEnd = false;
  }

  RobotLink link;
  std::vector<Case> cases;
};

}  // namespace

TEST_F(Requests, GoOutAsTheServicesExpect) {
  for (const Case& request : cases) {
    SCOPED_TRACE(request.line);
    web.forgetRequests();
    finish(request.launch(http));
    ASSERT_EQ(web.requests().size(), 1u);
    const WebServer::Request sent = web.last();
    EXPECT_EQ(sent.verb + " " + sent.target, request.line);
    EXPECT_EQ(sent.body, request.body);
    EXPECT_EQ(sent.header("authorization"), request.login.empty() ? "" : "Basic " + Cipher::base64(request.login));
    EXPECT_EQ(sent.header("signature"), signatureFor(request));
    EXPECT_EQ(sent.header("timestamp"), request.params ? "1000" : "");
    EXPECT_EQ(sent.header("devicename") + sent.header("sysversion"), sent.verb == "PUT" ? "" : "phone14");
    EXPECT_EQ(sent.header("content-type"), "application/x-www-form-urlencoded");
  }
}

TEST_F(Requests, EndInFailureOnAUselessAnswer) {
  const WebServer::Response useless[] = {
      {R"({"status":0,"result":1000})", {{"ErrorCode", "1000"}}, 500},
      {""},
      {"<html>"},
      {"{}"},
      {R"([1,"two",null,{"data":5}])"},
      {R"({"status":[],"result":"1000","data":7,"info":{},"error":[],"code":1e99,"version":{}})"},
      {std::string(5000, '[')},
      {.body = R"({"status":0,"result":1000})", .breakOffAfter = 12},
  };
  for (const auto& response : useless) {
    web.answer("", response);
    for (const Case& request : cases) {
      SCOPED_TRACE(request.line + " <- " + response.body.substr(0, 80));
      pretendEarlierSuccess();
      finish(request.launch(http));
      EXPECT_TRUE(!request.failed || request.failed());
    }
  }
}

TEST_F(Requests, EndInFailureWithoutANetwork) {
  for (const std::string host : {"account", "update", "forum", "advertiser"})
    settings::set("web." + host + "Host", "http://127.0.0.1:1");
  for (const Case& request : cases) {
    SCOPED_TRACE(request.line);
    pretendEarlierSuccess();
    finish(request.launch(http));
    EXPECT_TRUE(!request.failed || request.failed());
  }
}

TEST_F(Requests, SurviveAConfirmedAnswerOfAnotherShape) {
  for (const char* body :
       {R"({"status":1,"result":1000,"data":{"servers":[5,{}],"fcm":"x"},"servers":[1],"version":"9"})",
        R"({"status":0,"result":1000,"data":[[],3],"resultdata":"x","rank_data":[2],"giftdata":{}})",
        R"([[],[[]],{"data":"{\"playformation\":\"[1]\"}"},[1,2,3,4,5,{}]])"}) {
    confirm(body);
    for (const Case& request : cases) {
      SCOPED_TRACE(request.line);
      finish(request.launch(http));
    }
  }
}

TEST_F(Requests, TheRegionalFormsCarryTheirOwnHeaders) {
  Http::s_http_gameCode = "a:1,,b:2";
  GlobelValue::currend_android_deviceId = "dev";
  const auto signature = [](const std::string& text) { return "signature:" + game_http_getHmacSha1("<app>", text); };
  const std::string form = web::kFormTypeLine, login = "Authorization:Basic dTpwdw==";
  const std::string device = "devicename:phone", system = "sysversion:14", time = "timestamp:1000";

  EXPECT_EQ(http.httpGetFB("/a b", "u", "pw", "null").headers,
            (Texts{form, login, device, system, "a:1", "b:2", time, signature("GET/a bnull1000")}));
  EXPECT_EQ(http.httpGetFBNeedEmail("/p", "u", "pw", "x").headers,
            (Texts{form, device, system, "a:1", "b:2", time, signature("GET/px1000")}));
  EXPECT_EQ(http.httpGet_forTaiWanYHListServer("/p", "u", "pw", "x").headers,
            (Texts{form, login, device, system, "gameCode:ruxazad_ruxa", time, "mobileFrom:android",
                   signature("GET/p1000")}));
  EXPECT_EQ(http.httpPost_forTaiWanYHChangePwd("/p", "body", "").headers,
            (Texts{form, device, system, "a:1", "b:2", time, signature("POST/p1000")}));
  EXPECT_EQ(http.httpPostTaiwanTemp("/p", "u", "pw").headers,
            (Texts{form, "machineid:dev", "gameCode:zad", "regFrom:android", time, login, signature("POST/p1000")}));
  EXPECT_EQ(http.httpGetTaiwanTemp("/p", "guessBind", "game", "m", "from", "u", "p&w").url,
            web.url() + "/p?method=guessBind&username=u&password=p%26w&machineid=m&gamecode=game");
  EXPECT_EQ(web::perform(http.httpGetTaiwanTemp("/p", "other", "", "", "", "", "")).status, 0);
}
