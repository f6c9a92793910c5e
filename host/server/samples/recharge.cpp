#include "host/server/samples/recharge.h"

#include "config/lookups/vip_lookups.h"
#include "host/server/samples/mail.h"
#include "host/server/samples/renaming.h"
#include "host/server/samples/running_activity.h"
#include "platform/log.h"
#include "protocol/account.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/daily_rewards.h"
#include "protocol/festival.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/city.h"
#include "protocol/requests/tasks.h"

namespace {

constexpr u8 kGoldPlans = ActivityKind::kGoldInvestment, kEveryDay = ActivityKind::kDailyRecharge,
             kMonthCard = ActivityKind::kMonthCard;
constexpr u32 kNamePrice = 500, kDay = 24 * 3600;
constexpr u32 kClaimedFlag = 1 << 16, kSuperTaken = 8;
constexpr u32 kTotalTiers[] = {500, 1000, 5000};

struct Purchases {
  u32 vipGifts = 0;
  bool firstGiftTaken = false;
  u32 superFirstTiers = 0;
  u32 dayReward = 1;         // waits to be claimed
  u32 today = 0, inAll = 0;  // while these activities run
  u32 counted = 0;           // of all that he has ever recharged
  std::array<u32, 2> cardsClaimed{}, cardsEnd{};
  std::map<u8, u32> plans;
  std::array<u32, 2> chargeDays{3 | kClaimedFlag, 5};  // the first page's, and that with the choice
  u32 superChoice = 0;
  std::set<u32> totalsClaimed;
  std::map<u32, int> paymentClaims{{60, 2}, {300, 1}};
};

Purchases& purchases(Reply& reply) { return reply.kept<Purchases>(); }

void tellToday(Reply& reply) {
  const Purchases& own = purchases(reply);
  reply.answer<Packet_S2C_ActivityStatusInfo>(own.today << 2 | own.dayReward, kEveryDay);
}

void tellCards(Reply& reply) {
  const auto& [claimed, ends] = std::tie(purchases(reply).cardsClaimed, purchases(reply).cardsEnd);
  reply.answer<Packet_S2C_MonthCardInfo>(claimed[0], claimed[1], i32(ends[0]), i32(ends[1]));
}

void sellCard(Reply& reply, int card) {
  u32& end = purchases(reply).cardsEnd[card];
  end = std::max(end, reply.now()) + 30 * kDay;
  tellCards(reply);
}

// One request claims both gifts for a first recharge. So the second looks as if it were taken, and has no icon, until
// the first is.
i32 superFirstState(Reply& reply) {
  constexpr u32 kAllTiers = 3;
  return 2 | (purchases(reply).firstGiftTaken ? purchases(reply).superFirstTiers : kAllTiers) << 8;
}

std::string totalReward(u32 amount) { return "2x0x" + std::to_string(amount / 10) + ",6x1021x3,1x0x5000"; }
constexpr const char* kPaymentRewards =
    R"({"60": ["2x0x6", "1x0x2000"], "300": ["2x0x30", "6x1021x2"], "1280": ["2x0x128", "6x1061x1"]})";

constexpr const char* kChargeDays = R"({"money": 60, "s_reward": "6x1011x1",
  "s_reward_1": "6x1011x2", "s_reward_2": "6x1051x1", "s_reward_3": "2x0x888",
  "rewards": {"1": ["2x0x20", "1x0x5000"], "2": ["2x0x40", "6x1021x5"], "3": ["2x0x60", "6x1031x2", "3x0x2000"],
              "4": ["2x0x80", "6x1041x1"], "5": ["2x0x100", "6x1061x1"]}})";

const RunningActivity kRunning[] = {
    {ActivityKind::kFirstRecharge, "首充礼包", "",
     [](Reply& reply) { return purchases(reply).firstGiftTaken ? 3 : 2; }},
    {ActivityKind::kSingleRecharge, "单笔充值", ""},
    {ActivityKind::kSuperFirstRecharge, "超级首充", R"({"lvllimit": 999,
       "98": {"1": [100, 1], "2": [50, 0], "6": [{"id": 101, "level": 1}, {"id": 1021, "level": 1}]},
       "500": {"2": [300, 0], "3": [8000, 0], "6": [{"id": 102, "level": 1}, {"id": 1061, "level": 1}]}})",
     superFirstState},
    {kGoldPlans, "黄金投资",
     R"({"1": [[1, 500, 100, 7], [2, 1000, 220, 7]], "2": [[3, 3000, 700, 7], [4, 5000, 1200, 7]]})"},
    {ActivityKind::kSilverInvestment, "银币投资",
     R"({"1": [[1, 5000, 1000, 7], [2, 10000, 2200, 7], [3, 30000, 7000, 7]]})"},
    {kEveryDay, "每日充值",
     R"({"value": 60, "reward": {"1": [20, 1], "2": [30, 0], "6": [{"id": 1021}, {"id": 1061}]}})"},
    {kMonthCard, "月卡", R"({"1": {"money": 30, "gold": 300, "reward": [[2, 0, 100], [1, 0, 5000], [6, 1021, 2]]},
       "2": {"money": 98, "gold": 980, "reward": [[2, 0, 300], [1, 0, 9000], [6, 1061, 1], [6, 1031, 2]]}})"},
    {ActivityKind::kChargeDays, "连续充值", kChargeDays,
     [](Reply& reply) -> i32 { return purchases(reply).chargeDays[0]; }},
    {ActivityKind::kChargeDaysNew, "连充豪礼", kChargeDays,
     [](Reply& reply) -> i32 { return purchases(reply).chargeDays[1]; }},
    {ActivityKind::kDoubledFirstRecharge, "首充双倍",
     R"({"1": 60, "2": 300, "3": 680, "4": 1280, "5": 1980, "6": 3280, "7": 6480})"},
};

