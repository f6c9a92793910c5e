// The logins that the SDKs of other editions and platforms lead.

#include "../forms.h"
#include "../services.h"
#include "login/accounts/account_centre.h"
#include "login/accounts/account_login_dialog.h"
#include "login/accounts/bind_dialogs.h"
#include "login/game_entry.h"
#include "login/login_scene.h"
#include "login/server_dialog.h"
#include "platform/threads.h"
#include "state/client_records.h"

using namespace login;

namespace {

using User = GameUserData;
using Texts = std::vector<std::string>;

struct OtherEditions : LoginWorld {
  CCLoginAccountDialog* loginDialog() { return r.open("CCLoginAccountDialog").run(0.4).find<CCLoginAccountDialog>(); }
  bool offersServers() {
    return cardsShown() && r.find<CCExchangeServiverDialog>()->isBeforeGame() && !r.find<CCLoginAccountDialog>();
  }
  bool asked(const std::string& part) {
    return r.until([&] {
      const auto requests = web.requests();
      return std::any_of(requests.begin(), requests.end(),
                         [&](const auto& each) { return (each.target + each.body).find(part) != std::string::npos; });
    });
  }
};

TEST_F(OtherEditions, TheJapaneseLoginWaitsForAccountAndPassword) {
  r.java().answer("getAccname", "momo").answer("getAccpwd", "");
  loginDialog()->menuJapanMultiCallback(nullptr);
  EXPECT_EQ(r.java().timesCalled("getWebLoginAccount"), 1);
  EXPECT_TRUE(r.run(1).find<CCLoginAccountDialog>() && !r.waiting());
  r.java().answer("getAccpwd", "sakura");
  EXPECT_TRUE(offersServers());
  EXPECT_EQ(User::s_gameUserId + User::s_gameUserPwd, "momosakura");
}

TEST_F(OtherEditions, TheTaiwaneseLoginTellsItsErrorOrGoesOn) {
  CCLoginAccountDialog* dialog = loginDialog();
  dialog->schedule(&CCLoginAccountDialog::taiwanScheduel);
  User::s_errorMsg = "帳號停用";
  EXPECT_FALSE(r.run(0.2).sees("帳號停用"));
  User::s_taiwanfaced = true;
  EXPECT_TRUE(told(r, "帳號停用"));
  EXPECT_EQ(r.java().lastTexts("setAccountInfo"), Texts{""});

  User::s_errorMsg.clear();
  User::s_gameUserId = "fb42";
  dialog->schedule(&CCLoginAccountDialog::taiwanScheduel);
  EXPECT_TRUE(offersServers() && User::s_isFacebookLogin);
  EXPECT_EQ(r.java().lastTexts("setAccname"), Texts{"fb42"});
}

// No service tells the account name behind a platform's identity, so the test gives the yes itself.
TEST_F(OtherEditions, SinaIsRefusedWithoutANameAndReportedWithOne) {
  r.java().answer("getIsGetSinaUserIdEnd", "true").answer("getSinaUserId", "weibo9");
  CCLoginAccountDialog* dialog = loginDialog();
  dialog->menuOtherLoginCallback(int(PlatformLoginLayer::kSina));
  EXPECT_EQ(r.java().timesCalled("sinaLogin"), 1);
  EXPECT_TRUE(told(r, "newlogin.loginfaith"));
  EXPECT_TRUE(r.sees("SinaLogin") && User::s_loginType == User::kMakerLogin);

  EXPECT_EQ(User::s_vornId, "");

  User::s_gameServerList.resize(1);
  dialog->menuOtherLoginCallback(int(PlatformLoginLayer::kSina));
  ASSERT_TRUE(r.until([] { return User::s_vornId == "weibo9"; }));
  while (threads::busy() > 0) std::this_thread::yield();  // until the service has answered: it says no
  dialog->waitGetOtherLoginNameRes(true, CCGameHttp::kLoginOk);
  EXPECT_TRUE(User::s_gameServerList.empty());
  EXPECT_TRUE(asked("weibo9"));
}

TEST_F(OtherEditions, TheMessengersAccountIsGreetedAndOfferedItsServers) {
  CCNewLoginScene::show();
  ASSERT_TRUE(r.untilSees("双线1区"));
  r.find<CCNewLoginScene>()->schedule(&CCNewLoginScene::waitOtherSdkLoginRes);
  r.java().answer("getAccountInfo", "talk5").answer("getNickName", "민수").answer("getIsKakaoLoginEnd", "true");
  EXPECT_TRUE(offersServers() && r.sees(gameText("newlogin.welcome") + "민수"));
  EXPECT_EQ(User::s_loginname, "talk5");
}

TEST_F(OtherEditions, BindingToTheMessengerSendsTheGuestsName) {
  User::s_loginname = "guest7";
  r.open("CCLoginBindDialog").find<CCLoginBindDialog>()->schedule(&CCLoginBindDialog::waitOtherSdkLogin);
  r.java().answer("getAccountInfo", "talk5").answer("getIsKakaoLoginEnd", "true");
  EXPECT_TRUE(told(r, "accountmanager.bind.error2"));
  EXPECT_TRUE(asked("name=guest7&"));
  EXPECT_EQ(User::s_gameUserPwd, "");
}

TEST_F(OtherEditions, AnUnknownChannelAccountIsRegisteredOnEntry) {
  JavaTools::setInfo("setAccountInfo", "open77");
  web.answer("/restnew/player?", WebServer::confirmed());
  auto* entry = make<CCGameEnter>();
  const Ref<Node> parent = make<Node>();  // off stage, so that the usual version check stays out of it
  parent->addChild(entry);
  entry->checkTengXunUpdateRes(login::kServiceAnswered, false, {});
  ASSERT_TRUE(r.until([&] { return parent->child<CCExchangeServiverDialog>(); }));
  EXPECT_TRUE(asked("name=open77&password=open77" + settings::text("login.channel_password_suffix")));
}

TEST_F(OtherEditions, TheSdksChangeOfAccountEndsOnTheLoginScene) {
  storeAccount();
  r.open("CCAccountExitDialog").find<CCAccountExitDialog>()->schedule(&CCAccountExitDialog::waitlogin);
  EXPECT_FALSE(r.run(0.5).find<CCNewLoginScene>());
  r.java().answer("getIsChangeAccEnd", "true").answer("get_surpport_tourist", "true");
  EXPECT_TRUE(r.until([] { return login::covered(); }));
  EXPECT_TRUE(r.untilSees("双线1区") && !login::covered() && r.sees("newlogin.welcome2"));
}

}  // namespace
