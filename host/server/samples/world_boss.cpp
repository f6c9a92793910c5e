// The world boss: each attack does the same damage, and lifts the lord past one more rival.

#include "protocol/world_boss.h"

#include "config/lookups/contest_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/daily_hub.h"
#include "protocol/requests/cross_server.h"

namespace {

constexpr u32 kBoss = 1, kBossLevel = 125, kDamage = 3'000'000, kAttacksPerLot = 5, kDoubleClaimGold = 10;
constexpr char kBossName[] = "董卓";
constexpr const char* kRivals[] = {"曹孟德", "孙仲谋", "周公瑾", "袁本初", "马孟起", "陆伯言"};

struct BossFight {
  u32 attacksLeft() const { return kAttacksPerLot * (me.lotsBought + 1) - me.attacksUsed; }

  Packet_S2C_CrossServerWorldBossPlayerInfo me;
  u64 ownReport = 0, rivalsReport = 0;
};

u64 reportOfAttack(Reply& reply) { return reply.report({.enemy = kBossName, .won = false, .enemyLevel = kBossLevel}); }

void tellOwn(Reply& reply) {
  BossFight& fight = reply.kept<BossFight>();
  fight.me.autoAllowance = fight.attacksLeft();
  reply.answer<Packet_S2C_CrossServerWorldBossPlayerInfo>(fight.me);
}

void tellRanks(Reply& reply) {
  BossFight& fight = reply.kept<BossFight>();
  if (!fight.rivalsReport) fight.rivalsReport = reportOfAttack(reply);
  Packet_S2C_CrossServerWorldBossRankInfo ranks;
  u32 damage = kDamage * std::size(kRivals) - kDamage / 2;
  for (const char* rival : kRivals) {
    ranks.entries.push_back(
        {0, std::exchange(damage, damage - kDamage), fight.rivalsReport, rival, "二区", reply.reportHost()});
  }
  if ((ranks.ownDamage = fight.me.damageTotal) > 0) {
    const auto beaten = std::find_if(ranks.entries.begin(), ranks.entries.end(),
                                     [&](const auto& each) { return each.damage < ranks.ownDamage; });
    ranks.ownRank = beaten - ranks.entries.begin() + 1;
    ranks.entries.insert(beaten, {0, ranks.ownDamage, fight.ownReport, reply.lord.name, "一区", reply.reportHost()});
  }
  reply.answer<Packet_S2C_CrossServerWorldBossRankInfo>(ranks);
}

void strike(Reply& reply) {
  BossFight& fight = reply.kept<BossFight>();
  ++fight.me.attacksUsed;
  --reply.kept<TriesToday>().bossAttacks;
  fight.me.damageTotal += kDamage;
}

}  // namespace

SAMPLE(Packet_C2S_CrossServerWorldBossLoad) {
  reply.answer<Packet_S2C_CrossServerWorldBossInfo>(kBoss, kBossLevel);
  tellOwn(reply);
  tellRanks(reply);
  reply(Packet_S2C_CrossServerWorldBossStatus());
}

SAMPLE(Packet_C2S_CrossServerWorldBossAttack) {
  BossFight& fight = reply.kept<BossFight>();
  strike(reply);
  reply.answer<Packet_S2C_CrossServerWorldBossBattle>(fight.me.attacksUsed, fight.ownReport = reportOfAttack(reply));
}

SAMPLE(Packet_C2S_CrossServerWorldBossBuyTimes) {
  auto& me = reply.kept<BossFight>().me;
  reply.pay(kGold, me.lotsBought == 0 ? 20 : 50);
  ++me.lotsBought;
  reply.kept<TriesToday>().bossAttacks += kAttacksPerLot;
  reply(request, me.attacksUsed, me.lotsBought);
  tellOwn(reply);
}

// All the attacks that he has left, at once: it is over when he hears of it.
SAMPLE(Packet_C2S_CrossServerWorldBossAutoAttack) {
  BossFight& fight = reply.kept<BossFight>();
  while (fight.attacksLeft() > 0) strike(reply);
  fight.ownReport = reportOfAttack(reply);
  reply.answer<Packet_S2C_CrossServerWorldBossAutoAttack>(fight.me.damageTotal, fight.me.autoAttacking);
  tellOwn(reply);
  tellRanks(reply);
}

SAMPLE(Packet_C2S_CrossServerWorldBossSava) { reply.answer<Packet_S2C_CrossServerWorldBossSava>(); }

SAMPLE(Packet_C2S_WorldBossAchieveReward) {
  const XmlRecord achievement = ContestLookups::getWorldBossAchieveRewadByIdent(request.ident);
  const auto amount = [&](const char* basic) {
    return i64((kBossLevel - 100) * 1.05 * achievement.integer(basic)) * (request.doubled ? 2 : 1);
  };
  if (request.doubled) reply.pay(kGold, kDoubleClaimGold);
  reply.lord.gain(kSilver, amount("coinBasic"));
  reply.lord.gain(kGeneralSoul, amount("generalSoulBasic"));
  reply.kept<BossFight>().me.achievementIds.push_back(request.ident);
  reply.answer<Packet_S2C_CrossServerWorldBossAchieveReward>(request.ident, request.doubled);
}
