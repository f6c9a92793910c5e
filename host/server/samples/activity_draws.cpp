// The dials, the special battle and the points shop.

#include "host/server/gold_spent.h"
#include "host/server/samples/running_activity.h"
#include "host/server/samples/shop_renewals.h"
#include "platform/log.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_kinds.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/shops.h"
#include "protocol/shop.h"

namespace {

using enum ActivityKind::Type;
constexpr u32 kWithEachDraw = 500, kSlots = 10, kBoxPrice = 20, kPointsADraw = 10, kGoodsPrice = 30, kGoods = 6;

struct Prize {
  u32 type, id, count;

  std::string json() const { return strf("[%u, %u, %u]", type, id, count); }
  void give(Reply& reply) const { reply.grant({{int(type), id, count}}); }
};

// Each activity has its own prize in a slot.
Prize prizeOf(u32 activity, u32 slot, u32 option) {
  constexpr Prize kPrizes[] = {{kItem, 1021, 5}, {4, 0, 600},      {kItem, 1031, 2}, {10, 0, 3000},
                               {kItem, 1041, 1}, {2, 0, 50},       {kItem, 1061, 1}, {12, 0, 20},
                               {kItem, 1011, 1}, {kItem, 1051, 1}, {13, 0, 100}};
  return kPrizes[(activity + slot % kSlots + 4 * (option % 3)) % std::size(kPrizes)];
}

std::string contentOf(u32 activity) {
  std::string slots;
  for (u32 slot = 0; slot < kSlots; ++slot) {
    auto option = [&](u32 number) { return prizeOf(activity, slot, number); };
    const Prize only = option(0);
    slots += slot ? "," : "";
    slots += activity == kLuckyWheel
                 ? strf("[%u, %u]", only.type, only.type == kItem ? only.id : only.count)
                 : R"({"a": [)" + only.json() + "," + option(1).json() + "," + option(2).json() + "]}";
  }
  const char* chests = activity == kRebels ? "[[1, 10], [2, 20], [3, 40], [4, 60], [5, 80]]"
                                           : "[[1, 100], [2, 300], [3, 600], [4, 1000], [5, 2000]]";
  return R"({"reward": [)" + slots + R"(], "expend_num": )" + chests +
         strf(R"(, "fixedaward": [[%u, 0, %u]], "cost_golden": [%u], "cost_golden_increase": [0], "costlimit": [50]})",
              kSilver, kWithEachDraw, kBoxPrice);
}

std::string exchangeList() {
  std::string rows;
  for (u32 id = 0; id < kGoods; ++id) {
    const Prize prize = prizeOf(0, id, 0);
    rows += strf("%s[%u, %u, %u, %u, 0, 0, 0, 0]", id ? "," : "", id, kGoodsPrice, prize.type, prize.id);
  }
  return "[" + rows + "]";
}

const RunningActivity kRunning[] = {{kLuckyWheel, "幸运转盘", contentOf(kLuckyWheel)},
                                    {kSevenWheel, "七星转盘", contentOf(kSevenWheel)},
                                    {kWheelPointsShop, "积分兑换", exchangeList()},
                                    {kSevenStarChest, "七星宝箱", contentOf(kSevenStarChest)},
                                    {kRebels, "讨伐黄巾", contentOf(kRebels)}};

struct Draws {
  std::map<u32, Packet_S2C_ActivityRotaryDrawThirdLoad> byActivity;
  std::map<u32, u32> goldCounted;  // by activity
  u32 current = kSevenWheel;       // a draw names no activity: it is for the one loaded last
  u32 drawn = 0, points = 200, refreshes = 0;
  std::set<u32> sold;
  ShopRenewals renewals;

