/*
 * Lets a player choose among the servers of an account and the roles on them, and logs in again
 * with the choice. DServer fills a DServerList from DLogin::vServerData, passes touches to it and
 * acts on the Answer it returns. The list leaves the tapped server in current and a tapped role's
 * login name in chosenLoginName, which DServer reads after onTouchUp(). Roles are fetched server
 * by server: a tap on one not yet loaded returns kLoadRoles, and toOpenServer() then queries its
 * login names, adds the roles and opens it.
 */
#include "login/login_tools.h"
#include "login/old/account_forms.h"
#include "platform/java_tools.h"
#include "ui/kit/kit.h"

namespace login {
namespace {

using Str = const std::string&;

// The account's servers. The open one has a row to itself, and its roles below.
class DServerList : public KitList {
 public:
  enum Answer { kNothing, kEnterServer, kEnterRole, kLoadRoles };

  // A button and what stands on and beside it.
  struct Card {
    MyButton* button = nullptr;
    // The offsets are measured from the button, so place() moves the card as a whole.
    std::vector<std::pair<KitWidget*, Vec>> parts;
    std::string loginName;

    void place(Vec at) const {
      button->setPosition(at);
      for (const auto& [part, shift] : parts) part->setPosition(at + shift);
    }
  };
  struct Server {
    ServerData record;
    MyButton* button;
    Card enter;
    // Several records can name the same server. Their login names gather here, and each is asked
    // for a role of its own.
    std::vector<std::string> loginNames;
    std::vector<Card> roles;
    // Set once the roles have been asked for, even if none came back, so a later tap opens the
    // server without asking again.
    bool loaded = false;
  };

  DServerList() : back_(addImage("UI/a/a150.png", kHidden, kAlignLeft)) { setClip({60, 110, 684, 290}); }

  // The record tells the server's id, name and address, and one of the account's login names there.
  void addServer(const ServerData& record) {
    // The first record for a server makes its button and enter card; later ones add just their
    // login name. Two records for server 5 thus give one button and two login names.
    Server* server = find(record.server_id);
    if (!server) {
      MyButton* button = &addButton("c77", kHidden, JavaTools::getUTF8(record.server_name), 16, kPaleYellow);
      server = &servers_.emplace_back(Server{record, button, addCard("d446.png")});
      server->enter.parts.emplace_back(&addImage("d431.png", kHidden, kAlignLeft), Vec(kTextShift, 0));
    }
    if (!record.login_name.empty()) server->loginNames.push_back(record.login_name);
  }

  void addPlayer(Str loginName, Str roleName, int country, int level, Str serverId) {
    Server* server = find(serverId);
    if (!server) return;
    Card card = addCard(countryEmblem(country));
    const std::string levelText = gameText("user.lv1") + std::to_string(level);
    card.parts.emplace_back(&addLabel(roleName, kHidden, 18, kPaleYellow, kAlignBottomLeft), Vec(kTextShift, 0));
    card.parts.emplace_back(&addLabel(levelText, kHidden, 18, kPaleYellow, kAlignTopLeft), Vec(kTextShift, 0));
    card.loginName = loginName;
    server->roles.push_back(std::move(card));
  }

  void setCurServerBt(Str serverId) { current = find(serverId); }

  // Opens it, and scrolls to its row.
  void setServer(Str serverId) {
    open_ = find(serverId);
    for (int index = 0; index < int(servers_.size()); ++index) {
      // Scrolls to one row above the open server's, so the servers before it remain in view.
      // Opened, index 4 stands in row 2, counted from 0, and gives (4 - 1) / 3 = 1. Index 0 gives
      // -1 / 3, which C++ truncates to 0. An unknown id leaves the offset as it was.
      if (&servers_[index] == open_) offset = -kRowHeight * ((index - 1) / 3);
    }
  }

  // Leaves what was tapped in `current` and `chosenLoginName`.
  Answer onTouchUp(float x, float y) {
    if (!endsAsTap(x, y)) return kNothing;
    for (Server& server : servers_) {
      if (server.button->isTouch(x, y)) return tapped(server);
    }
    if (!open_) return kNothing;
    // From here on the tap concerns the open server's cards. With roles to show, its enter card
    // stands off screen, so kEnterServer comes from a server without roles.
    current = open_;
    if (open_->enter.button->isTouch(x, y)) return kEnterServer;
    for (const Card& role : open_->roles) {
      if (!role.button->isTouch(x, y)) continue;
      chosenLoginName = role.loginName;
      return kEnterRole;
    }
    return kNothing;
  }

  Server* current = nullptr;
  std::string chosenLoginName;

 private:
  static constexpr Vec kHidden{kOffScreen, 0};
  static constexpr int kColumns = 3;
  static constexpr float kCardScale = 0.6f, kTextShift = 40;
  static constexpr float kFirstColumn = 114, kServerStep = 228, kCardStep = 200, kCardRowHeight = 80;

  Server* find(Str id) {
    const auto found =
        std::find_if(servers_.begin(), servers_.end(), [&](auto& s) { return s.record.server_id == id; });
    return found == servers_.end() ? nullptr : &*found;
  }

  Card addCard(const char* emblemPicture) {
    MyButton& button = addButton("c54", kHidden);
    MyImage& emblem = addImage(emblemPicture, kHidden);
    button.setScale(kCardScale, kCardScale);
    emblem.setScale(kCardScale, kCardScale);
    return {&button, {{&emblem, {}}}};
  }

