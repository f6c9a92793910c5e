#include "engine/notifications.h"
#include "ui/dialog/window_bases.h"
#include "ui/flows/battle_menu.h"
#include "ui/items/credit_pages.h"
#include "ui/items/etch_popup.h"
#include "ui/items/item_popup.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace citywar {
namespace {

constexpr Vec kPanelAt{632, 56}, kGridAt{12, 56};

// One kind of what the credit of the city battles buys.
class CreditExchangePage : public CCDialogBase1, public OnExchangeOK {
 public:
  using Self = CreditExchangePage;

  explicit CreditExchangePage(CreditOffer::Kind kind) : offers_(CreditOffer::all(kind)), buttons_(offers_.size()) {
    m_pointsLabel = addPlate(200, "cities.battle.text83", std::to_string(cityBattleCredit()), {255, 255, 0});
    notifications::observe(kCreditTold, {this, &Self::showCredit});
    priceLabel_ = addPlate(450, kind == CreditOffer::kResource ? "cities.battle.text94" : "cities.battle.text84", "00",
                           {0, 255, 204});
    button(menu, {"c48", "cities.battle.text85", {700, 30}}, {this, &Self::menuBuyCallback});
    addPanel(kind);
    picture(this, "UI/a/a200.png", kGridAt, kBottomLeft);
    list(this, {.pos = kGridAt + Vec{12, 10},
                .view = {590, 340},
                .grid = {7, 85, 85, 5, 1},
                .count = int(offers_.size()),
                .mark = nullptr,
                .cell = [this](int i) { return buttons_[i] = creditButton(offers_[i], {}); },
                .picked = [this](int i) { menuItemCallback(i); }});
  }

  void onEnter() override {
    CCDialogBase1::onEnter();
    BattleMenuStatics::hideBattleMenu();
  }
  void onLeave() override {
    CCDialogBase1::onLeave();
    BattleMenuStatics::showBattleMenu();
  }

  void menuBuyCallback() {
    if (chosen_.id < 1) return;
    if (const char* why = chosen_.refusal()) return toast(why);
    if (chosen_.kind != CreditOffer::kItem)
      return showOnScene(make<CCExchangeDialog>(chosen_, this), CCExchangeDialog::kZ);
    confirm(gameText("cities.battle.text86", chosen_.price, chosen_.name), chosen_.price);
  }

  void onExchangeOk(i64 points, i64 amount) override {
    if (chosen_.kind != CreditOffer::kResource) return buy(points);
    confirm(gameText("cities.battle.text96", points, chosen_.name, amount), points);
  }

  void waitRes(float) {
    if (!take(this, {bought_.answerId()})) return;
    bought_.toastOutcome();
  }

 private:
  void showCredit() {
    m_pointsLabel->setText(std::to_string(cityBattleCredit()));
    priceLabel_->setText(std::to_string(chosen_.plateNumber()));
  }

  Label* addPlate(float x, const char* caption, std::string value, Colour colour) {
    Sprite* plate = picture(this, "UI/a/a154.png", {x, 30});
    label(plate, caption, {40, plate->height() / 2}, 16, kPaleYellow);
    return label(plate, std::move(value), {128, plate->height() / 2}, 16, colour);
  }

  void addPanel(CreditOffer::Kind kind) {
    if (kind == CreditOffer::kItem) {
      panels_.item = add(make<ItemInfoPanel>(), kPanelAt);
      panels_.item->setIsShopUse(true);
    } else if (kind == CreditOffer::kEtch) {
      panels_.etch = add(make<CCEtchInfoPanel>(false, false), kPanelAt);
    } else {
      panels_.other = add(make<CCEXInfoPanel>(kind == CreditOffer::kFamily), kPanelAt);
    }
  }

  // The pictures differ in size, so the highlight is fitted to each.
  void menuItemCallback(int index) {
    if (!buttons_[index]) return;
    moveCreditHighlight(std::exchange(m_selectedItem, buttons_[index]), buttons_[index]);
    updateInfo(offers_[index]);
  }

  void updateInfo(const CreditOffer& offer) {
    chosen_ = offer;
    panels_.show(offer);
    priceLabel_->setText(std::to_string(offer.plateNumber()));
  }

  void confirm(std::string text, i64 points) {
    question(this, {.text = std::move(text), .z = CCExchangeDialog::kZ, .yes = [this, points](bool) { buy(points); }});
  }

  void buy(i64 points) {
    bought_ = chosen_;
    bought_.buy(this, points, &Self::waitRes);
  }

  std::vector<CreditOffer> offers_;
  std::vector<Node*> buttons_;  // null where an offer has no picture
  Node* m_selectedItem = nullptr;
  CreditOffer chosen_, bought_;
  CreditPanels panels_;
  Label *m_pointsLabel, *priceLabel_;
};

template <CreditOffer::Kind kind>
Node* makePage(const Open& open) {
  auto* page = make<CreditExchangePage>(kind);
  page->m_nOpenZOrder = open.z;
  return page;
}

const Door kDoors[] = {
    door("CCityBattleEqDialog", makePage<CreditOffer::kItem>),
    door("CCityBattleResourceDialog", makePage<CreditOffer::kResource>),
    door("CCityBattleEtch", makePage<CreditOffer::kEtch>),
    door("CCityBattleMP", makePage<CreditOffer::kFamily>),
};

}  // namespace
}  // namespace citywar
