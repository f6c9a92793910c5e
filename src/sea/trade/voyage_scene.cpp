#include "protocol/requests/sea.h"
#include "sea/icons.h"
#include "sea/trade/sea_lanes.h"
#include "sea/trade/voyages.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "state/player.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/flows/quit_box.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/follow.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace sea {
namespace {

using namespace Protocol;

constexpr int kLayerTag = 10, kWindowZ = 55, kNoPort = -1;
constexpr Slot kProtection{20};  // only a real server can confirm that it is this one
constexpr i64 kProtectedAfterRobbery = 600;
constexpr Colour kCountColour{51, 204, 0};

struct PurseLine {
  const char* key;
  Vec at;
  float valueX;
  Colour colour;
  i64 (*amount)();
};
constexpr PurseLine kPurse[] = {
    {"seatrade.goldmoney", {540, 450}, 590, kYellow, player::gold},
    {"seatrade.seedmoney", {680, 450}, 740, kWhite, player::silver},
    {"seatrade.food", {540, 420}, 600, {255, 255, 154}, player::food},
    {"seatrade.sool", {680, 420}, 740, {51, 204, 255}, player::soul},
};

std::string minutesText(i64 seconds) { return strf("%02lld : %02d", (long long)seconds / 60, int(seconds % 60)); }

// Speeding up or robbing: how often the player still may, and when he may next.
struct DailyDeed {
  Slot cooldown;
  const char* readyKey;
  Label *count = nullptr, *state = nullptr;
  u32 left = 0;

  void useOne() {
    left -= left > 0;
    show();
  }

  void show() const {
    if (!count) return;
    const i64 wait = player::left(cooldown);
    count->setText(std::to_string(left));
    state->setText(wait > 0 ? minutesText(wait) : gameText(left == 0 ? "seatrade.alreadynotimes" : readyKey));
  }
};

// The sea lanes of one port, where the player sends out his fleet and helps or robs those of others.
class CCSeaTradeLayer : public Layer {
  using Self = CCSeaTradeLayer;

 public:
  CCSeaTradeLayer() {
    fitToScreen(this);
    sheets_.load("Image/Anim/haiganghy.plist");
    sheets_.load(kFleetMarkSheet);
    picture(this, "UI/a/a448.png", {}, kBottomLeft);
    lanes_ = add(make<SeaLanes>(Callback<u64, bool>{this, &Self::shipTapped}, Callback<u64>{this, &Self::shipArrived}),
                 {}, 2);
    addControls();
    awaitAnswers(this, {kOwnStateTold}, &Self::loadSelfInfo);
    awaitAnswers(this, {kShipsListed}, &Self::loadShipsEnd);
    watchAnswers<Packet_S2C_SeaTradeStart>(this, &Self::sailed);
    watchAnswers<Packet_S2C_SeaTradeShipInfo>(this, &Self::newShips);
    watchAnswers(this, {kRobbed}, &Self::robShipSchedule);
    watchAnswers<Packet_S2C_SeaTradeRobBattle>(this, &Self::robBattileSchedule);
    claimTouches(0, true);
    setBackKeyEnabled(true);
  }

  bool onTouchBegan(const Touch&) override { return true; }
  void onBackKey() override { askToQuit(this); }

  void onTouchEnded(const Touch&) override {
    if (Node* panel = std::exchange(ownerPanel_, nullptr)) panel->removeFromParent();
  }

  void loadSelfInfo(float) {
    if (!take(this, {kOwnStateTold})) return;
    showOwnState();
    schedule(&Self::countDown, 1);
  }

  void showOwnState() {
    const auto& own = GlobelValue::tradeLoadSelfInfo;
    ownShip_ = own.shipId;
    voyagesLeft_ = own.voyagesLeft;
    voyages_->setText(std::to_string(voyagesLeft_));
    speedUps_.left = own.accelerateLeft;
    robberies_.left = own.robLeft;
    arrivesAt_ = own.receivedAt + own.secondsAtSea;
    protectedUntil_ = own.receivedAt + own.secondsProtected;
    countDown(0);
    markOwnShip();
  }

  void loadShipsEnd(float) {
    if (!take(this, {kShipsListed})) return;
    for (const SeaShip& ship : GlobelValue::tradeLoadShips.ships) lanes_->show(ship);
    markOwnShip();
  }

  void sailed(float) {
    if (!take<Packet_S2C_SeaTradeStart>(this) || GlobelValue::getTradeStartRet != 0) return;
    awaitAnswers(this, {kOwnStateTold}, &Self::loadSelfInfo);
    askForOwnState();
  }

