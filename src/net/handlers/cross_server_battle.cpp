#include "protocol/cross_server_battle.h"

#include "config/texts.h"
#include "net/handlers/rows.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "state/player.h"

namespace Handlers {

namespace {

constexpr u32 kPlayerUpdate = Protocol::Packet_S2C_CrossServerBattleUpdatePlayerResponse::kId;
constexpr u32 kMove = Protocol::Packet_S2C_CrossServerBattleMoveResponse::kId;
constexpr u32 kSkillUse = Protocol::Packet_S2C_CrossServerBattleUseSkillResponse::kId;

constexpr size_t kSkills = 5;
constexpr size_t kMaps = 8;
constexpr size_t kMapSide = 12;
constexpr size_t kFightsKept = 6;
constexpr size_t kInfoTask = 3;  // its place in the list of tasks
constexpr i32 kWaitAfterMove = 2;
constexpr i32 kWaitAfterFight = 5;
constexpr i64 kDamageOfOneAttack = 20;

bool holdSkill(u8 skillId) {
  if (skillId < 1 || skillId > kSkills) return false;
  GlobelValue::cs_curSkills.resize(kSkills);
  GlobelValue::cs_curSkills[skillId - 1] = true;
  return true;
}

void startMoveWait(i32 seconds) { GlobelValue::cs_battleMoveCDTimes = {seconds, static_cast<i32>(clocks::arrival())}; }

// The battle screen has yet to show the last answer of this kind.
bool mapIsBehind(u32 id) { return GlobelValue::s_isInCSBattle && Answers::isRaised(id); }

}  // namespace

// Start and end

HANDLER(2711, cross_server_battle_start) {
  CCDataUitls::addSystemChatMsg(TextTools::getGameString("cs.battle.text59"));
  GlobelValue::s_isCrossServerBattle = true;
  raiseFlag(cmd);
}

KEEP_THEN(cross_server_battle_attend_response, s_csAttendResponse) {
  GlobelValue::s_csSelfCountryCredit = m.countryCredit;
  logDebug(
      "ret=%d\nmapId=%d\nx=%d\ny=%d\ncredit=%d\ncountryCredit=%d\ncoolTime=%d\nattackLevel=%d\ndefenseLevel=%d\n"
      "buffLevel=%d\nskillNumber=%d",
      m.ret, m.mapId, m.x, m.y, m.credit, m.countryCredit, m.coolTime, m.attackLevel, m.defenseLevel, m.buffLevel,
      int(m.skillIds.size()));
  GlobelValue::cs_curSkills.assign(kSkills, false);
  for (int i = 0; const u8 skillId : m.skillIds) {
    if (!holdSkill(skillId)) logDebug("curSkills receive error data!");
    logDebug("skillId[%d]=%d", i++, skillId);
  }
}

ON(cross_server_battle_result, Packet_S2C_CrossServerBattleResult) {
  logDebug("isFinal=%d", m.isFinal);
  for (int i = 0; const auto& entry : m.results) {
    logDebug("result.results[%d].countryId=%d\nresult=%d", i++, entry.countryId, entry.result);
    if (entry.countryId == player::country()) GlobelValue::s_csResult = entry.result;
  }
  GlobelValue::s_isCrossServerBattle = false;
}

ON(cross_server_battle_inquire_response, Packet_S2C_CrossServerBattleInquireResponse) {
  logDebug("isWarOpenToday=%d", m.isWarOpenToday);
}

ON(cross_server_battle_error_message, Packet_S2C_CrossServerBattleErrorMessage) {
  logDebug("errorCode=%d", m.errorCode);
}

// The field

KEEP_THEN(cross_server_battle_field_begin, s_csFieldBegin) {
  logDebug("battleLeftTime=%d", m.battleLeftTime);
  GlobelValue::s_csMapCells.fill({});
  for (const auto& map : m.maps) {
    GlobelValue::s_csCityLifeNumMap[map.mapId] = map.defenseVolumn;
    GlobelValue::s_csMapIdAndBelongToCountryId[map.mapId] = map.countryId;
    logDebug("maps.countryId=%d,defenseVolumn=%d,mapId=%d\n", map.countryId, map.defenseVolumn, map.mapId);
  }
}

KEEP_THEN(cross_server_battle_field_cell, s_csBattleFieldCell) {
  for (const Cell& cell : m.cells) {
    if (cell.mapId >= kMaps || cell.row >= kMapSide || cell.column >= kMapSide) continue;
    GlobelValue::s_csMapCells[(cell.mapId * kMapSide + cell.row) * kMapSide + cell.column] = cell;
  }
}

FLAG(2718, cross_server_battle_field_end)
FLAG(2704, cross_server_battle_field)
ON(cross_server_battle_master_change, Packet_S2C_CrossServerBattleMasterChange) {}

KEEP_THEN(cross_server_battle_update_city, s_csUpdateCity) {
  i32& holder = GlobelValue::s_csMapIdAndBelongToCountryId[m.mapId];
  if (holder != m.updaterCountryId) GlobelValue::s_csIsCityChangeMaster = true;
  holder = m.updaterCountryId;
  i32& defense = GlobelValue::s_csCityLifeNumMap[m.mapId];
  if (defense == m.defenseVolumn + kDamageOfOneAttack && isMe(m.updaterName))
    GlobelValue::s_csIsSelfAttackCityCamp = true;
  defense = m.defenseVolumn;
  logDebug("mapId=%d\ndefenseVolumn=%d\ncostSoldier=%d\nupdaterName=%s\nupdaterCountryId=%d", m.mapId, m.defenseVolumn,
           m.costSoldier, m.updaterName.c_str(), m.updaterCountryId);
}

// Moves and fights

DEFERRED(cross_server_battle_update_player_response, Packet_S2C_CrossServerBattleUpdatePlayerResponse) {
  GlobelValue::s_csUpdatePlayerResponse = m;
  if (mapIsBehind(kPlayerUpdate)) return 0;
  logDebug("fromMapId=%d\nfromX=%d,fromY=%d,fromSize=%d\ntoMapId=%d\ntoX=%d,toY=%d,toSize=%d\ncountryId=%d\nisSelf=%d",
           m.fromMapId, m.fromX, m.fromY, m.fromSize, m.toMapId, m.toX, m.toY, m.toSize, m.countryId, m.isSelf);
  raiseFlag(kPlayerUpdate);
  return 1;
}

DEFERRED(cross_server_battle_move_response, Packet_S2C_CrossServerBattleMoveResponse) {
  GlobelValue::cs_battleMoveResponse = m;
  if (mapIsBehind(kMove)) return 0;
  logDebug("ret=%d\nfightStatus=%d\nfightResult=%d", m.ret, m.fightStatus, m.fightResult);
  constexpr i32 kWaitByStatus[] = {kWaitAfterMove, kWaitAfterFight, kWaitAfterFight};
  const bool known = m.fightStatus < std::size(kWaitByStatus);
  startMoveWait(known ? kWaitByStatus[m.fightStatus] : GlobelValue::cs_battleMoveCDTimes.moveWait);
  raiseFlag(kMove);
  return 1;
}

KEEP_THEN(cross_server_battle_fight_notice, s_csFightNotice) {
  if (isMe(m.attackerName)) keepNewest(GlobelValue::s_csMyBattlesReport, m, kFightsKept);
  if (isMe(m.defenserName)) {
    keepNewest(GlobelValue::s_csMyBattlesReport, m, kFightsKept);
    if (m.fightResult == 0) GlobelValue::s_csCurInfoTaskAniCountryId = 0;
  }
  logDebug("attackerServerID=%s\nattackerName=%s\ndefenserServerId=%s\ndefenserName=%s\nfightResult=%d\nreportId=%d",
           m.attackerServerID.c_str(), m.attackerName.c_str(), m.defenserServerId.c_str(), m.defenserName.c_str(),
           m.fightResult, int(m.reportId));
}

KEEP_THEN(cross_server_battle_continuous_beat, s_csContinuousBeat) {
  logDebug("number=%d\naccountName=%s", m.number, m.accountName.c_str());
}

KEEP_THEN(cross_server_battle_terminate_continuous_beat, s_csTerminateContinuousBeat) {
  logDebug("number=%d\nterminatorName=%s\nterminateeName=%s", m.number, m.terminatorName.c_str(),
           m.terminateeName.c_str());
}

ON(cross_server_battle_player_leave, Packet_S2C_CrossServerBattlePlayerLeave) {
  logDebug("accountName=%s", m.accountName.c_str());
}

ON(cross_server_battle_soldier_number, Packet_S2C_CrossServerBattleSoldierNumber) { logDebug("number=%d", m.number); }

// Skills and inspiration

KEEP_THEN(cross_server_battle_purchase_skill_response, s_csPurchaseSkillResponse) {
  logDebug("ret=%d\nskillId=%d", m.ret, m.skillId);
  if (m.ret == 0) holdSkill(m.skillId);
}

DEFERRED(cross_server_battle_skill_response, Packet_S2C_CrossServerBattleUseSkillResponse) {
  GlobelValue::s_csUseSkillResponse = m;
  if (mapIsBehind(kSkillUse)) return 0;
  logDebug("ret=%d\nskillId=%d", m.ret, m.skillId);
  if (m.ret == 0) startMoveWait(kWaitAfterFight);
  raiseFlag(kSkillUse);
  return 1;
}

KEEP_THEN(cross_server_battle_skill_reward, s_csSkillReward) { logDebug("skillReward.skillId=%d", m.skillId); }

KEEP_THEN(cross_server_battle_burn_notice, s_csBurnNotice) { logDebug("accountName=%s", m.accountName.c_str()); }

ON(cross_server_battle_inspire_response, Packet_S2C_CrossServerBattleInspireResponse) {
  logDebug("res=%d\nattackLevel=%d\ndefenseLevel=%d", m.res, m.attackLevel, m.defenseLevel);
  GlobelValue::s_csInspireRet = m.res != 0;
  if (m.res != 0) return;
  GlobelValue::s_csAttendResponse.attackLevel = m.attackLevel;
  GlobelValue::s_csAttendResponse.defenseLevel = m.defenseLevel;
}

// Credit, tasks and rewards

ON(cross_server_battle_contry_credit, Packet_S2C_CrossServerBattleCountryCredit) {
  logDebug("countryId=%d\ncredit=%d", m.countryId, m.credit);
  if (m.countryId == player::country()) GlobelValue::s_csSelfCountryCredit = m.credit;
}

KEEP_THEN(cross_server_battle_rank_response, s_csRankResponse) {
  logDebug("credit=%d,myCreditRank=%d,beatNumber=%d,myBeatRank=%d", m.credit, m.myCreditRank, m.beatNumber,
           m.myBeatRank);
  for (int i = 0; const RankItem& row : m.creditRank) {
    logDebug("rankResponse.creditRank[%d].accountName=%s,countryId=%d,value=%d\n", i++, row.accountName.c_str(),
             row.countryId, row.value);
  }
  for (int i = 0; const RankItem& row : m.beatRank) {
    logDebug("rankResponse.beatRank[%d].accountName=%s,countryId=%d,value=%d\n", i++, row.accountName.c_str(),
             row.countryId, row.value);
  }
}

KEEP_THEN(cross_Server_Battle_Tasks, s_csTask) {
  if (m.tasks.size() > kInfoTask) GlobelValue::s_isInfoTaskComplete = m.tasks[kInfoTask].percent == 100;
  for (int i = 0; const auto& task : m.tasks) {
    logDebug("tasks[%d].percent=%d,rewardTaken=%d,taskId=%d\n", i++, task.percent, task.rewardTaken, task.taskId);
  }
}

KEEP_THEN(cross_Server_Battle_Take_TaskReward_Response, taskRewardResponse) {
  logDebug("taskId=%d,ret=%d", m.taskId, m.ret);
}

KEEP_THEN(cross_server_battle_reward, s_csBattleReward) {
  logDebug(
      "countryCredit=%d\nplayerCredit=%d\ncreditRank=%d\nwinningNumber=%d\nbeatRank=%d\nsoul=%d\n"
      "politicalAchievement=%d",
      m.countryCredit, m.playerCredit, m.creditRank, m.winningNumber, m.beatRank, m.soul, m.politicalAchievement);
}

KEEP_THEN(cross_server_battle_final_reward, s_csFinalReward) {
  logDebug(
      "countryCredit=%d,playerCredit=%d,creditRank=%d,winningNumber=%d,\t\tbeatRank=%d,soul=%d,politicalAchievement=%d",
      m.countryCredit, m.playerCredit, m.creditRank, m.winningNumber, m.beatRank, m.soul, m.politicalAchievement);
}

}  // namespace Handlers
