#pragma once

#include "ui/kit/modal_layer.h"

namespace login {

class CCNewLoginScene;
class CCServicerScrollLayer;

// The full-screen choice of server and role. Opened during play, it enters through the relogin scene.
class CCExchangeServiverDialog : public ModalLayer {
 public:
  // The dialog that the roads before the game end in. Not yet added anywhere.
  static CCExchangeServiverDialog* beforeGame(bool showClose = false);

  CCExchangeServiverDialog(bool showClose, bool isAccountManager);

  void setNewLoginLayer(CCNewLoginScene* layer);
  CCNewLoginScene* loginLayer() const;
  bool isBeforeGame() const { return beforeGame_; }  // no link is up, so a role is entered by connecting
  void showList(bool isAccountManager);              // in place of the one that it has

  // A card may be another's, and its server out of reach: whoever is still here goes on under his own login name.
  void takeName(const std::string& loginName);  // the card's
  std::string ownName() const;

  void waitGameNoticeReponse(float);
  void registerPelmar(float);
  void menuCloseCallback(Object* sender = nullptr) override;  // where nothing lies below, the login scene follows
  void giveUp();  // closes it; where nothing lies below, or it has no close button, the game ends
  void onEnter() override;

 private:
  bool isFirstScreen() const { return beforeGame_ && !loginLayer_; }

  Weak<Node> list_, loginLayer_;
  bool accountManager_, beforeGame_ = false;
  std::optional<std::string> ownName_;  // since he has tapped a card
};

}  // namespace login
