#pragma once

#include "login/server_zones.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"
#include "ui/widgets/scroll_views.h"

namespace login {

class CCExchangeServiverDialog;

// The inside of the server dialog, from the top: the chosen server, the account's roles there, the servers last played
// on, and a button for each zone.
class CCServicerScrollLayer : public CCScrollViewFix, public OnComfirm, public OnCancel {
 public:
  static constexpr int kCreateCardTag = 1004;

  CCServicerScrollLayer(Vec position, float viewHeight, CCExchangeServiverDialog* dialog, bool isAccountManager);

  void waitAllServicer(int status, std::vector<GameServerInfo>& servers);
  void waitPlayerInfo(std::vector<GameBindPlayerInfo> roles, int code);
  void waitConnectRes(bool ok, int code);
  void showGameNotice(float);

  void menuCallback(Object* zoneButton);
  void menuCallbackExt(Object* lastServerButton);
  void onServerClick(const GameServerInfo& server);
  void menuRolesCallback(Object* card);
  void menuCreateCallback(Object* card);

  // ---- The roads of other editions.
  void waitLoginRes(bool ok, int code);
  void waitLastServicer(int status, std::vector<GameServerInfo>& servers);
  void waitRecommandServicer(int status, std::vector<GameServerInfo>& servers);
  void onComfirm() override;
  void autoEnterGame(float);

  // ---- Deleting a role: its confirmation box answers with `onCancel`.
  struct Deletion {
    std::string account, roleName, serverId;
    Weak<Node> item;
  };
  Deletion deletion;
  void onCancel() override;
  void waitDeleteRole(float);
  void setDeleteItemVisible();

 private:
  void loadAllServers();
  float addLastServers(Menu* menu);  // gives the height of that block
  void addZones(Menu* menu, float top);
  void addHeader(const char* key, float x, float top);
  void addDividers(float y, float rightX, float scale);
  void showChosenServer(const std::vector<GameServerInfo>& servers);
  bool refusesNow(const GameServerInfo& server);
  void askRoles();
  MenuItem* addCard(int place, int cards, int tag, TapCallback tap);
  void enter();

  CCExchangeServiverDialog* dialog_;
  MyMenuLongPress* roleMenu_ = nullptr;
  Label* chosenLabel_ = nullptr;
  float top_ = 0;  // the height from which all places are measured
  std::vector<HeadGameServerInfo> zones_;
  std::vector<GameServerInfo> lastServers_;
  std::vector<GameBindPlayerInfo> roles_;
  GameServerInfo entryServer_;
};

// The page with the servers of one zone.
class NewChooseServer : public ModalLayer {
 public:
  static constexpr int kZ = 1150;
  static NewChooseServer* node() { return make<NewChooseServer>(); }

  NewChooseServer();
  void updateList(const HeadGameServerInfo* group, CCServicerScrollLayer* list);
  void createServerItem(int index, float x, float y, Node* parent);

  void onServerClick(Object* sender);
  void closeCallback(Object*) { removeFromParent(); }

 private:
  std::vector<GameServerInfo> servers_;
  Weak<CCServicerScrollLayer> list_;
};

}  // namespace login
