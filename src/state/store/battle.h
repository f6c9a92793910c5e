#pragma once

#include "state/store/rows.h"

struct ChallengeBattle;
struct GroupBattleData;
struct GroupBattleDataNew;
struct PersonalBattleData;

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
  M(challengeBattle,               {},   kept,  ChallengeBattle*) \
  M(data,                          {},   kept,  PersonalBattleData*) /* the personal report */ \
  M(groupBattleData,               {},   kept,  GroupBattleData*) \
  M(groupData,                     {},   kept,  std::vector<PersonalBattleData*>) /* one report a duel */ \
  M(reportId,                      {},   kept,  std::string) /* of the report to play */ \
  M(groupBattleDataNew,            {},   kept,  GroupBattleDataNew*) \
  M(groupDataNew,                  {},   kept,  std::vector<PersonalBattleData*>) \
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
  BATTLE_MEMBERS(DECLARE_MEMBER)
};