  void newShips(float) {
    if (!take<Packet_S2C_SeaTradeShipInfo>(this)) return;
    for (auto& [ship, isNew] : GlobelValue::m_gAddShipMap) {
      if (!std::exchange(isNew, false)) continue;
      lanes_->showChanged(ship);
      if (noteIfOwn(ship)) showOwnState();
    }
  }

  void getOtherInfo(float) {
    if (!take<Packet_S2C_SeaTradeOtherInfo>(this) || ownerPanel_) return;
    static constexpr Piece kCaptions[] = {
        label("seatrade.mingcheng", {90, 75}, 16, kWhite, kTopLeft),
        label("seatrade.dengji", {90, 52}, 16, kWhite, kTopLeft),
        label("seatrade.baohu", {90, 25}, 16, kWhite, kTopLeft),
    };
    const auto& owner = GlobelValue::otherShipInfo;
    ownerPanel_ = picture(this, "UI/a/a219.png", {380, 435}, kCentre, 100);
    addPieces(ownerPanel_, kCaptions);
    if (const SpriteItem* ship = lanes_->find(lanes_->picked()))
      ownerPanel_->add(make<Sprite>(static_cast<Sprite*>(ship->normalImage())->frame()), {40, 40});
    label(ownerPanel_, std::string(owner.otherName), {200, 65}, 16);
    label(ownerPanel_, std::to_string(owner.level), {200, 42}, 16);
    countdown(
        label(ownerPanel_, {}, {200, 15}, 16), [end = now() + owner.secondsProtected] { return end - now(); },
        [](i64 left) { return left > 0 ? minutesText(left) : gameText("seatrade.noprotected"); });
  }

  void addSpeedShip() {
    if (!maySpeedUp(lanes_->picked(), ownShip_)) return;
    ask(this, Packet_C2S_SeaTradeAccelerate::of(GlobelValue::portId, lanes_->picked()), &Self::addSpeedShipSchedule);
  }

  void addSpeedShipSchedule(float) {
    if (take(this, {kSpedUp}) && tellSpeedUp()) speedUps_.useOne();
  }

  void robShip() {
    if (!mayRob(lanes_->picked(), ownShip_, robberies_.left)) return;
    robTarget_ = lanes_->find(lanes_->picked())->position();
    Packet_C2S_SeaTradeRob::of(GlobelValue::portId, lanes_->picked()).send();
  }

  void robShipSchedule(float) {
    if (!take(this, {kRobbed})) return;
    const auto& robbery = GlobelValue::robShipInfo;
    if (robbery.result != 0) return tellRobberyRefusal(robbery.result);
    if (!robbery.wasRobbed) {
      lanes_->sendRobber(robTarget_);
      robberies_.useOne();
    } else if (const Node* own = lanes_->find(ownShip_)) {
      lanes_->sendRobber(own->position());
    }
    toast(robberyText(robbery, false), robbery.wasRobbed ? kToastRed : kToastGreen);
  }

  void robBattileSchedule(float) {
    if (!take<Packet_S2C_SeaTradeRobBattle>(this)) return;
    for (auto& [battle, isNew] : GlobelValue::m_gRobBattleMap) {
      if (!std::exchange(isNew, false) || battle.result != 0) continue;
      if (isMe(battle.defenderName)) {
        protectedUntil_ = battle.foughtAt + kProtectedAfterRobbery;
      } else if (isMe(battle.attackerName)) {
        protectedUntil_ = 0;
      }
    }
    countDown(0);
  }

  void sail() {
    if (voyagesLeft_ == 0) return toast("seatrade.saliover");
    if (lanes_->find(ownShip_)) return toast("seatrade.cannotsail");
    if (maySailFromHere()) return openWharf();
    // It may have come home since he chose this port on the chart.
    askThen(this, Packet_C2S_SeaTradeEnter(), [] { maySailFromHere() ? openWharf() : toast("seatrade.otherport"); });
  }

  static bool maySailFromHere() {
    const int port = GlobelValue::s_tradeEnter.fleetPort;
    return port == kNoPort || port == GlobelValue::portId;
  }
  static void openWharf() { openWindow("GoodWharfDialog"_door, {.z = kWindowZ}); }

  void exit() {
    Packet_C2S_SeaTradeLeavePort::of(GlobelValue::portId).send();
    go("CCSeaCityScene"_door);
  }

  void chatCallBack() { openWindow("CCChatDialog"_door, {.z = kWindowZ}); }

