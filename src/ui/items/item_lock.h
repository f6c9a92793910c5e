#pragma once

#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"

// Asks whether an item is to be locked, and for equipment in which mode.
class CCEquipBindTypeDialog : public ModalLayer, public OnOk {
 public:
  explicit CCEquipBindTypeDialog(u32 uid);

  using OnOk::onOk;
  void onOk(bool) override;

 private:
  void onConfirm();
  void chooseMode(int mode);

  u32 uid_;
  std::array<TickBox*, 2> modes_{};
};
