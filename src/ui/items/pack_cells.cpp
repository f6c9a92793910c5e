#include "ui/items/pack_cells.h"

#include "config/lookups/reward_lookups.h"
#include "protocol/requests/shops.h"
#include "protocol/shop.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"
#include "ui/widgets/scroll_views.h"

namespace {

constexpr int kPictureTag = 10;
constexpr Vec kRewardsAt{400, 140};
constexpr Colour kSand{255, 255, 176}, kPriceInk{255, 255, 0}, kCountInk{255, 255, 51}, kSoldOutShade{105, 105, 105};

std::vector<std::string> contentsOf(const DiscountPacks::Pack& pack) {
  std::vector<std::string> lines;
  for (const std::string& written : pack.reward) {
    for (const Reward& reward : rewards(written)) {
      const auto texts = RewardLookups::getRewardIconPathAndNameAndCount1(reward.type, reward.id, reward.count);
      lines.push_back(texts[1] + "*" + texts[2]);
    }
  }
  return lines;
}

void toastBoughtPack(const DiscountPacks::Pack& pack) {
  const auto lines = contentsOf(pack);
  if (!lines.empty()) toast("discountshop.text08", kToastGreen, kRewardsAt);
  for (const std::string& line : lines) toast(gameText("dialog.appoint.text15") + line, kToastGreen, kRewardsAt);
}

// Lies on the scene, since he may have left the shop by then. It tells each pack: a late one comes after the next
// order.
class PackNews : public Node {
  using Bought = Protocol::Packet_S2C_DiscountShopGiftBuy;

 public:
  explicit PackNews(const DiscountPacks& packs) : packs_(packs) {
    Answers::clear(Bought::kId);
    watchAnswers<Bought>(this, &PackNews::tell);
  }

  void tell(float) {
    if (!take<Bought>(this)) return;
    const u32 bought = GlobelValue::s_discountshopgiftbuy.giftIndex;
    if (bought < u32(packs_.count())) toastBoughtPack(packs_[bought]);
  }

 private:
  DiscountPacks packs_;
};

}  // namespace

MenuItem* packButton(const DiscountPacks::Pack& pack, TapCallback tap) {
  MenuItem* item = button(nullptr, {{"c68_1.png", "c68_2.png", "c68_1.png"}}, std::move(tap));
  picture(item, "d906.png", {30, 30});
  label(item, std::to_string(DiscountPacks::fullPrice(pack)), {80, 39}, 14, kSand);
  label(item, std::string("------"), {80, 39}, 14, kPriceInk);
  label(item, std::to_string(pack.price), {80, 23}, 16, kPriceInk);
  Sprite* bag = item->add(iconOf(DiscountPacks::pictureOf(pack)), {75, 115}, 0, kPictureTag);
  bag->setScale(0.85f);
  Sprite* badge = picture(item, "d1051.png", {18, 125}, kCentre, 10);
  label(badge, std::to_string(pack.discount), {15, 40}, 18, kPriceInk);
  label(badge, "discountshop.text04", {15, 20}, 18, kPriceInk);

  if (DiscountPacks::soldOut(pack)) {
    for (Node* part : std::initializer_list<Node*>{item, bag, badge}) part->setColour(kSoldOutShade);
    picture(item, "d1050.png", {75, 90}, kCentre, 11);
    item->setEnabled(false);
    return item;
  }
  Sprite* counts = picture(item, "d1063.png", {73, 75}, kCentre, 1);
  const Vec middle = counts->contentSize().centre();
  label(counts, gameText("discountshop.text09", pack.limitNum, pack.stockTotal), middle + Vec{0, 10}, 14, kCountInk);
  label(counts, gameText("discountshop.text10", pack.count, pack.allowanceTotal), middle - Vec{0, 10}, 14, kCountInk);
  return item;
}

void buyPack(const DiscountPacks& packs, int index) {
  if (auto* former = runningScene()->child<PackNews>()) former->removeFromParent();
  runningScene()->add(make<PackNews>(packs), {});
  Protocol::Packet_C2S_DiscountShopGiftBuy::of(index).send();
}

PackPeek::PackPeek(const DiscountPacks& packs, Menu* buttons) : packs_(packs), buttons_(buttons) {
  claimTouches(0, false);
}

bool PackPeek::onTouchBegan(const Touch& touch) {
  removeAllChildren();
  if (!visibleWithAncestors() || !shownByScrollViews(*buttons_, touch.location)) return false;
  for (Node* item : buttons_->children()) {
    const Node* bag = item->childByTag(kPictureTag);
    if (!bag->containsWorldPoint(touch.location)) continue;
    ShowBagContent(item->tag(), fromWorld(touch.location), bag->width());
    return true;
  }
  return false;
}

void PackPeek::ShowBagContent(int index, Vec touched, float width) {
  const auto lines = contentsOf(packs_[index]);
  Node* popUp = NineSlice::fromFile("UI/a/a23.png");
  if (!popUp) popUp = make<Node>();
  popUp->setContentSize({width, 22.f * lines.size() + 20});
  float y = popUp->height() - 21;
  for (const std::string& line : lines) label(popUp, line, {width / 2, std::exchange(y, y - 22)}, 14);
  add(popUp, touched - Vec{90, 40});
}
