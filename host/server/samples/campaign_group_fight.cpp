// The hall of a group fight: five teams wait there, and two players join every team that the lord founds. The leader of
// one that he joins soon sets out, and pays for him.

#include "config/lookups/activity_lookups.h"
#include "config/lookups/state_lookups.h"
#include "host/server/samples/campaign_attack.h"
#include "host/server/samples/deeds.h"
#include "host/server/samples/own_guild.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/account.h"
#include "protocol/requests/campaign.h"

namespace {

constexpr u64 kFirstTeam = 7001, kOwnTeam = 7100;
constexpr const char* kLeaders[] = {"卧龙先生", "西川少年", "锦官城主", "白帝守将", "汉中太守"};
constexpr char kServer[] = "1";

struct Hall {
  Packet_S2C_NpcMutiBattlePlayerInfo team;
  u32 giftsEarned = 0, giftsClaimed = 0;
  u32 campaign = 0, army = 0;  // against which it gathers
  bool isGuest = false;        // in another's team, which has still to set out
};

NpcMutiBattleTeamInfo teamOf(u64 id, const std::string& leader, u32 players) {
  NpcMutiBattleTeamInfo team;
  team.serverId = kServer;
  team.leaderName = leader;
  team.teamId = id;
  team.playerCount = players;
  return team;
}

void tellTeams(Reply& reply, std::vector<NpcMutiBattleTeamInfo> teams) {
  reply.answer<Packet_S2C_NpcMutiBattleTeamInfo>(list32(teams));
}

void tellOwnTeam(Reply& reply) {
  const auto& team = reply.kept<Hall>().team;
  reply.answer<Packet_S2C_NpcMutiBattlePlayerInfo>(team);
  reply.answer<Packet_S2C_NpcMutiBattlePlayerCount>(team.serverId, team.createId, u32(team.players.size()));
}

void enter(Reply& reply, u64 id, std::initializer_list<std::string> names) {
  auto& team = reply.kept<Hall>().team = {};
  team.serverId = kServer;
  team.createId = id;
  for (const std::string& name : names) team.players.push_back({name, u32(reply.lord.cityLevel()), kServer});
  tellOwnTeam(reply);
}

void tellGifts(Reply& reply) {
  reply.answer<Packet_S2C_MutiNpcAttackInfo>(reply.kept<Hall>().giftsEarned, reply.kept<Hall>().giftsClaimed, u8{0});
}

void setOut(Reply& reply) {
  Hall& hall = reply.kept<Hall>();
  hall.isGuest = false;
  Attempts::Army& attempts = attemptsOn(reply, hall.campaign, hall.army);
  const bool pays = attempts.made < kAttacksADay;  // whoever helps others after that does so for nothing
  hall.giftsEarned += pays;
  count(reply, Deed::Battle);
  tellGifts(reply);
  reply.answer<Packet_S2C_DismissNpcMutiBattle>(hall.team.serverId, hall.team.createId);
  Packet_S2C_BattleRes fought;
  practice::GroupBattle battle = groupBattleAt(reply, hall.campaign, hall.army);
  for (const auto& player : hall.team.players) battle.own.emplace_back(player.playerName);
  if (!pays) battle.merit = battle.drop = 0;
  reply.lord.gain(cost_type::kMerit, battle.merit);
  if (!receive(reply, battle.drop, 1)) battle.drop = 0;
  fought.reportKey = reply.groupReport(battle);
  attempts.made = std::min(attempts.made + 1, kAttacksADay);
  passStage(reply, hall.campaign, hall.army);
  reply(fought);
}

bool isBeaten(Reply& reply, u32 campaign, u32 army) {
  return std::ranges::count(reply.lord.passed[campaign], army) > 0;
}

auto named(const std::string& name) {
  return [name](const NpcMutiBattlePlayerInfo& player) { return std::string(player.playerName) == name; };
}

}  // namespace

VETERAN { lord.kept<Hall>().giftsEarned = 2; }

