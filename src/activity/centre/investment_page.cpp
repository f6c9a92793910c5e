#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "ui/dialog/activity_page.h"
#include "ui/flows/investments.h"
#include "ui/items/fitted_icon.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace activity {
namespace {

constexpr int kExplanationZ = 256;

// The plans of the silver investment, each to be bought once.
class NewActivityInvestDialog : public NewActivityDialogBaseEx<NewActivityInvestDialog> {
 public:
  void addDownloadFiles() override {
    withFiles(this, {{"UI/a/a575.png", "UI/a/a1197.png", "UI/a/a1198.png"}}, &NewActivityInvestDialog::resCheck);
  }

  void resCheck(bool ok, int) override {
    if (!loaded(this, ok, Fail::Remove)) return;
    ask(this, Protocol::Packet_C2S_Investment_Info::of(Investments::kSilver), &NewActivityInvestDialog::waitInvestInfo);
  }

  void waitInvestInfo(float) {
    if (!take<Protocol::Packet_S2C_InvestmentInfo>(this)) return;
    plans_ = add(make<Investments>(Investments::kSilver), {});
    initUI();
  }

  void initUI() override {
    Sprite* back = picture(this, "UI/a/a1197.png", {});
    picture(back, "d905_2.png", {back->width() / 2, 335});
    button(addMenuTo(back), {.looks = "c423", .at = back->contentSize().corner() - Vec{20, 20}},
           {this, &NewActivityInvestDialog::ItemMenuCallback});

    auto* row = back->add(PBScrollView::create({600, 250}), {5, 30});
    row->setDirection(ScrollView::kHorizontal);
    Menu* buttons = listMenu(row, 255);
    for (const CinvestmentInfo& plan : plans_->shownPlans()) {
      Node* card = createInvestItem(plan);
      row->addRightContent(card, card->width() + 10);
      plans_->addBuyButton(
          buttons, {.looks = {"c232_1.png", "c232_2.png", "c232_3.png"}, .at = {card->position().x, 30}, .size = 16},
          plan);
    }

    Sprite* coin = picture(back, plans_->currencyIcon(), {back->width() - 100, 20});
    plans_->showSilverOn(textBlock(coin, {}, {80, coin->height() / 2}, 18, kWhite, {100}));
  }

  void ItemMenuCallback() {
    if (!plans_->plans().empty()) plans_->explain(kExplanationZ);
  }

 private:
  Node* createInvestItem(const CinvestmentInfo& plan) const {
    Sprite* card = spriteOf("UI/a/a1198.png");
    const float middle = card->width() / 2;
    label(card, plan.record().text("name"), {middle, card->height() - 15}, 20, {255, 255, 176});
    if (const std::string file = Investments::getInvestImgById(plan.planId); !file.empty())
      fittedIcon(card, file, 125, {middle, 140});
    Sprite* plate = picture(card, "UI/a/a575.png", {middle, 100});
    textBlock(plate, plan.record().text("effectValue"), plate->contentSize().centre(), 16, {102, 255, 0},
              {plate->width() - 20});
    Sprite* coin = picture(card, plans_->currencyIcon(), {70, 60});
    textBlock(coin, std::to_string(plan.cost), {100, coin->height() / 2}, 20, kWhite, {100, 0, Align::Left});
    return card;
  }

  Investments* plans_ = nullptr;
};

const Door kDoor = activityPage<NewActivityInvestDialog>("NewActivityInvestDialog");

}  // namespace
}  // namespace activity
