// Server lists, roles, the update check and the payment permission.

#include "state/client_records.h"
#include "web_fixture.h"

namespace {

class Servers : public Web {
 protected:
  Servers() {
    User::s_serverInfo = {};
    web.answer("recommond=0", {R"([[1,"a","h",1,0,0,0,"1.8.5.0"], 5, [2,"old","h",1,0,0,0,"1.8.4.9"],
                                   [3,"c","h",1,0,0,0,"1.9"], [4,"d","h",1,0,0,0,"1.10"],
                                   [5,"any","h",1,0,0,0,""]])"});
    web.answer("recommond=1", {R"([9,"best"])"});
  }

  /// The code and the ids that the callback gets, as "200: 1 3".
  std::string ask(bool recommend, bool useLast) {
    std::string told;
    const auto callback = [&](int code, std::vector<GameServerInfo>& servers) {
      told = std::to_string(code) + ":";
      for (const GameServerInfo& server : servers) told += " " + server.id();
    };
    finish(http.getGameServers(recommend, useLast, {&screen, callback}));
    return told;
  }

  bool needsUpdate() {
    bool needed = false;
    finish(http.getGameUpdateInfo(
        {&screen, [&](int code, bool need, UpdateInfo info) { needed = need, updateCode = code, package = info; }}));
    return needed;
  }

  Object screen;
  UpdateInfo package;
  int updateCode = -1;
};

}  // namespace

TEST_F(Servers, AreListedOnceAndOnlyIfTheyAcceptThisVersion) {
  User::s_serverId = "3";
  EXPECT_EQ(ask(false, false), "200: 1 3 4");
  EXPECT_EQ(ask(false, false), "200: 1 3 4");
  EXPECT_EQ(ask(false, true), "200: 3");
  EXPECT_EQ(web.requests().size(), 1u);
}

TEST_F(Servers, TheRecommendedOneStandsInForALastServerThatIsGone) {
  User::s_serverId = "2";
  EXPECT_EQ(ask(false, true), "200: 9");
  EXPECT_TRUE(web.last().target.ends_with("recommond=1&flag=flag,android&agent=chan&version=1.8.5.0"));
  EXPECT_EQ(ask(true, false), "200: 9");
  User::s_serverInfo = {};
  EXPECT_EQ(ask(false, true), "200: 9");
  User::s_serverInfo = {};
  User::s_serverId.clear();
  EXPECT_EQ(ask(false, true), "200: 1");
  EXPECT_EQ(web.requests().size(), 2u);
}

TEST_F(Servers, ASecondFetchReplacesTheListAndAFailedOneKeepsIt) {
  User::s_serverId = "2";
  web.answer("recommond=1", {"none"});
  ask(false, true);
  ask(false, true);
  EXPECT_EQ(web.requests().size(), 4u);
  web.answer("", {.status = 503});
  EXPECT_EQ(ask(false, true), "503: ");
  EXPECT_EQ(ask(false, false), "200: 1 3 4");
}

TEST_F(Servers, SomeChannelsAskUnderAnotherFlagOrVersion) {
  GlobelValue::true_version = "2.0";
  for (const auto& [channel, sub, query] : {std::tuple{"ZADdhor", "", "flag=flag,android&agent=ZADdhor&version=2.0"},
                                            {"zadraroziru", "x_jianguo", "flag=yijie_jianguo,android"},
                                            {"zadraroziru", "x", "flag=raroziru,android"}}) {
    GlobelValue::current_chanel_flag = channel;
    GlobelValue::quillmar_channel = sub;
    User::ClearData();
    User::s_serverInfo = {};
    EXPECT_EQ(ask(true, true), "200: 9");
    EXPECT_NE(web.last().target.find(query), std::string::npos) << web.last().target;
  }
}

TEST_F(Servers, KeepTheThreeHighestRolesAndAskOnlyOnce) {
  confirm(R"([[7,"a","A",5,1,0],[7,"b","B",40,1,0],[7,"five",99,99,1],[7,"c","C",12,1,0],[7,"d","D","40",1,0],
              [7,"e","E",33,1,0]])");
  for (int round = 0; round < 2; ++round) {
    Http::s_isGetPlayerDataEnd = false;
    finish(http.getServerPlayers(server));
    EXPECT_TRUE(Http::s_isGetPlayerDataEnd);
  }
  std::string names;
  for (const auto& role : User::s_bindServerInfo["7"]) names += role.getPlayerInfo(GameBindPlayerInfo::kLoginName);
  EXPECT_EQ(names, "bde");
  EXPECT_EQ(web.requests().size(), 1u);
}

