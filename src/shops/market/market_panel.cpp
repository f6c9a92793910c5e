#include "shops/market/market_panel.h"

#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/widgets/property_row.h"

using namespace Protocol;

namespace shops {
namespace {

constexpr int kSilverStore = 1, kGranary = 2;
constexpr i64 kStep = 1000;
constexpr float kKnobStart = 229, kKnobWay = 238, kFillCutAtStart = 371, kLimitRoom = 102;
constexpr double kHighestPrice = 1e9;

}  // namespace

i64 market::dailyLimit() {
  const i64 level = player::buildingLevel(player::kMarket);
  return 4000 * std::min<i64>(level, 100) + 20'000 * std::clamp<i64>(level - 100, 0, 100) +
         200'000 * std::clamp<i64>(level - 200, 0, 50);
}

double market::price() {
  const double told = GlobelValue::loadMarketInfo.price;
  return told > 0 ? std::min(told, kHighestPrice) : 0;
}

i64 market::roomForFood() {
  const i64 cap = CCDataUitls::getMaxFood(player::buildingLevel(kGranary));
  return cap - std::clamp<i64>(player::food(), 0, cap);
}

bool market::silverIsFull() { return player::silver() >= CCDataUitls::getMaxCoin(player::buildingLevel(kSilverStore)); }

CMarketPanel::CMarketPanel(Mode mode) : mode_(mode) {
  setTag(mode);
  claimTouches(0, false);
  picture(this, "UI/a/a146.png", {}, kBottomLeft);
  const char* title = mode == kBuy ? "market.title.buy" : mode == kSell ? "market.title.sale" : "market.title.illeBuy";
  textBlock(this, title, {10, mode == kBlackMarket ? 107 : 75}, 18, {204, 255, 153}, {18}, kTopLeft);
  picture(this, "b09.png", {162, 92}, kTopLeft);
  fill_ = picture(this, "b10.png", {162, 92}, kTopLeft);
  fullFill_ = fill_->contentSize();

  quantityLabel_ = addRow("market.tradeNums", 41);
  quantityLabel_->setColour({102, 255, 0});
  limitLabel_ = addRow("market.currLimit", 236);
  limitLabel_->parent()->setVisible(mode != kBlackMarket);
  costLabel_ = addRow(mode == kSell ? "market.currGain" : "market.currCost", 431);
  addButtons();
  choose(0);
}

Label* CMarketPanel::addRow(const char* caption, float x) {
  CDialogProPertyWidget row;
  row.setSprite("UI/a/a147.png", 14);
  row.setPropertyName(gameText(caption));
  add(row.getSprite(), {x, 39});
  return row.getPropertyValue();
}

void CMarketPanel::addButtons() {
  constexpr Looks kSmall{"c58_1.png", "c58_2.png", "c47_3.png"}, kLarge{"c48_1.png", "c48_2.png", "c47_3.png"},
      kRound{"c65_1.png", "c65_2.png", "c65_3.png"};
  Menu* buttons = addMenuTo<MyMenu>(this, 20);
  const auto place = [this, buttons](const Button& look, TapCallback tap, const char* sign = nullptr) {
    MenuItem* item = button(buttons, look, std::move(tap));
    item->setAnchor(kTopLeft);
    item->enableWhile({this, &CMarketPanel::isOpen});
    if (sign) picture(item, sign, item->contentSize().centre(), kCentre, 1);
    return item;
  };
  place({kSmall, "market.min", {41, 111}}, {this, &CMarketPanel::menuMinCallBack});
  place({kSmall, "market.max", {631, 111}}, {this, &CMarketPanel::menuMaxCallBack});
  place({kLarge, mode_ == kSell ? "market.sale" : "market.buy", {631, 55}}, {this, &CMarketPanel::trade})
      ->enableWhile({this, [this] { return isOpen() && quantity_ > 0; }});
  place({kRound, {}, {157, 110}}, {this, &CMarketPanel::menuSubCallBack}, "d386.png");
  place({kRound, {}, {539, 110}}, {this, &CMarketPanel::menuAddCallBack}, "d388.png");
  knob_ = place({kRound, {}, {kKnobStart, 110}}, {}, "d387.png");
}

bool CMarketPanel::isOpen() const {
  if (mode_ != kBlackMarket && GlobelValue::currFoodNums == market::dailyLimit()) return false;
  if (mode_ == kSell) return !market::silverIsFull();
  const double price = market::price() * (mode_ == kBlackMarket ? 2 : 1);
  return market::roomForFood() > 0 && player::silver() >= price * kStep + 100;
}

i64 CMarketPanel::most() const {
  if (market::price() == 0) return 0;
  const i64 leftToday = market::dailyLimit() - u32(GlobelValue::currFoodNums);
  if (mode_ == kBlackMarket) return std::min<i64>(market::roomForFood(), std::numeric_limits<u32>::max());
  if (mode_ == kBuy) return std::min(leftToday, market::roomForFood());
  return market::silverIsFull() ? 0 : std::min(leftToday, player::food());
}

void CMarketPanel::choose(i64 quantity) {
  quantity_ = std::max<i64>(std::min(quantity, most()), 0);
  const double price = market::price() * (mode_ == kBlackMarket ? 2 : 1);
  const double affordable = price > 0 ? std::floor(std::max<i64>(player::silver(), 0) / price) : 0;
  const i64 shown = mode_ == kSell ? quantity_ : i64(std::min<double>(quantity_, affordable));
  quantityLabel_->setText(std::to_string(shown));
  costLabel_->setText(strf("%.0f", shown * price));
  const i64 limit = market::dailyLimit();
  moveKnob(limit > 0 ? std::min(float(quantity_) / limit, 1.f) : 0);
}

void CMarketPanel::moveKnob(float share) {
  knob_->setX(kKnobStart + kKnobWay * share);
  fill_->showLeftPart({std::max(fullFill_.width - kFillCutAtStart, 0.f) + kKnobWay * share, fullFill_.height});
}

void CMarketPanel::refresh() {
  limitLabel_->setText(strf("%u/", u32(GlobelValue::currFoodNums)) + std::to_string(market::dailyLimit()));
  limitLabel_->setScale(std::min(1.f, kLimitRoom / limitLabel_->width()));
  choose(quantity_);
}

void CMarketPanel::menuMinCallBack() { choose(0); }
void CMarketPanel::menuAddCallBack() { choose(quantity_ + kStep); }
void CMarketPanel::menuSubCallBack() { choose(quantity_ - kStep); }

void CMarketPanel::menuMaxCallBack() {
  choose(most());
  if (quantity_ > 0) moveKnob(1);
}

bool CMarketPanel::onTouchBegan(const Touch& touch) {
  if (!isOpen() || !knob_->containsWorldPoint(touch.location)) return false;
  grabbedAt_ = fromWorld(touch.location).x - knob_->position().x;
  return true;
}

void CMarketPanel::onTouchMoved(const Touch& touch) {
  const double way = std::clamp(fromWorld(touch.location).x - grabbedAt_ - kKnobStart, 0.f, kKnobWay);
  choose(i64(market::dailyLimit() * way / kKnobWay));
}

void CMarketPanel::trade() {
  choose(quantity_);  // the stores may have filled meanwhile
  if (quantity_ == 0) return;
  switch (mode_) {
    case kBuy: return void(Packet_C2S_BuyFood::of(quantity_).send());
    case kSell: return void(Packet_C2S_SaleFood::of(quantity_).send());
    case kBlackMarket: return void(Packet_C2S_BuyIllegalMarketFood::of(quantity_).send());
  }
}

}  // namespace shops
