#include "../forms.h"
#include "../services.h"
#include "login/accounts/account_centre.h"
#include "login/accounts/account_login_dialog.h"
#include "login/accounts/bind_dialogs.h"
#include "login/accounts/phone_register_dialog.h"
#include "login/login_scene.h"
#include "login/server_dialog.h"
#include "support/window_tour.h"
#include "ui/dialog/socket_error_layer.h"

using namespace login;

namespace {

using User = GameUserData;
using Texts = std::vector<std::string>;

constexpr char kLogin[] = "/restnew/player/liubei?", kRegister[] = "/restnew/player?",
               kBind[] = "/restnew/server/s1/agent";
constexpr char kPhone[] = "13800138000";
const WebServer::Response kNameTaken{"", {{"ErrorMessage", "username exists"}}};

void startRefusingService(Robot&, const std::string&) {
  static WebServer service;
  GlobelValue::s_certificationNameState = 1;
}

struct Accounts : LoginWorld {
  Accounts() {
    User::s_serverInfo = ServerRow{"s1", "双线1区"}.at(game.number);
    User::s_loginname = "guest7";
  }

  void openFromLoginScene() {
    CCNewLoginScene::show();
    ASSERT_TRUE(r.untilSees("双线1区"));
    r.tap("newlogin.exchangeaccount").run(0.4);
  }
  bool stored(const std::string& account, const std::string& password) {
    return JavaTools::getInfo("getVornId") == account && JavaTools::getInfo("getVornPw") == password;
  }
  bool relogsIn() {
    game.open();
    return reaches(kReloginScene) && linked();
  }
  void askForCode() {
    web.answer("getSmsCode", {R"({"status": 0})"});
    r.tap("newlogin.text6").run(0.1);
    ASSERT_TRUE(webIsFree());
    r.frame();
  }
};

}  // namespace

TOUR_WINDOWS("src/login/accounts", .prepare = startRefusingService, .veteran = false);

TEST_F(Accounts, LoginStoresTheAccountAndOffersItsServers) {
  logs::setDebug(true);
  openFromLoginScene();
  fillIn(r, {" Liu Bei", "wrong-one"});
  EXPECT_TRUE(r.tap("login").untilSees("newlogin.loginfaith"));
  EXPECT_TRUE(r.sees("liubei") && !r.waiting());
  EXPECT_EQ(User::s_vornId + User::s_vornPw, "");

  web.answer(kLogin, WebServer::confirmed("[]"));
  fillIn(r, {"LiuBei", "peach garden"});
  r.snapshot("login").tap("login");
  ASSERT_TRUE(r.until([&] { return r.find<CCExchangeServiverDialog>(); }));
  EXPECT_TRUE(stored("liubei", "peachgarden") && User::s_isLogined);
  EXPECT_FALSE(r.logged("peach"));
}

TEST_F(Accounts, TheNoticeAfterALoginLiesOverTheServers) {
  web.answer(kLogin, WebServer::confirmed("[]"));
  web.answer("getBulletinInfo", {R"({"data": [{"classid": 2, "content": "公告"}]})"});
  openFromLoginScene();
  fillIn(r, {"liubei", "secret"});
  ASSERT_TRUE(r.tap("login").untilSees("公告") && cardsShown());
  const std::vector<Node*> drawn = r.nodes();
  const auto servers = std::find(drawn.begin(), drawn.end(), r.find<CCExchangeServiverDialog>());
  EXPECT_TRUE(std::any_of(servers, drawn.end(), [](Node* node) {
    auto* words = dynamic_cast<Label*>(node);
    return words && words->text() == "公告";
  }));
}

TEST_F(Accounts, ARegisteredPhoneDoesNotInheritTheRolesOfTheAccountBefore) {
  storeAccount();
  User::s_bindServerInfo["s1"] = {GameBindPlayerInfo({"s1", "guest7", "玄德", "31", "2", "0"})};
  fillIn(r.open("CCMobileRegisterDialog"), {kPhone, "1234", "secret", "secret"});
  askForCode();
  web.answer("/mobileapi/register", {R"({"status": 0})"});
  r.tap("newlogin.register");
  ASSERT_TRUE(r.until([&] { return stored(kPhone, "secret"); }));
  EXPECT_TRUE(User::s_bindServerInfo.empty() && User::s_loginname.empty());
}

