/*
 * Checks the ways to pay: the direct SDK call, the routes through Java, the channel panel and the
 * form for amounts and cards. The fixture gives the player a fixed identity and answers for the
 * web server, so a test taps, lets the request threads finish with answered(), and compares the
 * Java call or the request body. Tests call web.hold() before a tap and web.release() afterwards
 * to see what happens while a request is out. Expected signatures are worked out from the plain
 * values with signOf.
 */
#include "recharge/payment.h"

#include "net/my_thread.h"
#include "net/web/game_http.h"
#include "platform/cipher.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "protocol/account.h"
#include "recharge/pay_screens.h"
#include "state/globel_value.h"
#include "support/web_server.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

using namespace recharge;

// Groups of four fields: the shown name, the card type, whether a form with amounts comes first
// (1) or a link is opened at once (0), and a pay type. The last group breaks off after two fields,
// and the panel must leave it out.
constexpr char kChannels[] = "快捷支付,7,0,x,充值卡,1,1,szf,钱包,4,1,ten,残缺,1";

TOUR_WINDOWS(
    "src/recharge", .prepare = [](Robot& r, const std::string&) { r.java().answer("getChanelPlatFormPay", kChannels); },
    .except = "recharge/\\w+/");

namespace {

using Texts = std::vector<std::string>;

constexpr char kAmounts[] = R"({"status":1,"data":[{"rmb":10,"gold":100},{"rmb":"30","gold":300},{"rmb":50,"gold":500},
{"rmb":100,"gold":1000},{"rmb":200,"gold":2000},{"rmb":500,"gold":5000}]})";
constexpr char kAccepted[] = R"({"status":1,"data":"A 77"})";
constexpr Vec kAmountBox{430, 300}, kNumberField{430, 250}, kPasswordField{430, 200}, kConfirm{400, 70};

// The values are joined without separators and the setting named by key is added at the end: game
// zad, paytype szf and cardtype 1 are signed as zadszf1 plus the salt.
std::string signOf(const std::string& text, const char* key) {
  return Cipher::getMD5String(text + settings::text(key));
}

class Payment : public testing::Test {
 protected:
  Payment() {
    GlobelValue::current_chanel_flag = "zad";
    GlobelValue::accinfo.roleName = "刘 备";
    GameUserData::s_vornId = "maker";
    GameUserData::s_loginname = "a/b";
    GameUserData::s_serverInfo = GameServerInfo({"s9"});
    MyThread::SERVER_ID = "9";
    MyThread::username = "liu";
    web.answer("/mobilepay/", {kAccepted}).answer("/amountlist", {kAmounts});
  }

  // Waits until no request thread is alive, then runs one frame so that the scene can take up the
  // answer.
  Robot& answered() {
    EXPECT_TRUE(r.until([] { return threads::alive() == 0; }));
    return r.frame();
  }
  Robot& openPanel(int monthCard = -1) {
    r.java().answer("getChanelPlatFormPay", kChannels);
    return r.open("PayChannel", {.p = jsonOf({{"monthCard", monthCard}})});
  }
  Robot& openForm(int cardType) { return r.show(make<PayMobile>(cardType, kAmounts)); }
  Robot& enterCard(const char* number) { return r.tapAt(kNumberField).type(number).tapAt(kPasswordField).type("p&1"); }
  std::string link() { return r.java().timesCalled("toPay") ? r.java().lastTexts("toPay")[0] : ""; }

  Robot r;
  WebServer web;
};

}  // namespace

