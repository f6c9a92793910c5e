#include "login/old/account_screens.h"

#include "login/login_tools.h"
#include "state/store/device.h"
#include "ui/kit/kit.h"
#include "ui/sys_tools.h"

namespace login {
namespace {

UserHttp::PlayerData currentRole() {
  const auto& servers = DLogin::vServerData;
  UserHttp::PlayerData role;
  if (servers.empty()) return role;
  auto own = std::find_if(servers.begin(), servers.end(), [](const ServerData& server) {
    return server.login_name == DLogin::curLoginId && server.server_id == DLogin::curServerId;
  });
  if (own == servers.end()) own = servers.begin();
  UserHttp().getPlayerData(own->address, own->login_name, &role);
  return role;
}

void enterWithoutRole() {
  DLogin::islogined = DLogin::isBindRight = false;
  MyThread::username = CCGameSysTools::getInfo("getAccountInfo");
  olderLogin::relogin();
}

const Door kDoors[] = {door<DUserMsg>("DUserMsg"), door<DUserMsg2>("DUserMsg2"), door<DExitAlert>("DExitAlert")};

}  // namespace

AccountScreen::AccountScreen() : AccountForm("d399.png") {
  const Vec bottom = middleAt(frame.height - 50);
  addPictureButton("c61", "d427.png", bottom - Vec(150, 0), [this] { replaceWith(makeWindow("DServer")); });
  addPictureButton("c61", "d430.png", bottom + Vec(150, 0), [] { openWindow("DExitAlert"); });
  // This edition does not show these two.
  addPictureButton("c61", "d400.png", {kOffScreen, 0}, [this] { replaceWith(makeWindow("DServer")); });
  addPictureButton("c61", "d429.png", {kOffScreen, 0}, [this] { changePassword(); });
}

void AccountScreen::changePassword() {
  const std::string& channelsPage = DeviceStore::current_chanel_modify_pwd;
  channelsPage.empty() ? replaceWith(make<DEditPw>()) : CCGameSysTools::toPay(channelsPage);
}

DUserMsg::DUserMsg() {
  const UserHttp::PlayerData role = currentRole();
  const Vec emblemAt = frame.centre() - Vec(70, 0), textAt = frame.centre() + Vec(50, 0);
  addImage("c54_1.png", emblemAt);
  addImage(countryEmblem(std::atoi(role.country_id.c_str())), emblemAt);
  const std::string level = std::to_string(std::atoi(role.level.c_str()));
  addLabel(gameText("user.lv1") + level + gameText("user.lv2"), textAt, 20, kPaleYellow, kAlignBottom);
  addLabel(role.acc_name, textAt, 20, kPaleYellow, kAlignTop);
}

DUserMsg2::DUserMsg2() {
  addPictureButton("c54", "d446.png", frame.centre() - Vec(60, 0), enterWithoutRole);
  onTap(addButton("d431.png", frame.centre() + Vec(60, 0)), enterWithoutRole);
}

DExitAlert::DExitAlert() : KitForm("UI/a/a149.png") {
  addImage("d426.png", frame.centre() - Vec(0, 10), kAlignBottom);
  const Vec quitAt = middleAt(frame.height - 40) - Vec(80, 0), cancelAt = quitAt + Vec(160, 0);
  onTap(addButton("c57", quitAt), [] { director().end(); });
  addImage("d425.png", quitAt);
  onTap(addButton("c57", cancelAt), [this] { removeFromParent(); });
  addImage("d428.png", cancelAt);
}

void DExitAlert::loginOk(std::string loginName) {
  DLogin::loginSingleAcc(loginName, MyThread::SERVER_ID);
  schedule(&DExitAlert::getSingleAccInfoRes);
}

void DExitAlert::getSingleAccInfoRes(float) {
  if (!DeviceStore::isGetSingleAccInfoEnd) return;
  CCProgress::closeProgress();
  // For an account without servers, the job has shown the screen itself.
  const bool shown = DLogin::vServerData.empty() && runningScene()->child<DUserMsg2>();
  shown ? removeFromParent() : replaceWith(olderLogin::accountScreen());
}

void DExitAlert::registOk(std::string loginName) {
  MyThread::username = loginName;
  olderLogin::relogin();
}

}  // namespace login
