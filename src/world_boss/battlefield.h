#pragma once

#include "engine/sprite.h"

namespace world_boss {

// The boss himself.
class WorldBossSprite : public Sprite {
 public:
  WorldBossSprite() { waitPlayWait(); }
  void attack(bool withSkill);

 private:
  void playBossAction(const std::string& prefix, int frames);
  void waitPlayWait() { playBossAction("lvbu_wait_", 12); }
};

// The army that storms the boss, and his answers to it. None of it depends on the server.
class Battlefield : public Node {
 public:
  Battlefield();

  void charge();
  void fallBack();
  void playBattleAction() { boss_->attack(false); }

 private:
  static constexpr int kPosts = 7, kNobody = -1;

  int getSoldierCount() const;
  int getSoldierIdentNotNULL() const;  // by chance, and not always one
  void updateBing(float);
  void updateAutoBattleBossAction();
  void leap(int post);

  WorldBossSprite* boss_;
  Sprite* champion_;
  Weak<Sprite> soldiers_[kPosts];
};

}  // namespace world_boss
