#include "login/accounts/account_centre.h"

#include "config/xml_data.h"
#include "login/accounts/account_dialog_base.h"
#include "login/login_scene.h"
#include "login/login_tools.h"
#include "login/server_dialog.h"
#include "net/sdk_calls.h"
#include "platform/java_tools.h"
#include "protocol/beauties.h"
#include "state/channel.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/web_asking.h"

namespace login {
namespace {

using User = GameUserData;
using Role = GameBindPlayerInfo;

constexpr const char* kButtonCaptions[] = {"d400.png", "d427.png", "d429.png", "d430.png"};
constexpr std::string_view kAgentsWithOwnLogout[] = {"109382", "111069", "112091"};

void logOutToLoginScene() {
  for (std::string* text : {&User::s_gameUserId, &User::s_gameUserPwd, &User::s_loginname, &User::s_profile_image_url,
                            &User::s_hashed_talk_user_id, &User::s_message_blocked, &User::s_firendsJson,
                            &User::s_appFriendsJson, &User::s_appFriendsInfoJson}) {
    text->clear();
  }
  JavaTools::setInfo("clearInfos", "__");
  User::s_bindServerInfo.clear();
  CCNewLoginScene::leaveServer();
}

const Door kCentreDoor = door<CCAccountManagerDialog>("CCAccountManagerDialog");
const Door kExitDoor = door<CCAccountExitDialog>("CCAccountExitDialog");

}  // namespace

CCAccountManagerDialog::CCAccountManagerDialog() : ModalLayer({.back = kAccountBackground}), m_background(background) {
  setTag(kAccountDialogTag);
  picture(this, "d399.png", kAccountTitleAt);
  Menu* buttons = addMenuTo<MyMenu>(this);
  for (int tag : {kRolesTag, kServerTag, kPasswordTag, kExitTag}) {
    MenuItem* item = accountButton(buttons, kButtonCaptions[tag], {73 + 172 * tag, 110}, tag,
                                   {this, &CCAccountManagerDialog::menuCallback});
    item->setVisible(tag == kServerTag || tag == kExitTag);
    item->setEnabled(tag != kPasswordTag || User::s_loginType == User::kMakerLogin);
  }
  CCProgress::openProgress();
  User::s_bindServerInfo.erase(User::s_serverInfo.id());  // he has grown since he entered
  loginManager().getServerPlayers(User::s_serverInfo, {this, &CCAccountManagerDialog::waitPlayerInfo},
                                  {User::s_loginname, keptGuest()});
}

void CCAccountManagerDialog::waitPlayerInfo(std::vector<Role> roles, int) {
  auto played = std::find_if(roles.begin(), roles.end(), [](const Role& role) {
    return role.getPlayerInfo(Role::kLoginName) == User::s_loginname;
  });
  const Role role = played == roles.end() ? Role() : *played;
  Sprite* card = picture(m_background, "c54_1.png", {260, 255});
  picture(card, countryEmblem(config::toInt(role.getPlayerInfo(Role::kCountry))), card->contentSize().centre());
  for (Vec at : {Vec{260, 195}, Vec{410, 240}})
    label(m_background, role.getPlayerInfo(Role::kCharacterName), at, 24, kPaleYellow);
  label(m_background, levelText(role), {410, 270}, 24, kPaleYellow);
  CCProgress::closeProgress();
}

void CCAccountManagerDialog::menuCallback(Object* sender) {
  switch (senderTag(sender)) {
    case kRolesTag:
    case kServerTag: return switchServer();
    case kPasswordTag: return changePassword();
    case kExitTag: return leaveAccount();
  }
}

void CCAccountManagerDialog::switchServer() {
  runningScene()->addChild(make<CCExchangeServiverDialog>(true, true), kDialogZ);
  removeFromParent();
}

void CCAccountManagerDialog::changePassword() {
  if (!GlobelValue::current_chanel_modify_pwd.empty()) return SdkCalls::toPay(GlobelValue::current_chanel_modify_pwd);
  openWindow("CCExchangePasswordsDialog");
  removeFromParent();
}

void CCAccountManagerDialog::leaveAccount() {
  if (std::count(std::begin(kAgentsWithOwnLogout), std::end(kAgentsWithOwnLogout), GlobelValue::s_pelmar_aid))
    return SdkCalls::logoutFromSdk();
  openWindow("CCAccountExitDialog");
}

void CCAccountManagerDialog::menuDeleteRole(Object*) {
  question(this, {.z = kDialogZ, .yes = [this](bool ticked) { onOk(ticked); }})->deletRoleNotice();
}

void CCAccountManagerDialog::onOk(bool) {
  CCProgress::openProgress();
  askWeb(
      this, [] { return CCGameHttp::sharedGameHttp()->deleteRole(); }, &CCAccountManagerDialog::waitDeleteRoleRes);
}

void CCAccountManagerDialog::waitDeleteRoleRes(float) {
  if (CCGameHttp::deleteRoleEnd.empty()) return;
  unschedule(&CCAccountManagerDialog::waitDeleteRoleRes);
  CCProgress::closeProgress();
  if (CCGameHttp::deleteRoleEnd != "true") {
    notice(CCGameHttp::deleteRoleEnd, kDialogZ);
    return;
  }
  GlobelValue::isFirstOpenKakao = true;
  JavaTools::setInfo("unregister", "__");
  logOutToLoginScene();
}

CCAccountExitDialog::CCAccountExitDialog() : ModalLayer({.back = "UI/a/a149.png", .close = nullptr}) {
  picture(background, "d426.png", {background->width() / 2, background->height() - 80});
  Menu* buttons = addMenuTo<MyMenu>(this);
  accountButton(buttons, "d425.png", {290, 185}, kConfirmTag, {this, &CCAccountExitDialog::menuCallback});
  accountButton(buttons, "d428.png", {480, 185}, kCancelTag, {this, &CCAccountExitDialog::menuCallback});
}

void CCAccountExitDialog::menuCallback(Object* sender) {
  if (senderTag(sender) != kConfirmTag) return removeFromParent();
  GlobelValue::bosomFriendSysInfo = {};
  if (onChannel({"zadraroziru"})) return SdkCalls::SdkAccountlogout();
  const bool sdkLeadsOn = javaSays("isSdkLogoutEnd");
  SdkCalls::logoutFromSdk();
  if (!sdkLeadsOn) director().end();
}

void CCAccountExitDialog::waitLoginRes(bool ok, int) {
  CCProgress::closeProgress();
  if (!ok) return;
  User::s_isLogined = true;
  schedule(&CCAccountExitDialog::waitAuthInfo);
}

void CCAccountExitDialog::waitAuthInfo(float) {
  if (!CCGameHttp::s_AuthenticationResponse || !CCGameHttp::s_checkAuthenticationSuc) return;
  removeFromParent();
  goToRelogin();
}

void CCAccountExitDialog::waitlogin(float) {
  if (!javaSays("getIsChangeAccEnd")) return;
  unschedule(&CCAccountExitDialog::waitlogin);
  CCProgress::closeProgress();
  logOutToLoginScene();
}

}  // namespace login