Json::Value termsOf(Reply& reply, u8 activity) {
  for (const RunningActivity& each : kRunning) {
    if (each.id() == activity) return each.terms(reply);
  }
  return {};
}

u32 claimBox(Reply& reply, int variant, i32 day) {
  reply.grant(offerIn(parseJson(kChargeDays)["rewards"][std::to_string(day)]));
  return purchases(reply).chargeDays[variant] |= kClaimedFlag << (u32(day - 1) & 15);
}

}  // namespace

VETERAN {
  Purchases& own = lord.kept<Purchases>();
  own.today = 300;
  own.inAll = 1500;
  own.counted = lord.recharged;
}

AT_LOGIN {
  Purchases& own = purchases(reply);
  if (own.cardsEnd[0] == 0) own.cardsEnd[0] = reply.now() + 12 * kDay;
  tellCards(reply);
  tellToday(reply);
  reply.answer<Packet_S2C_PayActivityState>(u8{0});
  reply.answer<Packet_S2C_ActivityDailyNewFirstPayInfo>(u32{1}, u32{300});
}

void countRecharge(Reply& reply) {
  Purchases& own = purchases(reply);
  const u32 gold = reply.lord.recharged - std::exchange(own.counted, reply.lord.recharged);
  own.today += gold;
  own.inAll += gold;
  if (parseJson(kPaymentRewards).isMember(std::to_string(gold))) ++own.paymentClaims[gold];
  tellToday(reply);
}

PAID_FOR(0) { countRecharge(reply); }

// ---- VIP

AT_EVERY_LOGIN {
  reply.answer<Packet_S2C_BuyVipRewardGift>(purchases(reply).vipGifts);
  reply.answer<Packet_S2C_ModifyAccNameCost>(kNamePrice);
}

SAMPLE(Packet_C2S_BuyVipRewardGift) {
  const XmlRecord gift = VipLookups::getVipShopGiftByVipLevelConf(request.vipLevel);
  reply.pay(kGold, gift.integer("nowCost"));
  reply.grant(gift, Show::Event);
  reply(request, purchases(reply).vipGifts |= 1u << (request.vipLevel & 31));
}

SAMPLE(Packet_C2S_ViewPrompt) {}

SAMPLE(Packet_C2S_DrawVipReward) {
  auto& character = reply.lord.character;
  while (character.levelGiftValue < character.vipLevel)
    reply.grant(VipLookups::getVipGiftInfo(++character.levelGiftValue));
  reply(request, u32{0});
}

static std::vector<FollowsHisName::Follow>& followers() {
  static std::vector<FollowsHisName::Follow> all;
  return all;
}

FollowsHisName::FollowsHisName(Follow follow) { followers().push_back(follow); }

SAMPLE(Packet_C2S_ModifyAccountName) {
  reply.pay(kGold, kNamePrice);
  const std::string former = std::exchange(reply.lord.name, request.name);
  for (const auto follow : followers()) follow(reply, former);
  reply(request, u8{1});
}

// ---- First recharges.

