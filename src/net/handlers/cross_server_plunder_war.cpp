#include "protocol/cross_server_plunder_war.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr u8 kFirstPage = 1;
constexpr u8 kLastPage = 255;

// The stored record takes the page's other fields and keeps its own entries in front of the page's.
template <class List>
void append(List& stored, List& page) {
  auto entries = std::move(stored.entries);
  std::move(page.entries.begin(), page.entries.end(), std::back_inserter(entries));
  stored = std::move(page);
  stored.entries = std::move(entries);
}

// Only a first page starts the list anew.
template <class List>
void addPage(u32 cmd, List& stored, List& page) {
  if (page.pageFlag == kFirstPage) stored.entries.clear();
  append(stored, page);
  if (stored.pageFlag == kLastPage) raiseFlag(cmd);
}

// So does any page that follows a complete list.
template <class List>
void addPageOfRenewedList(u32 cmd, List& stored, List& page) {
  if (stored.pageFlag == kLastPage) stored.entries.clear();
  addPage(cmd, stored, page);
}

}  // namespace

RANGE(3747, 3796, cross_Server_plunder_war_process) { raiseFlag(cmd); }

ON_QUIET(cross_server_plunder_war_send_all_player, Packet_S2C_CrossServerPlunderWarSendAllPlayer) {
  addPageOfRenewedList(cmd, GlobelValue::s_crossServerPlunderWarSendAllPlayer, m);
}

ON_QUIET(cross_server_plunder_war_send_wait_list, Packet_S2C_CrossServerPlunderWarSendWaitList) {
  addPageOfRenewedList(cmd, GlobelValue::s_crossServerPlunderWarSendWaitList, m);
}

ON_QUIET(cross_server_plunder_war_send_move_list, Packet_S2C_CrossServerPlunderWarSendMoveList) {
  addPageOfRenewedList(cmd, GlobelValue::s_crossServerPlunderWarSendMoveList, m);
}

ON_QUIET(cross_server_plunder_war_plunder_res, Packet_S2C_CrossServerPlunderWarPlunderRes) {
  addPageOfRenewedList(cmd, GlobelValue::s_crossServerPlunderWarPlunderRes, m);
}

ON_QUIET(cross_server_plunder_war_load_battle_rank, Packet_S2C_CrossServerPlunderWarLoadBattleRank) {
  auto& stored = GlobelValue::s_crossServerPlunderWarLoadBattleRank;
  if (m.rankingType != stored.rankingType) stored.entries.clear();
  addPageOfRenewedList(cmd, stored, m);
}

ON(cross_server_plunder_war_load_week_credit_rank, Packet_S2C_CrossServerPlunderWarLoadWeekCreditRank) {
  append(GlobelValue::s_crossServerPlunderWarWeekCreditRank, m);
}

ON(cross_server_plunder_war_battle_start, Packet_S2C_CrossServerPlunderWarBattleStart) {
  GlobelValue::s_crossServerPlunderNeedShowTip = true;  // each battle is announced
}

KEEP(cross_server_plunder_war_apply_res, s_crossServerPlunderWarApplyRes)
KEEP(cross_server_plunder_war_battle_res, s_crossServerPlunderWarBattleRes)
KEEP(cross_server_plunder_war_resource_attention, s_crossServerPlunderWarResourceAttention)
KEEP(cross_server_plunder_war_status, s_crossServerPlunderWarStatus)
KEEP(cross_server_plunder_war_join_battle, s_crossServerPlunderWarJoinBattle)
KEEP(cross_server_plunder_war_release_skill, s_crossServerPlunderWarReleaseSkill)
KEEP_THEN(cross_server_plunder_war_fight_result, s_crossServerPlunderWarFightResult) {
  GlobelValue::s_crossServerPlunderWarChangeReward = {};  // nothing of this one has been raised yet
}
KEEP(cross_server_plunder_war_change_reward, s_crossServerPlunderWarChangeReward)
KEEP(cross_server_plunder_war_load_challenge_num, s_crossServerPlunderWarLoadChallengeNum)
KEEP(cross_server_plunder_war_load_war_history, s_crossServerPlunderWarLoadWarHistory)
KEEP(cross_server_plunder_war_cancel_apply, s_crossServerPlunderWarCancelApply)
KEEP(cross_server_plunder_war_send_week_reward, s_crossServerPlunderWarSendWeekReward)
KEEP(cross_server_plunder_war_state, s_crossServerPlunderWarState)
KEEP(cross_server_plunder_war_new_join_player, s_crossServerPlunderWarNewJoinPlayer)
KEEP(cross_server_plunder_war_load_plunder_times, s_crossServerPlunderWarLoadPlunderTimes)
KEEP(cross_server_plunder_war_syn_credit, s_crossServerPlunderWarSynCredit)
KEEP(cross_server_plunder_war_get_server_timer, s_crossServerPlunderWarGetServerTimer)
KEEP(cross_server_plunder_war_reach_end_players, s_crossServerPlunderWarReachEndPlayers)
KEEP(cross_server_plunder_war_send_skill_player, s_crossServerPlunderWarSendSkillPlayer)
KEEP(cross_server_plunder_war_update_name, s_crossServerPlunderWarUpdateName)
KEEP(cross_server_plunder_war_res_update, s_crossServerPlunderWarResUpdate)
KEEP(cross_server_plunder_war_res_state, s_crossServerPlunderWarResState)
KEEP(cross_server_plunder_war_frozen_player, s_crossServerPlunderWarFrozenPlayer)

}  // namespace Handlers
