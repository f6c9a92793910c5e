#include "protocol/requests/shops.h"
#include "protocol/shop.h"
#include "shops/parts.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/flows/shop_renewal.h"
#include "ui/kit/rules.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/stretched.h"

using namespace Protocol;

namespace shops {
namespace {

constexpr u32 kListAnswer = Packet_S2C_ShopItemInfo::kId, kBoughtAnswer = Packet_S2C_ShopItemBuy::kId;
enum Tag { kBuy = 1, kRefresh = 2, kBoughtMark = 999 };
constexpr int kRefreshQuestion = 64, kRefreshDiscount = 36;
constexpr int kFirstEtch = 29, kLastEtch = 31, kFamily = 32;
constexpr i64 kWan = 10'000;

struct Currency {
  const char* sign;
  float signScale;
  Colour colour;
  i64 (*held)();
  const char *lackText, *priceText;
};

Currency currencyOf(XmlRecord goods) {
  switch (goods.integer("buyType")) {
    case cost_type::kSilver:
      return {"d906_2.png", 1, kWhite, player::silver, "dialog.shop.moneyIsNotEnough", "dialog.shop.costMoney"};
    case cost_type::kFood:
      return {"Image/jl004.jpg", 0.2f, kWhite, player::food, "seatrade.nofoodleft", "dialog.shop.food.text02"};
    default: return {"d906.png", 1, kBrightYellow, player::gold, "rider.label.goldNotEnough", "dialog.shop.costGold"};
  }
}

// One entry of the server's list, as the player sees it.
struct Offer {
  explicit Offer(const ShopItemInfo& entry)
      : record(CCDataTools::getShopItemInfoById(entry.shopItemId)), type(record.integer("resourceType")) {
    const bool named = type == kItemReward || type == kFamily;
    const auto texts =
        CCDataTools::getRewardIconPathAndNameAndCount(type, named ? record.integer("value") : entry.amount);
    picture = texts[0];
    name = texts[1];
    const i64 factor = record.integer("multiplyLv") > 0 ? player::cityLevel() : 1;
    amount = entry.amount * factor;
    count = isThing(type) ? factor : amount;
  }

  std::string countText() const { return count >= kWan ? std::to_string(count / kWan) + "W" : std::to_string(count); }

  XmlRecord record;
  int type;
  std::string picture, name;
  i64 amount, count;  // of a thing the amount may be its id
};

// A few goods that the server draws anew four times a day, or for gold.
class CCNewMallDialog : public CCDialogBase1 {
 public:
  CCNewMallDialog() {
    withFiles(this, {{"UI/a/a598.png", "UI/a/a599_1_{1..2}.png", "UI/a/a599_2_{1..2}.png"}}, &CCNewMallDialog::loadRes);
  }

  void loadRes(bool ok, int) {
    if (ok) ask(this, Packet_C2S_ShopItemInfo(), &CCNewMallDialog::waitRes);
  }

  void waitRes(float) {
    if (!take(this, {kListAnswer})) return;
    Sprite* frame = picture(this, "UI/a/a598.png", {323, 223}, kCentre, 1);
    label(frame, "dialog.shop.shopList", {frame->width() / 2, 410}, 16, kPaleYellow);
    countToRenewal(label(frame, {}, {frame->width() / 2, 385}, 18, kPaleYellow),
                   [] { Packet_C2S_ShopItemInfo().send(); });
    goods_ = addMenuTo(frame, 2);
    button(menu, {"c235", "dialog.shop.buy", {250, 30}, kBuy, 18, kBrightYellow}, {this, &CCNewMallDialog::askToBuy});
    if (!GlobelValue::s_isSpecialVersion)
      button(menu, {"c47", "dialog.shop.refresh", {410, 30}, kRefresh}, {this, &CCNewMallDialog::askToRefresh});
    panel_ = addItemPanel(this, {632, 55});
    createItemInfo();
    watchAnswers(this, {kListAnswer, kBoughtAnswer}, &CCNewMallDialog::waitMsg);
  }

  void waitMsg(float) {
    if (take(this, {kBoughtAnswer})) onBought(GlobelValue::s_shopItemBuy.goodsId);
    if (take(this, {kListAnswer})) createItemInfo();
  }

 private:
  static std::vector<ShopItemInfo>& entries() { return GlobelValue::s_shopItemInfo.shopItems; }

  static const ShopItemInfo* entryOf(const Node* button) {
    for (const ShopItemInfo& entry : entries()) {
      if (button && entry.shopItemId == u32(button->tag())) return &entry;
    }
    return nullptr;
  }

  // The chosen goods stay chosen, unless there are others now.
  void createItemInfo() {
    const int former = entryOf(chosen_) ? chosen_->tag() : entries().empty() ? kNoTag : entries().front().shopItemId;
    goods_->removeAllChildren();
    chosen_ = nullptr;
    for (int i = 0; i < std::ssize(entries()); ++i) {
      MenuItem* item = createItem(entries()[i], i < 3 ? Vec{120 + 180 * i, 300} : Vec{180 * i - 420, 150});
      if (item && item->tag() == former) item->activate();
    }
  }

