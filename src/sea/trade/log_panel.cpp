#include "engine/notifications.h"
#include "sea/trade/trade_panels.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace sea {
namespace {

using Robbery = Protocol::Packet_S2C_SeaTradeRob;

constexpr int kNotAtSea = 4;
constexpr float kGap = 4;

}  // namespace

SeaTradeLogLayer::SeaTradeLogLayer(SeaTradeInfoLayer* fleet, SeaTradeShipsLayer* ships) : fleet_(fleet), ships_(ships) {
  Sprite* board = picture(this, "UI/a/a1013.png", {});
  label(board, "seatrade.new.log", {board->width() / 2, board->height() - 14}, 16, kPaleYellow);
  lines_ = list(board, {.pos = {10, 10},
                        .view = {std::max(board->width() - 20, 0.f), 60},
                        .grid = {.dy = 20, .y0 = 10},
                        .cell = [this](int i) { return makeLine(all_logs[i]); }});
  showLines();
  watchAnswers(this, {kSpedUp, kRobbed}, &SeaTradeLogLayer::waitLogInfo);
  notifications::observe(std::to_string(kRobbed),
                         {this, [this](Object* message) {
                            robberies_.push_back(Protocol::read<Robbery>(*static_cast<Dedude::Buffer*>(message)));
                          }});
}

void SeaTradeLogLayer::addLog(const std::string& text, u64 battleId) {
  all_logs.push_back({text, battleId});
  showLines();
}

void SeaTradeLogLayer::showLines() {
  lines_->reload(all_logs.size());
  if (!all_logs.empty()) lines_->scrollTo(all_logs.size() - 1);
}

Node* SeaTradeLogLayer::makeLine(const Line& line) {
  Node* row = make<Node>();
  Label* text = label(row, line.text, {}, 16, kWhite, kLeft);
  if (line.battleId == 0) return row;
  Label* link = labelOf("seatrade.new.log.report", 16, kGreen);
  const float room = lines_->width() - link->width() - kGap;
  text->setScale(std::min(1.f, room / std::max(text->width(), 1.f)));
  const TapCallback replay{this, [id = line.battleId] { playReport({.id = reportId(id)}); }};
  listMenu(row)->add(make<LabelItem>(link, replay), {text->width() * text->scale() + kGap, 0})->setAnchor(kLeft);
  return row;
}

void SeaTradeLogLayer::waitLogInfo(float) {
  if (take(this, {kSpedUp}) && tellSpeedUp()) {
    addLog(gameText("seatrade.new.log.acc.you") + gameText("seatrade.new.log.acc.text") + SeaTradeShipsLayer::acc_name +
               gameText("seatrade.new.log.acc.suc") + "," + gameText("seatrade.new.log.acc.gainsilver") +
               std::to_string(speedUpReward()),
           0);
  }
  if (!take(this, {kRobbed})) return;
  for (const Robbery& robbery : std::exchange(robberies_, {})) tellRobbery(robbery);
}

void SeaTradeLogLayer::tellRobbery(const Robbery& robbery) {
  if (robbery.result == kNotAtSea) return toast("seatrade.notinseatrade");
  if (robbery.result != 0) return tellRobberyRefusal(robbery.result);
  robbery.wasRobbed ? fleet_->Robbed(robbery.cooldown.left()) : ships_->RobSuc(robbery.cooldown.left());
  const std::string text = robberyText(robbery, true);
  toast(text, robbery.wasRobbed ? kToastRed : kToastGreen);
  addLog(text, robbery.battleId);
}

}  // namespace sea