TEST_F(Accounts, AGuestWhoRegistersHisPhoneKeepsHisRole) {
  User::s_vornId = User::s_loginname;  // as the creation of his role leaves it
  login::storeAccount();               // as each later login of that evening does
  fillIn(r.open("CCMobileRegisterDialog"), {kPhone, "1234", "secret", "secret"});
  askForCode();
  web.answer("/mobileapi/register", {R"({"status": 0})"});
  r.tap("newlogin.register");
  ASSERT_TRUE(r.until([&] { return stored(kPhone, "secret"); }));
  EXPECT_EQ(User::s_loginname, "guest7");
  const auto tied = [&] {
    const auto sent = web.requests();
    const auto tie = std::ranges::find_if(sent, [](auto& each) { return each.target.starts_with(kBind); });
    return tie != sent.end() && tie->verb == "PUT" && tie->body == "login_name=guest7";
  };
  EXPECT_TRUE(r.until(tied)) << "on his next phone the account would have no role";
}

TEST_F(Accounts, ANameWithoutAPasswordDoesNotReplaceTheStoredAccount) {
  storeAccount();
  User::s_vornId = "guest7";
  login::storeAccount();
  EXPECT_TRUE(stored("liubei", "peach-garden"));
}

TEST_F(Accounts, AGuestStaysOneWhileTheWebClientIsBusy) {
  fillIn(r.open("CCLoginBindDialog"), {"liubei", "secret", "secret"});
  web.hold();
  ASSERT_TRUE(CCGameHttp::sharedGameHttp()->checkServer());
  r.tap("d440.png");
  EXPECT_EQ(User::s_vornId + User::s_vornPw, "");
  web.release();
}

TEST_F(Accounts, APhoneRegistrationThatIsNotSentLeavesNoAccountBehind) {
  fillIn(r.open("CCMobileRegisterDialog"), {kPhone, "1234", "secret", "secret"});
  askForCode();
  web.hold();
  ASSERT_TRUE(CCGameHttp::sharedGameHttp()->checkServer());
  EXPECT_TRUE(told(r.tap("newlogin.register"), "newlogin.registerfaith"));
  EXPECT_EQ(User::s_vornId + User::s_vornPw, "");
  web.release();
}

TEST_F(Accounts, ACodeIsAskedForAsSoonAsTheWebClientIsFree) {
  fillIn(r.open("CCMobileRegisterDialog"), {kPhone, "", "", ""});
  web.hold();
  ASSERT_TRUE(CCGameHttp::sharedGameHttp()->checkServer());
  r.tap("newlogin.text6").tap("newlogin.text6").run(1);
  EXPECT_EQ(r.find<CCMobileRegisterDialog>()->getCaptchaCDtime(), 0) << "nothing is on its way yet";
  web.answer("getSmsCode", {R"({"status": 0})"}).release();
  ASSERT_TRUE(r.until([&] { return web.last().target.find("getSmsCode") != std::string::npos; }));
  EXPECT_GT(r.find<CCMobileRegisterDialog>()->getCaptchaCDtime(), 50);
  ASSERT_TRUE(webIsFree());
  r.run(1);
  EXPECT_EQ(web.requests().size(), 2u) << "one code for two taps";
}

