#include "config/lookups/campaign_lookups.h"
#include "crossserver/instance/instance_team.h"
#include "host/server/sample.h"
#include "host/server/samples/own_server.h"
#include "protocol/cross_instance.h"
#include "protocol/requests/cross_server.h"

namespace {

constexpr u32 kStages = 6, kWon = 1;

struct Run {
  u32 progress = 0, lookedAt = 0, bought = 0;
};
struct Rewarded {
  u32 stages = 0;  // a bit for each that has paid today
};

std::vector<CrossInsPlayerInfo> members(Reply& reply) {
  const Lord::Profile own = reply.lord.profile();
  const u32 progress = reply.kept<Run>().progress;
  return {{reply.lord.character.charId, own.power, own.level, -1, progress, own.name, kOwnServerId, kOwnServerName},
          {7001, 2800, 195, -1, progress, "祖逖", "s2", "赤壁"},
          {7002, 2650, 188, -1, progress, "刘琨", "s3", "官渡"}};
}

// Items count once for everybody.
void pay(Reply& reply, XmlRecord reward) {
  const bool isItem = reward.integer("costType") == kItemReward;
  const int factor = isItem ? 1 : crossserver::instance::vipFactor(reply.lord.character.vipLevel);
  for (int times = 0; times < factor; ++times) reply.grantOne(reward, Show::Instance);
}

}  // namespace

AT_EVERY_LOGIN { reply.answer<Packet_S2C_CrossInstanceBattleReward>(reply.kept<Rewarded>().stages, 0u); }

SAMPLE(Packet_C2S_CrossInstanceMatching) {
  reply.kept<Run>() = {};
  reply.answer<Packet_S2C_CrossInstanceMatching>(u32{0}, u32{3}, reply.now() + 2);
  reply.answer<Packet_S2C_CrossInstanceInfo>(i32{1}, i32{-1});
}

SAMPLE(Packet_C2S_CrossInstanceLeave) { reply.answer<Packet_S2C_CrossInstanceInfo>(i32{0}, i32{0}); }

SAMPLE(Packet_C2S_CrossInstanceEnter) {
  const Run& run = reply.kept<Run>();
  Packet_S2C_CrossInstancePlayerInfo team;
  team.closeTime = reply.now() + 1800;
  team.teamProgress = run.progress;
  team.boughtAttacks = run.bought;
  team.players = members(reply);
  reply(team);
}

SAMPLE(Packet_C2S_CrossInstanceLookUp) {
  constexpr const char* kNames[] = {"蚩尤", "刑天", "共工"};
  Run& run = reply.kept<Run>();
  Packet_S2C_CrossInstanceLookup stage;
  stage.stageIndex = run.lookedAt = request.stageIndex;
  for (const CrossInsPlayerInfo& member : members(reply)) {
    const u32 seat = stage.enemies.size(), leader = 21 + 3 * seat;
    const u32 state = seat == 0 && request.stageIndex < run.progress ? kWon : 0;
    stage.enemies.push_back({member.playerId,
                             member.serverId,
                             800000,
                             190,
                             state,
                             1,
                             leader,
                             1,
                             kNames[seat],
                             "上古",
                             {{2, leader}, {4, leader + 1}, {6, leader + 2}}});
  }
  reply(stage);
}

SAMPLE(Packet_C2S_CrossInstanceAttack) {
  Run& run = reply.kept<Run>();
  run.progress = std::clamp(run.lookedAt + 1, run.progress, kStages);
  reply(request, u32{0}, run.progress, reply.report({.enemy = "蚩尤"}), Str<30>());
  Packet_S2C_CrossInstanceBattleResultNotice notice;
  notice.resultKind = 3;
  notice.stageIndex = run.lookedAt;
  notice.specialRewardIndex = -1;
  notice.outcome = kWon;
  notice.playerId = reply.lord.character.charId;
  notice.serverId = members(reply).front().serverId;
  u32& rewarded = reply.kept<Rewarded>().stages;
  if (const u32 bit = 1u << run.lookedAt % kStages; !(rewarded & bit)) {
    rewarded |= bit;
    notice.personalReward = notice.teamReward = 1;
    const XmlRecord stage = CampaignLookups::getRewardByLvlAndNum(reply.lord.cityLevel(), run.lookedAt);
    for (const char* kind : {"PersonalReward", "TeamReward"}) {
      for (XmlRecord reward : stage.children(kind)) pay(reply, reward);
    }
    if (run.lookedAt % 2) {
      notice.specialRewardIndex = 0;
      pay(reply, CampaignLookups::getAncientBattleSpecialRewardInfo()[0]);
    }
  }
  reply(notice);
}

SAMPLE(Packet_C2S_CrossInstanceBuyTimes) {
  u32& bought = reply.kept<Run>().bought;
  reply.pay(kGold, 20 * (bought + 1));
  reply(request, u32{0}, ++bought);
}
