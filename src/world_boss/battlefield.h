#pragma once

#include "engine/sprite.h"

namespace world_boss {

// The boss himself.
class WorldBossSprite : public Sprite {
 public:
  enum EMActionType { kWait = 10, kDie, kAttack };

  WorldBossSprite() { waitPlayWait(); }
  void playBossActionByType(EMActionType type, bool withSkill = false);

 private:
  void playBossAction(const std::string& prefix, int frames);
  void waitPlayWait() { playBossActionByType(kWait); }
};

// The army that storms the boss, and his answers to it. None of it depends on the server.
class Battlefield : public Node {
 public:
  enum Move { kCharge = 2, kFallBack };

  Battlefield();

  void playWanjiaAction(Move move);  // of the first of the player figures
  void playBattleAction() { boss_->playBossActionByType(WorldBossSprite::kAttack); }

 private:
  static constexpr int kPosts = 7, kNobody = -1;

  int getSoldierCount() const;
  int getSoldierIdentIsNULL() const;
  int getSoldierIdentNotNULL() const;  // by chance, and not always one
  void updateBing(float);
  void updateAutoBattleBossAction();
  void playBingAction(int post);  // he leaps at the boss and is gone

  WorldBossSprite* boss_;
  Sprite* champion_;
  Weak<Sprite> soldiers_[kPosts];
};

}  // namespace world_boss
