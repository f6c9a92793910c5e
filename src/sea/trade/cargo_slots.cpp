#include "sea/trade/cargo_slots.h"

#include "sea/trade/pickers.h"
#include "sea/trade/voyages.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"

namespace sea {

CargoSlots::CargoSlots(Places places) : pickerZ_(places.pickerZ), least_(places.least) {
  Menu* menu = addMenuTo(this);
  for (int slot = 0; slot < SeaTradeData::kSlots; ++slot) {
    auto addChoice = [&](float x, void (CargoSlots::*open)(int)) {
      MenuItem* item = button(menu, {.looks = "c204", .at = {x, places.top - 45 * slot}, .tag = slot},
                              {this, [=, this] { (this->*open)(slot); }});
      picture(item, "d379.png", {119, 23});
      return item;
    };
    Node* goods = addChoice(places.goodsX, &CargoSlots::menuCallbackChoice);
    names_[slot] = label(goods, {}, goods->contentSize().centre(), 16, kCream);
    Node* amount = addChoice(places.amountX, &CargoSlots::menuCallbackChoiceNum);
    amounts_[slot] = figureLabel(amount, "", amount->contentSize().centre(), kLabelZ);
  }
  storeAndShow();
}

Cargo CargoSlots::loaded() const {
  Cargo cargo = cargo_;
  std::erase_if(cargo, [](const auto& slot) { return slot.second <= 0; });
  return cargo;
}

void CargoSlots::SeaTradeChooseGoods(int slot, int goods) {
  cargo_[slot].first = goods;
  storeAndShow();
}

void CargoSlots::SeaTradeChooseGoodsNum(int slot, int amount) {
  cargo_[slot].second = amount / SeaTradeData::kUnitsPerCount;
  storeAndShow();
}

void CargoSlots::menuCallbackChoice(int slot) {
  const Callback<int> chosen{this, [this, slot](int goods) { SeaTradeChooseGoods(slot, goods); }};
  showOnScene(make<SeaTradeGoodsChoice>(cargo_[slot].first, chosen), pickerZ_);
}

void CargoSlots::menuCallbackChoiceNum(int slot) {
  const Callback<int> chosen{this, [this, slot](int amount) { SeaTradeChooseGoodsNum(slot, amount); }};
  showOnScene(make<SeaTradeGoodsChoiceNum>(cargo_[slot].second * SeaTradeData::kUnitsPerCount, least_, chosen),
              pickerZ_);
}

void CargoSlots::storeAndShow() {
  SeaTradeData::setEditedCargo(cargo_);
  const XmlRecords offered = harbourGoods();
  for (int slot = 0; slot < SeaTradeData::kSlots; ++slot) {
    names_[slot]->setText(offered.byIdent(cargo_[slot].first).text("name"));
    amounts_[slot]->setText(std::to_string(cargo_[slot].second * SeaTradeData::kUnitsPerCount));
  }
}

}  // namespace sea
