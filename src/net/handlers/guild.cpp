// The list of guilds, and the player's own with its members.

#include "protocol/guild.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "protocol/result.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/globel_value.h"
#include "state/own_player.h"

namespace Handlers {

namespace {

enum GuildState : u8 { kNoGuild = 0, kMember = 2 };
constexpr u8 kLeader = 0;

void removeName(u32 cropsId) {
  eraseFirst(GlobelValue::cropsIdNamesVector, findOwned(GlobelValue::cropsIdNamesMap, cropsId));
  eraseOwned(GlobelValue::cropsIdNamesMap, cropsId);
}

// The player's own guild stands first.
void listName(CropsIdName guild, bool own) {
  auto& names = GlobelValue::cropsIdNamesVector;
  CropsIdName*& stored = GlobelValue::cropsIdNamesMap[guild.cropsId];
  if (!stored) names.push_back(stored = new CropsIdName);
  *stored = std::move(guild);
  if (own && eraseFirst(names, stored)) names.insert(names.begin(), stored);
}

// Members are kept under the low half of their id.
u32 memberKey(u64 playerId) { return static_cast<u32>(playerId); }

void storeMember(const CropsMemberInfo& member) {
  replaceOwned(GlobelValue::cropsMemberInfoMap, memberKey(member.playerId), member);
}

// The guild's record says how many members it has, and comes anew only when asked for.
void countMembers(u32 guildId, int change) {
  CropsInfo* guild = findOwned(GlobelValue::cropsInfos, guildId);
  if (!guild) return;
  guild->memberCount = GlobelValue::isLoadCropsMemberIds ? GlobelValue::cropsMemberIds.memberIds.size()
                                                         : std::max<i64>(i64{guild->memberCount} + change, 0);
}

void removeMember(u64 playerId) {
  if (GlobelValue::isLoadCropsMemberIds && eraseFirst(GlobelValue::cropsMemberIds.memberIds, playerId)) {
    eraseOwned(GlobelValue::cropsMemberInfoMap, memberKey(playerId));
  }
  countMembers(GlobelValue::charInfo.guildId, -1);
}

// Also while the members aren't loaded. The guild's record tells its leader by name.
void setPosition(u64 playerId, u8 position) {
  const bool own = playerId == GlobelValue::charInfo.charId;
  CropsMemberInfo* member = findOwned(GlobelValue::cropsMemberInfoMap, memberKey(playerId));
  CropsInfo* guild = findOwned(GlobelValue::cropsInfos, GlobelValue::charInfo.guildId);
  if (member) member->position = position;
  if (own) GlobelValue::loadCropsPersonInfo.position = position;
  if (guild && position == kLeader && (own || member))
    guild->cropOwnerName = own ? GlobelValue::accinfo.roleName : member->name;
}

}  // namespace

EMPTY(2294, declare_message)
EMPTY(2298, update_board_message)
EMPTY(2312, load_crops_info_per_page_begin)
EMPTY(2315, update_crops_info)
EMPTY(2323, crops_Rename)

FLAG(Packet_S2C_ApplyJoinCrops::kId, apply_join_crops)
ON(refuse_apply, Packet_S2C_RefuseApply) {}
ON(load_crops_info_per_page_end, Packet_S2C_LoadCropsInfoPerPageEnd) {}

KEEP(load_all_crops_apply_member_id, loadAllCropsApplyMemberId)
KEEP(load_crops_apply_member_info_per_page, loadCropsApplyMemberInfoPerPage)
KEEP(load_crops_technology, cropsTech)
KEEP(per_day_contribute, perDatContribute)
KEEP(update_disband_info, updateDisbandInfo)
KEEP(crops_auto_jion_setting, g_cropsAutoJionSetting)
KEEP(crops_reward_status, g_cropsReardStatus)
KEEP(crops_reward_get, g_cropsRewardGet)

KEEP_THEN(load_crops_person_info, loadCropsPersonInfo) { GlobelValue::charInfo.guildState = m.cropsState; }
KEEP_THEN(get_crops_name, g_getCropsName) { logDebug("%s", m.name.c_str()); }

HANDLER(Packet_S2C_LoadAllCropsIdNameBegin::kId, load_all_crops_id_name_begin) {
  clearOwned(GlobelValue::cropsIdNamesVector);
  GlobelValue::cropsIdNamesMap.clear();
}

ON_QUIET(load_all_crops_id_name, Packet_S2C_LoadAllCropsIdName) {
  for (const CropsIdName& guild : m.guilds) listName(guild, guild.cropsId == GlobelValue::charInfo.guildId);
}

HANDLER(Packet_S2C_LoadAllCropsIdNameEnd::kId, load_all_crops_id_name_end) { GlobelValue::isLoadCrops = true; }

ON_QUIET(load_crops_info_per_page, Packet_S2C_LoadCropsInfoPerPage) {
  for (const CropsInfo& guild : m.guilds) replaceOwned(GlobelValue::cropsInfos, guild.cropsId, guild);
}

ON(create_crops, Packet_S2C_CreateCrops) {
  if (!GlobelValue::isLoadCrops) return;
  GlobelValue::isCreateCrops = isMe(m.ownerName);
  if (GlobelValue::isCreateCrops) GlobelValue::charInfo.guildId = m.cropsId;
  listName({m.cropsId, m.name}, GlobelValue::isCreateCrops);
  replaceOwned(
      GlobelValue::cropsInfos, m.cropsId,
      {m.cropsId, m.ownerName, m.level, m.country, m.listFigure, m.memberCount, m.memberLimit, m.declaration, m.board});
}

ON(disband_crops, Packet_S2C_DisbandCrops) {
  if (GlobelValue::isLoadCrops) removeName(m.cropsId);
}

ON_QUIET(load_all_crops_menber_id, Packet_S2C_LoadAllCropsMemberId) {
  std::erase(m.memberIds, m.selfId);
  m.memberIds.insert(m.memberIds.begin(), m.selfId);
  GlobelValue::cropsMemberIds = std::move(m);
  GlobelValue::isLoadCropsMemberIds = true;
}

ON(load_crops_member_info_per_page, Packet_S2C_LoadCropsMemberInfoPerPage) {
  for (const CropsMemberInfo& member : m.members) storeMember(member);
}

// Comes both to the applicant and to the officer who took him in.
ON_QUIET(confirm_apply, Packet_S2C_ConfirmApply) {
  const CropsIdName* guild = findOwned(GlobelValue::cropsIdNamesMap, m.cropsId);
  if (!guild && GlobelValue::isLoadCrops) return;
  if (guild) listName(*guild, true);  // else he has not been in the hall yet, and its list will name it
  if (GlobelValue::isLoadCropsMemberIds) {
    if (!holds(GlobelValue::cropsMemberIds.memberIds, m.member.playerId))
      GlobelValue::cropsMemberIds.memberIds.push_back(m.member.playerId);
    storeMember(m.member);
  }
  countMembers(m.cropsId, 1);
  auto& me = GlobelValue::charInfo;
  if (me.guildId == 0 || me.guildId == kNoId) me.guildId = m.cropsId;
  if (me.guildState != kMember || isMe(m.member.name)) GlobelValue::loadCropsPersonInfo.position = m.member.position;
  me.guildState = kMember;
  countDown(GlobelValue::loadAllCropsApplyMemberId.count);
  raiseFlag(cmd);
}

ON(apply_exite_crops, Packet_S2C_ApplyExitCrops) {
  if (m.result == 0 && m.exitKind <= 1) GlobelValue::charInfo.guildState = kNoGuild;
}

ON(exit_props, Packet_S2C_ExitCrops) {
  if (m.result != 0) return;
  GlobelValue::isLoadCropsMemberIds = false;
  clearOwned(GlobelValue::cropsMemberInfoMap);
  GlobelValue::cropsMemberIds.memberIds.clear();
  countMembers(GlobelValue::charInfo.guildId, -1);
  setCooldown(Slot::LeaveGuild, m.cooldownSeconds);
  GlobelValue::charInfo.guildId = kNoId;
  GlobelValue::charInfo.guildState = kNoGuild;
  GlobelValue::loadCropsPersonInfo = {};
  GlobelValue::exitCrops = m;
}

ON(fire_member, Packet_S2C_FireMember) { removeMember(m.playerId); }
ON(delete_crops_member, Packet_S2C_DeleteCropsMember) { removeMember(m.playerId); }

ON(transfer_crops_position, Packet_S2C_TransferCropsPosition) {
  setPosition(m.oldHolderId, kLeader);
  setPosition(m.newHolderId, m.position);
}

ON(advance_position, Packet_S2C_AdvancePosition) {
  setPosition(m.playerIdA, m.positionA);
  setPosition(m.playerIdB, m.positionB);
}

ON(contribute, Packet_S2C_Contribute) {
  if (auto* tech = findBy(GlobelValue::cropsTech.techs, &CropsTechEntry::techId, m.techId))
    *tech = {m.techId, m.techLevel, m.techExp};
}

ON(default_contribute, Packet_S2C_DefaultContribute) { GlobelValue::cropsTech.defaultTech = m.defaultTech; }

}  // namespace Handlers
