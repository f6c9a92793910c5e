#include "protocol/city_defense.h"
#include "protocol/requests/city_defense.h"
#include "shops/parts.h"
#include "shops/points/points_window.h"
#include "ui/items/credit_pages.h"
#include "ui/items/etch_popup.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace shops {
namespace {

constexpr int kKinds = 4, kColumns = 6, kPitch = 100, kSectionHead = 50;
constexpr Vec kPanelsAt{632, 56}, kGridAt{24, 66};
constexpr Size kGridView{600, 340};

// Its plus stops one step short of the whole credit.
class CCExchangeDialogE : public CCExchangeDialog {
 public:
  using CCExchangeDialog::CCExchangeDialog;

 private:
  bool plusMayReach(i64 cost) const override { return cost < cityBattleCredit(); }
};

// All that the credit of the city battles buys, on one page.
class CExchangemilitaryDialog : public PointsWindow, public OnOk, public OnExchangeOK {
 public:
  CExchangemilitaryDialog() { withFiles(this, {{kPointsPlate}}, &CExchangemilitaryDialog::resCheck); }

  void resCheck(bool ok, int) {
    if (!ok) return;
    ask(this, Protocol::Packet_C2S_CityDefenseBattleLoadWeekCreditRank(), &CExchangemilitaryDialog::waitResponse);
  }

  void waitResponse(float) {
    if (!take<Protocol::Packet_S2C_CityDefenseBattleShowCredit>(this)) return;
    Sprite* purse = picture(this, kPointsPlate, {158, 44});
    Sprite* price = picture(this, kPointsPlate, {158, 17});
    const float y = purse->height() / 2;
    label(purse, "cities.battle.text83", {40, y}, 16, kPaleYellow);
    credit_ = label(purse, {}, {148, y}, 16, kBrightYellow);
    costCaption_ = label(price, "cities.battle.text84", {40, y}, 16, kPaleYellow);
    cost_ = label(price, "00", {148, y}, 16, {0, 255, 204});
    button(menu, {"c48", "cities.battle.text85", {700, 30}}, {this, &CExchangemilitaryDialog::menuBuyCallback});

    picture(this, "UI/a/a200.png", {12, 56}, kBottomLeft);
    panels_ = {addItemPanel(this, kPanelsAt), add(make<CCEtchInfoPanel>(false, false), kPanelsAt),
               add(make<CCEXInfoPanel>(false), kPanelsAt)};
    panels_.show({});
    addGrid();
    notifications::observe(kCreditTold, {this, &CExchangemilitaryDialog::showCredit});
    showCredit();
  }

  void menuBuyCallback() {
    if (chosen_.id < 1) return;
    if (const char* why = chosen_.refusal()) return toast(why);
    wanted_ = chosen_;
    if (wanted_.kind != CreditOffer::kItem)
      return showOnScene(make<CCExchangeDialogE>(wanted_, this), CCExchangeDialog::kZ);
    confirm(gameText("cities.battle.text86", wanted_.price, wanted_.name), wanted_.price);
  }

  void onExchangeOk(i64 cost, i64 amount) override {
    if (wanted_.kind == CreditOffer::kResource)
      return confirm(gameText("cities.battle.text96", cost, wanted_.name, amount), cost);
    wanted_.buy(this, cost, &CExchangemilitaryDialog::waitRes);
  }

  void onOk(bool) override { wanted_.buy(this, wantedCost_, &CExchangemilitaryDialog::waitRes); }

  void waitRes(float) {
    if (!take(this, {wanted_.answerId()})) return;
    wanted_.toastOutcome();
  }

 private:
  void addGrid() {
    std::vector<CreditOffer> sections[kKinds];
    const auto lengthOf = [](const auto& offers) {
      return kSectionHead + kPitch * int((offers.size() + kColumns - 1) / kColumns);
    };
    float length = 0;
    for (int i = 0; i < kKinds; ++i) length += lengthOf(sections[i] = CreditOffer::all(i + 1));

    float top = std::max(length, kGridView.height);
    Node* content =
        ScrollViewControl::scrollLayerCreate(this, kGridView, {kGridView.width, top}, kGridAt, ScrollView::kVertical);
    Menu* buttons = listMenu(content);
    for (int i = 0; i < kKinds; ++i) {
      addSectionBar(content, gameText("exchange.military.text" + std::to_string(i + 1)), {0, top});
      for (int k = 0; k < std::ssize(sections[i]); ++k) {
        const CreditOffer& offer = sections[i][k];
        MenuItem* item =
            creditButton(offer, {this, [this, offer](Object* sender) { choose(offer, static_cast<Node*>(sender)); }});
        if (!item) continue;
        buttons->add(item, {k % kColumns * kPitch + 20, top - kSectionHead - k / kColumns * kPitch - 1});
        if (i == 0 && k == 0) choose(offer, item);
      }
      top -= lengthOf(sections[i]);
    }
  }

  void choose(const CreditOffer& offer, Node* item) {
    moveCreditHighlight(std::exchange(highlighted_, item), item);
    chosen_ = offer;
    panels_.show(offer);
    showCost();
  }

  void showCredit() {
    credit_->setText(std::to_string(cityBattleCredit()));
    showCost();
  }

  void showCost() {
    costCaption_->setText(
        gameText(chosen_.kind == CreditOffer::kResource ? "cities.battle.text94" : "cities.battle.text84"));
    cost_->setText(std::to_string(chosen_.plateNumber()));
  }

  void confirm(std::string text, i64 cost) {
    wantedCost_ = cost;
    question(this, {.text = std::move(text), .z = CCExchangeDialog::kZ, .yes = [this](bool ticked) { onOk(ticked); }});
  }

  CreditPanels panels_;
  CreditOffer chosen_, wanted_;  // the second stays as it is until the purchase is over
  i64 wantedCost_ = 0;
  Node* highlighted_ = nullptr;
  Label *credit_ = nullptr, *cost_ = nullptr, *costCaption_ = nullptr;
};

const Door kDoor = door<CExchangemilitaryDialog>("CExchangemilitaryDialog");

}  // namespace
}  // namespace shops
