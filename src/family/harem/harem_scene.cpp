#include "family/school/children.h"
#include "family/talk/speech_bubble.h"
#include "protocol/beauties.h"
#include "protocol/character.h"
#include "protocol/children.h"
#include "protocol/requests/family.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/flows/quit_box.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/builders.h"

namespace family {

using G = GlobelValue;

namespace {

constexpr int kStableLevel = 160, kStableRedPoint = 0, kSecondsPerSeason = 86400;
constexpr int kRoomTag = 909, kSchoolTag = 910, kAttributesTab = 51;
constexpr int kChatZ = 55, kPageZ = 56;
constexpr Vec kStableAt{356, 166};
enum Shortcut { kToSearch = 1, kToRoom = 2 };

struct GrazingHorse {
  Vec at;
  const char* frames;
  int count;
  float seconds;
  bool flipped = false;
};
constexpr GrazingHorse kHorses[] = {
    {{100, 370}, "xtmj_ma2_sw", 5, 2},   {{272, 308}, "xtmj_ma3_cc", 7, 1.5f, true},
    {{60, 140}, "xtmj_ma3_cc", 7, 1.5f}, {{218, 80}, "xtmj_ma2_dj", 4, 1.5f},
    {{460, 60}, "xtmj_ma1_dj", 4, 1.5f}, {{520, 20}, "xtmj_ma1_dj", 4, 1.5f},
};

// The news that a child is on its way.
class showBornLayer : public ModalLayer {
 public:
  explicit showBornLayer(const std::string& text) : ModalLayer({.back = "UI/a/a326.png", .closeInset = 5}) {
    fillBubble(background, tablePicture("General/WJ392.jpg"), 1.1f, text);
  }
};

// The courtyard of the player's home, with the ways to his beauties, wife, children and horses.
class SeraglioLayer : public Layer {
 public:
  explicit SeraglioLayer(int childToShow) : childToShow_(childToShow) {
    fitToScreen(this);
    claimTouches(0, true);
    setBackKeyEnabled(true);
    picture(this, "UI/a/xtmj.png", {}, kBottomLeft, 1);
    addChild(make<CCSocketErrorLayer>());
    menu_ = addMenuTo(this, 11);
    button(menu_, {"c55", "battle.group.text11", {750, 50}}, {this, [] { go(kCityScene); }});
    askThen(this, Protocol::Packet_C2S_BosomFriendSysInfo(),
            [this] { askThen(this, Protocol::Packet_C2S_BosomFriendNpcInfo(), [this] { init(); }); });
  }

  bool onTouchBegan(const Touch&) override { return true; }

  void onBackKey() override { askToQuit(this); }

  void findCallback() { openTab(kAttributesTab, {.row = {51, 52}}); }
  void roomCallback() { openWindow("CellaDialog"_door, {.z = kPageZ, .tag = kRoomTag, .opener = this}); }
  void schoolCallback() { openSchool(kNoChild); }
  void enterHorse() { openWindow("HorseDialog"_door); }

 private:
  void init() {
    CCProgress::closeProgress();
    button(menu_, {"c55", "wifeandson.construction", {650, 50}},
           {this, [] { openWindow("MerryConstructionLayer"_door, {.z = kPageZ}); }});
    button(menu_, {"c55", "wifeandson.headconschat", {70, 50}},
           {this, [] { openWindow("CCChatDialog"_door, {.z = kChatZ}); }});
    const auto hasChild = [] { return G::bosomFriendSysInfo.childMark != 0; };
    const auto hasFamily = [=] { return G::bosomFriendSysInfo.wifeId != 0 || hasChild(); };
    addEntry("d857_3.png", {510, 340}, {this, &SeraglioLayer::findCallback});
    addEntry("d857_1.png", {715, 430}, {this, &SeraglioLayer::roomCallback})->showWhile({this, hasFamily});
    addEntry("d857_2.png", {410, 440}, {this, &SeraglioLayer::schoolCallback})->showWhile({this, hasChild});
    addStable();
    announceBirth();
    if (childToShow_ != kNoChild) openSchool(childToShow_);
    schedule(&SeraglioLayer::followShortcut, 1);
  }

