#include "engine/director.h"
#include "management/assistant/option_chooser.h"
#include "management/old_settings/settings_list.h"
#include "state/player.h"
#include "state/sea_cargo.h"
#include "ui/data_tools.h"
#include "ui/kit/count_field.h"

namespace management {
namespace {

constexpr int kPickerZ = 56, kFirstGoodsTag = 1000, kNothing = -1;

// A chooser with a close button, which goes away once it is confirmed.
class ListPicker : public ChooseItemLayer {
 protected:
  ListPicker(CCAssistantScroll* list, const Choices& choices, int selected, std::function<void(int)> store)
      : ChooseItemLayer(choices, closingAfter(list, std::move(store)), selected) {
    button(choiceMenu, {.looks = "c52", .at = background->contentSize().corner()}, {this, [this] { Cancle(); }});
  }

 private:
  static Chosen closingAfter(CCAssistantScroll* list, std::function<void(int)> store) {
    return {list, [store](ChooseItemLayer* picker, int key) {
              if (key != kNothing) store(key);
              picker->removeFromParent();
            }};
  }
};

// The goods of one cargo slot.
class CCGoodsChoice : public ListPicker {
 public:
  CCGoodsChoice(CCAssistantScroll* list, int slot)
      : ListPicker(list, traded(), SeaTradeData::editedCargo()[slot].first,
                   [=](int goods) { list->setGoods(slot, goods); }) {
    for (auto [goods, item] : buttons) {
      logDebug("tempGoodsTag=%d", numberOf(goods));
      item->setTag(kFirstGoodsTag + numberOf(goods));
    }
  }

  void menuCallbackClickOnGoods(int goods) override {
    logDebug("********%d", numberOf(goods));
    ListPicker::menuCallbackClickOnGoods(goods);
  }

 private:
  static int numberOf(int goods) { return goods - (goods >= 4 && goods <= 8 ? 4 : 6); }

  static Choices traded() {
    Choices choices;
    for (XmlRecord goods : CCDataTools::getSeaTradeInfo(player::buildingLevel(player::kHarbour)))
      choices[goods.ident()] = goods.text("name");
    return choices;
  }
};

// What the area's development goes into, or what it is paid with.
class CCChoiceItem : public ListPicker {
 public:
  CCChoiceItem(CCAssistantScroll* list, DevelopmentChoice kind)
      : ListPicker(list, offered(kind), kNothing,
                   [=](int value) {
                     list->updateCityDevelopInfoInfo(kind, value);
                     list->updateCityDevelopMoneyLable();
                   }),
        kind_(kind) {}

  void menuCallbackClickOnGoods(int value) override {
    if (kind_ == kDevelopmentStrength && value == 1 && !mayDevelopWithGold()) return toast("world.dev.error1");
    ListPicker::menuCallbackClickOnGoods(value);
  }

 private:
  // The last of each kind can be stored, but not chosen.
  static Choices offered(int kind) {
    const auto texts = developmentTexts(kind);
    Choices choices;
    for (size_t value = 0; value + 1 < texts.size(); ++value) choices[value] = texts[value];
    return choices;
  }

  DevelopmentChoice kind_;
};

// The amount of one cargo slot.
class CCAssistantShipDialog : public ModalLayer {
 public:
  CCAssistantShipDialog(CCAssistantScroll* list, int slot)
      : ModalLayer({.back = "UI/a/a145.png", .closeInset = 0}), list_(list), slot_(slot) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a318.png", {280, 270}),
        button("c47", "seatrade.sure", {280, 150}, calls<&CCAssistantShipDialog::makeSure>),
        button("c47", "seatrade.nosure", {510, 150}, calls<&CCAssistantShipDialog::menuCloseCallback>),
    };
    addPieces(this, kLayout, {.menu = menu});
    constexpr int kStep = SeaTradeData::kUnitsPerCount;
    amount_ = countField(this, {.start = SeaTradeData::editedCargo()[slot].second * kStep,
                                .least = 0,
                                .most = [] { return kStep * SeaTradeData::kMostCount; },
                                .step = kStep,
                                .hold = true});
    amount_->showIn(label(this, {}, {280, 270}, 16));
    amount_->addPlus(menu, {"c63", "+", {425, 270}, 10, 24}, nullptr);
    amount_->addMinus(menu, {"c63", "-", {485, 270}, 11, 24}, nullptr);
    amount_->addMost(menu, {"c62", "seatrade.max", {565, 270}});
  }

 private:
  void makeSure() {
    if (list_) list_->setAmount(slot_, int(amount_->value()));
    removeFromParent();
  }

  Weak<CCAssistantScroll> list_;
  int slot_;
  CountField* amount_;
};

}  // namespace

void openGoodsPicker(CCAssistantScroll* list, int slot) { make<CCGoodsChoice>(list, slot)->show(kPickerZ); }
void openDevelopmentPicker(CCAssistantScroll* list, DevelopmentChoice kind) {
  make<CCChoiceItem>(list, kind)->show(kPickerZ);
}
void openAmountPicker(CCAssistantScroll* list, int slot) {
  director().runningScene()->addChild(make<CCAssistantShipDialog>(list, slot), kPickerZ);
}

}  // namespace management
