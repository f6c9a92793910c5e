/*
 * Tests the choice of a server and of a role on it, before the game and during play. The service's
 * server list and role list are scripted with offer() and giveRoles(), the dialog is shown, and
 * taps lead from zones to servers to roles and on to the connection. What was chosen is read from
 * MyThread or GameUserData, static fields that the connection uses as well. The offered list has
 * to be in place before the step that loads it, and several tests change it midway to see which
 * state the dialog goes by.
 */
#include "login/delete_role_box.h"
#include "login/login_scene.h"
#include "login/server_dialog.h"
#include "login/server_list.h"
#include "services.h"
#include "support/tables.h"
#include "ui/dialog/socket_error_layer.h"

using namespace login;

namespace {

using Texts = std::vector<std::string>;

// The ids are simply the positions in the list, "0", "1" and so on, so that only the names decide
// the grouping.
std::vector<HeadGameServerInfo> zonesOf(const Texts& names) {
  std::vector<GameServerInfo> servers;
  for (const std::string& name : names) servers.push_back(ServerRow{std::to_string(servers.size()), name}.at(1));
  return HeadGameServerInfo::groupsOf(servers);
}

TEST(Zones, AreFoundInTheNames) {
  tables::loadSampleWorld();
  Texts names{"桃园", "测试内部1", "测试2", "测试1", "双线5000区", "双线4999区", "混服9", "混服", "双线3服", "赤壁"};
  // Added from 120 down to 1, so the captions come out right only if the numbers are sorted.
  for (int number = 120; number >= 1; --number) names.push_back(strf("双线%d区", number));
  Texts captions;
  for (const auto& zone : zonesOf(names)) captions.push_back(zone.getName());
  // Zones are cut by count, fifty servers each, not by number: 101 to 120 and 4999 are 21 servers
  // and share the third zone. 5000 stands by itself, and so do names that don't fit the pattern,
  // such as 双线3服.
  EXPECT_EQ(captions, (Texts{"【双线1-50区】", "【双线51-100区】", "【双线101-4999区】", "双线5000区", "双线3服",
                             "【混服】", "【测试1-2】", "桃园", "测试内部1", "赤壁"}));
  // Of two servers with the same number, the later one comes first.
  EXPECT_EQ(zonesOf({"双线1区旧", "双线1区新"}).at(0).getName(), "双线1区新");
}

struct ServerChoice : LoginWorld {
  ServerChoice() {
    GameUserData::s_vornId = "liubei";
    GameUserData::s_vornPw = "peach-garden";
    // Server s2 holds two roles: 云长 under login name "a" and 翼德 under "b". Results such as "s2b"
    // join the server id and that login name.
    giveRoles("s2", R"([["s2", "a", "云长", "9", "1", "0"], ["s2", "b", "翼德", "40", "3", "0"]])");
  }
  void show() {
    r.show(CCExchangeServiverDialog::beforeGame());
    ASSERT_TRUE(cardsShown());
  }
};

TEST_F(ServerChoice, AZoneOpensItsPageAndAServerItsRoles) {
  offer({{"s1", "双线1区"}, {"s2", "双线2区", "0", "1", "", "1"}, {"s3", "双线3区", "2"}, {"s4", "桃园"}});
  // s9 is known only from an earlier login and isn't in the offered list, so tapping it brings a
  // message and no roles.
  GameUserData::s_lastLoginData = {ServerRow{"s1", "双线1区"}.at(1), ServerRow{"s9", "旧区", "1"}.at(1)};
  show();
  EXPECT_TRUE(r.sees("当前服务器：双线1区") && r.sees("(正常)") && r.sees("d446.png"));
  EXPECT_TRUE(r.snapshot("servers").tap("旧区").sees("newlogin.login.error.text2"));

  r.tap("comfirm").tap("【双线1-3区】").snapshot("zone");
  EXPECT_TRUE(r.sees("(怀旧)") && r.sees("(维护)"));
  r.tap("双线2区");
  EXPECT_FALSE(r.find<NewChooseServer>());
  ASSERT_TRUE(cardsShown());
  EXPECT_TRUE(r.snapshot("roles").sees("当前服务器：双线2区") && r.sees("云长") && r.sees("翼德"));

  r.tap("桃园");
  ASSERT_TRUE(cardsShown());
  EXPECT_TRUE(r.sees("当前服务器：桃园") && !r.sees("云长"));
  // This test opens no game server, so entering can only end in the link error.
  r.tap("c54_1.png");
  EXPECT_TRUE(r.untilSees("newlogin.linkerror"));
}

// A guest, of whom no list knows where he plays.
TEST_F(ServerChoice, ALookAtTheServersDuringPlayMovesNobody) {
  const ServerRow own{"s1", "桃园"}, fresh{"s9", "赤壁"};
  offer({own});
  game.open();
  CCNewLoginScene::show(true);
  ASSERT_TRUE(r.untilSees("桃园"));
  r.tap("c454_1.png");
  ASSERT_TRUE(linked() && reaches("CCGameResLoading"));
  r.run(0.8).answer(kRoleLoadedAnswer);
  ASSERT_TRUE(reaches(kCityScene));

  // An empty list and one with only a strange server, which is also the recommended one. Looking
  // at either and closing the dialog must not move the player off s1.
  for (const std::string& list : {std::string("[]"), "[" + fresh.json(game.number) + "]"}) {
    GameUserData::ClearData();
    web.answer("recommond=0", {list}).answer("recommond=1", {fresh.json(game.number)});
    r.open("CCExchangeServiverDialog").run(1);
    ASSERT_TRUE(webIsFree());
    r.run(1).find<CCExchangeServiverDialog>()->removeFromParent();
    EXPECT_EQ(GameUserData::s_serverInfo.id(), "s1") << "orders and the next login go there";
  }
}

TEST_F(ServerChoice, AServerThatIsBackTakesHimWithTheNextTap) {
  offer({{"s1", "双线1区"}, {"s2", "双线2区", "2"}});
  GameUserData::s_lastLoginData = {ServerRow{"s2", "双线2区", "2"}.at(game.number)};
  game.open();
  show();
  // The list improves while the dialog still shows the old state. The first tap brings the
  // maintenance message and loads the list again, so the second can open the server.
  offer({{"s1", "双线1区"}, {"s2", "双线2区"}});
  ASSERT_TRUE(r.tap("(维护)").sees("newlogin.login.error.text3"));
  ASSERT_TRUE(webIsFree() && cardsShown());
  r.tap("comfirm").tap("双线2区");
  ASSERT_TRUE(cardsShown());
  // The server leaves the list after its roles are shown. The tap on the role must still connect
  // to the one that was chosen.
  offer({{"s1", "双线1区"}});
  r.tap("翼德");
  EXPECT_TRUE(linked());
  EXPECT_EQ(MyThread::SERVER_ID + MyThread::username, "s2b");
}

TEST_F(ServerChoice, WithoutHisServerHeChoosesOneBeforeHeCreatesARole) {
  JavaTools::setInfo("setServerId", "s9");
  r.show(CCExchangeServiverDialog::beforeGame());
  ASSERT_TRUE(r.untilSees("newlogin.servicer.otherser") && webIsFree());
  EXPECT_FALSE(r.run(0.5).sees("c54_1.png") || r.waiting());
}

TEST_F(ServerChoice, ASilentServiceDoesNotKeepTheWheelTurning) {
  offer({{"s1", "双线1区"}, {"s4", "桃园"}});
  show();
  web.hold();
  // The held web server never answers, so only the timeout can stop the wheel. The clock shift
  // that follows would stretch the wait by an hour if it were measured in server time.
  EXPECT_TRUE(r.tap("桃园").waiting());
  GlobelValue::s_serverTimeDeltaT -= 3600;  // the first keep-alive of a server whose clock is behind the phone's
  EXPECT_FALSE(r.run(40, 4).waiting()) << r.describe();
}

TEST_F(ServerChoice, TheReloginScenesOwnWheelTimesOutToo) {
  ASSERT_TRUE(r.open(kReloginScene).settle().find<CCProgress>());
  EXPECT_FALSE(r.run(40, 4).find<CCProgress>());
}

TEST_F(ServerChoice, OneChannelOffersAFurtherRoleUnderANewName) {
  GlobelValue::current_chanel_flag = "zad3x";
  storeAccount();
  JavaTools::setInfo("setServerId", "s2");
  GameUserData::s_loginname = "a";
  game.open();
  show();
  EXPECT_TRUE(r.snapshot("three_cards").sees("云长"));
  // The card for a new role must not reuse "a", the login name that already has a role on s2; it
  // connects as "guest1".
  r.tapTag(CCServicerScrollLayer::kCreateCardTag);
  ASSERT_TRUE(linked());
  EXPECT_EQ(MyThread::username, "guest1");
}

TEST_F(ServerChoice, DuringPlayItEntersThroughTheReloginScene) {
  JavaTools::setInfo("setServerId", "s2");
  r.open("CCExchangeServiverDialog");
  ASSERT_TRUE(cardsShown());
  r.tap("d395.png");
  EXPECT_TRUE(runningSceneIs(kReloginScene));
  // No role was tapped, so the first on s2 is the one that enters.
  EXPECT_EQ(GameUserData::s_loginname, "a");
}

TEST_F(ServerChoice, NoticesLieOverTheListWithTheGamesOnTop) {
  web.answer("getBulletinInfo",
             {R"({"data": [{"classid": 2, "content": "公告"}, {"classid": 1, "content": "活动"}]})"});
  show();
  // One tap closes only the upper notice, 公告 of classid 2; 活动 of classid 1 is still there beneath
  // it.
  r.tap("newlogin.login.close");
  EXPECT_TRUE(r.sees("活动") && !r.sees("公告"));
}

TEST_F(ServerChoice, WithoutServersThePlayerMayGiveUp) {
  offer({});
  // Opened this way, the dialog only closes on cancel. The one made by beforeGame() has nothing to
  // go back to, so cancel there ends the program.
  r.show(make<CCExchangeServiverDialog>(true, false));
  ASSERT_TRUE(r.untilSees("pretext.login.text12"));
  EXPECT_FALSE(r.tap("cancel").find<CCExchangeServiverDialog>());

  r.show(CCExchangeServiverDialog::beforeGame());
  ASSERT_TRUE(r.untilSees("pretext.login.text12"));
  r.tap("cancel");
  EXPECT_TRUE(director().ended());
}

TEST_F(ServerChoice, CopesWithNoServersAndWithThousands) {
  offer({});
  r.show(CCExchangeServiverDialog::beforeGame());
  ASSERT_TRUE(r.untilSees("pretext.login.text12"));

  std::vector<ServerRow> many;
  for (int i = 1; i <= 3000; ++i) many.push_back({strf("s%d", i), strf("双线%d区", i)});
  offer(many);
  // Confirming the message asks for the list again, which now has 3000 servers in 60 zones.
  r.tap("comfirm");
  ASSERT_TRUE(cardsShown());
  for (int i = 0; i < 10; ++i) r.drag({400, 60}, {400, 380});
  r.run(2).tap("【双线2951-3000区】");
  // The zone opens at its low end: 2951 is in view while 3000, at the other end, is not.
  EXPECT_TRUE(r.sees("双线2951区") && !r.sees("双线3000区"));
}

TEST_F(ServerChoice, ARoleIsDeletedOnlyAfterTheTypedWord) {
  web.answer("unbindrole", {R"({"status": 0})"});
  JavaTools::setInfo("setServerId", "s2");
  show();
  auto* list = r.find<CCServicerScrollLayer>();
  // Names the role to delete by account, login name and server, as the dialog reads it from the
  // list. The shorter role list is put in place beforehand, because the list is loaded again after
  // the deletion.
  list->deletion = {"liubei", "a", "s2"};
  giveRoles("s2", R"([["s2", "b", "翼德", "40", "3", "0"]])");
  // The word must match exactly: the blank after DELETE keeps the dialog open, and the backspace
  // that removes it lets the deletion go through.
  r.show(make<CCDeleteRoleConfirm>(list), 60).tapAt({400, 240}).type("DELETE \n").tap("seatrade.sure");
  ASSERT_TRUE(r.find<CCDeleteRoleConfirm>());
  r.tapAt({400, 240}).type("\b\n").tap("seatrade.sure");
  EXPECT_TRUE(r.until([&] { return r.sees("翼德") && !r.sees("云长"); }));
}

TEST_F(ServerChoice, TheGridConnectsToTheServerThatIsOpen) {
  GameUserData::s_isLogined = true;
  game.open();
  r.open("CCServicerListDialog");
  ASSERT_TRUE(r.untilSees("c77_1_1.png"));
  // Tags count from 0, so with two servers tag 2 belongs to nothing and must not start a request.
  EXPECT_FALSE(r.tapTag(2).waiting()) << "there is no third server";
  r.tapTag(1);
  ASSERT_TRUE(cardsShown());
  EXPECT_TRUE(r.run(1).snapshot("grid").sees("d446.png"));
  // Tapping the open server's name puts its roles away, so it has to be opened again before
  // d444.png can enter.
  EXPECT_FALSE(r.tap("双线2区").sees("云长"));
  r.tapTag(1);
  ASSERT_TRUE(cardsShown());
  r.run(1).tap("d444.png");
  EXPECT_TRUE(linked() && reaches("CCGameResLoading"));
  EXPECT_EQ(MyThread::SERVER_ID + MyThread::username, "s2b");
}

}  // namespace
