#pragma once

#include "ui/kit/pieces.h"

namespace campaign {

// The hall's left panel: the army, the rules for teams against it, and its drop.
class ArmyGroupInfo : public Layer {
 public:
  ArmyGroupInfo();
  void updateInfo();

 private:
  std::array<Label*, 9> values_;
};

}  // namespace campaign
