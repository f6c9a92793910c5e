#pragma once

#include "ui/kit/modal_layer.h"

namespace sea {

std::string shipName(u32 shipId);
bool mayCommand(u32 generalId, u32 shipId);  // by his navy level

// The player's ships that one general may command.
class ShipChooseDialog : public ModalLayer {
 public:
  ShipChooseDialog(u32 generalId, Callback<u32> chosen);

  void chooseShip(u32 shipId);

 private:
  Callback<u32> chosen_;
};

}  // namespace sea
