// Daily activeness with its check-in, and the achievements of campaigns.

#include "config/texts.h"
#include "config/xml_config.h"
#include "daily/activeness/activeness.h"
#include "host/server/samples/daily_tasks.h"
#include "protocol/daily_rewards.h"
#include "protocol/ranking.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/tasks.h"

namespace {

constexpr u8 kRewardTaken = 255;

struct Today : Packet_S2C_VitalityInfo {
  Today() {
    canCheckIn = 1;
    checkInDays = 3;
    vitality = 25;
    items = {{2, 3}, {3, 3}, {6, 1}, {8, kRewardTaken}};
  }
};

// Such as "1,3".
void grantGroups(Reply& reply, const std::string& groups) {
  constexpr int kGroupByLevel = 70;
  for (const std::string& group : TextTools::mySplit(groups, ',')) {
    const int ident = config::toInt(group);
    const XmlRecords rewards = daily::getVitalityRewards(ident);
    reply.grantOne(ident == kGroupByLevel ? rewards.upTo("levelLimit", reply.lord.cityLevel()).last()
                                          : rewards.first());
  }
}

XmlRecords listOf(const char* section, const char* tag) {
  return config::table(XML_NAME::Liveness).section(section, tag);
}

struct Achievements {
  std::map<u32, std::vector<u32>> taken;  // by campaign
};

}  // namespace

SAMPLE(Packet_C2S_LoadVitality) { reply(Packet_S2C_VitalityInfo(reply.kept<Today>())); }

SAMPLE(Packet_C2S_VitalityGetReward) {
  const int times = timesRewarded(reply);
  for (VitalityItem& task : reply.kept<Today>().items) {
    if (task.taskIdent == request.taskId) task.doneCount = kRewardTaken;
  }
  reply.kept<Today>().vitality += 5;
  const std::string rewards = listOf("ItemList", "LivenessTask").byIdent(request.taskId).text("rewards");
  for (int time = 0; time < times; ++time) grantGroups(reply, rewards);
  reply(request);
}

SAMPLE(Packet_C2S_TakeVitalityReward) {
  reply.kept<Today>().scoreRewardBits |= 1u << (request.points / 20 - 1) % 32;
  grantGroups(reply, listOf("LivenessList", "Liveness").find("credit", request.points).text("rewards"));
}

SAMPLE(Packet_C2S_Checkin) {
  constexpr int kCycleDays = 7;
  Today& today = reply.kept<Today>();
  if (!std::exchange(today.canCheckIn, 0)) return;
  grantGroups(reply, listOf("CheckinList", "Checkin")[today.checkInDays++ % kCycleDays].text("rewards"));
}

SAMPLE(Packet_C2S_TakeCheckinReward) {
  reply.kept<Today>().checkInRewardBits |= 1u << (request.days / 2 - 1) % 32;
  reply.grant(listOf("CheckinList", "Checkin").find("days", request.days));
}

SAMPLE(Packet_C2S_LoadAchievement) {
  const u32 stages = request.campaignId == 36 ? 2000 : request.campaignId * 100;  // their ids follow this one
  Packet_S2C_LoadAchievement standing;
  standing.score = 150;
  standing.percent = 75;
  standing.gradedCount = standing.challengeCount = 2;
  standing.graded = {{{stages + 1, 2}, {stages + 2, 5}}};
  standing.challenges = {{{stages + 3, 7}, {stages + 4, 3}}};
  standing.takenScores = reply.kept<Achievements>().taken.try_emplace(request.campaignId, 1, 50).first->second;
  reply(standing);
}

SAMPLE(Packet_C2S_DrawAchievementReward) {
  reply.kept<Achievements>().taken[request.campaignId].push_back(request.needScore);
  reply.lord.gain(2, 20);
  reply(request, u8{0});
}
