#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct BosomFriendBattleInfo;
struct Formation_Info;
struct Packet_S2C_AddCruitedGenaral;
struct Packet_S2C_AddGeneralRes;
struct Packet_S2C_AllFormationInfo;
struct Packet_S2C_AllGeneralInfo;
struct Packet_S2C_BosomFriendBattle;
struct Packet_S2C_CharTimeInfo;
struct Packet_S2C_LoadAllBosomFriendBattle;
struct Packet_S2C_SwornConditionInfo;
struct SGeneralInfo;
}  // namespace Protocol

// clang-format off
#define GENERAL_MEMBERS(M) \
  M(isloadGenerals,            {},   fresh, u8) \
  M(isloadRecruitGenerals,     {},   fresh, u8) \
  M(eqChangeRes,               {},   kept,  u8) \
  M(isloadFormationInfo,       {},   fresh, u8) \
  M(isloadBosomFormationInfo,  {},   kept,  u8) \
  M(trainGenerlIndex,          {},   fresh, i32) \
  M(transferRes,               {},   fresh, i32) \
  M(updateGeneralTag,          {},   kept,  i32) \
  M(recruitGeneralIndex,       {},   kept,  i32) \
  M(eqGenerlIndex,             {},   fresh, i32) \
  M(generaldefaultIndex,       {},   to(1), i32) \
  M(rebuildGeneralId,          {},   fresh, i32) \
  M(formationGenerlIndex,      {},   fresh, i32) \
  M(formationOpType,           {},   kept,  i32) \
  M(g_AwardGenerlIndex,        {},   fresh, i32) \
  M(curRecruitPage,            1,    fresh, i32) \
  M(allGeneralInfo,            {},   only(it.generals.clear()), Protocol::Packet_S2C_AllGeneralInfo) \
  M(s_addTrainRes,             {},   kept,  Protocol::Packet_S2C_AddGeneralRes) \
  M(addres,                    {},   kept,  Protocol::Packet_S2C_AddCruitedGenaral) \
  M(charTimeInfo,              {},   kept,  Protocol::Packet_S2C_CharTimeInfo) \
  M(allFormationInfo,          {},   only(it.formationList.clear()), Protocol::Packet_S2C_AllFormationInfo) \
  M(s_allBosomFriendBattle,    {},   kept,  Protocol::Packet_S2C_LoadAllBosomFriendBattle) \
  M(s_bosomFriendBattle,       {},   kept,  Protocol::Packet_S2C_BosomFriendBattle) \
  M(s_swornConditionInfo,      {},   kept,  Protocol::Packet_S2C_SwornConditionInfo) \
  M(generalList,               {},   fresh, std::vector<Protocol::SGeneralInfo*>) /* in the order shown */ \
  /* by general id; owns the records */ \
  M(generalMap,                {},   freed, std::map<u32, Protocol::SGeneralInfo*>) \
  M(recruitGeneralList,        {},   fresh, std::vector<u32>) \
  M(formations,                {},   fresh, std::map<u32, Protocol::Formation_Info*>) /* by formation id */ \
  M(s_allBosomFriendBattleMap, {},   kept,  std::map<i32, Protocol::BosomFriendBattleInfo>) \
  M(s_sAllGeneralLinkData,     {},   kept,  std::map<i32, Protocol::Packet_S2C_SwornConditionInfo>)
// clang-format on

// Generals and their formations.
struct GeneralStore {
  GENERAL_MEMBERS(DECLARE_MEMBER)
};
