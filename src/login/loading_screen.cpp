/*
 * Runs the wait between the connect and the game: a timer moves the bar and watches two global
 * results, the state of the tables and the outcome of the login. A tick moves the bar first, then
 * looks at the tables and last at the login; a failed download stops the timer before either is
 * looked at. A flag lets the link be taken care of once per screen, whichever path gets there
 * first. Once the login has an outcome, the player goes on to role creation, the choice of role or
 * the city. The chosen server must be in GameUserData before the screen is made.
 */
#include "login/loading_screen.h"

#include "config/loading.h"
#include "config/xml_config.h"
#include "login/login_tools.h"
#include "net/my_thread.h"
#include "net/sdk_calls.h"
#include "platform/java_tools.h"
#include "state/channel.h"
#include "state/store/device.h"
#include "state/store/login.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/kit.h"
#include "ui/resources/get_file.h"
#include "ui/widgets/animation_maker.h"

namespace login {
namespace {

constexpr float kTickSeconds = 0.01f;
constexpr int kFirstShownStep = 20;
constexpr int kRunnerFrames = 8;
// Eight frames in 0.8 seconds give 0.1 seconds a frame. The lag puts the figure 66 units to the
// left of the bar's end.
constexpr float kRunnerCycleSeconds = 0.8f, kRunnerLag = 66;

// Stores the version name, not a yes or no, so a new version counts as unchecked until this has
// run for it.
void markFilesChecked() { JavaTools::useJavaMethod("setIsNeedCheck", DeviceStore::gameVersionName); }

const Door kDoor = sceneDoor("CCGameResLoading", [](const Open&) -> Node* { return make<CCGameResLoading>(); });

}  // namespace

CCEnterProgress::CCEnterProgress() {
  Sprite* groove = picture(this, "b20.png", {400, 79});
  bar_ = picture(groove, "b21.png", {30, groove->height() / 2}, kLeft);
  fullSize_ = bar_->contentSize();

  runner_ = picture(groove, "LOADING_01.png", {});
  runner_->setScaleY(2);
  runner_->runAction(act::forever(act::animate(AnimationMaker::getAnimationByFrame(
      "LOADING_", "UI/loading1.plist", kRunnerFrames, kRunnerCycleSeconds / kRunnerFrames))));
  placeRunner(fullSize_.width, 0);

  fitToScreen(this);
  setVisible(false);
}

void CCEnterProgress::placeRunner(float barWidth, float rise) {
  runner_->setPosition(bar_->position() + Vec{barWidth - kRunnerLag, rise});
}

void CCEnterProgress::setStep(float percent, bool secondPhase) {
  setVisible(true);
  // The lower bound keeps a sliver visible at step 0. With a bar 500 wide, 40 shows 200 units, and
  // 100 shows 495 in the first phase but 500 in the second.
  const int width = std::clamp(percent, 1.f, secondPhase ? 100.f : 99.f) * fullSize_.width / 100;
  bar_->showLeftPart({width, fullSize_.height});
  placeRunner(width, 3);
}

CCGameResLoading::CCGameResLoading() {
  LoginStore::s_isClassicVersion = GameUserData::s_serverInfo.getServerInfo(GameServerInfo::kClassic) == "1";
  const Vec scale = screenScale();
  picture(this, "UI/i_09_normal.png", winSize().centre())->setScaleXY(scale.x, scale.y);
  bar_ = add(make<CCEnterProgress>(), {});

  auto* version = add(make<BitmapLabel>("V" + DeviceStore::gameVersionName, "fonts/ver-hd.fnt"), Vec{700, 30} * scale);
  version->setScale(0.5f);
  version->setVisible(false);
  Label* hint = label(this, "resdownload.text4", {winSize().width / 2, 77 * scale.y}, 16, {51, 204, 0});
  hint->setScaleXY(scale.x, scale.y);
  hint->setVisible(false);

  setBackKeyEnabled(true);
  schedule(&CCGameResLoading::loadingStep, kTickSeconds);
}

void CCGameResLoading::loadingStep(float) {
  const int loaded = CCGameXmlConfig::loadSteps;
  // Below 20 loaded steps the bar stays at its start; after that it climbs by one a tick and never
  // passes what is loaded. If 20 steps are in at once, it still takes 20 ticks to show them.
  shownStep_ = loaded < kFirstShownStep ? 0 : std::min<float>(shownStep_ + 1, loaded);
  bar_->setStep(shownStep_, false);

  if (CCGameXmlConfig::s_isDownloadFailed) {
    unschedule(&CCGameResLoading::loadingStep);
    notice("pretext.entergame.text5", 100, this);
    return;
  }
  followTables();
  followLogin();
}

// The server may have given up on a phone that took long over the tables: that link is made anew without asking.
void CCGameResLoading::followTables() {
  // The tick that first sees the tables loaded only notes it; the next one moves the state to
  // kXmlSceneMade and goes on to the link.
  if (xml_load_status == kXmlLoaded) {
    xml_load_status = kXmlSeenLoaded;
    return logDebug("xml load success,create scene");
  }
  // Tables are loaded from the first connect on; if that failed, they would be waited for in vain.
  const bool neverConnected = MyThread::isConnectedEnd && !MyThread::isConnected;
  if (xml_load_status == kXmlSeenLoaded) xml_load_status = kXmlSceneMade;
  // The flag is set only when the first part lets the check through, so waiting ticks don't use up
  // the one attempt.
  if ((xml_load_status != kXmlSceneMade && !neverConnected) || std::exchange(linkChecked_, true)) return;
  if (MyThread::isSocketOk) return watchLink();
  loginManager().loginDebug(GameUserData::s_loginname, GameUserData::s_serverInfo,
                            {this, &CCGameResLoading::connectCallback});
}

void CCGameResLoading::connectCallback(bool ok, int) {
  if (ok) return watchLink();
  notice("pretext.login.text13", 50, this);
}

void CCGameResLoading::watchLink() {
  watcher_ = add(make<CCSocketErrorLayer>(), {});
  // The reconnect may succeed after the login was answered and the timer stopped; the watcher must
  // not wait for a login then.
  if (isScheduled(&CCGameResLoading::loadingStep)) watcher_->awaitLogin();
}

void CCGameResLoading::followLogin() {
  const Outcome outcome = login::outcome();
  if (outcome == Outcome::None) return;
  unschedule(&CCGameResLoading::loadingStep);
  // The watcher is a weak reference: it may not have been made yet, or may have closed by itself.
  if (watcher_) watcher_->loginAnswered();
  markFilesChecked();
  if (outcome == Outcome::NoRole) return goToCreation();
  if (outcome == Outcome::SeveralRoles) {
    // The login can be answered before the tables are ready, and then nobody watches the link yet.
    // Setting the flag here also keeps it from being done twice.
    if (!std::exchange(linkChecked_, true)) watchLink();
    return openRoleChoice(this);
  }
  storeAccount();
  SdkCalls::reportRole(SdkCalls::kRoleEntered);
  if (onChannel({"ZADdhorbd", "360tg", "dangle"})) SdkCalls::reportRole(SdkCalls::kRoleEntered);
  goToCity();
}

void CCGameResLoading::fileCheck(float) {
  // Handles one file a tick, so a long list doesn't hold up the screen. The index moves on before
  // the checks, and the first missing record marks the end of the list.
  const XmlRecord file = config::table(XML_NAME::XmlFiles).children("File")[fileIndex_++];
  if (!file) {
    unschedule(&CCGameResLoading::fileCheck);
    return markFilesChecked();
  }
  const std::string name = file.text("name");
  if (GetFile::FileExist(name, files::storageRoot(), DeviceStore::s_isNeedCheck != DeviceStore::gameVersionName))
    return;
  JavaTools::useJavaMethod("CopySingleFile", name);
  GetFile::s_gameFileMd5Checked[name] = true;
}

void CCGameResLoading::waitGetPayType(float) {
  // Asks again on each tick until the call returns true.
  if (CCGameHttp::sharedGameHttp()->getPelmarUseOurPay(GameUserData::s_serverInfo.id())) {
    unschedule(&CCGameResLoading::waitGetPayType);
  }
}

void CCGameResLoading::onBackKey() { onBackBeforeGame(this, on360Channel() || onChannel({"zadraroziru"})); }

void CCGameResLoading::onOk(bool) { quitThroughSdk(); }
void CCGameResLoading::onComfirm() { director().end(); }

}  // namespace login
