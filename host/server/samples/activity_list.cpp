// The activities of the list-style centre.

#include "host/server/gold_spent.h"
#include "host/server/samples/items_smelting.h"
#include "host/server/samples/running_activity.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/campaign.h"
#include "protocol/festival.h"
#include "protocol/guild.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/guild.h"

namespace {

constexpr u8 kLevels = ActivityKind::kLevelTargets, kRanks = ActivityKind::kLevelRanks,
             kLogins = ActivityKind::kLoginDays, kSpending = ActivityKind::kSpending,
             kOrdersBack = ActivityKind::kOrdersSpent;
constexpr int kFirstTargetBit = 8;
constexpr u32 kSpentBefore = 40, kNoGuildRow = 99;  // orders

struct Claims {
  std::set<u32> spending, generals, stages;
  std::map<u32, u32> exchanges;
  u32 orders = 0;  // a bit for each tier that was taken
  u32 smelted = 250;
  u16 smelting = 0;
  bool guild = false, rank = false;
  u32 levels = 0;  // a bit for each target that was taken
  u32 logins = 2;  // the same, and the days so far
  u32 levelsTold = 0, ordersTold = 0;
};

const RunningActivity kLevelTargets{kLevels, "主城冲级", R"({
  "100": ["1x50000", "2x100"], "150": ["1x80000", "2x200", "6x1021"], "200": ["2x300", "6x1031"],
  "220": ["2x500", "3x9000"], "240": ["2x800", "6x1051"]})"};
const RunningActivity kLevelRanks{kRanks, "步步高升", R"({"1": ["2x1000"], "2": ["2x600"], "3": ["2x300"]})",
                                  [](Reply& reply) { return reply.kept<Claims>().rank ? 0 : 2; }};
const RunningActivity kLoginDays{kLogins, "登录有礼", R"({
  "1": ["1x20000"], "2": ["6x1021", "6x1021", "2x50"], "3": ["2x100", "14x10"]})"};
const RunningActivity kGuild{ActivityKind::kGuildRewards, "军团福利", R"({
  "1": [{"1": 30000, "2": 100}, {"1": 20000, "2": 50}, {"1": 10000}],
  "5": [{"1": 90000, "2": 300}, {"1": 60000, "2": 150}, {"1": 30000}]})"};
const RunningActivity kSpent{kSpending, "累计消费",
                             R"({"100": ["1x10000"], "300": ["1x30000", "6x1041"], "1000": ["6x1051"]})"};
const RunningActivity kSeafood{ActivityKind::kSeafoodExchange, "海鲜盛宴", R"({
  "1": {"count": 3, "require": [[6, 701, 1], [1, 0, 1000]], "reward": {"2": [[50, 50]], "3": [[10, 1]]}},
  "2": {"count": 1, "require": [[6, 1001, 1]], "reward": {"2": [[80, 80]]}},
  "3": {"count": 1, "require": [[6, 702, 3]], "reward": {"6": [{"id": 1051}]}}})"};
const RunningActivity kSmelting{ActivityKind::kSmeltingTiers, "冶炼有礼", R"({"100": 5, "200": 10, "300": 20})"};
const RunningActivity kEpiphany{ActivityKind::kEpiphanyGifts, "顿悟献礼", R"({
  "1": {"1": [5000, 4], "6": [{"id": 1021, "level": 1}]}, "2": {"2": 100}, "30": {"2": 200}})"};
// The orders that he has spent, and above them the tiers that he has taken.
i32 ordersSpent(Reply& reply) {
  const u32 spent = kSpentBefore + reply.lord.kept<practice::OrdersSpent>().sum;
  return i32(reply.kept<Claims>().orders << 16 | std::min(spent, 255u));
}

const RunningActivity kOrdersSpending{kOrdersBack, "军令返利",
                                      R"({"20": ["2x0x50"], "40": ["2x0x100"], "80": ["6x1061x3"]})", ordersSpent};
const RunningActivity kFinds{ActivityKind::kFindsOfAll, "天降奇珍",
                             R"({"1": [[6, 1021, 2], [2, 0, 20]], "2": [[1, 0, 5000]]})"};