TEST_F(Servers, ARoleThatTheAccountDoesNotKnowIsFoundByItsLoginName) {
  confirm(R"([[7,"a","A",5,1,0]])");
  for (const char* name : {"b", "c"})
    web.answer(std::string("name=") + name, {std::string(R"({"account_info":[{"login_name":")") + name + "\"}]}"});
  finish(http.getServerPlayers(server, {"a", "", "b", "nobody", "c", "b"}));
  std::string names;
  for (const auto& role : User::s_bindServerInfo["7"]) names += role.getPlayerInfo(GameBindPlayerInfo::kLoginName);
  EXPECT_EQ(names, "abc");
}

TEST_F(Servers, AGuestAsksTheGameServerForHisRole) {
  User::s_vornPw.clear();
  EXPECT_FALSE(http.recordLastLoginServer(server));
  answer("{}");
  finish(http.getServerPlayers(server));
  EXPECT_TRUE(User::s_bindServerInfo.empty());
  answer(R"({"account_info":[{"acc_name":"Liu","country_id":2,"level":30,"login_name":"login","vip_lvl":4}]})");
  finish(http.getServerPlayers(server));
  EXPECT_EQ(web.last().target, "/public/account_query/loginname?name=login");
  EXPECT_EQ(web.last().header("signature"), "");
  EXPECT_EQ(User::s_bindServerInfo["7"].at(0).fields(), (Texts{"7", "login", "Liu", "30", "2", "4"}));
}

TEST_F(Servers, TheMessengerCheckBringsTextsOrTheReasonForNone) {
  answer(R"({"result":5,"error":"closed"})");
  finish(http.checkServer());
  EXPECT_EQ(Http::checkServerEnd, "closed");
  confirm(R"({"result":1000,"gift_message":"g","invite_message":"i","url":"a\\/b"})");
  finish(http.checkServer());
  EXPECT_EQ(web.last().target + web.last().body, "/event_aliveid=10000");
  EXPECT_EQ((Texts{Http::checkServerEnd, User::s_gift_message, User::s_invite_message, User::s_activeUrl}),
            (Texts{"true", "g", "i", "a/b"}));
}

TEST_F(Servers, VersionsCompareByTheirNumbers) {
  for (const auto& [installed, offered, needed] : {std::tuple{"1.8.5.0", "1.8.5.1", true},
                                                   {"1.8.5.0", "1.8.5", false},
                                                   {"1.8.5", "1.8.5.0", true},
                                                   {"1.10.0", "1.9.9", false},
                                                   {"1.8", "", false},
                                                   {"1.8", "1.8", false}}) {
    GlobelValue::gameVersionName = installed;
    answer(std::string(R"({"version":")") + offered + "\"}");
    EXPECT_EQ(needsUpdate(), needed) << installed << " to " << offered;
  }
}

TEST_F(Servers, AnUpdateComesFromItsOwnHostWithItsNotes) {
  settings::set("web.accountHost", "http://127.0.0.1:1");
  GlobelValue::current_chanel_flag = "pelmar";
  answer(R"({"version":"2.0","is_force":"1","file_path":"url","file_md5":"AB","addtime":"77","correct_c":"",
             "update_c":"one\r\n\r\ntwo"})");
  EXPECT_TRUE(needsUpdate());
  EXPECT_EQ(web.last().target, "/Updol/download?curVersion=2.0&agent=pelmar&aid=aid");
  EXPECT_EQ(std::tie(package.is_force, package.file_path, package.file_md5, package.addtime),
            std::tuple(true, "url", "AB", 77));
  EXPECT_EQ(package.update_c, (Texts{"one", "", "two"}));
  EXPECT_TRUE(package.correct_c.empty());

  web.answer("/download", {.status = 500});
  EXPECT_TRUE(needsUpdate());
  EXPECT_EQ(updateCode, 500);
  EXPECT_EQ(package.file_path, "url");
}

TEST_F(Servers, ThePaymentPermissionSetsItsSwitches) {
  answer(R"({"status":0,"data":{"is_pay":2,"is_audi":3,"is_pay2":4,"is_txpay":2,"is_share":1}})");
  finish(http.getCanPayMsg("7"));
  EXPECT_EQ((std::vector<int>{Http::s_canPayStatus, GlobelValue::s_isSpecialVersion, GlobelValue::s_isSDKPaySwitch,
                              GlobelValue::s_isUserOurPay_to_OtherSDKState, GlobelValue::s_isShare}),
            (std::vector{2, 1, 4, 0, 1}));
  answer(R"({"status":1,"is_pay":0,"data":{"is_pay":2}})");
  finish(http.getCanPayMsg("7"));
  EXPECT_EQ(Http::s_canPayStatus + GlobelValue::s_isSpecialVersion, 0);
  finish(http.getPelmarUseOurPay("7"));
  EXPECT_EQ(GlobelValue::s_pelmar_ourpay, 0);
}
