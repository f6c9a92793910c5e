/*
 * Drives the older login screens by tapping and typing through a Robot while a WebServer plays the
 * account service. The fixture starts with a service that accepts requests and knows one server,
 * and a test changes the answer for a path before the step that asks for it. Results are read in
 * three places: the screen, the requests the server recorded, and the texts handed to the Java
 * side. Since login state lives in static fields and the recorded requests add up, tests set the
 * former and forget the latter before a step they count or index.
 */
#include "login/old/account_screens.h"
#include "login/old/debug_start.h"
#include "net/web/signing.h"
#include "platform/cipher.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "state/globel_value.h"
#include "support/web_server.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

using namespace login;

TOUR_WINDOWS(
    "src/login/old",
    .prepare =
        [](Robot&, const std::string&) {
          settings::set("link.retry_wait", "0");
          settings::set("older_login.debug_port", "1");
        },
    .veteran = false);

namespace {

std::string row(const std::string& id, const std::string& loginName) {
  return strf(R"(["%s", "\u6843%s", "%s", "127.0.0.1", "1", "zad", "", "1", "1.8", "ab"])", id.c_str(), id.c_str(),
              loginName.c_str());
}

// The bracket comes with the first row and a comma with each later one: rows a and b give [a,b].
std::string listOf(const std::vector<std::string>& rows) {
  std::string list;
  for (const std::string& each : rows) list += (list.empty() ? "[" : ",") + each;
  return list + "]";
}

// Each refusal carries the same code 2, so the message alone tells them apart: "username exists"
// leaves the client at status 1, "Basic Auth Failed" at 2.
WebServer::Response refusal(const char* message) { return {"", {{"ErrorCode", "2"}, {"ErrorMessage", message}}}; }

class OlderLogin : public testing::Test {
 protected:
  OlderLogin() {
    GlobelValue::current_chanel_flag = GlobelValue::current_server_flag = "zad";
    MyThread::username = "liubei";
    // A broad answer for the paths under /rest/ that a test doesn't answer itself. A refusal for
    // /rest/player therefore leaves the server list intact.
    web.answer("/rest/", WebServer::confirmed());
    // The name is all that follows the first '=' in the target. The R in front keeps role names
    // apart from login names on screen, so seeing Rliubei proves that the role was fetched. The
    // answer has a blank after the R, which the client must drop for the expected text to match.
    web.answerWith("/account_query", [](const WebServer::Request& request) {
      const std::string name = request.target.substr(request.target.find('=') + 1);
      return WebServer::Response{R"({"acc_name" : "R )" + name + R"(", "country_id" : 2, "level" : 31})"};
    });
    hasServers({row("1", "liubei")});
  }

  void hasServers(const std::vector<std::string>& rows) {
    web.answer("/rest/server?", WebServer::confirmed(listOf(rows)));
  }
  // Types into the rows of a form, from the top, and confirms.
  Robot& submit(std::initializer_list<std::string> texts) {
    float y = 329;
    // The exchange taps the current row and moves y to the next: 329, 269, 209. The 25 backspaces
    // first empty the row, so a second submit replaces the text of the first instead of adding to
    // it. An empty text leaves the row blank.
    for (const std::string& text : texts) r.tapAt({450, std::exchange(y, y - 60)}).type(std::string(25, '\b') + text);
    return r.tap("c57");
  }
  // The screen may appear while the wheel still turns, so both are checked, in this order: first
  // the screen, then that nothing is waited for.
  template <class Screen>
  bool reaches() {
    return r.until([&] { return r.find<Screen>(); }) && !r.waiting();
  }
  // Keeps the list in a local first, so that begin and end belong to the same list. The count
  // covers the requests since the last forgetRequests().
  int sent(const char* verb) {
    const auto all = web.requests();
    return std::count_if(all.begin(), all.end(), [&](auto& request) { return request.verb == verb; });
  }

  Robot r;
  WebServer web;
};

}  // namespace

