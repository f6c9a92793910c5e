#include "campaign/ancient_city/shops/shop.h"

#include "config/lookups/store_lookups.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace campaign::ancient {
namespace {

constexpr int kVipToBuyAll = 9, kExchangeZ = 4096, kBuyAllBoxZ = 100;
constexpr Colour kOrangeJade{255, 102, 11};

struct ShopLook {
  const char *counter, *coin;
  float priceBoxX, coinX, priceX, valueX;
  const char *soldOut, *emptyPurse, *doneColour;
};

// By Shop::Kind.
constexpr ShopLook kLooks[] = {
    {"UI/a/a552_14.png", "d754_1.png", 350, 100, 135, 125, "dialog.ancientCity.text87", "etched.zhuzao.text12",
     kToastGreen},
    {"UI/a/a552_14.png", "d754_1.png", 350, 100, 135, 105, "dialog.ancientCity.text108", "etched.zhuzao.text12",
     kToastRed},
    {"UI/a/a614.png", "d906.png", 380, 40, 130, 105, "dialog.ancientCity.text108", "train.auto.train.text4", kToastRed},
};

// The row of goods.
class CCMysteryGoods : public ListView {
 public:
  CCMysteryGoods(Vec origin, Shop* owner)
      : ListView({.pos = origin,
                  .view = {450, 120},
                  .dir = kHorizontal,
                  .grid = {.dx = 90, .x0 = 45, .y0 = 70},
                  .mark = nullptr,
                  .cell = [this](int i) { return createGoodItem(goods_[i]); },
                  .picked = [this](int i) { clickGoodCallBack(goods_[i].ident()); }}),
        owner_(owner),
        goods_(merchantGoods(owner->sellsForGold())) {
    reload(goods_.count());
    scrollTo(count() - 1);
  }

 private:
  static MenuItem* createGoodItem(XmlRecord good) {
    MenuItem* item = button(nullptr, {.looks = {"d751.png", "d752.png"}, .tag = good.ident()}, {});
    item->add(rewardIcon(good.integer("type"), 64), {49, 49}, 1);
    return item;
  }

  void clickGoodCallBack(int ident) { owner_->changeGoodPanelInfo(ident); }

  Shop* owner_;
  XmlRecords goods_;
};

}  // namespace

XmlRecords merchantGoods(bool forGold) {
  return (forGold ? StoreLookups::getAncientCityGoldItemInfo() : StoreLookups::getAncientCityItemInfo()).children();
}

i64 priceOfGoods(XmlRecord good, i64 count) {
  const int batch = good.integer("exchange");
  return batch > 0 && count > 0 ? good.integer("cost") * count / batch : 0;
}

Shop::Shop(Kind kind, TapCallback leave) : kind_(kind), counter_(picture(this, kLooks[kind].counter, {395, 240})) {
  const ShopLook& look = kLooks[kind];
  Sprite* hint = picture(counter_, "UI/a/a131.png", {420, 315});
  textBlock(hint, "dialog.ancientCity.text35", hint->contentSize().centre() - Vec{0, 5}, 16, kCream,
            {300, 93, Align::Left});
  addDeadArrow(counter_, "d724.png", {30, 155});
  addDeadArrow(counter_, "d725.png", {550, 155});
  label(counter_, "dialog.ancientCity.text31", {230, 83}, 15);
  Sprite* priceBox = picture(counter_, "UI/a/a129.png", {look.priceBoxX, 83});
  picture(priceBox, look.coin, {look.coinX, 10});
  price_ = addDigits(priceBox, "0", {look.priceX, priceBox->height() / 2});
  goodPanel_ = picture(counter_, "UI/a/a109.png", {661, 257});

  Menu* menu = addMenuTo(counter_);
  auto addButton = [&](const char* caption, float x, TapCallback tap) {
    button(menu, {"c48", caption, {x, 31}, kNoTag, 20, kBrightYellow}, std::move(tap));
  };
  addButton("dialog.ancientCity.text33", 450, {this, &Shop::exchangeButtonCallback});
  addButton("dialog.ancientCity.text34", 600, std::move(leave));
  if (sellsForGold() && player::vip() >= kVipToBuyAll)
    addButton("dialog.ancientCity.text103", 300, {this, &Shop::offerAll});

  for (XmlRecord good : merchantGoods(sellsForGold())) stock_.push_back(std::max(good.integer("qtyLimit"), 0));
  counter_->addChild(make<CCMysteryGoods>(Vec{90, 105}, this));
  addPurse();
  refreshPurse();
}

