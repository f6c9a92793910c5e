#include "activity/draws/points_shop_window.h"

#include "config/lookups/beauty_lookups.h"
#include "config/numbers.h"
#include "protocol/requests/shops.h"
#include "protocol/shop.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/flows/shop_renewal.h"
#include "ui/items/item_popup.h"
#include "ui/items/rewards.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace activity {

namespace {

using G = GlobelValue;

constexpr int kRefreshQuestion = 66, kSoldTag = 999, kFamousFamily = 32, kPointsUnit = 3;
constexpr Colour kPriceYellow{255, 255, 0};

// An offer, joined with its row of the exchange list.
struct PointsGoods {
  i64 price;
  int type, id;
  std::array<double, 3> values;  // of a piece of equipment
  RewardRow reward;
  u32 amount;
  bool sold;
};

std::optional<PointsGoods> goodsOf(u32 goodsId) {
  const ShopItemInfo* offer = findBy(G::s_shopItemIntegateInfo.shopItems, &ShopItemInfo::shopItemId, goodsId);
  if (!offer || goodsId >= G::s_integateExchangeList.size()) return std::nullopt;
  std::vector<i32> row = G::s_integateExchangeList[goodsId];
  if (row.size() < 4) return std::nullopt;
  row.resize(8);
  const int type = row[2], id = row[3];
  RewardRow reward = rewardRow({type, id, 1});
  // For a resource the id only says whether the amount goes by the city's level.
  if (!reward.thing) reward = rewardRow({type, offer->amount, id}, Show::Exchange);
  return PointsGoods{
      row[1], type, id, {double(row[5]), double(row[6]), double(row[7])}, reward, offer->amount, offer->bought == 1};
}

bool hasPoints(i64 price) {
  if (G::s_shopItemIntegateInfo.points < price) toast("dialog.shop.integral.notEnough");
  return G::s_shopItemIntegateInfo.points >= price;
}

void dress(Node* item, const PointsGoods& goods) {
  const Vec middle = item->contentSize().centre();
  item->add(rewardCell(goods.reward, {80, 80}, {.name = false, .count = CellStyle::Nowhere}), middle + Vec{0, 10}, 1);
  if (goods.reward.amount > 1)
    label(item, gameText("dialog.shop.num", goods.reward.count), middle + Vec{20, -20}, 16, kPaleYellow);
  picture(item, "d914.png", {40, 20}, kCentre, 1)->setScale(0.5f);
  label(item, std::to_string(goods.price), {middle.x, 20}, 14, kPriceYellow);
  if (goods.sold) picture(item, "d915.png", middle + Vec{-50, 40}, kCentre, 2)->setTag(kSoldTag);
}

}  // namespace

CCIntegralShopDialog::CCIntegralShopDialog() {
  withFiles(this, {{"UI/a/a598.png", "UI/a/a599_1_{1..2}.png", "UI/a/a599_2_{1..2}.png"}},
            &CCIntegralShopDialog::loadRes);
}

void CCIntegralShopDialog::loadRes(bool ok, int) {
  if (!loaded(this, ok)) return;
  addWindow();
  watchAnswers<Packet_S2C_ShopItemIntergateInfo>(this, &CCIntegralShopDialog::waitMsg);
  Packet_C2S_ShopItemIntergateInfo().send();
}

void CCIntegralShopDialog::addWindow() {
  Sprite* back = picture(this, "UI/a/a598.png", {323, 223}, kCentre, 1);
  label(back, "dialog.shop.shopList", {back->width() / 2, 410}, 16, kPaleYellow);
  countToRenewal(label(back, {}, {back->width() / 2, 385}, 18, kPaleYellow),
                 [] { Packet_C2S_ShopItemIntergateInfo().send(); });
  picture(back, "d914.png", {85, 30})->setScale(0.5f);
  pointsLabel_ = label(back, "0", {105, 30}, 14, kPriceYellow, kLeft);
  goodsMenu_ = addMenuTo(back, 2);
  itemPanel_ = add(make<ItemInfoPanel>(), {632, 55});
  itemPanel_->setIsShopUse(true);
  itemPanel_->setVisible(false);

  Menu* buttons = addMenuTo(back, 2);
  button(buttons, {"c235", "dialog.shop.exchange", {310, 30}, 1, 18, kPriceYellow},
         {this, &CCIntegralShopDialog::exchange});
  button(buttons, {"c47", "dialog.shop.refresh", {545, 30}, 2}, {this, &CCIntegralShopDialog::refreshGoods});
  closeButton =
      button(buttons, {.looks = "c272", .at = {760, back->height()}, .z = 10}, {this, &ModalLayer::menuCloseCallback});
}

