#include "config/loading.h"
#include "login/loading_screen.h"
#include "login/roles/role_choice_dialog.h"
#include "login/server_dialog.h"
#include "services.h"
#include "ui/dialog/socket_error_layer.h"

using namespace login;

namespace {

constexpr char kLoading[] = "CCGameResLoading", kCreateCard[] = "newlogin.exchage.createplayer1";

struct FreshPhone : LoginWorld {
  FreshPhone() : LoginWorld({.world = false, .scene = false}) {}
};

TEST_F(FreshPhone, GoesFromTheLogoIntoTheCity) {
  for (auto mirror : {"resources.first_mirror", "resources.second_mirror"}) settings::set(mirror, web.url() + "/");
  storeAccount();
  game.open();
  r.launch().run(1);
  EXPECT_TRUE(r.sees("UI/i28_logo/12.jpg")) << r.describe();
  ASSERT_TRUE(r.untilSees(kCreateCard));
  r.snapshot("entry_servers").tap("c54_1.png");
  ASSERT_TRUE(linked() && reaches(kLoading));
  ASSERT_TRUE(r.until([] { return xml_load_status == kXmlSceneMade; }));
  r.run(0.8).snapshot("loading").answer(login::kRoleLoadedAnswer);
  ASSERT_TRUE(reaches(kCityScene));

  EXPECT_EQ(loginManager().getServerId(), "s1");
  EXPECT_EQ(loginManager().getLoginName(), MyThread::username);
  EXPECT_EQ(loginManager().getVornPwd(), "peach-garden");
  EXPECT_EQ(r.java().lastTexts("setIsNeedCheck"), std::vector{GlobelValue::gameVersionName});
}

using Entry = LoginWorld;

TEST_F(Entry, GoesOnFiveSecondsAfterAFailedVersionCheck) {
  web.answer("/Updol", {.status = 500});
  r.open("CCGameEnter");
  ASSERT_TRUE(r.until([&] { return r.java().timesCalled("showMsg") > 0; }));
  EXPECT_EQ(r.java().lastTexts("showMsg"), std::vector{gameText("pretext.entergame.text7")});
  EXPECT_FALSE(r.run(4.8).find<CCExchangeServiverDialog>());
  EXPECT_EQ(r.run(6).all<CCExchangeServiverDialog>().size(), 1u);
}

TEST_F(Entry, NewRolesAndPaymentsNameTheStoredAccount) {
  storeAccount();
  r.open("CCGameEnter");
  ASSERT_TRUE(r.untilSees(kCreateCard));
  EXPECT_EQ(GameUserData::s_vornId, "liubei");
  JavaTools::setInfo("setVornPw", "");
  r.open("CCGameEnter");
  EXPECT_EQ(GameUserData::s_vornId, "") << "that is a login name, and another one may have come";
}

TEST_F(Entry, HisOwnAccountIsACrossAwayButAChannelsIsNot) {
  r.open("CCGameEnter");
  ASSERT_TRUE(r.untilSees(kCreateCard));
  r.tap("c52_1.png");
  ASSERT_TRUE(reaches("CCNewLoginScene"));
  ASSERT_TRUE(r.untilSees("双线1区"));
  EXPECT_TRUE(r.tap("newlogin.exchangeaccount").run(1).sees("login.passport"));

  r.java().answer("isSdkLogoutEnd", std::string("true"));
  r.open("CCGameEnter");
  ASSERT_TRUE(r.untilSees(kCreateCard));
  EXPECT_FALSE(r.sees("c52_1.png"));
}

TEST_F(Entry, ASkippedUpdateLeadsToTheLoginScene) {
  web.answer("/Updol", {R"({"version": "9.0", "is_force": "0"})"});
  r.open("CCGameEnter");
  ASSERT_TRUE(r.untilSees("pretext.updategame.skip"));
  r.tap("pretext.updategame.skip");
  EXPECT_TRUE(reaches("CCNewLoginScene"));
}

TEST_F(Entry, TheBackKeyAsksOnceOrLeavesItToTheChannel) {
  GlobelValue::current_chanel_flag = "360tg";
  r.java().answer("isSdkLogoutEnd", std::string("true"));
  r.open("CCGameEnter").back();
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.java().timesCalled("logoutFromSdk"), 1);
  EXPECT_EQ(r.java().lastTexts("sendExtInfoToServer").back(), "4");

