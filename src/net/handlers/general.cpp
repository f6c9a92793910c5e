// The roster, and what changes a single general.

#include "protocol/general.h"
#include "config/fight_power.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/wearer.h"

namespace Handlers {

using namespace roster;

namespace {

enum UpdateKind : u8 {
  kExp,
  kLevel,
  kLeader,
  kStrength,
  kIntellect,
  kSoldierCount,
  kSoldierMax,
  kActiveSoldier,
  kNavyExp,
  kNavyLevel
};

void applyUpdate(SGeneralInfo& general, u8 kind, u32 value) {
  const auto low = static_cast<u16>(value);
  // clang-format off
  switch (kind) {
    case kExp:           general.exp = value; break;
    case kLevel:         general.level = low; break;
    case kLeader:        general.leader = low; break;
    case kStrength:      general.strength = low; break;
    case kIntellect:     general.intellect = low; break;
    case kSoldierCount:  general.soldierCount = value; break;
    case kSoldierMax:    general.soldierMax = value; break;
    case kActiveSoldier: general.activeSoldierId = value; break;
    case kNavyExp:       general.navyExp = value; break;
    case kNavyLevel:     general.navyLevel = value; break;
  }
  // clang-format on
  if (kind == kSoldierMax) GlobelValue::updateGeneralTag = 1;
}

void growAttributes(SGeneralInfo& general) {
  const XmlRecord row = StoreLookups::getGeneralInfo(static_cast<int>(general.generalId));
  if (!row) return;
  const auto grown = [&](const char* base, const char* increase) {
    const double value = row.number(base) + general.reincarnationTimes * row.number(increase);
    return static_cast<u16>(value > 0 ? std::min<double>(value, UINT16_MAX) : 0);  // also for what is no number
  };
  general.leader = grown("leader", "leaderIncrease");
  general.strength = grown("strength", "strengthIncrease");
  general.intellect = grown("intellect", "intellectIncrease");
}

void countGeneral(u32 generalId) { addPower(FightPower::soliderAboutFightForce(int(generalId))); }

// Also whom a shop has sold, though the candidates were told before.
void enlist(SGeneralInfo* general) {
  if (!holds(GlobelValue::generalList, general)) GlobelValue::generalList.push_back(general);
  eraseFirst(GlobelValue::recruitGeneralList, general->generalId);
}

}  // namespace

EMPTY(2276, auto_reincarnation)
KEEP(onekey_reincarnation_return, s_onekey_reincarnation_return)
KEEP(generalExtraAllAttri, s_generalAllAttri)

ON_QUIET(allgeneral_info, Packet_S2C_AllGeneralInfo) {
  constexpr u8 kMoreFollow = 1;
  GlobelValue::allGeneralInfo = m;
  if (GlobelValue::isloadGenerals) dropRoster();
  for (const SGeneralInfo& general : m.generals) {
    enlist(storeGeneral(general));
    applyChildOverride(general.generalId);
  }
  logDebug("allGeneralInfo.isover=%d", m.isOver);
  if (m.isOver == kMoreFollow) return;
  sortRoster();
  GlobelValue::isloadGenerals = true;
}

// A new general reaches the roster only with the answer to his recruiting.
ON_QUIET(generalinfos, Packet_S2C_GeneralInfo) {
  if (holds(GlobelValue::generalList, storeGeneral(m.general))) sortRoster();
  applyChildOverride(m.general.generalId);
  countGeneral(m.general.generalId);
  raiseFlag(cmd);
  events::post(events::kGeneralRenewed);
}

ON(update_generalinfo, Packet_S2C_UpdateGeneralInfo) {
  GlobelValue::updateGeneralTag = 0;
  for (const GeneralUpdate& update : m.updates) {
    if (SGeneralInfo* general = findGeneral(update.generalId)) applyUpdate(*general, update.updateKind, update.value);
    countGeneral(update.generalId);
  }
}

ON(cruitegenralids, Packet_S2C_CruiteGeneralIds) {
  GlobelValue::recruitGeneralList.clear();
  for (const RecruitEntry& entry : m.entries) {
    if (!StoreLookups::getGeneralInfo(entry.generalId)) continue;
    applyChildOverride(entry.generalId);
    GlobelValue::recruitGeneralList.push_back(entry.generalId);
  }
  GlobelValue::isloadRecruitGenerals = true;
}

// Whatever its result says, he joins: only a real server can confirm which one is a refusal.
ON(cruitegeneral_res, Packet_S2C_CruiteGeneral_Res) {
  SGeneralInfo* general = findGeneral(m.generalId);
  if (!general) return;
  enlist(general);
  sortRoster();
}

ON(dismissgeneral_res, Packet_S2C_DismissGeneralRes) {
  if (m.result == 0) {
    eraseFirst(GlobelValue::generalList, findListed(m.generalId));
    StateLookups::ResetFormations();
    eraseFirst(GlobelValue::s_autoTavernConfigInfo.generalList, static_cast<i32>(m.generalId));
  }
  if (GlobelValue::allGeneralInfo.mainGeneralId == m.generalId) GlobelValue::allGeneralInfo.mainGeneralId = 0;
  GlobelValue::recruitGeneralList.push_back(m.generalId);
}

ON(transfer_soldier_res, Packet_S2C_TransferRes) {
  GlobelValue::transferRes = m.transferState;
  SGeneralInfo* general = findGeneral(m.generalId);
  if (m.result != 0 || !general) return;
  general->activeSoldierId = general->activeSoldierId == general->soldierId1 ? m.soldierId1 : m.soldierId2;
  if (general->soldierLock == general->soldierId1) general->soldierLock = m.soldierId1;
  general->soldierId1 = m.soldierId1;
  general->soldierId2 = m.soldierId2;
  ++general->transferTimes;
  countGeneral(m.generalId);
}

ON(rebuild_soldier_ids, Packet_S2C_RebuildSoldierIds) {
  if (SGeneralInfo* general = findGeneral(m.generalId)) {
    general->rebuildSoldierId1 = m.rebuildSoldierId1;
    general->rebuildSoldierId2 = m.rebuildSoldierId2;
  }
  if (GlobelValue::allGeneralInfo.freeRebuilds > 0) {
    --GlobelValue::allGeneralInfo.freeRebuilds;
  } else {
    ++GlobelValue::allGeneralInfo.paidRebuilds;
  }
}

ON(rebuild_soldier_res, Packet_S2C_RebuildRes) {
  SGeneralInfo* general = findGeneral(m.generalId);
  if (m.result != 0 || !general) return;
  const bool firstLeads = general->activeSoldierId == general->soldierId1;
  general->soldierId1 = m.soldierId1;
  general->soldierId2 = m.soldierId2;
  general->activeSoldierId = firstLeads ? m.soldierId1 : m.soldierId2;
  general->rebuildSoldierId1 = general->rebuildSoldierId2 = 0;
}

ON(creincarnation_res, Packet_S2C_ReincarnationRes) {
  SGeneralInfo* general = findGeneral(m.generalId);
  if (!general) return;
  if (m.mode <= 2) {
    general->exp = 0;
    general->level = m.mode == 0 ? 1 : general->rebirthLevel;
  }
  general->reincarnationTimes = m.reincarnationTimes;
  general->rebirthLevel = m.rebirthLevel;
  growAttributes(*general);
  countGeneral(m.generalId);
}

ON(general_epiphany, Packet_S2C_GeneralEpiphany) {
  if (findListed(m.generalId)) {
    GlobelValue::allGeneralInfo.mainGeneralId = m.mainGeneralId;
    applyChildOverride(m.general.generalId);
    replaceGeneral(m.generalId, m.general);
    addPower(FightPower::resetGeneralEpiphqnyPower(int(m.generalId), int(m.general.generalId)));
  }
  StateLookups::ResetFormations();
}

KEEP_THEN(rebuildGeneralByItem, s_rebuildGeneralByItem) {
  ItemTools::deleteItem(static_cast<int>(m.dbId), 1);
  addPower(FightPower::formationAboutFightForce(int(m.oldGeneralId), FightPower::kGeneralRemoved));
  renumber(m.oldGeneralId, m.generalImage.generalId);
  reloadRoster();
  StateLookups::ResetFormations();
}

KEEP_THEN(reinforced_soldier_info, allReinforcedSoliderInfo) {
  for (const std::string& entry : TextTools::mySplit(m.soldiers, '|')) {
    const auto ids = TextTools::mySplit(entry, ',');
    if (!ids.empty()) GlobelValue::reinforcedSoliderInfo.push_back(config::toInt(ids.front()));
  }
}

KEEP_THEN(reinforced_soldier, reinforcedSolider) {
  SGeneralInfo* general = findGeneral(m.generalId);
  if (!general) return;
  const u32 replacement = m.newSoldierId > 0 ? m.newSoldierId : m.defaultSoldierId;
  if (general->soldierId1 == m.oldSoldierId) {
    general->soldierId1 = replacement;
  } else if (general->soldierId2 == m.oldSoldierId) {
    general->soldierId2 = replacement;
  }
  for (auto* same : {&general->activeSoldierId, &general->soldierLock}) {
    if (*same == m.oldSoldierId) *same = replacement;
  }
}

KEEP_THEN(sworn_condition_info, s_swornConditionInfo) {
  GlobelValue::s_sAllGeneralLinkData[m.generalId] = m;
  countGeneral(m.generalId);
}

KEEP_THEN(general_limit_soldier_num, s_generalLimitSoldierNum) {
  SGeneralInfo* general = findGeneral(m.generalId);
  if (!general) return;
  general->soldierLimit = m.soldierLimit;
  if (i32(m.soldierLimit) > 0) general->soldierCount = std::min(general->soldierCount, m.soldierLimit);
  events::post(events::kGeneralRenewed);
}

KEEP_THEN(general_Skill_Level_Up, s_generalSkillLevelUp) {
  if (SGeneralInfo* general = findGeneral(m.generalId)) general->skillLevel = m.skillLevel;
  countGeneral(m.generalId);
}

KEEP_THEN(generalextrasetsoldierlock, s_generalExtraSetSoldierLock) {
  if (SGeneralInfo* general = findGeneral(m.generalId)) general->soldierLock = m.unlock ? 0 : m.lockValue;
}

ON_QUIET(tokenExchangeAck, Packet_S2C_TokenExchangeGeneral_Ack) {
  GlobelValue::s_tokenGenerals.push_back(m.generalId);
  events::post(events::kTokenExchanged);
}

ON_QUIET(tokenHistoryAck, Packet_S2C_TokenExchangeHistory_Ack) {
  GlobelValue::s_tokenGenerals.assign(m.generalIds.begin(), m.generalIds.end());
}

}  // namespace Handlers