  Packet_S2C_ActivityRotaryDrawThirdLoad& of(u32 activity) {
    const auto [entry, isNew] = byActivity.try_emplace(activity);
    auto& state = entry->second;
    if (isNew) {
      state.activityId = activity;
      state.ordersLeft = 5;
      state.points = activity == kRebels ? 30 : 450;
      state.chestMask = 0b10;
    }
    state.shopPoints = points;
    return state;
  }
  u32 nextSlot() { return (3 + 7 * drawn++) % kSlots; }
};

// Battles fought, or gold spent. A chest that they reach waits to be opened.
void comeCloser(Packet_S2C_ActivityRotaryDrawThirdLoad& state, u32 points) {
  const u32 before = std::exchange(state.points, state.points + points);
  const Json::Value chests = parseJson(contentOf(state.activityId))["expend_num"];
  for (u32 chest = 0; chest < chests.size(); ++chest) {
    const u32 threshold = numberIn(chests[chest][1u]);
    if (before < threshold && threshold <= state.points) state.chestMask |= 1 << chest;
  }
}

void tellState(Reply& reply, u32 activity) {
  Draws& draws = reply.kept<Draws>();
  auto& state = draws.of(activity);
  const u32 spent = reply.lord.kept<practice::GoldSpent>().sum;
  if (activity != kRebels) comeCloser(state, spent - std::exchange(draws.goldCounted[activity], spent));
  if (activity >= kSevenWheel) return reply.answer<Packet_S2C_ActivityRotaryDrawThirdLoad>(state);
  reply.answer<Packet_S2C_ActivityRotaryDrawLoad>(activity, state.ordersLeft, state.points, state.recharged,
                                                  state.boughtTimes, state.chestMask, u8{0});
}

void tellGoods(Reply& reply) {
  const Draws& draws = reply.kept<Draws>();
  Packet_S2C_ShopItemIntergateInfo shop;
  shop.refreshCount = draws.refreshes;
  shop.points = draws.points;
  for (u32 id = 0; id < kGoods; ++id) shop.shopItems.push_back({id, prizeOf(0, id, 0).count, draws.sold.contains(id)});
  reply(shop);
}

void takeOff(u32& held, u32 amount) { held -= std::min(held, amount); }

}  // namespace

SAMPLE(Packet_C2S_ActivityRotaryDrawLoad) {
  if (request.activityId >= kSevenWheel) reply.kept<Draws>().current = request.activityId;
  tellState(reply, request.activityId);
}

SAMPLE(Packet_C2S_ActivityRotaryDraw) {
  // The reward for a talent level has the same request, with a small index.
  if (request.activityId != kLuckyWheel) return;
  Draws& draws = reply.kept<Draws>();
  const u32 slot = draws.nextSlot();
  takeOff(draws.of(kLuckyWheel).ordersLeft, 1);
  Prize prize = prizeOf(kLuckyWheel, slot, 0);
  if (prize.type == kItem) prize.count = 1;
  prize.give(reply);
  reply(request, kLuckyWheel, slot);
}

SAMPLE(Packet_C2S_activity_rotary_draw_info) {
  Draws& draws = reply.kept<Draws>();
  auto& state = draws.of(draws.current);
  const u32 slot = draws.nextSlot(), option = state.rewardChoices[slot];
  takeOff(state.ordersLeft, 1);
  if (draws.current == kRebels) comeCloser(state, 1);
  prizeOf(draws.current, slot, option).give(reply);
  if (draws.current != kSevenWheel) reply.lord.gain(kSilver, kWithEachDraw);
  reply(request, slot, option, draws.points += kPointsADraw);
}

SAMPLE(Packet_C2S_ActivityRotaryDrawTimes) {
  reply.pay(2, i64{kBoxPrice} * request.count);
  auto& state = reply.kept<Draws>().of(request.activityId);
  state.ordersLeft += request.count;
  state.boughtTimes += request.count;
  tellState(reply, request.activityId);
}

SAMPLE(Packet_C2S_ActivityRotaryOpenChest) {
  auto& state = reply.kept<Draws>().of(request.activityId);
  const u8 chest = 1 << request.chestIndex % 8;
  if (state.chestMask & chest) state.ordersLeft += request.chestIndex + 1;
  state.chestMask &= ~chest;
  tellState(reply, request.activityId);
}

SAMPLE(Packet_C2S_ActivityRotaryDrawThirdCfg) {
  Draws& draws = reply.kept<Draws>();
  draws.of(draws.current).rewardChoices = request.slotChoices;
}

SAMPLE(Packet_C2S_ShopItemIntergateInfo) {
  Draws& draws = reply.kept<Draws>();
  if (draws.renewals.due(reply.now())) draws.sold.clear();
  tellGoods(reply);
}

SAMPLE(Packet_C2S_ShopItemIntergateRefresh) {
  Draws& draws = reply.kept<Draws>();
  takeOff(draws.points, std::min(20 + 10 * draws.refreshes++, 100u));
  draws.sold.clear();
  tellGoods(reply);
}

SAMPLE(Packet_C2S_ShopItemIntergateBuy) {
  Draws& draws = reply.kept<Draws>();
  takeOff(draws.points, kGoodsPrice);
  draws.sold.insert(request.goodsId);
  Prize goods = prizeOf(0, request.goodsId, 0);
  if (goods.type == kItem) goods.count = 1;
  goods.give(reply);
  reply(request, request.goodsId, draws.points);
}
