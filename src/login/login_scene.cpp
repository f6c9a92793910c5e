#include "login/login_scene.h"

#include "engine/audio.h"
#include "login/accounts/account_login_dialog.h"
#include "login/login_tools.h"
#include "login/server_dialog.h"
#include "net/my_thread.h"
#include "platform/java_tools.h"
#include "platform/settings.h"
#include "platform/utf8.h"
#include "state/channel.h"
#include "ui/kit/kit.h"

namespace login {

using User = GameUserData;

namespace {

enum ItemTag { kExchangeTag = 0, kServerTag = 1, kAccountBarTag = 3 };

constexpr Vec kAccountBarAt{370, 460}, kServerAt{400, 140};
constexpr size_t kLongestGreeting = 119;
constexpr float kAutoChangeSeconds = 0.5f;

const Door kDoor = sceneDoor("CCNewLoginScene", [](const Open&) -> Node* { return CCNewLoginScene::node(); });

}  // namespace

CCNewLoginScene* CCNewLoginScene::node() { return make<CCNewLoginScene>(); }

Scene* CCNewLoginScene::scene() {
  auto* scene = make<Scene>();
  scene->addChild(node());
  nameScene(scene, kDoor.name);
  return scene;
}

void CCNewLoginScene::show(bool mayCover) {
  Scene* next = scene();
  if (mayCover && javaSays("get_surpport_tourist")) {
    Layer* cover = next->add(make<Layer>(), {}, kDialogZ, kCoverTag);
    fitToScreen(cover);
    picture(cover, packagedPicture("UI/i_01.png"), {}, kBottomLeft);
  }
  go(next, {.fade = 0});
}

void CCNewLoginScene::leaveServer() {
  MyThread::disConnectSocket();
  MyThread::reSetData();
  audio::stopMusic();
  forgetOutcome();
  show(true);
}

CCNewLoginScene::CCNewLoginScene() {
  fitToScreen(this);
  setBackKeyEnabled(true);
  Sprite* background = picture(this, "UI/i24.png", kScreenCentre);
  auto* menu = addMenuTo<MyMenu>(this, 1);
  addAccountRow(menu);
  addServerRow(menu, background);
  startButton_ = button(menu, {.looks = "c454", .at = {400, 80}}, {this, &CCNewLoginScene::menuStartCallback});
  startButton_->setEnabled(false);
  addAdvice();

  const std::string account = loginManager().getLastLoginAcc();
  User::s_vornPw = account.empty() ? "" : loginManager().getVornPwd();
  if (!User::s_vornPw.empty() && isKeptGuest(User::s_loginname)) {  // the account goes on
    User::s_loginname = loginManager().getLoginName();
    if (isKeptGuest(User::s_loginname)) User::s_loginname = keptName(account);
  }
  User::s_isLogined = !account.empty();
  User::s_bindServerInfo.clear();  // the entry has asked for the roles of whoever played last
  User::s_serverId = loginManager().getServerId();
  greet(account.empty() ? gameText("newlogin.welcome2") : account);
}

void CCNewLoginScene::addAccountRow(Menu* menu) {
  const TapCallback tap{this, &CCNewLoginScene::menuCallback};
  Node* bar = button(menu, {.looks = "UI/a/a418_1.png", .at = kAccountBarAt, .tag = kAccountBarTag}, tap);
  exchangeItem_ = make<LabelItem>(labelOf("newlogin.exchangeaccount", 14, kGreen), tap);
  menu->add(exchangeItem_, {800, kAccountBarAt.y}, 0, kExchangeTag)->setAnchor(kRight);
  exchangeItem_->setEnabled(false);

  const Vec at{exchangeItem_->position().x - exchangeItem_->width(), bar->height() / 2};
  welcomeLabel_ = label(bar, {}, at, 14, kPaleYellow, kRight);
  welcomeIcon_ = picture(bar, "d794.png", at, kRight);
}

void CCNewLoginScene::addServerRow(Menu* menu, Node* background) {
  Sprite* frame = picture(background, "UI/i25.png", kServerAt);
  for (float x : {-150, 150}) picture(frame, "UI/i27.png", frame->contentSize().centre() + Vec{x, 7});
  serverItem_ = make<LabelItem>(labelOf({}, 18, kGreen), TapCallback{this, &CCNewLoginScene::menuCallback});
  menu->add(serverItem_, kServerAt, 0, kServerTag);
}

void CCNewLoginScene::addAdvice() {
  constexpr Colour kGrey{200, 200, 200};
  static constexpr Piece kLines[] = {
      label("Recommend.text1", {400, 38}, 12, kGrey),
      label("Recommend.text2", {400, 24}, 12, kGrey),
      label("Recommend.text3", {400, 10}, 12, kGrey),
  };
  addPieces(add(make<ColourLayer>(Colour{30, 30, 30}, 200, Size{800, 50}), {}), kLines);
}

void CCNewLoginScene::greet(const std::string& account) {
  welcomeLabel_->setText(std::string(utf8::substr(gameText("newlogin.welcome") + account, 0, kLongestGreeting)));
  welcomeIcon_->setX(welcomeLabel_->position().x - welcomeLabel_->width());
}

// The list is asked for only here: a known one answers at once, and its boxes belong on this scene.
void CCNewLoginScene::onEnter() {
  Layer::onEnter();
  if (on360Channel()) schedule(&CCNewLoginScene::waitAutoChangeAccount, kAutoChangeSeconds);
  if (startButton_->enabled() || (!User::s_isLogined && onChannel({"ZADdhor360"}))) return;
  const ServersCallback then{this, &CCNewLoginScene::waitLastServicerVec};
  // A guest, too, goes on where he has played last.
  if (User::s_isLogined || !loginManager().getServerId().empty()) {
    loginManager().loadAllGameServer(then);
  } else {
    loginManager().loadRecommondGameServer(then);
  }
}

void CCNewLoginScene::waitAutoChangeAccount(float) {
  unschedule(&CCNewLoginScene::waitAutoChangeAccount);
  if (!User::s_isLogined) menuCallback(exchangeItem_);
}

void CCNewLoginScene::waitLastServicerVec(int, std::vector<GameServerInfo>& servers) {
  if (servers.empty()) return tell("pretext.login.text12", OnConfirm::Quit);
  choose(storedServerIn(servers).value_or(servers.front()));
  if (User::s_isLogined && !User::s_vornId.empty() && !User::s_vornPw.empty()) {
    checkAccount();
  } else {
    removeCover();
  }
  enableButtons();
}

void CCNewLoginScene::choose(const GameServerInfo& server) {
  chosenServer_ = server;
  serverItem_->setText(server.getServerInfo(GameServerInfo::kName));
}

void CCNewLoginScene::enableButtons() {
  startButton_->setEnabled(true);
  exchangeItem_->setEnabled(true);
}

void CCNewLoginScene::checkAccount() {
  if (!on360Channel()) return schedule(&CCNewLoginScene::scheduleLogin);
  JavaTools::getInfo("login360");
  schedule(&CCNewLoginScene::wait360LoginRes);
}

void CCNewLoginScene::wait360LoginRes(float) {
  if (!javaSays("getIsGetSinaUserIdEnd")) return;
  unschedule(&CCNewLoginScene::wait360LoginRes);
  schedule(&CCNewLoginScene::scheduleLogin);
}

void CCNewLoginScene::scheduleLogin(float) {
  unschedule(&CCNewLoginScene::scheduleLogin);
  removeCover();  // the next move is the player's
  loginManager().checkAuthenticationStatus(User::s_vornId);
}

void CCNewLoginScene::menuStartCallback(Object*) {
  if (refuses(chosenServer_, this)) {
    renewServers(
        {this, [this](int, std::vector<GameServerInfo>& servers) { chosenServer_ = renewed(chosenServer_, servers); }});
    return removeCover();
  }
  if (!User::s_isLogined) {
    User::s_serverId = chosenServer_.id();
    User::s_serverInfo = chosenServer_;
    return enterChosenServer();
  }
  // An account enters through its role cards.
  removeCover();
  openServerDialog();
}

void CCNewLoginScene::enterChosenServer() {
  waitUnlessCovered();
  enterServer({this, &CCNewLoginScene::waitConnectRes});
}

void CCNewLoginScene::waitConnectRes(bool ok, int code) { afterConnect(ok, connectFailureKey(code)); }

void CCNewLoginScene::menuCallback(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag();
  if (tag == kExchangeTag || tag == kAccountBarTag) openAccountDialog();
  if (tag == kServerTag) openServerDialog();
}

void CCNewLoginScene::openAccountDialog() { openWindow("CCLoginAccountDialog", {.opener = this}); }

void CCNewLoginScene::openServerDialog() {
  auto* dialog = make<CCExchangeServiverDialog>(true, false);
  dialog->setNewLoginLayer(this);
  runningScene()->addChild(dialog, kDialogZ);
}

void CCNewLoginScene::tell(const char* key, OnConfirm then) {
  onConfirm_ = then;
  notice(key, kBoxZ, this);
}

void CCNewLoginScene::onComfirm() {
  const OnConfirm what = std::exchange(onConfirm_, OnConfirm::Nothing);
  if (what == OnConfirm::OpenAccountDialog) openAccountDialog();
  if (what == OnConfirm::Quit) director().end();
}

void CCNewLoginScene::onBackKey() { askToQuit(this, gameText("newlogin.zadexit"), kLoginQuitTag, 1005); }
void CCNewLoginScene::onOk(bool) { director().end(); }

// ---- The roads of other editions.

void CCNewLoginScene::waitLoginRes(bool ok, int) {
  CCProgress::closeProgress();
  if (!ok) {
    removeCover();
    return tell("newlogin.relogin", OnConfirm::OpenAccountDialog);
  }
  if (!User::s_lastLoginData.empty()) chosenServer_ = User::s_lastLoginData.front();
  User::s_serverId = chosenServer_.id();
  User::s_serverInfo = chosenServer_;
  User::s_isLogined = true;
  waitUnlessCovered();
  loginManager().getServerPlayers(User::s_serverInfo, {this, &CCNewLoginScene::waitPlayerInfo});
}

void CCNewLoginScene::waitPlayerInfo(std::vector<GameBindPlayerInfo> roles, int) {
  playOneOf(roles);
  enterChosenServer();
}

void CCNewLoginScene::waitTaiwanTempServer(bool ok, int) {
  if (ok) {
    if (User::s_lastLoginData.empty()) return tell("pretext.login.text12", OnConfirm::Quit);
    User::s_serverInfo = User::s_lastLoginData.front();
    removeCover();
    choose(User::s_serverInfo);
  }
  enableButtons();
}

void CCNewLoginScene::waitGetTempAccRes(bool ok, int) {
  if (!ok) return CCProgress::closeProgress();
  JavaTools::useJavaMethod("setTempAccname", User::s_loginname);
  JavaTools::useJavaMethod("setTempAccToken", User::s_loginToken);
  if (!User::s_lastLoginData.empty()) User::s_serverInfo = User::s_lastLoginData.front();
  schedule(&CCNewLoginScene::guestLogin);
}

void CCNewLoginScene::guestLogin(float) {
  unschedule(&CCNewLoginScene::guestLogin);
  loginManager().connectServer({this, &CCNewLoginScene::waitConnectRes});
}

void CCNewLoginScene::waitServerTemp(float) {
  unschedule(&CCNewLoginScene::waitServerTemp);
  loginManager().loadAllGameServer_pelmar(User::s_loginname, {this, &CCNewLoginScene::waitLastServicerVec});
}

void CCNewLoginScene::menuOtherLoginCallback(Object* sender) {
  if (!sender) return;
  auto* dialog = dynamic_cast<CCLoginAccountDialog*>(openWindow("CCLoginAccountDialog", {.opener = this}));
  if (dialog) dialog->menuOtherLoginCallback(static_cast<Node*>(sender)->tag());
}

void CCNewLoginScene::hanguoEnd(float) {
  if (!javaSays("getIsAgreed")) return;
  unschedule(&CCNewLoginScene::hanguoEnd);
  CCProgress::closeProgress();
}

void CCNewLoginScene::waitOtherSdkLoginRes(float) {
  if (!javaSays("getIsKakaoLoginEnd")) return;
  CCProgress::closeProgress();
  unschedule(&CCNewLoginScene::waitOtherSdkLoginRes);
  if (loginManager().getLoginName().empty()) return;

  const std::pair<std::string&, const char*> profile[] = {
      {User::s_gameUserId, "getNickName"},
      {User::s_profile_image_url, "getProfile_image_url"},
      {User::s_hashed_talk_user_id, "getHashed_talk_user_id"},
      {User::s_message_blocked, "getMessage_blocked"},
      {User::s_firendsJson, "getFriendsJson"},
      {User::s_appFriendsJson, "getAppFriendsJson"},
      {User::s_appFriendsInfoJson, "getFriendsInfoJson"},
  };
  for (const auto& [value, method] : profile) value = JavaTools::getInfo(method);
  User::s_gameUserPwd = settings::text("login.messenger_password");
  User::s_loginname = loginManager().getLoginName();
  User::s_isLogined = true;
  greet(User::s_gameUserId);
  schedule(&CCNewLoginScene::kakaoAutologin);
}

void CCNewLoginScene::kakaoAutologin(float) {
  unschedule(&CCNewLoginScene::kakaoAutologin);
  menuStartCallback(startButton_);
}

}  // namespace login