  r.java().answer("isSdkLogoutEnd", std::string("false"));
  EXPECT_EQ(r.back().back().all<CCOKDialog>().size(), 1u);
  r.tap("comfirm");
  EXPECT_TRUE(director().ended());
}

struct Loading : LoginWorld {
  void connect(const ServerRow& server = {"s1", "双线1区"}) {
    game.open();
    loginManager().loginDebug("guan", server.at(game.number), {});
    ASSERT_TRUE(linked());
  }
  void cut() {
    game.cut();
    ASSERT_TRUE(r.until([] { return !MyThread::isSocketOk; }));
  }
  void logInAgain() {
    ASSERT_TRUE(r.untilSees("notice.socket.error"));
    EXPECT_EQ(r.run(1).all<CCOKDialog>().size(), 1u);
    EXPECT_FALSE(r.waiting()) << "the wheel lies over the question";
    r.tap("comfirm");
    ASSERT_TRUE(reaches(kReloginScene) && linked());
  }
  void answerSeveralRoles() {
    Protocol::Packet_S2C_AccountMultiInfo info;
    info.roles.resize(2);
    r.answer(login::kSeveralRolesAnswer, info);
  }
};

TEST_F(Loading, TheBarFollowsTheTablesAndNeverFills) {
  r.online().open(kLoading);
  const auto barWidth = [&](int loaded) {
    CCGameXmlConfig::loadSteps = loaded;
    r.run(2);
    for (Sprite* sprite : r.all<Sprite>()) {
      if (sprite->pictureName() == "b21.png") return int(sprite->drawnArea().width);
    }
    return -1;
  };
  const int full = spriteOf("b21.png")->width();
  EXPECT_EQ(barWidth(19), full * 1 / 100);
  EXPECT_EQ(barWidth(50), full * 50 / 100);
  EXPECT_EQ(barWidth(100), full * 99 / 100);
}

TEST_F(Loading, AnAccountWithoutARoleGoesToTheCreation) {
  connect({.id = "s1", .classic = "1"});
  r.open(kLoading).answer(login::kNoRoleAnswer, Protocol::Packet_S2C_LoginResult{});
  EXPECT_TRUE(reaches("CCreateCharacterScene"));
  EXPECT_TRUE(GlobelValue::s_isClassicVersion);
}

TEST_F(Loading, SomeChannelsGetTwoRoleReports) {
  GlobelValue::current_chanel_flag = "dangle";
  r.online().open(kLoading).answer(login::kRoleLoadedAnswer).run(0.1);
  EXPECT_EQ(r.java().timesCalled("sendExtInfoToServer"), 2);
}

TEST_F(Loading, AFailedDownloadEndsTheGame) {
  CCGameXmlConfig::s_isDownloadFailed = true;
  r.online().open(kLoading).run(0.5);
  EXPECT_EQ(r.all<CCComfirmDialog>().size(), 1u);
  EXPECT_TRUE(r.sees("pretext.entergame.text5"));
  r.tap("comfirm");
  EXPECT_TRUE(director().ended());
}

TEST_F(Loading, ALinkLostOverTheTablesIsMadeAnewAndALaterOneAsks) {
  connect();
  cut();
  r.open(kLoading);
  ASSERT_TRUE(linked());
  EXPECT_FALSE(r.run(1).asked());
  CCProgress::openProgress();
  cut();
  logInAgain();
  cut();
  logInAgain();
  r.answer(login::kRoleLoadedAnswer);
  EXPECT_TRUE(reaches(kCityScene));
  EXPECT_EQ(MyThread::username, "guan");
}

TEST_F(Loading, AServerThatIsGoneIsToldAndEndsTheGame) {
  connect();
  game.close();
  cut();
  r.open(kLoading);
  ASSERT_TRUE(r.untilSees("pretext.login.text13"));
  r.tap("comfirm");
  EXPECT_TRUE(director().ended());
}

