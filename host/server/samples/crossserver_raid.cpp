#include "host/server/sample.h"
#include "host/server/samples/own_server.h"
#include "protocol/requests/cross_raid.h"
#include "protocol/team_raid.h"
#include "state/containers.h"

namespace {

constexpr u32 kOk = 0, kNoRaid = 1, kAllBeaten = 2, kObjects = 4, kMostRepeats = 4, kOwnSlot = 9, kFirstFlag = 1151;
constexpr f64 kFlagEffect = 0.05;
constexpr u32 kReadyChange = 1, kKickedChange = 3;
constexpr u32 kOwnCorps = 1, kOwnCountry = 2, kServerOnly = 2;
constexpr i64 kOwnTeam = 8001, kFirstOpenTeam = 9001;
constexpr std::array<u8, kObjects> kFullAttacks{3, 3, 3, 3};
constexpr char kOtherServer[] = "赤壁烽火";
constexpr const char* kMates[] = {"太史慈", "甘兴霸", "吕子明", "陆伯言"};
constexpr u32 kCells[] = {3, 9, 1, 7, 5};

struct Progress {
  u32 passMask = 0;
  std::array<u8, kObjects> attacksLeft = kFullAttacks;
  u32 bought = 0;
};

struct Raid {
  u32 id = 1, repeats = 0;
  std::map<u32, Progress> progress{{1, {}}, {2, {}}};
  CrossBattleTeam team;
  std::vector<CrossBattlePlayer> members;
  u32 flags = 0;  // a bit for each enemy whose flag he got with this team
};

std::vector<CrossBattleAttackNum> attacksLeft(Reply& reply, u32 raidId) {
  std::vector<CrossBattleAttackNum> counts(kObjects);
  for (u32 i = 0; i < kObjects; ++i) {
    counts[i].npcIdent = raidId * 100 + i + 1;
    counts[i].count = reply.kept<Raid>().progress[raidId].attacksLeft[i];
  }
  return counts;
}

void bringGeneral(CrossBattlePlayer& member, u32 generalId) {
  CrossBattleGeneral& general = member.general;
  general.ownerId = member.playerId;
  general.ownerServer = member.server;
  general.generalIdent = generalId;
  general.level = 190;
  general.soldierIdent = general.stat4 = 1 + generalId % 8;
  general.wide1 = 320, general.wide2 = 295, general.wide3 = 270;
  general.stat1 = general.stat2 = 18000;
  general.stat6 = 12;
}

CrossBattlePlayer mate(size_t index) {
  CrossBattlePlayer member;
  member.playerId = 501 + index;
  member.name = kMates[index];
  member.server = kOtherServer;
  member.level = 221 + index;
  member.slot = index + 1;
  member.ready = 1;
  bringGeneral(member, 11 + index);
  member.general.position = kCells[index];
  return member;
}

CrossBattlePlayer self(Reply& reply) {
  Raid& raid = reply.kept<Raid>();
  CrossBattlePlayer member;
  member.playerId = reply.lord.character.charId;
  member.name = reply.lord.name;
  member.server = kOwnServerName;
  member.level = reply.lord.cityLevel();
  member.slot = kOwnSlot;
  member.firstClearMask = raid.progress[raid.id].passMask;
  member.attackCounts = attacksLeft(reply, raid.id);
  return member;
}

CrossBattleTeam teamOf(i64 id, const CrossBattlePlayer& leader) {
  CrossBattleTeam team;
  team.teamId = id;
  team.memberCount = std::size(kMates);
  team.leaderId = leader.playerId;
  team.leaderName = leader.name;
  team.leaderServer = leader.server;
  team.firstClearFlag = id % 2;
  return team;
}

size_t leaderOf(i64 teamId) { return (u64(teamId) - kFirstOpenTeam) % std::size(kMates); }

// The oldest team goes by its id alone, until somebody turns to its page.
void listTeams(Reply& reply, u32 raidId) {
  Raid& raid = reply.kept<Raid>();
  raid.id = raidId;
  Packet_S2C_CrossBattle_TeamList_Ntf list;
  list.raidId = raidId;
  list.teamIds = {kFirstOpenTeam};
  for (i64 id = kFirstOpenTeam + 1; id < kFirstOpenTeam + 4; ++id) list.teams.push_back(teamOf(id, mate(leaderOf(id))));
  reply(list);

  Packet_S2C_CrossBattle_Progress_Ntf progress;
  progress.repeatCount = raid.repeats;
  for (const auto& [id, made] : raid.progress) {
    auto& one = progress.raids.emplace_back();
    one.raidId = id;
    one.passMask = made.passMask;
    one.resetFlag = made.bought;
    one.attackCounts = attacksLeft(reply, id);
  }
  reply(progress);
}

void formTeam(Reply& reply, u32 answer, i64 teamId, u32 limit = 0) {
  Raid& raid = reply.kept<Raid>();
  raid.flags = 0;
  raid.members.clear();
  for (size_t i = 0; i < std::size(kMates); ++i) raid.members.push_back(mate(i));
  const bool leads = teamId == kOwnTeam;
  raid.members.insert(leads ? raid.members.begin() : raid.members.end(), self(reply));
  raid.team = teamOf(teamId, raid.members[leads ? 0 : leaderOf(teamId)]);
  if (limit == kOwnCorps || limit == kOwnCorps + kServerOnly) raid.team.corpsLimit = reply.lord.character.guildId;
  if (limit == kOwnCountry || limit == kOwnCountry + kServerOnly) raid.team.countryLimit = reply.lord.character.country;
  reply(answer, kOk, raid.id, raid.team, list16(raid.members));
}

void tellChange(Reply& reply, u32 slot, u32 type, u32 value) {
  reply.answer<Packet_S2C_CrossBattle_MemberStatusChagne_Ntf>(reply.kept<Raid>().team.teamId, u16{1}, slot, type,
                                                              value);
}

void tellGenerals(Reply& reply) {
  Packet_S2C_CrossBattle_General_Ntf news;
  news.formationIdent = 1;
  for (const CrossBattlePlayer& member : reply.kept<Raid>().members) {
    news.generals.push_back(member.general);
    if (member.general.position == 0) news.formationIdent = 0;
  }
  reply(news);
}

// One of the two that the enemy's page names.
u32 flagOf(u32 objectIndex, const CrossBattlePlayer& owner) { return kFirstFlag + objectIndex + owner.slot / 2 % 2; }

// It waits in his store for some days.
void giveFlag(Reply& reply, u32 itemId) {
  practice::Item& flag = reply.lord.addItem(itemId);
  flag.detail.extraAttrs = {{1, kFlagEffect}};
  flag.newFlag = 1;
  flag.expireSeconds = 72 * 3600;
  reply.item(flag.dbId);
  reply.answer<Packet_S2C_EquipmentChangeNew>(flag.dbId, flag.newFlag);
}

// False if the team has no enemy left.
bool fight(Reply& reply) {
  Raid& raid = reply.kept<Raid>();
  if (raid.team.passMask >> raid.team.markIndex & 1) return false;
  Progress& progress = raid.progress[raid.id];
  Packet_S2C_CrossBattle_BattleResult_Ntf result;
  result.reportId = reply.report({.enemy = "山越军"});
  result.reportServer = reply.reportHost();
  result.won = 1;
  result.objectIndex = raid.team.markIndex;
  const u32 beaten = 1u << result.objectIndex;
  if (progress.passMask & beaten) raid.repeats = std::min(raid.repeats + 1, kMostRepeats);
  progress.passMask |= beaten;
  raid.team.passMask |= beaten;
  if (u8& left = progress.attacksLeft[result.objectIndex]; left > 0) {  // else he only assists
    --left;
    raid.flags |= beaten;
    giveFlag(reply, flagOf(result.objectIndex, self(reply)));
  }
  result.nextMarkIndex = raid.team.markIndex = std::countr_one(raid.team.passMask) % kObjects;
  auto& reward = result.rewards.emplace_back();
  reward.rewardType = 1;
  reward.rewardIdent = 5000;
  reply.grant({{int(reward.rewardType), 0, reward.rewardIdent}});
  reply(result);
  return true;
}

}  // namespace