void Shop::addPurse() {
  if (sellsForGold()) {
    picture(counter_, "d906.png", {120, 31});
    purse_ = addDigits(counter_, "0", {150, 21}, kBottomLeft);
    return purse_->setColour(kBrightYellow);
  }
  const bool onTheWalk = kind_ == kOnTheWalk;
  picture(counter_, "d754_2.png", {240, 31});
  label(counter_, "superbusiness.orange", {290, 31}, 18, kOrangeJade);
  purse_ = addDigits(counter_, "0", {onTheWalk ? 333 : 320, 21}, kBottomLeft);
  if (!onTheWalk) return;
  label(counter_, "superbusiness.purple", {130, 31}, 18, kPurpleJade);
  purpleJade_ = addDigits(counter_, "0", {170, 21}, kBottomLeft);
}

i64 Shop::purse() const { return sellsForGold() ? player::gold() : u32(GlobelValue::clientOrangeNum); }

i64 Shop::stockOf(i64 ident) const { return ident >= 1 && ident <= std::ssize(stock_) ? stock_[ident - 1] : 0; }

void Shop::refreshPurse() { sellsForGold() ? purse_->setText(std::to_string(purse())) : sendShowJadeNumMsg(); }

void Shop::sendShowJadeNumMsg() { ask(this, Packet_C2S_Show_jades_num(), {kJadeCounts}, &Shop::waitShowJadeNumMsg); }

void Shop::waitShowJadeNumMsg(float) {
  if (!take(this, {kJadeCounts}, {.keep = kind_ == kMerchant})) return;
  purse_->setText(std::to_string(purse()));
  if (purpleJade_) purpleJade_->setText(std::to_string(u32(GlobelValue::clientPurpleNum)));
}

void Shop::changeGoodPanelInfo(int ident) {
  const XmlRecord good = goodOf(ident);
  if (!good) return;
  chosen_ = ident;
  createGoodsPanel(good);
  price_->setText(good.text("cost"));
}

void Shop::createGoodsPanel(XmlRecord good) {
  goodPanel_->removeAllChildren();
  picture(goodPanel_, "UI/a/a552_13.png", {80, 270})->add(rewardIcon(good.integer("type"), 74), {60, 60});
  createGoodsIntroductionInfo(170, "dialog.ancientCity.text28", good.text("name"));
  createGoodsIntroductionInfo(130, "dialog.ancientCity.text29",
                              gameText("dialog.ancientCity.text51", good.text("exchange"), good.text("cost")));
  createGoodsIntroductionInfo(90, "dialog.ancientCity.text30",
                              gameText("dialog.ancientCity.text50", stockOf(chosen_), good.text("qtyLimit")));
}

void Shop::createGoodsIntroductionInfo(float y, const char* caption, const std::string& value) {
  Sprite* row = picture(goodPanel_, "UI/a/a129.png", {80, y});
  row->setScale(0.8f);
  label(row, caption, {35, 10}, 18);
  label(row, value, {kLooks[kind_].valueX, 10}, 18);
}

void Shop::exchangeButtonCallback() {
  if (stockOf(chosen_) == 0) return toast(kLooks[kind_].soldOut);
  if (purse() == 0) return toast(kLooks[kind_].emptyPurse);
  const XmlRecord good = goodOf(chosen_);
  openWindow("CExchangeByJade", {.z = kExchangeZ,
                                 .p = jsonOf({{"cost", good.integer("cost")},
                                              {"exchange", good.integer("exchange")},
                                              {"ident", chosen_},
                                              {"name", good.text("name")}}),
                                 .opener = this});
}

void Shop::sendAncientCityExchangeMsg(int ident, i64 count) {
  if (count == 0) return;
  askedFor_ = count;
  ask(this, Packet_C2S_AncientCityExchange::of(ident, count), &Shop::waitAncientCityExchangeMsg);
}

void Shop::waitAncientCityExchangeMsg(float) {
  if (!take(this, {kExchanged})) return;
  const i64 ident = GlobelValue::s_ancientCityExchange.goodId;
  if (const i64 stock = stockOf(ident)) stock_[ident - 1] = std::max<i64>(stock - askedFor_, 0);
  showPurchase();
}

void Shop::offerAll() {
  if (std::ranges::count(stock_, 0) == std::ssize(stock_)) return toast(kLooks[kind_].soldOut);
  const auto price = [this] {
    i64 sum = 0;
    for (int ident = 1; ident <= std::ssize(stock_); ++ident) sum += priceOfGoods(goodOf(ident), stockOf(ident));
    return sum;
  };
  auto soldOut = [this] {
    std::fill(stock_.begin(), stock_.end(), 0);
    showPurchase();
  };
  spend(this, {.price = price,
               .pay = [this, soldOut] { askThen(this, Packet_C2S_AncientCityGoldMerchantBuyAll(), soldOut); },
               .box = {.text = [price] { return gameText("dialog.ancientCity.text107", price()); }, .z = kBuyAllBoxZ},
               .lackText = kLooks[kind_].emptyPurse});
}

void Shop::showPurchase() {
  changeGoodPanelInfo(chosen_);
  refreshPurse();
  toast("dialog.ancientCity.text63", kLooks[kind_].doneColour);
}

}  // namespace campaign::ancient
