/*
 * Opens a window that explains an investment and, while it is still offered, counts down the time
 * left. The door takes two numbers from its JSON parameters: the kind picks the global record that
 * supplies the time, and the value goes into the explaining text.
 */
#include "protocol/activity_schedule.h"
#include "recharge/parts.h"
#include "state/globel_value.h"
#include "ui/flows/investments.h"
#include "ui/kit/countdown.h"

namespace recharge {
namespace {

// How an investment pays, and how long it is still offered.
class CCInvestmentExplain : public ModalLayer {
 public:
  CCInvestmentExplain(int kind, int detailValue) : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}) {
    label(background, "dialog.investment.text1", {275, 255}, 20, kSand);
    label(background, "dialog.investment.text8", {120, 220}, 20, kPureGreen);
    textBlock(background, gameText("dialog.investment.text9", detailValue), {40, 200}, 18, kSand,
              {480, 150, Align::Left}, kTopLeft);
    button(menu, {.looks = "c48", .text = "dialog.investment.text7", .at = {400, 140}, .colour = kSand},
           {this, &ModalLayer::menuCloseCallback});

    // Every kind but kGold uses the silver record. The reference is to a global, so the countdown
    // may go on using it after the constructor has returned.
    const auto& info = kind == Investments::kGold ? GlobelValue::s_investmentInfo : GlobelValue::s_silverInvestmentInfo;
    // With no time left the countdown is omitted, but the texts and the button above remain.
    if (info.getLeftTime() == 0) return;
    countdown(
        label(background, {}, {290, 220}, 20, kPureGreen), [&info] { return info.getLeftTime(); },
        [](i64 seconds) { return spanText("dialog.investment.text10", seconds); });
  }
};

const Door kDoor = door(
    "CCInvestmentExplain",
    [](const Open& open) -> Node* {
      return make<CCInvestmentExplain>(jsonInt(open.p, "kind"), jsonInt(open.p, "value"));
    },
    R"({"kind": 27, "value": 7})");

}  // namespace
}  // namespace recharge
