#pragma once

#include "recharge/payment.h"
#include "ui/items/fitted_icon.h"
#include "ui/kit/kit.h"

// What the recharge windows share.
namespace recharge {

inline constexpr Colour kSand{255, 255, 176}, kPureGreen{0, 255, 0}, kPureYellow{255, 255, 0}, kPureRed{255, 0, 0};

// For a recharge button: the channel's kit lets the player choose what to buy.
inline void openRecharge() { CCRechargeManage::getInstance()->recharge(); }

// A window that leaves and pays when the notice before a payment is confirmed.
template <class Window>
class PaysOnOk : public Window, public OnOk {
 public:
  using OnOk::onOk;
  void onOk(bool) override {
    this->removeFromParent();
    launchChannelPayment({});
  }
};

// The z of a box that `window` opens. The money bar puts the VIP page above the z that boxes usually have.
inline int zOver(const Node* window, int usual) { return window->z() < usual ? usual : window->z() + usual; }

}  // namespace recharge
