/*
 * Plays through the screens that create a role, with the Robot as player and the test sending the
 * server's packets. The usual road is to tap a country, take or type a name, have the name
 * accepted, have the role created, wait for its data and enter the city. Each answer is valid only
 * after the step that asks for it, so the helpers of the fixture must be called in that order. The
 * web server stands for both the reports sent on the way and the place where missing pictures are
 * looked for.
 */
#include "../forms.h"
#include "engine/files.h"
#include "login/roles/country_choice.h"
#include "login/roles/head_choice.h"
#include "net/web/game_http.h"
#include "platform/settings.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "protocol/requests/account.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "support/web_server.h"
#include "ui/kit/kit.h"

using namespace login;
using namespace Protocol;

namespace {

constexpr char kEnter[] = "g6_4_1.png";

struct Creation : testing::Test {
  Robot r;
  WebServer web;

  void open(const char* scene = "CCreateCharacterScene") { r.open(scene).settle(); }
  // Like the other answers here, it is followed by a short run, because the screen acts on an
  // answer in a later frame.
  Robot& suggest(const char* name) { return r.answer<Packet_S2C_RandName>(Str<36>(name)).run(0.1); }
  // Result 1 accepts the name; the tests send 2 for a name that is refused.
  Robot& acceptName() { return r.answer<Packet_S2C_CreateNameResult>(u8{1}).run(0.1); }
  Robot& created(u8 result = 1) { return r.answer<Packet_S2C_CreateResult>(result, u32{0}).run(0.1); }
  // Raises the answer by its id alone, without a packet, since only its arrival matters.
  void roleLoaded() {
    Answers::shared().raise(Packet_S2C_CharLoadEnd::kId);
    r.run(0.1);
  }
  // Walks the whole road on one channel. It waits until the web client is idle as well, so that
  // callers find the reports in web.requests(). A failed ASSERT leaves only this helper, not the
  // test that called it.
  void createRoleOn(const char* channel) {
    GlobelValue::current_chanel_flag = channel;
    open();
    r.tapTag(0);
    suggest("玄德").tap(kEnter);
    acceptName();
    created();
    roleLoaded();
    ASSERT_TRUE(r.until(inCity) && r.until([] { return !CCGameHttp::s_isHttpBusyNow; }));
  }
  void loseThePictures() {
    for (auto mirror : {"resources.first_mirror", "resources.second_mirror"}) settings::set(mirror, web.url() + "/");
    files::setStandIns(false);
  }
  static bool inCity() { return runningSceneIs(kCityScene); }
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
  // A suggestion that comes after the name was sent must not change it: the role is still created
  // under the first name.
  suggest("迟来的名字");
  acceptName();
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreate>().name, "江东小霸王");
  // The tag tapped was 1 and the choice sent is 2. The tag 3 used further down is sent as 0.
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreate>().choice, 2u);
  created();
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadCharInfo>(), 1);

  web.hold();
  // Occupies the web client with a request that gets no answer yet. The report has to wait behind
  // it, and the city behind the report, so the report is the second request recorded.
  ASSERT_TRUE(CCGameHttp::sharedGameHttp()->checkServer());
  roleLoaded();
  EXPECT_EQ(r.java().lastTexts("setAccountInfo"), std::vector<std::string>{"guest7"});
  EXPECT_EQ(r.java().timesCalled("sendExtInfoToServer"), 1);
  EXPECT_TRUE(r.run(0.7).waiting() && !inCity());
  web.release();
  ASSERT_TRUE(r.until([&] { return inCity() && web.requests().size() >= 2; }));
  EXPECT_NE(web.requests()[1].target.find("guest7"), std::string::npos);
}

TEST_F(Creation, ANewRoleFindsNothingOfTheLastOne) {
  GlobelValue::isHasCostNotice[3] = true;
  open();
  r.tapTag(0);
  suggest("玄德").tap(kEnter);
  acceptName();
  // The flag stands for what the last role left behind. An accepted name isn't a new role yet, so
  // it is cleared only when the creation is confirmed.
  EXPECT_TRUE(GlobelValue::isHasCostNotice[3]);
  created();
  EXPECT_FALSE(GlobelValue::isHasCostNotice[3]);
}

