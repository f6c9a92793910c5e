#include "minigames/travel/casino.h"

#include <numeric>

#include "minigames/travel/board_rules.h"
#include "minigames/travel/controls.h"
#include "protocol/requests/mini_games.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"

namespace minigames {

using namespace Protocol;
using G = GlobelValue;

namespace {

constexpr i64 kFirstStake = 100000, kHighestStake = 3200000;
constexpr int kHouse = 0, kPlayer = 1, kDouble = 1, kBoxZ = 100;

int sumOfBytes(u32 dice) { return (dice & 255) + (dice >> 8 & 255) + (dice >> 16 & 255) + (dice >> 24); }
bool isSumOfThree(int sum) { return sum >= 3 && sum <= 18; }
i64 winnings() { return std::abs(i64{G::s_winGamble.amount}); }

void askInCasino(Object* owner, Question asked) {
  asked.form = Question::CentredBlock;
  question(owner, std::move(asked))->titleLabel->setText(gameText("rich.label.casino"));
}

}  // namespace

i64 casinoPrize(int playerSum, int houseSum) {
  return i64{playerSum + std::max(houseSum, 6)} * 50000 * player::cityLevel() / 200 + 300000;
}

void TravelCasino::begin() {
  rounds_ = 0;
  G::s_winGamble.amount = 0;
}

void TravelCasino::resumeGame() {
  const u32 house = journey().houseDice;
  houseSum_ = sumOfBytes(house);
  playerSum_ = sumOfBytes(journey().playerDice);
  G::s_winGamble.amount = journey().gambleAmount;
  G::s_winGamble.result = 0;
  if (!isSumOfThree(houseSum_)) return controls_->unlock();
  if (isSumOfThree(playerSum_)) return processGambleResult();
  if (playerSum_ != 0) return controls_->unlock();
  G::s_gamble.turn = kHouse;
  G::s_gamble.faces = {u8(house >> 16), u8(house >> 8), u8(house)};
  showThrow();
}

void TravelCasino::showThrow() {
  const auto faces = G::s_gamble.faces;
  if (G::s_gamble.turn > kPlayer || !std::all_of(faces.begin(), faces.end(), isDieFace)) return controls_->unlock();
  controls_->lock();
  const bool house = G::s_gamble.turn == kHouse;
  (house ? houseSum_ : playerSum_) = std::accumulate(faces.begin(), faces.end(), 0);
  auto roll = [=, this] {
    controls_->playDiceNum(house ? CTravelButtonLayer::kForcedDice : CTravelButtonLayer::kPlainDice, faces,
                           [=, this] { house ? askToDouble() : playerDiceCallBack_1(); });
  };
  if (controls_->getSkipStatus()) return roll();
  controls_->playAndRemove({house ? "QT029_%02d.png" : "QT028_%02d.png", 16, 0.8f}, {360, 170}, roll);
}

void TravelCasino::askToDouble() {
  askInCasino(this, {.text = gameText("rich.alert.gamble1", houseSum_, doubled(kFirstStake, rounds_)),
                     .ok = "rich.label.ok",
                     .cancel = winnings() != 0 ? "rich.label.getcash" : "rich.label.cancel",
                     .yes = [this](bool) { doubleStake(); },
                     .no = [this] { decline(); }});
}

void TravelCasino::doubleStake() {
  ++rounds_;
  unschedule(&TravelCasino::getGambleCash);
  Answers::clear(Packet_S2C_WinGamble::kId);
  controls_->lockUntilAnswered();
  ask(this, Packet_C2S_Gamble::of(kDouble), &TravelCasino::ProcessGambling);
}

void TravelCasino::ProcessGambling(float) {
  if (take<Packet_S2C_Gamble>(this)) showThrow();
}

void TravelCasino::decline() {
  controls_->unlock();
  if (winnings() != 0) ask(this, Packet_C2S_GetCambleCash(), &TravelCasino::getGambleCash);
}

void TravelCasino::getGambleCash(float) {
  if (take<Packet_S2C_WinGamble>(this)) tell(gameText("rich.alert.getGambleMoney", winnings()));
}

void TravelCasino::playerDiceCallBack_1() {
  if (!take<Packet_S2C_WinGamble>(this)) G::s_winGamble.result = 0, G::s_winGamble.amount = 0;
  processGambleResult();
}

void TravelCasino::processGambleResult() {
  const bool won = playerSum_ > houseSum_;
  const i64 amount = winnings() != 0 ? winnings() : won ? casinoPrize(playerSum_, houseSum_) : kFirstStake;
  const auto leave = [this] { controls_->unlock(); };
  if (G::s_winGamble.result == 1) {
    return askInCasino(this,
                       {.text = gameText("rich.alert.wingamble1", amount), .yes = [=](bool) { leave(); }, .no = leave});
  }
  if (G::s_winGamble.result != 0) return leave();
  if (won) Packet_C2S_GetCambleCash().send();
  if (amount == kHighestStake) Packet_C2S_GetCambleCash().send();
  tell(gameText(won ? "rich.alert.wingamble" : "rich.alert.failgamble", houseSum_, playerSum_, amount));
}

void TravelCasino::tell(const std::string& text) {
  auto* box = make<CCComfirmDialog>(nullptr, gameText("rich.label.casino"));
  box->setStr2(text);
  box->whenConfirmed = {controls_, &CTravelButtonLayer::unlock};
  showOnScene(box, kBoxZ);
}

}  // namespace minigames
