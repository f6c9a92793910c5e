#include "protocol/arena.h"
#include "protocol/requests/arena.h"
#include "shops/parts.h"
#include "shops/points/points_window.h"
#include "state/globel_value.h"
#include "ui/generals/info_column.h"
#include "ui/items/arena_shop.h"
#include "ui/kit/rules.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace shops {
namespace {

using arenaShop::exchangeItem, arenaShop::kExchangedAnswer, arenaShop::kPointsAnswer, arenaShop::kTakenGeneralsAnswer;

constexpr int kDearFrom = 20'000, kExchangeTag = 1;
constexpr arenaShop::GridLook kGrid{.at = {25, 90},
                                    .view = {592, 320},
                                    .columns = 6,
                                    .firstX = 48,
                                    .pitch = 100,
                                    .bar = "UI/a/a640.png",
                                    .barX = -10,
                                    .firstGroupOpen = true};
constexpr arenaShop::PanelLook kPanel{"UI/a/a409.png", "UI/a/a111.png", 217, 14};

// Sells goods and generals for arena points, a few times a day.
class CExchangeAthleticDialog : public PointsWindow, public OnOk {
 public:
  CExchangeAthleticDialog() { withFiles(this, {{kPointsPlate}}, &CExchangeAthleticDialog::resCheck); }

  void resCheck(bool ok, int) {
    if (!ok) return;
    ask(this, Packet_C2S_AthleticsGetIntegral(), {kPointsAnswer, kTakenGeneralsAnswer},
        &CExchangeAthleticDialog::waitResponse);
    Packet_C2S_AthleticsGetExchangedGeneral().send();
  }

  void waitResponse(float) {
    if (!take(this, {kPointsAnswer, kTakenGeneralsAnswer})) return;
    CCProgress::closeProgress();
    InitUi();
    grid_ =
        add(make<arenaShop::CCAthleticsExchangeInfoView>(kGrid, Callback<>(this, &CExchangeAthleticDialog::showChosen)),
            {});
    showChosen();
  }

  void InitUi() {
    picture(this, "UI/a/a200.png", {12, 60}, kBottomLeft);
    points_ = addPlate("athletics.exchange.text2", 34);
    cost_ = addPlate("athletics.exchange.text3", 7);
    button(menu,
           {{"c48_1.png", "c48_2.png", "c47_3.png"}, "athletics.exchange.text4", {575, 34}, kExchangeTag, 20, kSand},
           {this, &CExchangeAthleticDialog::menuBtnCallback})
        ->enableWhile({this, [this] { return !grid_->chosenIsLocked(); }});
    times_ = label(this, {}, {707, 29}, 16, kPaleYellow);
    goodPanel_ = add(make<arenaShop::AthleticsItemInfoPanel>(kPanel), {630, 60});
    generalPanel_ = add(make<CCGeneralInfoPanelNew>(CCGeneralInfoPanelNew::Exchange::Points), {128, 79}, 5);
    generalPanel_->setVisible(false);
    showPoints();
  }

  void menuBtnCallback() {
    if (!grid_->chosen()) return;
    const exchangeItem& good = *grid_->chosen();
    if (const char* why = arenaShop::refusal(good)) return toast(why, kToastGreen, arenaShop::kNoticeAt);
    if (good.type == kItemReward && bagIsFull()) return toast("cities.battle.text89");
    if (!good.isGeneral() && good.cost < kDearFrom) return onOk(false);
    question(this, {.text = gameText(good.isGeneral() ? "athletics.res.text44" : "athletics.res.text45", good.cost,
                                     good.name),
                    .z = good.isGeneral() ? 100 : 61,
                    .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void onOk(bool) override {
    wanted_ = *grid_->chosen();
    ask(this, Packet_C2S_AthleticsExchangeItem::of(wanted_.id, 1),
        &CExchangeAthleticDialog::waitAthleticsExchangeItemResponse, {.layer = true});
  }

  void waitAthleticsExchangeItemResponse(float) {
    if (!take(this, {kExchangedAnswer})) return;
    toast(arenaShop::noteExchange(wanted_), kToastGreen, arenaShop::kNoticeAt);
    showPoints();
    grid_->lockTaken();
    showChosen();
  }

 private:
  Label* addPlate(const char* caption, float y) {
    Sprite* plate = picture(this, kPointsPlate, {48, y}, kBottomLeft);
    label(plate, caption, {50, 14}, 14, kSand);
    return label(plate, {}, {157, 14}, 14, kSand);
  }

  void showChosen() {
    const exchangeItem* good = grid_->chosen();
    if (!good) return;
    cost_->setText(std::to_string(good->cost));
    arenaShop::describe(*good, goodPanel_, generalPanel_);
  }

  void showPoints() {
    points_->setText(std::to_string(GlobelValue::s_athleticsGetIntegral.points));
    times_->setText(arenaShop::timesText());
  }

  exchangeItem wanted_{};  // what he has ordered last
  arenaShop::CCAthleticsExchangeInfoView* grid_ = nullptr;
  Label *points_ = nullptr, *cost_ = nullptr, *times_ = nullptr;
  arenaShop::AthleticsItemInfoPanel* goodPanel_ = nullptr;
  Weak<CCGeneralInfoPanelNew> generalPanel_;
};

const Door kDoor = door<CExchangeAthleticDialog>("CExchangeAthleticDialog");

}  // namespace
}  // namespace shops
