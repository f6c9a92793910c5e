#include "family/talk/speech_bubble.h"
#include "family/talk/talk_screen.h"
#include "protocol/beauties.h"
#include "protocol/character.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "ui/dialog/top_overlay.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace family {

namespace {

constexpr int kSettingsZ = 56;

// Words of the season, which go at a touch.
class SeasonGreeting : public ModalLayer {
 public:
  bool onTouchBegan(const Touch&) override {
    removeFromParent();
    return true;
  }

 protected:
  static void addWords(Node* panel, float offset, float width) {
    const auto& today = GlobelValue::gameTime;
    textBlock(panel, gameText(strf("wifeandson.redfamous.welcome.word%d", today.season + 1), today.year),
              panel->contentSize().centre() + Vec{offset, 10}, 18, {255, 255, 176}, {width});
  }
};

// The maid's greeting, for a player without a famous beauty.
class NormalWelcomeLayer : public SeasonGreeting {
 public:
  NormalWelcomeLayer() { withFiles(this, {{"UI/a/a113.png", "UI/a/a326.png"}}, &NormalWelcomeLayer::resCheck); }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a326.png", .close = nullptr});
    fillBubble(background, tablePicture("General/WJ896.jpg"), 1.1f, "");
    addWords(background, 50, 300);
  }
};

// The greeting of the famous beauty whom he has chosen.
class RedBeautyWelcomeLayer : public SeasonGreeting {
 public:
  RedBeautyWelcomeLayer()
      : iconName_(Beauty(GlobelValue::s_bosomFriendSendWelcome.greeterId).iconName()),
        animSheets_(BeatyTalkLayer::getRedBeautyAnimResource(iconName_)) {
    Files files{bodyFiles(animSheets_)};
    files.list.push_back("UI/a/a1238.png");
    withFiles(this, files, &RedBeautyWelcomeLayer::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.dim = 180, .close = nullptr});
    picture(this, "d1105.png", {400, 40});
    for (const std::string& sheet : animSheets_) sheets_.load(bodySheet(sheet));
    if (!animSheets_.empty()) addMovingBody(this, iconName_, kScreenCentre, 1.2f);
    addWords(picture(this, "UI/a/a1238.png", {400, 100}, kCentre, 2), 0, 200);
    button(menu, {.looks = "c487", .at = {550, 45}}, {this, &RedBeautyWelcomeLayer::ItemSetCallback});
  }

  void ItemSetCallback() {
    removeFromParent();
    openWindow("BeautyWelcomeSetLayer"_door, {.z = kSettingsZ});
  }

 private:
  ScreenName name_{"RedBeautyWelcomeLayer", this};
  std::string iconName_;
  std::vector<std::string> animSheets_;
  Sheets sheets_;
};

Node* makeGreeting() {
  if (GlobelValue::s_bosomFriendSendWelcome.welcomes.empty()) return make<NormalWelcomeLayer>();
  return make<RedBeautyWelcomeLayer>();
}

// Waits unseen until the server has said who greets. Meanwhile it holds up neither touches nor other pop-ups.
class GreetingToCome : public Node {
 public:
  GreetingToCome() { schedule(&GreetingToCome::checkHasRedBeauty); }

  void checkHasRedBeauty(float) {
    auto* queue = dynamic_cast<CTopShowLayer*>(parent());
    if (queue) queue->removeLayer(this);
    if (!Answers::isRaised(Protocol::Packet_S2C_BosomFriendSendWelcome::kId)) return;
    queue ? queue->addLayer(makeGreeting()) : parent()->addChild(makeGreeting(), z());
    removeFromParent();
  }
};

const Door kDoor = door("RedBeautyWelcomeLayer", [](const Open&) -> Node* {
  return Answers::isRaised(Protocol::Packet_S2C_BosomFriendSendWelcome::kId) ? makeGreeting() : make<GreetingToCome>();
});

}  // namespace

}  // namespace family