const RunningActivity kStages{ActivityKind::kClearedStages, "过关斩将", R"({
  "1": {"83": {"1": [20000], "2": [50], "3": [500], "4": [300], "6": [{"id": 1021}]}}, "2": {"203": {"2": [100]}}})"};

// The offers stand in the order of their keys.
void claim(Reply& reply, const RunningActivity& activity, u32 position) {
  const Json::Value terms = activity.terms(reply);
  const auto keys = terms.getMemberNames();
  if (position < keys.size()) reply.grant(offerIn(terms[keys[position]]));
}

void tellLevelTargets(Reply& reply) {
  const auto targets = kLevelTargets.terms(reply).getMemberNames();
  const u32 reached = std::ranges::count_if(
      targets, [&](const std::string& level) { return config::toInt(level) <= reply.lord.cityLevel(); });
  // Only news: they light the activities' icon.
  if (std::exchange(reply.kept<Claims>().levelsTold, reached) != reached)
    reply.answer<Packet_S2C_ActivityStatusInfo>(reply.kept<Claims>().levels | reached, kLevels);
}

void tellOrders(Reply& reply) {
  constexpr u32 kLastTier = 80;
  const u32 status = ordersSpent(reply), reached = (status & 0xff) >= kLastTier;
  if (std::exchange(reply.kept<Claims>().ordersTold, reached) != reached)
    reply.answer<Packet_S2C_ActivityStatusInfo>(status, kOrdersBack);
}

void tellExchanges(Reply& reply) {
  Packet_S2C_ActivitySeaFestLimitNum made;
  for (const auto& [bundle, times] : reply.kept<Claims>().exchanges) made.limits.push_back({bundle, times});
  reply(made);
}

void tellSmelting(Reply& reply) {
  reply.answer<Packet_S2C_SmeltInfo>(reply.kept<Claims>().smelted, reply.kept<Claims>().smelting);
}

void tellGuildStatus(Reply& reply) {
  Packet_S2C_CropsRewardStatus status;
  status.status = reply.kept<Claims>().guild ? kNoGuildRow : 0;
  reply(status);
}

}  // namespace

AT_LOGIN {
  reply.kept<Claims>().levelsTold = 0;
  tellLevelTargets(reply);
  tellExchanges(reply);
  reply.answer<Packet_S2C_ActivityStatusInfo>(reply.kept<Claims>().logins, kLogins);
  tellSmelting(reply);
}

SAMPLE(Packet_C2S_ActivityLvTargetReward) {
  claim(reply, kLevelTargets, request.targetIndex);
  reply.kept<Claims>().levels |= 1u << (kFirstTargetBit + request.targetIndex % 8);
  reply.answer<Packet_S2C_ActivityRewardInfo>(request.targetIndex, kLevels);
}

SAMPLE(Packet_C2S_ActivityLvRankReward) {
  claim(reply, kLevelRanks, request.rank - 1);
  reply.kept<Claims>().rank = true;
  reply.answer<Packet_S2C_ActivityRewardInfo>(request.rank, kRanks);
}

SAMPLE(Packet_C2S_ActivityLoginDayReward) {
  claim(reply, kLoginDays, request.day - 1);
  reply.kept<Claims>().logins |= 1u << (kFirstTargetBit + (request.day - 1) % 8);
  reply.answer<Packet_S2C_ActivityRewardInfo>(request.day, kLogins);
}

SAMPLE(Packet_C2S_KeepActive) {
  tellLevelTargets(reply);
  tellOrders(reply);
}

SAMPLE(Packet_C2S_ActivityInfo) {
  if (request.activityId == kLevels) tellLevelTargets(reply);
  if (request.activityId == kOrdersBack) {
    tellOrders(reply);
    kOrdersSpending.tellSchedule(reply);  // which lights nothing
  }
  if (request.activityId != kSpending) return;
  Packet_S2C_LoadConsumeReward spent;
  spent.costCoins = 500 + reply.lord.kept<practice::GoldSpent>().sum;
  for (u32 tier : {100, 300, 1000}) spent.tiers.push_back({tier, reply.kept<Claims>().spending.contains(tier)});
  reply(spent);
}

