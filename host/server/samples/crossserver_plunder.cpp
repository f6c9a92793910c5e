// The plunder war between servers. The battle starts soon after the lord has signed up, and lasts ten minutes. His
// troops win their fight, and reach the far bank.

#include "config/lookups/contest_lookups.h"
#include "config/lookups/state_lookups.h"
#include "host/server/samples/seasons.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/requests/account.h"
#include "protocol/requests/cross_server.h"

namespace {

enum Status : u8 { kBattle, kSignUpOpen, kSignedUp };
constexpr u8 kLastPage = 255;
constexpr int kLanes = 5;
constexpr u32 kRunSeconds = 23, kRespawnSeconds = 30, kFuryOfRun = 10, kMostFury = 100;
constexpr u8 kPlunder = 5;
constexpr u32 kBattleId = 30, kCredit = 240, kSouls = 60;  // the last two of each battle
constexpr char kOwnServer[] = "桃园结义", kOtherServer[] = "赤壁烽火";
constexpr const char* kNames[] = {"常山子龙", "江东猛虎", "西凉锦马", "虎痴仲康", "白衣渡江", "古之恶来",
                                  "老当益壮", "锦帆游侠", "卧龙传人", "鬼才奉孝", "小霸王",   "美髯公"};
constexpr u64 kFirstId = 9000;

struct CrossRaid {
  Status status = kSignUpOpen;
  u32 battleEnd = 0, fury = 0, integral = 0, lastIntegral = 0, plundered = 0;
  double rate = 1;
  std::vector<std::pair<u32, PlunderWarEndPlayer>> runs;  // who reaches the far bank, and when
  std::array<u32, 2 * kLanes> backAt{};  // of the points, the own camp's first; 0 for those that are there
};

// Those with an odd index are the lord's enemies.
PlunderWarPlayerId other(u64 index) { return {kFirstId + index, kOtherServer}; }
PlunderWarPlayerId lordOf(Reply& reply) { return {reply.lord.character.charId, kOwnServer}; }

void tellCredit(Reply& reply) {
  const CrossRaid& raid = reply.kept<CrossRaid>();
  reply.answer<Packet_S2C_CrossServerPlunderWarSynCredit>(std::min(64 + raid.plundered, 100u), 5u, 48u, 3u,
                                                          raid.integral / 10, raid.integral, 0u, raid.fury);
}

void award(Reply& reply, u32 credit, u32 souls) {
  reply.lord.gain(cost_type::kCityBattleCredit, credit);
  reply.lord.gain(cost_type::kGeneralSoul, souls);
}

// Each plunders the point there; a scarecrow only vanishes.
void reachFarBank(Reply& reply, u32 until) {
  CrossRaid& raid = reply.kept<CrossRaid>();
  std::vector<PlunderWarEndPlayer> arrived;
  std::vector<PlunderWarPlunderEntry> plunder;
  for (const auto& [end, player] : raid.runs) {
    if (end > until) continue;
    arrived.push_back(player);
    if (player.isRobot) continue;
    plunder.push_back({kPlunder, player.camp, player.channel, {player.playerId, player.serverName}});
    raid.backAt[player.channel + (player.camp == 1 ? kLanes : 0)] = reply.now() + kRespawnSeconds;
    if (player.camp == 1) raid.plundered += kPlunder;
    if (player.playerId == lordOf(reply).playerId) raid.fury = std::min(raid.fury + kFuryOfRun, kMostFury);
  }
  if (arrived.empty()) return;
  std::erase_if(raid.runs, [&](const auto& run) { return run.first <= until; });
  reply.answer<Packet_S2C_CrossServerPlunderWarReachEndPlayers>(list16(arrived));
  reply.answer<Packet_S2C_CrossServerPlunderWarPlunderRes>(kLastPage, list16(plunder));
  tellCredit(reply);
}

void restorePoints(Reply& reply) {
  std::array<u32, 2> masks{};
  auto& backAt = reply.kept<CrossRaid>().backAt;
  for (int i = 0; i < 2 * kLanes; ++i) {
    if (backAt[i] == 0 || backAt[i] > reply.now()) continue;
    backAt[i] = 0;
    masks[i / kLanes] |= 1u << i % kLanes;
  }
  if (masks[0] || masks[1]) reply.answer<Packet_S2C_CrossServerPlunderWarResUpdate>(masks[0], masks[1]);
}

void begin(Reply& reply) {
  Status& status = reply.kept<CrossRaid>().status;
  if (status != kSignedUp) return;
  status = kBattle;
  reply.answer<Packet_S2C_CrossServerPlunderWarBattleStart>();
}

void finish(Reply& reply) {
  const u32 integral = reply.kept<CrossRaid>().integral;
  reply.kept<CrossRaid>() = {.lastIntegral = integral};
  award(reply, kCredit, kSouls);
  reply.answer<Packet_S2C_CrossServerPlunderWarFightResult>(u8{1}, u8{1}, kCredit, integral, 2u, integral / 10, 3u,
                                                            kSouls);
}

}  // namespace

