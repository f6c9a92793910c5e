// What the answers of the account service do.

#include "web_fixture.h"

// Each case starts a request, gives it one answer after another and reads the result code the
// answer leads to. The codes belong to the request, not to the answer: status 3 makes 2008 for
// registGame_pelmar but 2009 for mobileRegistGame.
TEST_F(Web, AnswersBecomeResultCodes) {
  const auto status = [](int status) { return WebServer::Response{"{\"status\":" + std::to_string(status) + "}"}; };
  const auto refusal = [](const char* why) {
    return WebServer::Response{"", {{"ErrorCode", "1001"}, {"ErrorMessage", why}}};
  };
  const WebServer::Response yes = WebServer::confirmed();
  // For loginGame_http, registGame_http and modifyAccPwd_http a bare confirmation is not enough:
  // they end with 1006, 2006 and 4006.
  const struct {
    std::function<bool()> launch;
    // A reference to the static result, so that it is read after the request has finished and not
    // when the table is built.
    int& code;
    std::vector<std::pair<WebServer::Response, int>> answers;
  } cases[] = {
      {[&] { return http.loginGame("u", "p"); },
       Http::s_loginErrorCode,
       {{yes, 1005}, {refusal("Basic Auth Failed"), 1010}, {refusal("other"), 1006}}},
      {[&] { return http.loginGame_pelmar("u", "p"); },
       Http::s_loginErrorCode,
       {{status(1), 1005}, {status(13), 1010}, {status(31), 1011}, {status(0), 1006}}},
      {[&] { return http.registGame("u", "p"); },
       Http::s_registErrorCode,
       {{yes, 2005}, {refusal("username exists"), 2008}, {refusal("other"), 2006}}},
      {[&] { return http.registGame_pelmar("u", "p"); },
       Http::s_registErrorCode,
       {{status(1), 2005}, {status(3), 2008}, {status(22), 2008}, {status(25), 2006}}},
      {[&] { return http.mobileRegistGame("u", "p", "", "", ""); },
       Http::s_registErrorCode,
       {{status(0), 2005}, {status(2), 2008}, {status(3), 2009}, {status(25), 2010}, {status(27), 2012}}},
      {[&] { return http.mobileRegistGamePelmar("u", "p", "", "", ""); },
       Http::s_registErrorCode,
       {{status(1), 2005}, {status(3), 2008}, {status(26), 2011}}},
      {[&] { return http.modifyAccPwd("u", "p", "q"); }, Http::s_modifyPwdErrorCode, {{yes, 4005}}},
      {[&] { return http.modifyAccPwd_pelmar("u", "p", "q"); },
       Http::s_modifyPwdErrorCode,
       {{status(1), 4005}, {status(32), 4007}}},
      {[&] { return http.changeName_pelmar("t", "u"); },
       Http::s_changeNameErrorCode,
       {{status(1), 7005}, {status(44), 7006}, {{R"({"status":44,"data":4})"}, 7007}}},
      {[&] { return http.bindGame_http("u", "t"); }, Http::s_changeNameErrorCode, {{yes, 7005}, {refusal("no"), 7006}}},
      {[&] { return http.deleteGameRole("u", "r", "7"); }, Http::s_deleteStatus, {{status(0), 0}}},
      {[&] { return http.bindPhoneNum("1", "2", "3"); }, Http::s_BindStatus, {{status(0), 0}, {status(4), 4}}},
      {[&] { return http.loginGame_http("u", "p"); }, Http::s_loginErrorCode, {{yes, 1006}}},
      {[&] { return http.registGame_http("u", "p", ""); }, Http::s_registErrorCode, {{yes, 2006}}},
      {[&] { return http.modifyAccPwd_http("u", "p", "q", ""); }, Http::s_modifyPwdErrorCode, {{yes, 4006}}},
      {[&] { return http.getOtherUsername("id"); }, Http::s_loginErrorCode, {{yes, 1012}}},
  };
  for (const auto& request : cases) {
    for (const auto& [response, code] : request.answers) {
      web.answer("", response);
      finish(request.launch());
      EXPECT_EQ(request.code, code) << web.last().target << " <- " << response.body;
    }
  }
}

TEST_F(Web, LoginKeepsEachPlayedServerOnce) {
  // The text that is no list is skipped, and "1" counts as the same server as 1, so Again is
  // dropped. Within an entry null and 2.5 are left out and whole numbers become text.
  confirm(R"([[1,"One",null,2.5,9000],"junk",["1","Again"],[2,"Two"]])");
  finish(http.loginGame("u", "p"));
  ASSERT_EQ(User::s_lastLoginData.size(), 2u);
  EXPECT_EQ(User::s_lastLoginData[0].fields(), (Texts{"1", "One", "9000"}));
}

TEST_F(Web, LoginOnTheSearchChannelTellsOfTheRealName) {
  GlobelValue::current_chanel_flag = "baiduSEM";
  // The object and the list follow each other without a separator, so the body is not one JSON
  // document. An fcm of 0 turns the state to 1 and the other way round; an empty list alone gives
  // 0 and clears the servers of the round before.
  for (const auto& [body, state, servers] :
       {std::tuple{R"({"fcm":0}[[1]])", 1, 1u}, {R"({"fcm":1}[[1],[2]])", 0, 2u}, {"[]", 0, 0u}}) {
    confirm(body);
    finish(http.loginGame("u", "p"));
    EXPECT_EQ(GlobelValue::s_certificationNameState, state) << body;
    EXPECT_EQ(User::s_lastLoginData.size(), servers) << body;
  }
}

