#include "host/phone/outside.h"

#include <regex>

#include "host/phone/java_side.h"
#include "platform/threads.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace {

using Pay = std::function<void(int gold, int what)>;

constexpr int kLineTag = 0x7e11, kLineZ = 100'000, kGoldOfAYuan = 10, kUsualYuan = 30, kMostYuan = 100'000;
constexpr float kLineSeconds = 5, kLineHeight = 30;
constexpr size_t kPurchaseArgument = 4, kAmountArgument = 5;  // of payFromSdk, the only call that has so many

constexpr const char* kPayments[] = {"paySDK",         "payFromSdk", "pay_baiduSdk", "pay3sdk",
                                     "useOtherPaySDK", "openPaySdk", "toPayYuenan"};
constexpr const char* kShares[] = {"battleShare",  "qqShared",       "sinaShared",       "renrenShared",
                                   "qqSharedNode", "sinaSharedNode", "renrenSharedNode", "kakaoStory"};

void say(const std::string& line) {
  logInfo("%s", line.c_str());
  Scene* scene = runningScene();
  if (!scene) return;
  scene->removeChildByTag(kLineTag);
  const float height = kLineHeight * screenScale().y;
  auto* strip = scene->add(make<ColourLayer>(kBlack, 220), {0, winSize().height / 4}, kLineZ, kLineTag);
  strip->setContentSize({winSize().width, height});
  label(strip, line, {winSize().width / 2, height / 2}, 16, kWhite)->setScale(screenScale().y);
  strip->runAction(act::sequence({act::delay(kLineSeconds), act::remove()}));
}

void takePayment(int yuan, int what, const Pay& pay) {
  const int gold = kGoldOfAYuan * (yuan > 0 ? std::min(yuan, kMostYuan) : kUsualYuan);
  say(pay ? strf("手机上将在此付款；这里免费，送上黄金%d。", gold) : "手机上将在此付款。");
  if (pay) pay(gold, what);
}

// A query, and the path of the payment page, name the account.
void open(const std::string& link, const Pay& pay) {
  static const std::regex kReport(R"(http://([^/]+)/BattleReport/\w+/(\w+)\.dat)");
  if (std::smatch parts; std::regex_match(link, parts, kReport)) {
    playReport({.id = parts[2], .host = parts[1]});
  } else if (link.find("/Mobpay/") != link.npos) {
    takePayment(0, 0, pay);
  } else {
    say("手机上将打开 " + link.substr(0, link.find('?')));
  }
}

}  // namespace

void showWhatLeavesTheGame(JavaSide& phone, Pay pay) {
  const auto on = [&](const char* method, std::function<void(const java::Call&)> act) {
    phone.answerWith(method, [act](const java::Call& call) {
      threads::onMain([act, call] { act(call); });
      return std::string();
    });
  };
  for (const char* method : {"toPay", "toUrl"}) on(method, [pay](auto& call) { open(call.text(), pay); });
  on("openAgent", [](auto&) { say("手机上将打开代理商页面。"); });
  on("showMsg", [](auto& call) { say(call.text()); });
  on("openDocument", [](auto&) { say("手机上将显示这份文件。"); });
  for (const char* method : kShares) on(method, [](auto&) { say("手机上将分享此内容。"); });
  for (const char* method : kPayments) {
    on(method, [pay](auto& call) {
      takePayment(std::atoi(call.text(kAmountArgument).c_str()), std::atoi(call.text(kPurchaseArgument).c_str()), pay);
    });
  }
}