IN_SEASON(kContests) { reply.answer<Packet_S2C_CrossServerPlunderWarState>(u8{1}, Str<60>()); }

SAMPLE(Packet_C2S_KeepActive) {
  begin(reply);
  const u32 end = reply.kept<CrossRaid>().battleEnd;
  if (end == 0) return;
  reachFarBank(reply, reply.now());
  restorePoints(reply);
  if (end <= reply.now()) finish(reply);
}

// Who comes back after its time finds the battle over.
SAMPLE(Packet_C2S_CrossServerPlunderWarLoadStatus) {
  const CrossRaid& raid = reply.kept<CrossRaid>();
  if (raid.battleEnd > 0 && reply.now() >= raid.battleEnd) finish(reply);
  reply.answer<Packet_S2C_CrossServerPlunderWarStatus>(reply.kept<CrossRaid>().status, 1800u, 86400u);
}

SAMPLE(Packet_C2S_CrossServerPlunderWarGetServerTimer) {
  reply.answer<Packet_S2C_CrossServerPlunderWarGetServerTimer>(reply.now(), reply.kept<CrossRaid>().battleEnd);
}

SAMPLE(Packet_C2S_CrossServerPlunderWarLoadChallengeNum) {
  const bool counted = reply.kept<CrossRaid>().status != kSignUpOpen;
  reply.answer<Packet_S2C_CrossServerPlunderWarLoadChallengeNum>(i16{46}, i16(counted ? 32 : 31));
  begin(reply);
}

SAMPLE(Packet_C2S_CrossServerPlunderWarWeekCreditRank) {
  std::vector<PlunderWarRank> top;
  for (u8 i = 0; i < 10; ++i) top.push_back({u8(i + 1), u8(i % 3 + 1), 2400u - 150 * i, kNames[i]});
  reply.answer<Packet_S2C_CrossServerPlunderWarLoadWeekCreditRank>(17u, 620u, list16(top));
}

SAMPLE(Packet_C2S_CrossServerPlunderWarApplyBattle) {
  reply.kept<CrossRaid>().status = kSignedUp;
  reply.answer<Packet_S2C_CrossServerPlunderWarApplyRes>(0u, request.battleType, u8{1}, u8{0});
}

SAMPLE(Packet_C2S_CrossServerPlunderWarReEnter) {
  CrossRaid& raid = reply.kept<CrossRaid>();
  if (raid.battleEnd <= reply.now()) {
    raid = {.status = kBattle, .battleEnd = reply.now() + 590, .fury = 30};
    raid.backAt[2] = reply.now() + 25;
  }
  const PlunderWarMovePlayer ally{2, 1, 0, 0, 0, 0, kFirstId, kOtherServer},
      enemy{7, 2, 0, 4, 0, 0, kFirstId + 1, kOtherServer};
  raid.runs.clear();  // his own troops start anew, too
  for (const PlunderWarMovePlayer& each : {ally, enemy})
    raid.runs.push_back({reply.now() + 15, {each.channel, each.camp, 0, each.playerId, each.serverName}});
  std::vector<PlunderWarPlayer> players{{1, 0, reply.lord.character.charId, 0, reply.lord.name, kOwnServer}};
  for (u64 i = 0; i < std::size(kNames); ++i)
    players.push_back({u8(i % 2 + 1), 0, kFirstId + i, 0, kNames[i], kOtherServer});
  reply.answer<Packet_S2C_CrossServerPlunderWarSendAllPlayer>(kLastPage, kBattleId, list16(players));
  reply.answer<Packet_S2C_CrossServerPlunderWarSendWaitList>(kLastPage, u16{0});
  reply.answer<Packet_S2C_CrossServerPlunderWarSendMoveList>(kLastPage, u16{2}, ally, enemy);
  Packet_S2C_CrossServerPlunderWarResState points;
  for (int i = 0; i < kLanes; ++i) {
    points.campOneAvailable[i] = (points.campOneRespawn[i] = raid.backAt[i]) == 0;
    points.campTwoAvailable[i] = (points.campTwoRespawn[i] = raid.backAt[kLanes + i]) == 0;
  }
  reply(points);
  Packet_S2C_CrossServerPlunderWarLoadWarHistory history;
  history.battles = {{1, 0, 0, other(2), other(5), reply.report({.enemy = kNames[5]})}};
  reply(history);
  tellCredit(reply);
}

