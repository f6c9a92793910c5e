// The one-request slot, what travels with every request, and what must not.

#include "net/web/user_http.h"
#include "platform/log.h"
#include "web_fixture.h"

TEST(Signing, IsTheBase64OfTheHexadecimalHmac) {
  EXPECT_EQ(game_http_getHmacSha1("key", "text"), "MzY5ZTI5NTllYjQ5NDUwMzM4YjIxMjc0OGY3N2Q4ZGVkNzQ4NDdiYg==");
  EXPECT_EQ(game_http_encodeBase64(std::string(96, '\0')), std::string(64, 'A') + "\n" + std::string(64, 'A'));
}

TEST_F(Web, RefusesASecondRequestButLetsTheBulletinWait) {
  confirm();
  web.hold();
  ASSERT_TRUE(http.registGame("first", "pw"));
  EXPECT_FALSE(http.registGame("second", "pw"));
  EXPECT_TRUE(http.getGameActivityNoticeContent(0));
  web.release();
  pumpUntil([] { return Http::s_getGameNoticeReponse; });
  EXPECT_EQ(Http::s_registErrorCode, 2005);
  ASSERT_EQ(web.requests().size(), 2u);
  EXPECT_EQ(web.requests()[0].body, "name=first&password=pw");
  EXPECT_FALSE(Http::s_isHttpBusyNow);
}

TEST_F(Web, StaysFreeWhenNoThreadCanBeMade) {
  threads::refuseToStart(true);
  EXPECT_FALSE(http.loginGame("u", "pw"));
  http.getGameActivityNoticeContent(0);
  EXPECT_TRUE(Http::s_getGameNoticeReponse);
  threads::refuseToStart(false);
  finish(http.loginGame("u", "pw"));
}

TEST_F(Web, GivesUpOnASilentService) {
  settings::set("web.timeoutSeconds", "0.2");
  confirm();
  web.hold();
  finish(http.loginGame("u", "pw"));
  EXPECT_EQ(Http::s_loginErrorCode, 1006);
}

TEST_F(Web, NeverCallsBackAClosedScreen) {
  int calls = 0;
  auto screen = std::make_unique<Object>();
  ASSERT_TRUE(http.getGameServers(false, false, {screen.get(), [&] { ++calls; }}));
  screen.reset();
  finish();
  EXPECT_EQ(calls, 0);
}

TEST_F(Web, ACallbackMayStartTheNextRequest) {
  Object screen;
  bool accepted = false;
  finish(http.getGameUpdateInfo({&screen, [&] { accepted = http.loginGame("u", "pw"); }}));
  EXPECT_TRUE(accepted);
  EXPECT_TRUE(Http::s_isLoginEnd);
}

TEST_F(Web, WhatThePlayerTypesCannotChangeTheRequest) {
  finish(http.loginGame("../a?b#c d", "pw"));
  EXPECT_TRUE(web.last().target.starts_with("/restnew/player/..%2Fa%3Fb%23c-d?version=")) << web.last().target;
  EXPECT_TRUE(web.last().target.ends_with(md5("../a?b#c d<login>") + "&is_full=1"));
  finish(http.modifyAccPwd("..", "pw", "100%&agent=x+\r\n刘 备"));
  EXPECT_EQ(web.last().target, "/restnew/player/../agent/chan");
  EXPECT_EQ(web.last().body, "password=100%25%26agent=x%2B%0D%0A刘 备&oldpwd=pw&agent=chan");
  finish(http.CheckAuthentication("刘备"));
  EXPECT_EQ(web.last().target, "/mobileapi/checkusername?username=刘备");
  GlobelValue::current_android_deviceName = "x\r\nforged: 1";
  finish(http.checkBindPhone());
  EXPECT_EQ(web.last().header("forged"), "");
}

TEST_F(Web, TheOneOffLineGoesWithTheNextGetOrPostOnly) {
  Http::s_http_tempinfo = "once:1";
  for (const char* expected : {"", "1", ""}) {
    finish(web.requests().empty() ? http.modifyAccPwd("u", "a", "b") : http.checkBindPhone());
    EXPECT_EQ(web.last().header("once"), expected);
  }
  finish(http.bindGame_http("u", "token"));
  EXPECT_EQ(web.last().header("serverid"), "7");
}

TEST_F(Web, OnlyAPostFollowsRedirects) {
  web.answer("", {"", {{"Location", "/moved"}}, 307}).answer("/moved", WebServer::confirmed());
  finish(http.registGame("u", "pw"));
  EXPECT_EQ(Http::s_registErrorCode, 2005);
  finish(http.loginGame("u", "pw"));
  EXPECT_EQ(Http::s_loginErrorCode, 1006);
}

TEST_F(Web, NoBentAnswerReadsAsASuccess) {
  const WebServer::Response bent[] = {{""},
                                      {"null"},
                                      {"[]"},
                                      {"<html>Please log in</html>"},
                                      {std::string(200'000, '[')},
                                      {R"({"status":1e30,"result":"1000","data":[[]]})"},
                                      {.body = R"({"status":1,"result":1000})", .breakOffAfter = 9},
                                      {R"({"status":1,"result":1000})", {{"ErrorCode", "1000"}}, 500},
                                      {"", {{"Location", "file:///etc/passwd"}}, 302}};
  for (const auto& response : bent) {
    SCOPED_TRACE(&response - bent);
    web.answer("", response);
    finish(http.loginGame("u", "pw"));
    EXPECT_EQ(Http::s_loginErrorCode, Http::kLoginFailed);
    finish(http.loginGame_pelmar("u", "pw"));
    EXPECT_EQ(Http::s_loginErrorCode, Http::kLoginFailed);
    finish(http.registGame("u", "pw"));
    EXPECT_EQ(Http::s_registErrorCode, Http::kRegistFailed);
    finish(http.modifyAccPwd("u", "pw", "new"));
    EXPECT_EQ(Http::s_modifyPwdErrorCode, Http::kPasswordFailed);
    finish(http.deleteGameRole("u", "login", "7"));
    EXPECT_NE(Http::s_deleteStatus, 0);
    finish(http.bindPhoneNum("phone", "code", "sms"));
    EXPECT_NE(Http::s_BindStatus, 0);
    finish(http.deleteRole());
    EXPECT_NE(Http::deleteRoleEnd, "true");
    EXPECT_FALSE(UserHttp().payMobile("7", "u", "login", "50", 1, "card", "pw"));
  }
}

TEST_F(Web, TheDebugLogHoldsNoSecret) {
  std::string log;
  logs::setDebug(true);
  logs::setSink([&](logs::Level, const std::string& line) { log += line; });
  answer(R"({"token":"hunter3"})");
  finish(http.mobileRegistGame("u", "hunter2", "sms", "name", "card"));
  finish(http.loginGame_pelmar("u", "hunter2"));
  logs::setSink({});
  EXPECT_EQ(log.find(md5("1u" + md5("hunter2") + "1000<platform>")), log.npos) << "passwords can be tried against it";
  EXPECT_EQ(log.find(web.last().header("signature")), log.npos);
  EXPECT_NE(log.find("CURLINFO_HEADER_OUT=POST /mobileapi/register"), log.npos) << log;
  EXPECT_NE(log.find("Authorization:***"), log.npos);
  EXPECT_EQ(log.find("hunter"), log.npos);
  EXPECT_EQ(log.find(Cipher::base64("u:hunter2")), log.npos);
}
