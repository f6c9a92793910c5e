#pragma once

#include "ui/dialog/receivers.h"
#include "ui/kit/count_field.h"

namespace guild {

// The level and the position that a member needs to sign up for team battles.
class CropApplyLimitDialog : public ModalLayer, public OnOk {
 public:
  static constexpr int ms_MaxLevel = 180;

  CropApplyLimitDialog();

  void waitGetMutiBattleLimit(float);
  void menuPositionCallback(Object* sender);
  void menuConfirmCallback(Object* sender);
  void onOk(int index) override;
  void updateExplainLabel(int level, const std::string& positionName);

 private:
  void choose(std::string position);

  std::vector<std::string> positions_;  // their names, from the lowest up
  std::string position_;
  CountField* level_;
  Label *positionLabel_, *explanation_;
};

}  // namespace guild
