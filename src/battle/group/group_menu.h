#pragma once

#include "battle/group/group_rewards.h"
#include "engine/menu.h"

class Label;

namespace battle {

class BattleWinNumLayer;
class CCGroupBattleSence;
class CCGroupBattleSenceNew;
class CCItemReportArea;

// What lies over a group battle: the titles, the opening and the result with the player's reward, and the buttons.
class battleMenuLayer : public Layer {
 public:
  enum ButtonTag { kSkipTag = 1, kListTag, kReplayTag, kExitTag };

  battleMenuLayer(CCGroupBattleSence* scene, GroupBattleData* report);

  void updateTitle();
  void endBattle();
  void showResult(const std::string& effect);  // without an effect the buttons come at once
  virtual void menuCallback(Object* sender);
  void reportItemCallback(Object* sender);

  void animSchedule(float);
  void animCallback1(Node* opening);
  void animCallback2() { resumeButton(); }
  void resumeButton() { phase_ = kOver; }
  void reportCallback() { listButton_->setEnabled(true); }

 protected:
  battleMenuLayer(CCGroupBattleSence* scene, std::optional<OwnReward> reward, float titleY);
  virtual std::string titleOf(bool attacking) const;

  CCGroupBattleSence* scene_;
  Menu* menu_;
  CCItemReportArea* reportArea_ = nullptr;

 private:
  void slideList(bool in);
  void playAgain();

  std::optional<OwnReward> reward_;
  enum Phase { kOpening, kFighting, kVerdict, kOver } phase_ = kOpening;
  MenuItem* listButton_;
  Label *attackTitle_, *defenseTitle_;
  Node* result_;
};

// In the newer form it names the countries too, and opens the panel of winning streaks.
class battleMenuLayerNew : public battleMenuLayer {
 public:
  battleMenuLayerNew(CCGroupBattleSenceNew* scene, GroupBattleDataNew* report);
  void menuCallback(Object* sender) override;

 private:
  std::string titleOf(bool attacking) const override;
  void openStreaks();

  BattleWinNumLayer* streaks_;
  MenuItem* streaksButton_;
};

}  // namespace battle
