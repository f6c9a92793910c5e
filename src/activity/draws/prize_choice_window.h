#pragma once

#include "ui/items/rewards.h"
#include "ui/kit/modal_layer.h"

namespace activity {

// Lets the player pick the prize that a slot of either seven-day dial holds.
class CCChooseSpinReward : public ModalLayer {
 public:
  CCChooseSpinReward(Callback<int> owner, const std::vector<RewardRow>& options);

 private:
  void menuCallback();

  Callback<int> owner_;
  std::optional<int> chosen_;
};

}  // namespace activity