// An enemy takes the same lane, and will lose.
SAMPLE(Packet_C2S_CrossServerPlunderWarJoinBattle) {
  CrossRaid& raid = reply.kept<CrossRaid>();
  raid.integral += 10;
  const PlunderWarPlayerId lord = lordOf(reply);
  raid.runs.push_back({reply.now() + kRunSeconds, {request.lane, 1, 0, lord.playerId, lord.serverName}});
  reply.answer<Packet_S2C_CrossServerPlunderWarJoinBattle>(u8{1});
  reply.answer<Packet_S2C_CrossServerPlunderWarNewJoinPlayer>(u8{0}, u8{1}, request.lane, lordOf(reply));
  reply.answer<Packet_S2C_CrossServerPlunderWarNewJoinPlayer>(u8{0}, u8{2}, request.lane, other(3));
  reply.answer<Packet_S2C_CrossServerPlunderWarBattleRes>(
      kLastPage, u16{1},
      PlunderWarBattleEntry{1, request.lane, reply.report({.enemy = kNames[3]}), lordOf(reply), other(3)});
  tellCredit(reply);
}

SAMPLE(Packet_C2S_CrossServerPlunderWarReleaseSkill) {
  constexpr u32 kScarecrow = 1;
  CrossRaid& raid = reply.kept<CrossRaid>();
  raid.fury -= std::min<u32>(raid.fury, ContestLookups::getPlunderSkillCostById(request.skillId));
  reply.answer<Packet_S2C_CrossServerPlunderWarReleaseSkill>(u8{1}, request.skillId, request.skill2Lane,
                                                             request.skill1Lane, raid.fury);
  if (request.skillId == kScarecrow) {
    const PlunderWarPlayerId lord = lordOf(reply);
    reply.answer<Packet_S2C_CrossServerPlunderWarNewJoinPlayer>(u8{1}, u8{1}, request.skill1Lane, lord);
    raid.runs.push_back({reply.now() + kRunSeconds, {request.skill1Lane, 1, 1, lord.playerId, lord.serverName}});
  }
  tellCredit(reply);
}

SAMPLE(Packet_C2S_CrossServerPlunderWarLoadBattleRank) {
  std::vector<PlunderWarBattleRankInfo> rows;
  for (i32 i = 0; i < i32(std::size(kNames)); ++i) {
    rows.push_back({(i * 7 % 12 + 1) * (request.rankingType == 0 ? 10 : 1), i, kFirstId + i, kOtherServer});
  }
  // He has won each of his fights, for ten points.
  if (const i32 integral = reply.kept<CrossRaid>().integral; integral > 0)
    rows.push_back({request.rankingType == 0 ? integral : integral / 10, -1, lordOf(reply).playerId, kOwnServer});
  reply.answer<Packet_S2C_CrossServerPlunderWarLoadBattleRank>(kLastPage, request.rankingType, list16(rows));
}

SAMPLE(Packet_C2S_CrossServerPlunderWarChangeReward) {
  request.offer == 0 ? reply.pay(1, 50'000) : reply.pay(2, 20);
  award(reply, kCredit / 2, kSouls / 2);
  CrossRaid& raid = reply.kept<CrossRaid>();
  reply(request, raid.rate += 0.5, kCredit / 2, raid.lastIntegral / 2, kSouls / 2);
}
