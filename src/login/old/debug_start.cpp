#include "login/old/debug_start.h"

#include "config/loading.h"
#include "config/xml_config.h"
#include "login/loading_screen.h"
#include "login/login_tools.h"
#include "login/old/account_forms.h"
#include "platform/java_tools.h"
#include "platform/settings.h"
#include "state/globel_value.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace login {
namespace {

constexpr float kPollSeconds = 0.1f, kAfterUpdateCheckSeconds = 0.5f, kAfterRetrySeconds = 1.5f;
constexpr int kMostConnects = 5, kFailureZ = 100;
constexpr char kBoxTitle[] = "提 示";

const Door kScene = sceneDoor("HelloWorld", [](const Open&) -> Node* { return HelloWorld::scene(); });
const Door kForm = door("DebugLogin", [](const Open& open) -> Node* {
  return make<DebugLogin>(dynamic_cast<OnDebugLoginOk*>(open.opener));
});

}  // namespace

Scene* HelloWorld::scene() {
  auto* scene = make<Scene>();
  scene->add(node(), {})->onLoginOk(settings::text("older_login.debug_account"));
  return scene;
}

HelloWorld::HelloWorld()
    : background_(picture(this, "UI/i_01.png", winSize().centre())), bar_(make<CCEnterProgress>()) {
  background_->setScaleXY(screenScale().x, screenScale().y);
  addChild(bar_);
  setBackKeyEnabled(true);
}

void HelloWorld::onLoginOk(std::string name) {
  MyThread::username = GameDebugInfo::username = name;
  GameDebugInfo::serverIp = settings::text("older_login.debug_server");
  MyThread::SERVER_IP = MyThread::REPORT_IP = MyThread::SERVER_IP_STR = GameDebugInfo::serverIp;
  MyThread::SERVER_PORT = GameDebugInfo::serverPort = settings::number("older_login.debug_port");
  MyThread::isWalled = GameDebugInfo::isWalled = false;
  connect();
}

void HelloWorld::connect() {
  MyThread::isGetServerInfoAndUserInfo = true;
  MyThread::threadRun = MyThread::isConnectedEnd = false;
  schedule(&HelloWorld::preLoadStep, kPollSeconds);
  MyThread::initSocket();
}

void HelloWorld::preLoadStep(float) {
  unschedule(&HelloWorld::preLoadStep);
  background_->setFile("UI/i_09.png");
  schedule(&HelloWorld::loadingStep, kPollSeconds);
}

void HelloWorld::loadingStep(float) {
  bar_->setStep(CCGameXmlConfig::loadSteps, true);
  if (!MyThread::isConnectedEnd) return;
  if (MyThread::connectTimes >= kMostConnects) {
    unschedule(&HelloWorld::loadingStep);
    auto* box = make<CCComfirmDialog>(this, kBoxTitle);
    box->setStr("无法连接到服务器");
    return runningScene()->addChild(box, kFailureZ);
  }
  if (!MyThread::isSocketOk) {
    unschedule(&HelloWorld::loadingStep);
    return ask(kLinkLost, "当前网络状况不稳定，是否尝试重连？");
  }
  if (xml_load_status == kXmlSeenLoaded) xml_load_status = kXmlSceneMade;
  if (xml_load_status == kXmlLoaded) xml_load_status = kXmlSeenLoaded;

  const bool isNew = GlobelValue::s2c_msg[kNoRoleAnswer];
  if (!isNew && !GlobelValue::s2c_msg[kRoleLoadedAnswer]) return;
  unschedule(&HelloWorld::loadingStep);
  if (isNew) return goToCreation();
  go(kCityScene);
}

// ---- The platform's road

void HelloWorld::waitUpdateInfo(float) {
  if (!GlobelValue::getUpdateInfo) return;
  unschedule(&HelloWorld::waitUpdateInfo);
  if (!GlobelValue::isNeedUpdate) return onSkip();
  openWindow("CCGameUpdateInfoDialog"_door, {.opener = this});
}

void HelloWorld::onSkip() { schedule(&HelloWorld::loadGameUserInfos, kAfterUpdateCheckSeconds); }

void HelloWorld::loadGameUserInfos(float) {
  unschedule(&HelloWorld::loadGameUserInfos);
  MyThread::SERVER_IP = JavaTools::getInfo("getServerIp");
  GlobelValue::getServerRes = false;
  olderLogin::runJob(MyThread::getMobileServerThread, UserHttp());
  schedule(&HelloWorld::getServersRes);
}

void HelloWorld::getServersRes(float) {
  if (!GlobelValue::getServerRes) return;
  unschedule(&HelloWorld::getServersRes);
  if (!GlobelValue::isHasServer) return ask(kNoServers, "当前没有获取到服务器列表");
  olderLogin::rememberServer();
  MyThread::username = JavaTools::getInfo("getAccountInfo");
  connect();
}

// ---- Boxes

// Each box remembers its own question, since the back key can put a second one over it.
void HelloWorld::ask(DialogKind kind, const std::string& text, int tag) {
  auto* box = make<CCOKDialog>(nullptr, kBoxTitle, "确 定", "取 消");
  box->setStr(text);
  box->whenOk = {this, [this, kind] { dialogKind = kind, onOk(true); }};
  box->whenCancelled = {this, [this, kind] { dialogKind = kind, onCancel(); }};
  dialogKind = kind;
  runningScene()->addChild(box, kFailureZ, tag);
}

void HelloWorld::onOk(bool) {
  if (dialogKind != kLinkLost) return director().end();
  MyThread::isConnectedEnd = false;
  MyThread::reInit();
  schedule(&HelloWorld::preLoadStep, kAfterRetrySeconds);
}

void HelloWorld::onCancel() {
  if (dialogKind != kQuit) director().end();
}

void HelloWorld::onComfirm() { director().end(); }
void HelloWorld::menuCloseCallback(Object*) { director().end(); }

void HelloWorld::onBackKey() {
  if (!runningScene()->childByTag(kQuitTag)) ask(kQuit, "是否确定退出游戏？", kQuitTag);
}

// ---- DebugLogin

DebugLogin::DebugLogin(OnDebugLoginOk* listener) : listener_(listener), input_(make<TextFieldTTFDefaultTest>()) {
  constexpr Vec kTextAt{259, 291};
  fitToScreen(this);
  picture(this, "UI/a/a328.png", {400, 290});
  label(this, "dialog.gift.text1", {280, 347}, 18, kPaleYellow);
  picture(this, "UI/a/a356.png", {400, 305});
  button(addMenuTo(this, 10000), {.looks = "c48", .text = std::string("确 认"), .at = {400, 250}, .colour = kWhite},
         {this, &DebugLogin::menuOkCallback});
  input_->place(kTextAt, kBottomLeft, {kTextAt, {270, 35}});
  addChild(input_);
}

void DebugLogin::menuOkCallback(Object*) {
  std::string name = input_->text();
  if (TextTools::trim(name).empty()) return;
  if (listener_) listener_->onLoginOk(name);
  removeFromParent();
}

}  // namespace login
