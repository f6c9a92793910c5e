#include "protocol/activity_schedule.h"
#include "protocol/requests/shops.h"
#include "shops/parts.h"
#include "state/discount_packs.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"
#include "ui/kit/list.h"
#include "ui/kit/rules.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace shops {
namespace {

using Pack = DiscountPacks::Pack;

constexpr int kColumns = 3, kRowHeight = 150, kRowsShown = 2, kPictureTag = 10;
constexpr Rect kShelves{100, 45, 600, 340};
constexpr Vec kFirstPack{220, 230}, kRefusalAt{400, 160}, kRewardsAt{400, 140};
constexpr Colour kSoldOutShade{105, 105, 105};

std::vector<Reward> contentsOf(const Pack& pack) {
  std::vector<Reward> all;
  for (const std::string& written : pack.reward) {
    for (const Reward& reward : rewards(written)) all.push_back(reward);
  }
  return all;
}

// Tells of touches without keeping them from the packs' buttons and the scrolling.
class TouchWatcher : public Node {
 public:
  TouchWatcher(Callback<Vec> began, Callback<> ended) : began_(std::move(began)), ended_(std::move(ended)) {
    claimTouches(0, false);
  }
  bool onTouchBegan(const Touch& touch) override {
    began_(touch.location);
    return true;
  }
  void onTouchEnded(const Touch&) override { ended_(); }
  void onTouchCancelled(const Touch&) override { ended_(); }

