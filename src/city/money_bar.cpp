/*
 * Shows the VIP level, gold and silver in one row and keeps them current. initUI builds the parts
 * once and schedules updateMsg, which reads the player's values anew on each run and then calls
 * layOutRow, since a longer gold amount pushes everything to its right. The VIP glow follows a
 * static flag of the HUD's class, so both share one state.
 */
#include "city/money_bar.h"

#include "city/amounts.h"
#include "city/hud/hud.h"
#include "recharge/payment.h"
#include "state/player.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/widgets/builders.h"

namespace city {
namespace {

// The left anchor keeps the start of the amount fixed while its digits grow to the right, and
// layOutRow counts on that.
BitmapLabel* addAmount(Node* parent, const char* text, const char* font, Colour colour) {
  auto* amount = digits(parent, text, font, 0.3f, {});
  amount->setColour(colour);
  amount->setAnchor(kLeft);
  return amount;
}

const Door kDoor = door("MyMoneyWidget", [](const Open&) -> Node* { return MyMoneyWidget::create(); });

}  // namespace

MyMoneyWidget* MyMoneyWidget::create() {
  auto* bar = make<MyMoneyWidget>();
  bar->initUI();
  return bar;
}

void MyMoneyWidget::initUI() {
  auto* menu = addMenuTo<MyMenu>(this);
  MenuItem* vipItem = button(menu, {.looks = "f89", .at = {30, 0}, .z = 1}, {this, &MyMoneyWidget::itemVIPCallback});
  const Vec middle = vipItem->contentSize().centre();
  vipLabel = digits(vipItem, "", kYellowDigits, 0.35f, middle);
  vipGlow = playForever(vipItem, {"QT234_%04d.png", 18, 0.9f}, middle + Vec{2, 0});
  UiBuilders::CheckVipLvlTip(vipItem, {55, 25});

  Sprite* goldIcon = picture(this, "f69.png", {85, 0});
  goldLabel = addAmount(this, "100000", kYellowDigits, kYellow);
  goldLabel->setPosition(goldIcon->position() + Vec{goldIcon->width() / 2, 0});
  chargeItem = button(menu, {.looks = "c223", .text = "public.layer.charge", .size = 15, .colour = kCream, .z = 1},
                      {this, &MyMoneyWidget::menuChargeCallback});
  silverIcon = picture(this, "f70.png", {});
  silverLabel = addAmount(this, "100000000", kMoneyDigits, kWhite);
  layOutRow();

  shownGold = i32(player::gold());
  shownSilver = player::silver();
  schedule(&MyMoneyWidget::updateMsg);
}

void MyMoneyWidget::updateMsg(float) {
  vipLabel->setText(strf("V%d", player::vip()));
  vipGlow->setVisible(CCGamePublicWidget::isShowVip);
  showAmount(goldLabel, shownGold, player::gold(), kYellow);
  showAmount(silverLabel, shownSilver, player::silver(), kWhite);
  layOutRow();
}

void MyMoneyWidget::layOutRow() {
  // The label's width is unscaled, hence the factor. If the gold ends at x 200, the charge button
  // is 60 wide and the silver icon 30, their centres lie at 230 and 275, and the silver amount
  // starts at 290.
  const Vec goldEnd = goldLabel->position() + Vec{goldLabel->width() * goldLabel->scale(), 0};
  chargeItem->setPosition(goldEnd + Vec{chargeItem->width() / 2, 0});
  silverIcon->setPosition(goldEnd + Vec{chargeItem->width() + silverIcon->width() / 2, 0});
  silverLabel->setPosition(goldEnd + Vec{chargeItem->width() + silverIcon->width(), 0});
}

void MyMoneyWidget::itemVIPCallback(Object*) {
  // Tapping puts the glow out: the next updateMsg reads this flag.
  CCGamePublicWidget::isShowVip = false;
  openWindow("CVIPPay"_door, {.z = 255});
}

void MyMoneyWidget::menuChargeCallback(Object*) { recharge::PayGoods::getInstance()->Charge(); }

}  // namespace city
