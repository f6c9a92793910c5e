#include "protocol/npc_teams.h"

#include "net/handlers/rows.h"
#include "protocol/requests/towers.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr u32 kKnightTeams = Packet_S2C_KnightTowerTeamInfo::kId;
constexpr u32 kKnightMembers = Packet_S2C_KnightTowerPlayerInfo::kId;
constexpr u32 kKnightMove = Packet_S2C_KnightTowerPlayerMove::kId;
constexpr u32 kKnightAttack = Packet_S2C_KnightTowerPlayerAttack::kId;
constexpr u32 kKnightEnter = Packet_S2C_KnightTowerReconnect::kId;
constexpr i32 kBossUnhurt = -1;

auto teamWithId(u64 teamId) {
  return [teamId](const NpcMutiBattleTeamInfo& team) { return team.teamId == teamId; };
}

void leaveHallTeam() {
  GlobelValue::battlePlayerInfo.players.clear();
  GlobelValue::createId = 0;
}

void sortKnightTeams() {
  std::stable_sort(GlobelValue::knightTowerTeamVec.begin(), GlobelValue::knightTowerTeamVec.end(),
                   GlobelValue::KnightTeamComp);
}

auto sameKnightAs(const auto& player) {
  return [&player](const KnightMoveInfo& knight) {
    return knight.playerName == player.playerName && knight.serverId == player.serverId;
  };
}

void putOnPrisonFloor(const auto& player) {
  auto& floor = GlobelValue::knightCurPrisonVec;
  if (std::none_of(floor.begin(), floor.end(), sameKnightAs(player)))
    floor.push_back({player.playerName, player.serverId, 0, 0});
}

// The prison screen has yet to show the last event of this kind.
bool prisonIsBehind(u32 id) { return GlobelValue::s_isInKnight && Answers::isRaised(id); }

}  // namespace

// The group-fight hall

ON(muti_npc_battle_team_info, Packet_S2C_NpcMutiBattleTeamInfo) {
  for (const auto& team : m.teams) GlobelValue::teamInfoList.remove_if(teamWithId(team.teamId));
  GlobelValue::teamInfoList.insert(GlobelValue::teamInfoList.end(), m.teams.begin(), m.teams.end());
  GlobelValue::teamInfoList.sort(GlobelValue::battleTeamComp);
}

KEEP_THEN(muti_npc_battle_player_info, battlePlayerInfo) {
  GlobelValue::createId = static_cast<i32>(m.createId);
  GlobelValue::teamInfoList.sort(GlobelValue::battleTeamComp);
}

HANDLER(Packet_S2C_MutiNpcBattleLeave::kId, muti_npc_battle_leave) {
  leaveHallTeam();
  raiseFlag(cmd);
}

ON(muti_npc_battle_dismiss, Packet_S2C_DismissNpcMutiBattle) {
  GlobelValue::teamInfoList.remove_if(teamWithId(m.teamId));
  if (static_cast<i32>(m.teamId) == GlobelValue::createId) leaveHallTeam();  // only the id's low half is kept
  GlobelValue::teamInfoList.sort(GlobelValue::battleTeamComp);
}

ON(muti_npc_battle_player_count, Packet_S2C_NpcMutiBattlePlayerCount) {
  if (auto* team = findBy(GlobelValue::teamInfoList, &NpcMutiBattleTeamInfo::teamId, m.teamId))
    team->playerCount = m.playerCount;
}

KEEP(muti_npc_battle_query, m_queryNpcMutiBattle)
KEEP(muti_npc_attack_info, m_mutiNpcAttackInfo)

// Teams of the knight tower

KEEP(knight_tower_team_num, KnightTowerNumInfo)

ON(knight_tower_team_info, Packet_S2C_KnightTowerTeamInfo) {
  GlobelValue::knightTowerTeamCount = static_cast<i32>(m.teams.size());
  GlobelValue::knightTowerTeamVec.insert(GlobelValue::knightTowerTeamVec.end(), m.teams.begin(), m.teams.end());
  sortKnightTeams();
}

ON(knight_tower_player_info, Packet_S2C_KnightTowerPlayerInfo) {
  GlobelValue::myCreateKnightId = m.myTeamId;
  GlobelValue::knightTeamPlayerVec = std::move(m.players);
  sortKnightTeams();
}

HANDLER(Packet_S2C_KnightTowerPlayerLeave::kId, knight_tower_player_leave) {
  GlobelValue::knightTeamPlayerVec.clear();
  raiseFlag(kKnightMembers);
}

ON_QUIET(knight_tower_team_dismiss, Packet_S2C_KnightTowerTeamDismiss) {
  GlobelValue::createKnightId = m.teamId;
  std::erase_if(GlobelValue::knightTowerTeamVec, teamWithId(m.teamId));
  sortKnightTeams();
  if (GlobelValue::createKnightId == GlobelValue::myCreateKnightId) GlobelValue::knightTeamPlayerVec.clear();
  raiseFlag(kKnightMembers);
}

ON_QUIET(knight_tower_player_count, Packet_S2C_KnightTowerPlayerCount) {
  for (auto& team : GlobelValue::knightTowerTeamVec) {
    if (team.teamId == m.teamId) team.playerCount = m.playerCount;
  }
  raiseFlag(kKnightTeams);
}

HANDLER(Packet_S2C_KnightTowerTeamStart::kId, knight_tower_team_start) {
  raiseFlag(kKnightEnter);
  Packet_C2S_KnightTowerTeamPlayerInfo().send();
}

// The prison floor

DEFERRED(knight_tower_player_move, Packet_S2C_KnightTowerPlayerMove) {
  if (prisonIsBehind(kKnightMove)) return 0;
  // After the first message, which lists everybody, a single move is a player walking off the floor.
  const bool first = std::exchange(GlobelValue::isFirstInConnectKnightTower, false);
  if (!first && m.moves.size() == 1) {
    std::erase_if(GlobelValue::knightCurPrisonVec, sameKnightAs(m.moves.front()));
  } else {
    GlobelValue::knightCurPrisonVec = m.moves;
  }
  GlobelValue::knightMoveVec = m.moves;
  raiseFlag(kKnightMove);
  return 1;
}

DEFERRED(knight_tower_player_attack, Packet_S2C_KnightTowerPlayerAttack) {
  if (prisonIsBehind(kKnightAttack)) return 0;
  const i64 before = GlobelValue::knightAttackInfo.bossBlood;
  GlobelValue::laskBossBlood = before == kBossUnhurt ? m.bossBlood : static_cast<i32>(m.bossBlood - before);
  GlobelValue::knightAttackInfo = m;
  putOnPrisonFloor(m);
  raiseFlag(kKnightAttack);
  return 1;
}

ON_QUIET(knight_tower_player_leave_battle, Packet_S2C_KnightTowerPlayerLeaveBattle) {
  std::erase_if(GlobelValue::knightCurPrisonVec, sameKnightAs(m));
}

KEEP(knight_tower_result, knightTowerRes)
KEEP_THEN(knight_tower_team_reconnect, knightTowerReconnectInfo) {
  GlobelValue::knightAttackInfo.bossBlood = m.bossBlood;
}
ON_QUIET(knight_tower_team_reconnect_notice, Packet_S2C_KnightTowerReconnectNotice) { putOnPrisonFloor(m); }

}  // namespace Handlers
