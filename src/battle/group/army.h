#pragma once

#include "battle/battle_tools.h"
#include "battle/report/personal_report.h"

class Label;

namespace battle {

// One team in a duel of a group battle: up to nine units of nine figures, its name and what it says.
class GroupArmy : public Sprite {
 public:
  enum Move { kAttack, kHit, kCheer, kMarchOut, kMarchBack };  // the last three go on until `stand`
  static constexpr int kNameTag = 10056, kBubbleTag = 556, winLoopTag = 1, marchLoopTag = 2;

  // With `singleFigures` each unit shows as its middle figure alone.
  GroupArmy(bool left, const std::string& name, const std::vector<GeneralInfo>& generals, bool singleFigures);

  void play(Move move);  // all units
  void play(Move move, int position);
  void stand();
  void say(const char* key);
  void stopSaying() { removeChildByTag(kBubbleTag); }
  void restore();  // as it came to the duel

  void lose(int position, i64 soldiers);  // negative heals
  void updateSoldierNums(int position);
  i64 soldiers(int position) const;
  std::optional<Vec> unitPlace(int position) const;  // nothing where nobody stands
  int unitAt(Vec onScreen) const;                    // its position, or 0
  Label* nameLabel() const { return nameLabel_; }

 private:
  struct Unit {
    Sprite* sprite;
    std::string sheet;  // the start of its frames' names; empty for an unknown soldier
    i64 atStart, soldiers;
    SoldierSteps steps;
  };

  Sprite* getBattleTeam(int soldierTypeId, bool singleFigures) const;
  static Animation* getSpriteFrames(const std::string& prefix, int count) { return frameAnimation(prefix, count); }

  bool left_;
  Label* nameLabel_;
  std::map<int, Unit> units_;  // by position
};

}  // namespace battle
