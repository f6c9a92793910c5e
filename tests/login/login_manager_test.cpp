#include "platform/threads.h"
#include "services.h"

namespace {

using Result = std::pair<bool, int>;

struct Manager : LoginWorld {
  Object screen;
  std::vector<Result> results;
  LoginCallback record{&screen, [this](bool ok, int code) { results.emplace_back(ok, code); }};

  Result next() {
    EXPECT_TRUE(r.until([&] { return !results.empty(); }));
    return results.empty() ? Result{} : std::exchange(results, {}).front();
  }
  void occupyClient() {
    web.hold();
    CCGameHttp::sharedGameHttp()->checkBindPhone();
  }
};

TEST_F(Manager, TellsEachKindOfRequestItsResult) {
  GameUserData::s_vornId = "liubei";
  GameUserData::s_vornPw = "peach-garden";
  auto& m = loginManager();
  const std::tuple<std::function<void()>, int, int> cases[] = {
      {[&] { m.loginGame(record); }, 1005, 1006},
      {[&] { m.registGame(record); }, 2005, 2006},
      {[&] { m.modifyAccPwd("liubei", "old-one", "new-one", {}, record); }, 4005, 4006},
      {[&] { m.bindGamePlayer(record); }, 6005, 6006},
      {[&] { m.changeName_pelmar("guest", "liubei", record); }, 7005, 7006},
      {[&] { m.getTempaccout_http(record); }, 8005, 8006},
  };
  for (const auto& [request, success, failure] : cases) {
    web.answer("/", WebServer::confirmed(R"({"status": 1})"));
    request();
    EXPECT_EQ(next(), Result(true, success));
    web.answer("/", {"{", {{"ErrorMessage", "Basic Auth Failed"}}});
    request();
    EXPECT_EQ(next(), Result(false, failure));
  }
}

TEST_F(Manager, OnlyTheMakersLoginWaitsForABusyClient) {
  web.answer("/restnew/player", WebServer::confirmed("[]"));
  occupyClient();
  EXPECT_FALSE(loginManager().loginPelmar("liubei", "peach-garden", record));
  loginManager().loginGame(record);
  web.release();
  EXPECT_EQ(next(), Result(true, 1005));
  r.run(1);
  EXPECT_TRUE(results.empty());
}

TEST_F(Manager, ALoginIsNotAnsweredByTheRequestBeforeIt) {
  web.answer("/", WebServer::confirmed("[]")).answer("/restnew/player/stranger", {});
  GameUserData::s_vornId = "liubei";
  loginManager().loginGame({});
  GameUserData::s_vornId = "stranger";
  loginManager().loginGame(record);
  EXPECT_EQ(next(), Result(false, 1006));
}

TEST_F(Manager, QueuedRequestsAreAnsweredInOrderUnlessTheirScreenIsGone) {
  std::string heard;
  auto closing = std::make_unique<Object>();
  const auto ask = [&](Object* target, char name) {
    loginManager().loadAllGameServer({target, [&heard, name] { heard += name; }});
    loginManager().getServerPlayers(ServerRow{{name}}.at(1), {target, [&heard, name] { heard += std::toupper(name); }});
  };
  occupyClient();
  ask(&screen, 'a');
  ask(closing.get(), 'b');
  ask(&screen, 'c');
  closing.reset();
  web.release();
  ASSERT_TRUE(r.until([&] { return heard.size() == 4; }));
  EXPECT_LT(heard.find('A'), heard.find('C'));
  std::sort(heard.begin(), heard.end());
  EXPECT_EQ(heard, "ACac");
}

TEST_F(Manager, AConnectWithoutAThreadFailsInsteadOfHanging) {
  threads::refuseToStart(true);
  for (const std::string walled : {"1", "true"}) {
    loginManager().loginDebug("guan", ServerRow{.walled = walled}.at(game.number), record);
    EXPECT_EQ(next(), Result(false, 1007));
    EXPECT_EQ(MyThread::isWalled, walled == "1");
  }
}

}  // namespace
