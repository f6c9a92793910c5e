#include "protocol/sea_aggression.h"

#include "net/handlers/rows.h"
#include "platform/log.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "state/player.h"

namespace Handlers {

namespace {

constexpr u32 kAttackResult = Protocol::Packet_S2C_SeaAggressionAttackBattleResult::kId;
constexpr u32 kWareInfo = Protocol::Packet_S2C_SeaAggressionWareInfo::kId;
constexpr u32 kGradeUpdate = Protocol::Packet_S2C_SeaAggressionUpdateGrade::kId;
constexpr size_t kAttacksKept = 6;

}  // namespace

KEEP(sea_Aggression_LoadMainInfo, seaMainInfo)
KEEP(sea_Aggression_Result, seaResult)
KEEP(sea_Aggression_HangUpInfo, hangUpInfo)

ON_QUIET(sea_Aggression_State, Packet_S2C_SeaAggressionState) { GlobelValue::seaAggressionState = m; }

KEEP_THEN(sea_Aggression_LoadPlayerGradeRank, seaPlayerRank) {
  for (size_t i = 0; i < m.grades.size(); ++i) {
    if (!isMe(m.grades[i].name)) continue;
    GlobelValue::seaMainInfo.grade = m.grades[i].grade;
    GlobelValue::seaMainInfo.gradeRank = u32(i + 1);
    raiseFlag(kGradeUpdate);
  }
}

ON(sea_Aggression_UpdateGrade, Packet_S2C_SeaAggressionUpdateGrade) {
  GlobelValue::seaMainInfo.grade = m.grade;
  GlobelValue::seaMainInfo.gradeRank = m.gradeRank;
}

ON(sea_Aggression_LoadCountryDefRank, Packet_S2C_SeaAggressionLoadCountryDefRank) {
  const int country = player::country();
  if (country >= 1 && country <= std::ssize(m.countries)) GlobelValue::seaAggressionDefRank = m.countries[country - 1];
}

ON(sea_Aggression_Inspire, Packet_S2C_SeaAggressionInspire) {
  GlobelValue::seaInspireRes = m.result == 0;
  if (m.result != 0) return;
  GlobelValue::seaMainInfo.prestigeInspired = m.prestigeInspired;
  GlobelValue::seaMainInfo.goldInspired = m.goldInspired;
}

DEFERRED(sea_Aggression_AttackBattleResult, Packet_S2C_SeaAggressionAttackBattleResult) {
  if (m.result != 0) return 1;
  if (GlobelValue::seaIsInAggression && Answers::isRaised(kAttackResult)) return 0;
  keepNewest(GlobelValue::seaBattles, m, kAttacksKept);
  if (isMe(m.attackerName)) {
    GlobelValue::seaMainInfo.battleCooldown.start(m.battleCooldown);
    GlobelValue::seaMainInfo.fixedCooldown.start(m.fixedCooldown);
  }
  raiseFlag(kAttackResult);
  return 1;
}

DEFERRED(sea_Aggression_WareInfo, Packet_S2C_SeaAggressionWareInfo) {
  if (GlobelValue::seaIsInAggression && !GlobelValue::seaWareInfo.wares.empty()) return 0;
  for (const WareInfo& ware : m.wares) {
    logDebug("add ship row=%d", ware.row);
    GlobelValue::seaShipIds[ware.row].assign(ware.shipIds.begin(), ware.shipIds.end());
  }
  GlobelValue::seaWareInfo = m;
  raiseFlag(kWareInfo);
  return 1;
}

}  // namespace Handlers