AT_EVERY_LOGIN {
  reply.kept<Hall>().isGuest = false;
  tellGifts(reply);
}

SAMPLE(Packet_C2S_KeepActive) {
  if (reply.kept<Hall>().isGuest) setOut(reply);
}

SAMPLE(Packet_C2S_ShowMutiNpcBattle) {
  reply.kept<Hall>().campaign = request.instanceId;
  reply.kept<Hall>().army = request.armyId;
  std::vector<NpcMutiBattleTeamInfo> teams;
  for (const char* leader : kLeaders) teams.push_back(teamOf(kFirstTeam + teams.size(), leader, 1));
  teams[1].passed = 1;
  teams[2].countryLimit = 2;
  const u8 left = kAttacksADay - attemptsOn(reply, request.instanceId, request.armyId).made;
  reply.answer<Packet_S2C_InstanceNpcInfp>(request.instanceId, request.armyId, left, u16{0}, u8{left == 0}, u8{0});
  tellTeams(reply, teams);
}

SAMPLE(Packet_C2S_CloseMutiNpcBattle) { reply.kept<Hall>().isGuest = false; }

SAMPLE(Packet_C2S_CreateNpcMutiBattle) {
  enum : u32 { kOfCountry = 2, kOfGuild = 3 };
  const auto& founder = reply.lord.character;
  NpcMutiBattleTeamInfo team = teamOf(kOwnTeam, reply.lord.name, 1);
  if (request.teamType == kOfCountry) team.countryLimit = founder.country;
  if (request.teamType == kOfGuild) team.cropsId = founder.guildId, team.guildName = ownGuildName(reply);
  team.ownServerOnly = request.memberOption;
  team.passed = !isBeaten(reply, request.instanceId, request.armyId);
  tellTeams(reply, {team});
  enter(reply, kOwnTeam, {reply.lord.name, "长坂英雄", "五虎上将"});
}

SAMPLE(Packet_C2S_JionMutiNpcBattle) {
  enter(reply, request.teamId, {kLeaders[(request.teamId - kFirstTeam) % std::size(kLeaders)], reply.lord.name});
  reply.kept<Hall>().isGuest = true;
}

SAMPLE(Packet_C2S_LeaveMutiNpcBattle) {
  reply.kept<Hall>().isGuest = false;
  const auto& team = reply.kept<Hall>().team;
  if (team.createId == kOwnTeam) return reply.answer<Packet_S2C_DismissNpcMutiBattle>(team.serverId, team.createId);
  reply.answer<Packet_S2C_MutiNpcBattleLeave>();
  reply.answer<Packet_S2C_NpcMutiBattlePlayerCount>(team.serverId, team.createId, u32{1});
}

SAMPLE(Packet_C2S_KickMutiNpcBattlePlayer) {
  std::erase_if(reply.kept<Hall>().team.players, named(request.playerName));
  tellOwnTeam(reply);
}

SAMPLE(Packet_C2S_ChangeMutiNpcBattle) {
  auto& players = reply.kept<Hall>().team.players;
  const auto moved = std::find_if(players.begin(), players.end(), named(request.playerName));
  if (moved != players.end() && request.newPosition < players.size()) {
    const NpcMutiBattlePlayerInfo player = *moved;
    players.erase(moved);
    players.insert(players.begin() + request.newPosition, player);
  }
  tellOwnTeam(reply);
}

SAMPLE(Packet_C2S_StartMutiNpcBattle) {
  const Hall& hall = reply.kept<Hall>();
  // The first victory over it takes no order.
  if (isBeaten(reply, hall.campaign, hall.army)) std::ignore = reply.lord.pay(cost_type::kOrders, 1);
  setOut(reply);
}

SAMPLE(Packet_C2S_AttackMutiNpcReward) {
  ++reply.kept<Hall>().giftsClaimed;
  reply.grant(ActivityLookups::getLoginGiftInfoByLvl(reply.lord.cityLevel()));
  tellGifts(reply);
}
