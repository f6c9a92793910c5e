// Formations of generals and of beauties.

#include "protocol/formation.h"
#include "config/fight_power.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/ranking.h"
#include "protocol/result.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/wearer.h"

namespace Handlers {

namespace {

enum FormationOp { kRemoved = 1, kSwapped = 2, kPlaced = 3 };
constexpr u8 kRefused = 1;
constexpr u8 kOffTheField = 255;

void changeMember(std::vector<FormationMember>& members, const Packet_S2C_FormationGenaralChangeRes& m) {
  FormationMember* moved = findBy(members, &FormationMember::generalId, m.generalId);
  FormationMember* other =
      m.otherGeneralId != kNoId ? findBy(members, &FormationMember::generalId, m.otherGeneralId) : nullptr;
  if (!moved && m.position == kOffTheField) return;  // he has been taken out already
  if (!moved) {
    GlobelValue::formationOpType = kPlaced;
    if (other) *other = {m.position, m.generalId};
    if (m.otherGeneralId == kNoId && members.size() < kFormationPlaces) members.push_back({m.position, m.generalId});
  } else if (m.position == kOffTheField) {
    GlobelValue::formationOpType = kRemoved;
    eraseEntry(members, moved);
  } else {
    moved->position = m.position;
    if (!other) return;
    GlobelValue::formationOpType = kSwapped;
    other->position = m.otherPosition;
  }
}

void countDefaultFormation() { addPower(FightPower::changeFormationAboutForce()); }

}  // namespace

ON_QUIET(all_formation_infos, Packet_S2C_AllFormationInfo) {
  const bool hadThem = GlobelValue::allFormationInfo.defaultFormationId != 0;  // else his power has just been told
  if (GlobelValue::isloadFormationInfo) {
    logDebug("GlobelValue::isloadFormationInfo=TRUE");
    for (const auto& each : m.formationList)
      upsert(GlobelValue::allFormationInfo.formationList, &Formation_Info::formationId, each);
  } else {
    logDebug("GlobelValue::isloadFormationInfo=FALSE");
    GlobelValue::allFormationInfo = std::move(m);
  }
  roster::indexFormations();
  logDebug("S_2_C_ALL_FORMATION_INFOS end");
  GlobelValue::isloadFormationInfo = true;
  const int change = FightPower::changeFormationAboutForce();
  if (hadThem) addPower(change);
}

ON_QUIET(formation_general_change_res, Packet_S2C_FormationGenaralChangeRes) {
  GlobelValue::s_isAthleticsNeedSave = true;
  if (!GlobelValue::isloadFormationInfo || m.result == kRefused) return;
  if (Formation_Info* formation = roster::findFormation(m.formationId)) changeMember(formation->members, m);
  if (m.formationId == u32(GlobelValue::allFormationInfo.defaultFormationId)) countDefaultFormation();
  raiseFlag(cmd);
}

ON(set_defaultformation_res, Packet_S2C_SetDefaultFormationRes) {
  GlobelValue::s_isAthleticsNeedSave = true;
  if (m.result != 0) return;
  GlobelValue::allFormationInfo.defaultFormationId = m.formationId;
  countDefaultFormation();
}

ON_QUIET(load_all_bosom_friend_battle, Packet_S2C_LoadAllBosomFriendBattle) {
  GlobelValue::s_allBosomFriendBattle = m;
  GlobelValue::s_allBosomFriendBattleMap.clear();
  for (const BosomFriendBattleInfo& each : m.formations)
    GlobelValue::s_allBosomFriendBattleMap[each.formationId] = each;
  GlobelValue::isloadBosomFormationInfo = true;
}

KEEP_THEN(bosom_friend_battle, s_bosomFriendBattle) {
  BosomFriendBattleInfo& formation = GlobelValue::s_allBosomFriendBattleMap[m.formationId];
  formation.formationId = m.formationId;
  formation.formationByte = static_cast<u8>(formation.formationLevel);
  formation.members = m.members;
}

}  // namespace Handlers
