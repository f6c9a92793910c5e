/*
 * Declares the state of the trials tower and the knight tower as static members of TowerStore, one
 * copy for the whole program. Single records hold the server's answers, vectors hold teams,
 * players and moves, and flags and ids track where the player is. All rows are kept, so a new
 * login of the same player leaves even the current layer and point in place. Another player brings
 * back the first values, two of which are not empty: -1 for curTowerLayerId and kNowhere for
 * curTowerPoint.
 */
#pragma once

#include "state/store/rows.h"

// Declared outside Protocol because the row of curTowerPoint names it without a namespace.
// kNowhere, its first value, need not be known here, since DECLARE_MEMBER drops that column; it
// must be visible wherever the rows are expanded into definitions or resets.
struct Vec;

namespace Protocol {
// knightMoveVec and knightCurPrisonVec both store this record by value. An entry present in both
// is two copies, so removing or changing it in one leaves the other as it was.
struct KnightMoveInfo;
struct NpcMutiBattlePlayerInfo;
struct NpcMutiBattleTeamInfo;
struct Packet_S2C_AttackTrialsTowerNpc;
struct Packet_S2C_AutoRushTowerExchange;
struct Packet_S2C_AutoRushTowerExchangeNew;
struct Packet_S2C_ContinueRushTower;
struct Packet_S2C_EnterTrialsTower;
struct Packet_S2C_KnightTowerPlayerAttack;
struct Packet_S2C_KnightTowerReconnect;
struct Packet_S2C_KnightTowerResult;
struct Packet_S2C_KnightTowerTeamNum;
struct Packet_S2C_LoadTowerMeltInfo;
struct Packet_S2C_LoadTowerRecruitInfo;
struct Packet_S2C_LoadTrialsTowerInfo;
struct Packet_S2C_LoadTrialsTowerInfoNew;
struct Packet_S2C_MeltSoul;
struct Packet_S2C_PassTrialsTowerLayer;
struct Packet_S2C_RecruitTowerGeneral;
struct Packet_S2C_TowerInspire;
struct Packet_S2C_TowerNpcGuide;
}  // namespace Protocol

// clang-format off
#define TOWER_MEMBERS(M) \
  M(s_isLoadTowerConfig,         {},   kept,  u8) \
  M(isFromTowerScene,            {},   kept,  u8) \
  M(isTowerNextLayer,            {},   kept,  u8) \
  M(curTowerLayerId,             -1,   kept,  i32) \
  M(loadTrialsTowerInfo,         {},   kept,  Protocol::Packet_S2C_LoadTrialsTowerInfo) \
  M(loadTrialsTowerInfoNew,      {},   kept,  Protocol::Packet_S2C_LoadTrialsTowerInfoNew) \
  M(loadTowerRecruitInfo,        {},   kept,  Protocol::Packet_S2C_LoadTowerRecruitInfo) \
  M(recruitTowerGeneral,         {},   kept,  Protocol::Packet_S2C_RecruitTowerGeneral) \
  M(enterTrialsTower,            {},   kept,  Protocol::Packet_S2C_EnterTrialsTower) \
  M(towerInspire,                {},   kept,  Protocol::Packet_S2C_TowerInspire) \
  M(attackTrialsTowerNpc,        {},   kept,  Protocol::Packet_S2C_AttackTrialsTowerNpc) \
  M(passTrialsTowerLayer,        {},   kept,  Protocol::Packet_S2C_PassTrialsTowerLayer) \
  M(autoRushTowerExchange,       {},   kept,  Protocol::Packet_S2C_AutoRushTowerExchange) \
  M(autoRushTowerExchangeNew,    {},   kept,  Protocol::Packet_S2C_AutoRushTowerExchangeNew) \
  M(continueRushTower,           {},   kept,  Protocol::Packet_S2C_ContinueRushTower) \
  M(loadTowerMeltInfo,           {},   kept,  Protocol::Packet_S2C_LoadTowerMeltInfo) \
  M(meltSoul,                    {},   kept,  Protocol::Packet_S2C_MeltSoul) \
  M(towerNpcGuide,               {},   kept,  Protocol::Packet_S2C_TowerNpcGuide) \
  M(curTowerPoint,               kNowhere, kept,  Vec) \
  M(isFirstInConnectKnightTower, {},   kept,  u8) \
  M(isKnightInReport,            {},   kept,  u8) \
  M(s_isInKnight,                {},   kept,  u8) \
  M(knightTowerTeamCount,        {},   kept,  i32) \
  M(laskBossBlood,               {},   kept,  i32) /* the boss's last health */ \
  M(KnightTowerNumInfo,          {},   kept,  Protocol::Packet_S2C_KnightTowerTeamNum) \
  M(knightTowerReconnectInfo,    {},   kept,  Protocol::Packet_S2C_KnightTowerReconnect) \
  M(knightAttackInfo,            {},   kept,  Protocol::Packet_S2C_KnightTowerPlayerAttack) \
  M(knightTowerRes,              {},   kept,  Protocol::Packet_S2C_KnightTowerResult) \
  M(knightTowerTeamVec,          {},   kept,  std::vector<Protocol::NpcMutiBattleTeamInfo>) \
  M(knightTeamPlayerVec,         {},   kept,  std::vector<Protocol::NpcMutiBattlePlayerInfo>) \
  M(knightMoveVec,               {},   kept,  std::vector<Protocol::KnightMoveInfo>) \
  M(knightCurPrisonVec,          {},   kept,  std::vector<Protocol::KnightMoveInfo>) \
  M(myCreateKnightId,            {},   kept,  i64) \
  M(createKnightId,              {},   kept,  i64)
// clang-format on

// The trials tower and the knight tower.
struct TowerStore {
  // curTowerLayerId starts at -1 and not 0, so test for a negative value before using it as an
  // index. myCreateKnightId and createKnightId are i64: passing one through an i32 would cut off
  // its upper half, turning 4294967297 into 1.
  TOWER_MEMBERS(DECLARE_MEMBER)
};
