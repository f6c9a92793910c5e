#include "net/handlers/activity_content.h"

#include <json/json.h>

#include "config/reward_lookups.h"
#include "config/xml_data.h"
#include "state/client_records.h"
#include "state/competition_goods.h"
#include "state/globel_value.h"

namespace Handlers {
namespace {

using G = GlobelValue;
using Json::Value;

constexpr int kItemReward = 6;
constexpr int kDrawingReward = 61;

// jsoncpp throws when a value is asked for what it is not, so every question goes through these.

Value parse(std::string_view content) try {
  Value root;
  return Json::Reader().parse(content.data(), content.data() + content.size(), root) ? root : Value();
} catch (const Json::Exception&) {  // nested too deeply
  return {};
}

const Value& member(const Value& object, const char* name) {
  return object.isObject() ? object[name] : Value::nullSingleton();
}
const Value& elements(const Value& list) { return list.isArray() ? list : Value::nullSingleton(); }
bool isInteger(const Value& value) { return value.type() != Json::realValue && value.isInt(); }
std::string textOf(const Value& value) { return value.isConvertibleTo(Json::stringValue) ? value.asString() : ""; }

int intOf(const Value& value) {
  if (value.isString()) return config::toInt(value.asString());
  return value.isConvertibleTo(Json::intValue) ? value.asInt() : 0;
}
int intOf(const Value& object, const char* name) { return intOf(member(object, name)); }
int intAt(const Value& list, int position) { return intOf(elements(list)[position]); }
i64 timeOf(const Value& value) { return value.isInt64() ? value.asInt64() : intOf(value); }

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
      if (value.isObject()) reward = {rewardKey, intOf(value, "id"), intOf(value, "level")};
    } else if (value.isArray()) {
      reward = {rewardKey, intAt(value, 1), intAt(value, 0)};
    } else {
      (i == 0 ? reward.valueA : reward.valueB) = intOf(value);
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
  const auto [type, id, count] = awardOf(elements(member(offer, "rewards"))[0]);
  const auto shown = RewardLookups::getRewardIconPathAndNameAndCount(type, id, false);
  const int limit = intOf(offer, "exchangeCount");
  G::s_borrowArrowsStoreMap[storePageOf(type)].push_back({
      .rewardId = type == kItemReward || type == kDrawingReward ? id : type,
      .name = shown[1],
      .iconPath = shown[0],
      .rewardCount = count,
      .exchangeLimit = limit,
      .cost = intOf(offer, "military"),
      .exchangeId = position,
      .spare = type == kItemReward ? -1 : id,
      .remaining = limit,
  });
}

void readGoods(CompetitionGoods::Pages& pages, std::string_view content) {
  pages.clear();
  forNumbered(parse(content), [&](int key, const Value& offers) {
    if (!offers.isArray()) return;
    auto& page = pages[key];
    for (int position = 0; position < int(offers.size()); ++position) {
      const Value& offer = offers[position];
      const Value& reward = member(offer, "reward");
      if (!reward.isArray()) continue;
      const auto [type, id, count] = awardOf(reward.size() == 3 ? reward : Value::nullSingleton());
      page.push_back(
          {intOf(offer, "price"), intOf(offer, "repeatNum"), intOf(offer, "rank"), type, id, count, key, position});
    }
  });
}

}  // namespace

void resetDiscounts() {
  constexpr int kDiscountedGoods = 28;
  for (int id = 0; id < kDiscountedGoods; ++id) G::s_activityIdAndDiscount[id] = {false, 0};
}

void readDiscounts(std::string_view content) {
  resetDiscounts();
  forNumbered(parse(content), [](int id, const Value& percent) {
    if (isInteger(percent)) G::s_activityIdAndDiscount[id] = {true, percent.asInt()};
  });
}

void readDemoteHeroes(std::string_view content) {
  const Value root = parse(content);
  for (const Value& heroes : elements(root)) {
    forNumbered(heroes, [](int general, const Value& value) {
      if (isInteger(value)) G::s_demoteHeroInfo[general] = value.asInt();
    });
  }
}

void readDemotePrices(std::string_view content) {
  const Value root = parse(content);
  if (!root.isObject()) return;
  const auto price = [&](const char* name) { return isInteger(root[name]) ? root[name].asInt() : 0; };
  G::s_demoteNeedPayNum = price("paygold");
  G::s_demoteNeedCostNum = price("costgold");
  G::s_totalGenerals.clear();
  for (const Value& generals : elements(root["generallist"])) {
    forNumbered(generals, [](int general, const Value&) { G::s_totalGenerals.push_back(general); });
  }
}

void readLoginRewards(std::string_view content) {
  G::s_activityMoreDayLoginRewardConfigInfo.clear();
  forNumbered(parse(content), [](int day, const Value& entries) {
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
  forNumbered(parse(content), [](int wave, const Value& values) {
    std::vector<i32> numbers;
    for (const Value& value : elements(values)) {
      if (isInteger(value)) numbers.push_back(value.asInt());
    }
    G::s_redPacketsConfigInfo[wave] = std::move(numbers);
  });
}

void readAuctionLots(std::string_view content) {
  auto& lots = G::s_activitycrossServerShopAuctionRwardInfo;
  lots.clear();
  forNumbered(parse(content), [&](int id, const Value& lot) {
    if (!lot.isObject()) return;
    lots[id] = {timeOf(lot["startTime"]), timeOf(lot["endTime"]), intOf(lot["cost"]), textOf(lot["reward"])};
  });
}

void readDiscountShop(std::string_view content) {
  G::s_activityDiscountShopItems.clear();
  for (const Value& offer : parse(content)) {
    if (!offer.isObject() || (isInteger(offer["id"]) && offer["id"].asInt() != 0)) continue;
    G::DiscountShopItem item{
        .limitNum = intOf(offer["limitNum"]),
        .count = intOf(offer["count"]),
        .level = intOf(offer["level"]),
        .viplevel = intOf(offer["viplevel"]),
        .price = intOf(offer["price"]),
        .discount = intOf(offer["discount"]),
        .name = textOf(offer["name"]),
        .bag = intOf(offer["bag"]),
    };
    for (const Value& reward : elements(offer["reward"])) item.reward.push_back(textOf(reward));
    G::s_activityDiscountShopItems.push_back(std::move(item));
  }
}

void readBorrowArrows(std::string_view content) {
  G::g_borrowArrowAwards.clear();
  const Value root = parse(content);
  for (const Value& rank : elements(member(root, "rank"))) {
    auto& prize = G::g_borrowArrowAwards.emplace_back();
    prize.rank = intOf(rank, "rank");
    prize.limitPoints = intOf(rank, "limitPoints");
    for (const Value& triple : elements(member(rank, "rewards"))) prize.awards.push_back(awardOf(triple));
  }
  const Value& offers = member(root, "exchange");
  if (!offers.isArray()) return;
  G::s_borrowArrowsStoreMap.clear();
  for (int position = 0; position < int(offers.size()); ++position) addArrowGoods(position, offers[position]);
}

void readIntegralGoods(std::string_view content) { readGoods(CompetitionGoods::integralGoods, content); }
void readPointGoods(std::string_view content) { readGoods(CompetitionGoods::pointGoods, content); }

void readAnniversaryLink(std::string_view content) {
  const Value root = parse(content);
  if (const Value& image = member(root, "androidImgId"); !image.isNull()) G::nineYearInfo.imageId = textOf(image);
  if (const Value& url = member(root, "url"); !url.isNull()) G::nineYearInfo.url = textOf(url);
}

}  // namespace Handlers
