#include "../forms.h"
#include "../services.h"
#include "login/server_dialog.h"
#include "ui/dialog/socket_error_layer.h"

using namespace login;

namespace {

using User = GameUserData;

constexpr char kHisCard[] = "玄德", kFriendsCard[] = "翼德", kNewCard[] = "d446.png", kFriend[] = "zhangfei";

// Servers s1 and s2. The guest has a role, his friend has an account with one on s2.
struct SharedPhone : LoginWorld {
  const std::string guest = JavaTools::getInfo("getNewAccountInfo");

  SharedPhone() {
    game.open();
    JavaTools::setInfo("setServerId", "s1");
    web.answer("name=" + guest, {R"({"account_info": [{"acc_name": "玄德", "login_name": ")" + guest + "\"}]}"});
    for (const char* other : {"yide", "guest2"}) web.answer(std::string("name=") + other, {"{}"});
    web.answer("/restnew/player/", WebServer::confirmed("[]"));
    giveRoles("s1", "[]");
    giveRoles("s2", R"([["s2", "yide", "翼德", "40", "3", "0"]])");
  }

  void start() {
    for (std::string* left : {&User::s_loginname, &User::s_vornId, &User::s_vornPw}) left->clear();
    User::ClearData();
    MyThread::disConnectSocket();
    MyThread::reSetData();
    forgetOutcome();
    r.open("CCGameEnter");
    ASSERT_TRUE(cardsShown());
  }
  void openLoginScene() {
    r.tap("c52_1.png");
    ASSERT_TRUE(reaches("CCNewLoginScene") && r.untilSees("双线1区"));
  }
  void goOnAsGreeted() {
    openLoginScene();
    r.tap("c454_1.png");
    ASSERT_TRUE(cardsShown());
  }
  void logIn(const std::string& account) {
    openLoginScene();
    r.tap("newlogin.exchangeaccount");
    fillIn(r, {account, "secret"});
    r.tap("login");
    ASSERT_TRUE(r.until([&] { return r.find<CCExchangeServiverDialog>(); }) && cardsShown());
  }
  void choose(const char* server) {
    r.tap("【双线1-2区】").tap(server);
    ASSERT_TRUE(cardsShown());
  }
  // Whose role it is, as his payments and the report of a new role tell.
  std::string enter(const char* card) {
    r.tap(card);
    EXPECT_TRUE(linked() && reaches("CCGameResLoading")) << r.describe();
    r.run(0.8).answer(kRoleLoadedAnswer);
    EXPECT_TRUE(reaches(kCityScene));
    return MyThread::username + " of " + User::s_vornId;
  }
};

}  // namespace

TEST_F(SharedPhone, AGuestsRoleStaysHisWhateverHisFriendDoes) {
  const std::pair<const char*, const char*> visits[] = {
      {"", ""}, {kNewCard, "guest2 of zhangfei"}, {kFriendsCard, "yide of zhangfei"}};
  for (const auto& [card, whose] : visits) {
    start();
    logIn(kFriend);
    EXPECT_TRUE(r.sees(kHisCard));
    if (*card) {
      if (card == kFriendsCard) choose("双线2区");
      EXPECT_EQ(enter(card), whose);
    }
    start();
    choose("双线1区");
    EXPECT_EQ(enter(kHisCard), guest + " of ") << "after " << whose;
  }
}

TEST_F(SharedPhone, AGuestsNextRoleIsHisThoughHisFriendHasLoggedIn) {
  web.answer("name=" + guest, {"{}"});
  start();
  logIn(kFriend);
  start();
  EXPECT_EQ(enter(kNewCard), guest + " of ");
}

TEST_F(SharedPhone, HisFriendGoesOnWithoutTypingHisPasswordAgain) {
  start();
  logIn(kFriend);
  start();
  EXPECT_EQ(enter(kHisCard), guest + " of ");
  start();
  goOnAsGreeted();
  EXPECT_EQ(enter(kNewCard), "guest2 of zhangfei");
}

TEST_F(SharedPhone, HisFriendsRoleOnTheSameServerIsACrossAway) {
  giveRoles("s1", R"([["s1", "yide", "翼德", "40", "3", "0"]])");
  start();
  logIn(kFriend);
  start();
  goOnAsGreeted();
  EXPECT_TRUE(r.sees(kFriendsCard) && !r.sees(kNewCard));
}

TEST_F(SharedPhone, HisFriendsRoleOutlastsHisTurnThoughNoServiceKnowsIt) {
  start();
  logIn(kFriend);
  EXPECT_EQ(enter(kNewCard), "guest2 of zhangfei");
  start();
  EXPECT_EQ(enter(kHisCard), guest + " of ");
  web.answer("name=guest2", {R"({"account_info": [{"acc_name": "翼德", "login_name": "guest2"}]})"});
  start();
  logIn(kFriend);
  EXPECT_TRUE(r.sees(kFriendsCard));
}

TEST_F(SharedPhone, AGuestWhoRegistersAfterHisFriendsVisitKeepsHisRole) {
  start();
  logIn(kFriend);
  r.tap("c52_1.png").tap("newlogin.exchangeaccount").run(0.4).tap("newlogin.register");
  fillIn(r, {"13800138000", "1234", "secret", "secret"});
  web.answer("getSmsCode", {R"({"status": 0})"}).answer("/mobileapi/register", {R"({"status": 0})"});
  r.tap("newlogin.text6").run(0.1);
  ASSERT_TRUE(webIsFree());
  r.frame().tap("newlogin.register");
  ASSERT_TRUE(r.until([&] { return web.last().body == "login_name=" + guest; })) << "his next phone wouldn't find it";
  start();
  EXPECT_EQ(enter(kHisCard), guest + " of 13800138000");
}