TEST_F(Payment, MinorsPayUpToTheirLimit) {
  struct Case {
    int restricted, age, paid;
    bool pays;
  };
  // With the restriction on, age 7 may pay nothing, ages 8 to 15 stop at 200 and 16 and 17 at 400:
  // with 199 paid he may go on, with 200 he may not. At 18, or with the restriction off, 900
  // already paid does not matter.
  for (Case c : {Case{0, 5, 900, true}, Case{1, 7, 0, false}, Case{1, 8, 199, true}, Case{1, 15, 200, false},
                 Case{1, 16, 399, true}, Case{1, 17, 400, false}, Case{1, 18, 900, true}}) {
    CCGameHttp::m_authInfo = {.xzflag = c.restricted, .age = c.age, .authInfo = c.paid};
    r.java().forgetCalls();
    // A refusal leaves something on the scene and a payment does not, so each case must start with
    // an empty one.
    r.scene()->removeAllChildren();
    PayGoods::getInstance()->Charge();
    EXPECT_EQ(r.java().timesCalled("payFromSdk"), c.pays) << c.age;
    EXPECT_EQ(r.scene()->children().empty(), c.pays) << c.age;
  }
  PayGoods::getInstance()->GotoPay(30, 2);
  EXPECT_EQ(r.java().lastTexts("payFromSdk"), (Texts{"maker", "9", "a/b", "刘 备", "2", "30"}));
}

TEST_F(Payment, ThePermissionIsTakenOnce) {
  auto* manager = CCRechargeManage::getInstance();
  for (int refused : {1, 0}) {
    manager->schedule(&CCRechargeManage::waitIsCanPayMsg);
    r.run(0.1);
    CCGameHttp::s_canPayResponse = true;
    CCGameHttp::s_canPayStatus = refused;
    r.run(0.1);
    EXPECT_EQ(r.java().timesCalled("payFromSdk"), !refused);
  }
  EXPECT_TRUE(r.toasted("pay.text31"));
  // Nobody waits for a permission any more, so this answer may not start a second payment.
  CCGameHttp::s_canPayResponse = true;
  EXPECT_EQ(r.run(0.1).java().timesCalled("payFromSdk"), 1);
}

TEST_F(Payment, TakesTheRouteOfTheChannel) {
  struct Route {
    const char *mode, *channel, *method;
    Texts texts;
  };
  const std::string time = std::to_string(Robot::kStartTime);
  // The values are escaped in the path but signed plain, in the order username, login name, role
  // name, game, server, time, agent, client.
  const std::string page = settings::text("payment.page_host") +
                           "/Mobpay/index/serverid/s9/gameid/zad/username/maker/login_name/a%2Fb/role_name/"
                           "%E5%88%98%20%E5%A4%87/agent/zad/client/android/time/" +
                           time + "/sign/" + signOf("makera/b刘 备zads9" + time + "zadandroid", "payment.page_key");
  r.java().answer("getVornId", "stored");
  for (const Route& route :
       {Route{"other_sdk", "baiduSdk", "pay_baiduSdk", {"liu", "9", "a/b"}},
        Route{"other_sdk", "360tg", "useOtherPaySDK", {"stored", "9", "liu"}},
        Route{"webpay", "360tg", "openPaySdk", {"a/b,s9,刘 备"}}, Route{"webpay", "zad", "toPay", {page}}}) {
    r.java().answer("getChanelPlatFormPay", route.mode).forgetCalls();
    GlobelValue::current_chanel_flag = route.channel;
    CCRechargeManage::getInstance()->onOk(false);
    EXPECT_EQ(r.java().lastTexts(route.method), route.texts);
    // The route's call must also be the last one, so that no second way to pay opens after it.
    EXPECT_EQ(r.java().calls().back().method, route.method);
  }
  r.java().remove("getChanelPlatFormPay");
  CCRechargeManage::getInstance()->onOk(false);
  ASSERT_TRUE(r.find<PayChannel>());
  EXPECT_EQ(r.find<PayChannel>()->z(), 2250);
}

