// The rewards for being there: time online, login days, the month's sign-in and the first seven days.

#include "protocol/daily_rewards.h"
#include "protocol/activity_kinds.h"

#include "config/lookups/activity_lookups.h"
#include "config/lookups/store_lookups.h"
#include "daily/online/timed_reward.h"
#include "host/server/samples/deeds.h"
#include "host/server/samples/running_activity.h"
#include "host/server/samples/seasons.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/tasks.h"

namespace {

constexpr int kMakeUpGold = 15;
constexpr u32 kOnce = 0, kOnline = 1, kOffline = 2, kRunsFor = 5 * 86400, kTaken = ~0u, kTimesAway = 8;

struct Claims {
  std::vector<u32> loginDays{1}, taskCounts;
  // As he had left them yesterday.
  std::vector<SevenTask> tasks{{11, kTaken}, {12, 2}, {13, 2}, {21, 10}, {22, 1}, {23, kTaken}};
  std::set<u32> weekDays{1};      // of the first seven
  std::optional<u32> signedDays;  // all but the last two, which he has missed
  u32 lastSignedDay = 0, onlineMinutes = 5, sevenDaysEnd = 0;
  bool offline = false, offer = false;
};

std::tm today(const Reply& reply) { return clocks::local(reply.now()); }
u32 daysUpTo(int day) { return u32((u64{1} << std::max(day, 0)) - 1); }

std::string signInTerms(const std::tm& date) {
  std::string days;
  for (int day = 1; day <= 31; ++day) {
    days += day == 1 ? "" : ",";
    days += day % 5 == 0 ? strf("[2, %d, %d]", day * 2, day / 5) : day % 3 == 0 ? "[6, 1021, 0]" : "[1, 5000, 0]";
  }
  return strf(R"({"vipLv": 2, "vipGold": %d, "sginDay": 5, "%d%02d": [%s]})", kMakeUpGold, date.tm_year + 1900,
              date.tm_mon + 1, days.c_str());
}

// He has missed the last two days.
u32& signedDaysOf(Reply& reply) {
  std::optional<u32>& days = reply.kept<Claims>().signedDays;
  if (!days) days = daysUpTo(today(reply).tm_mday - 3);
  return *days;
}

void grantDay(Reply& reply, int day) {
  const std::tm date = today(reply);
  const Json::Value terms = parseJson(signInTerms(date));
  const Json::Value& gift = terms[strf("%d%02d", date.tm_year + 1900, date.tm_mon + 1)][Json::ArrayIndex(day - 1)];
  const int doubledFrom = intIn(gift[2u]);
  const bool doubled = doubledFrom > 0 && reply.lord.character.vipLevel >= doubledFrom;
  for (int times = doubled ? 2 : 1; times > 0; --times) reply.grant({{intIn(gift[0u]), 0, intIn(gift[1u])}});
}

const RunningActivity kOnlineTime{
    ActivityKind::kOnlineTime, "在线奖励",
    R"({"5": {"1": [30, 1], "2": [10, 0], "6": {"id": 102}}, "15": {"1": [60, 1], "3": [500, 0]}})"};
const RunningActivity kLoginDays{
    ActivityKind::kMoreLoginDays, "连登好礼",
    R"({"1": {"1": [100, 1], "2": [10, 0]}, "2": {"1": [100, 1], "2": [20, 0]},)"
    R"( "3": {"1": [100, 1], "2": [30, 0], "6": [{"id": 1021, "level": 1}]}, "4": {"1": [100, 1], "2": [40, 0]}})"};
const RunningActivity kLoginOffers{
    ActivityKind::kLoginOffers, "登录好礼",
    R"({"limit": {"1": [0, 0], "2": [50, 2], "5": [200, 11]},)"
    R"( "reward": {"1": [[1, 100, 0]], "100": [[1, 50, 1], [3, 200, 0], [6, 1021, 2]]}})",
    [](Reply& reply) { return reply.kept<Claims>().offer ? -1 : 0; }};

void grantForTimeAway(Reply& reply) {
  const int level = reply.lord.cityLevel();
  for (XmlRecord reward : StoreLookups::getOfflineReward(1).children("Reward")) {
    const int type = reward.integer("costType");
    if (type == kItemReward) {
      reply.give(reward.integer("value"));
    } else if (daily::fitsCityLevel(reward, level)) {
      reply.lord.gain(type, std::llround(daily::amountForTimeAway(reward, level, kTimesAway)));
    }
  }
}

void tellLoginDays(Reply& reply) {
  Packet_S2C_ActivityNewLoginDayInfo logins;
  logins.value = 3;
  logins.days = reply.kept<Claims>().loginDays;
  reply(logins);
}

}  // namespace

