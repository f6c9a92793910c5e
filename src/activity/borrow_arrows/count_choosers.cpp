#include "activity/borrow_arrows/count_choosers.h"

#include "activity/borrow_arrows/voyages.h"
#include "protocol/borrow_arrows.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/count_field.h"
#include "ui/kit/kit.h"

namespace activity {

namespace {

constexpr i64 kMostVoyages = 9999;

Count buying() {
  return {
      .most = HandleTimeLayer::getMaxNum,
      .line = [](i64 n) { return gameText("borrow.arrow.buy.times.info", HandleTimeLayer::getNeedCoinsByNum(n), n); },
      .ok =
          [](i64 n) {
            if (Voyages::pThis) Voyages::pThis->buyTimes(n);
          }};
}

Count autoSailing() {
  return {.most =
              [] {
                return std::min({arrows::voyagesLeft(), player::gold() / arrows::kAutoSailPrice, kMostVoyages});
              },
          .line = [](i64 n) { return gameText("borrow.arrow.buy.auto.info", n * arrows::kAutoSailPrice, n); },
          .ok =
              [](i64 n) {
                if (Voyages::pThis) Voyages::pThis->autoSail(n);
              }};
}

const Door kDoor = door(
    "HandleTimeLayer", [](const Open& o) -> Node* { return make<HandleTimeLayer>(jsonInt(o.p, "mode")); },
    R"({"mode": 1})");

}  // namespace

ArrowCountChooser::ArrowCountChooser(Count rule) : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}) {
  rule.least = 0;
  picture(this, "UI/a/a318.png", {290, 280});
  count_ = countField(this, std::move(rule));
  count_->addInput({164, 280}, {160, 256, 270, 55}, 24);
  count_->showLineIn(label(this, {}, {400, 220}, 18, kCream));
  count_->addPlus(menu, {.looks = "c63", .at = {460, 280}});
  count_->addMinus(menu, {.looks = "c63", .at = {535, 280}});
  count_->addMost(menu, {"c62", "dialog.cg.text16", {620, 280}});
  button(menu, {"c47", "dialog.cg.text4", {320, 160}}, {this, &ArrowCountChooser::confirm});
  button(menu, {"c47", "dialog.cg.text5", {480, 160}}, {this, &ModalLayer::menuCloseCallback});
}

void ArrowCountChooser::confirm() {
  const i64 count = count_->value();
  if (count < 1 || !count_->lineHolds()) return;
  count_->rule().ok(count);
  removeFromParent();
}

HandleTimeLayer::HandleTimeLayer(int mode) : ArrowCountChooser(mode == kAutoSail ? autoSailing() : buying()) {}

i64 HandleTimeLayer::getNeedCoinsByNum(i64 count) {
  return arrows::kVoyagePrice.sum(GlobelValue::s_borrowArrowsInfos.boughtTimes, count);
}

i64 HandleTimeLayer::getMaxNum() {
  const i64 bought = GlobelValue::s_borrowArrowsInfos.boughtTimes;
  return std::min(arrows::kVoyagePrice.affordable(player::gold(), bought), kMostVoyages);
}

}  // namespace activity
