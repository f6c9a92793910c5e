#include "citywar/defence/battle_map.h"
#include "citywar/defence_entry/entry_scene.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/widgets/scroll_views.h"

namespace citywar::defence {
namespace {

using G = GlobelValue;

enum Mode { kCityDefence, kAcrossServers };
constexpr int kTouchPriority = -130, kUnchosenSkill = 2;
constexpr Size kView{680, 340};
constexpr Colour kHeading{240, 240, 0};

// The groups of options of one mode.
class CCHangUpScrollLayer : public CCScrollViewFix {
 public:
  explicit CCHangUpScrollLayer(Mode mode) : CCScrollViewFix(kView) {
    setDirection(kVertical);
    setContentSize({kView.width, mode == kCityDefence ? 480 : 570});
    options_ = addMenuTo<InScrollView<MyMenuHighProperty>>(container(), 1);
    mode == kCityDefence ? addCityOptions() : addCrossOptions();
    showTicks();
    scrollToStart();
  }

  void registerTouches() override { claimTouches(kTouchPriority, true); }

 private:
  struct Option {
    Node* tick;
    std::function<bool()> isChosen;
  };

  void addCityOptions() {
    const auto text = [](int number) { return gameText(strf("citybattle.hangup.text%d", number)); };
    Sprite* first = addPanel(335, 0);
    first->setY(480 - first->height() / 2 - 5);
    label(first, text(2), {50, 22}, 24, kHeading, kLeft);
    for (int i = 0; i < 7; ++i) addChoice(G::s_firstBuy, i, 368, text(3 + i));
    label(addPanel(336, 137), text(10), {50, 22}, 24, kHeading, kLeft);
    for (int i = 0; i < 3; ++i) addChoice(G::s_selectWay, i, 65, text(11 + i));
  }

  void addCrossOptions() {
    const auto text = [](int number) { return gameText(strf("csbattle.hangup.text%d", number)); };
    const auto head = [&](const Sprite* panel, int number) {
      label(container(), text(number), {50, panel->position().y}, 24, kHeading, kLeft);
    };
    G::s_selectCountry = std::max(G::s_selectCountry, 0);
    G::s_selectMidCountry = std::max(G::s_selectMidCountry, 0);

    Sprite* first = addPanel(336, 0);
    first->setY(570 - first->height() / 2 - 5);
    head(first, 2);
    for (int i = 0; i < 3; ++i) addChoice(G::s_selectCountry, i, 470, text(i == player::country() % 3 ? 3 : 4 + i));
    head(addPanel(336, 392), 7);
    for (int i = 0; i < 4; ++i) addChoice(G::s_selectMidCountry, i, 320, text(8 + i));
    head(addPanel(336, 167), 12);
    for (int i = 0; i < std::ssize(G::s_selectBuySkill); ++i) {
      if (i == kUnchosenSkill) continue;
      addOption(
          placeOf(i, 97, 75), text(13 + i), [i] { return G::s_selectBuySkill[i]; },
          [i] { G::s_selectBuySkill[i] = !G::s_selectBuySkill[i]; });
    }
  }

  static Vec placeOf(int index, float top, float pitch) { return {77 + 231 * (index % 3), top - pitch * (index / 3)}; }

  Sprite* addPanel(float x, float y) {
    Sprite* panel = picture(container(), "UI/a/a520.png", {x, y});
    panel->setScaleX(0.92f);
    return panel;
  }

  void addChoice(i32& setting, int value, float top, std::string caption) {
    addOption(
        placeOf(value, top, 80), std::move(caption), [&setting, value] { return setting == value; },
        [&setting, value] { setting = value; });
  }

  void addOption(Vec at, std::string caption, std::function<bool()> isChosen, std::function<void()> choose) {
    MenuItem* box = button(options_, {"c206", {}, at}, {this, [this, choose] {
                                                          choose();
                                                          showTicks();
                                                        }});
    ticks_.push_back({picture(box, "d603.png", box->contentSize().centre()), std::move(isChosen)});
    label(container(), std::move(caption), at + Vec{30, 0}, 24, kWhite, kLeft);
  }

  void showTicks() {
    for (const Option& option : ticks_) option.tick->setVisible(option.isChosen());
  }

  Menu* options_;
  std::vector<Option> ticks_;
};

// What automatic play is to do, and its switch. It serves the city defence battle and the battle across servers.
class CCBattleHangUpLayer : public ModalLayer {
 public:
  CCBattleHangUpLayer(Mode mode, Object* opener)
      : ModalLayer({.back = "UI/a/a136.png",
                    .title = mode == kCityDefence ? "citybattle.hangup.text1" : "csbattle.hangup.text1",
                    .titleAt = Vec{400, 440},
                    .titleSize = 24,
                    .touch = kTouchPriority,
                    .closeAt = {759, 449}}),
        mode(mode),
        cityFightLayer(dynamic_cast<CityBattleFightLayer*>(opener)),
        entryLayer(dynamic_cast<CityEnterLayer*>(opener)),
        fromEntry(mode == kCityDefence && !cityFightLayer) {
    add(make<CCHangUpScrollLayer>(mode), {62, 74});
    label(this, "citybattle.hangup.text16", {260, 50}, 15);
    MenuItem* start =
        button(menu, {.looks = "c47", .at = {480, 52}}, {this, &CCBattleHangUpLayer::menuStartAndStopCallback});
    startCaption = label(start, {}, start->contentSize().centre(), 20, kPaleYellow);
    showCaption();
    if (!fromEntry) return;
    label(this, "citybattle.hangup.text20", {670, 52}, 15);
    const TapCallback toggle{this, &CCBattleHangUpLayer::menuSelectAutoEnterBattleCallback};
    menu->add(make<TickBox>(G::s_isAutoEnterCityBattle, toggle), {596, 52});
  }

  void menuSelectAutoEnterBattleCallback() { G::s_isAutoEnterCityBattle = !G::s_isAutoEnterCityBattle; }

  void menuStartAndStopCallback() {
    running() = !running();
    const bool on = running();
    logDebug(on ? "hang up is start!" : "hang up is stoped!");
    showCaption();
    if (!on && cityFightLayer) cityFightLayer->isMovePending = false;
    if (on && entryLayer) entryLayer->waitMeunAutoBattle();
  }

  void menuCloseCallback(Object*) override {
    if (!G::s_isAutoStartCityBattleHangUp) G::s_isAutoEnterCityBattle = false;
    removeFromParent();
  }

 private:
  u8& running() const {
    if (fromEntry) return G::s_isAutoStartCityBattleHangUp;
    return mode == kCityDefence ? G::s_isStartCityBattleHangUp : G::s_isStartCSBattleHangUp;
  }
  void showCaption() {
    startCaption->setText(gameText(running() ? "citybattle.hangup.text18" : "citybattle.hangup.text17"));
  }

  Mode mode;
  Weak<CityBattleFightLayer> cityFightLayer;
  Weak<CityEnterLayer> entryLayer;
  bool fromEntry;
  Label* startCaption;
};

const Door kDoor = door("CCBattleHangUpLayer", [](const Open& open) -> Node* {
  return make<CCBattleHangUpLayer>(jsonInt(open.p, "mode") == 1 ? kAcrossServers : kCityDefence, open.opener);
});

}  // namespace
}  // namespace citywar::defence
