#include "protocol/activity_schedule.h"
#include "protocol/requests/shops.h"
#include "protocol/shop.h"
#include "shops/parts.h"
#include "state/discount_packs.h"
#include "state/globel_value.h"
#include "ui/items/pack_cells.h"
#include "ui/kit/countdown.h"
#include "ui/kit/follow.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace shops {
namespace {

using Pack = DiscountPacks::Pack;

constexpr int kColumns = 3, kRowHeight = 150, kRowsShown = 2;
constexpr Rect kShelves{100, 45, 600, 340};
constexpr Vec kFirstPack{220, 230}, kRefusalAt{400, 160};

// Sells gift packs below their price while the activity runs.
class CCDiscountShopDialog : public ModalLayer, public OnOk {
 public:
  CCDiscountShopDialog() {
    withFiles(this, {{"UI/a/a23.png", "UI/a/a863.png", "UI/a/a863_{0..2}.png", "Image/Item/LB{003..008}.png"}},
              &CCDiscountShopDialog::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    picture(this, "UI/a/a863_0.png", kScreenCentre);
    addFrame({.back = "UI/a/a413.png", .closeInset = 22});
    const float middle = background->width() / 2, top = background->height();
    picture(background, "UI/a/a863.png", background->contentSize().centre());
    picture(background, "UI/a/a863_1.png", {-50, 0}, kBottomLeft, 2);
    label(background, "discountshop.text01", {middle, top - 20}, 18, kSand);
    label(background, "discountshop.text02", {middle - 40, top - 60}, 16, kSand);
    time_ =
        label(background, shortClockText(std::max<i64>(secondsLeft(), 0)), {middle + 60, top - 60}, 16, {0, 255, 48});
    follow(label(picture(background, "d906.png", {575, top - 60}), {}, {35, 8}, 16, kBrightYellow, kLeft),
           [] { return std::to_string(player::gold()); });
    addShelves();
    schedule(&CCDiscountShopDialog::countLeftime, 1);
    pollUntil(
        this, [this] { return packs_.replaced(); }, [this] { openAnew(); });
    ask(this, Packet_C2S_DiscountShopInfo(), {DiscountPacks::kStocksAnswer, DiscountPacks::kAllowancesAnswer},
        &CCDiscountShopDialog::waitShopInfo);
  }

  void openAnew() {
    removeFromParent();
    openWindow("CCDiscountShopDialog", {.z = z()});
  }

  void countLeftime(float) {
    if (secondsLeft() < 0) return removeFromParent();
    time_->setText(shortClockText(secondsLeft()));
  }

  void waitShopInfo(float) {
    if (!take(this, {DiscountPacks::kStocksAnswer, DiscountPacks::kAllowancesAnswer})) return;
    packs_.takeCounts();
    for (int index = 0; index < packs_.count(); ++index) ResetShopitem(index);
    watchAnswers<Packet_S2C_DiscountShopGiftBuy>(this, &CCDiscountShopDialog::waitItemBuy);
    watchAnswers<Packet_S2C_DiscountShopGiftBuyTotalNum>(this, &CCDiscountShopDialog::waitItemLeftInfo, 0.1f);
  }

  void ItemBuy(Object* sender) {
    const Pack& pack = packs_[wanted_ = static_cast<Node*>(sender)->tag()];
    if (const std::string why = DiscountPacks::refusal(pack); !why.empty()) return toast(why, kToastRed, kRefusalAt);
    question(this, {.text = gameText("discountshop.text05", pack.price), .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void onOk(bool) override { buyPack(packs_, wanted_); }

  void waitItemBuy(float) {
    if (!take<Packet_S2C_DiscountShopGiftBuy>(this)) return;
    if (const auto index = packs_.takeSold()) ResetShopitem(*index);
  }

  void waitItemLeftInfo(float) {
    if (!take<Packet_S2C_DiscountShopGiftBuyTotalNum>(this)) return;
    if (const auto index = packs_.takeBought()) ResetShopitem(*index);
  }

 private:
  static i64 secondsLeft() { return GlobelValue::s_activityDiscountShop.endTime - now(); }

  void addShelves() {
    const int hiddenRows = std::max((packs_.count() + kColumns - 1) / kColumns - kRowsShown, 0);
    const float hidden = hiddenRows * kRowHeight;
    Node* content = ScrollViewControl::scrollLayerCreate(
        this, kShelves.size(), {kShelves.width, kShelves.height + hidden}, kShelves.origin(), ScrollView::kVertical);
    buttons_ = listMenu(content);
    buttons_->setPosition(Vec{0, hidden} - kShelves.origin());
    auto* view = content->ancestor<ScrollView>();
    view->setBounces(false);
    if (hiddenRows > 0) {
      Sprite* more = picture(this, "c344_2.png", {400, 30}, kCentre, 1);
      view->onScroll = {more, [more](ScrollView* scrolled) { more->setVisible(scrolled->contentOffset().y < 0); }};
    }
    add(make<PackPeek>(packs_, buttons_), {}, PackPeek::kZ);
  }

  void ResetShopitem(int index) {
    buttons_->removeChildByTag(index);
    buttons_->add(packButton(packs_[index], {this, &CCDiscountShopDialog::ItemBuy}),
                  kFirstPack + Vec{185 * (index % kColumns), -kRowHeight * (index / kColumns)}, 10, index);
  }

  DiscountPacks packs_;
  int wanted_ = 0;
  Menu* buttons_ = nullptr;
  Label* time_ = nullptr;
};

const Door kDoor = door<CCDiscountShopDialog>("CCDiscountShopDialog");

}  // namespace
}  // namespace shops
