#include "protocol/requests/sea.h"
#include "sea/trade/trade_panels.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

namespace sea {
namespace {

using namespace Protocol;

constexpr int kProtectionTag = 11;

u64 ownShip() { return GlobelValue::tradeLoadSelfInfo.shipId; }

}  // namespace

bool CmpShip::operator()(const ListedShip& a, const ListedShip& b) const {
  auto rank = [at = now()](const ListedShip& listed) {
    return std::tuple(listed.ship.ownerId == ownShip(), listed.ship.country == player::country(),
                      std::max(listed.protectedUntil, at), listed.ship.ownerLevel);
  };
  return rank(a) < rank(b);
}

SeaTradeShipsLayer::SeaTradeShipsLayer() { awaitAnswers(this, {kShipsListed}, &SeaTradeShipsLayer::waitShipsInfo); }

void SeaTradeShipsLayer::waitShipsInfo(float) {
  if (!take(this, {kShipsListed})) return;
  for (const SeaShip& ship : GlobelValue::m_gShipVector) {
    if (ship.receivedAt + ship.secondsAtSea > now()) keep(ship);
  }
  addPanel();
  RefreshShips();
  schedule(&SeaTradeShipsLayer::RefreshShipsTime, 1);
  schedule(&SeaTradeShipsLayer::waitNewShip);
}

void SeaTradeShipsLayer::addPanel() {
  Sprite* board = picture(this, "d1163.png", {});
  label(board, "seatrade.new.ships.title", {board->width() / 2, board->height() - 20}, 18, kPaleYellow);
  list_ = list(board, {.pos = {(board->width() - 200) / 2, 100},
                       .view = {200, 250},
                       .grid = {.dy = 50, .x0 = 100, .y0 = 25},
                       .mark = nullptr,
                       .disableChosen = true,
                       .pickFirst = false,
                       .id = [this](int i) { return rows_[i]; },
                       .cell = [this](int i) { return CreateShipItem(ships_.at(rows_[i])); },
                       .picked = [this](int i) { chosen_ = rows_[i]; },
                       .nonePicked = [this] { chosen_ = 0; }});
  Menu* menu = addMenuTo(board, 255);
  auto addAction = [&](const char* key, float x, TapCallback tap) {
    MenuItem* item = button(menu, {.looks = "c207", .text = key, .at = {x, 50}, .size = 20}, std::move(tap));
    item->setScale(0.8f);
    return label(item, {}, {item->width() / 2, -10}, 18, kCream);
  };
  speedUpsLeft_ = addAction("seatrade.new.ships.acc", 70, {this, &SeaTradeShipsLayer::speedUp});
  robberiesLeft_ = addAction("seatrade.new.ships.rob", 180, {this, &SeaTradeShipsLayer::rob});
}

bool SeaTradeShipsLayer::keep(const SeaShip& ship) {
  const ListedShip listed{ship, ship.receivedAt + ship.secondsAtSea, ship.receivedAt + ship.secondsProtected};
  return ships_.insert_or_assign(ship.ownerId, listed).second;
}

void SeaTradeShipsLayer::waitNewShip(float) {
  if (!take<Packet_S2C_SeaTradeShipInfo>(this)) return;
  bool added = false;
  for (auto& [ship, isNew] : GlobelValue::m_gAddShipMap) {
    if (!std::exchange(isNew, false)) continue;
    added |= keep(ship);
    noteIfOwn(ship);
  }
  if (added) RefreshShips();
}

void SeaTradeShipsLayer::RefreshShips() {
  listedAsOwn_ = ownShip();
  rows_.clear();
  for (const auto& entry : ships_) rows_.push_back(entry.first);
  std::stable_sort(rows_.begin(), rows_.end(), [this](u64 a, u64 b) { return CmpShip()(ships_.at(a), ships_.at(b)); });
  list_->reload(rows_.size());
  showTimesAndCounts();
}

Node* SeaTradeShipsLayer::CreateShipItem(const ListedShip& listed) {
  const SeaShip& ship = listed.ship;
  MenuItem* item = button(nullptr, {.looks = {"c416_1.png", "c416_2.png", "c416_2.png"}}, {});
  const bool knownCountry = ship.country >= 1 && ship.country <= 3;
  if (knownCountry)
    label(item, gameText(strf("seatrade.new.country%d", ship.country)), {8, 34}, 14, kPaleYellow, kLeft);
  label(item, ship.ownerName + "Lv" + std::to_string(ship.ownerLevel), {50, 34}, 14,
        ship.ownerId == ownShip() ? kRed : kWhite, kLeft);
  label(item, gameText("seatrade.new.info2") + ":", {8, 14}, 14, kPaleYellow, kLeft);
  label(item, {}, {80, 14}, 14, kPaleYellow, kLeft)->setTag(kProtectionTag);
  return item;
}

void SeaTradeShipsLayer::RefreshShipsTime(float) {
  const bool arrived = std::erase_if(ships_, [at = now()](const auto& entry) { return entry.second.arrivesAt <= at; });
  // A new voyage's ship is listed before the own state has named it.
  arrived || listedAsOwn_ != ownShip() ? RefreshShips() : showTimesAndCounts();
}

void SeaTradeShipsLayer::showTimesAndCounts() {
  for (int i = 0; i < list_->count(); ++i) {
    list_->cell(i)->child<Label>(kProtectionTag)->setText(changeCountDown(ships_.at(rows_[i]).protectedUntil - now()));
  }
  const std::string left = gameText("seatrade.new.info3") + ":";
  speedUpsLeft_->setText(left + std::to_string(GlobelValue::tradeLoadSelfInfo.accelerateLeft));
  robberiesLeft_->setText(left + std::to_string(GlobelValue::tradeLoadSelfInfo.robLeft));
}

void SeaTradeShipsLayer::speedUp() {
  if (!maySpeedUp(chosen_, ownShip())) return;
  acc_name = ships_.at(chosen_).ship.ownerName;
  Packet_C2S_SeaTradeAccelerate::of(GlobelValue::portId, chosen_).send();
}

// The log tells the answer.
void SeaTradeShipsLayer::rob() {
  if (!mayRob(chosen_, ownShip(), GlobelValue::tradeLoadSelfInfo.robLeft)) return;
  robbed_ = chosen_;
  askThen(this, Packet_C2S_SeaTradeRob::of(GlobelValue::portId, chosen_), [] {}, {.layer = true});
}

void SeaTradeShipsLayer::RobSuc(i64 protectedSeconds) {
  const auto found = ships_.find(robbed_);
  if (found != ships_.end()) found->second.protectedUntil = now() + protectedSeconds;
}

}  // namespace sea