SAMPLE(Packet_C2S_OnlineRewardFirstPay) {
  Purchases& own = purchases(reply);
  if (!std::exchange(own.firstGiftTaken, true)) {
    for (u32 itemId : {380, 381, 382}) reply.give(itemId);
    reply.lord.gain(kSilver, 100'000);
    reply.lord.gain(kMerit, 100'000);
    reply(request, u32{5}, superFirstState(reply));
    return reply(request, u32{4}, i32{0});
  }
  if (own.superFirstTiers < 3)
    reply.grant(offerIn(termsOf(reply, ActivityKind::kSuperFirstRecharge)[own.superFirstTiers ? "500" : "98"]),
                Show::Record);
  own.superFirstTiers = (own.superFirstTiers << 1 | 1) & 3;
  reply(request, u32{5}, superFirstState(reply));
}

SAMPLE(Packet_C2S_GetRechargeReward) {
  purchases(reply).dayReward = 2;
  reply.grant(offerIn(termsOf(reply, kEveryDay)["reward"]), Show::FlagOne);
  reply(request);
}

// ---- Month cards and investments

PAID_FOR(1) {
  countRecharge(reply);
  sellCard(reply, 0);
}
PAID_FOR(2) {
  countRecharge(reply);
  sellCard(reply, 1);
}

SAMPLE(Packet_C2S_MonthCardDrawReward) {
  purchases(reply).cardsClaimed[request.card == 2] = 1;
  reply.grant(offerIn(termsOf(reply, kMonthCard)[std::to_string(request.card)]["reward"]), Show::MonthCard);
  reply.answer<Packet_S2C_MonthCardDrawReward>(request.card);
}

SAMPLE(Packet_C2S_Investment_Info) { reply(request, request.activityId, purchases(reply).plans[request.activityId]); }

SAMPLE(Packet_C2S_BuyInvestment) {
  const Json::Value groups = termsOf(reply, request.activityId);
  for (const Json::Value& group : groups) {
    for (const Json::Value& plan : group) {
      if (intIn(plan[0u]) != request.planId) continue;
      const u32 price = intIn(plan[1u]), yield = intIn(plan[2u]);
      const bool gold = request.activityId == kGoldPlans;
      if (gold) {
        reply.pay(kGold, price);
      } else {
        u32& ingots = reply.lord.character.silverIngot;
        if (ingots < price) return;
        ingots -= price;
      }
      sendLetter(reply, "投资收益", strf("今日返还%u%s。", yield, gold ? "黄金" : "银币"),
                 strf(R"({"%d": %u})", gold ? kGold : kSilver, yield));
      purchases(reply).plans[request.activityId] |= 1u << (request.planId - 1);
      reply(request, request.activityId, u8{1});
    }
  }
}

// ---- Recharging on several days

SAMPLE(Packet_C2S_ActivityDailyRechargeInfo) {
  const Purchases& own = purchases(reply);
  if (request.variant == 0) return reply.answer<Packet_S2C_ActivityDailyRechargeInfo>(own.today, own.chargeDays[0]);
  reply.answer<Packet_S2C_ActivityDailyRechargeNewInfo1>(own.today, own.chargeDays[1], own.superChoice);
}

SAMPLE(Packet_C2S_ActivityDailyRechargeDrawReward) {
  reply.answer<Packet_S2C_ActivityDailyRechargeRewardDraw>(u32{0}, claimBox(reply, 0, request.boxKey));
}

SAMPLE(Packet_C2S_ActivityDailyRechargeDrawRewardNew) {
  reply.answer<Packet_S2C_ActivityDailyRechargeNewInfo>(purchases(reply).today, claimBox(reply, 1, request.boxKey),
                                                        purchases(reply).superChoice);
}

SAMPLE(Packet_C2S_ActivityDailyRechargeDrawRewardChoose) {
  reply.answer<Packet_S2C_ActivityDailyRechargeRewardDrawChoose>(
      u32{0}, purchases(reply).superChoice = 1u << u32(request.choice - 1) % 3);
}

SAMPLE(Packet_C2S_ActivityDailyRechargeDrawRewardSup) {
  u32& choice = purchases(reply).superChoice;
  for (u32 number = 1; number <= 3; ++number) {
    if (choice == 1u << (number - 1))
      reply.grant(offerIn(parseJson(kChargeDays)["s_reward_" + std::to_string(number)]));
  }
  reply(request, u32{0}, choice |= choice ? kSuperTaken : 0);
}

// ---- Rewards for the total, and for single payments

SAMPLE(Packet_C2S_PayActivityLoad) {
  Packet_S2C_PayActivityLoad load;
  load.totalGold = purchases(reply).inAll;
  load.startTime = reply.now() - kDay;
  load.endTime = reply.now() + RunningActivity::kRunsFor;
  for (u32 amount : kTotalTiers)
    load.tiers.push_back({amount, purchases(reply).totalsClaimed.contains(amount), totalReward(amount)});
  load.count = load.tiers.size();
  reply(load);
}

SAMPLE(Packet_C2S_PayActivityDrawReward) {
  purchases(reply).totalsClaimed.insert(request.tierAmount);
  reply.grant(rewards(totalReward(request.tierAmount)));
  reply.answer<Packet_S2C_PayActivityDrawReward>(request.tierAmount, u8{0});
}

SAMPLE(Packet_C2S_ActivityPayReward) {
  Packet_S2C_ActivityPayReward load;
  load.startTime = reply.now() - kDay;
  load.endTime = reply.now() + RunningActivity::kRunsFor;
  load.rewardText = kPaymentRewards;
  load.paymentText = "1:";
  for (const auto& [amount, claims] : purchases(reply).paymentClaims)
    if (claims > 0) load.paymentText += "(" + std::to_string(amount) + "," + std::to_string(claims) + ")|";
  reply.answer<Packet_S2C_ActivityPayReward>(load);
}

SAMPLE(Packet_C2S_ActivityPayRewardReceive) {
  --purchases(reply).paymentClaims[request.tierAmount];
  reply.grant(offerIn(parseJson(kPaymentRewards)[std::to_string(request.tierAmount)]));
  reply.answer<Packet_S2C_ActivityPayRewardReceive>(request.tierAmount);
}
