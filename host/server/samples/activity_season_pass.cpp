// The season pass.

#include "config/xml_config.h"
#include "host/server/samples/deeds.h"
#include "host/server/samples/recharge.h"
#include "host/server/samples/running_activity.h"
#include "protocol/activity_kinds.h"
#include "protocol/requests/activities.h"
#include "protocol/season_pass.h"

namespace {

constexpr u32 kExpPerLevel = 100, kExpPerTask = 60, kLevelPrice = 300;
constexpr u32 kBigEvery = 5;  // of the levels above the table's, which share two rewards

const RunningActivity kPass{ActivityKind::kSeasonPass, "战令", R"({"costgold": 680, "costmark": "售价 68 元",
  "level": [[2, 0, 680], [6, 1031, 2], [6, 1051, 1]],
  "limitLevel": [
    {"level": 1, "ordinaryReward": [[1, 0, 10000]], "specialRewards": [[2, 0, 50], [6, 1021, 5]]},
    {"level": 2, "ordinaryReward": [[1, 0, 20000]], "specialRewards": [[2, 0, 60]]},
    {"level": 3, "ordinaryReward": [[1, 0, 30000]], "specialRewards": [[6, 1041, 2]]},
    {"level": 4, "ordinaryReward": [[1, 0, 40000]], "specialRewards": [[2, 0, 80], [14, 0, 10]]},
    {"level": 5, "ordinaryReward": [[3, 0, 5000]], "specialRewards": [[6, 102, 1]], "key": 1},
    {"level": 6, "ordinaryReward": [[10, 0, 8000]], "specialRewards": [[2, 0, 100]]},
    {"level": 7, "ordinaryReward": [[6, 1021, 3]], "specialRewards": [[6, 1031, 1]]},
    {"level": 8, "ordinaryReward": [[2, 0, 100]], "specialRewards": [[6, 302, 1]], "key": 1}],
  "specialSmallLevel": [{"ordinaryReward": [[1, 0, 5000]], "specialRewards": [[2, 0, 10]]}],
  "specialBigLevel": [{"ordinaryReward": [[2, 0, 30]], "specialRewards": [[6, 1051, 1]], "key": 1}]})"};

struct Pass : Packet_S2C_PassportInfo {
  Pass() {
    level = 3;
    exp = 20;
    rewardMark = 2 * level;
    secretOrders = 2;
  }

  std::vector<PassPortTaskInfo> daily{{1, 3}, {2, 1}, {3, -1}}, weekly{{11, 8}, {12, 20}};
  std::map<Deed, u8> counted;  // among these tasks
};

XmlRecord recordOf(bool daily, u32 task) {
  return config::table(XML_NAME::PassPortData).section(daily ? "DayTasks" : "WeekTasks", "Task").byIdent(task);
}

void countDeeds(Reply& reply) {
  // By the function to which a task leads.
  constexpr std::pair<int, Deed> kDeeds[] = {
      {1, Deed::Battle}, {6, Deed::Forging}, {7, Deed::Levy}, {10, Deed::Training}};
  Pass& pass = reply.kept<Pass>();
  for (auto [function, deed] : kDeeds) {
    const u8 done = reply.kept<Deeds>().done[deed], more = done - std::exchange(pass.counted[deed], done);
    for (bool daily : {true, false}) {
      for (PassPortTaskInfo& task : daily ? pass.daily : pass.weekly) {
        const XmlRecord record = recordOf(daily, task.taskId);
        const int target = record.integer("taskData");
        if (record.integer("taskId") == function && task.state >= 0) task.state = std::min(task.state + more, target);
      }
    }
  }
}

void tellTasks(Reply& reply, bool daily) {
  countDeeds(reply);
  Packet_S2C_PassportDaylyTaskInfo list;
  list.tasks = daily ? reply.kept<Pass>().daily : reply.kept<Pass>().weekly;
  reply(daily ? Packet_S2C_PassportDaylyTaskInfo::kId : Packet_S2C_PassportWeekTaskInfo::kId, list);
}

