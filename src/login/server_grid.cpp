#include "login/login_tools.h"
#include "net/my_thread.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace login {

// The grid of servers. The one that is tapped opens, and shows the account's roles below its row.
class CCServicerListScroll : public CCScrollViewFix, public OnComfirm {
 public:
  CCServicerListScroll();

  void waitLastServicer(int status, std::vector<GameServerInfo>& servers);
  void waitRecommandServicer(int, std::vector<GameServerInfo>&) {}  // a guest has no roles to show
  void waitAllServicer(int status, std::vector<GameServerInfo>& servers);
  void menuServicerCallback(Object* item);
  void updateServicerInfo(int index);
  void waitPlayerInfo(std::vector<GameBindPlayerInfo> roles, int code);
  void menuRolesCallback(Object* card);
  void menuCreateCallback(Object*) {}  // roles are created from the server dialog
  void waitConnectRes(bool ok, int code);

 private:
  static constexpr int m_itemCount = 100;
  static constexpr float m_viewHeight = 320;

  void layOut(float height, float gapBelowOpenRow);
  MenuItem* addCard(int index, TapCallback tap);

  std::vector<GameServerInfo> m_servers;
  std::vector<GameBindPlayerInfo> m_roles;
  std::vector<Node*> m_items, m_cards;
  Menu* m_menu = nullptr;
  Node* m_openItem = nullptr;
  float m_contentHeight = 0;
  int m_openRow = 0, m_roleCount = 0;
};

// The account centre's list of servers with roles.
class CCServicerListDialog : public ModalLayer {
 public:
  CCServicerListDialog();

  void menuCloseCallback(Object* sender) override;
};

namespace {

constexpr int kColumns = 3, kColumnWidth = 235, kRowHeight = 41, kCardRowHeight = 111;
constexpr int kClosedHeight = 1394;
constexpr int kHighlightTag = 111;
constexpr int kMostRolesWithCreateCard = 5;
constexpr float kWidth = 750;

const Door kDoor = door<CCServicerListDialog>("CCServicerListDialog");

}  // namespace

CCServicerListDialog::CCServicerListDialog() : ModalLayer({.back = "UI/a/a148.png", .closeAt = {750, 430}}) {
  picture(background, "d398.png", {background->width() / 2, 360});
  add(make<CCServicerListScroll>(), {30, 40});
}

void CCServicerListDialog::menuCloseCallback(Object*) {
  openWindow("CCAccountManagerDialog");
  removeFromParent();
}

CCServicerListScroll::CCServicerListScroll() : CCScrollViewFix({kWidth, m_viewHeight}) {
  setDirection(kVertical);
  if (GameUserData::s_isLogined) {
    loginManager().loadLastLoginGameServer({this, &CCServicerListScroll::waitLastServicer});
  } else {
    loginManager().loadRecommondGameServer({this, &CCServicerListScroll::waitRecommandServicer});
  }
}

void CCServicerListScroll::waitLastServicer(int status, std::vector<GameServerInfo>&) {
  if (status != 0) return loginManager().loadAllGameServer({this, &CCServicerListScroll::waitAllServicer});
  notice("newlogin.servicer.getlasterror", kDialogZ, this);
}

void CCServicerListScroll::waitAllServicer(int, std::vector<GameServerInfo>& servers) {
  m_servers = servers;
  m_menu = addMenuTo<InScrollView<MyMenu>>(container());
  for (int i = 0; i < m_itemCount; ++i) {
    m_items.push_back(button(m_menu, {.looks = {"c77_1_1.png", "c77_1_1.png", "c77_1_2.png"}, .tag = i},
                             {this, &CCServicerListScroll::menuServicerCallback}));
  }
  layOut(kClosedHeight, 0);
  scrollToStart();
  CCProgress::closeProgress();
}