TEST_F(Accounts, PhoneRegistrationChecksEachEntry) {
  r.open("CCMobileRegisterDialog");
  const auto says = [&](const Texts& entries, const char* button, const char* text) {
    fillIn(r, entries);
    return told(r.tap(button), text);
  };
  EXPECT_TRUE(says({"", "", "", ""}, "newlogin.text6", "newlogin.error.text3"));
  EXPECT_TRUE(says({"1380013800", "", "", ""}, "newlogin.text6", "newlogin.error.text3_1"));
  EXPECT_TRUE(says({kPhone, "1234", "secret", "secret"}, "newlogin.register", "newlogin.error.text5"));
  askForCode();
  EXPECT_TRUE(r.tap("newlogin.text6").toasted("newlogin.error.text7"));
  EXPECT_TRUE(says({"", "1234", "secret", "secret"}, "newlogin.register", "newlogin.error.text3"));
  EXPECT_TRUE(says({kPhone, "", "secret", "secret"}, "newlogin.register", "newlogin.error.text1"));
  EXPECT_TRUE(says({kPhone, "1234", "short", "secret"}, "newlogin.register", "newlogin.login.text2"));
  EXPECT_TRUE(says({kPhone, "1234", "secret", "short"}, "newlogin.register", "newlogin.login.text3"));
  EXPECT_TRUE(says({kPhone, "1234", "secret", "secreT"}, "newlogin.register", "newlogin.notthesameps"));
  EXPECT_EQ(web.requests().size(), 1u);

  web.answer("getSmsCode", {"{"});
  r.run(60, 0.5).tap("newlogin.text6");
  EXPECT_TRUE(r.until([&] { return r.toasted("newlogin.error.text6"); }));
  EXPECT_EQ(r.find<CCMobileRegisterDialog>()->getCaptchaCDtime(), 0) << "no code was sent";
}

TEST_F(Accounts, PhoneRegistrationTellsEachRefusalAndThenGreets) {
  openFromLoginScene();
  r.tap("newlogin.register");
  fillIn(r, {kPhone, "1234", "secret", "secret"});
  askForCode();
  r.snapshot("phone");
  for (auto [status, text] : {std::pair{2, "newlogin.registersameacc"},
                              {3, "newlogin.error.text10"},
                              {25, "newlogin.error.text11"},
                              {26, "newlogin.error.text12"},
                              {27, "newlogin.error.text13"},
                              {99, "newlogin.registerfaith"}}) {
    web.answer("/mobileapi/register", {strf(R"({"status": %d})", status)});
    EXPECT_TRUE(told(r.tap("newlogin.register"), text));
    EXPECT_EQ(User::s_vornId, "");
  }
  web.answer("/mobileapi/register", {R"({"status": 0})"});
  EXPECT_TRUE(r.tap("newlogin.register").untilSees(gameText("newlogin.welcome") + kPhone));
  EXPECT_TRUE(stored(kPhone, "secret") && !r.find<CCMobileRegisterDialog>());
  EXPECT_TRUE(r.until([&] { return web.last().target.find("checkusername") != std::string::npos; }));
}

TEST_F(Accounts, NameRegistrationWantsSixCharacters) {
  web.answer(kRegister, kNameTaken);
  fillIn(r.open("CCRegisterDialog"), {"liube", "secret", "secret"});
  EXPECT_TRUE(told(r.tap("newlogin.registeraccount"), "newlogin.login.text1"));
  fillIn(r, {"LiuBei", "secret", "secret"});
  ASSERT_TRUE(told(r.tap("newlogin.registeraccount"), "newlogin.registersameacc"));
  EXPECT_EQ(web.requests().front().body, "name=liubei&password=secret");
}

TEST_F(Accounts, AGuestBindsToANewAccount) {
  r.open("CCLoginBindDialog", {.z = 2255});
  for (const auto& [entries, text] : {std::pair{Texts{"", "secret", "secret"}, "newlogin.zadexittext"},
                                      {{"liu-bei", "secret", "secret"}, "newlogin.login.text1"},
                                      {{"liubei", "secret", "short"}, "newlogin.login.text3"},
                                      {{"liubei", "secret", "secret"}, "newlogin.registerfaith"}}) {
    fillIn(r, entries);
    ASSERT_TRUE(r.tap("d440.png").untilSees(text));
    EXPECT_GE(r.find<CCComfirmDialog>()->z(), 2255) << "the message would be hidden";
    r.tap("comfirm");
    EXPECT_EQ(User::s_vornPw, "");
  }
  web.answer(kRegister, WebServer::confirmed()).answer(kBind, WebServer::confirmed());
  EXPECT_TRUE(told(r.tap("d440.png"), "accountmanager.bind.success"));
  EXPECT_TRUE(stored("liubei", "secret") && User::s_isLogined && !r.find<BindDialog>());
}

