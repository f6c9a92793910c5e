#include "shops/jars/jar_rules.h"

#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/rules.h"

namespace shops::jars {
namespace {

constexpr Price kHit{.base = 10, .step = 5, .cap = 50};
constexpr int kDiscountId = 26;
constexpr size_t kWinsKept = 5;

int discounted(i64 price) { return GlobelValue::s_getDiscountedValue(kDiscountId, price); }

int byPercent(int price) {
  const u32 percent = GlobelValue::jarInfo.pricePercent;
  return percent >= 1 && percent <= 99 ? i64{price} * percent / 100 : price;
}

}  // namespace

int hitPrice() { return byPercent(discounted(kHit.at(GlobelValue::jarInfo.paidHits))); }

int bombPrice(int standing) {
  const auto& info = GlobelValue::jarInfo;
  const i64 oneByOne = kHit.sum(info.paidHits, std::max<i64>(i64{standing} - info.freeHits, 0));
  return discounted(byPercent(int(float(oneByOne) * 0.85f)));
}

void countHit() {
  auto& info = GlobelValue::jarInfo;
  info.freeHits > 0 ? --info.freeHits : ++info.paidHits;
}

Protocol::PlayJarRecord winOf(XmlRecord reward) {
  const u32 factor = reward.integer("multiplyLv") == 1 ? player::cityLevel() : 1;
  return {player::name(), u32(reward.integer("costType")), reward.integer("value") * factor};
}

void noteOwnWin(const Protocol::PlayJarRecord& win) {
  auto& wins = GlobelValue::myJarRecords;
  wins.push_back(win);
  if (wins.size() > kWinsKept) wins.pop_front();
}

}  // namespace shops::jars
