#include "login/login_tools.h"

#include "config/xml_data.h"
#include "login/resource_check.h"
#include "net/sdk_calls.h"
#include "platform/java_tools.h"
#include "state/answers.h"
#include "state/channel.h"
#include "state/store/device.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/kit.h"

namespace login {

using User = GameUserData;

namespace {

// Where the phone keeps the login name that an account has played under, or its guest, whose account is "".
std::string nameKey(const std::string& account) { return "loginName/" + account; }

// Whose the last login name is, before another one takes its place.
void keepPlayer() {
  const std::string name = loginManager().getLoginName();
  if (name.empty() || isKeptGuest(name)) return;
  JavaTools::jniSetStrValue(nameKey(loginManager().getVornPwd().empty() ? "" : loginManager().getVornId()), name);
}

}  // namespace

bool javaSays(const std::string& method) { return JavaTools::getInfo(method) == "true"; }

std::string packagedPicture(std::string_view path) {
  return std::string(isSmallPackage() ? path.substr(path.rfind('/') + 1) : path);
}

void reportRegistration(const std::string& account) {
  CCGameHttp::sharedGameHttp()->sendRegistInfoExt(account, JavaTools::getInfo("getDeveiceId"),
                                                  JavaTools::getInfo("getLocalIPStr"),
                                                  DeviceStore::current_chanel_flag);
}

std::optional<GameServerInfo> storedServerIn(const std::vector<GameServerInfo>& servers) {
  const std::string id = loginManager().getServerId();
  for (const GameServerInfo& server : servers) {
    if (server.id() == id) return server;
  }
  return std::nullopt;
}

bool refuses(const GameServerInfo& server, OnComfirm* receiver) {
  const std::string state = server.getServerInfo(GameServerInfo::kState);
  const char* key = server.getServerInfo(GameServerInfo::kOpen) == "0" ? "newlogin.login.error.text1"
                    : state == "1"                                     ? "newlogin.login.error.text2"
                    : state == "2"                                     ? "newlogin.login.error.text3"
                                                                       : nullptr;
  if (!key) return false;
  const std::string own = server.getServerInfo(GameServerInfo::kRefusalText);
  auto* box = make<CCComfirmDialog>(receiver);
  box->setStr1(own.empty() ? gameText(key) : own);
  runningScene()->addChild(box, kBoxZ);
  return true;
}

void renewServers(ServersCallback then) {
  User::s_gameServerList.clear();
  loginManager().loadAllGameServer(std::move(then));
}

GameServerInfo renewed(const GameServerInfo& server, const std::vector<GameServerInfo>& servers) {
  const auto found = std::ranges::find(servers, server.id(), &GameServerInfo::id);
  return found == servers.end() ? server : *found;
}

void enterServer(LoginCallback then) {
  if (isSmallPackage() && DeviceStore::s_isNeedCheck != DeviceStore::gameVersionName) {
    openWindow("CCResourceCheck", {.z = CCResourceCheck::kZ});
  } else {
    loginManager().connectServer(std::move(then));
  }
}

void afterConnect(bool ok, const char* failureKey, int z, OnComfirm* receiver) {
  CCProgress::closeProgress();
  if (ok) return goToLoading();
  removeCover();
  notice(failureKey, z, receiver);
}

void goToLoading() { go("CCGameResLoading", {.fade = 0}); }
void goToRelogin() { go(kReloginScene, {.fade = 0}); }

Outcome outcome() {
  if (Answers::isRaised(kNoRoleAnswer)) return Outcome::NoRole;
  if (Answers::isRaised(kSeveralRolesAnswer)) return Outcome::SeveralRoles;
  return Answers::isRaised(kRoleLoadedAnswer) ? Outcome::RoleLoaded : Outcome::None;
}

void forgetOutcome() {
  for (u32 id : {kNoRoleAnswer, kSeveralRolesAnswer, kRoleLoadedAnswer}) Answers::clear(id);
}

void awaitServer() {
  if (auto* watcher = runningScene()->child<CCSocketErrorLayer>()) watcher->awaitLogin();
}

void serverAnswered() {
  if (auto* watcher = runningScene()->child<CCSocketErrorLayer>()) watcher->loginAnswered();
}

void goToCreation() { go("CCreateCharacterScene"); }
void openRoleChoice(Node* over) { openWindow("CCMultiLoginDialog", {.z = 56, .opener = over}); }

void storeAccount() {
  if (isKeptGuest(User::s_loginname)) {
    keepPlayer();
    User::s_vornId.clear();
    User::s_vornPw.clear();
    User::s_bindServerInfo.clear();
  }
  JavaTools::setInfo("setServerId", User::s_serverInfo.id());
  loginManager().setLoginName();
  // A guest has none, and the creation puts his login name in its place: neither may wipe the stored one.
  if (User::s_vornId.empty() || (User::s_vornPw.empty() && !loginManager().getVornPwd().empty())) return;
  loginManager().setVornId();
  loginManager().setVornpwd();
}

std::string keptName(const std::string& account) { return JavaTools::jniGetStrValue(nameKey(account)); }
std::string keptGuest() { return keptName(""); }
bool isKeptGuest(const std::string& loginName) { return !loginName.empty() && loginName == keptGuest(); }

void adoptMakerAccount(bool ofGuest) {
  keepPlayer();
  const bool guestPlayed = isKeptGuest(loginManager().getLoginName());
  if (guestPlayed && ofGuest) {
    JavaTools::jniSetStrValue(nameKey(User::s_vornId), keptGuest());
    JavaTools::jniSetStrValue(nameKey(""), "");
  }
  User::s_loginname = keptName(User::s_vornId);
  // A guest who has a role goes on until the account has entered. On a new phone he may only have looked about.
  if (!guestPlayed || ofGuest || loginManager().getServerId().empty()) loginManager().setLoginName();
  User::s_bindServerInfo.clear();
  loginManager().setVornId();
  loginManager().setVornpwd();
}

void playOneOf(const std::vector<GameBindPlayerInfo>& roles) {
  const auto nameOf = [](const GameBindPlayerInfo& role) { return role.getPlayerInfo(GameBindPlayerInfo::kLoginName); };
  if (std::none_of(roles.begin(), roles.end(), [&](const auto& role) { return nameOf(role) == User::s_loginname; })) {
    User::s_loginname = roles.empty() ? "" : nameOf(roles.front());
  }
}

void goToCity() { go(kCityScene); }

bool covered() { return runningScene() && runningScene()->childByTag(kCoverTag); }

void removeCover() {
  if (covered()) runningScene()->removeChildByTag(kCoverTag);
}

void waitUnlessCovered() {
  if (!covered()) CCProgress::openProgress();
}

CCOKDialog* askToQuit(OnOk* receiver, const std::string& text, int tag, int z) {
  if (runningScene()->childByTag(tag)) return nullptr;
  auto* box = make<CCOKDialog>(receiver, false);
  box->setStr(text);
  runningScene()->addChild(box, z, tag);
  return box;
}

void onBackBeforeGame(OnOk* receiver, bool reportRole) {
  if (reportRole) SdkCalls::reportRole(SdkCalls::kBackKeyPressed);
  if (javaSays("isSdkLogoutEnd")) return SdkCalls::logoutFromSdk();
  askToQuit(receiver, gameText("pretext.login.exit"), kQuitTag, 100);
}

void quitThroughSdk() { javaSays("isSdkLogoutEnd") ? SdkCalls::logoutFromSdk() : director().end(); }

const char* countryEmblem(int country) {
  constexpr const char* kEmblems[] = {"d443.png", "d395.png", "d445.png", "d444.png"};
  return kEmblems[size_t(country) < std::size(kEmblems) ? country : 0];
}

std::string levelText(const GameBindPlayerInfo& role) {
  return gameText("accountmanager.new.level") + role.getPlayerInfo(GameBindPlayerInfo::kLevel) +
         gameText("accountmanager.new.ji");
}

void fillRoleCard(Node* card, const GameBindPlayerInfo& role, Vec levelAt, Vec nameAt, float fontSize) {
  const int country = config::toInt(role.getPlayerInfo(GameBindPlayerInfo::kCountry));
  picture(card, countryEmblem(country), card->contentSize().centre());
  label(card, levelText(role), levelAt, fontSize, kPaleYellow);
  label(card, role.getPlayerInfo(GameBindPlayerInfo::kCharacterName), nameAt, fontSize, kPaleYellow);
}

void fillCreateCard(Node* card, const std::string& key, Vec firstAt, Vec secondAt) {
  picture(card, "d446.png", card->contentSize().centre());
  label(card, gameText(key), firstAt, 24, kPaleYellow);
  label(card, gameText(key + "1"), secondAt, 24, kPaleYellow);
}

}  // namespace login
