#pragma once

#include "protocol/character.h"
#include "ui/dialog/receivers.h"

class CCOKDialog;

// Buying one more military order. For an attack that buys on its way, see battle_gate.h.

inline constexpr int kOrderQuestion = 8;  // the number of its "do not ask again" tick
inline constexpr u32 kOrderBoughtAnswer = Protocol::Packet_S2C_BuyMilityOrderRes::kId;

int orderPrice();                       // as shown, with the discount
bool mayBuyOrder();                     // one is left to buy today; says so if not
bool canPayOrder(i64 besides = 0);      // and the gold covers it and what else he has to pay; says so if not
bool orderWasBought(int noticeZ = 60);  // by the answer that has just come; says so if not
// "No orders left: buy one for so much?", with the tick.
CCOKDialog* askToBuyOrder(Object* owner, std::function<void(bool ticked)> yes, bool withTick = true);

// Buys an order for the window whose member it is: `if (player::orders() < 1) return orderBuyer_.offer();`
class MilitoryOrderBuyDioalog : public OnOk, public Object {
 public:
  void offer();  // asks first, unless the player has ticked the question away
  void onOk(bool doNotAskAgain) override;
  void update(float);

  Callback<> owner;  // resumed when the answer has come, whatever it says
};