TEST_F(Web, TheSecondPlatformAsksOnePromotionForRealNames) {
  // Here fcm 0 leaves the state at 0; it takes aid 998 further down to make it 1. Of the server
  // entry, the number 5 is left out.
  answer(R"({"status":1,"data":{"fcm":0,"servers":[["1",5,"One"]]}})");
  finish(http.loginGame_pelmar("u", "p"));
  EXPECT_EQ(User::s_lastLoginData.at(0).fields(), (Texts{"1", "One"}));
  EXPECT_EQ(GlobelValue::s_certificationNameState, 0);
  GlobelValue::s_pelmar_aid = "998";
  User::s_pelmarId = "ABC刘";
  finish(http.registGame_pelmar("u", "p"));
  EXPECT_EQ(GlobelValue::s_certificationNameState, 1);
  // Lower case is applied to the ASCII letters, the bytes of 刘 stay as they are.
  EXPECT_EQ(User::s_pelmarId, "abc刘");
}

TEST_F(Web, AGuestGetsANameAndKeepsServersWhenNoneCome) {
  confirm(R"({"account_name":"g1","token":"t","servers":[{"serverid":"3","name":"N","address":"a","port":"1",
              "iswalled":2}]})");
  finish(http.getTempAccount_http());
  // This answer replaces name and token but its empty list keeps the servers, unlike a login on
  // the search channel.
  confirm(R"({"account_name":"g2","token":"t2","servers":[]})");
  finish(http.getTempAccount_http());
  EXPECT_EQ(Http::s_GetTempError, 8005);
  EXPECT_EQ(User::s_loginname + User::s_loginToken, "g2t2");
  EXPECT_EQ(User::s_lastLoginData.at(0).fields(),
            (Texts{"3", "N", "a", "1", "ZAD", "ZAD", "1", "1.0.0", "12345678901234567890123456789012", "0", ""}));
}

TEST_F(Web, BindingFetchesTheRolesBeforeItEnds) {
  confirm(R"([[7,"role","Liu",5,1,0]])");
  ASSERT_TRUE(http.bindGameAcc("u", "p", "role", server));
  // A second request for the roles follows the binding, so the wait is for the end of both and not
  // of one request.
  pumpUntil([] { return Http::s_isBindEnd; });
  EXPECT_EQ(Http::s_bindErrorCode, 6005);
  EXPECT_EQ(User::s_bindServerInfo["7"].size(), 1u);
}

TEST_F(Web, ARefusedBindingGivesOnlyOtherPlatformsTheirPassword) {
  web.answer("", {R"({"status":"2","info":"bound"})", {{"ErrorCode", "1001"}}});
  settings::set("web.passwordOfLoginType3", "third");
  // With type 1 the stored password stays and nobody is logged in; with type 3 it is replaced from
  // the settings and the login counts.
  for (const auto& [type, password] : {std::pair{1, "secret"}, {3, "third"}}) {
    User::s_loginType = type;
    finish(http.bindGameAcc("u", "p", "role", server));
    EXPECT_EQ(User::s_vornPw, password);
    EXPECT_EQ(User::s_isLogined, type == 3);
    EXPECT_EQ(Http::s_loginGameInfo, "bound");
  }
}

TEST_F(Web, RealNameAnswersFillTheProtectionRecord) {
  finish(http.CheckAuthentication("u"));
  EXPECT_TRUE(Http::s_checkAuthenticationSuc) << "a failed check opens no dialog";
  answer(R"({"status":0,"data":{"xzflag":1,"idcard":"id","age":12,"isholiday":1,"tips2":"rest","authInfo":199}})");
  finish(http.CheckAuthenticationVorn("u"));
  EXPECT_TRUE(Http::s_checkAuthenticationSuc);
  finish(http.CheckAuthentication("u"));
  EXPECT_FALSE(Http::s_checkAuthenticationSuc);
  answer(R"({"status":1,"data":""})");
  finish(http.AuthenticationName("u", "name", "card"));
  EXPECT_TRUE(Http::s_checkAuthenticationSuc);
  const UserAuthInfo& info = Http::m_authInfo;
  // isendtime was missing in the answer and is 0. The later answer with empty data has left the
  // record as it was.
  EXPECT_EQ(std::tie(info.xzflag, info.idcard, info.age, info.isendtime, info.isholiday, info.tips2, info.authInfo),
            std::tuple(1, "id", 12, 0, 1, "rest", 199));
  http.certificationNameCardId("name", "card");
  finish();
  EXPECT_EQ(GlobelValue::s_certificationNameState, 500);
}

TEST_F(Web, CodesBringTheirSmsId) {
  // Binding looks for smsid in an object, registration takes a bare string, and the number 5 suits
  // neither. The expected empty texts also show that an id of the round before is cleared.
  for (const auto& [data, forBinding, forRegistration] :
       {std::tuple{R"({"smsid":12345})", "12345", ""}, {R"("abc")", "", "abc"}, {"5", "", ""}}) {
    answer(std::string(R"({"status":0,"data":)") + data + "}");
    // Set by hand, so the check before finish shows that starting the request clears it.
    Http::s_BindResponse = true;
    ASSERT_TRUE(http.getBindPhoneCaptcha("138"));
    EXPECT_FALSE(Http::s_BindResponse) << "the flag of an earlier request";
    finish();
    finish(http.getPhoneCaptcha("138"));
    EXPECT_EQ(Http::s_mobileBindSmsid, forBinding);
    EXPECT_EQ(Http::s_mobileSmsid, forRegistration);
  }
}