TEST_F(Creation, ASilentServerIsAskedAboutButARefusalIsNot) {
  open();
  r.tapTag(0);
  suggest("玄德").tap(kEnter);
  acceptName();
  // A refusal ends the wait, so even a long run brings no question. After an acceptance the
  // missing role data does, and data that arrives late takes the question away and leads into the
  // city.
  EXPECT_FALSE(created(0).run(40, 0.1).asked());
  r.tap(kEnter);
  acceptName();
  EXPECT_TRUE(created().run(31, 0.1).sees("notice.socket.error"));
  roleLoaded();
  EXPECT_FALSE(r.asked());
  EXPECT_TRUE(r.until(inCity));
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
  // The last column is what stays in the field: "a--b" and "rude" remain to be corrected, the
  // other bad names are wiped. Only "rude" is refused by the word check on the Java side, and the
  // empty name has a message of its own.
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
  // Ten characters of three bytes each come in and nine stay, 27 bytes. A cut at a fixed byte
  // could split a character and leave broken text.
  EXPECT_EQ(typed(), "一二三四五六七八九") << "cut between characters";

  r.tap(kEnter).answer<Packet_S2C_CreateNameResult>(u8{2}).run(0.1);
  EXPECT_TRUE(r.toasted("createAccount.notice.name") && !r.waiting());
  r.tap(kEnter);
  acceptName();
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreate>().choice, 0u);
  EXPECT_FALSE(created(0).waiting());
  // The role's data may be asked for only once it exists, so a refused creation must not ask for
  // it.
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadCharInfo>(), 0);
  EXPECT_TRUE(r.tap(kEnter).offline().run(1).asked()) << "a lost link offers a new login";
}

TEST_F(Creation, TheCountriesLightUpInTurnUntilOneIsTapped) {
  open();
  // One second in, the checks fall in the middle of the two-second turns and don't depend on the
  // exact frame of a change. The fourth picture is the first again, which shows that the round
  // repeats.
  r.run(1);
  for (const char* lit : {"g6_8_2.png", "g6_6_2.png", "g6_7_2.png", "g6_8_2.png"}) {
    for (std::string each : {"g6_6_2.png", "g6_7_2.png", "g6_8_2.png"}) EXPECT_EQ(r.sees(each), each == lit) << lit;
    r.run(2);
  }
  r.tapTag(1).run(5);
  EXPECT_TRUE(r.sees("g6_7_2.png") && !r.sees("g6_6_2.png") && !r.sees("g6_8_2.png"));
}

TEST_F(Creation, TheChannelWithSeveralRolesBindsTheNewOne) {
  GameUserData::s_vornId = "liubei";
  GameUserData::s_vornPw = "secret";
  // Account and server must be known before the role is created, because the binding request,
  // which goes out first, is built from them.
  GameUserData::s_serverInfo = GameServerInfo({"s1"});
  createRoleOn("zad3x");
  ASSERT_GE(web.requests().size(), 2u);
  EXPECT_TRUE(web.requests()[0].target.starts_with("/restnew/server/s1/agent")) << web.requests()[0].target;
}

TEST_F(Creation, OneChannelReportsItsOwnUserName) {
  r.java().answer("getVivoUserName", "vivo88");
  createRoleOn("ZADvivo");
  EXPECT_NE(web.requests().at(0).target.find("vivo88"), std::string::npos);
}

TEST_F(Creation, OnTelevisionTheNameRowStandsAtTheTop) {
  GlobelValue::current_chanel_flag = "zadTV";
  open();
  // The taps fit only the row at the top: the field opens at (650, 400), where the typing goes.
  // Had the row stayed lower, the name would not arrive.
  r.tapTag(0).tapAt({740, 400}).tapAt({650, 400}).type("玄德\n");
  EXPECT_EQ(r.timesSent<Packet_C2S_RandName>(), 2);
  EXPECT_EQ(typed(), "玄德");
}

