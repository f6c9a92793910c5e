#include "login/login_scene.h"

#include "engine/files.h"
#include "login/accounts/account_login_dialog.h"
#include "login/resource_check.h"
#include "login/server_dialog.h"
#include "services.h"
#include "support/tables.h"

using namespace login;

namespace {

constexpr char kStart[] = "c454_1.png";

struct LoginScene : LoginWorld {
  void show(const char* untilServer = "双线1区") {
    CCNewLoginScene::show(true);
    ASSERT_TRUE(r.frame().untilSees(untilServer));
  }
  void beSmallPackage() {
    GlobelValue::s_gameIsSamll = "true";
    for (auto mirror : {"resources.first_mirror", "resources.second_mirror"}) settings::set(mirror, web.url() + "/");
    tables::put(XML_NAME::XmlFiles, R"(<Files><File name="Rules/New.xml"/></Files>)");
  }
};

TEST_F(LoginScene, AGuestMayStartAgainAfterAFailedConnect) {
  show();
  EXPECT_TRUE(r.snapshot("login").sees("欢迎您，游客"));
  r.tap(kStart);
  EXPECT_TRUE(r.waiting());
  ASSERT_TRUE(r.untilSees("newlogin.linkerror"));
  game.open();
  r.tap("comfirm").tap(kStart);
  EXPECT_TRUE(linked() && reaches("CCGameResLoading"));
  EXPECT_EQ(MyThread::username, "guest1");
  EXPECT_EQ(MyThread::SERVER_NAME, "双线1区");
  EXPECT_FALSE(CCProgress::isOpen);
}

TEST_F(LoginScene, AGuestStartsWhereHeHasPlayedLast) {
  JavaTools::setInfo("setServerId", "s2");
  show("双线2区");
  EXPECT_TRUE(r.sees("欢迎您，游客"));
}

TEST_F(LoginScene, AGuestCanLeaveTheAccountForm) {
  show();
  r.tap("newlogin.exchangeaccount").run(1).back();
  EXPECT_FALSE(r.find<CCLoginAccountDialog>() || r.asked());
  EXPECT_TRUE(r.back().asked());
}

TEST_F(LoginScene, TellsWhyAServerTakesNobody) {
  const std::pair<ServerRow, const char*> cases[] = {
      {{"s", "甲", "1", "0"}, "newlogin.login.error.text1"},
      {{"s", "乙", "1"}, "newlogin.login.error.text2"},
      {{"s", "丙", "2"}, "newlogin.login.error.text3"},
      {{"s", "丁", "2", "1", "十点开服"}, "十点开服"},
  };
  for (const auto& [server, text] : cases) {
    GameUserData::ClearData();
    offer({server});
    show(server.name.c_str());
    EXPECT_TRUE(r.tap(kStart).sees(text)) << text;
    ASSERT_TRUE(webIsFree()) << "he asks for a new list";
    r.tap("comfirm");
    EXPECT_FALSE(r.waiting() || director().ended());
  }
}

TEST_F(LoginScene, AServerThatIsBackTakesHimWithTheNextTap) {
  offer({{"s1", "双线1区", "2"}});
  game.open();
  show();
  offer({{"s2", "双线2区"}, {"s1", "双线1区"}});
  ASSERT_TRUE(r.tap(kStart).sees("newlogin.login.error.text3") && webIsFree());
  r.run(0.1).tap("comfirm").tap(kStart);
  EXPECT_TRUE(linked() && reaches("CCGameResLoading"));
  EXPECT_EQ(MyThread::SERVER_ID, "s1");
}

TEST_F(LoginScene, WithoutServersTheGameEnds) {
  web.answer("recommond=1", {"<html>"});
  show("pretext.login.text12");
  r.tap("comfirm");
  EXPECT_TRUE(director().ended());
}

TEST_F(LoginScene, AnAccountIsCheckedAndEntersThroughItsRoleCard) {
  storeAccount();
  JavaTools::setInfo("setServerId", "s2");
  giveRoles("s2", R"([["s2", "login7", "玄德", "31", "2", "0"]])");
  r.java().answer("get_surpport_tourist", std::string("true"));
  game.open();
  show("双线2区");
  EXPECT_TRUE(r.sees("欢迎您，liubei"));
  ASSERT_TRUE(r.until([&] { return web.last().target.ends_with("checkusername?username=liubei"); }));
  EXPECT_FALSE(login::covered());

  r.tap(kStart);
  ASSERT_TRUE(cardsShown());
  EXPECT_TRUE(r.sees("等级31级") && r.sees("d445.png") && !r.sees("d446.png"));
  r.tap("c54_1.png");
  EXPECT_TRUE(linked() && reaches("CCGameResLoading"));
  EXPECT_EQ(MyThread::username, "login7");
  EXPECT_EQ(MyThread::SERVER_ID, "s2");
}

TEST_F(LoginScene, AnUnknownStoredServerGivesWayToTheFirst) {
  JavaTools::setInfo("setVornId", "liubei");
  JavaTools::setInfo("setServerId", "gone");
  show("双线1区");
  EXPECT_EQ(r.run(1).back().back().all<CCOKDialog>().size(), 1u);
  EXPECT_EQ(web.last().target.find("checkusername"), std::string::npos) << "there is no password";
}

TEST_F(LoginScene, OneChannelAsksForTheAccountFirst) {
  GlobelValue::current_chanel_flag = "ZADdhor360";
  JavaTools::setInfo("setServerId", "s2");
  CCNewLoginScene::show();
  EXPECT_TRUE(r.run(1).sees("login.passport"));
  EXPECT_TRUE(web.requests().empty());
}

TEST_F(LoginScene, TheSmallPackageFetchesItsFilesFirst) {
  beSmallPackage();
  web.answer("/XmlConfig/1210/Rules/New.xml", {"<New/>"});
  game.open();
  show();
  r.tap(kStart).run(0.1).snapshot("resource_check");
  EXPECT_TRUE(linked() && reaches("CCGameResLoading"));
  EXPECT_EQ(files::read("Rules/New.xml"), "<New/>");
}

TEST_F(LoginScene, AMissingFileLeadsBackToTheScreen) {
  beSmallPackage();
  show();
  r.tap(kStart);
  ASSERT_TRUE(r.untilSees("download failed"));
  EXPECT_FALSE(r.find<CCResourceCheck>() || r.waiting());
  EXPECT_TRUE(r.tap("comfirm").tap("双线1区").find<CCExchangeServiverDialog>());
}

}  // namespace