TEST_F(Payment, AnotherSdkOpensOnceHoweverSlowTheLookUp) {
  r.java().answer("getChanelPlatFormPay", "other_sdk");
  web.hold();
  for (int time = 0; time < 2; ++time) {
    PayGoods::getInstance()->toVornPay_OtherSDK();
    r.frame().tapTag(FramedBox::kOkTag);
  }
  web.release();
  EXPECT_FALSE(answered().waiting());
  EXPECT_EQ(r.java().timesCalled("useOtherPaySDK"), 1);
  // The server's data is "A 77"; its space is dropped before it is used as the id.
  EXPECT_EQ(r.java().lastTexts("useOtherPaySDK"), (Texts{"A77", "9", "liu"}));
  EXPECT_EQ(web.last().body,
            "agent=vorn&game=zad&server_id=9&sid=liu&sign=" + signOf("vornzad9liu", "payment.service_salt"));
}

TEST_F(Payment, ThePanelOpensOneOrderLink) {
  const std::string host = settings::text("payment.order_host");
  web.answer("/logincheck", {R"({"status":0,"data":"no"})"}).hold();
  EXPECT_FALSE(openPanel().sees("残缺"));
  r.tap("快捷支付").tap("快捷支付");
  web.release();
  EXPECT_FALSE(answered().find<PayChannel>());
  EXPECT_EQ(r.java().timesCalled("toPay"), 1);
  // The month card follows the signature and is not part of it. With the login check refused,
  // login_name is liu, the same as username.
  EXPECT_EQ(link(), host + "/mobilepay/order?agent=zad&game=zad&server_id=9&username=liu&login_name=liu&amount=100" +
                        "&paytype=zad&cardtype=7&sign=" + signOf("zadzad9liuliu100zad7", "payment.order_salt") +
                        "&month_card_type=-1");

  GlobelValue::current_chanel_flag = "lewan";
  r.java().answer("getVornPw", "p#w");
  web.answer("/logincheck", {kAccepted});
  // The accepted check now supplies A77 as the login name, and p#w is escaped in the link but
  // signed plain.
  const std::string end = "&privatefield=p%23w&sign=" + signOf("lewanzad9A77liu100lewan7p#w", "payment.order_salt");
  for (int monthCard : {-1, 2}) {
    openPanel(monthCard).tap("快捷支付");
    answered();
    EXPECT_TRUE(link().ends_with(end + (monthCard == 2 ? "&month_card_type=2" : ""))) << link();
  }
}

TEST_F(Payment, APanelThatHasGoneOpensNothing) {
  web.hold();
  openPanel().tap("快捷支付").find<PayChannel>()->removeFromParent();
  EXPECT_FALSE(r.waiting());
  web.release();
  EXPECT_EQ(answered().java().timesCalled("toPay"), 0);
}

TEST_F(Payment, TheFormNeedsItsAmounts) {
  web.answer("/amountlist", {.body = "[1,2]", .status = 500});
  openPanel().tap("充值卡");
  EXPECT_TRUE(answered().find<PayChannel>());
  // A good body cut off after 40 bytes counts as a failure, like the status 500 above: the panel
  // stays, and he can tap again.
  web.answer("/amountlist", {.body = kAmounts, .breakOffAfter = 40});
  r.tap("充值卡");
  EXPECT_TRUE(answered().find<PayChannel>());

  web.answer("/amountlist", {kAmounts});
  r.tap("充值卡");
  EXPECT_TRUE(answered().sees("10元 : 100黄金"));
  EXPECT_FALSE(r.find<PayChannel>() || r.waiting());
  EXPECT_EQ(web.last().body, "game=zad&paytype=szf&cardtype=1&sign=" + signOf("zadszf1", "payment.service_salt"));

  // Amounts that cannot be read leave nothing to choose, so confirming must fail without a link.
  r.tap("c52").show(make<PayMobile>(4, "nothing")).tapAt(kAmountBox).tapAt({5, 5}).tapAt(kConfirm);
  EXPECT_TRUE(r.sees("pay.text20"));
  EXPECT_EQ(link(), "");
}

