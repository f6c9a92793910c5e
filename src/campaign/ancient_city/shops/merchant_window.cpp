#include "campaign/ancient_city/automatic/sweep.h"
#include "campaign/ancient_city/city_window.h"
#include "campaign/ancient_city/shops/shop.h"

namespace campaign::ancient {
namespace {

// A merchant who stops the walk until the player leaves him.
template <Shop::Kind Kind>
class MerchantWindow : public ModalLayer {
 public:
  explicit MerchantWindow(Object* walker) : ModalLayer({.back = "UI/a/a555.png", .close = nullptr}), walker_(walker) {
    addChild(make<Shop>(Kind, TapCallback{this, &MerchantWindow::walkOn}));
  }

  static Node* opened(const Open& open) { return make<MerchantWindow>(open.opener); }

 private:
  void walkOn() {
    if (auto* automatic = dynamic_cast<Sweep*>(walker_.get())) automatic->sendMoveMsg();
    if (auto* byHand = dynamic_cast<CCAncientCityDialog*>(walker_.get())) byHand->sendAncientCityMoveMsg();
    removeFromParent();
  }

  Weak<Object> walker_;
};

using CCAncientCityMeetMerchantDialog = MerchantWindow<Shop::kMerchant>;
using CCAncientCityMeetGoldMerchantDialog = MerchantWindow<Shop::kGoldMerchant>;

const Door kDoors[] = {
    door("CCAncientCityMeetMerchantDialog", CCAncientCityMeetMerchantDialog::opened),
    door("CCAncientCityMeetGoldMerchantDialog", CCAncientCityMeetGoldMerchantDialog::opened),
};

}  // namespace
}  // namespace campaign::ancient
