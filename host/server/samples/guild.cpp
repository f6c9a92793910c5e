#include "protocol/guild.h"
#include "host/server/samples/own_guild.h"
#include "host/server/samples/renaming.h"
#include "protocol/guild_war.h"
#include "protocol/requests/account.h"
#include "protocol/requests/guild.h"
#include "state/containers.h"

namespace {

enum State : u8 { kNoGuild, kApplied, kMember };
constexpr u32 kVeteransGuild = 1;
constexpr u32 kHomeArea = 8;
constexpr u8 kCommoner = 3;
constexpr u32 kLevelTech = 19, kDisbandSeconds = 60;

constexpr const char* kGuildNames[] = {"桃园",     "虎贲",     "江东子弟", "白马义从", "青州兵", "陷阵营", "锦帆",
                                       "无当飞军", "西凉铁骑", "丹阳精兵", "先登",     "解烦",   "白毦",   "飞熊"};
constexpr const char* kMemberNames[] = {"云长", "翼德", "孔明", "汉升", "孟起", "文长", "伯约",
                                        "士元", "孝直", "季常", "子仲", "宪和", "公祐"};

struct Hall {
  std::vector<CropsIdName> names;
  std::map<u32, CropsInfo> guilds;
  std::vector<CropsMemberInfo> members;
  std::vector<CropsApplyMemberInfo> applicants{
      {201, "元直", 120, 9'000, 3'800, 5, 2}, {202, "文伟", 96, 4'000, 2'100, 2, 1}, {203, "公琰", 88, 0, 1'650, 2, 3}};
  std::vector<CropsTechEntry> techs{{19, 25, 120'000}, {21, 12, 36'000}, {22, 5, 1'000}, {23, 9, 0}};
  u32 defaultTech = 21, silverToday = 0, goldToday = 0, battleLevel = 30;
  u8 battlePosition = kCommoner;
  std::string autoAccept = "-1,-1";
  std::vector<u64> volunteers{101, 102, 104};               // for each battle
  std::map<std::array<u32, 3>, std::vector<u64>> signedUp;  // by area, hour and minute
  u32 disbandsAt = 0;

  CropsMemberInfo* member(u64 id) { return findBy(members, &CropsMemberInfo::playerId, id); }
};

u64 ownId(const Reply& reply) { return reply.lord.character.charId; }

CropsMemberInfo himself(const Reply& reply, u8 position) {
  return {ownId(reply), reply.lord.name, position, u32(reply.lord.cityLevel()), 98'000, 1, 0, kHomeArea, 1};
}

// Its owner first.
void muster(Hall& hall, u32 guildId) {
  hall.members.clear();
  for (u32 i = 0; i < std::size(kMemberNames); ++i)
    hall.members.push_back({101 + i, kMemberNames[(i + guildId - 1) % std::size(kMemberNames)],
                            u8(std::min(i + 1, u32(kCommoner))), 190 - 6 * i, 90'000 - 6'000 * i, i + 2, 0, 5,
                            1 + i % 4});
  hall.techs = Hall().techs;
}

Hall& hallOf(Reply& reply) {
  Hall& hall = reply.kept<Hall>();
  if (!hall.names.empty()) return hall;
  muster(hall, kVeteransGuild);
  for (u32 i = 0; i < std::size(kGuildNames); ++i) {
    hall.names.push_back({i + 1, kGuildNames[i]});
    hall.guilds[i + 1] = {i + 1,
                          kMemberNames[i % std::size(kMemberNames)],
                          i == 0 ? 25 : 96 - 7 * i,
                          1 + i % 3,
                          i + 1,
                          std::size(kMemberNames),
                          30,
                          "同心协力，共图大业",
                          "今晚八点军团战，请准时报名"};
  }
  if (reply.lord.character.guildId == kVeteransGuild) {
    hall.members.push_back(himself(reply, 0));
    hall.guilds[kVeteransGuild].cropOwnerName = reply.lord.name;
    hall.guilds[kVeteransGuild].memberCount = hall.members.size();
  }
  return hall;
}

// Each battle has its own list.
std::vector<u64>& signedUpFor(Reply& reply, const auto& battle) {
  Hall& hall = hallOf(reply);
  return hall.signedUp.try_emplace({battle.areaId, battle.hour, battle.minute}, hall.volunteers).first->second;
}

void rankByContribution(std::vector<CropsMemberInfo>& members) {
  for (CropsMemberInfo& member : members) {
    member.rank = 1 + std::count_if(members.begin(), members.end(),
                                    [&](auto& other) { return other.contribution > member.contribution; });
  }
}

CropsInfo& ownGuild(Reply& reply) { return hallOf(reply).guilds[reply.lord.character.guildId]; }

void stand(Reply& reply, State state, u8 position) {
  reply.lord.character.guildState = state;
  reply.answer<Packet_S2C_LoadCropsPersonInfo>(u8(state), position, 0u);
}

void announceBattles(Reply& reply) {
  for (u32 area : {5u, kHomeArea}) {
    std::vector<CropsBattle> battles{{area * 10, 184, 3, 20, 0, 0, 0, "桃园", "虎贲"},
                                     {area * 10 + 1, 184, 3, 21, 30, 0, 0, "桃园", "锦帆"}};
    reply.answer<Packet_S2C_MutiBattleMsg>(area, list16(battles));
  }
}

void tellGuild(Reply& reply, u32 id) {
  Packet_S2C_LoadCropsInfoPerPage page;
  page.guilds = {hallOf(reply).guilds[id]};
  reply(page);
}

void donate(Reply& reply, u32 techId, u32 points) {
  CropsTechEntry* tech = findBy(hallOf(reply).techs, &CropsTechEntry::techId, techId);
  if (!tech) return;
  if (CropsMemberInfo* own = hallOf(reply).member(ownId(reply))) own->contribution += points;
  rankByContribution(hallOf(reply).members);
  const u32 before = tech->techLevel;
  tech->techExp += points;
  while (tech->techExp > tech->techLevel * 20'000) tech->techExp -= tech->techLevel++ * 20'000;
  if (techId == kLevelTech && tech->techLevel > before) {
    ownGuild(reply).level = tech->techLevel;
    ownGuild(reply).memberLimit += tech->techLevel - before;
    tellGuild(reply, reply.lord.character.guildId);
  }
  reply.answer<Packet_S2C_Contribute>(*tech);
}

void tellDisbanding(Reply& reply) {
  const u32 disbandsAt = hallOf(reply).disbandsAt;
  const u8 disbands = disbandsAt > 0;
  reply.answer<Packet_S2C_UpdateDisbandInfo>(disbands, disbands, disbands ? disbandsAt - reply.now() : 0);
}

void leave(Reply& reply) {
  reply.lord.character.guildId = reply.lord.character.guildState = kNoGuild;
  reply.answer<Packet_S2C_ExitCrops>(u8{0}, u8{0}, 10u);
}

}  // namespace

std::string ownGuildName(Reply& reply) {
  const CropsIdName* own = findBy(hallOf(reply).names, &CropsIdName::cropsId, reply.lord.character.guildId);
  return own ? std::string(own->name) : "";
}

// His standing in it: after a change he would know the former one.
AT_EVERY_LOGIN {
  if (const CropsMemberInfo* own = hallOf(reply).member(ownId(reply))) stand(reply, kMember, own->position);
}

const FollowsHisName kMembership{[](Reply& reply, const std::string& former) {
  CropsMemberInfo* own = hallOf(reply).member(ownId(reply));
  if (!own) return;
  own->name = reply.lord.name;
  if (ownGuild(reply).cropOwnerName == former) ownGuild(reply).cropOwnerName = reply.lord.name;
}};

// ---- The list.

SAMPLE(Packet_C2S_LoadCrops) {
  Packet_S2C_LoadAllCropsIdName all;
  all.guilds = hallOf(reply).names;
  reply.answer<Packet_S2C_LoadAllCropsIdNameBegin>();
  reply(all);
  reply.answer<Packet_S2C_LoadAllCropsIdNameEnd>();
  if (hallOf(reply).disbandsAt > 0) tellDisbanding(reply);
  announceBattles(reply);
}

SAMPLE(Packet_C2S_LoadCropsInfoPerPage) {
  for (u32 id : request.guildIds) {
    if (hallOf(reply).guilds.contains(id)) tellGuild(reply, id);
  }
  reply(request);
}

SAMPLE(Packet_C2S_ApplyJoinCrops) {
  // The first guild of each country takes everybody in at once.
  stand(reply, kApplied, kCommoner);
  if (request.guildId != reply.lord.character.country) return;
  muster(hallOf(reply), request.guildId);
  hallOf(reply).members.front().position = 0;
  CropsMemberInfo& joined = upsert(hallOf(reply).members, &CropsMemberInfo::playerId, himself(reply, kCommoner));
  joined.contribution = 0;
  rankByContribution(hallOf(reply).members);
  reply.lord.character.guildId = request.guildId;
  reply.lord.character.guildState = kMember;
  ownGuild(reply).memberCount = hallOf(reply).members.size();
  reply.answer<Packet_S2C_ConfirmApply>(0u, request.guildId, 0u, joined);
}

SAMPLE(Packet_C2S_ApplyExitCrops) {
  reply.lord.character.guildState = kNoGuild;
  reply(request, u8{0}, u8{0}, ownId(reply));
}

SAMPLE(Packet_C2S_ExitCrops) {
  if (ownGuild(reply).cropOwnerName == reply.lord.name) {
    hallOf(reply).disbandsAt = reply.now() + kDisbandSeconds;
    return tellDisbanding(reply);
  }
  eraseEntry(hallOf(reply).members, hallOf(reply).member(ownId(reply)));
  ownGuild(reply).memberCount = hallOf(reply).members.size();
  leave(reply);
}

SAMPLE(Packet_C2S_CancelDisbadnCrops) {
  hallOf(reply).disbandsAt = 0;
  tellDisbanding(reply);
}

// A guild that is being disbanded ends with the first sign of life after its time.
SAMPLE(Packet_C2S_KeepActive) {
  Hall& hall = reply.kept<Hall>();
  if (hall.disbandsAt == 0 || reply.now() < hall.disbandsAt) return;
  hall.disbandsAt = 0;
  const u32 id = reply.lord.character.guildId;
  hall.guilds.erase(id);
  std::erase_if(hall.names, [id](const CropsIdName& guild) { return guild.cropsId == id; });
  hall.members.clear();
  leave(reply);
  reply.answer<Packet_S2C_DisbandCrops>(id);
}

SAMPLE(Packet_C2S_CreateCrops) {
  reply.pay(kSilver, 2000);
  Hall& hall = hallOf(reply);
  Packet_S2C_CreateCrops made;
  made.cropsId = hall.names.back().cropsId + 1;
  made.name = request.name;
  made.ownerName = reply.lord.name;
  made.level = made.memberCount = 1;
  made.memberLimit = 10;
  made.country = reply.lord.character.country;
  made.listFigure = made.cropsId;  // the last of all
  made.declaration = request.declaration;
  hall.names.push_back({made.cropsId, made.name});
  hall.guilds[made.cropsId] = {made.cropsId, made.ownerName, 1, made.country, made.listFigure, 1, 10, made.declaration};
  hall.members = {himself(reply, 0)};
  hall.members.front().contribution = 0;
  hall.applicants.clear();
  hall.volunteers.clear();
  hall.signedUp.clear();
  for (CropsTechEntry& tech : hall.techs) tech = {tech.techId, 1, 0};
  reply.lord.character.guildId = made.cropsId;
  stand(reply, kMember, 0);
  reply(made);
}

SAMPLE(Packet_C2S_DeclareMessage) { ownGuild(reply).declaration = request.declaration; }
SAMPLE(Packet_C2S_UpdateBoardMessage) { ownGuild(reply).board = request.boardMessage; }

// ---- Members.

SAMPLE(Packet_C2S_LoadAllCropsMemberId) {
  std::vector<u64> ids;
  for (const CropsMemberInfo& member : hallOf(reply).members) ids.push_back(member.playerId);
  reply.answer<Packet_S2C_LoadAllCropsMemberId>(ownId(reply), list32(ids));
}

SAMPLE(Packet_C2S_LoadCropsMemberInfoPerPage) {
  std::vector<CropsMemberInfo> page = hallOf(reply).members;
  std::erase_if(page, [&](auto& member) { return !holds(request.memberIds, member.playerId); });
  reply(request, 0u, list32(page));
}

SAMPLE(Packet_C2S_FireMember) {
  eraseEntry(hallOf(reply).members, hallOf(reply).member(request.memberId));
  ownGuild(reply).memberCount = hallOf(reply).members.size();
  reply.answer<Packet_S2C_FireMember>(request.memberId);
}

SAMPLE(Packet_C2S_TransferCropsPosition) {
  CropsMemberInfo *heir = hallOf(reply).member(request.memberId), *own = hallOf(reply).member(ownId(reply));
  if (!heir || !own) return;
  std::swap(heir->position, own->position);
  ownGuild(reply).cropOwnerName = heir->name;
  reply(request, own->playerId, heir->playerId, own->position);
}

// There is one leader and one deputy: who rises changes places with him.
SAMPLE(Packet_C2S_AdvancePosition) {
  CropsMemberInfo* own = hallOf(reply).member(request.memberId);
  if (!own || own->position == 0) return;
  const u8 wanted = own->position - 1;
  CropsMemberInfo* former = wanted <= 1 ? findBy(hallOf(reply).members, &CropsMemberInfo::position, wanted) : nullptr;
  if (former) former->position = own->position;
  own->position = wanted;
  if (wanted == 0) ownGuild(reply).cropOwnerName = own->name;
  reply(request, own->playerId, wanted, former ? former->playerId : 0, former ? former->position : u8{0});
}

// ---- Applications.

SAMPLE(Packet_C2S_LoadAllCropsApplyMemberId) {
  std::vector<u64> ids;
  for (const CropsApplyMemberInfo& applicant : hallOf(reply).applicants) ids.push_back(applicant.playerId);
  reply.answer<Packet_S2C_LoadAllCropsApplyMemberId>(list32(ids));
}

SAMPLE(Packet_C2S_LoadCropsApplyMemberInfoPerPage) {
  reply.answer<Packet_S2C_LoadCropsApplyMemberInfoPerPage>(list32(hallOf(reply).applicants));
}

SAMPLE(Packet_C2S_ConfirmApply) {
  Hall& hall = hallOf(reply);
  const auto* who = findBy(hall.applicants, &CropsApplyMemberInfo::playerId, request.applicantId);
  if (!who) return;
  hall.members.push_back({who->playerId, who->name, kCommoner, who->level, 0, 20, 0, who->worldId, who->areaIndex});
  eraseEntry(hall.applicants, who);
  ownGuild(reply).memberCount = hall.members.size();
  reply.answer<Packet_S2C_ConfirmApply>(0u, u32(reply.lord.character.guildId), 0u, hall.members.back());
}

SAMPLE(Packet_C2S_RefuseApply) {
  std::erase_if(hallOf(reply).applicants, [&](auto& who) { return who.playerId == request.applicantId; });
  reply.answer<Packet_S2C_RefuseApply>();
}

SAMPLE(Packet_C2S_CropsAutoJionSetting) {
  if (!request.setting.empty()) hallOf(reply).autoAccept = request.setting;
  Packet_S2C_CropsAutoJionSetting answer;
  answer.setting = hallOf(reply).autoAccept;
  reply(answer);
}

// ---- Technologies.

SAMPLE(Packet_C2S_LoadCropsTechnology) { reply(request, hallOf(reply).defaultTech, list32(hallOf(reply).techs)); }
SAMPLE(Packet_C2S_DefaultContribute) { reply(request, hallOf(reply).defaultTech = request.technologyId); }
SAMPLE(Packet_C2S_PerDayContribute) { reply(request, hallOf(reply).silverToday, hallOf(reply).goldToday); }

SAMPLE(Packet_C2S_Contribute) {
  reply.pay(kSilver, request.silver);
  hallOf(reply).silverToday += request.silver;
  donate(reply, request.technologyId, request.silver);
}

SAMPLE(Packet_C2S_GoldContribute) {
  reply.pay(kGold, request.gold);
  hallOf(reply).goldToday += request.gold;
  donate(reply, request.technologyId, request.gold * 3000);
}

// ---- Team battles.

SAMPLE(Packet_C2S_GetCropsName) {
  const CropsIdName* own = findBy(hallOf(reply).names, &CropsIdName::cropsId, u32(reply.lord.character.guildId));
  reply.answer<Packet_S2C_GetCropsName>(Str<30>(own ? own->name : ""));
  announceBattles(reply);
}

SAMPLE(Packet_C2S_LoadAllMemberInfoFromMutilBattle) {
  std::vector<PlayerInfo_T> players;
  for (u64 id : signedUpFor(reply, request)) {
    if (const CropsMemberInfo* member = hallOf(reply).member(id))
      players.push_back({id, member->position, member->name});
  }
  reply.answer<Packet_S2C_LoadMemberInfoFromMutilBattle>(u16{0}, request.areaId, request.hour, request.minute,
                                                         list16(players));
}

SAMPLE(Packet_C2S_LoadSingleMemberFromMutilBattle) {
  if (const CropsMemberInfo* m = hallOf(reply).member(request.playerId))
    reply.answer<Packet_S2C_LoadSingleMemberFromMutiBattle>(
        0u, m->playerId, m->name, m->position, m->level, u32(m->contribution), m->rank, 0u, m->worldId, m->areaIndex);
}

SAMPLE(Packet_C2S_HasJoinedMutiBattle) { reply.answer<Packet_S2C_HasApplyedMutiBattle>(0u); }

SAMPLE(Packet_C2S_RequestJoinOrQuitMutilBattle) {
  reply.answer<Packet_S2C_HandleJoinOrQuitRes>(request.action, u8{0});
  std::vector<u64>& players = signedUpFor(reply, request);
  if (eraseFirst(players, ownId(reply)))
    return reply.answer<Packet_S2C_DelMemberMutiBattle>(ownId(reply), request.areaId, request.hour, request.minute);
  players.push_back(ownId(reply));
  reply.answer<Packet_S2C_AddMemberMutilBattle>(request.areaId, u8{0}, request.hour, request.minute, ownId(reply),
                                                Str<36>(reply.lord.name));
}

SAMPLE(Packet_C2S_RemoveMemberFromMutilBattle) {
  eraseFirst(signedUpFor(reply, request), request.playerId);
  reply.answer<Packet_S2C_DelMemberMutiBattle>(request.playerId, request.areaId, request.hour, request.minute);
}

SAMPLE(Packet_C2S_GetMutiBattleLimit) { reply(request, hallOf(reply).battleLevel, hallOf(reply).battlePosition); }

SAMPLE(Packet_C2S_SetMutilBattleLimit) {
  hallOf(reply).battleLevel = request.levelLimit;
  hallOf(reply).battlePosition = request.positionId;
}