SAMPLE(Packet_C2S_CrossBattle_Reconnect_Req) { reply.answer<Packet_S2C_CrossBattle_Reconnect_Ack>(kNoRaid); }
SAMPLE(Packet_C2S_CrossBattle_EnterBattle_Req) { listTeams(reply, request.raidId); }
SAMPLE(Packet_C2S_CrossBattle_LeaveBattle_Req) { reply.answer<Packet_S2C_CrossBattle_LeaveBattle_Ack>(kOk, u32{0}); }
SAMPLE(Packet_C2S_CrossBattle_TeamInfo_Req) {
  reply.answer<Packet_S2C_CrossBattle_TeamInfo_Ack>(kOk, u32{0}, request.teamId, u16{1},
                                                    teamOf(request.teamId, mate(leaderOf(request.teamId))));
}
SAMPLE(Packet_C2S_CrossBattle_Buy_Req) {
  Raid& raid = reply.kept<Raid>();
  reply.pay(2, 1000);
  raid.progress[raid.id].attacksLeft = kFullAttacks;
  raid.progress[raid.id].bought = 1;
  auto counts = attacksLeft(reply, raid.id);
  reply.answer<Packet_S2C_CrossBattle_Buy_Ack>(kOk, raid.id, list16(counts));
}

SAMPLE(Packet_C2S_CrossBattle_CreateTeam_Req) {
  formTeam(reply, Packet_S2C_CrossBattle_CreateTeam_Ack::kId, kOwnTeam, request.joinLimit);
}
SAMPLE(Packet_C2S_CrossBattle_JoinTeam_Req) {
  formTeam(reply, Packet_S2C_CrossBattle_JoinTeam_Ack::kId, request.teamId);
}
SAMPLE(Packet_C2S_CrossBattle_Invite_Req) {
  listTeams(reply, request.raidId);
  formTeam(reply, Packet_S2C_CrossBattle_Invite_Ack::kId, request.teamId);
}
SAMPLE(Packet_C2S_CrossBattle_LeaveTeam_Req) {
  reply.answer<Packet_S2C_CrossBattle_LeaveTeam_Ack>(kOk, reply.kept<Raid>().team.teamId, u32{0});
}
SAMPLE(Packet_C2S_CrossBattle_KickMember_Req) {
  std::erase_if(reply.kept<Raid>().members, [&](const CrossBattlePlayer& member) {
    if (member.playerId != request.playerId) return false;
    tellChange(reply, member.slot, kKickedChange, 0);
    return true;
  });
  reply.answer<Packet_S2C_CrossBattle_KickMember_Ack>(kOk);
}
SAMPLE(Packet_C2S_CrossBattle_AskMemberReady_Req) { reply.answer<Packet_S2C_CrossBattle_AskMemberReady_Ack>(kOk); }
// Another's team has waited for him alone.
SAMPLE(Packet_C2S_CrossBattle_Ready_Req) {
  tellChange(reply, kOwnSlot, kReadyChange, request.ready);
  if (request.ready) reply.answer<Packet_S2C_CrossBattle_Fight_Ntf>(reply.kept<Raid>().team.teamId);
}
SAMPLE(Packet_C2S_CrossBattle_Fight_UI_Req) {
  reply.answer<Packet_S2C_CrossBattle_Fight_Ntf>(reply.kept<Raid>().team.teamId);
}