TEST_F(SharedPhone, HisFriendFindsTheGuestsRoleBesideHisOwnFromTheAccountCentre) {
  start();
  logIn(kFriend);
  enter(kNewCard);
  web.answer("name=guest2", {R"({"account_info": [{"acc_name": "翼德", "login_name": "guest2"}]})"});
  ASSERT_TRUE(r.open("CCAccountManagerDialog").untilSees("翼德"));
  r.tap("d427.png");
  EXPECT_TRUE(cardsShown() && r.sees(kHisCard) && r.sees(kFriendsCard));
}

TEST_F(SharedPhone, HisFriendStaysHimselfWhereTheGuestsServerIsOutOfReach) {
  constexpr int kClosedPort = 1;
  const std::string down = ServerRow{"s1", "双线1区"}.json(kClosedPort);
  web.answer("recommond=0", {"[" + down + "," + ServerRow{"s2", "双线2区"}.json(game.number) + "]"});
  giveRoles("s2", "[]");
  start();
  logIn(kFriend);
  for (const bool looksAgain : {true, false}) {
    r.tap(kHisCard);
    ASSERT_TRUE(r.untilSees("newlogin.linkerror"));
    r.tap("comfirm");
    if (looksAgain) goOnAsGreeted();
    choose("双线2区");
    EXPECT_EQ(enter(kNewCard), "guest2 of zhangfei") << looksAgain;
    start();
    choose("双线1区");
  }
}

TEST_F(SharedPhone, HisFriendFindsHisRoleAfterALookAtTheGuestsSeveralOnes) {
  start();
  logIn(kFriend);
  enter(kNewCard);
  web.answer("name=guest2", {R"({"account_info": [{"acc_name": "翼德", "login_name": "guest2"}]})"});
  start();
  r.tap(kHisCard);
  ASSERT_TRUE(linked() && reaches("CCGameResLoading"));
  Protocol::Packet_S2C_AccountMultiInfo several;
  several.roles.resize(2);
  r.run(0.8).answer(kSeveralRolesAnswer, several);
  ASSERT_TRUE(r.untilSees("c52_1.png"));
  r.tap("c52_1.png");
  ASSERT_TRUE(reaches("CCNewLoginScene") && r.untilSees("双线1区"));
  r.tap("c454_1.png");
  EXPECT_TRUE(cardsShown() && r.sees(kFriendsCard) && !r.sees(kNewCard));
}

TEST_F(SharedPhone, HisFriendLogsInDuringPlayAndFindsTheRoleThatNoServiceKnows) {
  for (const char* player : {kNewCard, kHisCard}) {
    start();
    if (player == kNewCard) logIn(kFriend);
    enter(player);
    fillIn(r.settle().open("CCExchangeAccountDialog"), {kFriend, "secret"});
    r.tap("d442.png");
    ASSERT_TRUE(reaches(kReloginScene) && linked());
    EXPECT_EQ(MyThread::username, "guest2") << player;
    r.answer(kRoleLoadedAnswer);
    ASSERT_TRUE(reaches(kCityScene));
  }
}

TEST_F(SharedPhone, ARoleThatItsAccountDoesNotKnowIsThereWhenHeLogsInAgain) {
  storeAccount();
  start();
  EXPECT_TRUE(r.sees(kHisCard));
  logIn(kFriend);
  EXPECT_FALSE(r.sees(kHisCard));
  EXPECT_EQ(enter(kNewCard), "guest2 of zhangfei");
  start();
  logIn("liubei");
  EXPECT_EQ(enter(kHisCard), guest + " of liubei");
}

TEST_F(SharedPhone, WhoHasOnlyLoggedInSoFarFindsHisRole) {
  struct Before {
    std::string phone, server, loginName, account;
  };
  for (const auto& [phone, server, loginName, account] :
       {Before{"new", "", "", ""}, Before{"a guest has only looked at the creation", "", "guest2", ""},
        Before{"another account has its role there", "s1", guest, "liubei"}}) {
    JavaTools::setInfo("setServerId", server);
    JavaTools::setInfo("setAccountInfo", loginName);
    JavaTools::setInfo("setVornId", account);
    JavaTools::setInfo("setVornPw", account);
    start();
    logIn(kFriend);
    start();
    choose("双线2区");
    EXPECT_TRUE(r.sees(kFriendsCard) && !r.sees(kNewCard) && !r.sees(kHisCard)) << phone;
  }
}

TEST_F(SharedPhone, ANewRoleHidesNoOtherOfTheAccount) {
  JavaTools::setInfo("setAccountInfo", "");
  start();
  logIn(kFriend);
  EXPECT_EQ(enter(kNewCard), "guest2 of zhangfei");
  start();
  choose("双线2区");
  EXPECT_TRUE(r.sees(kFriendsCard) && !r.sees(kNewCard));
}

TEST_F(SharedPhone, WithoutTheAccountServiceHisLoginNameLeadsToHisRole) {
  storeAccount();
  web.answer("server_id=s1&", {.status = 500});
  start();
  EXPECT_TRUE(r.sees(kHisCard) && !r.sees(kNewCard));
}
