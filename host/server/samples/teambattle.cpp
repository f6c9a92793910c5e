// The team battle. The veteran comes during the sign-up, without a team. Once he has one, saving his troops brings the
// match day on. A reward waits from the last event, and another one after his first fight.

#include "host/server/samples/renaming.h"
#include "host/server/samples/running_activity.h"
#include "host/server/samples/seasons.h"
#include "protocol/account.h"
#include "protocol/activity_kinds.h"
#include "protocol/cross_server_corps.h"
#include "protocol/requests/cross_server.h"
#include "protocol/tasks.h"
#include "state/containers.h"

namespace {

constexpr char kOwnServer[] = "1", kOwnServerName[] = "桃园结义";
constexpr u32 kFoundedTeam = 99, kDay = 24 * 3600, kMatchSeconds = 2400, kRank = 3, kScore = 125;
constexpr u64 kOwnAccount = 1;
constexpr i32 kLastPage = -1, kNoPlace = -1;
enum Office : u32 { kMember, kLeader, kDeputy };

constexpr const char* kLeaders[] = {"常山赵子龙", "江东小霸王", "许都曹孟德", "卧龙先生",   "美周郎",
                                    "鬼才奉孝",   "西凉锦马超", "白衣渡江",   "威震逍遥津", "老将黄忠",
                                    "锦帆游侠",   "虎痴仲康",   "凤雏士元"};
constexpr i32 kFirstChallenger = 2;  // whom the lord meets on the battlefield
constexpr const char* kComrades[] = {"云长", "翼德", "文长", "伯约", "孝直", "公琰", "文伟", "子均", "元俭", "季常"};

const RunningActivity kEvent{ActivityKind::kTeamBattle, "跨服组队战", R"({
    "1": [{"33": 500, "37": 300}, {"33": 3000, "37": 1500}], "3": [{"33": 300, "37": 200}, {"33": 2000, "37": 1000}],
    "10": [{"33": 200, "37": 100}, {"33": 1000, "37": 500}], "50": [{"33": 100, "37": 50}, {"33": 500, "37": 200}]})",
                             [](Reply&) { return 1; }};

struct Event {
  std::vector<CorpsInfo> teams;
  u32 ownTeam = 0;
  std::vector<CorpsPlayerInfo> members;
  u32 matchBegin = 0, beaten = 0;
  bool rewarded = false;
  std::vector<Packet_S2C_CrossServerCorpsBattleReward> due;  // the last one is told
};

Event& eventOf(Reply& reply) {
  Event& event = reply.kept<Event>();
  for (u32 i = event.teams.size(); i < std::size(kLeaders); ++i) {
    const bool abroad = i == 1 || i == 5;
    const u32 country = (reply.lord.character.country + 2 + i) % 3 + 1;
    event.teams.push_back({0, i + 1, kLeaders[i], abroad ? "赤壁" : kOwnServerName, abroad ? "2" : kOwnServer, 130,
                           100 * i, 34000 - 1500 * i, country, i == 1 ? 30u : 10u, 140 - 10 * i, i + 1});
  }
  return event;
}

CorpsInfo* ownTeam(Event& event) { return findBy(event.teams, &CorpsInfo::teamId, event.ownTeam); }

// He and ten comrades; the first of them leads unless he does.
void gather(Reply& reply, u32 teamId, const std::string& leader) {
  auto& members = eventOf(reply).members;
  const bool leads = leader == reply.lord.name;
  const Lord::Profile own = reply.lord.profile();
  members = {{kOwnAccount, teamId, own.level, own.name, kOwnServerName, kOwnServer, own.power, kNoPlace,
              leads ? kLeader : kMember}};
  for (u32 i = 0; i < std::size(kComrades); ++i) {
    const bool heads = !leads && i == 0;
    members.push_back({100 + i, teamId, 190 - 5 * i, heads ? leader : kComrades[i], kOwnServerName, kOwnServer,
                       2900 - 100 * i, i < 7 ? i32(i) : kNoPlace, heads ? kLeader : kMember});
  }
}