SAMPLE(Packet_C2S_CrossBattle_Mark_Req) {
  CrossBattleTeam& team = reply.kept<Raid>().team;
  reply.answer<Packet_S2C_CrossBattle_Mark_Ntf>(team.teamId, team.markIndex = request.objectIndex % kObjects);
}
SAMPLE(Packet_C2S_CrossBattle_SelectGeneral_Req) {
  Raid& raid = reply.kept<Raid>();
  for (CrossBattlePlayer& member : raid.members) {
    if (member.slot != kOwnSlot) continue;
    bringGeneral(member, request.generalChoice);
    if (raid.team.teamId != kOwnTeam) member.general.position = kCells[std::size(kMates)];  // by its leader
  }
  reply.answer<Packet_S2C_CrossBattle_SelectGeneral_Ack>(kOk);
  tellGenerals(reply);
}
SAMPLE(Packet_C2S_CrossBattle_OpenFormation_Req) { tellGenerals(reply); }
SAMPLE(Packet_C2S_CrossBattle_MoveGeneral_Req) {
  for (CrossBattlePlayer& member : reply.kept<Raid>().members) {
    if (member.general.position == request.targetCell) member.general.position = 0;
    if (member.slot == request.slot) member.general.position = request.targetCell;
  }
  tellGenerals(reply);
}
SAMPLE(Packet_C2S_CrossBattle_QuickOnFormation_Req) {
  for (size_t i = 0; CrossBattlePlayer & member : reply.kept<Raid>().members) {
    if (member.general.generalIdent != 0) member.general.position = kCells[i++];
  }
  tellGenerals(reply);
}
SAMPLE(Packet_C2S_CrossBattle_StartFight_Req) {
  if (!fight(reply)) reply.answer<Packet_S2C_CrossBattle_StartFight_Ack>(kAllBeaten);
}
// Another's team attacks as soon as he has cheered it on.
SAMPLE(Packet_C2S_CrossBattle_Inspire_Req) {
  reply.answer<Packet_S2C_CrossBattle_Inspire_Ack>(kOk);
  fight(reply);
}

SAMPLE(Packet_C2S_CrossBattle_Drop_Req) {
  Packet_S2C_CrossBattle_Drop_Ack answer;
  answer.objectIndex = request.objectIndex;
  for (const CrossBattlePlayer& owner : {self(reply), mate(0), mate(2)}) {
    if (owner.slot == kOwnSlot && !(reply.kept<Raid>().flags >> request.objectIndex & 1)) continue;
    auto& drop = answer.drops.emplace_back();
    drop.itemIdent = flagOf(request.objectIndex, owner);
    drop.ownerName = owner.name;
    drop.ownerServer = owner.server;
    drop.effects.emplace_back().effectType = 1;
    drop.effects.back().value = kFlagEffect;
  }
  reply(answer);
}
