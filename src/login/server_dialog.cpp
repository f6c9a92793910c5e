#include "login/server_dialog.h"

#include "login/login_scene.h"
#include "login/server_list.h"
#include "net/sdk_calls.h"
#include "platform/java_tools.h"
#include "state/store/device.h"
#include "ui/kit/kit.h"

namespace login {
namespace {

const Door kDoor = door(
    "CCExchangeServiverDialog",
    [](const Open& open) -> Node* {
      return make<CCExchangeServiverDialog>(jsonBool(open.p, "showClose"), jsonBool(open.p, "isAccountManager"));
    },
    R"({"showClose": true, "isAccountManager": true})");

}  // namespace

CCExchangeServiverDialog* CCExchangeServiverDialog::beforeGame(bool showClose) {
  auto* dialog = make<CCExchangeServiverDialog>(showClose, false);
  dialog->beforeGame_ = true;
  return dialog;
}

CCExchangeServiverDialog::CCExchangeServiverDialog(bool showClose, bool isAccountManager)
    : ModalLayer({.back = "UI/a/a416_2.png"}), accountManager_(isAccountManager) {
  picture(this, "UI/d807.png", {400, 426});
  closeButton->setVisible(showClose);
  if (isAccountManager || CCGameHttp::s_getGameNoticeReponse) {
    showList(isAccountManager);
    return;
  }
  CCGameHttp::sharedGameHttp()->getGameActivityNoticeContent(0);
  schedule(&CCExchangeServiverDialog::waitGameNoticeReponse);
}

void CCExchangeServiverDialog::setNewLoginLayer(CCNewLoginScene* layer) {
  loginLayer_ = layer;
  beforeGame_ = layer != nullptr;
}

CCNewLoginScene* CCExchangeServiverDialog::loginLayer() const {
  return static_cast<CCNewLoginScene*>(loginLayer_.get());
}

std::string CCExchangeServiverDialog::ownName() const { return ownName_.value_or(GameUserData::s_loginname); }

void CCExchangeServiverDialog::takeName(const std::string& loginName) {
  ownName_ = ownName();
  GameUserData::s_loginname = loginName;
}

void CCExchangeServiverDialog::menuCloseCallback(Object* sender) {
  GameUserData::s_loginname = ownName();
  isFirstScreen() ? CCNewLoginScene::show() : ModalLayer::menuCloseCallback(sender);
}

void CCExchangeServiverDialog::giveUp() {
  closeButton->visible() && !isFirstScreen() ? menuCloseCallback() : director().end();
}

void CCExchangeServiverDialog::onEnter() {
  ModalLayer::onEnter();
  SdkCalls::resetFloaticon(0);
}

void CCExchangeServiverDialog::waitGameNoticeReponse(float) {
  if (!CCGameHttp::s_getGameNoticeReponse) return;
  unschedule(&CCExchangeServiverDialog::waitGameNoticeReponse);
  showList(accountManager_);
}

void CCExchangeServiverDialog::showList(bool isAccountManager) {
  if (list_) list_->removeFromParent();
  list_ = make<CCServicerScrollLayer>(Vec{30, 18}, 375, this, isAccountManager);
  addChild(list_);
}

void CCExchangeServiverDialog::registerPelmar(float) {
  const bool accepted =
      CCGameHttp::sharedGameHttp()->sendRegistInfoSns(GameUserData::s_pelmarId, JavaTools::getInfo("getDeveiceId"),
                                                      JavaTools::getInfo("getLocalIPStr"), DeviceStore::s_pelmar_aid);
  if (accepted) unschedule(&CCExchangeServiverDialog::registerPelmar);
}

}  // namespace login
