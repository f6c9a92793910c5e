#pragma once

#include "engine/sprite.h"
#include "minigames/travel/board_rules.h"

namespace minigames {

// The player's figure on the board, in his country's colour, with the luck that hovers over it for some steps.
class TravelHero : public Sprite {
 public:
  static constexpr int kBuffSteps = 20;

  TravelHero(Facing facing, Vec pixel);

  void stand(Vec pixel);
  void animationRunOneStepNew(Vec from, Vec to, Callback<Node*> then);

  int buffType() const { return buffType_; }  // 0 without one
  void gainBuff(int type);

 private:
  std::string framePrefix() const;
  void face(Facing facing, Vec pixel);
  void runOnceAnimation(int stage);
  void runForeverBuff();
  void addBuffKeepTimes();

  Facing facing_;
  int buffType_ = 0, buffStepsLeft_ = 0;
  Weak<Sprite> buffSprite_;
};

}  // namespace minigames