// Without cards.
void CCServicerListScroll::layOut(float height, float gapBelowOpenRow) {
  for (Node* card : std::exchange(m_cards, {})) card->removeFromParent();
  m_contentHeight = height;
  setContentSize({kWidth, height});
  for (int i = 0; i < m_itemCount; ++i) {
    const int row = i / kColumns;
    const float gap = row > m_openRow ? gapBelowOpenRow : 0;
    m_items[i]->setPosition({135 + kColumnWidth * (i % kColumns), height - kRowHeight * row - 25 - gap});
  }
}

void CCServicerListScroll::menuServicerCallback(Object* sender) {
  auto* item = static_cast<Node*>(sender);
  if (size_t(item->tag()) >= m_servers.size()) return;
  if (!m_openItem) {
    m_openItem = item;
    Sprite* highlight = item->add(spriteOf("c77_1_2.png"), item->contentSize().centre(), 1, kHighlightTag);
    label(highlight, m_servers[item->tag()].getServerInfo(GameServerInfo::kName), highlight->contentSize().centre(), 18,
          kPaleYellow);
    return updateServicerInfo(item->tag());
  }
  m_openItem->removeChildByTag(kHighlightTag);
  if (item != m_openItem) return;
  m_openItem = nullptr;
  layOut(kClosedHeight, 0);
  scrollToStart();
}

void CCServicerListScroll::updateServicerInfo(int index) {
  m_openRow = index / kColumns;
  CCProgress::openProgress();
  loginManager().getServerPlayers(m_servers[index], {this, &CCServicerListScroll::waitPlayerInfo});
}

MenuItem* CCServicerListScroll::addCard(int index, TapCallback tap) {
  const Vec at{95 + kColumnWidth * (index % kColumns),
               m_contentHeight - kRowHeight * m_openRow - 25 - 74 - 110 * (index / kColumns)};
  MenuItem* card = button(m_menu, {.looks = "c54", .at = at, .tag = index}, tap);
  m_cards.push_back(card);
  return card;
}

void CCServicerListScroll::waitPlayerInfo(std::vector<GameBindPlayerInfo> roles, int) {
  CCProgress::closeProgress();
  if (!m_openItem) return;
  m_roles = std::move(roles);
  m_roleCount = std::min<int>(m_roles.size(), m_itemCount);
  layOut(kClosedHeight + 37 * m_roleCount + kCardRowHeight, kCardRowHeight * (1 + m_roleCount / kColumns));
  for (int i = 0; i < m_roleCount; ++i) {
    fillRoleCard(addCard(i, {this, &CCServicerListScroll::menuRolesCallback}), m_roles[i], {170, 35}, {170, 70}, 20);
  }
  if (m_roleCount <= kMostRolesWithCreateCard) {
    fillCreateCard(addCard(m_roleCount, {this, &CCServicerListScroll::menuCreateCallback}),
                   "accountmanager.exchage.createplayer", {120, 60}, {120, 40});
  }
  setContentOffset({0, -(m_contentHeight - m_viewHeight - kRowHeight * m_openRow)}, true);
}

void CCServicerListScroll::menuRolesCallback(Object* card) {
  GameUserData::s_loginname = m_roles[static_cast<Node*>(card)->tag()].getPlayerInfo(GameBindPlayerInfo::kLoginName);
  GameUserData::s_serverInfo = m_servers[m_openItem->tag()];
  CCProgress::openProgress();
  // The account centre is opened during play, and a connect waits for the old link to end.
  if (MyThread::isSocketOk) {
    MyThread::disConnectSocket();
    MyThread::reSetData();
  }
  forgetOutcome();
  loginManager().connectServer({this, &CCServicerListScroll::waitConnectRes});
}

void CCServicerListScroll::waitConnectRes(bool ok, int code) {
  CCProgress::closeProgress();
  if (ok) return goToLoading();
  const char* key = connectFailureKey(code, nullptr);
  notice(key ? gameText(key) : std::string("connect error"), kDialogZ, this);
}

}  // namespace login
