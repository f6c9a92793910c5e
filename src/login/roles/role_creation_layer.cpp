#include "login/roles/role_creation_layer.h"

#include "login/login_tools.h"
#include "login/roles/role_names.h"
#include "net/role_entry.h"
#include "net/sdk_calls.h"
#include "platform/java_tools.h"
#include "platform/utf8.h"
#include "protocol/account.h"
#include "protocol/requests/account.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace login {
namespace {

using Self = RoleCreationLayer;
using User = GameUserData;

constexpr u8 kCreated = 1;
constexpr size_t kLongestSuggestion = 29;  // bytes
constexpr float kReportRetrySeconds = 0.5f;

}  // namespace

void RoleCreationLayer::menuRandomCallBack(Object*) {
  nameBefore_ = nameField_ ? nameField_->text() : "";
  askForRandomName(this, &Self::waitRandNameRes);
}

void RoleCreationLayer::waitRandNameRes(float) {
  if (!take<Packet_S2C_RandName>(this) || !nameField_ || nameField_->text() != nameBefore_) return;
  nameBefore_ = utf8::cutToBytes(GlobelValue::randName.name, kLongestSuggestion);
  nameField_->setText(nameBefore_);
}

void RoleCreationLayer::enterGameCallBack(Object*) {
  if (!nameField_ || !acceptsNewRoleName(nameField_)) return;
  name_ = nameField_->text();
  reserveName();
}

void RoleCreationLayer::waitChatCheckRes(float) {
  const std::string verdict = JavaTools::getInfo("getIsPassed");
  if (verdict.empty()) return;
  unschedule(&Self::waitChatCheckRes);
  CCProgress::closeProgress();
  if (verdict != "true") {
    notice(std::string("不適切な表現が含まれています。"), kNameBoxZ);
  } else if (!name_.empty()) {
    reserveName();
  }
}

void RoleCreationLayer::reserveName() {
  CCProgress::openProgress();
  awaitServer();
  ask(this, Packet_C2S_AccountCreateName::of(name_), &Self::waitInfo, {.off = nextButton_});
}

void RoleCreationLayer::waitInfo(float) {
  if (!take<Packet_S2C_CreateNameResult>(this)) return;
  serverAnswered();
  const u8 result = GlobelValue::createNameResult.result;
  if (result == kNameAccepted) return nameReserved();
  CCProgress::closeProgress();
  if (result == kNameRefused) sayNameIsTaken();
}

void RoleCreationLayer::createCharacter() {
  awaitServer();
  ask(this, Packet_C2S_AccountCreate::of(name_, choice_), &Self::waitCreateCharacter, {.off = nextButton_});
}

void RoleCreationLayer::waitCreateCharacter(float) {
  if (!take<Packet_S2C_CreateResult>(this)) return;
  serverAnswered();
  if (GlobelValue::createResult.result != kCreated) return CCProgress::closeProgress();
  newRoleEnters();
  awaitServer();
  ask(this, Packet_C2S_LoadCharInfo(), &Self::waitCharInfoRes, {.off = nextButton_});
}

void RoleCreationLayer::waitCharInfoRes(float) {
  if (!take(this, {kRoleLoadedAnswer}, {.keep = true})) return;
  serverAnswered();
  storeAccount();
  logDebug("setServerId=%s", User::s_serverInfo.id().c_str());
  logDebug("s_vornId=%s", User::s_vornId.c_str());
  roleLoaded();
}

void RoleCreationLayer::roleLoaded() {
  beforeChannelReport();
  SdkCalls::reportRole(SdkCalls::kRoleCreated);
  schedule(&Self::waitCharInfoResExt, kReportRetrySeconds);
}

void RoleCreationLayer::waitCharInfoResExt(float) {
  const std::string device = JavaTools::getInfo("getDeveiceId"), address = JavaTools::getInfo("getLocalIPStr");
  beforeWebReport();
  if (!CCGameHttp::sharedGameHttp()->sendCreatRoleInfo(GlobelValue::accinfo.roleName, User::s_vornId,
                                                       MyThread::SERVER_ID, address, device,
                                                       GlobelValue::current_chanel_flag))
    return;
  unschedule(&Self::waitCharInfoResExt);
  enterCity();
}

void RoleCreationLayer::enterCity() {
  CCProgress::closeProgress();
  goToCity();
}

void RoleCreationLayer::onBackKey() { askToQuit(this, gameText("newlogin.zadexit"), kLoginQuitTag, kNameBoxZ); }

void RoleCreationLayer::onOk(bool) { director().end(); }

}  // namespace login