 private:
  Callback<Vec> began_;
  Callback<> ended_;
};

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
    gold_ = label(picture(background, "d906.png", {575, top - 60}), {}, {35, 8}, 16, kBrightYellow, kLeft);
    showGold();
    addShelves();
    schedule(&CCDiscountShopDialog::countLeftime, 1);
    ask(this, Packet_C2S_DiscountShopInfo(), {DiscountPacks::kStocksAnswer, DiscountPacks::kAllowancesAnswer},
        &CCDiscountShopDialog::waitShopInfo);
  }

  void countLeftime(float) {
    if (secondsLeft() < 0) return removeFromParent();
    time_->setText(shortClockText(secondsLeft()));
  }

  void waitShopInfo(float) {
    if (!take(this, {DiscountPacks::kStocksAnswer, DiscountPacks::kAllowancesAnswer})) return;
    packs_.takeCounts();
    for (int index = 0; index < packs_.count(); ++index) ResetShopitem(index);
    watchAnswers(this, {DiscountPacks::kBoughtAnswer}, &CCDiscountShopDialog::waitItemLeftInfo, 0.1f);
  }

  void ItemBuy(Object* sender) {
    if (buying_) return;
    const Pack& pack = packs_[wanted_ = static_cast<Node*>(sender)->tag()];
    if (const std::string why = DiscountPacks::refusal(pack); !why.empty()) return toast(why, kToastRed, kRefusalAt);
    question(this, {.text = gameText("discountshop.text05", pack.price), .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void onOk(bool) override {
    // A purchase that the gold doesn't cover gets no answer, so the packs soon come back to life.
    ask(this, Packet_C2S_DiscountShopGiftBuy::of(wanted_), {DiscountPacks::kSoldAnswer},
        &CCDiscountShopDialog::waitItemBuy, {.busy = &buying_, .giveUp = 5});
  }

  void waitItemBuy(float) {
    if (!take(this, {DiscountPacks::kSoldAnswer})) return;
    showGold();
    const auto index = packs_.takeSold();
    if (!index) return;
    ResetShopitem(*index);
    const auto contents = contentsOf(packs_[*index]);
    if (!contents.empty()) toast("discountshop.text08", kToastGreen, kRewardsAt);
    for (const Reward& reward : contents)
      toast(gameText("dialog.appoint.text15") + lineOf(reward), kToastGreen, kRewardsAt);
  }

  void waitItemLeftInfo(float) {
    if (!take(this, {DiscountPacks::kBoughtAnswer})) return;
    if (const auto index = packs_.takeBought()) ResetShopitem(*index);
  }

 private:
  static i64 secondsLeft() { return GlobelValue::s_activityDiscountShop.endTime - now(); }

  static std::string lineOf(const Reward& reward) {
    const auto texts = CCDataTools::getRewardIconPathAndNameAndCount1(reward.type, reward.id, reward.count);
    return texts[1] + "*" + texts[2];
  }

  void showGold() { gold_->setText(std::to_string(player::gold())); }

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
    add(make<TouchWatcher>(Callback<Vec>{this, [this](Vec point) { ShowBagContent(point); }},
                           Callback<>{this, [this] { hideContents(); }}),
        {}, 1);
  }

  void ResetShopitem(int index) {
    buttons_->removeChildByTag(index);
    buttons_->add(createShopItem(packs_[index]),
                  kFirstPack + Vec{185 * (index % kColumns), -kRowHeight * (index / kColumns)}, 10, index);
  }

  MenuItem* createShopItem(const Pack& pack) {
    MenuItem* item = button(nullptr, {{"c68_1.png", "c68_2.png", "c68_1.png"}}, {this, &CCDiscountShopDialog::ItemBuy});
    picture(item, "d906.png", {30, 30});
    label(item, std::to_string(DiscountPacks::fullPrice(pack)), {80, 39}, 14, kSand);
    label(item, std::string("------"), {80, 39}, 14, kBrightYellow);
    label(item, std::to_string(pack.price), {80, 23}, 16, kBrightYellow);
    Sprite* bag = item->add(iconOf(DiscountPacks::pictureOf(pack)), {75, 115}, 0, kPictureTag);
    bag->setScale(0.85f);
    Sprite* badge = picture(item, "d1051.png", {18, 125}, kCentre, 10);
    label(badge, std::to_string(pack.discount), {15, 40}, 18, kBrightYellow);
    label(badge, "discountshop.text04", {15, 20}, 18, kBrightYellow);

    if (DiscountPacks::soldOut(pack)) {
      for (Node* part : std::initializer_list<Node*>{item, bag, badge}) part->setColour(kSoldOutShade);
      picture(item, "d1050.png", {75, 90}, kCentre, 11);
      item->setEnabled(false);
      return item;
    }
    Sprite* counts = picture(item, "d1063.png", {73, 75}, kCentre, 1);
    const Vec middle = counts->contentSize().centre();
    label(counts, gameText("discountshop.text09", pack.limitNum, pack.stockTotal), middle + Vec{0, 10}, 14,
          {255, 255, 51});
    label(counts, gameText("discountshop.text10", pack.count, pack.allowanceTotal), middle - Vec{0, 10}, 14,
          {255, 255, 51});
    return item;
  }

  void ShowBagContent(Vec screenPoint) {
    hideContents();
    if (!shownByScrollViews(*buttons_, screenPoint)) return;
    for (Node* item : buttons_->children()) {
      const Node* bag = item->childByTag(kPictureTag);
      if (bag->containsWorldPoint(screenPoint))
        return addContents(packs_[item->tag()], fromWorld(screenPoint), bag->width());
    }
  }

  void addContents(const Pack& pack, Vec touched, float width) {
    const auto contents = contentsOf(pack);
    Node* popUp = NineSlice::fromFile("UI/a/a23.png");
    if (!popUp) popUp = make<Node>();
    popUp->setContentSize({width, 22.f * contents.size() + 20});
    float y = popUp->height() - 21;
    for (const Reward& reward : contents) label(popUp, lineOf(reward), {width / 2, std::exchange(y, y - 22)}, 14);
    contents_ = add(popUp, touched - Vec{90, 40}, 2000);
  }

  void hideContents() {
    if (contents_) contents_->removeFromParent();
  }

  DiscountPacks packs_;
  int wanted_ = 0;
  bool buying_ = false;
  Menu* buttons_ = nullptr;
  Label *time_ = nullptr, *gold_ = nullptr;
  Weak<Node> contents_;
};

const Door kDoor = door<CCDiscountShopDialog>("CCDiscountShopDialog");

}  // namespace
}  // namespace shops
