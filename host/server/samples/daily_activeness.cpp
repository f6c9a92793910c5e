// Daily activeness with its check-in, and the achievements of campaigns.

#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "config/xml_config.h"
#include "daily/activeness/activeness.h"
#include "host/server/samples/campaign_attack.h"
#include "host/server/samples/daily_tasks.h"
#include "host/server/samples/deeds.h"
#include "protocol/daily_rewards.h"
#include "protocol/ranking.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/tasks.h"

namespace {

constexpr u8 kRewardTaken = 255;
constexpr std::pair<u8, Deed> kTasks[] = {{2, Deed::Levy},       {3, Deed::Battle},   {6, Deed::Training},
                                          {8, Deed::Forging},    {31, Deed::Journey}, {13, Deed::Drink},
                                          {25, Deed::Inspection}};

struct Today : Packet_S2C_VitalityInfo {
  Today() { canCheckIn = 1; }

  std::set<u32> rewarded;  // tasks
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

XmlRecord goalsOf(u32 campaign) { return StoreLookups::getCampaginCfg(campaign).child("Achievement"); }

// He has passed every stage with an SS. The stages that no challenge names share what is left of the full score.
Packet_S2C_LoadAchievement standingIn(Reply& reply, u32 campaign) {
  constexpr u8 kGrade = 2, kVeteransWins[] = {7, 3, 0};
  Packet_S2C_LoadAchievement standing;
  const auto& passed = reply.lord.passed[campaign];
  const XmlRecord goals = goalsOf(campaign);
  const XmlRecords grades = goals.children("Record"), challenges = goals.children("Challenge");
  const int fullScore = goals.integer("passScore");
  int forGrades = fullScore;
  for (XmlRecord challenge : challenges) {
    const u32 stage = challenge.integer("objectId");
    u32 wins = attemptsOn(reply, campaign, stage).wins;
    if (reply.lord.isVeteran) wins += kVeteransWins[standing.challengeCount % std::size(kVeteransWins)];
    const int score = challenge.integer("score");
    forGrades -= score;
    if (wins >= u32(challenge.integer("times"))) standing.score += score;
    standing.challenges[standing.challengeCount++] = {stage, u8(std::min(wins, 255u))};
  }
  for (XmlRecord grade : grades) {
    const u32 stage = grade.integer("objectId");
    if (std::count(passed.begin(), passed.end(), stage) == 0) continue;
    standing.graded[standing.gradedCount++] = {stage, kGrade};
  }
  if (!grades.empty()) standing.score += forGrades * standing.gradedCount / grades.count();
  standing.percent = fullScore > 0 ? 100 * standing.score / fullScore : 0;
  standing.takenScores = reply.kept<Achievements>().taken[campaign];
  return standing;
}

}  // namespace

VETERAN {
  Today& today = lord.kept<Today>();
  today.checkInDays = 3;
  today.vitality = 20;
  today.rewarded = {8};
}

SAMPLE(Packet_C2S_LoadVitality) {
  const Today& today = reply.kept<Today>();
  Packet_S2C_VitalityInfo info = today;
  for (const auto& [task, deed] : kTasks) {
    const u8 done = today.rewarded.contains(task) ? kRewardTaken : reply.kept<Deeds>().done[deed];
    if (done > 0) info.items.push_back({task, done});
  }
  reply(info);
}

SAMPLE(Packet_C2S_VitalityGetReward) {
  const int times = timesRewarded(reply);
  reply.kept<Today>().rewarded.insert(request.taskId);
  const XmlRecord task = listOf("ItemList", "LivenessTask").byIdent(request.taskId);
  reply.kept<Today>().vitality += task.integer("credit");
  const std::string rewards = task.text("rewards");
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

SAMPLE(Packet_C2S_LoadAchievement) { reply(standingIn(reply, request.campaignId)); }

SAMPLE(Packet_C2S_DrawAchievementReward) {
  constexpr u8 kRefused = 1;
  const Packet_S2C_LoadAchievement standing = standingIn(reply, request.campaignId);
  const XmlRecord reward = goalsOf(request.campaignId).children("Reward").find("needScore", request.needScore);
  const bool taken = std::count(standing.takenScores.begin(), standing.takenScores.end(), request.needScore) > 0;
  if (!reward || taken || standing.score < request.needScore) return reply(request, kRefused);
  reply.kept<Achievements>().taken[request.campaignId].push_back(request.needScore);
  reply.grantOne(reward, Show::Plain);
  reply(request, u8{0});
}
