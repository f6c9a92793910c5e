#pragma once

#include "engine/layer.h"

class Menu;
class MenuItem;

namespace battle {

class BattleShareDialogNew;
class CCItemReportArea;
struct PersonalBattleData;

// How a personal battle ended: the losses, the first reward and the grade, with replay and exit.
class BattleResultDialog : public Layer {
 public:
  static constexpr int kZ = 45, kMenuTag = 21;

  // `lookupOnly`: the report was opened from a list of line-ups and can't be shared.
  BattleResultDialog(PersonalBattleData* report, bool lookupOnly);

  void menuReplayCallback(Object* sender);
  void menuExitCallback(Object* sender);
  void reportItemCallback(Object* sender);
  void reportAthleticsItemCallback(Object* sender);
  void menuShareCallback(Object* sender);
  void menuShareCallbackNew(Object* sender);

  i64 getLostSoldier(unsigned char position, int firstSide) const;  // those that are left there at the end
  void runResultFiniteTimeTX(std::string name, float duration, int frames, Vec at);
  void callback(Node* node);

  MenuItem *exitItem = nullptr, *replayItem = nullptr;
  CCItemReportArea *reportArea = nullptr, *athleticsArea = nullptr;
  bool isFailed = false;
  PersonalBattleData* report;  // the scene's
  Menu* menu = nullptr;
  MenuItem *shareItem = nullptr, *shareNewItem = nullptr;
  BattleShareDialogNew* shareNewDialog = nullptr;

 private:
  bool isOwn() const;  // the player was the attacker
  i64 losses(bool firstSide) const;
  void addOutcome();
  void addFigures();
  void addGrade();
  void addShareButtons();
  void addReportAreas();
  void addRewardIcon();
};

}  // namespace battle
