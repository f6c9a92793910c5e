#include "protocol/requests/sea.h"
#include "sea/aggression/pirate_panels.h"
#include "sea/icons.h"
#include "state/answers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/flows/clear_wait.h"
#include "ui/flows/quit_box.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

namespace sea {
namespace {

using namespace Protocol;

constexpr u32 kRanks = Packet_S2C_SeaAggressionLoadPlayerGradeRank::kId,
              kDefence = Packet_S2C_SeaAggressionLoadCountryDefRank::kId,
              kBattle = Packet_S2C_SeaAggressionAttackBattleResult::kId,
              kInspired = Packet_S2C_SeaAggressionInspire::kId, kWave = Packet_S2C_SeaAggressionWareInfo::kId,
              kResult = Packet_S2C_SeaAggressionResult::kId, kOwnGrade = Packet_S2C_SeaAggressionUpdateGrade::kId;
constexpr int kWindowZ = 50, kToggleIconTag = 325;
constexpr char kAnswerLost[] = "answerLost";
constexpr int kCooldownKind = 25, kCooldownPriceRule = 30, kCooldownQuestion = 27;
constexpr u32 kMostInspirations = 5;
constexpr i64 kFightSeconds = 360;  // the end of the event's clock; before it the fleets gather
constexpr float kShoreX = 230, kShipSpeed = 520.f / 18;
constexpr Colour kStraw{255, 255, 102};

enum Inspiration : u8 { kByPrestige, kByGold };

const std::map<u32, const char*> kPirateFrames = {
    {1286, "ZC001_1.png"}, {1287, "ZC009_1.png"}, {1288, "ZC004_1.png"}, {1289, "ZC007_1.png"}, {1290, "ZC008_1.png"},
    {1292, "ZC003_1.png"}, {1293, "ZC005_1.png"}, {1495, "ZC002_1.png"}, {1496, "ZC006_1.png"},
};

void forgetWaves() {
  GlobelValue::seaWareInfo.wares.clear();
  GlobelValue::seaShipIds.clear();
}

// Waves of pirate ships sail towards the shore, and all players attack them one at a time.
class CCKjhdLayer : public Layer {
  using Self = CCKjhdLayer;
  using Berth = std::pair<u32, u32>;  // row and lane

 public:
  CCKjhdLayer() {
    fitToScreen(this);
    setBackKeyEnabled(true);
    explosion_.preload();
    withFiles(this, {{"UI/a/a459.png", "UI/a/a327.png"}}, &Self::resBackCheck);
  }

  void onEnter() override {
    Layer::onEnter();
    GlobelValue::seaIsInAggression = true;
    if (!std::exchange(wasCovered_, false)) return;
    CCProgress::openProgress();
    scheduleOnce("reloadGame", 0.5f, [this] { reloadGame(); });
  }

  void onLeave() override {
    wasCovered_ = true;  // by a replay, also one from the chat
    forgetWaves();
    Packet_C2S_SeaAggressionCloseMainInfo().send();
    GlobelValue::seaIsInAggression = false;
    Layer::onLeave();
  }

  void onBackKey() override {
    logDebug("CCKjhdLayer::keyBackClicked");
    askToQuit(this);
  }

  void resBackCheck(bool ok, int) {
    if (!ok) return tellFilesMissing();
    picture(this, "UI/a/a459.png", {}, kBottomLeft);
    scheduleOnce("scheduleOther", 0, [this] {
      withFiles(this, {{"Image/Anim/zcbz*", "Image/kjhdship*"}}, &Self::resBackCheckAll);
    });
  }

  void resBackCheckAll(bool ok, int) {
    if (!ok) return tellFilesMissing();
    sheets_.load("Image/Anim/zcbz.plist");
    sheets_.load("Image/kjhdship.plist");
    shipMenu_ = addMenuTo(this);
    log_ = make<CCKjhdBattleInfoLayer>(Callback<u64>{this, &Self::watchBattle});
    addChild(log_);
    scores_ = add(make<CCKjhdScroeLayer>(), {});
    addFigures();
    addButtons();
    forgetWaves();
    for (u32 answer : {kWave, kBattle, kResult, kInspired, kOwnGrade, kRanks, kDefence}) Answers::clear(answer);
    askToEnter();
    updateGrade(0);
  }

  void askToEnter() {
    ask(this, Packet_C2S_SeaAggressionLoadMainInfo(), &Self::enterGame);
    scheduleOnce(kAnswerLost, 10, [this] { askToEnter(); });
  }

  void enterGame(float) {
    if (!take<Packet_S2C_SeaAggressionLoadMainInfo>(this)) return;
    unschedule(std::string(kAnswerLost));
    showInspirations();
    scores_->updatePersionRank();
    updateTimer(0);
    schedule(&Self::listener, 0.05f);
    schedule(&Self::updateTimer, 1);
    schedule(&Self::updateGrade, 10);
  }