TEST_F(Payment, AWalletOpensItsLinkOnceForTheChosenAmount) {
  EXPECT_FALSE(openForm(4).sees("pay.text12"));
  r.tapAt(kAmountBox).snapshot("amounts");
  EXPECT_FALSE(r.sees("500元 : 5000黄金"));
  r.drag({430, 100}, {430, 260}).run(1);
  EXPECT_TRUE(r.sees("a363")) << "a drag chooses nothing";
  r.tap("500元 : 5000黄金").tapAt(kConfirm).tapAt(kConfirm);
  EXPECT_EQ(r.java().timesCalled("toPay"), 1);
  EXPECT_TRUE(link().ends_with("&amount=500&paytype=tenmobile&sign=" +
                               signOf("zadzad9liuliu500tenmobile", "payment.order_salt")));
  // The block on a second confirm is timed: after three seconds the same form may open its link
  // again.
  EXPECT_EQ(r.run(3).tapAt(kConfirm).java().timesCalled("toPay"), 2);
}

TEST_F(Payment, ACardIsSentOnce) {
  // Debug output is on so that the check at the end, that the card number is not logged, means
  // something.
  logs::setDebug(true);
  EXPECT_TRUE(openForm(1).tapAt(kConfirm).sees("pay.text21"));
  EXPECT_TRUE(r.tapAt(kNumberField).type("55").tapAt(kConfirm).sees("pay.text22"));
  web.hold();
  // Typing goes on after the 55 already entered, which makes the number 5566.
  enterCard("66").tapAt(kConfirm).tapAt(kConfirm);
  EXPECT_FALSE(r.sees("p&1"));

  go(make<Scene>(), {.fade = 0});
  r.settle();
  EXPECT_TRUE(openForm(1).tapAt(kConfirm).waiting()) << "a new form waits for the order that is out";
  web.release();
  EXPECT_TRUE(answered().sees("pay.text19"));
  r.snapshot("card").tapAt(kConfirm);
  answered();
  ASSERT_EQ(web.requests().size(), 1u);
  // cardinfo is amount, number and password joined by @; the & of the password is %26 in the body
  // and plain in the signature.
  EXPECT_EQ(web.last().body,
            "agent=zad&game=zad&server_id=9&username=liu&login_name=liu&amount=10&paytype=szfmobile&cardtype=1"
            "&cardinfo=10@5566@p%261&sign=" +
                signOf("zadzad9liuliu10szfmobile110@5566@p&1", "payment.service_salt"));
  EXPECT_FALSE(r.logged("5566"));
}

TEST_F(Payment, TheAnswerToAnEarlierCardIsNotTakenForTheNext) {
  // Only the card numbered 1 is accepted; the other gets status 12 in a broken body. The second
  // form must therefore show a failure although the first order succeeds.
  web.answerWith("/order", [](const WebServer::Request& request) {
    return WebServer::Response{request.body.find("@1@") != std::string::npos ? kAccepted : R"({"status":12,})"};
  });
  web.hold();
  openForm(0);
  enterCard("1").tapAt(kConfirm).find<PayMobile>()->removeFromParent();
  openForm(0);
  enterCard("2").tapAt(kConfirm);
  web.release();
  EXPECT_TRUE(answered().sees("pay.text20"));
}

TEST_F(Payment, ALostAnswerIsAFailureAndOnlyThePlayerTriesAgain) {
  settings::set("web.timeoutSeconds", "2");  // long enough for a busy machine to get the order out
  web.hold();
  openForm(0);
  enterCard("1").tapAt(kConfirm);
  EXPECT_TRUE(answered().sees("pay.text20"));
  // Five more seconds without a second request show that nothing is sent again by itself. The form
  // keeps the card, so a tap on confirm is enough to try again below.
  EXPECT_FALSE(r.run(5).waiting());
  EXPECT_EQ(web.requests().size(), 1u);

  settings::set("web.timeoutSeconds", "15");
  web.release();
  r.tapAt(kConfirm);
  EXPECT_TRUE(answered().sees("pay.text19"));
}
