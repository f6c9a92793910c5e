/*
 * Watches the link and an outstanding login, and puts the same question to the player for either
 * trouble. `checkSocketStatus` polls for a lost link, while `awaitLogin` starts a timer that
 * `loginAnswered` stops. `asked_` marks a loss already handled, and `overdueQuestion_` holds a box
 * that a late answer may still take back. The answer leads to `logInAgain` or ends the program.
 */
#include "ui/dialog/socket_error_layer.h"

#include "net/login_trouble.h"
#include "net/my_thread.h"
#include "net/web/result_texts.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "state/store/device.h"
#include "state/user_data.h"
#include "ui/kit/kit.h"

namespace {

constexpr float kCheckSeconds = 0.5f;
constexpr int kQuestionZ = 15000, kCoverZ = 10000;
constexpr int kQuestionTag = 15000;

void tellOfServer(const std::string& what) {
  tellLoginTrouble(strf("%s:%d %s", MyThread::SERVER_IP.c_str(), MyThread::SERVER_PORT, what.c_str()));
}

}  // namespace

CCSocketErrorLayer::CCSocketErrorLayer() { fitToScreen(this); }

void CCSocketErrorLayer::onEntranceFinished() {
  Layer::onEntranceFinished();
  // Once a loss has been asked about, entering again must not start the polling anew.
  if (!asked_) schedule(&CCSocketErrorLayer::checkSocketStatus, kCheckSeconds);
}

void CCSocketErrorLayer::checkSocketStatus(float) {
  if (MyThread::isSocketOk) return;
  unschedule(&CCSocketErrorLayer::checkSocketStatus);
  // A login timer still running means that the link went down before the login was answered. The
  // timer may stay: `loginOverdue` returns early once `asked_` is set.
  if (isScheduled(&CCSocketErrorLayer::loginOverdue)) {
    tellOfServer("closed the link during the login: check link.signing_constant and cipher.key");
  }
  asked_ = true;
  // Only the handle is dropped, not the box, so a later `loginAnswered` can't take the question
  // away.
  overdueQuestion_ = nullptr;  // if it is up, it now stands for the loss
  CCProgress::closeProgress();  // its answer won't come, and it would lie over the question
  showQuestion();
}

void CCSocketErrorLayer::awaitLogin() {
  schedule(&CCSocketErrorLayer::loginOverdue, settings::number("login.answer_wait"));
}

void CCSocketErrorLayer::loginOverdue(float) {
  // One shot is enough, and a scheduled method would otherwise be called again.
  unschedule(&CCSocketErrorLayer::loginOverdue);
  if (asked_) return;
  tellOfServer("gave no answer to the login in " + settings::text("login.answer_wait") + " s");
  // `asked_` stays false, so the polling goes on and can still notice a loss. If another question
  // is up already, this becomes null and `loginAnswered` leaves that one alone.
  overdueQuestion_ = showQuestion();
}

void CCSocketErrorLayer::loginAnswered() {
  unschedule(&CCSocketErrorLayer::loginOverdue);
  if (overdueQuestion_) overdueQuestion_->removeFromParent();
}

Node* CCSocketErrorLayer::showQuestion() {
  if (runningScene()->childByTag(kQuestionTag)) return nullptr;  // a window may have brought a second watcher along
  auto* box = make<CCOKDialog>(this, false);
  box->setOnCancel(this);
  box->setStr(gameText("notice.socket.error"));
  runningScene()->addChild(box, kQuestionZ, kQuestionTag);
  return box;
}

void CCSocketErrorLayer::onOk(bool) {
  // On other channels the login starts at once. On this one the cover goes up and the SDK is asked
  // first; `waitLoginRes` goes on to `logInAgain` if the result is good.
  if (DeviceStore::current_chanel_flag != "zadyxfan") return logInAgain();
  picture(this, "UI/i_09_normal.png", kScreenCentre, kCentre, kCoverZ);
  JavaTools::getInfo("loginSdk");
}

void CCSocketErrorLayer::onCancel() { director().end(); }

void CCSocketErrorLayer::waitLoginRes(bool ok, int code) {
  if (ok) return logInAgain();
  CCProgress::closeProgress();
  GameUserData::s_vornId.clear();
  GameUserData::s_loginType = GameUserData::kMakerLogin;
  notice(loginFailureKey(code), 60, this);
}

void CCSocketErrorLayer::logInAgain() {
  // A wait for an answer of the lost link would keep the next scenes from showing their own.
  CCProgress::closeProgress();
  // This may destroy the layer, so nothing after it may use a member.
  removeFromParent();
  go(kReloginScene, {.fade = 0});
}
