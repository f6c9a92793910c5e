#include "sea/trade/pickers.h"

#include "sea/trade/voyages.h"
#include "state/sea_cargo.h"
#include "ui/kit/count_field.h"
#include "ui/kit/kit.h"

namespace sea {
namespace {

constexpr int kGoodsShown = 20, kGoodsPerRow = 4, kMarkTag = 555;

Frame pickerFrame() { return {.back = "UI/a/a145.png", .closeAt = {650, 360}}; }

void addOkAndCancel(ModalLayer* picker, Menu* menu, float y, std::function<void()> ok) {
  button(menu, {"c47", "seatrade.sure", {300, y}}, {picker, [picker, ok] {
                                                      ok();
                                                      picker->removeFromParent();
                                                    }});
  button(menu, {"c47", "seatrade.nosure", {500, y}}, {picker, &ModalLayer::menuCloseCallback});
}

}  // namespace

SeaTradeGoodsChoice::SeaTradeGoodsChoice(int current, Callback<int> chosen)
    : ModalLayer(pickerFrame()), mark_(nullptr) {
  const XmlRecords offered = harbourGoods();
  for (int i = 0; i < std::min(offered.count(), kGoodsShown); ++i) {
    const int goods = offered[i].ident();
    MenuItem* item = button(menu, {"c53", offered[i].text("name")},
                            {this, [this, goods](Object* sender) { choose(static_cast<MenuItem*>(sender), goods); }});
    item->setPosition({223 + i % kGoodsPerRow * (item->width() + 10), 312 - i / kGoodsPerRow * (item->height() + 5)});
    if (i == 0 || goods == current) choose(item, goods);
  }
  addOkAndCancel(this, menu, 100, [this, chosen] {
    if (goods_) chosen(*goods_);
  });
}

void SeaTradeGoodsChoice::choose(MenuItem* item, int goods) {
  if (mark_) mark_->removeFromParent();
  mark_ = item->add(spriteOf("c53_2.png"), item->contentSize().centre(), 0, kMarkTag);
  if (Label* name = captionOf(item)) name->setZ(kLabelZ);
  goods_ = goods;
}

UnitsPicker::UnitsPicker(int start, int least, int most, int step, Callback<int> chosen) : ModalLayer(pickerFrame()) {
  constexpr Vec kCountAt{150, 170};
  picture(background, "UI/a/a318.png", kCountAt);
  CountField* count =
      countField(this, {.start = start, .least = least, .most = [most] { return most; }, .step = step, .hold = true});
  count->showIn(label(background, {}, kCountAt, 16));
  count->addPlus(menu, {.looks = "c63", .text = "+", .at = {450, 275}, .size = 24}, nullptr);
  count->addMinus(menu, {.looks = "c63", .text = "-", .at = {520, 275}, .size = 24}, nullptr);
  count->addMost(menu, {"c62", "seatrade.max", {620, 275}});
  addOkAndCancel(this, menu, 180, [count, chosen] { chosen(int(count->value())); });
}

SeaTradeGoodsChoiceNum::SeaTradeGoodsChoiceNum(int amount, int least, Callback<int> chosen)
    : UnitsPicker(amount, least, SeaTradeData::kMostCount * SeaTradeData::kUnitsPerCount, SeaTradeData::kUnitsPerCount,
                  std::move(chosen)) {}

}  // namespace sea
