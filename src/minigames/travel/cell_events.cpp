// What happens where the hero stops, and at the end of a lap.

#include "minigames/travel/board.h"
#include "minigames/travel/casino.h"
#include "minigames/travel/controls.h"
#include "minigames/travel/hero.h"
#include "minigames/travel/pop_ups.h"
#include "protocol/battle.h"
#include "protocol/requests/mini_games.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace minigames {

using namespace Protocol;
using G = GlobelValue;
using Board = CTravelLayer;

namespace {

constexpr u32 kBattle = Packet_S2C_BattleRes::kId, kBattleRefused = Packet_S2C_BattleFaield::kId,
              kMetTreasure = Packet_S2C_MeetTreasure::kId, kGambled = Packet_S2C_Gamble::kId,
              kReachedRelay = Packet_S2C_ArriveStage::kId, kMetBuff = Packet_S2C_MeetBuff::kId,
              kPaidToll = Packet_S2C_PayTaxes::kId, kMetAdventure = Packet_S2C_MeetAdventrue::kId,
              kMetMerchant = Packet_S2C_MeetRewardOrder::kId;
constexpr int kCardZ = 56, kLapResultZ = 57, kResultUnknown = -1, kWon = 1;
constexpr int kLastInnForSale = 10, kLastBlackInnToTake = 9;
constexpr float kFirstPatience = 3;
constexpr char kFirstTimeOut[] = "first answer";

// Empty for a kind that the board has no words for.
std::string gainText(u32 type, u32 value) {
  switch (type) {
    case 1: return gameText("rich.label.get", value);
    case 3: return gameText("rich.label.get5", CCDataTools::getBuildRewardValue(type, value));
    case 10: return gameText("rich.label.get1", value);
    case 12: return gameText("rich.label.get3", value);
    case 33: return gameText("rich.label.get2", value);
    case 36: return gameText("rich.label.get4", value);
    default: return {};
  }
}

// Empty for a thing that the tables lack.
std::string giftText(XmlRecord gift) {
  const int type = gift.integer("costType");
  const i64 value = gift.integer64("value") * (gift.integer("multiplyLv") == 1 ? player::cityLevel() : 1);
  if (type == 6) {
    const auto item = CCDataTools::getItemsNameAndImg(value);
    return item.empty() ? "" : gameText("rich.label.get6", item[0]);
  }
  if (type == 32) {
    const auto family = CCDataTools::getFamousNameAndImg(value);
    return family.empty() ? "" : gameText("rich.label.get11", family[0], gift.text("rate"));
  }
  const bool etch = type >= 29 && type <= 31;
  return gameText("rich.label.get11",
                  etch ? CCDataTools::getRewardIconPathAndNameAndCount(type, gift.integer("rank"))[1]
                       : CCDataTools::getRewardInfoName(type),
                  value);
}

}  // namespace

void Board::sendGetRewardCmd() {
  controls_->removeAnimal();
  const TravelPathStep* step = currentStep();
  if (!step || !cellRecord(step->cellId)) return controls_->unlock();
  if ((step->kind == kInn || step->kind == kBlackInn) && isOwnInn(step->cellId)) return controls_->unlock();

  const Packet_C2S_GetTravelResult result;
  const auto battle = Packet_C2S_TravelBattle::of(step->kind);
  switch (step->kind) {
    case kInn: return askEvent(result, {kPaidToll}, &Board::ProcessInn);
    case kBlackInn: return askEvent(result, {kPaidToll}, &Board::ProcessUnscrupulous);
    case kTreasure: return askEvent(result, {kMetTreasure}, &Board::ProcessTreasure);
    case kAdventure: return askEvent(result, {kMetAdventure}, &Board::ProcessRandomRes);
    case kRelay: return askEvent(result, {kReachedRelay}, &Board::ProcessMove);
    case kBuff: return askEvent(result, {kMetBuff}, &Board::ProcessBuffer);
    case kMerchant: return askEvent(result, {kMetMerchant}, &Board::ProcessToken);
    case kRobber: return askEvent(battle, {kBattle, kBattleRefused}, &Board::ProcessBattlePirate);
    case kAnimal:
      Answers::clear(Packet_S2C_GetAnimalReward::kId);
      return askEvent(battle, {kBattle, kBattleRefused}, &Board::ProcessBattleAnimal);
    case kCasino: casino_->begin(); return askEvent(Packet_C2S_Gamble::of(0), {kGambled}, &Board::ProcessGambling);
    default: return controls_->unlock();
  }
}

void Board::askEvent(const Packet& request, AnswerIds answers, Poll poll) {
  awaited_ = poll;
  controls_->lockUntilAnswered();
  ask(this, request, answers, poll);
  if (!firstEnter_) return;
  scheduleOnce(kFirstTimeOut, kFirstPatience, [this, answer = *answers.begin()] {
    firstEnter_ = false;
    stopAsking(this, {answer});  // this event was settled on an earlier visit
    controls_->unlock();
  });
}

