// Training, epiphany and awards of generals.

#include "protocol/training.h"
#include "config/lookups/store_lookups.h"
#include "net/handlers/rows.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/character.h"
#include "protocol/general.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/generals.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

enum TrainKind : u8 { kNormalTraining = 0, kNavyTraining = 1 };

// How many generals are in that kind of training; null for an unknown kind.
u8* traineesOf(u8 kind) {
  if (kind == kNormalTraining) return &GlobelValue::charInfo.trainingCount;
  return kind == kNavyTraining ? &GlobelValue::charInfo.seaTrainingCount : nullptr;
}

void setTraining(SGeneralInfo& general, u8 kind, u32 seconds, i64 start) {
  (kind == kNavyTraining ? general.navyTrainLeftSeconds : general.trainLeftSeconds) = seconds;
  (kind == kNavyTraining ? general.navyTrainStartTime : general.trainStartTime) = start;
}

}  // namespace

EMPTY(2237, school_field_info)

KEEP(general_Epiphany_Info, epiphanyInfo)
KEEP(load_reward_general_info, g_RewardGeneralInfo)
KEEP(load_reward_general, g_RewardGeneral)
KEEP(load_reward_general_resource_info, g_RewardGeneralResourceInfo)
KEEP(rsetEpiphqnyMaterial, s_RsetEpiphqnyMaterial)

KEEP_THEN(add_general_res, s_addTrainRes) {
  u8* trainees = traineesOf(m.trainKind);
  if (!trainees) return;
  *trainees = m.trainingCount;
  if (SGeneralInfo* general = roster::findGeneral(m.generalId)) {
    general->trainFlag = 0;
    setTraining(*general, m.trainKind, m.kTrainingSeconds, clocks::arrival());
  }
}

ON(over_general_res, Packet_S2C_OverGeneralRes) {
  u8* trainees = traineesOf(m.trainKind);
  SGeneralInfo* general = roster::findGeneral(m.generalId);
  if (m.result != 0 || !trainees || !general) return;
  countDown(*trainees);
  setTraining(*general, m.trainKind, 0, 0);
}

ON(add_trainsolt_res, Packet_S2C_AddTrainSoltRes) {
  if (m.result == 0) GlobelValue::charInfo.trainSlots = m.trainSlots;
}

ON_QUIET(add_general_cruited, Packet_S2C_AddCruitedGenaral) {
  if (!StoreLookups::getGeneralInfo(static_cast<int>(m.generalId))) return;
  auto& candidates = GlobelValue::recruitGeneralList;
  if (GlobelValue::isloadRecruitGenerals && !holds(candidates, m.generalId)) candidates.push_back(m.generalId);
  GlobelValue::addres = m;
  raiseFlag(cmd);
}

ON(suddlen_res, Packet_S2C_SuddlenRes) {
  if (m.coolDownSeconds != 0) setCooldown(Slot::SuddenFight, m.coolDownSeconds);
}

ON(set_main_general, Packet_S2C_SetMainGeneral) {
  if (m.result == 0) GlobelValue::allGeneralInfo.mainGeneralId = m.generalId;
}

ON(add_general_nums, Packet_S2C_AddGeneralNums) {
  GlobelValue::charInfo.extraGeneralSlots = static_cast<u8>(m.extraGeneralSlots);
}

ON(general_Eat_Food, Packet_S2C_GeneralEatFood) {
  auto& eaten = GlobelValue::epiphanyInfo;
  if (m.generalId != eaten.generalId || m.foodKind >= eaten.count.size()) return;
  eaten.count[m.foodKind] = m.count;
  eaten.progress[m.foodKind] = m.progress;
}

KEEP_THEN(exchange_jade_orange, s_jadeOrange) { logDebug("info.goldcost=%d", m.goldcost); }

KEEP_THEN(exchange_jade_info, s_jadeInfo) {
  logDebug("info.exchangeScale=%d,info.goldcost=%d", m.exchangeScale, m.goldcost);
}

}  // namespace Handlers
