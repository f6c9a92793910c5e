#include "net/sdk_calls.h"

#include "net/my_thread.h"
#include "platform/java.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "protocol/account.h"
#include "state/channel.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/user_data.h"

namespace {

using Text = SdkCalls::Text;
using Arguments = std::vector<java::Value>;
using Lines = std::initializer_list<std::string>;

/// Where a call writes, and what it says when the method is missing and when it is over.
struct Voice {
  void (*log)(const char*, ...);
  const char* missing = "jni:此函数不存在";
  const char* done = "jni-java函数执行完毕";
};
constexpr Voice kDebug{logDebug};
constexpr Voice kBrief{.log = logInfo, .done = nullptr};

bool call(const char* method, Arguments arguments, Lines whenFound, const Voice& voice = kDebug) {
  const bool found = java::call(java::kMainGame, method, std::move(arguments)).has_value();
  if (found)
    for (Text line : whenFound) voice.log("%s", line.c_str());
  else
    voice.log("%s", voice.missing);
  if (voice.done) voice.log("%s", voice.done);
  return found;
}

std::string roleName() { return GlobelValue::accinfo.roleName; }

}  // namespace

void SdkCalls::openCenterSdk() {
  call("openCenterSdk", {}, {"openCenterSdk"}, {logInfo, "jni:openCenterSdk 此函数不存在", nullptr});
}

void SdkCalls::changeAccSdk() {
  call("changeAccSdk", {}, {"changeAccSdk"}, {logInfo, "jni:changeAccSdk 此函数不存在", nullptr});
}

void SdkCalls::SdkAccountlogout() { call("SdkAccountLogout", {}, {"logoutFromSdk"}, kBrief); }

void SdkCalls::logoutFromSdk() { call("logoutFromSdk", {}, {"logoutFromSdk"}, kBrief); }

void SdkCalls::resetFloaticon(int flag) {
  constexpr int kGameAgent = 110;
  logDebug("__ZAD_GAME_AGENT__:%d,flag:%d", kGameAgent, flag);
  call("resetFloaticon", {flag}, {"进入resetFloaticon"});
}

void SdkCalls::sendExtInfoToServer(Text first, Text second, Text third, Text fourth, Text fifth, Text sixth,
                                   Text seventh, Text kind) {
  logDebug("flag=%s", GlobelValue::current_chanel_flag.c_str());
  Arguments texts{first, second, third, fourth, fifth, sixth};
  if (on360Channel())
    texts.push_back(kind);
  else if (onChannel({"zadraroziru", "zadayw", "zadshouyou", "zadyxfan", "zadTV"}))
    texts.insert(texts.end(), {seventh, kind});
  call("sendExtInfoToServer", texts, {"sendExtInfoToServer 此函数存在"},
       {logDebug, "jni:sendExtInfoToServer 此函数不存在"});
}

void SdkCalls::reportRole(RoleEvent event) {
  using std::to_string;
  sendExtInfoToServer(MyThread::SERVER_ID, MyThread::SERVER_NAME, to_string(player::myId()), roleName(),
                      to_string(player::cityLevel()), to_string(GlobelValue::accinfo.reportValue),
                      to_string(player::vip()), to_string(event));
}

void SdkCalls::shareRenrenNode(Text text) {
  call("renrenSharedNode", {text}, {"进入jstrShareRenren支付平台", strf("jstrShareRenren=%s", text.c_str())});
}

void SdkCalls::shareSinaNode(Text text) {
  call("sinaSharedNode", {text}, {"进入jstrShareSina支付平台", strf("jstrShareSina=%s", text.c_str())});
}

void SdkCalls::shareQQNode(Text text) {
  call("qqSharedNode", {text}, {"进入jstrShareQQ支付平台", strf("jstrShareQQ=%s", text.c_str())});
}

void SdkCalls::paySDK() { call("paySDK", {}, {"进入支付平台"}, kBrief); }

void SdkCalls::payFromSdk(Text payType, Text amount) {
  Text account = GameUserData::s_vornId, loginName = GameUserData::s_loginname, role = roleName();
  call("payFromSdk", {account, MyThread::SERVER_ID, loginName, role, payType, amount},
       {"进入payFromSdk支付平台",
        strf("UserName=%s,ServerId=%s,LoginName=%s,roleName=%s,payType=%s,payMoney=%s", account.c_str(),
             GameUserData::s_serverId.c_str(), loginName.c_str(), role.c_str(), payType.c_str(), amount.c_str())});
}

void SdkCalls::payBaiduSdk() {
  Text user = MyThread::username, server = MyThread::SERVER_ID, loginName = GameUserData::s_loginname;
  call("pay_baiduSdk", {user, server, loginName},
       {"进入Baidu支付平台",
        strf("VornBaiduSdk UserName=%s,ServerId=%s,loginname=%s", user.c_str(), server.c_str(), loginName.c_str())},
       {.log = logDebug, .done = "jni-java函数执行完毕 "});
}

void SdkCalls::useOtherPaySDK(Text accountId, Text serverId, Text userName) {
  call("useOtherPaySDK", {accountId, serverId, userName}, {"jni:useOtherPaySDK 此函数存在"},
       {logDebug, "jni:useOtherPaySDK 此函数不存在", "jni-java useOtherPaySDK 函数执行完毕"});
}

void SdkCalls::paySDKPassInfo(Text extra) {
  Arguments texts{MyThread::username, MyThread::SERVER_ID};
  if (!extra.empty()) texts.push_back(extra);
  if (call("pay3sdk", texts, {"进入第三方支付平台"}, kBrief))
    logDebug("UserName=%s,ServerId=%s", MyThread::username.c_str(), MyThread::SERVER_ID.c_str());
  logInfo("%s", kDebug.done);
}

void SdkCalls::toPay(Text link) { call("toPay", {link}, {"jni:此函数存在"}); }

void SdkCalls::toPayYuenan() {
  JavaTools::setInfo("setZadLoginName", GameUserData::s_loginname);
  JavaTools::setInfo("setZadRoleName", roleName());
  JavaTools::setInfo("setZadServerId", MyThread::SERVER_ID);
  JavaTools::setInfo("setZadGoldenCoins", std::to_string(player::gold()));
  call("toPayYuenan", {std::string()}, {"jni:此函数存在"});
}
