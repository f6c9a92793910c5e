#include "engine/notifications.h"
#include "protocol/requests/generals.h"
#include "ui/data_tools.h"
#include "ui/kit/count_field.h"
#include "ui/kit/kit.h"

namespace items {
namespace {

constexpr char kSoldAnswer[] = "4027";
constexpr float kStepperY = 180;

// Sells a general's tokens for jade.
class CTokenSell : public ModalLayer {
 public:
  CTokenSell(int tokenId, i64 held) : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}), tokenId_(tokenId) {
    const XmlRecord token = CCDataTools::getTokenInfo(tokenId);
    const auto offer = [token](i64 count) {
      return gameText("token.text5", count, token.text("name"), cappedProduct(count, token.integer("jade")));
    };
    amount_ = countField(background, {.most = [held] { return held; }, .line = offer});
    Sprite* box = picture(background, "UI/a/a318.png", {150, kStepperY});
    amount_->showIn(label(box, {}, {5, box->height() / 2}, 16, {0, 220, 0}, kLeft));
    amount_->showLineIn(label(background, {}, {50, 130}, 16, kWhite, kLeft));

    Menu* buttons = addMenuTo(background, 1);
    const float middle = background->width() / 2;
    amount_->addPlus(buttons, {.looks = "c63", .at = {325, kStepperY}});
    amount_->addMinus(buttons, {.looks = "c63", .at = {405, kStepperY}});
    amount_->addMost(buttons, {.looks = "c62", .text = "market.max", .at = {490, kStepperY}, .size = 16});
    button(buttons, {.looks = "c47", .text = "milleniumprison.ok", .at = {middle - 100, 45}, .size = 16},
           {this, &CTokenSell::confirmCallback});
    button(buttons, {.looks = "c47", .text = "dialog.appoint.autosell.text10", .at = {middle + 100, 45}, .size = 16},
           {this, &CTokenSell::menuCloseCallback});
    notifications::observe(kSoldAnswer, {this, [this] {
                                           if (asked_) menuCloseCallback(nullptr);  // else that sale was cancelled
                                         }});
  }

 private:
  void confirmCallback() {
    if (amount_->value() < 1 || std::exchange(asked_, true)) return;
    Protocol::Packet_C2S_TokenSell_Req::of(tokenId_, u32(amount_->value())).send();
  }

  int tokenId_;
  CountField* amount_;
  bool asked_ = false;
};

const Door kDoor = door(
    "CTokenSell",
    [](const Open& open) -> Node* { return make<CTokenSell>(jsonInt(open.p, "token"), jsonInt64(open.p, "count")); },
    R"({"token": 1, "count": 60})");

}  // namespace
}  // namespace items