IN_SEASON(kGifts) {
  Packet_S2C_ActivityDay signIn;
  signIn.type = ActivityKind::kSignIn;
  signIn.name = "每日签到";
  signIn.endTime = reply.now() + kRunsFor;
  reply(signIn);
  const Claims& claims = reply.kept<Claims>();
  reply.answer<Packet_S2C_OnlineRewardStatus>(claims.onlineMinutes, u32{295});
  reply.answer<Packet_S2C_OnlineRewardIndex>(kOnce, u32(claims.loginDays.size() + 1), u32{0});
  if (!claims.offline) reply.answer<Packet_S2C_OnlineRewardIndex>(kOffline, u32{1}, kTimesAway);
  Packet_S2C_SevenDaysLoginRewardInfo logins;
  for (u32 day : {1, 2, 3}) logins.rewards.push_back({day, claims.weekDays.contains(day)});
  reply(logins);
}

// Its terms name the month, so they are made when asked for.
SAMPLE(Packet_C2S_ActivityInfo) {
  if (request.activityId != ActivityKind::kSignIn) return;
  Packet_TEMP_ActivityInfo info;
  info.activityType = request.activityId;
  info.startTime = reply.now();
  info.endTime = reply.now() + kRunsFor;
  info.content = signInTerms(today(reply));
  reply.answer<Packet_TEMP_ActivityInfo>(info);
}

SAMPLE(Packet_C2S_DrawOnlineReward) {
  u32& minutes = reply.kept<Claims>().onlineMinutes;
  reply.grant(offerIn(kOnlineTime.terms(reply)[std::to_string(minutes)]), Show::FlagOne);
  reply.answer<Packet_S2C_DrawOnlineReward>(minutes = 15);
}

SAMPLE(Packet_C2S_OnlineReward) {
  if (request.kind > kOffline) return;
  auto& days = reply.kept<Claims>().loginDays;
  if (request.kind == kOnce) {
    reply.grant(StoreLookups::getOnceReward(days.size() + 1), Show::Levy);
    days.push_back(days.size() + 1);
  } else if (request.kind == kOnline) {
    reply.grant(StoreLookups::getOnlineReward(1), Show::Plain);
  } else if (!std::exchange(reply.kept<Claims>().offline, true)) {
    grantForTimeAway(reply);
  }
  reply.answer<Packet_S2C_OnlineRewardOK>(request.kind, i32{1});
}

SAMPLE(Packet_C2S_OnlineRewardIndex) { reply.answer<Packet_S2C_OnlineRewardIndex>(kOnline, u32{1}, u32{600}); }
SAMPLE(Packet_C2S_OnlineRewardBetaIndex) {
  reply.answer<Packet_S2C_OnlineRewardIndex>(kOnce, u32(reply.kept<Claims>().loginDays.size() + 1), u32{0});
}
SAMPLE(Packet_C2S_ActivityDailyNewLoginInfo) { tellLoginDays(reply); }