i64 CCIntegralShopDialog::refreshPrice() { return Price{20, 10, 100}.at(G::s_shopItemIntegateInfo.refreshCount); }

void CCIntegralShopDialog::waitMsg(float) {
  if (!take<Packet_S2C_ShopItemIntergateInfo>(this)) return;
  hasOffer_ = true;
  createItemInfo();
}

void CCIntegralShopDialog::createItemInfo() {
  goodsMenu_->removeAllChildren();
  pointsLabel_->setText(std::to_string(G::s_shopItemIntegateInfo.points));
  if (selected_ && !findBy(G::s_shopItemIntegateInfo.shopItems, &ShopItemInfo::shopItemId, *selected_))
    selected_.reset();  // there are other goods now
  int place = 0;
  for (const ShopItemInfo& offer : G::s_shopItemIntegateInfo.shopItems) {
    const u32 id = offer.shopItemId;
    const auto goods = goodsOf(id);
    if (!goods) continue;
    const Vec at = place < 3 ? Vec{120 + 180 * place, 300} : Vec{180 * place - 420, 150};
    ++place;
    dress(button(goodsMenu_, {.looks = {"UI/a/a599_2_1.png", "UI/a/a599_2_2.png"}, .at = at, .tag = int(id)},
                 {this, [=, this] { menuShopItemCallback(id); }}),
          *goods);
    if (!selected_) selected_ = id;
  }
  itemPanel_->setVisible(selected_.has_value());
  if (selected_) menuShopItemCallback(*selected_);
}

void CCIntegralShopDialog::menuShopItemCallback(u32 goodsId) {
  const auto goods = goodsOf(goodsId);
  if (!goods) return;
  selected_ = goodsId;
  for (Node* child : goodsMenu_->children()) {
    auto* item = static_cast<MenuItem*>(child);
    item->tag() == int(goodsId) ? item->selected() : item->unselected();
  }
  const RewardRow& reward = goods->reward;
  if (goods->type == kItemReward) {
    itemPanel_->showItem(goods->id, 1, goods->values[0], goods->values[1], goods->values[2], 0, 0, 0, 0);
  } else if (goods->type == kFamousFamily) {
    const XmlRecord family = BeautyLookups::getFamousProperty(goods->id);
    itemPanel_->showItem(reward.picture, reward.name, family ? family.integer("effect") : i64{goods->amount}, 1);
  } else {
    itemPanel_->showItem(reward.picture, reward.name, reward.amount, 0);
  }
}

void CCIntegralShopDialog::exchange() {
  const auto goods = selected_ ? goodsOf(*selected_) : std::nullopt;
  if (!goods || goods->sold || !hasPoints(goods->price)) return;
  const std::string what = goods->reward.amount > 1 ? goods->reward.text() : goods->reward.name;
  question(this, {.text = gameText("dialog.shop.integral.buyNotice", goods->price, what),
                  .z = 2048,
                  .yes = [this, id = *selected_](bool) { buy(id); }});
}

// The offer may have been renewed while the question stood.
void CCIntegralShopDialog::buy(u32 goodsId) {
  const auto goods = goodsOf(goodsId);
  if (!goods || goods->sold) return;
  askThen(this, Packet_C2S_ShopItemIntergateBuy::of(goodsId), [this] { bought(); });
}

void CCIntegralShopDialog::bought() {
  auto& shop = G::s_shopItemIntegateInfo;
  if (auto* offer = findBy(shop.shopItems, &ShopItemInfo::shopItemId, G::s_shopItemIntegateBuy.goodsId))
    offer->bought = 1;
  shop.points = G::s_shopItemIntegateBuy.points;
  createItemInfo();
  toast("pay.text19", kToastGreen);
}

void CCIntegralShopDialog::refreshGoods() {
  if (!hasOffer_) return;
  auto pay = [unasked = dontAskAgain(kRefreshQuestion)] {
    if (!hasPoints(refreshPrice())) return;
    if (unasked) toast("-" + std::to_string(refreshPrice()) + gameText("dialog.shop.integral"), kToastYellow);
    Packet_C2S_ShopItemIntergateRefresh().send();
  };
  spend(this,
        {.kind = kRefreshQuestion,
         .purse = Spend::kOwnTest,
         .pay = pay,
         .box = {.z = 100031, .caption = "wifeandson.nonoitce222"},
         .fill = [](CCOKDialog& box) { box.costNotice1("dialog.shop.refreshItems", refreshPrice(), kPointsUnit); },
         .assignsTick = true});
}

static const Door kDoor = door<CCIntegralShopDialog>("CCIntegralShopDialog");

}  // namespace activity