void tellOwnTeam(Reply& reply) {
  Event& event = eventOf(reply);
  CorpsInfo* team = ownTeam(event);
  if (!team) return;
  team->teamNumber = event.members.size();
  team->teamCombatEfficiency = 0;
  for (const CorpsPlayerInfo& member : event.members) team->teamCombatEfficiency += member.efficiency;
  reply.answer<Packet_S2C_CrossServerCorpsInfo>(*team);
}

bool isAbroad(const CorpsInfo& team) { return team.serverId != std::string(kOwnServer); }

void tellOthers(Reply& reply, u8 ownCountry, u32 offset) {
  const Event& event = eventOf(reply);
  Packet_S2C_CrossServerCorpsOther others;
  others.ownCountry = ownCountry;
  others.offset = offset;
  others.total = event.teams.size();
  for (const CorpsInfo& team : event.teams) {
    if (isAbroad(team) && team.teamId != event.ownTeam) others.corps.push_back(team);
  }
  reply(others);
}

void tellMatches(Reply& reply, const Event& event, const CorpsInfo& team, bool over) {
  const auto match = [&](u32 index, u32 daysAgo, const CorpsInfo& other, u64 report, u32 winner) {
    return CorpsMatchInfo{report,
                          index,
                          0,
                          event.matchBegin - daysAgo * kDay,
                          winner,
                          team.teamId,
                          other.teamId,
                          team.teamLeader,
                          team.serverName,
                          other.teamLeader,
                          other.serverName};
  };
  Packet_S2C_CrossServerCorpsMatchList list;
  list.marker = kLastPage;
  list.matches = {match(1, 2, event.teams[1], reply.groupReportNew(), team.teamId), match(2, 1, {}, 0, 0),
                  match(3, 0, event.teams[2], over ? reply.groupReportNew() : 0, over ? team.teamId : 0)};
  reply(list);
  Packet_S2C_CrossServerCorpsBattleRank ranking;
  ranking.corps = event.teams;
  std::ranges::stable_sort(ranking.corps, std::greater(), &CorpsInfo::teamScore);
  for (u32 rank = 0; CorpsInfo & each : ranking.corps) each.teamRank = ++rank;
  ranking.corps.resize(10);
  reply(ranking);
}

void tellPhase(Reply& reply) {
  Event& event = eventOf(reply);
  const i64 matchLeft = i64(event.matchBegin) + kMatchSeconds - reply.now();
  const u32 phase = !event.matchBegin ? 1 : matchLeft > 0 ? 3 : 4;
  reply.answer<Packet_S2C_CrossServerCorpsPlayerState>(event.ownTeam, phase);
  reply.answer<Packet_S2C_CrossServerCorpsBattleDownTime>(phase, phase == 3 ? u32(matchLeft) : kDay);
  if (const CorpsInfo* team = ownTeam(event); team && event.matchBegin)
    tellMatches(reply, event, *team, matchLeft <= 0);
}

Packet_S2C_CrossServerCorpsBattleReward rewardOf(u32 rank, u32 score, bool leads) {
  Packet_S2C_CrossServerCorpsBattleReward reward;
  reward.rank = rank;
  reward.score = score;
  reward.leader = leads;
  return reward;
}

void tellReward(Reply& reply) {
  const auto& due = reply.kept<Event>().due;
  if (!due.empty() && reply.kept<Seasons>().begun[kContests]) reply(due.back());
}

// Each row of the terms has the leader's extra first, then what everybody gets.
void payReward(Reply& reply, u32 rank, bool leads) {
  const Json::Value terms = kEvent.terms(reply);
  for (u32 lastRank : {1, 3, 10, 50}) {
    if (rank > lastRank) continue;
    const Json::Value& row = terms[std::to_string(lastRank)];
    reply.grant(offerIn(row[1u]));
    if (leads) reply.grant(offerIn(row[0u]));
    return;
  }
}

