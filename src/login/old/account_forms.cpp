#include "login/old/account_forms.h"

#include "engine/audio.h"
#include "login/old/account_screens.h"
#include "platform/java_tools.h"
#include "platform/utf8.h"
#include "state/store/device.h"
#include "ui/kit/kit.h"

namespace login {
namespace {

constexpr float kCaptionX = 186;
constexpr const char* kFieldPicture = "UI/a/a187.png";

std::string accountPath(const std::string& name, const UserHttp& client) {
  return "/rest/player/" + web::escapePathPiece(name) + "?" + web::formOf({{"agent", client.agent}});
}

template <class Form>
Node* forLoginName(const Open& open) {
  return make<Form>(jsonText(open.p, "loginId"), jsonText(open.p, "serverId"));
}

constexpr char kExample[] = R"({"loginId": "liubei", "serverId": "1"})";
const Door kDoors[] = {door("DLogin", forLoginName<DLogin>, kExample), door("DRegist", forLoginName<DRegist>, kExample),
                       door<DEditPw>("DEditPw"), door<DForgetPw>("DForgetPw")};

}  // namespace

// ---- Shared steps

Node* olderLogin::accountScreen() {
  if (DLogin::vServerData.empty()) return make<DUserMsg2>();
  return make<DUserMsg>();
}

void olderLogin::tell(const char* key) { notice(key, 55); }

void olderLogin::takeServer(const ServerData& server) {
  MyThread::SERVER_IP = MyThread::REPORT_IP = MyThread::SERVER_IP_STR = server.address;
  MyThread::SERVER_PORT = std::atoi(server.port.c_str());
  MyThread::SERVER_ID = server.server_id;
  MyThread::SERVER_NAME = JavaTools::getUTF8(server.server_name);
  MyThread::isWalled = server.is_walled == "1";
}

void olderLogin::rememberServer() {
  JavaTools::setInfo("setServerIp", MyThread::SERVER_IP);
  JavaTools::setInfo("setServerPort", std::to_string(MyThread::SERVER_PORT));
  JavaTools::setInfo("setServerId", MyThread::SERVER_ID);
  JavaTools::setInfo("setServerName", MyThread::SERVER_NAME);
  JavaTools::setInfo("setIsWalled", MyThread::isWalled ? "true" : "false");
}

void olderLogin::relogin(bool withCaption) {
  audio::stopMusic();
  MyThread::isGetServerInfoAndUserInfo = true;
  if (!go("CCReloginLayer", {.fade = 0}) || !withCaption) return;
  director().nextScene()->add(make<CCProgress>(), {0, -100})->setText("loading.text2");
}

// ---- AccountForm

AccountForm::AccountForm(const char* title, std::function<void(AccountForm&)> close) : KitForm("UI/a/a148.png") {
  addImage(title, middleAt(45));
  addCloseButton(at(frame.width, 0), [this, close] { close ? close(*this) : removeFromParent(); });
}

MyText& AccountForm::addRow(const char* caption, Vec fieldAt, bool password) {
  addImage(caption, at(kCaptionX, fieldAt.y));
  return addField(kFieldPicture, at(fieldAt.x, fieldAt.y), 20, password);
}

void AccountForm::addPictureButton(Looks looks, const char* caption, Vec at, std::function<void()> action) {
  onTap(addButton(looks, at), std::move(action));
  addImage(caption, at);
}

void AccountForm::addConfirm(const char* caption, std::function<void()> action) {
  addPictureButton("c57", caption, middleAt(328), std::move(action));
  addAlertLine(middleAt(298));
}

void AccountForm::closeToAccountScreen(AccountForm& form) { form.replaceWith(olderLogin::accountScreen()); }

bool AccountForm::acceptable(std::string name, std::string password) {
  constexpr size_t kLongest = 20;
  const auto fits = [](std::string& text) { return !TextTools::trim(text).empty() && utf8::length(text) <= kLongest; };
  const char* fault = !fits(name)                             ? "user.alert34"
                      : !fits(password)                       ? "user.alert35"
                      : !JavaTools::isUserNameRight(name)     ? "user.alert32"
                      : !JavaTools::isPassWordRight(password) ? "user.alert33"
                                                              : nullptr;
  if (fault) olderLogin::tell(fault);
  return !fault;
}

void AccountForm::storeAccount(Str name, Str password) {
  JavaTools::setInfo("setVornId", name);
  JavaTools::setInfo("setVornPw", password);
}

bool AccountForm::isDue(int& step) {
  if (step == kIdle || ++step <= 3) return false;
  step = kIdle;
  return true;
}

void AccountForm::startJob(MyThread::Body job) {
  setWaiting(true);
  lastHttp.status = UserHttp::kRunning;
  olderLogin::runJob(job, lastHttp, {this, [this](const UserHttp& client) { lastHttp = client; }});
}

// ---- DLogin

DLogin::DLogin(Str loginId, Str serverId) : AccountForm("d463.png") {
  curLoginId = loginId;
  curServerId = serverId;
  account_ = &addRow("d435.png", {403, 111}, false);
  password_ = &addRow("d436.png", {403, 176}, true);
  onTap(addButton("d437.png", at(505, 226)), [this] { replaceWith(make<DForgetPw>()); });
  onTap(addButton("d438.png", at(519, 365)), [this] { replaceWith(make<DRegist>(curLoginId, curServerId)); });
  addConfirm("d442.png", [this] { onLogin(); });

  if (const std::string stored = JavaTools::getInfo("getVornId"); !stored.empty()) {
    account_->setText(stored);
    password_->setText(JavaTools::getInfo("getVornPw"));
    autoLoginStep = 1;
  } else {
    islogined = isBindRight = false;
  }
}

void DLogin::loginSingleAcc(Str loginId, Str serverId) {
  curLoginId = loginId;
  curServerId = serverId;
  DeviceStore::isGetSingleAccInfoEnd = false;
  CCProgress::openProgress();
  UserHttp client(1000L);
  client.userName = loginId;
  client.bindServers = vServerData;
  olderLogin::runJob(MyThread::getMobileServerSingleThread, client);
}

void DLogin::onLogin() {
  if (account_->getText().empty()) return setAlert("user.alert1");
  if (password_->getText().empty()) return setAlert("user.alert2");
  setAlert("user.alert11");
  manualLoginStep = 1;
}

void DLogin::update(float seconds) {
  AccountForm::update(seconds);
  if (autoLoginStep != kIdle) stepAutoLogin();
  if (isDue(manualLoginStep)) toLogin(account_->getText(), password_->getText());
}

void DLogin::stepAutoLogin() {
  if (islogined) {
    autoLoginStep = kIdle;
    return showAccount();
  }
  if (autoLoginStep == 1) setAlert("user.alert11");
  if (isDue(autoLoginStep)) toLogin(account_->getText(), password_->getText());
}

void DLogin::toLogin(Str id, Str password) {
  if (!acceptable(id, password)) return;
  typedId_ = id;
  typedPassword_ = password;
  isInCurrentVornId = bindingSent_ = false;
  lastHttp = UserHttp();
  lastHttp.setBasic(id, password);
  lastHttp.requestPath = accountPath(id, lastHttp);
  startJob(MyThread::loginThread);
  schedule(&DLogin::loginSchedule);
}

void DLogin::loginSchedule(float) {
  if (lastHttp.status == UserHttp::kRunning) return;
  unschedule(&DLogin::loginSchedule);
  if (lastHttp.isOK()) return fetchServers();
  fail(lastHttp.status == UserHttp::kWrongCredentials ? "user.alert27" : "user.alert4");
}

void DLogin::fetchServers() {
  vServerData.clear();
  startJob(MyThread::getServerListThread);
  schedule(&DLogin::getServerSchedule);
}

void DLogin::fail(const char* key) {
  setAlert(key);
  setWaiting(false);
}

static constexpr int kMostBindingsPerServer = 6;

void DLogin::getServerSchedule(float) {
  if (lastHttp.status == UserHttp::kRunning) return;
  unschedule(&DLogin::getServerSchedule);
  if (!lastHttp.isOK()) return fail("user.alert4");
  islogined = true;
  storeAccount(typedId_, typedPassword_);
  bindCount = 0;
  for (const ServerData& server : vServerData) {
    if (server.login_name == curLoginId) isInCurrentVornId = isBindRight = true;
    bindCount += server.server_id == curServerId;
  }

  if (!isInCurrentVornId && bindCount >= kMostBindingsPerServer) {
    logDebug("Bind Num Limited 6");
  } else if (!isInCurrentVornId && !std::exchange(bindingSent_, true)) {
    lastHttp.bindToServer(curServerId, curLoginId);
    if (lastHttp.isOK()) {
      isBindRight = true;
      return fetchServers();
    }
    if (vServerData.empty()) {
      showAccount();
      return olderLogin::tell("user.alert29");
    }
  }
  startJob(MyThread::getServerAccInfoThread);
  schedule(&DLogin::getServerAccs);
}

void DLogin::getServerAccs(float) {
  if (lastHttp.status == UserHttp::kRunning) return;
  unschedule(&DLogin::getServerAccs);
  showAccount();
  if (isInCurrentVornId || isBindRight) return;
  olderLogin::tell(bindCount < kMostBindingsPerServer ? "user.alert29" : "user.alert30");
}

void DLogin::showAccount() {
  if (!vServerData.empty()) {
    const auto own = std::find_if(vServerData.begin(), vServerData.end(),
                                  [](const ServerData& server) { return server.login_name == curLoginId; });
    vServerData[0].cur_server_id = (own == vServerData.end() ? vServerData[0] : *own).server_id;
  }
  replaceWith(olderLogin::accountScreen());
}

// ---- DRegist

DRegist::DRegist(Str loginId, Str serverId) : AccountForm("d462.png") {
  account_ = &addRow("d435.png", {403, 111}, false);
  password_ = &addRow("d436.png", {403, 171}, true);
  repeat_ = &addRow("d433.png", {403, 231}, true);
  onTap(addButton("d439.png", at(519, 365)), [=, this] { replaceWith(make<DLogin>(loginId, serverId)); });
  addConfirm("d440.png", [this] { onRegister(); });
}

void DRegist::onRegister() {
  if (account_->getText().empty()) return setAlert("user.alert1");
  if (password_->getText().empty() || repeat_->getText().empty()) return setAlert("user.alert2");
  if (password_->getText() != repeat_->getText()) return setAlert("user.alert3");
  setAlert("user.alert12");
  registStep = 1;
}

void DRegist::update(float seconds) {
  AccountForm::update(seconds);
  if (isDue(registStep)) toRegist(account_->getText(), password_->getText());
}

void DRegist::toRegist(Str name, Str password) {
  if (!acceptable(name, password)) return;
  TextTools::trim(name_ = name);
  TextTools::trim(trimmedPassword_ = password);
  lastHttp = UserHttp();
  lastHttp.postPath = "/rest/player?" + web::formOf({{"agent", lastHttp.agent}, {"regfrom", "android"}});
  lastHttp.postBody = web::formOf({{"name", name_}, {"password", trimmedPassword_}});
  lastHttp.credentials = name_ + "," + trimmedPassword_;
  DeviceStore::isRegistEnd = DeviceStore::isRegistSuccess = false;
  DeviceStore::isRegistBindSuccess = DeviceStore::isRegistBindGetServerSuccess = false;
  startJob(MyThread::registThread);
  schedule(&DRegist::registRes);
}

void DRegist::registRes(float) {
  if (lastHttp.status == UserHttp::kRunning) return;
  unschedule(&DRegist::registRes);
  setWaiting(false);
  if (!DeviceStore::isRegistEnd || !DeviceStore::isRegistSuccess) {
    return setAlert(lastHttp.status == UserHttp::kNameTaken ? "user.alert26" : "user.alert5");
  }
  storeAccount(name_, trimmedPassword_);
  if (!DeviceStore::isRegistBindSuccess) olderLogin::tell("user.alert28");
  DeviceStore::isRegistBindGetServerSuccess ? replaceWith(make<DUserMsg>()) : replaceWith(make<DUserMsg2>());
}

// ---- Passwords

DEditPw::DEditPw() : AccountForm("d429.png", closeToAccountScreen) {
  constexpr const char* kCaptions[] = {"d432.png", "d434.png", "d433.png"};
  for (int row = 0; row < 3; ++row) {
    fields_[row] = &addField(kFieldPicture, at(393, 111 + 60 * row), 20, true);
    addImage(kCaptions[row], {fields_[row]->area().x - 5, fields_[row]->getY()}, kAlignRight);
  }
  addConfirm("d425.png", [this] { onConfirm(); });
}

void DEditPw::onConfirm() {
  const std::string old = fields_[0]->getText(), chosen = fields_[1]->getText(), repeated = fields_[2]->getText();
  for (Str text : {old, chosen, repeated}) {
    if (!JavaTools::isPassWordRight(text)) return olderLogin::tell("user.alert33");
  }
  if (old.empty()) return setAlert("user.alert6");
  if (chosen.empty() || repeated.empty()) return setAlert("user.alert7");
  if (chosen != repeated) return setAlert("user.alert8");

  const std::string account = JavaTools::getInfo("getVornId");
  UserHttp client;
  client.setBasic(account, old);
  client.httpPut(accountPath(account, client), web::formOf({{"password", chosen}, {"oldpwd", old}}));
  if (!client.isOK()) return setAlert("user.alert9");
  JavaTools::setInfo("setVornPw", chosen);
  for (MyText* field : fields_) field->setText("");
  setAlert("user.alert10");
}

DForgetPw::DForgetPw() : AccountForm("d397.png") {
  addRow("d441.png", {393, frame.height / 2}, false);
  addConfirm("d425.png", [] {});
}

}  // namespace login