  Answer tapped(Server& server) {
    current = &server;
    if (open_ == &server) {
      open_ = nullptr;
    } else if (!server.loaded && !server.loginNames.empty()) {
      // The server stays closed for now: the caller fetches the roles and then opens it through
      // setServer(). A server without login names has nothing to fetch and opens at once, with its
      // enter card.
      return kLoadRoles;
    } else {
      setServer(server.record.server_id);
    }
    return kNothing;
  }

  float layOut(float y) override {
    back_.hide();
    int column = 0;
    for (const Server& server : servers_) {
      // Cards go off screen before the open server's are placed, so those of a server just closed
      // can't be seen or tapped.
      server.enter.place(kHidden);
      for (const Card& role : server.roles) role.place(kHidden);
      // An open server begins a row of its own. With the second of three open, the first stands
      // alone in its row, the second comes below with its cards, and the third starts a new row
      // under them.
      if (column == kColumns || (column > 0 && &server == open_)) y += kRowHeight, column = 0;
      server.button->setPosition(clip.x + kFirstColumn + kServerStep * column++, y);
      if (&server == open_) y = layOutOpen(y), column = 0;
    }
    return column > 0 ? y + kRowHeight : y;
  }

  float layOutOpen(float y) {
    back_.setPosition(clip.x, y);
    // A server without roles shows its enter card in their place.
    const std::span<const Card> cards = open_->roles.empty() ? std::span(&open_->enter, 1) : open_->roles;
    for (size_t i = 0; i < cards.size(); ++i) {
      // A new row starts after three cards. Four roles take two rows, at y + 80 and y + 160, and
      // the method returns y + 240.
      if (i % kColumns == 0) y += kCardRowHeight;
      cards[i].place({clip.x + kFirstColumn + kCardStep * (i % kColumns), y});
    }
    return y + kCardRowHeight;
  }

  MyImage& back_;
  // A deque, because current and open_ point into it and emplace_back() on a deque doesn't move
  // the elements already there.
  std::deque<Server> servers_;
  Server* open_ = nullptr;
};

// The older choice of server and role.
class DServer : public AccountForm {
 public:
  DServer() : AccountForm("d398.png", closeToAccountScreen), list_(add(make<DServerList>(), {})) {
    if (DLogin::vServerData.empty()) return;
    for (const ServerData& record : DLogin::vServerData) list_->addServer(record);
    list_->setCurServerBt(DLogin::vServerData[0].cur_server_id);
    // Puts the role queries off until the constructor is done. fingerUp() ignores taps while this
    // is pending.
    scheduleOnce(kFirstLoad, 0, [this] { toOpenServer(); });
  }

  // Asks for the role of each login name in turn and reads the reply as soon as getPlayerData()
  // returns. An empty acc_name means there is no role to show. atoi turns a country or level
  // without a leading number into 0.
  void toOpenServer() {
    DServerList::Server* server = list_->current;
    if (!server) return;
    for (Str loginName : server->loginNames) {
      UserHttp::PlayerData role;
      UserHttp().getPlayerData(server->record.address, loginName, &role);
      if (role.acc_name.empty()) continue;
      list_->addPlayer(loginName, role.acc_name, std::atoi(role.country_id.c_str()), std::atoi(role.level.c_str()),
                       server->record.server_id);
    }
    server->loaded = true;
    list_->setServer(server->record.server_id);
  }

 private:
  static constexpr const char* kFirstLoad = "firstLoad";

  void fingerDown(Vec point) override {
    AccountForm::fingerDown(point);
    list_->onTouchDown(point.x, point.y);
  }

  void fingerMoved(Vec point) override {
    AccountForm::fingerMoved(point);
    list_->onTouchMove(point.x, point.y);
  }

  void fingerUp(Vec point) override {
    if (isScheduled(kFirstLoad)) return;
    AccountForm::fingerUp(point);
    switch (list_->onTouchUp(point.x, point.y)) {
      case DServerList::kNothing: return;
      case DServerList::kEnterServer: return enterServer(list_->current->record);
      case DServerList::kEnterRole: return enterRole(list_->current->record, list_->chosenLoginName);
      case DServerList::kLoadRoles: return toOpenServer();
    }
  }

  static void enterServer(const ServerData& server) {
    DLogin::islogined = DLogin::isBindRight = false;
    MyThread::username = JavaTools::getInfo("getAccountInfo");
    UserHttp::forgetPlayers();
    // The record passed in is the list's own copy, so it outlives this clearing and can still go
    // to moveTo().
    DLogin::vServerData.clear();
    moveTo(server);
  }

  static void enterRole(const ServerData& server, Str loginName) {
    // Picking the role already in play on this server changes nothing, so no new login is made.
    if (loginName == MyThread::username && server.server_id == MyThread::SERVER_ID) return;
    MyThread::username = loginName;
    JavaTools::setInfo("setAccountInfo", loginName);
    DLogin::isBindRight = true;
    moveTo(server);
  }

  static void moveTo(const ServerData& server) {
    olderLogin::takeServer(server);
    olderLogin::rememberServer();
    olderLogin::relogin(true);
  }

  DServerList* list_;
};

const Door kDoor = door<DServer>("DServer");

}  // namespace
}  // namespace login