i32 challengerOf(const Event& event) { return (kFirstChallenger + event.beaten) % std::size(kComrades); }

void tellChallenger(Reply& reply) {
  const i32 place = challengerOf(eventOf(reply));
  reply.answer<Packet_S2C_CrossServerCorpsBattleChallenger>(place, u32(2900 - 100 * place));
}

std::vector<CorpsPlayerInfo>& membersOf(Reply& reply, u32 teamId) {
  if (eventOf(reply).members.empty()) gather(reply, teamId, reply.lord.name);
  return eventOf(reply).members;
}

CorpsPlayerInfo* member(Reply& reply, u32 teamId, u64 account) {
  return findBy(membersOf(reply, teamId), &CorpsPlayerInfo::accid, account);
}

}  // namespace

const FollowsHisName kTeamOfHis{[](Reply& reply, const std::string& former) {
  Event& event = reply.kept<Event>();
  if (CorpsInfo* team = ownTeam(event); team && team->teamLeader == former) team->teamLeader = reply.lord.name;
  if (auto* own = findBy(event.members, &CorpsPlayerInfo::accid, kOwnAccount)) own->username = reply.lord.name;
}};

VETERAN { lord.kept<Event>().due = {rewardOf(kRank, kScore, false)}; }
IN_SEASON(kContests) { tellReward(reply); }

SAMPLE(Packet_C2S_CrossServerAllCorpsInfo) {
  constexpr u8 kHostsTheBattle = 3;
  reply.answer<Packet_S2C_PeerState>(kHostsTheBattle, Str<30>("2"), Str<48>("赤壁"), Str<60>(reply.reportHost()));
  const Event& event = eventOf(reply);
  Packet_S2C_CrossServerAllCorpsInfo all;
  all.marker = kLastPage;
  for (const CorpsInfo& team : event.teams) {
    if (!isAbroad(team) || team.teamId == event.ownTeam) all.corps.push_back(team);
  }
  tellOthers(reply, false, 0);
  reply(all);
  tellPhase(reply);
}

SAMPLE(Packet_C2S_CrossServerCorpsOther) { tellOthers(reply, request.ownCountry, request.offset); }

SAMPLE(Packet_C2S_CrossServerCorpsRecord) {
  reply.answer<Packet_S2C_CrossServerCorpsRecord>(u32{1});
  Event& event = eventOf(reply);
  if (!event.ownTeam || event.matchBegin) return;
  event.matchBegin = reply.now();
  tellPhase(reply);
}

SAMPLE(Packet_C2S_CrossServerCorpsCreate) {
  Event& event = eventOf(reply);
  gather(reply, event.ownTeam = kFoundedTeam, reply.lord.name);
  upsert(event.teams, &CorpsInfo::teamId,
         {0, kFoundedTeam, reply.lord.name, kOwnServerName, kOwnServer, request.requiredLevel, request.requiredPower, 0,
          reply.lord.character.country, 1, kScore, kRank});
  tellOwnTeam(reply);
}

SAMPLE(Packet_C2S_CrossServerCorpsEdit) {
  if (CorpsInfo* team = ownTeam(eventOf(reply))) {
    team->teamJoinLevel = request.requiredLevel;
    team->teamJoinEfficiency = request.requiredPower;
  }
  tellOwnTeam(reply);
}

SAMPLE(Packet_C2S_CrossServerCorpsDiss) {
  Event& event = eventOf(reply);
  eraseEntry(event.teams, ownTeam(event));
  event.ownTeam = 0;
  event.members.clear();
  reply.answer<Packet_S2C_CrossServerCorpsDiss>(request.teamId);
}

