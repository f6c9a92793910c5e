/*
 * Checks what SdkCalls hands to the Java side of the phone, where JavaSide records the calls with
 * their texts and signatures. Player names and the server id are read from global account state
 * rather than passed in, so the payment test fills that state before its calls.
 */
#include "net/sdk_calls.h"

#include "host/phone/java_side.h"
#include "net/my_thread.h"
#include "protocol/account.h"
#include "state/globel_value.h"
#include "state/user_data.h"
#include "support/paths.h"

using Texts = std::vector<std::string>;

TEST(SdkCalls, EachChannelGetsTheRoleDataItKnows) {
  JavaSide java(paths::scratch(), paths::world());
  // 360tg goes without the seventh text, zad without the last two, zadTV gets all eight.
  for (const auto& [channel, texts] : {std::pair{"360tg", Texts{"1", "2", "3", "4", "5", "6", "8"}},
                                       {"zadTV", {"1", "2", "3", "4", "5", "6", "7", "8"}},
                                       {"zad", {"1", "2", "3", "4", "5", "6"}}}) {
    GlobelValue::current_chanel_flag = channel;
    SdkCalls::sendExtInfoToServer("1", "2", "3", "4", "5", "6", "7", "8");
    EXPECT_EQ(java.lastTexts("sendExtInfoToServer"), texts);
  }
}

TEST(SdkCalls, PaymentsNameThePlayerAndHisServer) {
  JavaSide java(paths::scratch(), paths::world());
  GameUserData::s_vornId = "account";
  GameUserData::s_loginname = "login";
  GlobelValue::accinfo.roleName = "role";
  MyThread::username = "user";
  MyThread::SERVER_ID = "7";
  SdkCalls::payFromSdk("2", "30");
  EXPECT_EQ(java.lastTexts("payFromSdk"), (Texts{"account", "7", "login", "role", "2", "30"}));
  SdkCalls::payBaiduSdk();
  EXPECT_EQ(java.lastTexts("pay_baiduSdk"), (Texts{"user", "7", "login"}));
  // Without extra data the overload with two strings is called, with it three texts are passed.
  SdkCalls::paySDKPassInfo("");
  EXPECT_EQ(java.calls("pay3sdk").at(0).signature, "(Ljava/lang/String;Ljava/lang/String;)V");
  SdkCalls::paySDKPassInfo("extra");
  EXPECT_EQ(java.lastTexts("pay3sdk"), (Texts{"user", "7", "extra"}));

  // Clears the record, so that the list below shows just this call and its order: the setters come
  // before the payment.
  java.forgetCalls();
  SdkCalls::toPayYuenan();
  Texts made;
  for (const java::Call& call : java.calls()) made.push_back(call.method + ":" + call.text());
  EXPECT_EQ(made, (Texts{"setZadLoginName:login", "setZadRoleName:role", "setZadServerId:7", "setZadGoldenCoins:0",
                         "toPayYuenan:"}));
}
