/*
 * Builds a modal window that lays out the plans of one investment kind as a horizontal row of
 * cards. The constructor adds an Investments node and keeps a pointer to it; that node supplies
 * the plans to show, the currency icon, the buy buttons and the explanation box, so the window
 * itself deals with pictures and positions. The door at the end creates the window by name and
 * reads the kind from its opening parameters.
 */
#include "recharge/parts.h"
#include "ui/flows/investments.h"
#include "ui/kit/list.h"

namespace recharge {
namespace {

constexpr int kExplanationZ = 157;

// The plans of the gold or the silver investment, each to be bought once.
class CCInvestmentDialog : public ModalLayer {
 public:
  explicit CCInvestmentDialog(int kind)
      : ModalLayer({.back = "UI/a/a573.png", .menuZ = 1000}), plans_(add(make<Investments>(kind), {})) {
    const bool gold = kind == Investments::kGold;
    picture(background, gold ? "d905_1.png" : "d905_2.png", {390, 410});
    button(menu, {.looks = "c48", .text = "dialog.investment.text1", .at = {700, 50}, .colour = kSand},
           {this, &CCInvestmentDialog::explainButtonCallBack});
    // The cell callback captures its own copy of this list, so it does not depend on the local
    // variable once the constructor has returned.
    const auto shown = plans_->shownPlans();
    list(background, {.pos = {80, 90},
                      .view = {630, 275},
                      .dir = ScrollView::kHorizontal,
                      .grid = {1, 210, 0, 100, 140},
                      .count = int(shown.size()),
                      .cell = [this, shown](int i) { return createInvestmentItem(shown[i]); }});
    // The gold window is complete here; the icon and the amount at the top belong to the silver
    // one.
    if (gold) return;
    picture(this, plans_->currencyIcon(), {530, 50});
    plans_->showSilverOn(label(this, {}, {545, 50}, 18, kWhite, kLeft));
  }

  void explainButtonCallBack() { plans_->explain(kExplanationZ); }

 private:
  Node* createInvestmentItem(const CinvestmentInfo& plan) {
    Sprite* card = spriteOf("UI/a/a574.png");
    label(card, plan.record().text("name"), {95, 255}, 20, kSand);
    // An empty path means that the plan has no image, and its card is then shown without one.
    if (const std::string file = Investments::getInvestImgById(plan.planId); !file.empty())
      fittedIcon(card, file, 125, {100, 160});
    picture(card, "UI/a/a575.png", {100, 115});
    textBlock(card, gameText("dialog.investment.text4", plan.cardValue), {100, 120}, 15, kPureGreen, {200});
    textBlock(card, plan.record().text("effectValue"), {100, 105}, 12, kPureGreen, {200});
    picture(card, plans_->currencyIcon(), {80, 80});
    label(card, std::to_string(plan.cost), {95, 80}, 20, kSand, kLeft);
    plans_->addBuyButton(listMenu(card),
                         {.looks = {"c235_1.png", "c235_2.png", "c235_2.png"}, .at = {100, 40}, .colour = kSand}, plan);
    return card;
  }

  Investments* plans_;
};

const Door kDoor = door(
    "CCInvestmentDialog", [](const Open& open) -> Node* { return make<CCInvestmentDialog>(jsonInt(open.p, "kind")); },
    R"({"kind": 27})");

}  // namespace
}  // namespace recharge
