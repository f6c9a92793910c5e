#include "login/server_list.h"

#include "login/form_rows.h"
#include "login/login_scene.h"
#include "login/login_tools.h"
#include "login/server_dialog.h"
#include "platform/utf8.h"
#include "state/channel.h"
#include "state/store/login.h"
#include "ui/kit/kit.h"
#include "ui/kit/web_asking.h"

namespace login {

using User = GameUserData;
using Servers = std::vector<GameServerInfo>;

namespace {

constexpr float kListWidth = 750;
constexpr int kRowHeight = 55, kMostLastServers = 4, kMostRoles = 3;
constexpr int kNoticeZ = 51;
constexpr size_t kLongestName = 119;
constexpr u8 kDimmed = 100;

bool severalRoles() { return onChannel({kSeveralRolesChannel}); }

// Buttons stand two in a row.
Vec buttonPlace(int index, float top) { return {index % 2 * 350 + 194, top - 177 - index / 2 * kRowHeight}; }
int rowsHeight(int buttons) { return (buttons + 1) * kRowHeight / 2; }
int lastServersHeight(int count) { return count == 0 ? 0 : rowsHeight(count) + 40; }

struct StateTag {
  std::string text;
  Colour colour;
  bool dimmed;
};

StateTag stateOf(const GameServerInfo& server, bool namesNormalState) {
  const std::string state = server.getServerInfo(GameServerInfo::kState);
  if (server.getServerInfo(GameServerInfo::kOpen) == "0") return {"(不兼容)", kYellow, true};
  if (state == "1") return {"(停服)", Colour::hex(0x007fcf), true};
  if (state == "2") return {"(维护)", kYellow, true};
  if (state != "0") return {"", kWhite, true};
  if (server.getServerInfo(GameServerInfo::kClassic) == "1") return {"(怀旧)", Colour::hex(0xff6600), false};
  return {namesNormalState ? "(正常)" : "", kGreen, false};
}

void showServerOn(MenuItem* item, const GameServerInfo& server, bool namesNormalState) {
  const StateTag tag = stateOf(server, namesNormalState);
  if (tag.dimmed) item->setOpacity(kDimmed);
  const std::string name = server.getServerInfo(GameServerInfo::kName);
  std::vector<Run> runs{{std::string(utf8::substr(name, 0, kLongestName)), kPaleYellow}};
  if (!tag.text.empty()) runs.push_back({tag.text, tag.colour});
  labelRow(item, runs, item->contentSize().centre(), 18);
}

std::string chosenLine(const GameServerInfo& server) {
  return gameText("newlogin.servicer.preservicer") + server.getServerInfo(GameServerInfo::kName);
}

// A board behind the dialog would take every touch unseen.
void openNotice(const std::string& text, const Node* over) {
  openWindow("CCGameStateNotice", {.z = std::max(kNoticeZ, over->z()), .p = jsonOf({{"text", text}})});
}

}  // namespace

CCServicerScrollLayer::CCServicerScrollLayer(Vec position, float viewHeight, CCExchangeServiverDialog* dialog,
                                             bool isAccountManager)
    : CCScrollViewFix({kListWidth, int(viewHeight)}), dialog_(dialog) {
  setPosition(position);
  setDirection(kVertical);
  User::s_accountManager = isAccountManager;
  CCProgress::openProgress();
  loadAllServers();
}

void CCServicerScrollLayer::loadAllServers() {
  loginManager().loadAllGameServer({this, &CCServicerScrollLayer::waitAllServicer});
}

void CCServicerScrollLayer::waitAllServicer(int, Servers& servers) {
  if (servers.empty()) {
    // Without a server nothing here leads anywhere: the player tries again or gives up.
    CCProgress::closeProgress();
    const auto retry = [this](bool) { CCProgress::openProgress(), loadAllServers(); };
    const auto giveUp = [this] {
      if (dialog_) dialog_->giveUp();
    };
    question(this,
             {.text = "pretext.login.text12", .form = Question::CentredBlock, .z = kBoxZ, .yes = retry, .no = giveUp});
    return;
  }
  const bool first = !roleMenu_;
  zones_ = HeadGameServerInfo::groupsOf(servers);
  lastServers_ = loginManager().getLoginServers();
  if (lastServers_.size() > kMostLastServers) lastServers_.resize(kMostLastServers);
  for (GameServerInfo& server : lastServers_) server = renewed(server, servers);
  const float height =
      std::max<float>(rowsHeight(zones_.size()) + 160 + lastServersHeight(lastServers_.size()), viewSize().height);
  top_ = height - position().y;

  container()->removeAllChildren();
  setContentSize({kListWidth, height});
  scrollToStart();
  roleMenu_ = addMenuTo<InScrollView<MyMenuLongPress>>(container(), 1);
  roleMenu_->setNeedLong(User::s_accountManager);
  Menu* menu = addMenuTo<InScrollView<MyMenu>>(container(), 2);
  addZones(menu, top_ - addLastServers(menu));
  showChosenServer(servers);

  if (severalRoles()) {
    User::s_vornId = loginManager().getVornId();
    User::s_vornPw = loginManager().getVornPwd();
  }
  askRoles();
  if (first && CCGameHttp::s_getGameNoticeReponse && !User::s_accountManager)
    schedule(&CCServicerScrollLayer::showGameNotice);
}

float CCServicerScrollLayer::addLastServers(Menu* menu) {
  const int count = lastServers_.size();
  if (count > 0) addHeader("newlogin.servicer.lastServers", 283, top_);
  for (int i = 0; i < count; ++i) {
    MenuItem* item = button(menu, {.looks = "c250", .at = buttonPlace(i, top_), .tag = i},
                            {this, &CCServicerScrollLayer::menuCallbackExt});
    showServerOn(item, lastServers_[i], true);
  }
  return lastServersHeight(count);
}

void CCServicerScrollLayer::addZones(Menu* menu, float top) {
  addHeader("newlogin.servicer.otherser", 312, top);
  for (int i = 0; i < int(zones_.size()); ++i) {
    button(menu, {"c250", zones_[i].getName(), buttonPlace(i, top), i}, {this, &CCServicerScrollLayer::menuCallback});
  }
}

void CCServicerScrollLayer::addHeader(const char* key, float x, float top) {
  label(container(), key, {x, top - 142}, 23, kPaleYellow, kBottomLeft);
  addDividers(top - 127, 445, 0.55f);
}

void CCServicerScrollLayer::addDividers(float y, float rightX, float scale) {
  for (float x : {32.f, rightX}) {
    picture(container(), packagedPicture("UI/a/a150.png"), {x, y}, kLeft)->setScale(scale);
  }
}

void CCServicerScrollLayer::showChosenServer(const Servers& servers) {
  User::s_serverId = loginManager().getServerId();
  const bool neverPlayed = User::s_serverId.empty() && !servers.empty();
  if (entryServer_.id().empty())
    entryServer_ = neverPlayed ? servers.front() : storedServerIn(servers).value_or(GameServerInfo{});
  entryServer_ = renewed(entryServer_, servers);
  chosenLabel_ = label(container(), chosenLine(entryServer_), {370, top_ + 3}, 23, kPaleYellow);
  addDividers(top_ + 3, 565, 0.3f);
}

void CCServicerScrollLayer::showGameNotice(float) {
  unschedule(&CCServicerScrollLayer::showGameNotice);
  if (LoginStore::s_isGetGameActivityOver == 0) openNotice(LoginStore::s_getGameActivityContent, dialog_);
  if (LoginStore::s_isGetGameNoticeOver == 0) openNotice(LoginStore::s_getGameNoticeContent, dialog_);
}

// ---- Choosing a server.

void CCServicerScrollLayer::menuCallback(Object* zoneButton) {
  scrollToStart();
  const HeadGameServerInfo& zone = zones_[senderTag(zoneButton)];
  if (zone.kind() == HeadServer::Single) return onServerClick(zone.servers().front());
  NewChooseServer* page = NewChooseServer::node();
  page->updateList(&zone, this);
  runningScene()->addChild(page, NewChooseServer::kZ);
}

void CCServicerScrollLayer::menuCallbackExt(Object* lastServerButton) {
  scrollToStart();
  onServerClick(lastServers_[senderTag(lastServerButton)]);
}

bool CCServicerScrollLayer::refusesNow(const GameServerInfo& server) {
  if (!refuses(server)) return false;
  renewServers({this, [this](int status, Servers& servers) {
                  if (!servers.empty()) waitAllServicer(status, servers);
                }});
  return true;
}

void CCServicerScrollLayer::onServerClick(const GameServerInfo& server) {
  if (refusesNow(server)) return;
  entryServer_ = server;
  chosenLabel_->setText(chosenLine(server));
  CCProgress::openProgress();
  askRoles();
}

// ---- The role cards.

void CCServicerScrollLayer::askRoles() {
  roleMenu_->removeAllChildren();  // the cards of the server before must not enter this one
  const auto then = [this, id = entryServer_.id()](auto roles, int code) {
    if (id == entryServer_.id()) waitPlayerInfo(roles, code);
  };
  loginManager().getServerPlayers(entryServer_, {this, then}, {dialog_->ownName(), keptGuest()});
}

MenuItem* CCServicerScrollLayer::addCard(int place, int cards, int tag, TapCallback tap) {
  // Most channels have one card, in the middle; who finds more all the same gets the row.
  const float x = severalRoles() || cards > 1 ? place * 222 + 85 : 307;
  return button(roleMenu_, {.looks = "c54", .at = {x, top_ - 65}, .tag = tag}, tap);
}

void CCServicerScrollLayer::waitPlayerInfo(std::vector<GameBindPlayerInfo> roles, int) {
  roleMenu_->removeAllChildren();
  roles_ = std::move(roles);
  const int count = std::min<int>(roles_.size(), kMostRoles);
  // The phone's guest and an account each have their own here.
  const auto isHis = [guest = isKeptGuest(dialog_->ownName())](const GameBindPlayerInfo& role) {
    return isKeptGuest(role.getPlayerInfo(GameBindPlayerInfo::kLoginName)) == guest;
  };
  const bool mayCreate = !entryServer_.id().empty() && count < kMostRoles &&
                         std::ranges::count_if(roles_, isHis) < (severalRoles() ? kMostRoles : 1);
  const int cards = count + mayCreate;
  for (int i = 0; i < count; ++i) {
    MenuItem* card = addCard(i, cards, i, {this, &CCServicerScrollLayer::menuRolesCallback});
    fillRoleCard(card, roles_[i], {170, 45}, {170, 75}, 21);
  }
  if (mayCreate) {
    MenuItem* card = addCard(count, cards, kCreateCardTag, {this, &CCServicerScrollLayer::menuCreateCallback});
    fillCreateCard(card, "newlogin.exchage.createplayer", {140, 70}, {140, 40});
  }
  CCProgress::closeProgress();
}

void CCServicerScrollLayer::menuRolesCallback(Object* card) {
  if (refusesNow(entryServer_)) return;
  dialog_->takeName(roles_[senderTag(card)].getPlayerInfo(GameBindPlayerInfo::kLoginName));
  enter();
}

void CCServicerScrollLayer::menuCreateCallback(Object*) {
  if (refusesNow(entryServer_)) return;
  User::s_loginname = severalRoles() ? "" : dialog_->ownName();
  enter();
}

void CCServicerScrollLayer::enter() {
  User::s_serverInfo = entryServer_;
  if (!dialog_->isBeforeGame()) return goToRelogin();
  CCProgress::openProgress();
  enterServer({this, &CCServicerScrollLayer::waitConnectRes});
}

void CCServicerScrollLayer::waitConnectRes(bool ok, int code) {
  afterConnect(ok, connectFailureKey(code, "newlogin.binderror"));
}

// ---- The roads of other editions.

void CCServicerScrollLayer::waitLoginRes(bool ok, int) {
  if (ok) return loginManager().loadLastLoginGameServer({this, &CCServicerScrollLayer::waitLastServicer});
  CCProgress::closeProgress();
  notice("newlogin.relogin", kBoxZ, this);
}

void CCServicerScrollLayer::waitLastServicer(int status, Servers& servers) {
  if (status == 0) {
    notice("newlogin.servicer.getlasterror", kBoxZ, this);
    return;
  }
  if (!servers.empty()) entryServer_ = servers.front();
  loadAllServers();
}

void CCServicerScrollLayer::waitRecommandServicer(int status, Servers& servers) {
  if (status == 0) {
    notice("newlogin.servicer.getrecerror", kDialogZ, this);
    return;
  }
  const GameServerInfo recommended = servers.empty() ? GameServerInfo{} : servers.front();
  loadAllServers();
  if (roleMenu_) onServerClick(recommended);  // the list was known, and stands already
}

void CCServicerScrollLayer::onComfirm() {
  openWindow("CCLoginAccountDialog", {.opener = dialog_->loginLayer()});
  removeFromParent();
}

void CCServicerScrollLayer::autoEnterGame(float) {
  unschedule(&CCServicerScrollLayer::autoEnterGame);
  if (MenuItem* first = roleMenu_ ? roleMenu_->child<MenuItem>() : nullptr) first->activate();
}

void CCServicerScrollLayer::onCancel() {
  setDeleteItemVisible();
  CCGameHttp::s_deleteReponse = false;
  const auto asked = [role = deletion] {
    return CCGameHttp::sharedGameHttp()->deleteGameRole(role.account, role.roleName, role.serverId);
  };
  askWeb(this, asked, &CCServicerScrollLayer::waitDeleteRole);
}

void CCServicerScrollLayer::waitDeleteRole(float) {
  if (!CCGameHttp::s_deleteReponse) return;
  unschedule(&CCServicerScrollLayer::waitDeleteRole);
  if (CCGameHttp::s_deleteStatus != 0) return;
  User::s_bindServerInfo.clear();
  dialog_->showList(true);
}

void CCServicerScrollLayer::setDeleteItemVisible() {
  if (deletion.item) deletion.item->setVisible(false);
}

// ---- The page of one zone.

NewChooseServer::NewChooseServer() : ModalLayer({.back = "UI/a/a416_2.png", .close = nullptr}) {
  Node* close = button(menu, {.looks = "c453", .at = {700, 35}, .z = 1}, {this, &NewChooseServer::closeCallback});
  picture(close, "d606.png", close->contentSize().centre());
}

void NewChooseServer::updateList(const HeadGameServerInfo* group, CCServicerScrollLayer* list) {
  constexpr Size kView{720, 300};
  constexpr int kRow = 60, kColumn = 360;
  servers_ = group->servers();
  list_ = list;
  background->removeAllChildren();
  const Vec titleAt{background->width() / 2, background->height() - 100};
  label(background, group->getName(), titleAt, 23, kPaleYellow);
  for (float x : {-200, 200}) picture(background, "UI/a/a150.png", titleAt + Vec{x, 0})->setScale(0.55f);

  const int count = servers_.size();
  Node* rows = ScrollViewControl::scrollLayerCreate(background, kView, {kView.width, (count + 1) / 2 * kRow}, {32, 65},
                                                    ScrollView::kVertical);
  Menu* buttons = addMenuTo<InScrollView<MyMenu>>(rows);
  for (int i = 0; i < count; ++i) createServerItem(i, i % 2 * kColumn, rows->height() - kRow - i / 2 * kRow, buttons);
}

void NewChooseServer::createServerItem(int index, float x, float y, Node* parent) {
  MenuItem* item = button(nullptr, {.looks = "c250_1.png"}, {this, &NewChooseServer::onServerClick});
  parent->add(item, {x, y}, 0, index)->setAnchor(kBottomLeft);
  showServerOn(item, servers_[index], false);
}

void NewChooseServer::onServerClick(Object* sender) {
  if (list_) list_->onServerClick(servers_[senderTag(sender)]);
  removeFromParent();
}

}  // namespace login
