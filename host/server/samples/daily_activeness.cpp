// Daily activeness with its check-in, and the achievements of campaigns.

#include "host/server/sample.h"
#include "protocol/daily_rewards.h"
#include "protocol/ranking.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/tasks.h"

namespace {

constexpr int kSilver = 1, kGold = 2;
constexpr u8 kRewardTaken = 255;

struct Today : Packet_S2C_VitalityInfo {
  Today() {
    canCheckIn = 1;
    checkInDays = 3;
    vitality = 25;
    items = {{2, 3}, {3, 3}, {6, 1}, {8, kRewardTaken}};
  }
};

struct Achievements {
  std::map<u32, std::vector<u32>> taken;  // by campaign
};

}  // namespace

SAMPLE(Packet_C2S_LoadVitality) { reply(2887, Packet_S2C_VitalityInfo(reply.kept<Today>())); }

SAMPLE(Packet_C2S_VitalityGetReward) {
  for (VitalityItem& task : reply.kept<Today>().items) {
    if (task.taskIdent == request.taskId) task.doneCount = kRewardTaken;
  }
  reply.kept<Today>().vitality += 5;
  reply.lord.gain(kSilver, 10000);
  reply(2889);
}

SAMPLE(Packet_C2S_TakeVitalityReward) {
  reply.kept<Today>().scoreRewardBits |= 1u << (request.points / 20 - 1) % 32;
  reply.lord.gain(kSilver, 10000);
}

SAMPLE(Packet_C2S_Checkin) {
  reply.kept<Today>().canCheckIn = 0;
  ++reply.kept<Today>().checkInDays;
  reply.lord.gain(kGold, 10);
}

SAMPLE(Packet_C2S_TakeCheckinReward) {
  reply.kept<Today>().checkInRewardBits |= 1u << (request.days / 2 - 1) % 32;
  reply.lord.gain(kGold, 10);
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
  reply(2477, standing);
}

SAMPLE(Packet_C2S_DrawAchievementReward) {
  reply.kept<Achievements>().taken[request.campaignId].push_back(request.needScore);
  reply.lord.gain(kGold, 20);
  reply(2478, u8{0});
}
