/*
 * Shows the first recharge gift in five slots, with one button to recharge and one to claim. The
 * claim button gets its caption and state from s_firstPay when the window is built, while a press
 * reads the value again. A claim is sent and the window closes at once, without waiting for an
 * answer.
 */
#include "config/lookups/store_lookups.h"
#include "protocol/account.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/tasks.h"
#include "recharge/parts.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"

namespace recharge {
namespace {

enum FirstPay { kOffered = 1, kEarned = 2, kTaken = 3 };
constexpr u32 kLeastRecharge = 100;
constexpr int kGiftItems[] = {380, 381, 382};

// The fixed gift for the first recharge.
class FirstRechargeDialog : public PaysOnOk<CCDialogBase1> {
 public:
  FirstRechargeDialog() {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a422.png", kScreenCentre, kCentre, 1),
        label("dialog.firstRecharge.text1", {500, 380}, 18, kPaleYellow),
        label("dialog.firstRecharge.text2", {500, 360}, 18, kPaleYellow),
    };
    addPieces(this, kLayout);
    // Every addSlot call takes the next place to the right, so the order of the calls is the order
    // on screen: three items, then the two fixed amounts.
    for (int itemId : kGiftItems) {
      const XmlRecord item = StoreLookups::getItemInfo(itemId);
      addSlot("Image/" + item.text("icon"), "dialog.firstRecharge.text3", item.text("name"));
    }
    addSlot("Image/jl002.jpg", "dialog.challenge.text30", "100000");
    addSlot("Image/jl003.jpg", "dialog.challenge.text31", "100000");

    constexpr Looks kLooks{"c47_1.png", "c47_2.png", "c47_3.png"};
    const bool taken = GlobelValue::s_firstPay.value == kTaken;
    Menu* buttons = addMenuTo(this, 10);
    button(buttons, {kLooks, "pay.text8", {430, 318}}, {this, &FirstRechargeDialog::menuRechargeCallBack});
    button(buttons, {kLooks, taken ? "dialog.maintask.label8" : "dialog.maintask.label5", {430, 80}},
           {this, &FirstRechargeDialog::menuDrawRewardCallBack})
        ->setEnabled(!taken);
  }

  void menuRechargeCallBack() { openRecharge(); }

  void menuDrawRewardCallBack() {
    const int state = GlobelValue::s_firstPay.value;
    // While the state is still kOffered, the recharge total decides as well: 100 is enough, 99
    // brings the notice. This lets a claim through before the state has moved to kEarned.
    if (state == kEarned || (state == kOffered && GlobelValue::accinfo.rechargeTotal >= kLeastRecharge)) {
      Protocol::Packet_C2S_OnlineRewardFirstPay().send();
      // Must stay the last step, since removal can free the dialog.
      removeFromParent();
    } else {
      notice("dialog.firstRecharge.text4");
    }
  }

 private:
  // The first slot is centred at x 300 and the fifth at 700. The icon's lower edge is 210 - 38 =
  // 172, which puts the two labels at y 162 and 142.
  void addSlot(const std::string& file, const Text& upper, const std::string& lower) {
    constexpr float kSide = 76, kFoot = 210 - kSide / 2;
    const float x = 300 + 100 * slots_++;
    fittedIcon(this, file, kSide, {x, 210})->setZ(4);
    label(this, upper, {x, kFoot - 10}, 16, kPaleYellow);
    label(this, lower, {x, kFoot - 30}, 16, kPaleYellow);
  }

  int slots_ = 0;
};

const Door kDoor = door<FirstRechargeDialog>("FirstRechargeDialog");

}  // namespace
}  // namespace recharge
