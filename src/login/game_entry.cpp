#include "login/game_entry.h"

#include "login/login_scene.h"
#include "login/login_tools.h"
#include "login/server_dialog.h"
#include "login/version_manager.h"
#include "platform/java_tools.h"
#include "platform/settings.h"
#include "state/channel.h"
#include "state/store/device.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_download.h"

namespace login {

using User = GameUserData;

namespace {

constexpr float kFailureShownSeconds = 5;

void showOnPhone(const char* key) { JavaTools::useJavaMethod("showMsg", gameText(key)); }

std::string channelPassword(const std::string& account) {
  return account + settings::text("login.channel_password_suffix");
}

void useChannelAccount() {
  User::s_vornId = loginManager().getLoginName();
  User::s_vornPw = channelPassword(User::s_vornId);
}

const Door kDoor = sceneDoor("CCGameEnter", [](const Open&) -> Node* { return make<CCGameEnter>(); });

}  // namespace

CCGameEnter::CCGameEnter() : background_(picture(this, "UI/i24.png", {}, kBottomLeft)) {
  auto* version = add(make<BitmapLabel>("V" + DeviceStore::gameVersionName, "fonts/ver-hd.fnt"), {700, 35});
  version->setScale(0.4f);
  version->setVisible(false);
  fitToScreen(this);
}

void CCGameEnter::onEntranceFinished() {
  Layer::onEntranceFinished();
  if (std::exchange(begun_, true)) return;
  setBackKeyEnabled(true);
  User::s_loginname = loginManager().getLoginName();
  // New roles and payments name his account. What is stored without a password is only a login name.
  const std::string password = loginManager().getVornPwd();
  User::s_vornId = password.empty() ? "" : loginManager().getVornId();
  // His login name leads to one role. He may have others under other names, which only the account service knows.
  User::s_vornPw = isKeptGuest(User::s_loginname) ? "" : password;
  User::s_isLogined = true;
  addChild(make<ColourLayer>(kBlack, 255));
  if (onChannel({"zadraroziru"})) DeviceStore::quillmar_channel = JavaTools::getInfo("getChannel");
  CCGameVersionManager::sharedVersionManager()->checkGameVersion({this, &CCGameEnter::checkUpdateRes});
}

bool CCGameEnter::mayGoOn(int retCode, bool needUpdate) {
  if (retCode != kServiceAnswered) {
    showOnPhone("pretext.entergame.text7");
    schedule(&CCGameEnter::endGame, kFailureShownSeconds);
    return false;
  }
  if (needUpdate) {
    runningScene()->removeChildByTag(CCResourceDownload::kTag);
    openWindow("CCGameUpdateInfoDialog", {.z = kDialogZ, .opener = this});
  }
  return !needUpdate;
}

void CCGameEnter::checkUpdateRes(int retCode, bool needUpdate, const UpdateInfo&) {
  if (mayGoOn(retCode, needUpdate)) openServerDialog();
}

void CCGameEnter::openServerDialog() {
  // Who has an account of the maker's own finds the way to it behind the cross. A channel's SDK has its own accounts.
  if (parent()) parent()->addChild(CCExchangeServiverDialog::beforeGame(!javaSays("isSdkLogoutEnd")), kDialogZ);
}

void CCGameEnter::endGame(float) {
  unschedule(&CCGameEnter::endGame);
  User::s_isLogined ? openServerDialog() : enterLogin(0);
}

void CCGameEnter::enterLogin(float) {
  unschedule(&CCGameEnter::enterLogin);
  CCNewLoginScene::show();
}

void CCGameEnter::onSkip() {
  showOnPhone("pretext.entergame.text8");
  CCNewLoginScene::show();
}

void CCGameEnter::onBackKey() { onBackBeforeGame(this, on360Channel()); }
void CCGameEnter::onOk(bool) { quitThroughSdk(); }
void CCGameEnter::onComfirm() { director().end(); }

// ---- The roads of particular channels.

void CCGameEnter::waitUpdateRes(int retCode, bool needUpdate, const UpdateInfo&) {
  if (!mayGoOn(retCode, needUpdate)) return;
  showOnPhone("pretext.entergame.text6");
  CCNewLoginScene::show();
}

void CCGameEnter::checkTengXunUpdateRes(int retCode, bool needUpdate, const UpdateInfo&) {
  if (!mayGoOn(retCode, needUpdate)) return;
  User::s_loginType = User::kMakerLogin;
  useChannelAccount();
  loginManager().loginGame({this, &CCGameEnter::waitTengXunLoginRes});
}

void CCGameEnter::acceptChannelAccount() {
  User::s_gameUserId = loginManager().getLoginName();
  User::s_gameUserPwd = channelPassword(User::s_gameUserId);
  User::s_isLogined = true;
}

void CCGameEnter::waitTengXunLoginRes(bool ok, int) {
  if (ok) {
    acceptChannelAccount();
    return openServerDialog();
  }
  useChannelAccount();
  loginManager().registGame({this, &CCGameEnter::waitRegisterRes});
}

void CCGameEnter::waitRegisterRes(bool ok, int code) {
  if (!ok) return logInfo("The channel's account could not be registered: %d", code);
  acceptChannelAccount();
  reportRegistration(User::s_gameUserId);
  openServerDialog();
}

void CCGameEnter::waitSdkLogin(float) {
  if (!JavaTools::getInfo("getIsSDKLoginEnd").empty()) unschedule(&CCGameEnter::waitSdkLogin);
}

void CCGameEnter::vnLoginListener(float) {
  if (!User::s_isVNSdkLogined || loginManager().getLoginName().empty() || !javaSays("getIsSessionValid")) return;
  unschedule(&CCGameEnter::vnLoginListener);
  if (!loginManager().getServerId().empty()) return CCNewLoginScene::show();
  runningScene()->addChild(make<CCExchangeServiverDialog>(false, false), kDialogZ);
}

void CCGameEnter::waitKakaoLoginRes(float) {
  if (!javaSays("getIsKakaoLoginEnd")) return;
  unschedule(&CCGameEnter::waitKakaoLoginRes);
  CCNewLoginScene::show(true);
}

void CCGameEnter::logoAction(float) {
  background_->setFile(strf("UI/i28/%d.jpg", loopPicture_));
  if (++loopPicture_ == kFirstLoopPicture + kLoopPictures) loopPicture_ = kFirstLoopPicture;
}

}  // namespace login