  void updateTimer(float) {
    const auto& info = GlobelValue::seaMainInfo;
    showTime(fixedCooldown_, info.fixedCooldown.left());
    showTime(battleCooldown_, info.battleCooldown.left());
    const i64 left = info.eventClock.left();
    const bool gathering = left > kFightSeconds;
    showTime(clock_, gathering ? left - kFightSeconds : left);
    if (left > 0) clockCaption_->setText(gameText(gathering ? "kjhd.text25" : "kjhd.text6"));
  }

  void updateGrade(float) {
    Packet_C2S_SeaAggressionLoadPlayerGradeRank().send();
    Packet_C2S_SeaAggressionLoadCountryDefRank().send();
  }

  void listener(float) {
    if (take(this, {kDefence})) log_->addDefInfo();
    if (take(this, {kOwnGrade})) scores_->updatePersionRank();
    if (take(this, {kRanks})) scores_->updateRank(GlobelValue::seaPlayerRank.grades);
    if (take(this, {kResult})) {
      over_ = true;
      logDebug("ADD CCKjhdResultLayer");
      openWindow("CCKjhdResultLayer"_door, {.z = kWindowZ});
    }
    if (take(this, {kBattle}) && !GlobelValue::seaBattles.empty()) showBattle(GlobelValue::seaBattles.back());
    if (take(this, {kWave})) {
      // The next wave is held back until the list is empty.
      for (const WareInfo& row : std::exchange(GlobelValue::seaWareInfo.wares, {})) addPirates(row);
    }
  }

  void shipClick(Berth berth) {
    if (GlobelValue::seaMainInfo.fixedCooldown.left() > 0) return toast("kjhd.text17");
    const ClearWait cooldown{
        .kind = kCooldownKind,
        .rule = kCooldownPriceRule,
        .left = [this, berth] { return canAttack(berth) ? GlobelValue::seaMainInfo.battleCooldown.left() : 0; },
        .ask = {.kind = kCooldownQuestion, .box = {.z = kWindowZ}, .lackText = "kjhd.text18"},
        .sent = [this, berth] { attack(berth); },
        .answered = [this] { updateTimer(0); }};
    if (cooldown.secondsLeft() <= 0) return attack(berth);
    if (player::gold() < cooldown.price()) return toast("kjhd.text18");
    offerToClear(this, cooldown);
  }

  void menuInspireCallback(Inspiration kind) {
    const auto& info = GlobelValue::seaMainInfo;
    if (info.prestigeInspired >= kMostInspirations && info.goldInspired >= kMostInspirations)
      return toast("kjhd.text7", kToastYellow);
    if (kind == kByPrestige && player::prestige() < 200) return toast("kjhd.text9");
    if (kind == kByGold && player::gold() == 0) return toast("kjhd.text8");
    auto answered = [this, kind] {
      showInspirations();
      const auto& info = GlobelValue::seaMainInfo;
      if (GlobelValue::seaInspireRes) return toast("kjhd.text10", kToastGreen);
      if ((kind == kByGold ? info.goldInspired : info.prestigeInspired) >= kMostInspirations)
        toast("kjhd.text7", kToastYellow);
    };
    askThen(this, Packet_C2S_SeaAggressionInspire::of(kind), answered);
  }

  void menuScoreCallback(Object* sender) {
    static_cast<Node*>(sender)
        ->child<Sprite>(kToggleIconTag)
        ->setFrameNamed(scores_->showAllScore() ? "d358.png" : "d359.png");
  }

  void menuChatCallback() { openWindow("CCChatDialog"_door, {.z = kWindowZ}); }
  void exit() { go(kCityScene); }

  // The server stopped telling of the event while the replay covered it.
  void reloadGame() {
    CCProgress::closeProgress();
    if (over_) return;
    Node* scene = parent();
    removeFromParent();
    scene->addChild(make<CCKjhdLayer>());
  }

 private:
  void tellFilesMissing() {
    scheduleOnce("tell", 0, [this] { noticeThen("download.texttext1", {this, &Self::exit}, kWindowZ); });
  }

  void addFigures() {
    static constexpr Piece kLayout[] = {
        picture("d832.png", {680, 450}),     label("kjhd.text3", {650, 450}, 18, kYellow),
        picture("UI/a/a111.png", {90, 210}), picture("d391.png", {20, 210}),
        picture("d392.png", {100, 210}),
    };
    addPieces(this, kLayout);
    auto addCaption = [this](const Text& text, float y) { return label(this, text, {10, y}, 16, kStraw, kLeft); };
    auto addTime = [this](float x, float y) {
      TextNode* time = figureLabel(this, "00:00", {x, y}, kLabelZ);
      time->setAnchor(kLeft);
      time->setColour(kStraw);
      time->setVisible(false);
      return time;
    };
    fixedCooldown_ = addTime(10 + addCaption("kjhd.text4", 300)->width(), 300);
    battleCooldown_ = addTime(10 + addCaption("kjhd.text5", 270)->width(), 270);
    clockCaption_ = addCaption({}, 240);
    clock_ = addTime(battleCooldown_->position().x, 240);
    byPrestige_ = label(this, gameText("dialog.pvp.text11") + ":0", {30, 210}, 15, kWhite, kLeft);
    byGold_ = label(this, gameText("dialog.pvp.text12") + ":0", {110, 210}, 15, kWhite, kLeft);
  }