TEST_F(Accounts, ARefusedBindingForgetsTheAccount) {
  const auto refusedWith = [&](const char* dialog, const Texts& entries, const char* text) {
    fillIn(r.open(dialog), entries);
    EXPECT_TRUE(told(r.tap(entries.size() == 2 ? "d442.png" : "d440.png"), text));
    EXPECT_EQ(User::s_vornId + User::s_vornPw, "");
    EXPECT_TRUE(stored("", "") && !r.find<BindDialog>());
  };
  refusedWith("CCBindOldAccountDialog", {"liubei", "secret"}, "newlogin.loginfaith");
  web.answer(kLogin, WebServer::confirmed("[]")).answer(kRegister, WebServer::confirmed());
  refusedWith("CCBindOldAccountDialog", {"liubei", "secret"}, "accountmanager.bind.error");
  refusedWith("CCLoginBindDialog", {"liubei", "secret", "secret"}, "accountmanager.bind.error2");
  web.answer(kBind, {R"({"status": "1", "info": "角色已满"})", {{"ErrorCode", "1001"}}});
  refusedWith("CCBindOldAccountDialog", {"liubei", "secret"}, "角色已满");
}

// Orders name the account that stands in `s_vornId`.
TEST_F(Accounts, WhateverIsRefusedThePlayersOwnAccountStays) {
  const std::tuple<const char*, const char*, Texts> cases[] = {
      {"CCExchangeAccountDialog", "d442.png", {"zhangfei", "secret"}},
      {"CCBindOldAccountDialog", "d442.png", {"zhangfei", "secret"}},
      {"CCNewAccountRegisterDialog", "d440.png", {"zhangfei", "secret", "secret"}},
      {"CCLoginBindDialog", "d440.png", {"zhangfei", "secret", "secret"}},
      {"CCRegisterDialog", "newlogin.registeraccount", {"zhangfei", "secret", "secret"}}};
  User::s_vornId = "liubei";
  User::s_vornPw = "peach-garden";
  User::s_loginType = User::kQqLogin;
  const auto own = [] {
    return User::s_vornId + User::s_vornPw == "liubeipeach-garden" && User::s_loginType == User::kQqLogin;
  };
  for (const auto& [dialog, button, entries] : cases) {
    fillIn(r.open(dialog), entries);
    ASSERT_TRUE(r.tap(button).until([&] { return r.find<CCComfirmDialog>(); })) << dialog;
    EXPECT_TRUE(own()) << dialog;
    r.tap("comfirm");
    if (auto* left = r.find<ModalLayer>()) left->removeFromParent();
    r.frame();
  }
  fillIn(r.open("CCExchangeAccountDialog"), {"zhangfei", "secret"});
  web.hold();
  r.tap("d442.png");
  EXPECT_FALSE(own());
  r.run(40, 4).tap("c52_1.png");
  EXPECT_TRUE(own()) << "he closed the window unanswered";
  web.release();
}

TEST_F(Accounts, PlatformButtonsFollowTheChannel) {
  for (auto [channel, count] : {std::pair{"lewan", 0}, {"zad", 2}, {"360tg", 3}}) {
    GlobelValue::current_chanel_flag = channel;
    r.open("CCLoginBindDialog");
    EXPECT_EQ(r.sees("d795_2.png") + r.sees("d795_3.png") + r.sees("UI/d795_6.png"), count);
    r.tap("c52_1.png");
  }
  r.java().answer("isGetQqOpenEnd", "true").answer("getQqOpenIdString", "qq1");
  EXPECT_TRUE(told(r.open("CCLoginBindDialog").tap("d795_2.png"), "newlogin.loginfaith"));
  EXPECT_EQ(User::s_vornId + User::s_vornPw, "");
  EXPECT_EQ(User::s_loginType, User::kMakerLogin);

  r.java().answer("getIsGetSinaUserIdEnd", "true").answer("getSinaUserId", "u360");
  EXPECT_TRUE(r.tap("UI/d795_6.png").untilSees("accountmanager.bind.error6"));
  EXPECT_EQ(User::s_vornId, "u360");
  EXPECT_EQ(User::s_loginType, User::kOtherLogin);
}

