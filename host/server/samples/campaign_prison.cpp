// The millennium prison: four teams wait in its hall, two players join every team that the lord founds, and the boss
// falls at his second blow. The leader of a team that he joins soon sets out.

#include "config/lookups/state_lookups.h"
#include "config/lookups/tower_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/own_server.h"
#include "protocol/account.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/account.h"
#include "protocol/requests/towers.h"

namespace {

constexpr u64 kFirstTeam = 8001, kOwnTeam = 8100;
constexpr const char* kLeaders[] = {"卧龙先生", "西川少年", "锦官城主", "江东小霸王"};
constexpr char kServer[] = "1";
constexpr u32 kFightSeconds = 600, kWalkSeconds = 3, kBlows = 2, kSameCountry = 2;
constexpr u8 kBossBeaten = 2;

struct Prison {
  Packet_S2C_KnightTowerPlayerInfo team;
  u32 boss = 1, level = 0, fights = 0, blows = 0;
  bool isOn = false;
  bool isGuest = false;  // in another's team, which has still to set out

  XmlRecord troop() const { return TowerLookups::getKingTowerBossXML(boss).children("Troop").find("level", level); }
  i32 damage() const { return i64(troop().child("Army").integer("soldierNum")) * blows / kBlows; }
};

NpcMutiBattleTeamInfo teamOf(u64 id, const std::string& leader, u32 level) {
  NpcMutiBattleTeamInfo team;
  team.serverId = kServer;
  team.leaderName = leader;
  team.teamId = id;
  team.levelLimit = level;
  team.playerCount = 1;
  return team;
}

void tellOwnTeam(Reply& reply) {
  const auto& team = reply.kept<Prison>().team;
  reply.answer<Packet_S2C_KnightTowerPlayerInfo>(team);
  reply.answer<Packet_S2C_KnightTowerPlayerCount>(team.serverId, team.myTeamId, u32(team.players.size()));
}

void enter(Reply& reply, u64 id, std::initializer_list<std::string> names) {
  auto& team = reply.kept<Prison>().team = {};
  team.serverId = kServer;
  team.myTeamId = id;
  for (const std::string& name : names) team.players.push_back({name, u32(reply.lord.cityLevel()), kServer});
  tellOwnTeam(reply);
}

u32 lowestLevelOf(u32 boss) { return TowerLookups::getKingTowerBossXML(boss).child("Troop").integer("level"); }

// Each fight of the day takes one order more. He pays as he joins a team, or when his own sets out.
void payForFight(Reply& reply) {
  u32& fights = reply.kept<Prison>().fights;
  reply.pay(cost_type::kOrders, fights + 1);
  ++fights;
}

void payBack(Reply& reply) { reply.lord.gain(cost_type::kOrders, reply.kept<Prison>().fights--); }

void setOut(Reply& reply) {
  Prison& prison = reply.kept<Prison>();
  prison.isGuest = false;
  prison.blows = 0;
  prison.isOn = true;
  reply.answer<Packet_S2C_KnightTowerTeamStart>();
}

}  // namespace

// Teams know their members by name and server.
AT_LOGIN {
  reply.answer<Packet_S2C_PeerLocalServerId>(Str<30>(kOwnServerId), Str<48>(kOwnServerName),
                                             Str<60>(reply.reportHost()));
}

// A fight that a lost link has cut short doesn't count.
AT_EVERY_LOGIN {
  Prison& prison = reply.kept<Prison>();
  const bool waited = std::exchange(prison.isGuest, false), fought = std::exchange(prison.isOn, false);
  if (waited || fought) payBack(reply);
}

SAMPLE(Packet_C2S_KnightTowerTeamNum) {
  reply(request, request.bossId, u32(std::size(kLeaders)), reply.kept<Prison>().fights, u8{0}, u32{0});
}

SAMPLE(Packet_C2S_KnightTowerTeamNumInfo) {
  const u32 level = lowestLevelOf(request.bossId);
  std::vector<NpcMutiBattleTeamInfo> teams;
  for (const char* leader : kLeaders) teams.push_back(teamOf(kFirstTeam + teams.size(), leader, level));
  teams.back().countryLimit = 2;
  reply(request, list32(teams));
}

