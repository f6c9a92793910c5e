#include "activity/special_battle/rebel_board.h"
#include "state/player.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/count_field.h"
#include "ui/kit/kit.h"

namespace activity {

// A pop-up in which a number of orders is chosen.
template <class T>
class OrderCountWindow : public CCDialogUiExt<T> {
 protected:
  enum Tag { kConfirm = 1, kCancel, kPlus, kMinus, kMost };

  // The rule's `ok` gets the number, which is never 0.
  CountField* addCount(Count rule) {
    constexpr Looks kPlain{"c47_1.png", "c47_2.png", "c47_3.png"};
    Sprite* back = picture(this, "UI/a/a145.png", kScreenCentre);
    Sprite* field = picture(this, "UI/a/a318.png", {300, 300});
    const Vec corner = field->position() - field->contentSize().centre();
    CountField* count = countField(this, std::move(rule));
    count->addInput(corner + Vec{130, 27}, {corner, Size{260, 55}}, 20, kCentre);
    count->showLineIn(label(back, {}, {back->width() / 2, 112}, 18));

    Menu* menu = addMenuTo(this, 50);
    count->addMinus(menu, {.looks = "c63", .at = {470, 300}, .tag = kMinus});
    count->addPlus(menu, {.looks = "c63", .at = {545, 300}, .tag = kPlus});
    count->addMost(menu, {"c62", "generalsoul.inject1", {625, 300}, kMost, 16, kWhite});
    MenuItem* confirm = button(menu, {kPlain, "generalsoul.inject3", {300, 150}, kConfirm, 16, kWhite},
                               {this, [this, count] {
                                  if (!count->lineHolds()) return;
                                  if (count->value() > 0) count->rule().ok(count->value());
                                  this->Close();
                                }});
    button(menu, {kPlain, "generalsoul.inject4", {500, 150}, kCancel, 16, kWhite}, {this, [this] { this->Close(); }});
    count->onChange({confirm, [confirm](i64 orders) { confirm->setEnabled(orders > 0); }});
    return count;
  }
};

// Asks how many battles are to follow one another.
class CCSpecialBattleAutoBattleDialog : public OrderCountWindow<CCSpecialBattleAutoBattleDialog> {
 public:
  void OnInit() override {
    const i64 held = std::max(i32(storedDrawState(kRebels).ordersLeft), 0);
    CountField* count = addCount({.start = held,
                                  .most = [held] { return held; },
                                  .line = [](i64 battles) { return gameText("dialog.specialBattle.text11", battles); },
                                  .ok =
                                      [](i64 battles) {
                                        if (RebelBoard::pThis) RebelBoard::pThis->beginBattle(battles);
                                      }});
    count->whenTyped = [held](i64 typed) { return std::min(typed, held); };
  }
};

// Buys orders, each dearer than the one before.
class CCSpecialBattleActivityBuyOrderDialog : public OrderCountWindow<CCSpecialBattleActivityBuyOrderDialog> {
 public:
  void OnInit() override {
    addCount({.start = 0,
              .least = 0,
              .most = [maxOrders = getMaxOrders()] { return maxOrders; },
              .line = [](i64 n) { return gameText("dialog.specialBattle.text9", getCostGoldByTotalNum(n), n); },
              .ok = sendBuyOrderMsg});
  }

 private:
  static i64 boughtTimes() { return storedDrawState(kRebels).boughtTimes; }
  static i64 getCostGoldByTotalNum(i64 orders) { return publishedDrawPrice().sum(boughtTimes(), orders); }
  static i64 getMaxOrders() {
    constexpr i64 kMostAtOnce = 9999;
    return std::min(publishedDrawPrice().affordable(player::gold(), boughtTimes()), kMostAtOnce);
  }
  static void sendBuyOrderMsg(i64 orders) {
    if (getCostGoldByTotalNum(orders) > player::gold()) return toast("lucydial.notenoughgold");
    buyDraws(kRebels, orders);
  }
};

static const Door kOrderDoors[] = {
    door<CCSpecialBattleAutoBattleDialog>("CCSpecialBattleAutoBattleDialog"),
    door<CCSpecialBattleActivityBuyOrderDialog>("CCSpecialBattleActivityBuyOrderDialog"),
};

}  // namespace activity
