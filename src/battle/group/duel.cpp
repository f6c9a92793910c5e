/*
 * Plays one duel from its report as a chain of callbacks. setPos places the armies and starts the
 * marches, waitComeOut holds the rounds back until nobody is still coming, and from then on the
 * gate leads to showNextRound. A round sets pending_ to the number of callbacks it waits for, and
 * the last of them passes the gate again. After the last round endDuel picks a cheer, a march home
 * or a draw, and these end in finish, which reports the lane to the scene. stopAllAction breaks
 * the chain, and resetBattle is needed before the duel can run again.
 */
#include "battle/group/duel.h"

#include "battle/group/group_scene.h"
#include "platform/log.h"
#include "ui/kit/pieces.h"

namespace battle {
namespace {

constexpr float kMarchSeconds = 4, kCheerSeconds = 1.5f, kTurn = -35;

// From the top left to the bottom right.
constexpr Vec kLanePlaces[CCGroupBattleSence::kLanes] = {{-240, 160}, {-125, 90}, {-10, 5}, {110, -70}, {230, -135}};

float groundOf(bool left) { return (left ? -100 : -75) / screenScale().y; }
Vec homeOf(bool left) { return {left ? 230 : 460, groundOf(left)}; }
Vec frontOf(bool left) { return {left ? 330 : 380, groundOf(left)}; }

}  // namespace

CCGroupBattleFight::CCGroupBattleFight(int duelIndex, CCGroupBattleSence* scene) : scene_(scene), duel_(duelIndex) {
  auto addArmy = [&](bool left) {
    // When the duel is swapped, the left army is the report's second side. Rounds go through the
    // same comparison in actionShow, and the two must agree or blows would land on the wrong army.
    const auto& generals = duel().report->generals(left != duel().swapped);
    return add(make<GroupArmy>(left, duel().armyName(left), generals, scene->hasSecondPictures()), frontOf(left));
  };
  leftArmy_ = addArmy(true);
  rightArmy_ = addArmy(false);
  fitToScreen(this);
  setRotation(kTurn);
  setVisible(false);
  claimTouches(0, false);
}

bool CCGroupBattleFight::onTouchBegan(const Touch& touch) {
  if (!visible()) return false;
  for (bool left : {true, false}) {
    if (const int position = army(left)->unitAt(touch.location)) logDebug("touch pos is %d", position);
  }
  // The layer claims no touch, even when a unit was hit.
  return false;
}

const GroupDuel& CCGroupBattleFight::duel() const { return scene_->duels[duel_]; }

// The middle lane is filled first.
Vec CCGroupBattleFight::placeOfLane(int lane) const {
  // Lane 0 gets place 2 at {-10, 5}, lane 1 gets place 3, and lane 4 gets place 0 at the top left.
  // The lane must be from 0 to 4.
  constexpr int kFromTheMiddle[] = {2, 3, 1, 4, 0};
  return kLanePlaces[kFromTheMiddle[lane]];
}

void CCGroupBattleFight::setPos(bool leftComesOut, bool rightComesOut, int lane) {
  lane_ = lane;
  setPosition(placeOfLane(lane) * screenScale());
  // Both calls set their coming flags before waitComeOut is scheduled. If neither army has to come
  // out, its first tick lets the duel go on.
  takePlace(true, leftComesOut);
  takePlace(false, rightComesOut);
  scene_->engage(duel());
  schedule(&CCGroupBattleFight::waitComeOut);
}

void CCGroupBattleFight::takePlace(bool left, bool comesOut) {
  (left ? leftComing_ : rightComing_) = comesOut;
  // An army that doesn't come out is put at the front at once. The other starts from its home and
  // marches for four seconds, and its flag stays set until hasComeOut clears it.
  army(left)->setPosition(comesOut ? homeOf(left) : frontOf(left));
  if (!comesOut) return;
  const auto arrived = left ? &CCGroupBattleFight::callback_leftComeOut : &CCGroupBattleFight::callback_rightComeOut;
  army(left)->runAction(act::sequence({act::moveTo(kMarchSeconds, frontOf(left)), act::call({this, arrived})}));
  army(left)->say("battle.group.text2");
  moveOutAction(left);
}

void CCGroupBattleFight::hasComeOut(bool left) {
  army(left)->stopSaying();
  army(left)->stand();
  (left ? leftComing_ : rightComing_) = false;
}

void CCGroupBattleFight::waitComeOut(float) {
  if (leftComing_ || rightComing_) return;
  unschedule(&CCGroupBattleFight::waitComeOut);
  schedule(&CCGroupBattleFight::actionPerform);
}

void CCGroupBattleFight::actionPerform(float) {
  // One tick only: the rounds that follow are driven by the gate and not by the schedule.
  unschedule(&CCGroupBattleFight::actionPerform);
  gate_.pass();
}

void CCGroupBattleFight::showNextRound() {
  const auto& rounds = duel().report->rounds;
  // round_ starts at -1, so the first call shows round 0. A report without rounds goes straight to
  // the end of the duel.
  if (++round_ < std::ssize(rounds)) return actionShow(&rounds[round_]);
  endDuel();
}

void CCGroupBattleFight::actionShow(const BattleSingleRound* round) {
  const bool left = round->isLeft() != duel().swapped;
  // A round that isn't an action matches no case and merely passes on to the next. A hit returns
  // early because its two army moves do the counting, while the other kinds are counted as over at
  // once.
  switch (round->isAction() ? round->actionType : 0) {
    case BattleSingleRound::kHit: return showHit(*round, left);
    case BattleSingleRound::kLaunch: attackAction(left, round->position); break;
    case BattleSingleRound::kRevive: army(left)->lose(round->position, round->soldierChange); break;
  }
  pending_ = 1;
  callback_effectLanch();
}

// Here left is the side that is hit, whereas for a launch it is the side that strikes.
void CCGroupBattleFight::showHit(const BattleSingleRound& round, bool left) {
  i64 damage = 0;
  for (int i = 0; i < round.targets(); ++i) {
    damage += round.loss[i];
    showLoss(left, round.targetPos[i], round.loss[i]);
  }
  // The army that is hit gives way, and the other follows it.
  const Vec push{damage < 1 ? 0 : left ? -5 : 5, 0};
  // The push is the same for both armies: -5 when the left one is hit, 5 when the right one is.
  // With no damage in total it is 0, but the moves still run, because their ends are what bring
  // the next round. Both return to the front place, so the pushes don't add up.
  pending_ = 2;
  for (bool side : {true, false}) {
    army(side)->runAction(act::sequence({act::moveTo(0.2f, frontOf(side) + push), act::moveTo(0.2f, frontOf(side)),
                                         gate_.ifCurrent([this] { callback_effectLanch(); })}));
  }
}

void CCGroupBattleFight::showLoss(bool left, int position, int loss) {
  const std::optional<Vec> unit = army(left)->unitPlace(position);
  if (!unit) return logDebug("pos error");
  hittedAction(left, position);
  army(left)->lose(position, loss);

  // The number is a child of this layer and not of the army, so the army's position is added to
  // the unit's place within it.
  const Vec from = *unit + (left ? Vec{15, 10} : Vec{0, -10}) + army(left)->position();
  const bool heals = loss < 1;
  // A loss of -30 is shown as a green +30, and a loss of 0 as +0. Widening to i64 before std::abs
  // keeps the smallest int from overflowing. The number removes itself when it is over, and no
  // round waits for it.
  const RisingNumber number{.text = (heals ? "+" : "-") + std::to_string(std::abs(i64{loss})),
                            .colour = heals ? Colour{10, 255, 10} : Colour{255, 10, 10},
                            .from = from,
                            .to = from + Vec{20, 40},
                            .size = 16,
                            .whenOver = {this, &CCGroupBattleFight::callback_label}};
  showRisingNumber(this, number)->setRotation(-kTurn);
}

void CCGroupBattleFight::callback_effectLanch() {
  // After a stop the count is left alone and the gate isn't passed, so a late callback can't wake
  // the duel.
  if (active_ && --pending_ == 0) gate_.pass();
}

void CCGroupBattleFight::endDuel() {
  const std::optional<bool> leftWins = duel().leftWins();
  if (!leftWins) return DeuceBack();
  const bool left = *leftWins;
  // The win uses up one of the team's remaining duels: from 2 to 1 the army stays on the field,
  // from 1 to 0 it goes home. A draw has returned before this and takes nothing off.
  const bool stays = --duel().team(left).remaining > 0;
  onWin(left);
  // Stays hidden until restore shows the name again.
  army(!left)->nameLabel()->setVisible(false);
  if (stays) return Winner(left);
  duel().report->result == kBattleWon ? WinBack(left) : LoseBack(left);
}

void CCGroupBattleFight::Winner(bool left) {
  army(left)->say("battle.group.text1");
  winAction(left);
  const auto cheered = left ? &CCGroupBattleFight::WinnerLeftCallback : &CCGroupBattleFight::WinnerRightCallback;
  army(left)->runAction(act::sequence({act::delay(kCheerSeconds), act::call({this, cheered})}));
}

// Unlike leaveField this doesn't hide the layer, so the winner remains to be seen on its lane.
void CCGroupBattleFight::hasCheered(bool left) {
  army(left)->stopSaying();
  army(left)->stand();
  finish();
}

void CCGroupBattleFight::WinBack(bool left) {
  goHome(left, "battle.group.text3", &CCGroupBattleFight::WinBackCallback);
}
void CCGroupBattleFight::LoseBack(bool left) {
  goHome(left, "battle.group.text3", &CCGroupBattleFight::LoseBackCallback);
}

void CCGroupBattleFight::DeuceBack() {
  // Counts the two marches home, so the layer isn't hidden while one army is still walking.
  pending_ = 2;
  for (bool left : {true, false}) goHome(left, "battle.group.text9", &CCGroupBattleFight::DeuceBackCallBack);
}

void CCGroupBattleFight::DeuceBackCallBack() {
  if (--pending_ == 0) leaveField();
}

void CCGroupBattleFight::goHome(bool left, const char* words, void (CCGroupBattleFight::*arrived)()) {
  army(left)->say(words);
  moveInAction(left);
  army(left)->runAction(act::sequence({act::moveTo(kMarchSeconds, homeOf(left)), act::call({this, arrived})}));
}

void CCGroupBattleFight::leaveField() {
  setVisible(false);
  for (bool left : {true, false}) army(left)->stand();
  finish();
}

void CCGroupBattleFight::finish() {
  if (!active_) return;
  // Set before the scene is called, so it already holds when loadBattle runs.
  finished = true;
  scene_->loadBattle(lane_);
}

void CCGroupBattleFight::stopAllAction() {
  // With active_ off, callback_effectLanch and finish do nothing, which covers callbacks that
  // still arrive after the schedules and actions are gone.
  active_ = finished = false;
  gate_.cancel();
  unscheduleAll();
  for (bool left : {true, false}) {
    army(left)->stopAllActions();
    army(left)->stand();
    army(left)->stopSaying();
  }
}

void CCGroupBattleFight::resetBattle() {
  stopAllAction();
  active_ = true;
  leftComing_ = rightComing_ = false;
  // pending_ needs no reset, since each step that counts it down has set it first. The team's
  // remaining duels belong to the scene's data and aren't restored here.
  lane_ = round_ = -1;
  for (bool left : {true, false}) army(left)->restore();
}

// This scene_ hides the private one of the base class: both point to the same scene, but this one
// has the newer type.
CCGroupBattleFightNew::CCGroupBattleFightNew(int duelIndex, CCGroupBattleSenceNew* scene)
    : CCGroupBattleFight(duelIndex, scene), scene_(scene) {
  static constexpr Piece kMarks[] = {
      picture("d666.png", {10, -10}),
      label("0", {30, -10}, 16).tagged(kFirstMarkTag),
      picture("d392.png", {50, -10}),
      label("0", {70, -10}, 16).tagged(kSecondMarkTag),
  };
  // The marks hang under the name label, so they vanish with the loser's name and come back with
  // it. The zeros stand until setPos fills them in.
  for (bool left : {true, false}) addPieces(army(left)->nameLabel(), kMarks);
}

// Takes the lanes in the order of the table, so lane 0 is at the top left and not in the middle.
Vec CCGroupBattleFightNew::placeOfLane(int lane) const { return kLanePlaces[lane]; }

void CCGroupBattleFightNew::setPos(bool leftComesOut, bool rightComesOut, int lane) {
  for (bool left : {true, false}) showMarks(left);
  CCGroupBattleFight::setPos(leftComesOut, rightComesOut, lane);
}

// Called by endDuel after the remaining count has gone down and before the armies cheer or leave.
void CCGroupBattleFightNew::onWin(bool left) {
  const GroupTeam& team = duel().team(left);
  scene_->resetWinNumLayer(team.key, duel().armyName(left), team.wins(), left, scene_->side(left).country);
  showMarks(left);
}

void CCGroupBattleFightNew::showMarks(bool left) {
  constexpr int kWearOfAWin = 5;
  const GroupTeam& team = duel().team(left);
  // A mark of 20 after three wins is shown as 20 - 5 * 3 = 5. The team's own mark isn't changed,
  // so calling this again doesn't take the wear off twice.
  for (auto [tag, mark] : {std::pair{kFirstMarkTag, team.mark1}, {kSecondMarkTag, team.mark2}})
    army(left)->nameLabel()->child<Label>(tag)->setText(std::to_string(mark - kWearOfAWin * team.wins()));
}

}  // namespace battle