TEST_F(Loading, ALinkLostDuringTheRoleChoiceLeadsBackToIt) {
  connect();
  r.open(kLoading);
  answerSeveralRoles();
  ASSERT_TRUE(r.until([&] { return r.find<CCMultiLoginDialog>(); }));
  cut();
  logInAgain();
  EXPECT_FALSE(r.run(1).find<CCMultiLoginDialog>()) << "by the answer of the lost link";
  answerSeveralRoles();
  ASSERT_TRUE(r.until([&] { return r.find<CCMultiLoginDialog>(); }));
  EXPECT_FALSE(r.find<CCProgress>());
}

TEST_F(Loading, ClosingTheRoleChoiceLeadsBackToTheLogin) {
  connect();
  r.open(kLoading);
  answerSeveralRoles();
  ASSERT_TRUE(r.untilSees("c52_1.png"));
  r.tap("c52_1.png");
  EXPECT_TRUE(reaches("CCNewLoginScene"));
  EXPECT_FALSE(MyThread::isSocketOk);
}

TEST_F(Loading, ASilentServerIsAskedAboutAtEveryTry) {
  connect();
  r.open(kLoading);
  for (int tries = 0; tries < 2; ++tries) {
    EXPECT_FALSE(r.run(25, 0.1).asked());
    EXPECT_TRUE(MyThread::isSocketOk);
    logInAgain();
  }
  r.answer(login::kRoleLoadedAnswer);
  EXPECT_TRUE(reaches(kCityScene));
}

TEST_F(Loading, ALateAnswerTakesTheQuestionBack) {
  connect();
  ASSERT_TRUE(r.open(kLoading).run(31, 0.1).snapshot("silent_server").asked());
  answerSeveralRoles();
  ASSERT_TRUE(r.until([&] { return r.find<CCMultiLoginDialog>(); }));
  EXPECT_FALSE(r.run(60, 0.1).asked());
  cut();
  logInAgain();
}

using LostLink = Loading;

TEST_F(LostLink, IsAskedAboutOnceEvenOverAWaitingLayer) {
  r.show(make<CCSocketErrorLayer>());
  CCProgress::openProgress();
  EXPECT_EQ(r.run(3).all<CCOKDialog>().size(), 1u);
  r.tap("cancel");
  EXPECT_TRUE(director().ended());
}

TEST_F(LostLink, AFailedReloginEndsTheGame) {
  GameUserData::s_serverInfo = ServerRow{"s1"}.at(game.number);
  r.show(make<CCSocketErrorLayer>()).answer(login::kRoleLoadedAnswer);
  CCProgress::openProgress();
  r.run(1).tap("comfirm");
  EXPECT_FALSE(CCProgress::isOpen);
  ASSERT_TRUE(r.untilSees("pretext.entergame.text3"));
  EXPECT_TRUE(runningSceneIs(kReloginScene));
  r.tap("comfirm");
  EXPECT_TRUE(director().ended());
}

TEST_F(LostLink, SomeChannelsLogInThroughTheirSdk) {
  GlobelValue::current_chanel_flag = "zadyxfan";
  const Scene* map = r.show(make<CCSocketErrorLayer>()).scene();
  r.run(1).tap("comfirm").run(1);
  EXPECT_EQ(r.java().timesCalled("loginSdk"), 1);
  EXPECT_EQ(r.scene(), map);

  GlobelValue::current_chanel_flag = "zadhuawei";
  r.open(kReloginScene);
  EXPECT_TRUE(reaches("CCGameLanch"));
  EXPECT_EQ(r.java().timesCalled("gameBegin"), 1);

  // Java can't have two methods that differ in their result alone.
  GlobelValue::current_chanel_flag = "zadyxfan";
  r.java().answer("getAccountInfo", "");
  r.open("CCGameLanch").run(7);
  const std::vector<java::Call> logins = r.java().calls("loginSdk");
  ASSERT_EQ(logins.size(), 2u);
  EXPECT_EQ(logins[0].signature, logins[1].signature);
}

}  // namespace
