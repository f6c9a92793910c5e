#include "campaign/ancient_city/automatic/battle_window.h"

namespace campaign::ancient {
namespace {

// The automatic walk has found the secret room: one floor more for gold, or the end.
class CCAncientCityMeetSecretRoomDialog : public ModalLayer {
 public:
  explicit CCAncientCityMeetSecretRoomDialog(CCAncientCityAutoBattleDialog* battle) : battle_(battle) {
    addSecretRoom(this, kScreenCentre, {this, &CCAncientCityMeetSecretRoomDialog::repair},
                  {this, &CCAncientCityMeetSecretRoomDialog::leave});
  }

  void waitRepair(float) {
    if (!take(this, {kRepaired})) return;
    if (battle_) battle_->sendEnterAncientCitySenceMsg(currentFloor() + 1);
    removeFromParent();
  }

 private:
  void repair() {
    spend(this, {.kind = kRepairQuestion,
                 .price = [] { return kRepairPrice; },
                 .pay =
                     [this] {
                       ask(this, Packet_C2S_AncientCityRepairSecretRoom(),
                           &CCAncientCityMeetSecretRoomDialog::waitRepair);
                     },
                 .box = {gameText("dialog.ancientCity.text62", kRepairPrice), Question::Line, kBoxZ},
                 .lackText = "rider.label.goldNotEnough",
                 .assignsTick = true,
                 .tickLast = true});
  }

  void leave() {
    if (battle_) battle_->autoBattleEnd();
    removeFromParent();
  }

  Weak<CCAncientCityAutoBattleDialog> battle_;
};

const Door kDoor = door("CCAncientCityMeetSecretRoomDialog", [](const Open& open) -> Node* {
  return make<CCAncientCityMeetSecretRoomDialog>(dynamic_cast<CCAncientCityAutoBattleDialog*>(open.opener));
});

}  // namespace
}  // namespace campaign::ancient
