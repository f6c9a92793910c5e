#include "login/login_tools.h"
#include "login/server_dialog.h"
#include "net/sdk_calls.h"
#include "platform/java_tools.h"
#include "platform/utf8.h"
#include "ui/kit/kit.h"
#include "ui/kit/web_asking.h"

namespace login {

// The Japanese edition's front page: three headlines, the platform's buttons and the way into the game.
class TopNews : public Layer {
 public:
  TopNews();

  void menuItemCallback(Object* item);
  void waitLoadRes(float);
  void urlItemCllback(Object* item);

 private:
  Menu* menu_;
};

// The same edition's word that the servers are being serviced. Commas part its lines.
class ServerInCheck : public Layer {
 public:
  explicit ServerInCheck(const std::string& text);

  void menuCallback(Object* sender);
};

namespace {

enum ButtonTag { kHelp = 1, kLogOut, kStart, kPlatformApp };

constexpr size_t kHeadlines = 3, kLongestSubjectBytes = 40, kCutSubjectCharacters = 14;

constexpr Piece kPage[] = {
    picture("JP_a001.png", {}, kBottomLeft),          picture("JP_d001.png", {225, 80}),
    button("JP_c001", "", {670, 105}).tagged(kHelp),  button("JP_c002", "", {670, 50}).tagged(kLogOut),
    button("JP_c003", "", {225, 180}).tagged(kStart), button("c001_1_jp.png", "", {29, 451}).tagged(kPlatformApp),
};

void askPlatform(const char* method) { JavaTools::setInfo(method, "__"); }

const Door kNews = door<TopNews>("TopNews");
const Door kInCheck = door(
    "ServerInCheck", [](const Open& open) -> Node* { return make<ServerInCheck>(jsonText(open.p, "text")); },
    R"({"text": "服务器维护中,10:00 - 12:00"})");

}  // namespace

TopNews::TopNews() : menu_(addPieces(this, kPage, {.byTag = {this, &TopNews::menuItemCallback}})) {
  fitToScreen(this);
  CCProgress::openProgress();
  const auto asked = [] { return CCGameHttp::sharedGameHttp()->getTopInfo(); };
  askWeb(this, asked, &TopNews::waitLoadRes);
}

void TopNews::menuItemCallback(Object* item) {
  switch (static_cast<Node*>(item)->tag()) {
    case kHelp: return askPlatform("openDocument");
    case kLogOut: return askPlatform("logoutMobage");
    case kPlatformApp: return askPlatform("openMobageApp");
    case kStart: parent()->addChild(CCExchangeServiverDialog::beforeGame(), kDialogZ); return removeFromParent();
  }
}

void TopNews::waitLoadRes(float) {
  if (CCGameHttp::s_getTopInfoEnd.empty()) return;
  unschedule(&TopNews::waitLoadRes);
  CCProgress::closeProgress();
  if (CCGameHttp::s_getTopInfoEnd != "true") return;
  for (size_t i = 0; i < std::min(GameUserData::s_topnewsInfo.size(), kHeadlines); ++i) {
    GameUserData::Record& news = GameUserData::s_topnewsInfo[i];
    const float y = 115 - 20.f * i;
    const std::string subject = utf8::shortened(news["subject"], kLongestSubjectBytes, kCutSubjectCharacters);
    auto* link = make<LabelItem>(labelOf(subject, 16, kPaleYellow), TapCallback{this, &TopNews::urlItemCllback});
    menu_->add(link, {40, y}, 0, i)->setAnchor(kLeft);
    label(this, news["date"], {360, y}, 16, kWhite, kLeft);
  }
}

void TopNews::urlItemCllback(Object* item) {
  const size_t index = static_cast<Node*>(item)->tag();
  if (index < GameUserData::s_topnewsInfo.size()) SdkCalls::toPay(GameUserData::s_topnewsInfo[index]["link"]);
}

ServerInCheck::ServerInCheck(const std::string& text) {
  fitToScreen(this);
  picture(this, "JP_a002.png", {}, kBottomLeft);
  Sprite* panel = picture(this, "JP_d002.png", {530, 180});
  float y = 90;
  for (const std::string& line : TextTools::mySplit(text, ',')) {
    label(panel, line, {20, y}, 22, kWhite, kLeft);
    y -= 30;
  }
  button(addMenuTo(this), {.looks = "JP_c004", .at = {530, 60}, .z = 1}, {this, &ServerInCheck::menuCallback});
}

void ServerInCheck::menuCallback(Object*) {
  askPlatform("openDocument");
  removeFromParent();
}

}  // namespace login
