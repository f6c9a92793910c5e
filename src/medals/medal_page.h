#pragma once

#include "medals/rules.h"
#include "state/window_statics.h"
#include "ui/dialog/receivers.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/sounds.h"

namespace medals {

class MedalListPanel;

// The nine slots in which the player wears his medals.
class CCMedalDialog : public CCDialogBase1, public OnOk, public MedalDialogStatics {
 public:
  static constexpr int kSlots = 9, kNoSlot = -1;

  CCMedalDialog();

  int getUserDefTag() override { return 12181433; }
  void onEnter() override;
  void onLeave() override;

  void resCheck(bool ok, int code);
  void initUI();
  void updateInfos();
  void updateMedalInfoPanel(int slot);
  void ShowList(bool show);
  int getSelPos() const { return selectedSlot_; }
  int selectedMedal() const;  // 0 for none
  void showWornChange();      // after a medal was put on or taken off

  void menuMedalCallback(Object* sender);
  void menuCallback(Object* sender);
  void OnekeyEquipMedals();
  void onOk(bool) override;
  void loadMedals(float);
  void waitBuyPosRes(float);
  void waitRes(float);

 private:
  void createMedalInfoPanel(int slot);
  void showMedal(int slot, int id);
  void SetLight(int slot);
  void offerSlot();
  void openSeniorMedals();

  MedalSheets sheets_;
  ScreenSound sound_{"Sound/26-Adorn.mp3"};
  Weak<Menu> buttonMenu_, slotMenu_;
  Node *faces_[kSlots]{}, *panels_[kSlots]{};
  Weak<Node> light_;
  Weak<MedalListPanel> list_;
  int selectedSlot_ = kNoSlot;
};

}  // namespace medals
