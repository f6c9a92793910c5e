/*
 * Runs the splash screen as a chain of timed steps, from the first picture to the login entry. A
 * scheduled step repeats until it is unscheduled, so a step takes itself off before it schedules
 * the next. Most channels go straight on after one picture; four named ones first look for an SDK
 * account and, if there is none, start the login and poll for its result.
 */
#include "app/launch_layer.h"

#include "net/web/game_http.h"
#include "platform/java_tools.h"
#include "state/channel.h"
#include "state/store/device.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace {

constexpr float kPlainSplashSeconds = 2, kSplashSeconds = 3, kSdkPollSeconds = 2, kLastLookSeconds = 1;
constexpr const char* kTipsPicture = "UI/i_02.png";

bool sdkHasAccount() { return !JavaTools::getInfo("getAccountInfo").empty(); }

const Door kDoor = sceneDoor("CCGameLanch", [](const Open&) -> Node* { return make<CCGameLanch>(); });

}  // namespace

CCGameLanch::CCGameLanch() {
  logDebug("CCGameLanch");
  changeBackMap1();
  const std::string device = JavaTools::getInfo("getDeveiceId"), address = JavaTools::getInfo("getLocalIPStr");
  CCGameHttp::sharedGameHttp()->sendEquipInfo(device, address, DeviceStore::current_chanel_flag);
  fitToScreen(this);
}

void CCGameLanch::addSplash(const char* file) { picture(this, file, {}, kBottomLeft); }

void CCGameLanch::changeBackMap1(float) {
  logDebug("changeBackMap1");
  logDebug("current_chanel_flag%s", DeviceStore::current_chanel_flag.c_str());
  unschedule(&CCGameLanch::changeBackMap1);
  addSplash("UI/i_03.png");
  if (onChannel({"xiongmaowan"})) addSplash("UI/i_01_Indonesia.png");
  // On "xiaoqi" without an account, the login starts after 3 seconds. If the first poll finds the
  // account, the game goes on after 3 + 2 + 1 = 6 seconds; with an account from the start, after 3
  // + 1 = 4.
  if (onChannel({"zadxq", "zadyxfan", "xiaomi", "xiaoqi"})) {
    schedule(&CCGameLanch::changeBackMap2, kSplashSeconds);
  } else {
    schedule(&CCGameLanch::changeSence, kPlainSplashSeconds);
  }
}

void CCGameLanch::changeBackMap2(float) {
  logDebug("changeBackMap2");
  unschedule(&CCGameLanch::changeBackMap2);
  if (onChannel({"zadyxfan"})) picture(this, "UI/crash_screen.png", kScreenCentre);
  if (sdkHasAccount()) {
    schedule(&CCGameLanch::changeSence, kLastLookSeconds);
  } else if (onChannel({"xiaoqi", "zadxq"})) {
    loginsdk();
  } else {
    schedule(&CCGameLanch::loginsdk, kSplashSeconds);
  }
}

void CCGameLanch::loginsdk(float) {
  unschedule(&CCGameLanch::loginsdk);
  // Called for its effect; the answer is dropped, and the account is looked up by check_loginsdk
  // instead.
  JavaTools::getInfo("loginSdk");
  schedule(&CCGameLanch::check_loginsdk, kSdkPollSeconds);
}

void CCGameLanch::check_loginsdk(float) {
  // Returning without unscheduling is what keeps the poll going.
  if (!sdkHasAccount()) return;
  unschedule(&CCGameLanch::check_loginsdk);
  schedule(&CCGameLanch::changeSence, kLastLookSeconds);
}

void CCGameLanch::changeSence(float) {
  logDebug("changeSence");
  unschedule(&CCGameLanch::changeSence);
  go("CCGameEnter"_door, {.fade = 0});
}

void CCGameLanch::changeShowTips(float) {
  unschedule(&CCGameLanch::changeShowTips);
  addSplash(kTipsPicture);
  schedule(&CCGameLanch::changeSence, kSplashSeconds);
}

void CCGameLanch::changeBackMap(float) {
  addSplash(kTipsPicture);
  schedule(&CCGameLanch::changeBackMap1, kSplashSeconds);
}

// An empty answer means waiting on. Both "true" and "false" lead to the login entry; other text is
// shown as a notice, and confirming that ends the game.
void CCGameLanch::checkService(float) {
  const std::string& answer = CCGameHttp::checkServerEnd;
  if (answer.empty()) return;
  unschedule(&CCGameLanch::checkService);
  if (answer == "true" || answer == "false") return changeSence();
  notice(answer, 50, this);
}

void CCGameLanch::onComfirm() { director().end(); }
