/*
 * Declares the state of the tavern and of the ratings of generals and formations as static members
 * of TavernStore, one copy for the whole program. The server's records have a member each, joined
 * by one flag, a map, a vector and a settings record. All rows are kept: a new login of the same
 * player changes nothing, and another player empties them all.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// s_autoTavernConfigInfo has this type, while the similarly named s_autoTavernConfig is a
// Packet_S2C_GameConfig. They are separate storage, so writing one does not update the other.
struct AutoTavernConfig;
// s_allGeneralUsedInfo is a vector of these, and s_generalUsedInfo is a single
// Packet_S2C_GeneralUsedInfo. As the vector is kept at a new login, code that appends to it must
// clear it first if old entries are not wanted.
struct GeneralUsedInfo;
struct Packet_S2C_ExtraTavernGeneralState;
struct Packet_S2C_FormationEvaluateBack;
struct Packet_S2C_FormationEvaluatePraiseBack;
struct Packet_S2C_FormationEvaluateRequestBack;
struct Packet_S2C_GameConfig;
struct Packet_S2C_GeneralEvaluate;
struct Packet_S2C_GeneralEvaluateAdd;
struct Packet_S2C_GeneralEvaluateInfo;
struct Packet_S2C_GeneralSoulTavernAttri;
struct Packet_S2C_GeneralUsedInfo;
struct Packet_S2C_GeneralUserNum;
struct Packet_S2C_TavernAllocatePoints;
struct Packet_S2C_TavernAttriAdd;
struct Packet_S2C_TavernFreeExpireTime;
struct Packet_S2C_TavernInviteForDrink;
struct Packet_S2C_TavernLoadTavernInfo;
struct Packet_S2C_TavernLookForOtherCity;
struct Packet_S2C_TavernRequestImmortal;
struct Packet_S2C_TavernTalkWithNpc;
}  // namespace Protocol

// clang-format off
#define TAVERN_MEMBERS(M) \
  M(g_tavernActivityState,          {},   kept,  u8) \
  M(s_tavernLoadTavernInfo,         {},   kept,  Protocol::Packet_S2C_TavernLoadTavernInfo) \
  M(s_extraTavernGeneralState,      {},   kept,  Protocol::Packet_S2C_ExtraTavernGeneralState) \
  M(s_tavernLookForOtherCity,       {},   kept,  Protocol::Packet_S2C_TavernLookForOtherCity) \
  M(s_tavernInviteForDrink,         {},   kept,  Protocol::Packet_S2C_TavernInviteForDrink) \
  M(s_tavernTalkWithNpc,            {},   kept,  Protocol::Packet_S2C_TavernTalkWithNpc) \
  M(s_tavernAllocatePoints,         {},   kept,  Protocol::Packet_S2C_TavernAllocatePoints) \
  M(s_tavernAttriAdd,               {},   kept,  Protocol::Packet_S2C_TavernAttriAdd) \
  M(s_generaltavernAttriAdd,        {},   kept,  Protocol::Packet_S2C_GeneralSoulTavernAttri) \
  M(s_tavernFreeExpireTime,         {},   kept,  Protocol::Packet_S2C_TavernFreeExpireTime) \
  M(s_tavernRequestImmortal,        {},   kept,  Protocol::Packet_S2C_TavernRequestImmortal) \
  M(s_autoTavernConfig,             {},   kept,  Protocol::Packet_S2C_GameConfig) \
  M(s_generalUsedInfo,              {},   kept,  Protocol::Packet_S2C_GeneralUsedInfo) \
  M(s_generalEvaluateAdd,           {},   kept,  Protocol::Packet_S2C_GeneralEvaluateAdd) \
  M(s_generalEvaluateInfo,          {},   kept,  Protocol::Packet_S2C_GeneralEvaluateInfo) \
  M(s_generalEvaluate,              {},   kept,  Protocol::Packet_S2C_GeneralEvaluate) \
  M(s_generalUserNum,               {},   kept,  Protocol::Packet_S2C_GeneralUserNum) \
  M(s_formationEvaluateBack,        {},   kept,  Protocol::Packet_S2C_FormationEvaluateBack) \
  M(s_formationEvaluatePraiseBack,  {},   kept,  Protocol::Packet_S2C_FormationEvaluatePraiseBack) \
  M(s_formationEvaluateRequestBack, {},   kept,  Protocol::Packet_S2C_FormationEvaluateRequestBack) \
  M(s_mapGeneralAttAdd,             {},   kept,  std::map<i32, i32>) \
  M(s_allGeneralUsedInfo,           {},   kept,  std::vector<Protocol::GeneralUsedInfo>) \
  M(s_autoTavernConfigInfo,         {},   kept,  Protocol::AutoTavernConfig)
// clang-format on

// The tavern and what players think of generals.
struct TavernStore {
  // In s_mapGeneralAttAdd a key occurs once, and assigning to it again replaces the value and does
  // not add to it: 5 and then 7 leaves 7, not 12.
  TAVERN_MEMBERS(DECLARE_MEMBER)
};
