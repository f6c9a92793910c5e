// Whatever the server does, the player gets on or is told, and nothing is ordered twice.

#include "evening.h"
#include "platform/settings.h"

namespace {

struct Fault {
  const char *name, *request;
};
void PrintTo(const Fault& fault, std::ostream* out) { *out << fault.request; }

// What a newcomer asks on his way into the city.
constexpr Fault kOnTheWayIn[] = {
    {"UpdateList", "/resources/"},
    {"Version", "/Updol"},
    {"Notices", "/mobileapi/getBulletinInfo"},
    {"Servers", "/restnew/mobileserverex"},
    {"Roles", "/public/account_query"},
    {"Login", "64"},
    {"Suggestion", "72"},
    {"Name", "66"},
    {"Creation", "67"},
    {"Character", "71"},
    {"RoleReport", "/mobile/createaccount"},
};

struct Faults : testing::Test {
  PracticeServer server{paths::build()};
  Evening e{server};
};

struct OnTheWayIn : Faults, testing::WithParamInterface<Fault> {
  void plan(const char* kind) { server.order(strf("at %s %s", GetParam().request, kind)); }
  void expectArrival() {
    ASSERT_TRUE(e.reaches(Stage::City));
    EXPECT_EQ(server.order("pending"), "0") << "the fault was never met";
    e.expectCityLevel(1);
  }
};

TEST_P(OnTheWayIn, TheRequestIsLost) {
  plan("cut");
  expectArrival();
}

TEST_P(OnTheWayIn, TheAnswerIsLost) {
  plan("lose");
  expectArrival();
  EXPECT_EQ(server.order("seen 67"), "1");
}

TEST_P(OnTheWayIn, TheServerStalls) {
  // Transfers time out by the wall clock. With this they give up before the stall is over, as they would at 15 s.
  for (const char* limit : {"web.timeoutSeconds", "resources.stall_seconds"}) settings::set(limit, "3");
  plan("stall");
  ASSERT_TRUE(e.faultIsMet(Stage::City));
  (void)e.r.until([&] { return e.player.advance(Stage::City); }, 20);
  server.order("resume");
  expectArrival();
  EXPECT_EQ(server.order("seen 67"), "1");
}

INSTANTIATE_TEST_SUITE_P(, OnTheWayIn, testing::ValuesIn(kOnTheWayIn), [](const auto& at) { return at.param.name; });

struct InTheCity : Faults {
  void SetUp() override { ASSERT_TRUE(e.reaches(Stage::City)); }
  void comeBack() {
    ASSERT_TRUE(e.r.untilSees("notice.socket.error"));
    ASSERT_TRUE(e.reaches(Stage::City));
  }
};

TEST_F(InTheCity, ALostOrderIsNotRepeated) {
  server.order("at 127 cut");
  e.orderSecondLevel();
  comeBack();
  e.expectCityLevel(1);
  EXPECT_EQ(server.order("seen 127"), "1");
}

TEST_F(InTheCity, AnOrderWhoseAnswerIsLostCountsOnce) {
  server.order("at 127 lose");
  e.orderSecondLevel();
  comeBack();
  e.expectCityLevel(2);
  EXPECT_EQ(server.order("seen 127"), "1");
}

TEST_F(InTheCity, AStalledOrderCountsOnce) {
  server.order("at 127 stall");
  e.orderSecondLevel();
  ASSERT_TRUE(e.faultIsMet(Stage::City));
  e.r.run(20).tap("lvlup");
  server.order("resume");
  e.expectCityLevel(2);
  EXPECT_EQ(server.order("seen 127"), "1");
}

TEST_F(InTheCity, TheLinkIsLostAgainWhileComingBack) {
  server.order("at 71 lose");
  server.order("cut");
  comeBack();
  EXPECT_EQ(e.player.told.size(), 2u);
  e.expectCityLevel(1);
}

TEST_F(InTheCity, ALinkLostDuringABattleIsNoticedAfterIt) {
  ASSERT_TRUE(e.reaches(Stage::Battle));
  server.order("cut");
  ASSERT_TRUE(e.r.untilSees("battle.menuitem.exit", 600));
  e.r.run(2).tap("battle.menuitem.exit");
  comeBack();
}

TEST_F(InTheCity, ALostReportIsToldAndCanBeAskedForAgain) {
  server.order("at /BattleReport/ lose");
  ASSERT_TRUE(e.faultIsMet(Stage::Battle));
  ASSERT_TRUE(e.r.untilSees("battle.download.error"));
  EXPECT_TRUE(e.reaches(Stage::Battle));
}

// The new server has forgotten him, so he begins anew.
TEST_F(InTheCity, TheServerRestartsWhileHeKnocks) {
  e.orderSecondLevel();
  e.expectCityLevel(2);
  server.stop();
  ASSERT_TRUE(e.r.untilSees("notice.socket.error"));
  e.r.tap("comfirm");
  ASSERT_TRUE(e.r.until([] { return MyThread::connectTimes > 0; }));
  server.start();
  ASSERT_TRUE(e.reaches(Stage::City));
  e.expectCityLevel(1);
  EXPECT_EQ(server.order("seen 127"), "0");
}

TEST_F(InTheCity, TheServerStaysAway) {
  server.stop();
  ASSERT_TRUE(e.r.untilSees("notice.socket.error"));
  e.r.tap("comfirm");
  ASSERT_TRUE(e.r.untilSees("pretext.entergame.text3", 60));
  e.r.tap("comfirm");
  EXPECT_TRUE(director().ended());
}

TEST_F(Faults, TheServerIsAwayAtTheStart) {
  server.stop();
  ASSERT_TRUE(e.r.until([&] { return e.player.advance(Stage::City), !e.player.told.empty(); }, 60));
  EXPECT_TRUE(e.wasTold("pretext.login.text12"));
  server.start();
  EXPECT_TRUE(e.reaches(Stage::City));
}

TEST_F(Faults, TheFirstLoginIsNeverAnswered) {
  server.order("at 64 stall");
  ASSERT_TRUE(e.reaches(Stage::City));
  ASSERT_EQ(e.player.told.size(), 1u);
  EXPECT_EQ(e.player.told[0], gameText("notice.socket.error"));
  EXPECT_EQ(server.order("seen 64"), "2");
}

TEST_F(Faults, AnswersComeInAnotherOrder) {
  server.order("reverse");
  ASSERT_TRUE(e.reaches(Stage::City));
  e.expectCityLevel(1);
  e.orderSecondLevel();
  e.expectCityLevel(2);

  // Now the end of the load comes before all that was loaded.
  server.order("cut");
  ASSERT_TRUE(e.r.untilSees("notice.socket.error"));
  ASSERT_TRUE(e.reaches(Stage::City));
  e.expectCityLevel(2);
  EXPECT_TRUE(e.r.sees("Lv2"));
  EXPECT_TRUE(e.r.sees("f55.png")) << "the tool bar is empty";
}

}  // namespace
