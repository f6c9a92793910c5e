#include "activity/draws/box_count_windows.h"

#include "activity/draws/draw_desk.h"
#include "state/draw_run.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace activity {

BoxCountWindow::BoxCountWindow(Count rule)
    : ModalLayer({.back = "UI/a/a145.png", .closeAt = {650, 360}}), count(countField(this, std::move(rule), 110)) {
  picture(background, "UI/a/a318.png", {150, 170}, kCentre, 10);
  count->addPlus(menu, {"c63", "+", {450, 275}, 10, 24, kWhite}, nullptr);
  count->addMinus(menu, {"c63", "-", {520, 275}, 11, 24, kWhite}, nullptr);
  count->addMost(menu, {.looks = "c62", .text = "seatrade.max", .at = {620, 275}, .colour = kWhite});
  button(menu, {.looks = "c47", .text = "seatrade.sure", .at = {300, 180}, .colour = kWhite},
         {this, &BoxCountWindow::makeSure});
  button(menu, {.looks = "c47", .text = "seatrade.nosure", .at = {500, 180}, .colour = kWhite},
         {this, &ModalLayer::menuCloseCallback});
  count->showLineIn(label(this, {}, {190, 218}, 18, {0, 128, 0}, kBottomLeft, 110));
}

CCBuyBox::CCBuyBox(DrawActivity activity)
    : BoxCountWindow({.least = 0,
                      .most = [=] { return getMaxBox(activity); },
                      .hold = true,
                      .digits = 12,
                      .line = [=](i64 n) { return gameText("lucydial.onekeybuy", getTotalPrices(activity, n), n); }}),
      activity_(activity) {
  count->addInput({168, 260}, {168, 265, 250, 35}, 26, kBottomLeft)->field()->setColour({198, 195, 117});
}

i64 CCBuyBox::getTotalPrices(DrawActivity activity, i64 boxes) {
  return publishedDrawPrice().sum(storedDrawState(activity).boughtTimes, boxes);
}

// It goes by the price of the box before, so it may offer one too many; the purchase tests the total again.
i64 CCBuyBox::getMaxBox(DrawActivity activity) {
  constexpr i64 kMostBoxes = 60000;
  const Price price = publishedDrawPrice();
  const i64 bought = storedDrawState(activity).boughtTimes, gold = player::gold();
  i64 boxes = 0, total = 0, last = Price{price.base, price.step}.at(bought);
  for (; total < gold - last && boxes < kMostBoxes; total += last) last = price.at(bought + boxes++);
  return boxes;
}

void CCBuyBox::makeSure() {
  const i64 boxes = count->value();
  if (!count->lineHolds()) return;
  if (getTotalPrices(activity_, boxes) > player::gold()) return toast("lucydial.notenoughgold");
  if (boxes > 0) buyDraws(activity_, boxes);
  removeFromParent();
}

CCAutoOpenBox::CCAutoOpenBox() : CCAutoOpenBox(runningLuckyDial()) {}

CCAutoOpenBox::CCAutoOpenBox(DrawActivity activity)
    : BoxCountWindow({.least = 0,
                      .most = [=] { return i32(storedDrawState(activity).ordersLeft); },
                      .hold = true,
                      .line = [](i64 n) { return gameText("lucydial.autotip", n); }}),
      activity_(activity) {
  const Vec corner = kScreenCentre - background->contentSize().centre();
  count->addInput(corner + Vec{150, 170}, {corner.x + 50, corner.y + 150, 250, 50}, 26, kCentre);
}

void CCAutoOpenBox::makeSure() {
  if (const i64 draws = count->value(); draws > 0) draw_run::begin(isLuckyDial(activity_), int(draws));
  removeFromParent();
}

CCAutoOpenSevenBox::CCAutoOpenSevenBox() : CCAutoOpenBox(kSevenWheel) {}

static const Door kBoxDoors[] = {
    door("CCBuyBox", [](const Open&) -> Node* { return make<CCBuyBox>(runningLuckyDial()); }),
    door<CCAutoOpenBox>("CCAutoOpenBox"),
};

}  // namespace activity
