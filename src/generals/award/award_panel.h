#pragma once

// To embed it:  generals->setGeneralAwardPanel(add(make<GeneralAwardPanel>(), {}));

#include "generals/award/award_sheets.h"
#include "state/for_player.h"
#include "ui/generals/side_panel.h"
#include "ui/kit/notices.h"
#include "ui/kit/with_files.h"

namespace generals {

// The player feasts the chosen general's army, so that he leads more troops.
class GeneralAwardPanel : public Layer, public GeneralSidePanel {
 public:
  // How many of each kind the next feeding needs.
  static inline ForPlayer<int> ms_costBaozi{1}, ms_costMeat{1}, ms_costWine{1}, ms_costSilver{40000}, ms_costReward{1};
  static inline ForPlayer<int> ms_topArmiesLevel{200};  // from here on levels are bought, not fed

  GeneralAwardPanel();

  void onGeneralChosen(u32 id, CCGeneralsPanel&) override { updateGeneralInfo(id); }
  void updateGeneralInfo(int generalId);
  void updateGeneralAwardInfo(int level, int exp);
  void updateGeneralAwardInfo2(int level, int exp);
  static void updateCostNum(int missingExp);

  void eatProp(int tag);
  void awardGeneral();

  void autoEatProp(float);
  void autoAwardGeneral(float);
  void waitResInfo(float);
  void waitGeneralInfo(float);
  void waitRewardGeneral(float);
  void waitNewRewardInfo(float);

 private:
  void addButtons();
  void showStage(u32 level, u32 exp);
  void showStocks();
  void downloadRes();
  void playAwardUpLevelEffect(bool ok, int code);

  void menuEatCallback(Object* sender);
  void awardCallback(Object* sender);
  void menuItemExplain();
  bool isSingleStep(Object* sender, void (GeneralAwardPanel::*repeat)(float));
  bool isStillHeld(void (GeneralAwardPanel::*repeat)(float));
  void confirmThen(Saying text, int z, std::function<void()> step);
  void refuseFeeding(int tag);
  void sendSeniorStep();

  int generalId_ = 0, level_ = 0;
  bool informed_ = false;  // the level shown is this general's present one
  bool feeding_ = false;   // a held button feeds on with each answer
  Weak<MenuItem> held_;
  Weak<CCOKDialog> box_;
  NormalAwardSheet* normal_;
  SeniorAwardSheet* senior_;
  Sheets sheets_;
};

// The senior levels alone, bought without a question.
class GeneralNewAwardPanel : public Layer, public GeneralSidePanel {
 public:
  GeneralNewAwardPanel();

  void onGeneralChosen(u32 id, CCGeneralsPanel&) override { updateGeneralInfo(id); }
  void updateGeneralInfo(int generalId);
  void awardCallback();

  void waitResInfo(float);
  void waitNewRewardInfo(float);
  void waitGeneralInfo(float);

  int level = 0;  // as last told

 private:
  int generalId_ = 0;
  SeniorAwardSheet* sheet_;
};

}  // namespace generals
