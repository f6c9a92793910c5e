// The mall, the food market and the discount shop.

#include "config/lookups/shop_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/shop_renewals.h"
#include "platform/log.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/city.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/city.h"
#include "protocol/requests/shops.h"
#include "protocol/shop.h"

namespace {

constexpr u32 kGoods = 8, kGoodsShown = 6, kRunsFor = 2 * 24 * 3600;
constexpr double kFoodPrice = 1.25;

struct GiftPack {
  int price, discount, vip, itemId, silver;
};
constexpr GiftPack kPacks[] = {{80, 8, 0, 1011, 50000},   {140, 7, 0, 1021, 80000}, {300, 6, 2, 1061, 100000},
                               {500, 5, 4, 102, 200000},  {800, 5, 6, 202, 300000}, {1200, 4, 8, 302, 500000},
                               {1800, 3, 12, 402, 900000}};

struct Stores {
  u32 refreshes = 0, draws = 0, foodTraded = 0;
  std::set<u32> bought;
  ShopRenewals renewals;
  std::array<u32, std::size(kPacks)> packsSold{12, 5, 50}, packsBought{};
};

u32 amountOf(u32 goodsId) { return ShopLookups::getShopItemInfoById(goodsId).integer("num"); }

void tellGoods(Reply& reply) {
  const Stores& stores = reply.kept<Stores>();
  Packet_S2C_ShopItemInfo info;
  info.paidRefreshes = stores.refreshes;
  for (u32 i = 0; i < kGoodsShown; ++i) {
    const u32 id = (stores.draws * 3 + i) % kGoods + 1;
    info.shopItems.push_back({id, amountOf(id), stores.bought.contains(id)});
  }
  reply(info);
}

void drawAnew(Reply& reply) {
  ++reply.kept<Stores>().draws;
  reply.kept<Stores>().bought.clear();
  tellGoods(reply);
}

// The game rounds the price, and may ask for more than the silver buys.
i64 buyFood(Reply& reply, u32 wanted, double price) {
  const i64 food = std::min<i64>(wanted, reply.lord.owns(kSilver) / price);
  reply.pay(kSilver, std::llrint(food * price));
  reply.lord.gain(kFood, food);
  return food;
}

template <class Answer>
Answer packCounts(std::span<const u32> counts) {
  Answer answer;
  for (u32 i = 0; i < counts.size(); ++i) answer.gifts.push_back({i + 1, counts[i]});
  return answer;
}

}  // namespace

SAMPLE(Packet_C2S_ShopItemInfo) { reply.kept<Stores>().renewals.due(reply.now()) ? drawAnew(reply) : tellGoods(reply); }

SAMPLE(Packet_C2S_ShopItemRefresh) {
  u32& refreshes = reply.kept<Stores>().refreshes;
  reply.pay(kGold, std::min(10 * (refreshes + 1), 100u));
  ++refreshes;
  drawAnew(reply);
}

SAMPLE(Packet_C2S_ShopItemBuy) {
  const XmlRecord goods = ShopLookups::getShopItemInfoById(request.goodsId);
  reply.pay(goods.integer("buyType"), goods.integer("buyCost"));
  reply.grant({{.type = goods.integer("resourceType"),
                .id = goods.integer("value"),
                .count = amountOf(request.goodsId),
                .flag = goods.integer("multiplyLv")}},
              Show::Record);
  reply(request, request.goodsId);
  auto& bought = reply.kept<Stores>().bought;
  bought.insert(request.goodsId);
  if (bought.size() == kGoodsShown) drawAnew(reply);
}

SAMPLE(Packet_C2S_LoadMarketInfo) {
  reply.answer<Packet_S2C_LoadMarketInfo>(kFoodPrice, reply.kept<Stores>().foodTraded, u8{1});
}

SAMPLE(Packet_C2S_BuyFood) {
  const u32 bought = buyFood(reply, request.quantity, kFoodPrice);
  reply.answer<Packet_S2C_BuyFood>(reply.kept<Stores>().foodTraded += bought);
}

SAMPLE(Packet_C2S_SaleFood) {
  reply.pay(kFood, request.quantity);
  reply.lord.gain(kSilver, std::llrint(request.quantity * kFoodPrice));
  reply.answer<Packet_S2C_SaleFood>(reply.kept<Stores>().foodTraded += request.quantity);
}

SAMPLE(Packet_C2S_BuyIllegalMarketFood) {
  buyFood(reply, request.quantity, 2 * kFoodPrice);
  reply.answer<Packet_S2C_BuyIllegalMarketFood>(u8{0});
}

AT_LOGIN {
  Packet_S2C_ActivityDay day;
  day.type = ActivityKind::kDiscountShop;
  day.name = "折扣商店";
  day.endTime = reply.now() + kRunsFor;
  reply(day);
}

SAMPLE(Packet_C2S_ActivityInfo) {
  if (request.activityId != ActivityKind::kDiscountShop) return;
  Packet_TEMP_ActivityInfo info;
  info.activityType = ActivityKind::kDiscountShop;
  info.startTime = reply.now();
  info.endTime = reply.now() + kRunsFor;
  std::string packs;
  for (int bag = 0; const GiftPack& pack : kPacks) {
    packs += strf(R"(%s{"name": "礼包", "limitNum": 50, "count": 2, "level": 40, "viplevel": %d, "price": %d,)"
                  R"( "discount": %d, "bag": %d, "reward": ["6x%dx1", "1x0x%d"]})",
                  packs.empty() ? "" : ",", pack.vip, pack.price, pack.discount, bag++ % 6, pack.itemId, pack.silver);
  }
  info.content = "[" + packs + "]";
  reply.answer<Packet_TEMP_ActivityInfo>(info);
}

SAMPLE(Packet_C2S_DiscountShopInfo) {
  reply.answer<Packet_S2C_DiscountShopInfo>(packCounts<Packet_S2C_DiscountShopInfo>(reply.kept<Stores>().packsSold));
  reply.answer<Packet_S2C_DiscountShopGiftBuyNum>(
      packCounts<Packet_S2C_DiscountShopGiftBuyNum>(reply.kept<Stores>().packsBought));
}

SAMPLE(Packet_C2S_DiscountShopGiftBuy) {
  const u32 index = request.giftIndex;
  if (index >= std::size(kPacks)) return;
  reply.pay(kGold, kPacks[index].price);
  reply.lord.gain(kSilver, kPacks[index].silver);
  reply.give(kPacks[index].itemId);
  reply(request, index, ++reply.kept<Stores>().packsSold[index]);
  reply.answer<Packet_S2C_DiscountShopGiftBuyTotalNum>(index, ++reply.kept<Stores>().packsBought[index]);
}