void gainExp(Reply& reply, u32 exp) {
  Pass& pass = reply.kept<Pass>();
  pass.level += (pass.exp + exp) / kExpPerLevel;
  pass.exp = (pass.exp + exp) % kExpPerLevel;
  reply.answer<Packet_S2C_PassportAddexp>(exp);
}

// What the level gives on one of the two tracks.
std::vector<Reward> offerAt(const Json::Value& terms, u32 level, const char* track) {
  const Json::Value& levels = terms["limitLevel"];
  const u32 last = levels.size();
  return offerIn(level <= last ? levels[level - 1][track]
                               : terms[level % kBigEvery ? "specialSmallLevel" : "specialBigLevel"][0u][track]);
}

void grantTask(Reply& reply, bool daily, u32 id) { reply.grant(recordOf(daily, id)); }

void changeTask(Reply& reply, bool daily, u32 id, PassPortTaskInfo changed) {
  for (PassPortTaskInfo& task : daily ? reply.kept<Pass>().daily : reply.kept<Pass>().weekly) {
    if (task.taskId == id) task = changed;
  }
}

}  // namespace

// The veteran's tasks stand as he has done them before his first login.
AT_LOGIN {
  auto& counted = reply.kept<Pass>().counted;
  if (reply.lord.isVeteran && counted.empty()) counted = reply.kept<Deeds>().done;
}

SAMPLE(Packet_C2S_PassportInfo) {
  tellTasks(reply, true);
  tellTasks(reply, false);
  reply(Packet_S2C_PassportInfo(reply.kept<Pass>()));
}

SAMPLE(Packet_C2S_PassportBuyLevel) {
  reply.pay(kGold, i64{kLevelPrice} * request.levels);
  gainExp(reply, kExpPerLevel * request.levels);
}

// The mark is twice the level claimed, and odd once the second track was claimed too.
SAMPLE(Packet_C2S_PassportGetLevelReward) {
  Pass& pass = reply.kept<Pass>();
  const Json::Value terms = kPass.terms(reply);
  const u32 claimed = pass.rewardMark / 2, claimedSpecial = pass.rewardMark % 2 ? claimed : 0;
  for (u32 level = 1; level <= pass.level; ++level) {
    if (level > claimed) reply.grant(offerAt(terms, level, "ordinaryReward"));
    if (pass.upgraded && level > claimedSpecial) reply.grant(offerAt(terms, level, "specialRewards"));
  }
  reply.answer<Packet_S2C_PassportGetLevelReward>(pass.rewardMark = 2 * pass.level + pass.upgraded);
}

SAMPLE(Packet_C2S_PassportGetTaskReward) {
  changeTask(reply, request.list, request.taskId, {request.taskId, -1});
  grantTask(reply, request.list, request.taskId);
  reply(request, request.list, request.taskId);
  gainExp(reply, kExpPerTask);
}

SAMPLE(Packet_C2S_PassportUseSecretorder) {
  changeTask(reply, request.list, request.taskId, {request.taskId, -1});
  grantTask(reply, request.list, request.taskId);
  reply(request, request.taskId, request.list, --reply.kept<Pass>().secretOrders);
  gainExp(reply, kExpPerTask);
}

SAMPLE(Packet_C2S_PassportRefreshDailyTask) {
  changeTask(reply, true, request.taskId, {request.taskId == 4 ? 2u : 4u, 0});
  tellTasks(reply, true);
}

SAMPLE(Packet_C2S_PassportRefreshWeekTask) {
  changeTask(reply, false, request.taskId, {request.taskId == 13 ? 11u : 13u, 0});
  tellTasks(reply, false);
}

PAID_FOR(3) {
  countRecharge(reply);
  for (auto [item, count] : {std::pair{1031, 2}, {1051, 1}}) reply.give(item, count);
  reply.answer<Packet_S2C_PassportUpgradeByItem>(reply.kept<Pass>().upgraded = 1);
}

SAMPLE(Packet_C2S_PassportUpgradeByItem) {
  reply.take(request.uid);
  reply.grant(offerIn(kPass.terms(reply)["level"]));
  reply.answer<Packet_S2C_PassportUpgradeByItem>(reply.kept<Pass>().upgraded = 1);
}