TEST_F(OlderLogin, TheClientReadsItsStatusFromTheHeaders) {
  struct Case {
    WebServer::Response response;
    int before, after;
  };
  // Each case starts from a status that differs from the result unless it is meant to stay. Code
  // 1000 wins over the message beside it, an HTTP status of 500 turns it into 0, and 10001 must
  // not pass for 1000. Without headers 1000 stays, but 0 becomes 1001.
  for (const Case& c : {Case{{"", {{"ErrorCode", "1000"}, {"ErrorMessage", "username exists"}}}, 0, 1000},
                        Case{{"", {{"ErrorCode", "1000"}}, 500}, 1000, 0},
                        Case{{"", {{"ErrorCode", "10001"}}}, 1000, 0}, Case{refusal("Basic Auth Failed"), 0, 2},
                        Case{refusal("username exists"), 0, 1}, Case{{}, 1000, 1000}, Case{{}, 0, 1001}}) {
    web.answer("/x", c.response);
    UserHttp client;
    client.status = c.before;
    client.httpGet("/x");
    EXPECT_EQ(client.status, c.after);
  }
  // The signed text is verb, path and form type joined without separators. The header holds the
  // base64 of the digest's hex text, not of its raw bytes, so a change to either step breaks this
  // check.
  const std::string digest =
      Cipher::hmacSha1(settings::text("web.signatureKey"), std::string("GET/x") + web::kFormType);
  EXPECT_EQ(web.last().header("signature"), Cipher::base64(Cipher::hex(digest)));
}

TEST_F(OlderLogin, TheClientReadsListsAndKeepsRoles) {
  UserHttp client;
  // The row cut to three fields is dropped, while the blank login name of the full row is read as
  // "0".
  hasServers({row("4", ""), R"(["5","cut","short"])"});
  client.getServerList(7);
  EXPECT_EQ(web.last().target, "/rest/server?fcm=1&timestamp=7&flag=zad,android&agent=zad");
  ASSERT_EQ(client.bindServers.size(), 1u);
  EXPECT_EQ(client.bindServers[0].login_name, "0");
  EXPECT_EQ(client.bindServers[0].md5, "ab");

  UserHttp::PlayerData role;
  web.forgetRequests();
  // The blank name sends nothing, the first "zhao" sends a request and the second is answered from
  // what was kept, which makes one request in all.
  for (const char* name : {"", "zhao", "zhao"}) client.getPlayerData("127.0.0.1", name, &role);
  EXPECT_EQ(web.requests().size(), 1u);
  EXPECT_EQ(role.acc_name + role.level, "Rzhao31");
  // A name not asked for before is needed here, since a kept one would never reach the 404.
  web.answer("/account_query", {.body = "<html>not found</html>", .status = 404});
  client.getPlayerData("127.0.0.1", "ma", &role);
  EXPECT_FALSE(client.isOK());
}

TEST_F(OlderLogin, RefusesThenLogsInAndRemembers) {
  // With debug logging on, the check further down that the password was not logged also covers
  // what only debug mode writes.
  logs::setDebug(true);
  r.open("DLogin");
  EXPECT_TRUE(submit({"", ""}).sees("user.alert1"));
  // One character over the limit makes 21. Like the empty form, this is refused on the phone, so
  // the server has recorded nothing.
  EXPECT_TRUE(submit({std::string(21, 'a'), "x"}).untilSees("user.alert34", 1));
  r.tapTag(FramedBox::kOkTag);
  EXPECT_TRUE(web.requests().empty());

  web.answer("/rest/player", refusal("Basic Auth Failed"));
  EXPECT_TRUE(submit({"maker", "wrong"}).untilSees("user.alert27"));
  web.answer("/rest/player", WebServer::confirmed()).forgetRequests();
  submit({"maker", "s3cret"});
  ASSERT_TRUE(reaches<DUserMsg>());
  EXPECT_TRUE(r.snapshot("role").sees("Rliubei") && r.sees("d445.png"));
  EXPECT_EQ(web.requests()[0].target, "/rest/player/maker?agent=zad");
  EXPECT_EQ(web.requests()[0].header("authorization"), "Basic " + Cipher::base64("maker:s3cret"));
  // The server's list already holds liubei, the login name in play, so there is nothing to bind.
  EXPECT_EQ(sent("PUT"), 0);
  EXPECT_FALSE(r.logged("s3cret"));

  // Nobody types here. While islogined is set, the account screen opens without a request; once it
  // is cleared, the form logs in again by itself with the stored account.
  for (bool stillLoggedIn : {true, false}) {
    DLogin::islogined = stillLoggedIn;
    web.forgetRequests();
    r.tap("c52").open("DLogin");
    EXPECT_TRUE(reaches<DUserMsg>());
    EXPECT_EQ(web.requests().empty(), stillLoggedIn);
  }
}

