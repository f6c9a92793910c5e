#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "shops/market/market_panel.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"

namespace shops {
namespace {

using namespace market;

// Trades food for silver, within a daily limit or at twice the price.
class CCMarketDialog : public CCDialogBase1 {
 public:
  CCMarketDialog() {
    GlobelValue::loadMarketInfo = {};  // the last visit's price
    price_ = addPrice("market.currPrice", 100, kWhite);
    blackPrice_ = addPrice("market.blackMarketPrice", 400, {102, 255, 255});
    buy_ = add(make<CMarketPanel>(CMarketPanel::kBuy), {25, 270}, 3);
    sell_ = add(make<CMarketPanel>(CMarketPanel::kSell), {25, 145}, 4);
    black_ = add(make<CMarketPanel>(CMarketPanel::kBlackMarket), {25, 20}, 5);
    sound_.preload();
    watchAnswers(this, {kInfoAnswer, kBoughtAnswer, kSoldAnswer, kBlackBoughtAnswer}, &CCMarketDialog::loadInfo, 0.1f);
    Protocol::Packet_C2S_LoadMarketInfo().send();
  }

  void loadInfo(float) {
    if (take(this, {kInfoAnswer})) showPrices();
    if (take(this, {kBoughtAnswer})) onTraded(GlobelValue::buyFood.tradedToday, "market.buy.success");
    if (take(this, {kSoldAnswer})) onTraded(GlobelValue::saleFood.tradedToday, "market.sale.success");
    if (take(this, {kBlackBoughtAnswer}))
      onTraded(GlobelValue::currFoodNums,
               GlobelValue::buyIllegalMarketFood.result == 0 ? "market.buy.success" : nullptr);
  }

 private:
  Label* addPrice(const char* caption, float x, Colour colour) {
    Sprite* plate = picture(this, "UI/a/a193.png", {x, 390}, kBottomLeft, 1);
    label(plate, caption, {39, plate->height() / 2}, 18, {204, 255, 153});
    return label(plate, {}, {160, plate->height() / 2}, 18, colour);
  }

  void showPrices() {
    const auto& info = GlobelValue::loadMarketInfo;
    price_->setText(strf("%.2f(", price()) + gameText(info.trend == 1 ? "market.rise" : "market.down") + ")");
    blackPrice_->setText(strf("%.2f", 2 * price()));
    showTraded(info.tradedToday);
  }

  void onTraded(u32 tradedToday, const char* success) {
    sound_.play();
    if (success) toast(success, kToastGreen);
    showTraded(tradedToday);
  }

  void showTraded(u32 today) {
    GlobelValue::currFoodNums = today;
    for (CMarketPanel* panel : {buy_, sell_, black_}) panel->refresh();
  }

  ScreenSound sound_{"Sound/8-Market.mp3"};
  Label *price_, *blackPrice_;
  CMarketPanel *buy_, *sell_, *black_;
};

const Door kDoor = door<CCMarketDialog>("CCMarketDialog");

}  // namespace
}  // namespace shops
