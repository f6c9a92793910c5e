#include "net/handlers/activity_content.h"

#include "config/lookups/reward_lookups.h"
#include "config/xml_data.h"
#include "platform/json_values.h"
#include "protocol/shop_auction.h"
#include "state/client_records.h"
#include "state/competition_goods.h"
#include "state/globel_value.h"

namespace Handlers {
namespace {

using G = GlobelValue;
using Json::Value;

constexpr int kItemReward = 6;
constexpr int kDrawingReward = 61;

int intAt(const Value& list, int position) { return intIn(listIn(list)[position]); }

// Visits the members of an object in the order of their names, each name read as a number.
void forNumbered(const Value& object, auto visit) {
  if (!object.isObject()) return;
  for (auto it = object.begin(); it != object.end(); ++it) visit(config::toInt(it.name()), *it);
}

G::activityMoreLoginRewardBase loginReward(int rewardKey, const Value& values) {
  G::activityMoreLoginRewardBase reward{rewardKey, 0, 0};
  for (Json::ArrayIndex i = 0; i < values.size(); ++i) {
    const Value& value = values[i];
    if (rewardKey == kItemReward) {
      if (value.isObject()) reward = {rewardKey, jsonInt(value, "id"), jsonInt(value, "level")};
    } else if (value.isArray()) {
      reward = {rewardKey, intAt(value, 1), intAt(value, 0)};
    } else {
      (i == 0 ? reward.amount : reward.id) = intIn(value);
    }
  }
  return reward;
}

Protocol::BorrowArrowAward awardOf(const Value& triple) {
  return {intAt(triple, 0), intAt(triple, 1), intAt(triple, 2)};
}

int storePageOf(int rewardType) {
  switch (rewardType) {
    case kItemReward: return 1;
    case 29:
    case 30:
    case 31: return 3;  // etchings
    case 32: return 4;  // famous families
    case 53: return 5;  // skill cards
    case kDrawingReward: return 6;
    default: return 2;
  }
}

void addArrowGoods(int position, const Value& offer) {
  const auto [type, id, count] = awardOf(jsonList(offer, "rewards")[0]);
  const auto shown = RewardLookups::getRewardIconPathAndNameAndCount(type, id, false);
  const int limit = jsonInt(offer, "exchangeCount");
  G::s_borrowArrowsStoreMap[storePageOf(type)].push_back({
      .rewardId = type == kItemReward || type == kDrawingReward ? id : type,
      .name = shown[1],
      .iconPath = shown[0],
      .rewardCount = count,
      .exchangeLimit = limit,
      .cost = jsonInt(offer, "military"),
      .exchangeId = position,
      .thingId = type == kItemReward ? -1 : id,
      .remaining = limit,
  });
}

void readGoods(CompetitionGoods::Pages& pages, std::string_view content) {
  pages.clear();
  forNumbered(parseJson(content), [&](int key, const Value& offers) {
    if (!offers.isArray()) return;
    auto& page = pages[key];
    for (int position = 0; position < int(offers.size()); ++position) {
      const Value& offer = offers[position];
      const Value& reward = jsonMember(offer, "reward");
      if (!reward.isArray()) continue;
      const auto [type, id, count] = awardOf(reward.size() == 3 ? reward : Value::nullSingleton());
      page.push_back({jsonInt(offer, "price"), jsonInt(offer, "repeatNum"), jsonInt(offer, "rank"), type, id, count,
                      key, position});
    }
  });
}

}  // namespace

void resetDiscounts() {
  constexpr int kDiscountedGoods = 28;
  for (auto& [id, discount] : G::s_activityIdAndDiscount) discount = {false, 0};  // of the kinds beyond those, too
  for (int id = 0; id < kDiscountedGoods; ++id) G::s_activityIdAndDiscount[id] = {false, 0};
}

void readDiscounts(std::string_view content) {
  resetDiscounts();
  forNumbered(parseJson(content), [](int id, const Value& percent) {
    if (isJsonInteger(percent)) G::s_activityIdAndDiscount[id] = {true, intIn(percent)};
  });
}

void readDemoteHeroes(std::string_view content) {
  const Value root = parseJson(content);
  for (const Value& heroes : listIn(root)) {
    forNumbered(heroes, [](int general, const Value& value) {
      if (isJsonInteger(value)) G::s_demoteHeroInfo[general] = intIn(value);
    });
  }
}

void readDemotePrices(std::string_view content) {
  const Value root = parseJson(content);
  if (!root.isObject()) return;
  const auto price = [&](const char* name) { return isJsonInteger(root[name]) ? intIn(root[name]) : 0; };
  G::s_demoteNeedPayNum = price("paygold");
  G::s_demoteNeedCostNum = price("costgold");
  G::s_totalGenerals.clear();
  for (const Value& generals : jsonList(root, "generallist")) {
    forNumbered(generals, [](int general, const Value&) { G::s_totalGenerals.push_back(general); });
  }
}

void readLoginRewards(std::string_view content) {
  G::s_activityMoreDayLoginRewardConfigInfo.clear();
  forNumbered(parseJson(content), [](int day, const Value& entries) {
    if (!entries.isObject() || entries.empty()) return;
    auto& rewards = G::s_activityMoreDayLoginRewardConfigInfo[day];
    rewards.clear();
    forNumbered(entries, [&](int rewardKey, const Value& values) {
      if (values.isArray()) rewards.push_back(loginReward(rewardKey, values));
    });
  });
}

void readRedEnvelopeSchedule(std::string_view content) {
  G::s_redPacketsConfigInfo.clear();
  forNumbered(parseJson(content), [](int wave, const Value& values) {
    std::vector<i32> numbers;
    for (const Value& value : listIn(values)) {
      if (isJsonInteger(value)) numbers.push_back(intIn(value));
    }
    G::s_redPacketsConfigInfo[wave] = std::move(numbers);
  });
}

void readAuctionLots(std::string_view content) {
  auto& lots = G::s_activitycrossServerShopAuctionRwardInfo;
  const auto former = std::exchange(lots, {});
  forNumbered(parseJson(content), [&](int id, const Value& lot) {
    if (!lot.isObject()) return;
    lots[id] = {jsonInt64(lot, "startTime"), jsonInt64(lot, "endTime"), jsonInt(lot, "cost"), jsonText(lot, "reward")};
  });
  // The next auction numbers its lots like the last.
  std::erase_if(G::s_crossServerShopAuctionOtherInfo.entries, [&](const auto& bid) {
    const auto before = former.find(bid.entryId);
    const auto lot = lots.find(bid.entryId);
    return before != former.end() && (lot == lots.end() || lot->second.endTime != before->second.endTime);
  });
}

void readDiscountShop(std::string_view content) {
  G::s_activityDiscountShopItems.clear();
  for (const Value& offer : parseJson(content)) {
    if (!offer.isObject() || (isJsonInteger(offer["id"]) && intIn(offer["id"]) != 0)) continue;
    G::DiscountShopItem item{
        .limitNum = jsonInt(offer, "limitNum"),
        .count = jsonInt(offer, "count"),
        .level = jsonInt(offer, "level"),
        .viplevel = jsonInt(offer, "viplevel"),
        .price = jsonInt(offer, "price"),
        .discount = jsonInt(offer, "discount"),
        .name = jsonText(offer, "name"),
        .bag = jsonInt(offer, "bag"),
    };
    for (const Value& reward : jsonList(offer, "reward")) item.reward.push_back(textIn(reward));
    G::s_activityDiscountShopItems.push_back(std::move(item));
  }
}

void readBorrowArrows(std::string_view content) {
  G::g_borrowArrowAwards.clear();
  const Value root = parseJson(content);
  for (const Value& rank : jsonList(root, "rank")) {
    auto& prize = G::g_borrowArrowAwards.emplace_back();
    prize.rank = jsonInt(rank, "rank");
    prize.limitPoints = jsonInt(rank, "limitPoints");
    for (const Value& triple : jsonList(rank, "rewards")) prize.awards.push_back(awardOf(triple));
  }
  const Value& offers = jsonMember(root, "exchange");
  if (!offers.isArray()) return;
  G::s_borrowArrowsStoreMap.clear();
  for (int position = 0; position < int(offers.size()); ++position) addArrowGoods(position, offers[position]);
}

void readIntegralGoods(std::string_view content) { readGoods(CompetitionGoods::integralGoods, content); }
void readPointGoods(std::string_view content) { readGoods(CompetitionGoods::pointGoods, content); }

void readAnniversaryLink(std::string_view content) {
  const Value root = parseJson(content);
  if (const Value& image = jsonMember(root, "androidImgId"); !image.isNull()) G::nineYearInfo.imageId = textIn(image);
  if (const Value& url = jsonMember(root, "url"); !url.isNull()) G::nineYearInfo.url = textIn(url);
}

}  // namespace Handlers
