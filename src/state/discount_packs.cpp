#include "state/discount_packs.h"

#include "config/texts.h"
#include "platform/log.h"
#include "protocol/shop.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace {

using Pack = DiscountPacks::Pack;

i32 leftOf(i32 total, u32 gone) { return std::max<i64>(i64{total} - gone, 0); }

void deduct(std::vector<Pack>& packs, const std::vector<Protocol::DiscountGift>& gone, i32 Pack::*total,
            i32 Pack::*left) {
  for (Pack& pack : packs) pack.*total = pack.*left;
  for (size_t place = 0; place < gone.size(); ++place) {
    // Servers number the packs from 1 or from 0.
    const size_t index = gone[place].giftId == place + 1 ? place : gone[place].giftId;
    if (index < packs.size()) packs[index].*left = leftOf(packs[index].*left, gone[place].count);
  }
}

}  // namespace

DiscountPacks::DiscountPacks() : packs_(GlobelValue::s_activityDiscountShopItems) {}

bool DiscountPacks::replaced() const {
  const auto same = [](const Pack& a, const Pack& b) {
    return std::tie(a.price, a.discount, a.name, a.bag, a.reward) ==
           std::tie(b.price, b.discount, b.name, b.bag, b.reward);
  };
  return !std::ranges::equal(packs_, GlobelValue::s_activityDiscountShopItems, same);
}

void DiscountPacks::takeCounts() {
  deduct(packs_, GlobelValue::s_discountshopinfo.gifts, &Pack::stockTotal, &Pack::limitNum);
  deduct(packs_, GlobelValue::s_discountshopgiftbuynum.gifts, &Pack::allowanceTotal, &Pack::count);
}

std::optional<int> DiscountPacks::takeSold() {
  const auto& answer = GlobelValue::s_discountshopgiftbuy;
  if (answer.giftIndex >= packs_.size()) return std::nullopt;
  Pack& pack = packs_[answer.giftIndex];
  pack.limitNum = leftOf(pack.stockTotal, answer.soldInAll);
  return answer.giftIndex;
}

std::optional<int> DiscountPacks::takeBought() {
  const auto& answer = GlobelValue::s_discountshopgiftbuytotalnum;
  if (answer.giftIndex >= packs_.size()) return std::nullopt;
  Pack& pack = packs_[answer.giftIndex];
  pack.count = leftOf(pack.allowanceTotal, answer.boughtByPlayer);
  return answer.giftIndex;
}

std::string DiscountPacks::pictureOf(const Pack& pack) { return strf("Image/Item/LB%03lld.png", pack.bag + 3LL); }

std::string DiscountPacks::refusal(const Pack& pack) {
  if (player::cityLevel() < pack.level) return gameText("discountshop.text07", pack.level);
  if (player::vip() < pack.viplevel) return gameText("discountshop.text06", pack.viplevel);
  if (player::gold() < pack.price) return gameText("rich.label.goldNotEnough");
  return {};
}
