/*
 * Stores battle results, the flags for the kind of battle, and the report to be played, in an
 * older and a newer form for groups. The rows are all marked kept, so a reset leaves even the raw
 * pointers to reports as they are.
 */
#pragma once

#include "state/store/rows.h"

namespace battle {
// These stay incomplete here because the rows hold them only by pointer.
struct ChallengeBattle;
struct GroupBattleData;
struct GroupBattleDataNew;
struct PersonalBattleData;
}  // namespace battle

namespace Protocol {
struct Packet_S2C_BattleDropedInfo;
struct Packet_S2C_BattleFaield;
struct Packet_S2C_Battle_Droped_State;
}  // namespace Protocol

// clang-format off
#define BATTLE_MEMBERS(M) \
  M(showBattleFailedGuide,         {},   kept,  u8) \
  M(isBattleFailed,                {},   kept,  u8) \
  M(isNeedToShowBattleFailedGuide, true, kept,  u8) \
  M(battleFailedGuideType,         {},   kept,  i32) \
  M(battleFailedGuideLvl,          59,   kept,  i32) \
  M(battleFailed,                  {},   kept,  Protocol::Packet_S2C_BattleFaield) \
  M(battleDropedState,             {},   kept,  Protocol::Packet_S2C_Battle_Droped_State) \
  M(battleDropedInfo,              {},   kept,  std::vector<Protocol::Packet_S2C_BattleDropedInfo>) \
  M(challengeBattle,               {},   kept,  battle::ChallengeBattle*) \
  M(data,                          {},   kept,  battle::PersonalBattleData*) /* the personal report */ \
  M(groupBattleData,               {},   kept,  battle::GroupBattleData*) \
  M(groupData,                     {},   kept,  std::vector<battle::PersonalBattleData*>) /* one report a duel */ \
  M(reportId,                      {},   kept,  std::string) /* of the report to play */ \
  M(groupBattleDataNew,            {},   kept,  battle::GroupBattleDataNew*) \
  M(groupDataNew,                  {},   kept,  std::vector<battle::PersonalBattleData*>) \
  M(groupBattleDataType,           {},   kept,  std::atomic<i32>) /* 5 after a report of the newer form */ \
  M(s_BattleResult,                {},   kept,  i32) \
  M(s_isChallenge,                 {},   kept,  u8) \
  M(s_isPirate,                    {},   kept,  u8) \
  M(s_isKingFight,                 {},   kept,  u8) \
  M(s_isCrossServerBattle,         {},   kept,  u8) \
  M(s_isInstructor,                {},   kept,  u8) \
  M(s_SuperCampaignSkipState,      {},   kept,  u8)
// clang-format on

// Battle results and the report that is being played.
struct BattleStore {
  // groupData and groupDataNew hold raw pointers, so clearing either vector does not delete its
  // reports. groupBattleDataType is a std::atomic, which can be neither copied nor moved: generic
  // code over the rows has to build it in place or assign a plain i32 to it.
  BATTLE_MEMBERS(DECLARE_MEMBER)
};