TEST_F(Accounts, TheLoginDialogFollowsTheSdks) {
  auto* dialog = r.open("CCLoginAccountDialog").find<CCLoginAccountDialog>();
  dialog->menuOtherLoginCallback(3);
  dialog->menuOtherLoginCallback(4);
  EXPECT_EQ(r.java().timesCalled("login360") + r.java().timesCalled("getWeiXinCurOpenId"), 0);
  dialog->menuOtherLoginCallback(CCLoginAccountDialog::kWeiXinButtonTag);
  EXPECT_FALSE(r.run(1).sees("WeiXinLogin"));
  r.java().answer("isGetWeiXinOpenEnd", "true");
  EXPECT_TRUE(told(r, "newlogin.loginfaith"));
  EXPECT_TRUE(r.sees("WeiXinLogin") && !r.waiting());

  r.java().answer("getIsLoginEnd", "true").answer("getAccountInfo", "fb42");
  dialog->menuFacebookCallback(nullptr);
  EXPECT_TRUE(r.until([&] { return r.find<CCExchangeServiverDialog>(); }));
  EXPECT_EQ(User::s_loginname, "fb42");
}

TEST_F(Accounts, ARoleOnTheSecondPlatformCanBeTakenOver) {
  User::s_pelmarId = "xuande";
  web.answer("changename", {R"({"status": 44, "data": 4})"});
  r.open("CCBindOldAccountDialog").find<BindDialog>()->changeName_pelmar(0);
  EXPECT_TRUE(told(r, "user.alert39"));
  ASSERT_TRUE(relogsIn());
  EXPECT_EQ(MyThread::username, "xuande");
}

TEST_F(Accounts, SwitchingEntersWithARoleOfTheNewAccount) {
  loginManager().setLoginName();
  fillIn(r.open("CCExchangeAccountDialog"), {"Liu Bei", "secret"});
  EXPECT_TRUE(told(r.tap("d442.png"), "newlogin.loginfaith"));
  EXPECT_EQ(User::s_vornId, "");
  web.answer(kLogin, WebServer::confirmed("[]"));
  giveRoles("s1", R"([["s1", "xuande", "玄德", 30, 1, 0]])");
  r.tap("d442.png");
  ASSERT_TRUE(relogsIn());
  EXPECT_EQ(MyThread::username, "xuande");
  EXPECT_TRUE(isKeptGuest("guest7")) << "who has played so far would lose his role";
}

TEST_F(Accounts, SwitchingWaitsForTheNewAccountsRealName) {
  CCGameHttp::s_checkAuthenticationResponse = true;
  web.answer(kLogin, WebServer::confirmed("[]")).answer("checkusername", {R"({"status": 7})"});
  fillIn(r.open("CCExchangeAccountDialog"), {"liubei", "secret"});
  EXPECT_TRUE(r.tap("d442.png").untilSees("auth.name"));
  EXPECT_FALSE(r.run(0.5).waiting() || runningSceneIs(kReloginScene));
  web.answer("idcard", {R"({"status": 0})"});  // closes the form, but is not this service's word for "registered"
  r.tap("auth.sure");
  ASSERT_TRUE(r.until([&] { return !r.sees("auth.name"); }));
  ASSERT_TRUE(r.tap("d442.png").untilSees("auth.name"));
  EXPECT_FALSE(r.run(0.5).waiting());
  web.answer("idcard", {R"({"status": 1})"});
  r.tap("auth.sure");
  EXPECT_TRUE(relogsIn());
}

TEST_F(Accounts, RegisteringDuringPlayLogsInAgain) {
  web.answer(kRegister, kNameTaken);
  fillIn(r.open("CCNewAccountRegisterDialog"), {"liubei", "secret", "secret"});
  EXPECT_TRUE(told(r.tap("d440.png"), "newlogin.registersameacc"));
  web.answer(kRegister, WebServer::confirmed());
  EXPECT_TRUE(told(r.tap("d440.png"), "newlogin.registersuccess"));
  EXPECT_TRUE(relogsIn());
}

