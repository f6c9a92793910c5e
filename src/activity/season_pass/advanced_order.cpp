#include "activity/season_pass/pass_data.h"
#include "recharge/payment.h"
#include "ui/kit/kit.h"

namespace activity {
namespace {

using Data = PassportTZData;

constexpr int kTopZ = 255, kPassPayment = 3;
constexpr Colour kIvory{255, 253, 212};

}  // namespace

// What the special track of the season pass brings at once, and the button that pays for it.
class PassportAdvanceLayer : public ModalLayer {
 public:
  PassportAdvanceLayer() : ModalLayer({.back = "UI/a/a1299.png", .close = "c272_1.png"}) {
    const float middle = background->width() / 2;
    closeButton->setPosition(background->boundingBox().origin() + background->contentSize().corner() - Vec{15, 75});
    label(background, "passport.text9", {middle, background->height() - 108}, 20, kPaleYellow);
    label(background, "passport.text36", {middle, 340}, 14, kPaleYellow);

    const auto& rewards = Data::getRewards(Data::kSpecial, Data::kOrderKey);
    float x = middle - 32 * (rewards.size() - 1.f);
    for (const SingleReward& reward : rewards)
      background->add(countedIcon(lookedUp(reward), 60, 14), {std::exchange(x, x + 64), 285});
    for (int line = 0; line < 3; ++line)
      label(background, gameText(strf("passport.text10_%d", line + 5)), {50, 215 - 20 * line}, 14, kIvory, kLeft);
    label(background, Data::cost_mark, {middle, 120}, 14, kIvory);

    Menu* buttons = addMenuTo(background, kTopZ);
    MenuItem* buy = button(buttons, {.looks = {"c510_1.png", "c510_2.png", "c510_2.png"}, .at = {middle, 75}},
                           {this, &PassportAdvanceLayer::ItemBuyCallBack});
    picture(buy, "d1355.png", buy->contentSize().centre());
    buy->setEnabled(!Data::advanced());
    // Once it is paid for, the pass below shows what it has brought.
    if (!Data::advanced()) pollUntil(this, Data::advanced, [this] { removeFromParent(); });
    button(buttons, {"c442", "passport.text13", {middle, 30}, kNoTag, 16, kWhite},
           {this, &PassportAdvanceLayer::ItemPreviewCallBack1});
  }

 private:
  void ItemBuyCallBack() {
    if (!Data::advanced()) recharge::PayGoods::getInstance()->GotoPay(Data::cost_gold / 10, kPassPayment);
  }

  void ItemPreviewCallBack1() {
    openWindow("PassportPreviewLayer", {.z = kTopZ});
    removeFromParent();
  }
};

static const Door kDoor = door<PassportAdvanceLayer>("PassportAdvanceLayer");

}  // namespace activity
