#include "protocol/activity_schedule.h"
#include "protocol/requests/shops.h"
#include "protocol/shop.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/activity_page.h"
#include "ui/items/pack_cells.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace activity {
namespace {

constexpr const char* kShelves = "UI/a/a1205.png";
constexpr int kColumns = 3, kRowsShown = 2, kRowHeight = 158, kQuestionZ = 1000;
constexpr Vec kRefusalAt{400, 160};

// `cut` counts from the picture's top.
Sprite* sliceOfShelves(Node* parent, Rect cut, Vec at, Vec anchor, int z = 0) {
  Sprite* slice = picture(parent, kShelves, at, anchor, z);
  slice->setTextureRect(cut);
  return slice;
}

// Gift packs below their price, for as long as the activity and the stocks last.
class NewActivityDiscountShop : public NewActivityDialogBaseEx<NewActivityDiscountShop> {
 public:
  void addDownloadFiles() override {
    withFiles(this, {{"UI/a/a23.png", kShelves}}, &NewActivityDiscountShop::resCheck);
  }

  void resCheck(bool ok, int) override {
    if (!loaded(this, ok, Fail::Remove)) return;
    ask(this, Packet_C2S_DiscountShopInfo(), {DiscountPacks::kStocksAnswer, DiscountPacks::kAllowancesAnswer},
        &NewActivityDiscountShop::waitDiscountShopInfo);
  }

  void waitDiscountShopInfo(float) {
    if (!take(this, {DiscountPacks::kStocksAnswer, DiscountPacks::kAllowancesAnswer})) return;
    packs_ = {};
    packs_.takeCounts();
    removeAllChildren();
    initUI();
  }

  // A new round has other packs, and they are bought by their places.
  void waitNewRound(float) {
    if (take<Packet_TEMP_ActivityInfo>(this) && packs_.replaced()) resCheck(true, 0);
  }

  void initUI() override {
    Node* area = add(make<Node>(), {});
    area->setAnchor(kCentre);
    area->setContentSize(spriteOf(kShelves)->contentSize());
    addShelves(area);
    addTitleBar(area);
    for (int index = 0; index < packs_.count(); ++index) ResetShopitem(index);
    add(make<PackPeek>(packs_, buttons_), {}, PackPeek::kZ);
    watchAnswers<Packet_S2C_DiscountShopGiftBuy>(this, &NewActivityDiscountShop::waitItemBuy);
    watchAnswers<Packet_S2C_DiscountShopGiftBuyTotalNum>(this, &NewActivityDiscountShop::waitItemsBuyInfo);
    watchAnswers<Packet_TEMP_ActivityInfo>(this, &NewActivityDiscountShop::waitNewRound);
  }

  void onShown() override {
    if (!buttons_) return;
    showGold();
    for (int index = 0; index < packs_.count(); ++index) ResetShopitem(index);  // his VIP level may have risen
  }

  void ItemBuy(Object* sender) {
    const int index = static_cast<Node*>(sender)->tag();
    if (const std::string why = DiscountPacks::refusal(packs_[index]); !why.empty())
      return toast(why, kToastRed, kRefusalAt);
    const auto buy = [this, index](bool) {
      if (!packs_.replaced()) buyPack(packs_, index);
    };
    // It closes with the packs.
    question(buttons_, {.text = gameText("discountshop.text05", packs_[index].price), .z = kQuestionZ, .yes = buy});
  }

  void waitItemBuy(float) {
    if (!take<Packet_S2C_DiscountShopGiftBuy>(this)) return;
    showGold();
    if (const auto index = packs_.takeSold()) ResetShopitem(*index);
  }

  void waitItemsBuyInfo(float) {
    if (!take<Packet_S2C_DiscountShopGiftBuyTotalNum>(this)) return;
    if (const auto index = packs_.takeBought()) ResetShopitem(*index);
  }

 private:
  void addShelves(Node* area) {
    const auto [width, height] = area->contentSize();
    const int rows = std::max((packs_.count() + kColumns - 1) / kColumns, kRowsShown);
    contentHeight_ = (rows - kRowsShown) * kRowHeight + height;
    auto* view = area->add(CCScrollViewFix::create({600, 350}), {0, 10}, 2);
    view->setDirection(ScrollView::kVertical);
    view->setContentSize({600, contentHeight_});
    sliceOfShelves(view, {0, 30, width, height - 30}, {0, contentHeight_}, kTopLeft);
    for (int row = kRowsShown; row < rows; ++row)
      sliceOfShelves(view, {0, 190, width, height / 2}, {0, contentHeight_ - row * kRowHeight - 190}, kBottomLeft);
    buttons_ = listMenu(view, 111);
    view->scrollToStart();
  }

  void addTitleBar(Node* area) {
    const float middle = area->width() / 2;
    Sprite* bar = sliceOfShelves(area, {0, 0, area->width(), 100}, {middle, area->height() - 50}, kCentre, 1);
    Label* title = label(bar, "discountshop.text02", {middle - 50, 85}, 16, {255, 255, 176}, kCentre, 11);
    countdown(
        textBlock(title, {}, {title->width() + 110, title->height() / 2}, 16, {0, 255, 48}, {200, 0, Align::Left}),
        [] { return GlobelValue::s_activityDiscountShop.getLeftTime(); }, shortClockText);
    gold_ = label(picture(bar, "d906.png", {500, 85}, kCentre, 100), {}, {35, 8}, 16, {255, 255, 0}, kLeft);
    showGold();
  }

  void showGold() {
    if (gold_) gold_->setText(std::to_string(player::gold()));
  }

  void ResetShopitem(int index) {
    buttons_->removeChildByTag(index);
    buttons_->add(createShopItem(packs_[index]),
                  {index % kColumns * 200 + 120, contentHeight_ - index / kColumns * kRowHeight - 150}, 1, index);
  }

  MenuItem* createShopItem(const DiscountPacks::Pack& pack) {
    MenuItem* item = packButton(pack, {this, &NewActivityDiscountShop::ItemBuy});
    std::string need;
    if (player::vip() < pack.viplevel) {
      need = gameText("discountshop.text11", pack.viplevel);
    } else if (player::cityLevel() < pack.level) {
      need = gameText("discountshop.text12", pack.level);
    }
    if (!need.empty()) label(item, need, {item->width() / 2, 102}, 13, {0, 255, 0}, kCentre, 111);
    return item;
  }

  DiscountPacks packs_;
  Menu* buttons_ = nullptr;
  Label* gold_ = nullptr;
  float contentHeight_ = 0;
};

const Door kDoor = activityPage<NewActivityDiscountShop>("NewActivityDiscountShop");

}  // namespace
}  // namespace activity
