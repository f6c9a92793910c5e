// Team battles of guilds.

#include "protocol/guild_war.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/guild.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/own_player.h"

namespace Handlers {

namespace {

enum Side : u8 { kAttack = 1, kDefense = 2 };
enum Change : u8 { kJoined = 0, kLeft = 1, kChanged = 2 };

std::list<MutiBattlerAttackerData>* teamOf(u8 side) {
  if (side == kAttack) return &GlobelValue::attackTeams;
  return side == kDefense ? &GlobelValue::defenseTeams : nullptr;
}

// The screen's index goes on naming the same group, unless that is the one which goes.
void dropGroup(int at) {
  GlobelValue::mutiBattleMsgs.erase(GlobelValue::mutiBattleMsgs.begin() + at);
  if (GlobelValue::multiBattleIndex == at) GlobelValue::multiBattleIndex = -1;
  if (GlobelValue::multiBattleIndex > at) --GlobelValue::multiBattleIndex;
}

}  // namespace

EMPTY(2251, muti_battle_rep)
EMPTY(2252, muti_battle_exchange_pos_rep)
EMPTY(2258, mutil_battler_pve_list)
EMPTY(2259, mutil_battler_pve_remove)
EMPTY(2260, mutil_battler_pve_players_change)
EMPTY(2261, mutil_battle_remove_player_rep)
EMPTY(2262, mutil_battle_pve_add_rep)
EMPTY(2273, mutil_battler_pve_list_begin)
EMPTY(2274, mutil_battler_pve_list_end)
EMPTY(2286, is_applyed_muti_battle)

KEEP(mutil_battler_pvp_add_rep, mutiBattleInfo)
KEEP(handle_join_or_quit_res, g_handleJoinOrQuitRes)
KEEP(add_member_muti_battle, g_addMemberMutilBattle)
KEEP(load_member_info_from_muti_battle, g_loadMemberInfoFromMuilBattle)
KEEP(get_muti_battle_limit, g_getMutiBattleLimit)
KEEP(del_member_muti_battle, g_delMemberMutiBattle)
KEEP(has_applyed_muti_battle, g_hasApplyedMutiBattle)

ON(mutkl_battle_inspire_rep, Packet_S2C_MutiBattleInspire) {
  auto& own = GlobelValue::mutiBattleInfo;
  own.inspireCdSeconds.start(m.inspireCdSeconds);
  if (m.inspireResult == 0 && m.inspireKind >= 1 && m.inspireKind <= own.inspireFlags.size())
    own.inspireFlags[m.inspireKind - 1] = 1;
  GlobelValue::inspireRes = m.inspireResult;
}

ON(mutil_battle_msg, Packet_S2C_MutiBattleMsg) {
  for (const CropsBattle& battle : m.battles) {
    logDebug("battleid=%d attackName=%s defenseName=%s", battle.battleId, battle.attackName.c_str(),
             battle.defenseName.c_str());
  }
  const auto* known = findBy(GlobelValue::mutiBattleMsgs, &Packet_S2C_MutiBattleMsg::groupId, m.groupId);
  if (known && m.battles.empty()) return dropGroup(static_cast<int>(known - GlobelValue::mutiBattleMsgs.data()));
  upsert(GlobelValue::mutiBattleMsgs, &Packet_S2C_MutiBattleMsg::groupId, std::move(m));
}

ON_QUIET(mutil_battler_player_change, Packet_S2C_MutiBattleChage) {
  const MutiBattlerAttackerData& player = m.player;
  if (isMe(player.playerName)) {
    GlobelValue::mutiBattleInfo.attackBoost = player.attackBoost;
    GlobelValue::mutiBattleInfo.defenceBoost = player.defenceBoost;
  }
  auto* team = teamOf(m.side);
  if (!team) return;
  if (m.changeType == kJoined) {
    team->push_back(player);
  } else if (m.changeType == kLeft) {
    team->remove_if([&](auto& each) { return each.playerName == player.playerName; });
  } else if (m.changeType == kChanged) {
    if (auto* known = findBy(*team, &MutiBattlerAttackerData::playerName, player.playerName)) *known = player;
  }
}

ON_QUIET(mutil_battler_pvp_attacker_data, Packet_S2C_MutiBattlerPVPAttackerData) {
  auto* team = teamOf(m.side);
  if (!team) return;
  for (const MutiBattlerAttackerData& player : m.players) {
    logDebug(m.side == kAttack ? "attack name=%s" : "defense name=%s", player.playerName.c_str());
    team->push_back(player);
  }
}

ON(load_single_member_from_muti_battle, Packet_S2C_LoadSingleMemberFromMutiBattle) {
  // One record serves every answer, so a panel that still points at it is safe.
  static CropsMemberInfo member;
  member = {m.memberId, m.memberName,  m.position, m.level,    m.contribution,
            m.rank,     m.memberExtra, m.worldId,  m.areaIndex};
  GlobelValue::g_cropsMemberInfo = &member;
}

}  // namespace Handlers