  MenuItem* createItem(const ShopItemInfo& entry, Vec at) {
    const Offer offer(entry);
    if (!offer.record) return nullptr;
    const Looks looks = offer.record.integer("buyType") == cost_type::kGold
                            ? Looks{"UI/a/a599_1_1.png", "UI/a/a599_1_2.png"}
                            : Looks{"UI/a/a599_2_1.png", "UI/a/a599_2_2.png"};
    MenuItem* item = button(goods_, {.looks = looks, .at = at, .tag = int(entry.shopItemId)},
                            {this, &CCNewMallDialog::menuShopItemCallback});
    const Vec middle = item->contentSize().centre();
    if (!offer.picture.empty()) item->add(fitWidth(iconOf(offer.picture), 80), middle + Vec{0, 10});
    if (offer.count > 1)
      label(item, gameText("dialog.shop.num", offer.countText()), middle + Vec{20, -20}, 16, kPaleYellow);
    const Currency currency = currencyOf(offer.record);
    picture(item, currency.sign, {40, 20}, kCentre, 1)->setScale(currency.signScale);
    label(item, offer.record.text("buyCost"), {middle.x, 20}, 14, currency.colour);
    if (entry.bought == 1) markBought(item);
    return item;
  }

  static void markBought(Node* item) {
    item->removeChildByTag(kBoughtMark);
    item->add(spriteOf("d915.png"), item->contentSize().centre() + Vec{-50, 40}, 2, kBoughtMark);
  }

  void menuShopItemCallback(Object* sender) {
    if (chosen_) chosen_->unselected();
    chosen_ = static_cast<MenuItem*>(sender);
    chosen_->selected();
    const ShopItemInfo* entry = entryOf(chosen_);
    if (!entry) return;
    const Offer offer(*entry);
    const int value = offer.record.integer("value");
    if (offer.type == kItemReward) {
      const auto attribute = [&](int type) {
        return offer.record.children("Attr").find("effectType", type).number("value");
      };
      panel_->showItem(value, 1, attribute(8), attribute(9), attribute(10), 0, 0, 0, 0);
    } else if (offer.type == kFamily) {
      panel_->showItem(offer.picture, offer.name, CCDataTools::getFamousProperty(value).integer("effect"), 1);
    } else {
      panel_->showItem(offer.picture, offer.name,
                       offer.type >= kFirstEtch && offer.type <= kLastEtch ? 1 : offer.amount, 0);
    }
  }

  void askToBuy() {
    const ShopItemInfo* entry = entryOf(chosen_);
    if (!entry || chosen_->childByTag(kBoughtMark)) return;
    const Offer offer(*entry);
    const Currency currency = currencyOf(offer.record);
    if (currency.held() < offer.record.integer64("buyCost")) return toast(currency.lackText);
    question(this,
             {.text = gameText("dialog.shop.buyNotice", gameText(currency.priceText, offer.record.text("buyCost")),
                               gameText("dialog.shop.shopItem", offer.name, offer.countText())),
              .z = 2048,
              .yes = [this, id = entry->shopItemId](bool) { buy(id); }});
  }

  void buy(u32 goodsId) {
    if (!findBy(entries(), &ShopItemInfo::shopItemId, goodsId)) return;  // replaced under the question
    const auto bought =
        std::count_if(entries().begin(), entries().end(), [](const auto& entry) { return entry.bought == 1; });
    lastGoods_ = bought + 1 >= std::ssize(entries());
    Packet_C2S_ShopItemBuy::of(goodsId).send();
  }

  void onBought(u32 goodsId) {
    // After the last goods the server sends a new list, which may hold the same ones.
    if (std::exchange(lastGoods_, false)) return;
    for (ShopItemInfo& entry : entries()) {
      if (entry.shopItemId == goodsId) entry.bought = 1;
    }
    for (Node* item : goods_->children()) {
      if (u32(item->tag()) == goodsId) markBought(item);
    }
  }

  void askToRefresh() {
    spend(this, {.kind = kRefreshQuestion,
                 .price = mallRefreshPrice,
                 .pay = [] { Packet_C2S_ShopItemRefresh().send(); },
                 .box = {.z = 99999, .caption = "wifeandson.nonoitce222"},
                 .fill = [](CCOKDialog& box) { box.costNotice1("dialog.shop.refreshItems", mallRefreshPrice(), 1); },
                 .lackText = "rider.label.goldNotEnough",
                 .assignsTick = true});
  }

  Menu* goods_ = nullptr;
  MenuItem* chosen_ = nullptr;
  ItemInfoPanel* panel_ = nullptr;
  bool lastGoods_ = false;
};

const Door kDoor = door<CCNewMallDialog>("CCNewMallDialog");

}  // namespace

i64 mallRefreshPrice() {
  const i64 full = std::min<i64>(10 * (i64{GlobelValue::s_shopItemInfo.paidRefreshes} + 1), 1'000'000);
  return std::min(GlobelValue::s_getDiscountedValue(kRefreshDiscount, full), 100);
}

}  // namespace shops