  MenuItem* addEntry(const char* sign, Vec at, TapCallback tap) {
    MenuItem* entry = button(menu_, {.looks = "c224", .at = at}, std::move(tap));
    picture(entry, sign, entry->contentSize().centre(), kCentre, 1);
    entry->setScale(0.7f);
    return entry;
  }

  void addStable() {
    const bool open = player::cityLevel() >= kStableLevel;
    stable_ = addEntry("d857_4.png", kStableAt, {this, &SeraglioLayer::enterHorse});
    stable_->setVisible(open);
    if (!open) {
      Sprite* sign = picture(this, "UI/a/a787.png", kStableAt, kCentre, 1);
      textBlock(sign, "horse.info.text00", sign->contentSize().centre(), 18, kRed, {180});
      picture(sign, "d998.png", {35, sign->height() / 2});
    }
    for (const GrazingHorse& each : kHorses) {
      Sprite* horse = playForever(this, {each.frames + std::string("%04d.png"), each.count, each.seconds}, each.at, 10);
      horse->setScale(0.7f);
      horse->setFlipX(each.flipped);
    }
    showRedPoint();
    watchAnswers<Protocol::Packet_S2C_RedPointTip>(this, &SeraglioLayer::waitHorseRedpoint);
  }

  void showRedPoint() { UiBuilders::CheckRedpointTip(stable_, kStableRedPoint, {90, 40}); }
  void waitHorseRedpoint(float) {
    if (take<Protocol::Packet_S2C_RedPointTip>(this)) showRedPoint();
  }

  void announceBirth() {
    if (G::isFirstLoginBeaty != 0) return;
    for (const auto& child : G::generalSchoolChildren.children) {
      if (child.birthSecondsLeft == 0) continue;
      const std::string seasons = std::to_string(child.birthSecondsLeft / kSecondsPerSeason + 1);
      ancestor<Scene>()->addChild(
          make<showBornLayer>(gameText("wifeandson.childBornTips") + seasons + gameText("wifeandson.season") +
                              gameText("wifeandson.childBornTips2")),
          kPageZ);
      ++G::isFirstLoginBeaty;
      return;
    }
  }

  void openSchool(int child) {
    openWindow("SchoolDialog"_door, {.z = kPageZ, .tag = kSchoolTag, .p = jsonOf({{"child", child}}), .opener = this});
  }

  void followShortcut(float) {
    if (G::upForceFlag == 0) return;
    scheduleOnce("upForce", 0.5f, [this] {
      const int shortcut = std::exchange(G::upForceFlag, 0);
      if (shortcut == kToSearch) findCallback();
      if (shortcut == kToRoom) roomCallback();
    });
  }

  int childToShow_;
  Menu* menu_;
  MenuItem* stable_ = nullptr;
};

// The player's home. Coming back from a child's city, it opens the school at that child.
class SeraglioSence : public Scene {
 public:
  explicit SeraglioSence(int childToShow) {
    for (const char* sheet : {"ChildTrain/ax", "ChildTrain/jyt", "ChildTrain/tqsb", "ChildTrain/xlcg",
                              "ChildTrain/xlsb", "ChildTrain/zdcg", "Tech/beautyEnjoy", "Horses/xiaoma"}) {
      sheets_.load(strf("Image/%s.plist", sheet));
    }
    addChild(make<SeraglioLayer>(childToShow), 0, 10);
  }

 private:
  Sheets sheets_;
};

const Door kDoor = sceneDoor(
    "SeraglioSence", [](const Open& open) -> Node* { return make<SeraglioSence>(jsonInt(open.p, "child", kNoChild)); });

}  // namespace

}  // namespace family
