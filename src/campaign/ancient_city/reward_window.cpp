#include "campaign/ancient_city/city_window.h"
#include "campaign/ancient_city/treasure_panel.h"

namespace campaign::ancient {
namespace {

constexpr TreasurePanel::Places kPlaces{kScreenCentre, {370, 185}, {490, 185}, {400, 110}, 0.7f};

// The end of a run by hand: the player may raise the grade of his treasure, and takes it.
class CCAncientCityRewardDialog : public ModalLayer {
 public:
  explicit CCAncientCityRewardDialog(CCAncientCityDialog* parent) : cities_(parent) {
    auto* treasure = add(make<TreasurePanel>(kPlaces, TapCallback{this, &CCAncientCityRewardDialog::endRun}), {});
    treasure->updateRightPanelInfo(0);
    // He may have raised it before it was refused to him.
    if (answeredGrade() > 1) treasure->showGrade(answeredGrade());
  }

 private:
  // The walk waits for the treasure: without an answer he can still leave it there.
  void endRun() {
    if (cities_) cities_->sendAncientCityGetRewardMsg(0);
    removeFromParent();
  }

  Weak<CCAncientCityDialog> cities_;
};

const Door kDoor = door("CCAncientCityRewardDialog", [](const Open& open) -> Node* {
  return make<CCAncientCityRewardDialog>(dynamic_cast<CCAncientCityDialog*>(open.opener));
});

}  // namespace
}  // namespace campaign::ancient