SAMPLE(Packet_C2S_KnightTowerTeamCreate) {
  reply.kept<Prison>().boss = request.bossId;
  reply.kept<Prison>().level = request.bossLevel;
  std::vector teams{teamOf(kOwnTeam, reply.lord.name, request.bossLevel)};
  if (request.limitKind == kSameCountry) teams[0].countryLimit = reply.lord.character.country;
  reply.answer<Packet_S2C_KnightTowerTeamInfo>(list32(teams));
  enter(reply, kOwnTeam, {reply.lord.name, "长坂英雄", "五虎上将"});
}

SAMPLE(Packet_C2S_KnightTowerTeamJion) {
  Prison& prison = reply.kept<Prison>();
  if (!prison.isGuest) payForFight(reply);
  prison.boss = request.bossId;
  prison.level = lowestLevelOf(request.bossId);
  prison.isGuest = true;
  enter(reply, request.teamId,
        {kLeaders[(request.teamId - kFirstTeam) % std::size(kLeaders)], reply.lord.name, "五虎上将"});
}

SAMPLE(Packet_C2S_KeepActive) {
  if (reply.kept<Prison>().isGuest) setOut(reply);
}

SAMPLE(Packet_C2S_KnightTowerTeamLeave) {
  if (std::exchange(reply.kept<Prison>().isGuest, false)) payBack(reply);
  reply.kept<Prison>().isOn = false;
  const auto team = std::exchange(reply.kept<Prison>().team, {});
  if (team.myTeamId == kOwnTeam) return reply.answer<Packet_S2C_KnightTowerTeamDismiss>(team.serverId, team.myTeamId);
  reply.answer<Packet_S2C_KnightTowerPlayerLeave>();
  if (!team.players.empty()) reply.answer<Packet_S2C_KnightTowerPlayerCount>(team.serverId, team.myTeamId, u32{1});
}

SAMPLE(Packet_C2S_KnightTowerTeamKick) {
  std::erase_if(reply.kept<Prison>().team.players,
                [&](const NpcMutiBattlePlayerInfo& player) { return player.playerName == request.playerName; });
  tellOwnTeam(reply);
}

SAMPLE(Packet_C2S_KnightTowerTeamStart) {
  payForFight(reply);
  setOut(reply);
}

SAMPLE(Packet_C2S_KnightTowerTeamPlayerInfo) {
  const Prison& prison = reply.kept<Prison>();
  reply.answer<Packet_S2C_KnightTowerReconnect>(u32{0}, kFightSeconds, prison.damage(), prison.blows);
  std::vector<KnightMoveInfo> camp;
  for (const auto& player : prison.team.players) camp.push_back({player.playerName, kServer, 0, 0});
  reply.answer<Packet_S2C_KnightTowerPlayerMove>(list32(camp));
}

SAMPLE(Packet_C2S_KnightTowerTeamPlayerMove) {
  std::vector<KnightMoveInfo> move{{reply.lord.name, kServer, kWalkSeconds, request.gate}};
  reply.answer<Packet_S2C_KnightTowerPlayerMove>(list32(move));
}

SAMPLE(Packet_C2S_KnightTowerTeamAttack) {
  Prison& prison = reply.kept<Prison>();
  if (!prison.isOn) return;
  prison.blows = std::min(prison.blows + 1, kBlows);
  reply.answer<Packet_S2C_KnightTowerPlayerAttack>(u32{0}, Str<36>(reply.lord.name), Str<30>(kServer), Str<30>(),
                                                   prison.damage(), reply.report({.enemy = "牢狱首领"}));
  if (prison.blows < kBlows) return;
  prison.isOn = false;

  Packet_S2C_KnightTowerResult end;
  end.result = kBossBeaten;
  for (XmlRecord reward : prison.troop().children("Reward")) {
    end.rewards.push_back({u32(reward.integer("costType")), u32(reward.integer("value"))});
    reply.grantOne(reward, Show::Plain);
  }
  reply(end);
}