  void addButtons() {
    Menu* menu = addMenuTo(this, 10);
    button(menu, {.looks = "c47", .text = "seatrade.exit", .at = {730, 45}, .colour = kYellow}, {this, &Self::exit});
    Node* chat = button(menu, {.looks = "c210", .at = {60, 40}}, {this, &Self::menuChatCallback});
    picture(chat, "d668.png", middleOf(chat));
    Node* toggle = button(menu, {.looks = "c65", .at = {760, 450}}, {this, &Self::menuScoreCallback});
    picture(toggle, "d359.png", middleOf(toggle))->setTag(kToggleIconTag);
    auto addInspiration = [&](Inspiration kind, const char* looks, float x, const char* icon, const char* key) {
      Node* item = button(menu, {.looks = looks, .at = {x, 170}, .tag = kind + 1},
                          {this, [this, kind] { menuInspireCallback(kind); }});
      item->setAnchor(kLeft);
      item->showWhile({this, [this] { return !over_; }});
      picture(item, icon, {item->width() * 0.6f - 4, item->height() / 2});
      textBlock(item, key, {item->width() * 0.4f, item->height() / 2}, 15, kStraw, {40});
    };
    addInspiration(kByPrestige, "c65", 5, "d389.png", "dialog.pvp.text13");
    addInspiration(kByGold, "c62", 90, "d390.png", "dialog.pvp.text14");
  }

  static void showTime(TextNode* time, i64 seconds) {
    time->setVisible(seconds > 0);
    time->setText(CCDataUitls::getTimeMiniteStr(seconds));
  }

  void showInspirations() {
    byPrestige_->setText(gameText("dialog.pvp.text11") + ":" +
                         std::to_string(GlobelValue::seaMainInfo.prestigeInspired));
    byGold_->setText(gameText("dialog.pvp.text12") + ":" + std::to_string(GlobelValue::seaMainInfo.goldInspired));
  }

  void addPirates(const WareInfo& row) {
    std::erase_if(ships_, [](const auto& entry) { return !entry.second; });
    for (u32 lane = 0; lane < row.shipIds.size(); ++lane) {
      const auto frame = kPirateFrames.find(row.shipIds[lane]);
      if (frame == kPirateFrames.end()) continue;
      const Berth berth{row.row, lane};
      const Vec shore{kShoreX, 320 - 55 * lane};
      SpriteItem* ship = button(
          shipMenu_,
          {.looks = {frame->second, frame->second}, .at = shore + Vec{kShipSpeed * row.crossingSeconds, 0}, .z = 1},
          {this, [this, berth] { shipClick(berth); }});
      if (Node* pressed = ship->selectedImage()) pressed->setOpacity(150);
      ship->setScale(0.55f);
      ship->runAction(act::sequence({act::moveTo(row.crossingSeconds, shore), act::remove()}));
      ships_[berth] = ship;
    }
  }

  // The ship may have gone, or the raid have ended, under the question.
  bool canAttack(Berth berth) { return !over_ && ships_[berth]; }

  void attack(Berth berth) {
    if (!canAttack(berth)) return;
    logDebug("ShipClickRow=%d,ClickIdx=%d", berth.first, berth.second);
    Packet_C2S_SeaAggressionAttackPirate::of(berth.first, berth.second).send();
  }

  void showBattle(const Packet_S2C_SeaAggressionAttackBattleResult& battle) {
    logDebug("ids.empty()=%d,battleRes.row=%d,battleRes.index=%d", !GlobelValue::seaShipIds.contains(battle.row),
             battle.row, battle.lane);
    MenuItem* ship = ships_[{battle.row, battle.lane}];
    logDebug("pItem=%x", unsigned(reinterpret_cast<uintptr_t>(ship)));
    if (!ship) return;
    if (!battle.shipSurvived) {
      ship->setEnabled(false);
      const Callback<Node*> sink{ship, [ship] { ship->removeFromParent(); }};
      playOnce(ship, {"zcbz_%02d.png", 10, 0.8f}, middleOf(ship) - Vec{0, 10}, 1, sink)->setScale(1.3f);
      explosion_.play();
    }
    log_->addBattleInfo(battle);
  }

  void watchBattle(u64 battleId) { playReport({.id = reportId(battleId)}); }

  Sheets sheets_;
  ScreenSound explosion_{"Sound/Special Attack 3.mp3"};
  Menu* shipMenu_ = nullptr;
  std::map<Berth, Weak<MenuItem>> ships_;
  CCKjhdBattleInfoLayer* log_ = nullptr;
  CCKjhdScroeLayer* scores_ = nullptr;
  TextNode *fixedCooldown_{}, *battleCooldown_{}, *clockCaption_{}, *clock_{}, *byPrestige_{}, *byGold_{};
  bool over_ = false, wasCovered_ = false;
};

// The defence of the coast against the pirates.
class CCKjhdScene : public Scene {
 public:
  CCKjhdScene() {
    addChild(make<CCKjhdLayer>());
    addChild(make<CCSocketErrorLayer>());
  }
};

const Door kDoor = door<CCKjhdScene>("CCKjhdScene");

}  // namespace
}  // namespace sea