bool Board::takeEvent(u32 answer) {
  if (!take(this, {answer})) return false;
  if (answer != kReachedRelay) firstEnter_ = false;
  unschedule(kFirstTimeOut);
  controls_->unlock();
  return true;
}

void Board::leaveCell() {
  removeRandomButton();
  if (awaited_) unschedule(awaited_);
}

void Board::ProcessInn(float) {
  if (!takeEvent(kPaidToll)) return;
  const int buff = hero_->buffType();
  toastToll(buff == 3 ? "rich.buff.3" : buff == 4 ? "rich.buff.4" : "rich.label.InnNotice");
  if (G::s_payTaxes.kind == 0 && G::s_payTaxes.innLevel <= kLastInnForSale) addButton(G::s_payTaxes.innCellId);
}

void Board::ProcessUnscrupulous(float) {
  if (!takeEvent(kPaidToll)) return;
  toastToll("rich.label.BackInnNotice");
  if (G::s_payTaxes.kind == 1 && G::s_payTaxes.innLevel <= kLastBlackInnToTake) addButton(G::s_payTaxes.innCellId);
}

void Board::ProcessTreasure(float) {
  if (!takeEvent(kMetTreasure)) return;
  const std::string text = gainText(G::s_meetTreasure.rewardType, G::s_meetTreasure.rewardValue);
  if (!text.empty()) toast(text, kToastGreen);
}

void Board::ProcessRandomRes(float) {
  if (!takeEvent(kMetAdventure)) return;
  const XmlRecord npc = CCDataTools::getTravelNPCInfoById(G::s_meetAdventrue.npcId);
  const std::string gift = npc ? giftText(npc.children()[1]) : "";
  if (gift.empty()) return;
  showOnScene(make<showLayer2>("Image/" + npc.text("icon"), npc.text("name"), npc.children()[0].content()), kCardZ);
  toast(gift, kToastGreen);
}

void Board::ProcessMove(float) {
  if (!takeEvent(kReachedRelay)) return;
  const i64 extra = G::s_arriveStage.extraThrows;
  journey().diceLeft = std::min<i64>(journey().diceLeft + extra, std::numeric_limits<i16>::max());
  controls_->updateDiceNum();
  toast(gameText("rich.label.crosspostage", extra), kToastGreen);
}

void Board::ProcessBuffer(float) {
  if (takeEvent(kMetBuff)) hero_->gainBuff(G::s_meetBuff.buffType);
}

void Board::ProcessToken(float) {
  if (takeEvent(kMetMerchant)) toast(gameText("rich.label.get4", G::s_meetRewardOrder.value), kToastGreen);
}

void Board::ProcessGambling(float) {
  if (takeEvent(kGambled)) casino_->showThrow();
}

// True if there is a battle, which then plays.
bool Board::takeBattle() {
  const bool fought = arrived(this, kBattle);
  if (!takeEvent(fought ? kBattle : kBattleRefused) || !fought) return false;
  G::s_BattleResult = kResultUnknown;
  playReport(Replay::announced());
  return true;
}

void Board::ProcessBattlePirate(float) { takeBattle(); }

void Board::ProcessBattleAnimal(float) {
  if (takeBattle()) schedule(&Board::waitDownLoadAnimalReport);
}

void Board::waitDownLoadAnimalReport(float) {
  if (G::s_BattleResult == kResultUnknown) return;
  unschedule(&Board::waitDownLoadAnimalReport);
  if (G::s_BattleResult == kWon) schedule(&Board::getAnimalReward);
}

void Board::getAnimalReward(float) {
  if (!take<Packet_S2C_GetAnimalReward>(this)) return;
  unschedule(&Board::getAnimalReward);
  constexpr u32 kFirstFood = 26;
  constexpr const char* kFoods[] = {"rich.label.get12", "rich.label.get13", "rich.label.get14"};
  for (const auto& reward : G::s_getAnimalReward.rewards) {
    const u32 food = reward.rewardType - kFirstFood;
    if (food < std::size(kFoods)) toast(gameText(kFoods[food], reward.rewardValue), kToastGreen);
  }
}

void Board::getRobberBattleReward(float) {
  if (!take<Packet_S2C_TravelGetRobberResult>(this) || player::cityLevel() == 0) return;
  toast(gameText("rich.label.get18", player::cityLevel() * 50), kToastGreen);
}

void Board::sendMoveOverCmd() { ask(this, Packet_C2S_GetTerminalReward(), &Board::ProcessEmpty); }

// The buttons are left to the event of the cell, which may still be ahead.
void Board::ProcessEmpty(float) {
  if (!take<Packet_S2C_ArriveTerminal>(this)) return;
  std::vector<std::string> lines;
  for (const auto& reward : G::s_arriveTerminal.rewards)
    lines.push_back(gainText(reward.rewardType, reward.rewardValue));
  std::erase(lines, "");
  if (!lines.empty()) showOnScene(make<CTravelOverResult>(lines), kLapResultZ);
}

}  // namespace minigames