TEST_F(OlderLogin, BindsAnUnknownLoginNameOnceAndAtMostSixAServer) {
  struct Case {
    int others;
    bool accepted;
    int puts;
    const char* box;
  };
  // The first number is how many other login names the server holds. With five the new one is
  // bound by one PUT, and with six alert30 comes without asking. One or none with a refusing
  // service gives one PUT and alert29.
  for (const Case& c : {Case{5, true, 1, nullptr}, Case{1, false, 1, "user.alert29"}, Case{0, false, 1, "user.alert29"},
                        Case{6, true, 0, "user.alert30"}}) {
    r.scene()->removeAllChildren();
    // An empty stored name keeps the account of the case before from logging in on its own before
    // the form is filled.
    r.java().answer("getVornId", "");
    hasServers(std::vector(c.others, row("1", "other")));
    // Only the path that binds to server 1 is refused; the list at /rest/server? keeps answering,
    // so the login itself succeeds in each case.
    web.answer("/rest/server/1?agent=zad", c.accepted ? WebServer::confirmed() : refusal("no")).forgetRequests();
    r.open("DLogin");
    submit({"maker", "pw"});
    // Which account screen comes depends on the case, so the wait is for AccountScreen; DUserMsg2
    // is expected only where the list has no roles.
    ASSERT_TRUE(reaches<AccountScreen>());
    EXPECT_EQ(r.find<DUserMsg2>() != nullptr, c.others == 0);
    EXPECT_EQ(sent("PUT"), c.puts);
    EXPECT_TRUE(c.box ? r.sees(c.box) : !r.find<CCComfirmDialog>());
  }
}

TEST_F(OlderLogin, RegistersWhatItStores) {
  r.open("DRegist");
  EXPECT_TRUE(submit({"maker", "a", "b"}).sees("user.alert3"));
  for (auto [message, key] : {std::pair{"username exists", "user.alert26"}, {"other", "user.alert5"}}) {
    web.answer("/rest/player", refusal(message));
    EXPECT_TRUE(submit({"maker", "a", "a"}).untilSees(key));
  }
  web.answer("/rest/player", WebServer::confirmed()).forgetRequests();
  // The blanks at the ends are cut before sending. In the form body & becomes %26 while the comma
  // stays, but the authorization header and the stored password carry the plain a,&b, so that a
  // later login sends the same one.
  submit({" maker", "a,&b ", "a,&b "});
  ASSERT_TRUE(reaches<DUserMsg>());
  const auto requests = web.requests();
  EXPECT_EQ(requests[0].body, "name=maker&password=a,%26b");
  // The second request binds the current login name and already uses the account that the first
  // one created.
  EXPECT_EQ(requests[1].body, "login_name=liubei");
  EXPECT_EQ(requests[1].header("authorization"), "Basic " + Cipher::base64("maker:a,&b"));
  EXPECT_EQ(r.java().lastTexts("setVornPw")[0], "a,&b");
  EXPECT_EQ(DLogin::vServerData[0].cur_server_id, "1");
}

