#pragma once

#include "world/dialogs/dialog_parts.h"

namespace world {

// The player invests silver or gold in one branch of his home area.
class CWorldDevDialog : public ModalLayer {
 public:
  CWorldDevDialog();

  void RefreshData();
  int CalCost() const;
  static double getDevValue(int level, double current, int strength);

  void menuOkCallBack();
  void menuCloseCallback(Object* sender = nullptr) override;

 private:
  enum Row { kBranch, kStrength, kCost, kGain };

  template <class Picker>
  void addPickerSwitch(Row row, Vec at, Weak<Node>& picker, int z);

  PropertyRows rows_;
  Weak<Node> branchPicker_, strengthPicker_;
  CCNoticeLayer* toasts_;
};

}  // namespace world
