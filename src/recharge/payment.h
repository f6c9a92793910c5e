#pragma once

#include "engine/node.h"
#include "ui/dialog/receivers.h"

namespace recharge {

// Starting a payment. The client never takes money: the server credits the player later, unasked.
// There is no window in here, so every feature with a recharge button may include it.

// What differs between the screens that confirm a payment.
struct PaymentLaunch {
  bool lookUpAccount = false;  // another SDK gets the account id from the pay service, not from the phone
  int panelZ = 50;             // of the panel of payment channels
  bool payInfoFirst = false;   // the phone learns who pays before it hands back the encoded role name
  int monthCard = 0;           // 1 or 2, where a month card is bought
  int cardPrice = 0;
};

// Pays in the way that the channel does: through an SDK, on the web page, or by the panel of payment channels.
void launchChannelPayment(const PaymentLaunch& launch);
// The signed web page alone. The signature does not cover the `ending` of its address.
void openPaymentPage(const std::string& ending, bool payInfoFirst = false);

// Behind the recharge buttons of the recharge, VIP and activity screens.
class CCRechargeManage : public Node, public OnOk, public OnComfirm {
 public:
  static inline CCRechargeManage* _instance = nullptr;
  static CCRechargeManage* getInstance();
  ~CCRechargeManage() override;

  void recharge();
  // To be scheduled after `CCGameHttp::getCanPayMsg`: pays, or says that the server takes no payments.
  void waitIsCanPayMsg(float);
  void checkRes(float) {}

  void onOk(bool) override;  // of the notice before a payment
  void onComfirm() override;

  int confirmMode = 0;  // see PayGoods::ConfirmMode
};

// Behind the HUD's charge button, the first charge and the season pass.
class PayGoods : public OnOk, public OnComfirm {
 public:
  // What follows when the player confirms a box about the account.
  enum ConfirmMode { kNothing, kBindOrSwitch, kBind };

  static inline PayGoods* mThis = nullptr;
  static PayGoods* getInstance();

  void Charge();  // unless the player is a minor at the spending limit
  void GotoPay(int amount, int payType);
  void toVornPay_OtherSDK();  // shows the notice before a payment

  void onOk(bool) override;
  void onComfirm() override;

  int confirmMode = kNothing;
};

}  // namespace recharge
