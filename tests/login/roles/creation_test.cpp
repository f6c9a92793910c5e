#include "../forms.h"
#include "login/roles/country_choice.h"
#include "login/roles/head_choice.h"
#include "net/protocol/requests/account.h"
#include "net/web/game_http.h"
#include "state/answers.h"
#include "support/web_server.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace {

constexpr char kEnter[] = "g6_4_1.png";

struct Creation : testing::Test {
  Robot r;
  WebServer web;

  void open(const char* scene = "CCreateCharacterScene") { r.open(scene).settle(); }
  Robot& suggest(const char* name) { return r.answer(2125, Str<36>(name)).run(0.1); }
  Robot& acceptName() { return r.answer(2123, u8{1}).run(0.1); }
  Robot& created(u8 result = 1) { return r.answer(2124, result, u32{0}).run(0.1); }
  void roleLoaded() {
    Answers::shared().raise(2164);
    r.run(0.1);
  }
  static bool inCity() { return runningSceneIs(kCityScene) || catalogue::missing().contains(kCityScene); }
  std::string typed() { return r.find<InputField>()->text(); }
};

}  // namespace

TEST_F(Creation, LeadsFromTheMapIntoTheCityOnceTheReportIsOut) {
  GameUserData::s_loginname = "guest7";
  open();
  r.tapTag(1);
  suggest("江东小霸王").snapshot("country");
  EXPECT_TRUE(r.sees("孙策"));
  r.tap(kEnter);
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreateName>().name, "江东小霸王");
  suggest("迟来的名字");
  acceptName();
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreate>().name, "江东小霸王");
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreate>().choice, 2u);
  created();
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadCharInfo>(), 1);

  web.hold();
  ASSERT_TRUE(CCGameHttp::sharedGameHttp()->checkServer());
  roleLoaded();
  EXPECT_EQ(r.java().lastTexts("setAccountInfo"), std::vector<std::string>{"guest7"});
  EXPECT_EQ(r.java().timesCalled("sendExtInfoToServer"), 1);
  EXPECT_TRUE(r.run(0.7).waiting() && !inCity());
  web.release();
  ASSERT_TRUE(r.until([&] { return inCity() && web.requests().size() >= 2; }));
  EXPECT_NE(web.requests()[1].target.find("guest7"), std::string::npos);
}

TEST_F(Creation, RefusesBadNamesWithoutAskingTheServer) {
  struct Case {
    const char *name, *text, *left;
  };
  constexpr const char* kBad = "player.role.named.error";
  r.java().answerWith("getWordsIsIn",
                      [](const java::Call& call) { return std::string(call.text() == "rude" ? "true" : "false"); });
  open();
  r.tapTag(0);
  for (Case each : {Case{"a--b", kBad, "a--b"},
                    {"a<b", kBad, ""},
                    {"a&b", kBad, ""},
                    {"rude", kBad, "rude"},
                    {"  ", kBad, ""},
                    {"a,b", kBad, ""},
                    {"", "newlogin.zadexittext", ""}}) {
    SCOPED_TRACE(each.name);
    fillIn(r, {each.name});
    EXPECT_TRUE(told(r.tap(kEnter), each.text));
    EXPECT_EQ(typed(), each.left);
  }
  EXPECT_EQ(r.timesSent<Packet_C2S_AccountCreateName>(), 0);
}

TEST_F(Creation, TheServersRefusalsLeaveThePanelForAnotherTry) {
  open();
  r.tapTag(2).tap("g6_11_1.png");
  suggest("无人看见");
  r.tapTag(3).tap("g6_3.png");
  suggest("甲");
  suggest("一二三四五六七八九十").snapshot("any_country");
  EXPECT_EQ(typed(), "一二三四五六七八九") << "cut between characters";

  r.tap(kEnter).answer(2123, u8{2}).run(0.1);
  EXPECT_TRUE(r.toasted("createAccount.notice.name") && !r.waiting());
  r.tap(kEnter);
  acceptName();
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreate>().choice, 0u);
  EXPECT_FALSE(created(0).waiting());
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadCharInfo>(), 0);
  EXPECT_TRUE(r.tap(kEnter).offline().run(1).asked()) << "a lost link offers a new login";
}

TEST_F(Creation, TheCountriesLightUpInTurnUntilOneIsTapped) {
  open();
  r.run(1);
  for (const char* lit : {"g6_8_2.png", "g6_6_2.png", "g6_7_2.png", "g6_8_2.png"}) {
    for (std::string each : {"g6_6_2.png", "g6_7_2.png", "g6_8_2.png"}) EXPECT_EQ(r.sees(each), each == lit) << lit;
    r.run(2);
  }
  r.tapTag(1).run(5);
  EXPECT_TRUE(r.sees("g6_7_2.png") && !r.sees("g6_6_2.png") && !r.sees("g6_8_2.png"));
}

TEST_F(Creation, ManOrWoman) {
  open("CCCreateCharacterNewLayer");
  suggest("木兰").tap("g3_09_1.png");
  EXPECT_EQ(acceptName().sent<Packet_C2S_AccountCreate>().choice, 1728u);
  created(0).tap("g3_08_1.png").tap("g3_09_1.png");
  EXPECT_TRUE(r.sees("player.role.woman.name.text"));
  EXPECT_EQ(acceptName().sent<Packet_C2S_AccountCreate>().choice, 519u);
}

TEST_F(Creation, NameThenHead) {
  open("CCreateCharacterLayer");
  suggest("木兰").tap("button.next");
  EXPECT_FALSE(acceptName().waiting());
  EXPECT_EQ(r.tap("button.next").sent<Packet_C2S_AccountCreate>().choice, 511u);
  created(0).tapTag(516).tap("button.next");
  EXPECT_TRUE(r.sees("createAccount.name2"));
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreate>().choice, 516u);
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreate>().name, "木兰");
  created();
  roleLoaded();
  EXPECT_TRUE(inCity());
  EXPECT_EQ(r.java().timesCalled("sendExtInfoToServer"), 0);
}

TEST_F(Creation, TheRouletteChoosesAndCreates) {
  open("CCreateCharacterLayer1");
  r.find<CCreateCharacterLayer1>()->updateChoose(0);
  EXPECT_TRUE(r.until([&] { return r.timesSent<Packet_C2S_AccountCreate>() == 1; }));
  EXPECT_TRUE(r.sees(strf("gtxd_%02d.png", r.sent<Packet_C2S_AccountCreate>().choice - 510)) &&
              r.sees("UI/a/a326.png"));
}

TEST_F(Creation, TheBackKeyAsksOnceAndQuits) {
  open("CCreateCharacterLayer");
  EXPECT_EQ(r.back().back().all<CCOKDialog>().size(), 1u);
  r.tap("comfirm");
  EXPECT_TRUE(director().ended());
}
