#include "activity/borrow_arrows/count_choosers.h"
#include "activity/borrow_arrows/voyages.h"
#include "protocol/borrow_arrows.h"
#include "protocol/requests/mini_games.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/credit_pages.h"
#include "ui/items/etch_popup.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/stretched.h"

namespace activity {

namespace {

using namespace Protocol;
using Good = GlobelValue::LoadBorrowArrowsStoreItem;

enum Category { kItems = 1, kResources, kEtchings, kFamilies, kSkillCards, kDrawings };
constexpr int kLeftTag = 666, kChooserZ = 2261, kPerRow = 6;
constexpr i64 kMostPrestige = 999999, kMostAtOnce = 100;
constexpr float kCell = 100, kHeader = 50, kIconWidth = 72;
constexpr Size kListView{600, 340};
constexpr Vec kListAt{12, 56}, kPanelAt{632, 56};

// By its place in the activity's list, which alone tells two offers of one reward apart.
struct GoodKey {
  int category = 0, index = -1;
};

const Good* getBorrowItem(GoodKey key) {
  auto page = GlobelValue::s_borrowArrowsStoreMap.find(key.category);
  return page == GlobelValue::s_borrowArrowsStoreMap.end() ? nullptr
                                                           : findBy(page->second, &Good::exchangeId, key.index);
}

i64 balance() { return GlobelValue::s_borrowsArrowsExchangeInfos.points; }

i64 getMaxExchangeNum(const Good& good) {
  const i64 left = std::min<i64>(good.remaining, kMostAtOnce);
  return good.cost > 0 ? std::min(left, balance() / good.cost) : left;
}

// The key of what speaks against the exchange, or null.
const char* refusalOf(const Good& good, int category) {
  if (category == kResources && good.rewardId == cost_type::kPrestige && player::prestige() > kMostPrestige)
    return "cities.battle.text150";
  if (balance() < good.cost) return "borrow.arrow.text2";
  if (among(category, {kItems, kDrawings}) && player::bagUsed() >= player::bagSize()) return "cities.battle.text89";
  return good.remaining > 0 ? nullptr : "borrow.arrow.noleft";
}

std::string pictureOf(const Good& good, int category) {
  if (category != kEtchings) return good.iconPath;
  const XmlRecord etch = CCDataTools::getEtchXmlInfo(good.rewardId, good.thingId);
  return etch ? "Image/Item/" + etch.text("icon") : "";
}

float heightOf(const std::vector<Good>& goods) {
  return goods.empty() ? 0 : kHeader + kCell * ((goods.size() + kPerRow - 1) / kPerRow);
}

// Asks how many of a good the player wants.
class CCExchangeDialogEg : public ArrowCountChooser {
 public:
  CCExchangeDialogEg(const Good& good, Callback<i64> ok)
      : ArrowCountChooser({.most = [good] { return getMaxExchangeNum(good); },
                           .line =
                               [good](i64 n) {
                                 return gameText("borrow.arrow.exchange", good.cost * n, good.name,
                                                 good.rewardCount * n);
                               },
                           .ok = [ok](i64 n) { ok(n); }}) {}
};

// The shop in which the points for borrowed arrows are spent.
class CCBorrowArrowExchangeDialog : public ModalLayer {
 public:
  CCBorrowArrowExchangeDialog() {
    withFiles(this,
              {{"UI/a/a145.png", "UI/a/a318.png", "UI/a/a113.png", "UI/a/a200.png", "UI/a/a542_01_1.png",
                "UI/a/a1020_1.png", "UI/a/a640.png", "UI/a/a409.png", "UI/a/a111.png"}},
              &CCBorrowArrowExchangeDialog::resCheck);
  }

  void menuCloseCallback(Object* sender) override {
    if (Voyages::pThis) Voyages::pThis->updateInfos();
    ModalLayer::menuCloseCallback(sender);
  }

 private:
  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    const Size ground = spriteOf("UI/a/a200.png")->contentSize();
    addFrame({.back = "UI/a/a1020_1.png", .closeAt = ground.corner() + Vec{140, 55}});
    picture(this, "UI/a/a200.png", kScreenCentre);
    label(this, "borrow.arrow.military.exchage", {400, 220 + ground.height / 2}, 16, kPaleYellow);
    ask(this, Packet_C2S_BorrowArrows_Exchange_Infos(), &CCBorrowArrowExchangeDialog::waitResponse);
  }

  void waitResponse(float) {
    if (!take<Packet_S2C_Borrow_Arrows_ExchangeInfo>(this)) return;
    balance_ = addPlate(44, "borrow.arrow.military.exploit", std::to_string(balance()), kYellow);
    price_ = addPlate(17, "cities.battle.text84", "00", {0, 255, 204});
    button(menu, {.looks = "c48", .text = "cities.battle.text85", .at = {700, 30}, .size = 16},
           {this, &CCBorrowArrowExchangeDialog::menuBuyCallback});
    panels_ = {add(make<ItemInfoPanel>(), kPanelAt), add(make<CCEtchInfoPanel>(false, false), kPanelAt),
               add(make<CCEXInfoPanel>("shop.res.num"), kPanelAt)};
    panels_.item->setIsShopUse(true);
    panels_.show({});
    watchAnswers<Packet_S2C_Borrow_Arrows_Back>(this, &CCBorrowArrowExchangeDialog::waitCatch);
    // The cards must not keep touches from the close button, which lies on their corner.
    menu->setPriority(0);
    addGoods();
  }