SAMPLE(Packet_C2S_GetConsumeReward) {
  reply.kept<Claims>().spending.insert(request.threshold);
  reply.grant(offerIn(kSpent.terms(reply)[std::to_string(request.threshold)]));
  reply.answer<Packet_S2C_GetConsumeRewardReply>(request.threshold, u8{1});
}

SAMPLE(Packet_C2S_ActivityConsumeOrderReward) {
  reply.grant(offerIn(kOrdersSpending.terms(reply)[std::to_string(request.threshold)]));
  reply.kept<Claims>().orders |= request.threshold / 20;  // 20, 40 and 80 are its three lowest bits
  reply.answer<Packet_S2C_ActivityConsumeOrderReward>(request.threshold, u32(ordersSpent(reply)));
}

SAMPLE(Packet_C2S_SmeltDrawReward) {
  reply.kept<Furnace>().runsLeft += numberIn(kSmelting.terms(reply)[std::to_string(request.threshold)]);
  reply.kept<Claims>().smelting |= 1 << (request.threshold / 100 - 1) % 8;
  tellSmelting(reply);
  reply.answer<Packet_S2C_SmeltDrawReward>(request.threshold);
}

SAMPLE(Packet_C2S_DoSmelt) {
  ++reply.kept<Claims>().smelted;
  tellSmelting(reply);
}

SAMPLE(Packet_C2S_Crops_reward_status) { tellGuildStatus(reply); }
SAMPLE(Packet_C2S_Crops_reward_gain) {
  reply.kept<Claims>().guild = true;
  tellGuildStatus(reply);
}
SAMPLE(Packet_C2S_Crops_reward_gain_by_member) {
  reply.kept<Claims>().guild = true;
  reply.grant(offerIn(kGuild.terms(reply)["1"][0u]));
  reply.answer<Packet_S2C_CropsRewardGet>(u32{0});
  tellGuildStatus(reply);
}

// The game takes the items out of its bag by itself.
SAMPLE(Packet_C2S_SeaFestExchangeGift) {
  const Json::Value bundle = kSeafood.terms(reply)[std::to_string(request.rowNumber)];
  for (const Reward& need : offerIn(bundle["require"])) {
    if (need.type != kItemReward) reply.pay(need.type, need.count);
  }
  for (u32 key : request.storageIds) reply.lord.removeItem(key);
  reply.grant(offerIn(bundle["reward"]), Show::FlagOne);
  ++reply.kept<Claims>().exchanges[request.rowNumber];
  tellExchanges(reply);
  reply(request, request.rowNumber);
}

SAMPLE(Packet_C2S_LOAD_EPIPHANY_INFO) {
  Packet_S2C_LoadEpiphanyInfo info;
  for (u32 general : {1, 2, 30}) info.entries.push_back({general, !reply.kept<Claims>().generals.contains(general)});
  reply(info);
}

SAMPLE(Packet_C2S_GetEpiphanyReward) {
  reply.kept<Claims>().generals.insert(request.generalId);
  reply.grant(offerIn(kEpiphany.terms(reply)[std::to_string(request.generalId)]), Show::RecordN);
  reply.answer<Packet_S2C_GetEpiphanyReward>(request.generalId);
}

SAMPLE(Packet_C2S_RequestNpcRewardInfo) {
  Packet_S2C_NpcRewardInfo info;
  for (u32 stage : {83, 203}) info.rewards.push_back({stage, reply.kept<Claims>().stages.contains(stage) ? 2u : 1u});
  reply(info);
}

SAMPLE(Packet_C2S_GetNpcReward) {
  reply.kept<Claims>().stages.insert(request.stageId);
  reply.grant(offerIn(kStages.terms(reply)[std::to_string(request.mapId)][std::to_string(request.stageId)]));
  reply.answer<Packet_S2C_GetNpcReward>(request.mapId, request.stageId);
}
