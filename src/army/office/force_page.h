#pragma once

#include "army/office/force_list.h"
#include "army/office/orders.h"
#include "ui/generals/soldier_card.h"

namespace army {

// The page of one elite force: its rates, skills and count-downs, and all that can be done with it.
class CMilitarySkill : public Node {
 public:
  CMilitarySkill();

  void setData(int soldierId, CMSType mode, int generalId = 0);
  void refresh();
  void tick(float);

  void unlockCallback();  // also levels up
  void AssumeCallback();
  void resetMilitaryCallback() { reset_.offer(soldierId_); }
  void clearCDCallback();
  void skillCallback(Node* sender);
  void checkSkillCallback();
  void ItemBackgroundCallback();
  // No button leads to these two.
  void resetSkills() { skillReset_.offer(soldierId_); }
  void clearCDForGold() { goldClear_.offer(soldierId_); }

 private:
  struct SkillRow {
    MenuItem *icon, *raise;
    Label *level, *description, *need;
  };
  struct RateRow {
    Label *grade, *current, *top;
  };

  void resCheck(bool ok, int);
  void initUI();
  void addHeader();
  void addCountdown();
  SkillRow addSkillRow(int slot);
  RateRow addRateRow(int index);

  void showMainButton(const Protocol::EliteForceSoldier* own);
  void showSkill(XmlRecord force, int slot);
  void refreshAttValue(const SoldierRates& current, const SoldierRates& top);
  void showAttExpected(int soldierId);
  void askWhatHasBecome();  // of the force, when its count-down is over
  void open(const char* window, int slot = 0);

  int soldierId_ = 0, generalId_ = 0;
  CMSType mode_ = CMSType::Office;
  bool waiting_ = false;  // a count-down runs

  Sprite *panel_ = nullptr, *fill_;
  Menu* menu_;
  MenuItem *main_, *resetButton_, *rules_;
  Node* countdown_;
  Label *name_, *timeLeft_, *resetWait_, *skillResetWait_;
  std::vector<SkillRow> skills_;
  std::vector<RateRow> rates_;

  SoliderLevelUpDioalog levelUp_{this};
  SoldierUnlockDioalog unlock_{this};
  ResetSoldierDioalog reset_{this};
  ResetSkillDioalog skillReset_{this};
  ClearCDDioalog goldClear_{this};
};

}  // namespace army
