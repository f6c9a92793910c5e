#pragma once

#include "battle/group/army.h"

namespace battle {

class CCGroupBattleSence;
class CCGroupBattleSenceNew;
struct GroupDuel;

// One duel of a group battle on its lane: the armies come out, trade the blows of their report, and the winner stays
// or goes home. Hidden until its turn. Where a member takes `left`, that is the attacking team's army.
class CCGroupBattleFight : public Layer {
 public:
  CCGroupBattleFight(int duel, CCGroupBattleSence* scene);  // the duel must have its report

  virtual void setPos(bool leftComesOut, bool rightComesOut, int lane);  // starts it
  void stopAllAction();                                                  // it stands still until it is reset
  void resetBattle();
  GroupArmy* army(bool left) const { return left ? leftArmy_ : rightArmy_; }

  bool onTouchBegan(const Touch& touch) override;  // only logs the unit under the finger

  // ---- The steps, in their order.
  void callback_leftComeOut() { hasComeOut(true); }
  void callback_rightComeOut() { hasComeOut(false); }
  void waitComeOut(float);
  void actionPerform(float);
  void actionShow(const BattleSingleRound* round);
  void callback_effectLanch();
  void callback_label(Node* number) { number->removeFromParent(); }

  // The winner stays.
  void Winner(bool left);
  void WinnerLeftCallback() { hasCheered(true); }
  void WinnerRightCallback() { hasCheered(false); }
  // The winner has no duel left and goes home: as the first side of the duel's report, or as its second.
  void WinBack(bool left);
  void LoseBack(bool left);
  void WinBackCallback() { leaveField(); }
  void LoseBackCallback() { leaveField(); }
  // A draw: both go home.
  void DeuceBack();
  void DeuceBackCallBack();

  bool finished = false;

 protected:
  virtual Vec placeOfLane(int lane) const;
  virtual void onWin(bool left) {}
  const GroupDuel& duel() const;

 private:
  void attackAction(bool left, int position) { army(left)->play(GroupArmy::kAttack, position); }
  void hittedAction(bool left, int position) { army(left)->play(GroupArmy::kHit, position); }
  void winAction(bool left) { army(left)->play(GroupArmy::kCheer); }
  void moveOutAction(bool left) { army(left)->play(GroupArmy::kMarchOut); }
  void moveInAction(bool left) { army(left)->play(GroupArmy::kMarchBack); }

  void takePlace(bool left, bool comesOut);
  void hasComeOut(bool left);
  void showNextRound();
  void showHit(const BattleSingleRound& round, bool left);
  void showLoss(bool left, int position, int loss);
  void endDuel();
  void hasCheered(bool left);
  void goHome(bool left, const char* words, void (CCGroupBattleFight::*arrived)());
  void leaveField();
  void finish();

  CCGroupBattleSence* scene_;
  int duel_;
  GroupArmy *leftArmy_, *rightArmy_;
  bool active_ = true, leftComing_ = false, rightComing_ = false;
  int lane_ = -1, round_ = -1;
  int pending_ = 0;  // animations that the next step waits for
  RecordGate gate_{this, [this] { showNextRound(); }};
};

// In the newer form each army shows its two encouragements, which wear off with every win.
class CCGroupBattleFightNew : public CCGroupBattleFight {
 public:
  static constexpr int kFirstMarkTag = 666, kSecondMarkTag = 888;  // under an army's name

  CCGroupBattleFightNew(int duel, CCGroupBattleSenceNew* scene);
  void setPos(bool leftComesOut, bool rightComesOut, int lane) override;

 private:
  Vec placeOfLane(int lane) const override;
  void onWin(bool left) override;
  void showMarks(bool left);

  CCGroupBattleSenceNew* scene_;
};

}  // namespace battle