TEST_F(Accounts, AChangedPasswordIsKeptForTheNextLogin) {
  storeAccount();
  User::s_vornId = "liubei";
  fillIn(r.open("CCExchangePasswordsDialog"), {"peach", "secret", "secret"});
  EXPECT_TRUE(told(r.tap("d425.png"), "newlogin.login.text2"));
  fillIn(r, {"not-mine", "secret", "secret"});
  EXPECT_TRUE(told(r.tap("d425.png"), "accountmanager.exchage.faith"));
  EXPECT_TRUE(stored("liubei", "peach-garden") && !r.sees("******"));

  web.answer("/restnew/player/liubei/agent", WebServer::confirmed());
  fillIn(r, {"peach-garden", "secret", "secret"});
  EXPECT_TRUE(told(r.tap("d425.png"), "accountmanager.exchage.sucess"));
  EXPECT_TRUE(stored("liubei", "secret") && r.find<CCAccountManagerDialog>());
}

TEST_F(Accounts, TheCentreShowsThePlayedRoleAsItIsNowAndLeadsOut) {
  User::s_vornId = "liubei";
  User::s_vornPw = "peach-garden";
  User::s_bindServerInfo["s1"] = {GameBindPlayerInfo({"s1", "guest7", "玄德", "20", "2", "0"})};  // when he entered
  giveRoles("s1", R"([["s1", "other", "云长", "50", "1", "0"], ["s1", "guest7", "玄德", "31", "2", "0"]])");
  ASSERT_TRUE(r.open("CCAccountManagerDialog").untilSees("玄德"));
  EXPECT_TRUE(r.snapshot("centre").sees("31") && r.sees("d445.png") && !r.sees("云长"));

  GlobelValue::s_pelmar_aid = "111069";
  EXPECT_FALSE(r.tap("d430.png").find<CCAccountExitDialog>());
  GlobelValue::s_pelmar_aid = "";
  GlobelValue::current_chanel_flag = "zadraroziru";
  r.tap("d430.png").tap("d425.png");
  EXPECT_EQ(r.java().timesCalled("SdkAccountLogout"), 1);
  GlobelValue::current_chanel_flag = "zad";
  r.java().answer("isSdkLogoutEnd", "true");
  r.tap("d425.png");
  EXPECT_FALSE(director().ended());
  r.java().answer("isSdkLogoutEnd", "false");
  r.tap("d425.png");
  EXPECT_TRUE(director().ended());
  EXPECT_EQ(r.java().timesCalled("logoutFromSdk"), 3);
}

TEST_F(Accounts, DeletingTheRoleLogsOut) {
  storeAccount();
  auto* centre = r.open("CCAccountManagerDialog").find<CCAccountManagerDialog>();
  ASSERT_TRUE(r.untilSees("d443.png"));
  web.answer("/unregister", {R"({"result": 0, "error": "稍后再试"})"});
  centre->menuDeleteRole(nullptr);
  EXPECT_TRUE(told(r.tap("comfirm"), "稍后再试"));
  web.answer("/unregister", {R"({"result": 1000})"});
  centre->menuDeleteRole(nullptr);
  r.tap("comfirm");
  EXPECT_TRUE(r.until([&] { return r.find<CCNewLoginScene>(); }));
  EXPECT_TRUE(stored("", "") && User::s_loginname.empty());
}

TEST_F(Accounts, RealNameForm) {
  const auto toasts = [&](const char* key) { return r.until([&] { return r.toasted(key); }, 5); };
  GlobelValue::s_certificationNameState = 1;
  fillIn(r.open("CCertificationName"), {"", "1234567890123456"});
  r.tapTag(521);
  EXPECT_TRUE(toasts("certification.name.text13") && toasts("certification.name.text14"));
  fillIn(r.run(5), {"刘备", "12345678901234X67X"});
  EXPECT_TRUE(r.tapTag(521).toasted("certification.name.text14"));
  EXPECT_TRUE(web.requests().empty());

  web.answer("idcard", {R"({"status": 9})"});
  fillIn(r, {"刘备", "12345678901234567x"});
  r.tapTag(521);
  EXPECT_TRUE(toasts("certification.name.text16"));
  EXPECT_NE(web.last().target.find("idcard=12345678901234567X&"), std::string::npos) << web.last().target;
  fillIn(r, {"刘备", "123456789012345"});
  web.answer("idcard", {R"({"status": 0})"});
  r.tapTag(521);
  EXPECT_TRUE(toasts("certification.name.text15"));
  EXPECT_FALSE(r.sees("123456789012345"));
}