TEST_F(OlderLogin, StoresANewPasswordOnlyOnceItIsAccepted) {
  r.java().answer("getVornId", "maker");
  r.open("DEditPw");
  EXPECT_TRUE(submit({"old", "new", "wen"}).sees("user.alert8"));
  web.answer("/rest/player", refusal("no"));
  EXPECT_TRUE(submit({"old", "new", "new"}).sees("user.alert9"));
  // Counts both failed tries, the mistyped repeat and the server's refusal: neither may replace
  // the stored password.
  EXPECT_EQ(r.java().timesCalled("setVornPw"), 0);
  web.answer("/rest/player", WebServer::confirmed());
  // Confirmed again without typing, which works only because a refusal leaves the fields filled.
  EXPECT_TRUE(r.tap("c57").sees("user.alert10"));
  EXPECT_EQ(web.last().body, "password=new&oldpwd=old");
  EXPECT_EQ(r.java().lastTexts("setVornPw")[0], "new");
}

TEST_F(OlderLogin, TheForgottenPasswordFormTakesANameAndSendsNothing) {
  r.open("DLogin").tap("d437.png");
  ASSERT_TRUE(r.find<DForgetPw>() && !r.find<DLogin>());
  EXPECT_TRUE(r.tap("a187").type("maker").tap("c57").snapshot("forgotten").sees("maker"));
  EXPECT_TRUE(web.requests().empty());
  EXPECT_FALSE(r.tap("c52").find<DForgetPw>());
}

TEST_F(OlderLogin, ChoosesAnotherRoleOrServer) {
  hasServers({row("1", "liubei"), row("1", "guanyu"), row("2", "zhaoyun"), row("3", "x"), row("4", "y")});
  // The query for login name x returns an object without fields, so server 3 has a login name but
  // no role to show.
  web.answer("name=x", {"{}"});
  r.open("DLogin");
  submit({"maker", "pw"});
  ASSERT_TRUE(reaches<DUserMsg>());
  r.tap("d427.png").run(0.5).snapshot("servers");
  // The page shows the roles of one server: both logins of server 1, but not the one of server 2.
  EXPECT_TRUE(r.sees("Rguanyu") && !r.sees("Rzhaoyun"));
  r.tapAt({174, 260});
  EXPECT_EQ(r.java().timesCalled("setServerId"), 0) << "that is the role being played";
  r.tap("桃3").run(0.5);
  EXPECT_TRUE(r.sees("d446.png") && !r.sees("Rguanyu"));

  r.tap("桃2").run(0.5).tap("c54");
  EXPECT_TRUE(runningSceneIs("CCReloginLayer"));
  // Login name, server id and server name joined: "zhaoyun", "2" and "桃2". All three must change
  // together before the relogin scene connects.
  EXPECT_EQ(MyThread::username + MyThread::SERVER_ID + MyThread::SERVER_NAME, "zhaoyun2桃2");
  EXPECT_EQ(r.java().lastTexts("setIsWalled")[0], "true");
  EXPECT_EQ(r.java().lastTexts("setAccountInfo")[0], "zhaoyun");
}

TEST_F(OlderLogin, APlatformLoginShowsOneAccountScreen) {
  // Both an empty list and a list with one server must end in a single account screen. The scene
  // is cleared first so that the count doesn't include the round before.
  for (const char* servers : {"[]", R"([["1","a","127.0.0.1","1","zad","t","0","1","m"]])"}) {
    r.scene()->removeAllChildren();
    web.answer("/rest/mobileserver", WebServer::confirmed(servers));
    r.open("DExitAlert").find<DExitAlert>()->loginOk("machao");
    ASSERT_TRUE(r.until([&] { return !r.find<DExitAlert>(); }));
    EXPECT_EQ(r.all<AccountScreen>().size(), 1u);
  }
  EXPECT_TRUE(r.sees("Rmachao") && !r.waiting());
}

