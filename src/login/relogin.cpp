/*
 * Drops the link to the game server, logs in again and moves on to the city, the creation of a
 * role or a choice of roles. The scene holds the working layer and a waiting panel; the layer runs
 * two timers, one to start the login and one to poll for its outcome. On channels that log in
 * through an SDK the work passes to the CCGameLanch scene instead. CCReloginLayer follows the same
 * pattern with MyThread::reInit() and the Answers flags.
 */
#include "login/relogin.h"

#include "engine/audio.h"
#include "login/login_tools.h"
#include "net/my_thread.h"
#include "platform/java_tools.h"
#include "state/answers.h"
#include "state/channel.h"
#include "state/store/login.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/kit.h"

namespace login {
namespace {

constexpr float kPollSeconds = 0.1f;

bool logsInThroughSdk() {
  return onChannel(
      {"zadhuawei", "zadkp", "zadxq", "xiaoqi", "ZADdhorbd2", "zadayw", "muzhi", "zadraroziru", "zadyxfan"});
}

void addBackdrop(Node* layer) {
  picture(layer, "UI/i_09_normal.png", kScreenCentre);
  fitToScreen(layer);
}

const Door kScene = door<CCGameChanglePlayerSence>(kReloginScene);
const Door kOlder = sceneDoor("CCReloginLayer", [](const Open&) -> Node* { return make<CCReloginLayer>(); });

}  // namespace

CCGameChanglePlayerSence::CCGameChanglePlayerSence() {
  audio::stopMusic();
  director().dropUnusedTextures();
  addChild(make<CCGameChangePlayer>(this));
  auto* waiting = add(make<CCProgress>(), {0, -100});
  waiting->setText("loading.text2");
  waitingLayer_ = waiting;
}

void CCGameChanglePlayerSence::stopWaiting() {
  // The panel may have been closed already, so the weak reference is tested first.
  if (waitingLayer_) waitingLayer_->removeFromParent();
}

CCGameChangePlayer::CCGameChangePlayer(CCGameChanglePlayerSence* scene) : scene_(scene) {
  addBackdrop(this);
  GameUserData::s_bindServerInfo.clear();
  forgetOutcome();
  schedule(&CCGameChangePlayer::relogin, kPollSeconds);
  schedule(&CCGameChangePlayer::loadingStep, kPollSeconds);
}

void CCGameChangePlayer::relogin(float) {
  // A scheduled method repeats, so it takes itself off to run once. This also allows loadingStep()
  // to act, which ignores outcomes while relogin() is still due.
  unschedule(&CCGameChangePlayer::relogin);
  MyThread::disConnectSocket();
  MyThread::reSetData();
  forgetOutcome();  // the old link may have answered since this layer was made
  if (logsInThroughSdk()) return schedule(&CCGameChangePlayer::huaweirelogin, kPollSeconds);
  loginManager().connectServer({this, &CCGameChangePlayer::connectServerRes});
}

void CCGameChangePlayer::connectServerRes(bool ok, int) {
  if (!ok) {
    // The notice gets this layer as its receiver, and onComfirm() ends the game.
    notice("pretext.entergame.text3", 100, this);
    return;
  }
  watcher_ = add(make<CCSocketErrorLayer>(), {});
  // The login may be answered before this callback runs. loadingStep() is then off the schedule,
  // and a watcher told to wait would get no loginAnswered() from it.
  if (isScheduled(&CCGameChangePlayer::loadingStep)) watcher_->awaitLogin();
}

void CCGameChangePlayer::huaweirelogin(float) {
  unschedule(&CCGameChangePlayer::huaweirelogin);
  go("CCGameLanch", {.fade = 0});
  JavaTools::setInfo("gameBegin", "__");
}

void CCGameChangePlayer::loadingStep(float) {
  const Outcome outcome = login::outcome();
  if (outcome == Outcome::None || isScheduled(&CCGameChangePlayer::relogin)) return;
  unschedule(&CCGameChangePlayer::loadingStep);
  if (watcher_) watcher_->loginAnswered();
  CCProgress::closeProgress();
  if (outcome == Outcome::NoRole) return goToCreation();
  if (outcome == Outcome::SeveralRoles) {
    // This scene stays up behind the choice of role, so its waiting panel has to go.
    scene_->stopWaiting();
    return openRoleChoice(this);
  }
  LoginStore::s_isClassicVersion = GameUserData::s_serverInfo.getServerInfo(GameServerInfo::kClassic) == "1";
  storeAccount();
  goToCity();
}

void CCGameChangePlayer::onComfirm() { director().end(); }

CCReloginLayer::CCReloginLayer() {
  addBackdrop(this);
  // A flag still raised from an earlier login would make the first loadingStep() move on before
  // the new answer.
  Answers::clear(kNoRoleAnswer);
  Answers::clear(kRoleLoadedAnswer);
  schedule(&CCReloginLayer::relogin, kPollSeconds);
  schedule(&CCReloginLayer::loadingStep, kPollSeconds);
}

void CCReloginLayer::relogin(float) {
  unschedule(&CCReloginLayer::relogin);
  MyThread::reInit();
}

void CCReloginLayer::loadingStep(float) {
  const bool noRole = Answers::isRaised(kNoRoleAnswer);
  if (!noRole && !Answers::isRaised(kRoleLoadedAnswer)) return;
  unschedule(&CCReloginLayer::loadingStep);
  CCProgress::closeProgress();
  // If both flags are up, the missing role wins.
  noRole ? goToCreation() : goToCity();
}

}  // namespace login