  // An automatic run goes on meanwhile.
  void waitCatch(float) {
    if (take<Packet_S2C_Borrow_Arrows_Back>(this)) balance_->setText(std::to_string(balance()));
  }

  Label* addPlate(float y, const char* caption, std::string value, Colour colour) {
    Sprite* plate = picture(this, "UI/a/a542_01_1.png", {158, y});
    label(plate, caption, {40, plate->height() / 2}, 16, kPaleYellow);
    return label(plate, std::move(value), {148, plate->height() / 2}, 16, colour);
  }

  void addGoods() {
    const auto& pages = GlobelValue::s_borrowArrowsStoreMap;
    float top = 0;
    for (const auto& [category, goods] : pages) top += heightOf(goods);
    top = std::max(top, kListView.height);
    picture(this, "UI/a/a200.png", kListAt, kBottomLeft);
    Node* content = ScrollViewControl::scrollLayerCreate(this, kListView, {kListView.width, top}, kListAt + Vec{5, 10},
                                                         ScrollView::kVertical);
    Menu* buttons = listMenu(content);
    for (const auto& [category, goods] : pages) {
      if (goods.empty()) continue;
      Sprite* header = picture(content, "UI/a/a640.png", {0, top}, kTopLeft);
      label(header, gameText(strf("exchange.military.text%d", category)), header->contentSize().centre() - Vec{0, 2},
            16, {255, 255, 176});
      for (int i = 0; i < int(goods.size()); ++i) {
        addGood(buttons, goods[i], category, Vec{20, top - kHeader} + Grid{kPerRow, kCell, kCell}.at(i));
      }
      top -= heightOf(goods);
    }
    if (auto items = pages.find(kItems); items != pages.end() && !items->second.empty()) {
      menuItemCallback({kItems, items->second.front().exchangeId});
    }
  }

  void addGood(Menu* buttons, const Good& good, int category, Vec at) {
    const std::string file = pictureOf(good, category);
    if (file.empty()) return;
    const GoodKey key{category, good.exchangeId};
    auto* item =
        make<SpriteItem>(iconOf(file), nullptr, nullptr, TapCallback{this, [this, key] { menuItemCallback(key); }});
    item->setAnchor(kTopLeft);
    fitWidth(item, kIconWidth);
    item->add(labelOf(std::to_string(good.remaining), 16), item->contentSize().corner() * 0.2f, 2, kLeftTag)
        ->setScale(1 / item->scale());
    buttons_[key.index] = buttons->add(item, at);
  }

  void menuItemCallback(GoodKey key) {
    const Good* good = getBorrowItem(key);
    if (!good || !buttons_[key.index]) return;
    moveCreditHighlight(buttons_[chosen_.index], buttons_[key.index]);
    chosen_ = key;
    price_->setText(std::to_string(good->cost));
    panels_.show({});
    if (key.category == kItems) {
      panels_.item->showKind(good->rewardId);
      panels_.item->setVisible(true);
    } else if (key.category == kEtchings) {
      panels_.etch->showEtchInfo(good->rewardId, good->thingId);
    } else {
      panels_.other->show(good->iconPath, good->name, std::to_string(good->rewardCount));
    }
  }

  void menuBuyCallback() {
    const Good* good = getBorrowItem(chosen_);
    if (!good) return;
    if (const char* refusal = refusalOf(*good, chosen_.category)) return toast(refusal);
    if (!among(chosen_.category, {kResources, kSkillCards})) return onExchangeOk(1);
    showOnScene(make<CCExchangeDialogEg>(*good, Callback<i64>{this, &CCBorrowArrowExchangeDialog::onExchangeOk}),
                kChooserZ);
  }

  void onExchangeOk(i64 count) {
    const Good* good = getBorrowItem(chosen_);
    if (!good || good->remaining <= 0) return toast("borrow.arrow.noleft");
    askThen(this, Packet_C2S_BorrowArrows_Exchange_Award::of(chosen_.index, count),
            [this, key = chosen_, count] { showExchanged(key, count); }, {.layer = true});
  }

  void showExchanged(GoodKey key, i64 count) {
    balance_->setText(std::to_string(balance()));
    const Good* good = getBorrowItem(key);
    if (!good) return;
    toast(gameText("cities.battle.text97", good->name, count * good->rewardCount), kToastGreen);
    buttons_[key.index]->child<Label>(kLeftTag)->setText(std::to_string(good->remaining));
  }

  GoodKey chosen_;
  std::map<int, Node*> buttons_;  // by the good's index
  CreditPanels panels_;
  Label *balance_{}, *price_{};
};

const Door kDoor = door<CCBorrowArrowExchangeDialog>("CCBorrowArrowExchangeDialog");

}  // namespace

}  // namespace activity
