/*
 * Declares the state of a country's offices, politics and plunder war as one struct expanded from
 * COUNTRY_MEMBERS. Packets, small result codes and counters share the table, and the reset rule of
 * a row decides which of them outlive a reset. Four rows are fresh: the list of plunder wars, the
 * officers, the super members and the flag s_isSendPoliticsMessage. One row resets a single field,
 * and the others are kept.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// Element type of officerVec, which is fresh like superMemberVec, so both lists must be filled
// again after a reset. The packets about leaving or firing a member are kept and may then refer to
// someone absent from the lists.
struct OfficerInfo;
struct Packet_S2C_AutoLargess;
struct Packet_S2C_DeleteWarPlayer;
// Held in fireSuperMember, spelled with an m, beside the i32 fireSuperMenberTag, spelled with an
// n. The packet for leaving is in leaveSuperMenber, again with an n.
struct Packet_S2C_FireSuperMember;
struct Packet_S2C_JoinPlunderWar;
// The rule on its row sets amount to 0 and mentions no other field, so what else the packet holds
// is left as it was.
struct Packet_S2C_KingLargess;
struct Packet_S2C_LargessBenifit;
struct Packet_S2C_LeaveSuperMember;
struct Packet_S2C_LoadMainInfo;
// Held in loadMilitaryInfo, a name that drops the Begin.
struct Packet_S2C_LoadMilitaryBegin;
struct Packet_S2C_LoadPlunderWarInfo;
struct Packet_S2C_LoadTreasury;
struct Packet_S2C_OneKeyReincarnationReturn;
struct Packet_S2C_OpenWarWindow;
struct Packet_S2C_PlunderWarBattle;
struct Packet_S2C_PlunderWarEnd;
// Res and Result are different types, held in plunderWarRes and plunderWarResult.
struct Packet_S2C_PlunderWarRes;
struct Packet_S2C_PlunderWarResult;
// Used by three rows: plunderCurrent and pluderwarStart hold one war each, and plunderWars a
// vector. Only the vector is fresh, so after a reset plunderCurrent can describe a war that the
// vector no longer contains.
struct Packet_S2C_PlunderWarStart;
struct Packet_S2C_PlunderWarStartRet;
struct Packet_S2C_UpdatePlunderWarInteger;
struct SuperMember;
}  // namespace Protocol

// clang-format off
#define COUNTRY_MEMBERS(M) \
  M(plunderOpenWarWindow,           {},   kept,  Protocol::Packet_S2C_OpenWarWindow) \
  M(plunderDelteWarPlayer,          {},   kept,  Protocol::Packet_S2C_DeleteWarPlayer) \
  M(plunderUpdatePlunderWarIntrger, {},   kept,  Protocol::Packet_S2C_UpdatePlunderWarInteger) \
  M(plunderJoinPlunderWar,          {},   kept,  Protocol::Packet_S2C_JoinPlunderWar) \
  M(plunderWarResult,               {},   kept,  Protocol::Packet_S2C_PlunderWarResult) \
  M(plunderWarRes,                  {},   kept,  Protocol::Packet_S2C_PlunderWarRes) \
  M(plunderWarBattle,               {},   kept,  Protocol::Packet_S2C_PlunderWarBattle) \
  M(plunderLoadPlunderWarInfo,      {},   kept,  Protocol::Packet_S2C_LoadPlunderWarInfo) \
  M(plunderWarEnd,                  {},   kept,  Protocol::Packet_S2C_PlunderWarEnd) \
  M(plunderCurrent,                 {},   kept,  Protocol::Packet_S2C_PlunderWarStart) \
  M(plunderWars,                    {},   fresh, std::vector<Protocol::Packet_S2C_PlunderWarStart>) \
  M(plunderResMap,                  {},   kept,  std::map<std::string, bool>) \
  M(plunderBattleMap,               {},   kept,  std::map<std::vector<std::string>, bool>) /* true = not yet shown */ \
  M(isDrawSalary,                   {},   kept,  u8) \
  M(getSalaryRet,                   {},   kept,  u8) \
  M(politicsDoubleId,               {},   kept,  u8) /* a country id */ \
  M(politicsDevoteId,               {},   kept,  u8) \
  M(politicsDevoteRet,              {},   kept,  u8) \
  M(militaryCountry,                {},   kept,  u8) /* a country id */ \
  M(militaryCountryStatus,          {},   kept,  u8) \
  M(militaryCountry1,               {},   kept,  u8) \
  M(militaryCountry1Status,         {},   kept,  u8) \
  M(joinSuperMenberRet,             {},   kept,  u8) \
  M(officerIssueRet,                {},   kept,  u8) \
  M(largerssRet,                    {},   kept,  u8) \
  M(politicsRet,                    -1,   kept,  i8) \
  M(politicsResourceVal,            {},   kept,  i32) \
  M(selfFeatRank,                   {},   kept,  i32) \
  M(politicsSelfFeat,               {},   kept,  i32) \
  M(politicsGainFeat,               {},   kept,  i32) \
  M(resourceVal,                    {},   kept,  i32) \
  M(fireSuperMenberTag,             {},   kept,  i32) \
  M(s_autoLargess,                  {},   kept,  Protocol::Packet_S2C_AutoLargess) \
  M(s_onekey_reincarnation_return,  {},   kept,  Protocol::Packet_S2C_OneKeyReincarnationReturn) \
  M(kingLargess,                    {},   only(it.amount = 0), Protocol::Packet_S2C_KingLargess) \
  M(largessBenifit,                 {},   kept,  Protocol::Packet_S2C_LargessBenifit) \
  M(loadmainInfo,                   {},   kept,  Protocol::Packet_S2C_LoadMainInfo) \
  M(loadTreasury,                   {},   kept,  Protocol::Packet_S2C_LoadTreasury) \
  M(loadMilitaryInfo,               {},   kept,  Protocol::Packet_S2C_LoadMilitaryBegin) \
  M(leaveSuperMenber,               {},   kept,  Protocol::Packet_S2C_LeaveSuperMember) \
  M(pluderWarStartRet,              {},   kept,  Protocol::Packet_S2C_PlunderWarStartRet) \
  M(fireSuperMember,                {},   kept,  Protocol::Packet_S2C_FireSuperMember) \
  M(pluderwarStart,                 {},   kept,  Protocol::Packet_S2C_PlunderWarStart) \
  M(officerVec,                     {},   fresh, std::vector<Protocol::OfficerInfo>) \
  M(superMemberVec,                 {},   fresh, std::vector<Protocol::SuperMember>) \
  M(politicsFete,                   {},   kept,  i64) \
  M(politicsCast,                   {},   kept,  i64) \
  M(politicsWater,                  {},   kept,  i64) \
  M(politicsSecurity,               {},   kept,  i64) \
  M(s_isSendPoliticsMessage,        {},   fresh, u8)
// clang-format on

// Offices, politics and the plunder war of a country.
struct CountryStore {
  // Rows have no separator between them, so DECLARE_MEMBER must supply its own semicolon. In
  // plunderBattleMap the key is a vector of strings compared in order, so {a, b} and {b, a} are
  // two entries. Reading a missing key with operator[] inserts false, which by the note on that
  // row means already shown; use find() to tell the cases apart. politicsRet is i8 because it
  // starts at -1, which a u8 would turn into 255.
  COUNTRY_MEMBERS(DECLARE_MEMBER)
};
