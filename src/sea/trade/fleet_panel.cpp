#include "sea/icons.h"
#include "sea/trade/cargo_slots.h"
#include "sea/trade/trade_panels.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

namespace sea {
namespace {

constexpr int kPickerZ = 56, kBoxZ = 255;

}  // namespace

std::string changeCountDown(i64 seconds) {
  const int left = std::clamp<i64>(seconds, 0, INT_MAX), hours = left / 3600;
  return (hours > 0 ? strf("%02d : ", hours) : "") + strf("%02d : %02d", left / 60 % 60, left % 60);
}

SeaTradeInfoLayer::SeaTradeInfoLayer() {
  Sprite* board = picture(this, "UI/a/a1012.png", {});
  Sprite* head = picture(board, "UI/a/a113.png", {52, 365});
  tableIcon(head, CCDataTools::getMasterHeadIconPath(), middleOf(head), 0.75f);
  for (int row = 0; row < kRows; ++row) {
    Sprite* plate = picture(board, "UI/a/a1011.png", {202 + 208 * (row % 2), 385 - 40 * (row / 2)});
    const std::string key =
        row == kLord ? strf("seatrade.new.country%d", player::country()) : strf("seatrade.new.info%d", row);
    label(plate, gameText(key), {8, plate->height() / 2}, 16, kPaleYellow, kLeft);
    values_[row] = label(plate, {}, {plate->width() - 8, plate->height() / 2}, 16, kWhite, kRight);
  }
  values_[kLord]->setText(player::name() + strf("Lv%d", player::cityLevel()));
  cargo_ = board->add(make<CargoSlots>(CargoSlots::Places{77, 221, 285, kPickerZ}), {});
  Menu* menu = addMenuTo(board, 255);
  button(menu, {"c207", "seatrade.new.go1", {440, 260}, kWindSail, 20},
         {this, [this] { menuCallbackNormalGo(kWindSail); }});
  button(menu, {"c207", "seatrade.new.go2", {440, 180}, kNormalSail, 20},
         {this, [this] { menuCallbackNormalGo(kNormalSail); }});
  awaitAnswers(this, {kOwnStateTold}, &SeaTradeInfoLayer::waitSelfInfo);
}

void SeaTradeInfoLayer::waitSelfInfo(float) {
  if (!take(this, {kOwnStateTold})) return;
  setSelfSeaTradeInfo(0);
  schedule(&SeaTradeInfoLayer::setSelfSeaTradeInfo, 1);
}

void SeaTradeInfoLayer::setSelfSeaTradeInfo(float) {
  const auto& own = GlobelValue::tradeLoadSelfInfo;  // it follows all news of his ship
  values_[kArrival]->setText(changeCountDown(own.receivedAt + own.secondsAtSea - now()));
  values_[kProtection]->setText(changeCountDown(own.receivedAt + own.secondsProtected - now()));
  values_[kVoyages]->setText(std::to_string(own.voyagesLeft));
}

void SeaTradeInfoLayer::menuCallbackNormalGo(SailMode mode) {
  if (GlobelValue::tradeLoadSelfInfo.voyagesLeft < 1) return toast("seatrade.saliover");
  if (mode == kNormalSail) return SailGo(mode);
  question(this, {.text = "seatrade.costgold", .z = kBoxZ, .yes = [this](bool) { SailGo(kWindSail); }});
}

void SeaTradeInfoLayer::SailGo(SailMode mode) {
  const Cargo cargo = cargo_->loaded();
  if (!canPayToSail(mode, SeaTradeData::priceOf(cargo)[Spend::kGoldPurse])) return;
  if (!SeaTradeData::StartSeaTrade(GlobelValue::portId, mode, cargo)) return;
  awaitAnswers<Protocol::Packet_S2C_SeaTradeStart>(this, &SeaTradeInfoLayer::waitNormalGo);
}

void SeaTradeInfoLayer::waitNormalGo(float) {
  if (!take<Protocol::Packet_S2C_SeaTradeStart>(this)) return;
  if (GlobelValue::getTradeStartRet != 0) return tellStartRefusal();
  toast("seatrade.new.sailsuc", kToastGreen);
  awaitAnswers(this, {kOwnStateTold}, &SeaTradeInfoLayer::waitSelfInfo);
  askForOwnState();
}

void SeaTradeInfoLayer::Robbed(i64 protectedSeconds) {
  auto& own = GlobelValue::tradeLoadSelfInfo;
  own.secondsProtected = now() + protectedSeconds - own.receivedAt;
}

}  // namespace sea