TEST_F(OlderLogin, FeedbackGoesOutWithoutFreezingTheGame) {
  // The answer is held back so that the form can be watched between sending and reply.
  web.answer("/SendFeedBack", {}).hold();
  r.open("BugSubmit").tap("a351").type("卡&住").tap("d660.png");
  EXPECT_TRUE(r.sees("user.alert22"));
  // The second tap on d660.png falls while the first request is still open and must not send the
  // report twice.
  r.tap("a352").type("进不了城").tap("user.alert15").tap("d660.png").tap("d660.png").snapshot("feedback");
  EXPECT_TRUE(r.waiting());
  web.release();
  EXPECT_TRUE(r.untilSees("user.alert19"));
  ASSERT_EQ(web.requests().size(), 1u);
  EXPECT_EQ(web.last().body, "group=3&serverid=1&rolename=刘备&title=卡%26住&content=进不了城");
  EXPECT_FALSE(r.sees("进不了城"));
}

TEST_F(OlderLogin, TheDebugStartGivesUpAfterFiveConnects) {
  settings::set("older_login.debug_port", "1");
  // Pressing back twice must still leave one dialog.
  r.offline().open("HelloWorld").snapshot("debug_start").back().back();
  EXPECT_EQ(r.all<CCOKDialog>().size(), 1u);
  r.tap("取 消");
  ASSERT_TRUE(r.untilSees("无法连接到服务器"));
  r.snapshot("debug_no_server");
  r.tapTag(FramedBox::kOkTag);
  EXPECT_TRUE(director().ended());
}

TEST_F(OlderLogin, TheDebugStartFollowsTheLinkAndTheLoginsAnswer) {
  auto* start = HelloWorld::node();
  r.show(start).offline();
  // Steps the scene by hand: a link marked as ended while offline brings the question about
  // reconnecting. With the link back and the flag for message 2113 set, the next step leads on to
  // role creation.
  MyThread::isConnectedEnd = true;
  start->loadingStep(0);
  EXPECT_TRUE(r.sees("当前网络状况不稳定，是否尝试重连？"));
  r.snapshot("debug_link_lost").online();
  GlobelValue::s2c_msg[2113] = true;
  start->loadingStep(0);
  r.settle();
  EXPECT_TRUE(runningSceneIs("CCreateCharacterScene"));
}

TEST_F(OlderLogin, ThePlatformRoadTakesTheStoredServer) {
  auto* start = HelloWorld::node();
  r.show(start).offline().java().answer("getServerIp", "localhost");
  start->onSkip();
  ASSERT_TRUE(r.untilSees("当前没有获取到服务器列表"));
  // The stored address is localhost, which only the second row has, so id 2 shows that the server
  // is found by address and not by its place in the list.
  web.answer("/rest/mobileserver", WebServer::confirmed(R"([["1","a","127.0.0.1","1","zad","t","0","1","m"],)"
                                                        R"(["2","b","localhost","2","zad","t","0","1","m"]])"));
  start->onSkip();
  ASSERT_TRUE(r.until([&] { return r.java().timesCalled("setServerId"); }));
  EXPECT_EQ(r.java().lastTexts("setServerId")[0], "2");
}

TEST_F(OlderLogin, TheDebugFormWantsAName) {
  struct Listener : Object, OnDebugLoginOk {
    void onLoginOk(std::string typed) override { name = typed; }
    std::string name;
  } listener;
  // Blanks alone count as no name: the form stays open. With "dev " the blank is cut, the opener
  // gets "dev" and the form closes.
  r.open("DebugLogin", {.opener = &listener}).tapAt({300, 305}).type("  ").tap("确 认");
  ASSERT_TRUE(r.find<DebugLogin>());
  r.tapAt({300, 305}).type("dev ").snapshot("debug_form").tap("确 认");
  EXPECT_EQ(listener.name, "dev");
  EXPECT_FALSE(r.find<DebugLogin>());
}