SAMPLE(Packet_C2S_ActivityDailyRewardDraw) {
  const Json::Value terms = kLoginOffers.terms(reply);
  reply.pay(kGold, intIn(terms["limit"][std::to_string(request.factor)][0u]));
  const Json::Value& gifts = terms["reward"][reply.lord.cityLevel() < 100 ? "1" : "100"];
  for (u32 times = 0; times < request.factor; ++times) reply.grant(offerIn(gifts), Show::OfferToast);
  reply.kept<Claims>().offer = true;
  reply(request, request.factor);
}

SAMPLE(Packet_C2S_GetSevenDaysLoginReward) {
  reply.kept<Claims>().weekDays.insert(request.recordId);
  reply.grant(offerIn(kLoginDays.terms(reply)[std::to_string(request.recordId)]), Show::MultiDay);
  reply(request, request.recordId);
}

SAMPLE(Packet_C2S_LoadActivitySignInfo) {
  const std::tm date = today(reply);
  const Claims& claims = reply.kept<Claims>();
  reply(request, u32(date.tm_year + 1900), u32(date.tm_mon + 1), u32(date.tm_mday), signedDaysOf(reply), u32{0},
        claims.lastSignedDay);
}

SAMPLE(Packet_C2S_ActivitySignIn) {
  Claims& claims = reply.kept<Claims>();
  u32& signedDays = signedDaysOf(reply);
  const int today = ::today(reply).tm_mday;
  for (int day = 1; day <= today; ++day) {
    if (signedDays >> (day - 1) & 1 || (day == today) != (request.kind == 0)) continue;
    if (day < today) reply.pay(kGold, kMakeUpGold);
    signedDays |= 1u << (day - 1);
    grantDay(reply, day);
  }
  if (request.kind == 0) claims.lastSignedDay = today;
  reply(request, request.kind, signedDays);
}

void addToday(Reply& reply, SevenTask& task) {
  constexpr std::pair<int, Deed> kCounted[] = {{7, Deed::Levy}, {6, Deed::Forging}};
  const XmlRecord goal = ActivityLookups::getDrawSevenDayRewardByDay(int(task.ident) / 10).byIdent(task.ident);
  for (const auto& [type, deed] : kCounted) {
    if (goal.integer("taskId") != type || task.progress == kTaken) continue;
    task.progress = std::min<u32>(task.progress + reply.kept<Deeds>().done[deed], goal.integer("taskData"));
  }
}

void tellTakenCounts(Reply& reply) {
  Packet_S2C_DrawSevenTaskNumInfo taken;
  taken.drawnIdents = reply.kept<Claims>().taskCounts;
  reply(taken);
}

void tellSevenDays(Reply& reply) {
  Packet_S2C_DrawSevenTaskInfo event;
  u32& end = reply.kept<Claims>().sevenDaysEnd;
  if (end == 0 && reply.kept<Seasons>().begun[kGifts]) end = reply.now() + kRunsFor;
  event.endTime = end;
  event.currentDay = 2;
  event.tasks = reply.kept<Claims>().tasks;
  for (SevenTask& task : event.tasks) addToday(reply, task);
  reply(event);
  tellTakenCounts(reply);
}

IN_SEASON(kGifts) { tellSevenDays(reply); }
SAMPLE(Packet_C2S_DrawSevenTaskInfo) { tellSevenDays(reply); }

SAMPLE(Packet_C2S_DrawSevenReward) {
  for (SevenTask& task : reply.kept<Claims>().tasks) {
    if (task.ident == request.taskId) task.progress = kTaken;
  }
  const XmlRecord task = ActivityLookups::getDrawSevenDayRewardByDay(request.day).byIdent(request.taskId);
  reply.grantOne(task.child("Reward"), Show::Event);
  reply.answer<Packet_S2C_DrawSevenReward>(request.day, request.taskId);
}

SAMPLE(Packet_C2S_LoginReward) {
  reply.kept<Claims>().taskCounts.push_back(request.threshold);
  reply.grant(ActivityLookups::getDrawSevenTaskRewards().find("taskNum", request.threshold), Show::Event);
  reply.answer<Packet_S2C_DrawSevenTaskNumReward>(request.threshold);
  tellTakenCounts(reply);
}