SAMPLE(Packet_C2S_CrossServerCorpsPlayerJion) {
  Event& event = eventOf(reply);
  const CorpsInfo* team = findBy(event.teams, &CorpsInfo::teamId, request.teamId);
  if (!team) return;
  gather(reply, event.ownTeam = team->teamId, team->teamLeader);
  reply.answer<Packet_S2C_CrossServerCorpsPlayerInfo>(event.members.front());
  tellOwnTeam(reply);
}

SAMPLE(Packet_C2S_CrossServerCorpsPlayerInfo) {
  Packet_S2C_CrossServerAllCorpsPlayerInfo page;
  page.marker = kLastPage;
  page.players = membersOf(reply, request.teamId);
  reply(page);
}

SAMPLE(Packet_C2S_CrossServerCorpsPlayerOffice) {
  CorpsPlayerInfo* named = member(reply, request.teamId, request.accountId);
  if (!named) return;
  named->office = named->office == kDeputy ? kMember : kDeputy;
  reply.answer<Packet_S2C_CrossServerCorpsPlayerInfo>(*named);
}

SAMPLE(Packet_C2S_CrossServerCorpsPlayerPos) {
  CorpsPlayerInfo* named = member(reply, request.teamId, request.accountId);
  if (!named) return;
  named->position = request.formationPosition;
  reply.answer<Packet_S2C_CrossServerCorpsPlayerInfo>(*named);
}

SAMPLE(Packet_C2S_CrossServerCorpsPlayerKick) {
  eraseEntry(eventOf(reply).members, member(reply, request.teamId, request.accountId));
  reply.answer<Packet_S2C_CrossServerCorpsPlayerLeave>(request.teamId, request.accountId, request.serverId);
  tellOwnTeam(reply);
}

SAMPLE(Packet_C2S_CrossServerCorpsPlayerLeave) {
  eventOf(reply).ownTeam = 0;
  eventOf(reply).members.clear();
  reply.answer<Packet_S2C_CrossServerCorpsPlayerLeave>(request.teamId, kOwnAccount, Str<30>(kOwnServer));
}

SAMPLE(Packet_C2S_CrossServerCorpsBattleEnter) {
  Event& event = eventOf(reply);
  const CorpsInfo &own = ownTeam(event) ? *ownTeam(event) : event.teams[0], &other = event.teams[2];
  reply.answer<Packet_S2C_CrossServerCorpsBattleTitle>(u32{2}, own.country, other.country, u32{1}, u32{0},
                                                       own.teamNumber, other.teamNumber, own.teamLeader, own.serverName,
                                                       other.teamLeader, other.serverName);
  for (u32 side : {1, 2}) {
    Packet_S2C_CrossServerCorpsBattlePlayerInfo page;
    page.side = side;
    page.marker = side == 2 ? kLastPage : 0;
    for (i32 i = 0; i < std::ssize(kComrades); ++i)
      page.players.push_back({u64(100 * side + i), side == 1 ? kComrades[i] : kLeaders[i], kOwnServerName, i});
    reply(page);
  }
  tellChallenger(reply);
}

SAMPLE(Packet_C2S_CrossServerCorpsBattleFight) {
  Event& event = eventOf(reply);
  const u64 report = reply.challengeReport({.enemy = kLeaders[challengerOf(event)]});
  reply.answer<Packet_S2C_CrossServerCorpsBattleResult>(report, u32{1}, u32{0});
  ++event.beaten;
  tellChallenger(reply);
  const CorpsInfo* team = ownTeam(event);
  if (team && !std::exchange(event.rewarded, true))
    event.due.push_back(rewardOf(team->teamRank, team->teamScore, team->teamId == kFoundedTeam));
  tellReward(reply);
}

SAMPLE(Packet_C2S_CrossServerCorpsBattleReward) {
  auto& due = reply.kept<Event>().due;
  if (request.value == 1 && !due.empty()) {
    payReward(reply, due.back().rank, due.back().leader);
    due.pop_back();
  }
  tellReward(reply);
}