  void countDown(float) {
    speedUps_.show();
    robberies_.show();
    showTime(arrival_, arrivesAt_ - now());
    showTime(protection_, std::max(protectedUntil_ - now(), player::left(kProtection)));
  }

 private:
  void markOwnShip() {
    Node* ship = lanes_->find(ownShip_);
    if (!ship || ship == marked_) return;
    marked_ = ship;
    addFleetMark(ship, middleOf(ship) + Vec{15, 50});
  }

  void addControls() {
    static constexpr Piece kLayout[] = {
        label("seatrade.remainvoyageNums", {5, 370}, 18, kCream, kTopLeft),
        label("seatrade.remainaccelerateNums", {120, 45}, 18, kCream),
        button("c47", "seatrade.addspeed", {250, 45}, calls<&Self::addSpeedShip>).font(18, kYellow),
        button("c47", "seatrade.exit", {730, 45}, calls<&Self::exit>).font(18, kYellow),
        button("c251", "", {42, 220}, calls<&Self::sail>),
        button("c210", "seatrade.chat", {40, 40}, calls<&Self::chatCallBack>).font(18, kYellow),
    };
    static constexpr Piece kRobbing[] = {
        label("seatrade.remainrobNums", {350, 45}, 18, kCream),
        button("c47", "seatrade.robber", {465, 45}, calls<&Self::robShip>).font(18, kYellow),
    };
    // Its taps go on to the layer, which takes the owner's panel away.
    Menu* menu = addMenuTo<MyMenu>(this, 3);
    addPieces(this, kLayout, {.menu = menu});
    voyages_ = label(this, {}, {160, 370}, 18, kCream, kTopLeft);
    speedUps_.count = label(this, {}, {180, 45}, 18, kCountColour);
    speedUps_.state = label(this, {}, {250, 80}, 18, kCream);
    if (!GlobelValue::s_isSpecialVersion) {
      addPieces(this, kRobbing, {.menu = menu});
      robberies_.count = label(this, {}, {400, 45}, 18, kCountColour);
      robberies_.state = label(this, {}, {470, 80}, 18, kCream);
    }
    arrival_ = addTime("seatrade.arrived", 410);
    protection_ = addTime("seatrade.protected", 430);
    for (const PurseLine& line : kPurse) {
      label(this, line.key, line.at, 18, line.colour);
      follow(label(this, {}, {line.valueX, line.at.y}, 16, line.colour),
             [&line] { return std::to_string(line.amount()); });
    }
  }

  // The time's label; it shares a hidden parent with its caption.
  Label* addTime(const char* key, float y) {
    Node* row = add(make<Node>(), {0, y}, kLabelZ);
    row->setVisible(false);
    label(row, key, {5, 0}, 18, kCream, kTopLeft);
    return label(row, {}, {100, 0}, 18, kCream, kTopLeft);
  }

  static void showTime(Label* time, i64 seconds) {
    time->parent()->setVisible(seconds > 0);
    if (seconds > 0) time->setText(minutesText(seconds));
  }

  void shipTapped(u64 shipId, bool pickedBefore) {
    if (pickedBefore && shipId == ownShip_) return;
    ask(this, Packet_C2S_SeaTradeOtherInfo::of(shipId), &Self::getOtherInfo);
  }

  void shipArrived(u64 shipId) {
    if (shipId != ownShip_) return;
    arrivesAt_ = protectedUntil_ = 0;
    countDown(0);
  }

  Sheets sheets_;
  SeaLanes* lanes_;
  DailyDeed speedUps_{Slot::Voyage, "seatrade.canaddspeed"}, robberies_{Slot::SeaRob, "seatrade.canrob"};
  Label *voyages_, *arrival_, *protection_;
  Node* ownerPanel_ = nullptr;
  Weak<Node> marked_;
  u64 ownShip_ = 0;
  u32 voyagesLeft_ = 0;
  i64 arrivesAt_ = 0, protectedUntil_ = 0;
  Vec robTarget_;
};

// The voyage at the port that GlobelValue::portId names.
class CCSeaTradeSence : public Scene {
 public:
  CCSeaTradeSence() {
    addChild(make<CCSeaTradeLayer>(), 0, kLayerTag);
    addChild(make<CCSocketErrorLayer>());
    if (Node* guide = makeWindow("NewBieGuideDialog"_door, {.opener = this})) addChild(guide, kWindowZ);
  }
};

const Door kDoor = sceneDoor("CCSeaTradeSence", [](const Open&) -> Node* {
  Node* scene = make<CCSeaTradeSence>();
  askForOwnState();
  return scene;
});

}  // namespace
}  // namespace sea