TEST_F(Creation, ThePlatformsLateVerdictStopsOrSendsTheKeptName) {
  open();
  r.tapTag(0);
  // The server's refusal leaves the panel open with the name kept in it, sent once so far.
  suggest("玄德").tap(kEnter).answer<Packet_S2C_CreateNameResult>(u8{2}).run(0.1);
  auto* map = r.find<RoleCreationLayer>();
  r.java().answer("getIsPassed", "false");
  map->schedule(&RoleCreationLayer::waitChatCheckRes);
  EXPECT_TRUE(told(r, "不適切な表現が含まれています。"));
  // An empty text means no verdict yet: the count stays at 1 while the check keeps running. "true"
  // then sends the name a second time. After "false" the check had to be scheduled anew.
  r.java().answer("getIsPassed", "");
  map->schedule(&RoleCreationLayer::waitChatCheckRes);
  EXPECT_EQ(r.run(0.2).timesSent<Packet_C2S_AccountCreateName>(), 1);
  r.java().answer("getIsPassed", "true");
  EXPECT_EQ(r.run(0.2).timesSent<Packet_C2S_AccountCreateName>(), 2);
}

TEST_F(Creation, MissingFilesAreToldAndCanBeTriedAgain) {
  loseThePictures();
  open();
  ASSERT_TRUE(r.until([&] { return r.find<CCComfirmDialog>(); }));
  EXPECT_FALSE(r.find<RoleCreationLayer>());
  // The files have to be there before the button is pressed, or the second try would fail as the
  // first did.
  files::setStandIns(true);
  r.find<MenuItem>()->activate();  // made without its picture, it has no size to tap
  EXPECT_TRUE(r.untilSees("g6_1.png"));
}

TEST_F(Creation, OtherScreensLeaveWhenTheirFilesAreMissing) {
  loseThePictures();
  for (const char* screen : {"CCCreateCharacterNewLayer", "CCMultiLoginDialog", "CCertificationName"}) {
    ASSERT_TRUE(r.open(screen).settle().until([&] { return !r.find<CCResourceDownload>(); })) << screen;
    EXPECT_TRUE(r.run(0.2).scene()->children().empty()) << screen << r.describe();
  }
}

TEST_F(Creation, ManOrWoman) {
  open("CCCreateCharacterNewLayer");
  suggest("木兰").tap("g3_09_1.png");
  EXPECT_EQ(acceptName().sent<Packet_C2S_AccountCreate>().choice, 1728u);
  // The refusal frees the form, so the other figure can be chosen and created without opening the
  // screen again.
  created(0).tap("g3_08_1.png").tap("g3_09_1.png");
  EXPECT_TRUE(r.sees("player.role.woman.name.text"));
  EXPECT_EQ(acceptName().sent<Packet_C2S_AccountCreate>().choice, 519u);
}

TEST_F(Creation, NameThenHead) {
  open("CCreateCharacterLayer");
  suggest("木兰").tap("button.next");
  // Here an accepted name only leads on to the heads, so nothing is waited for. The role is
  // created by the next tap, with 511 if no head was touched.
  EXPECT_FALSE(acceptName().waiting());
  EXPECT_EQ(r.tap("button.next").sent<Packet_C2S_AccountCreate>().choice, 511u);
  // The tag of a head is the choice that is sent.
  created(0).tapTag(516).tap("button.next");
  EXPECT_TRUE(r.sees("createAccount.name2"));
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreate>().choice, 516u);
  EXPECT_EQ(r.sent<Packet_C2S_AccountCreate>().name, "木兰");
  created();
  roleLoaded();
  EXPECT_TRUE(inCity());
  // Unlike the road over the map, this screen sends no extra report.
  EXPECT_EQ(r.java().timesCalled("sendExtInfoToServer"), 0);
}

TEST_F(Creation, TheRouletteChoosesAndCreates) {
  open("CCreateCharacterLayer1");
  // Starts the wheel by hand. The picture shown must match the choice sent: 511 gives gtxd_01.png.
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
