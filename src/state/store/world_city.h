/*
 * Lists the state of the city war in one table, WORLD_CITY_MEMBERS, and makes each row a member of
 * WorldCityStore by passing DECLARE_MEMBER as M. Single packets fill the greater part of it, next
 * to a few flags and counters, a vector of reports and two maps by number. Where the third column
 * reads `only(...)`, it carries an assignment to particular fields instead of a plain word. The
 * table does not say when that assignment runs; the macro passed in decides it.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// These declarations only name the types. Code that reads a packet's fields or copies a packet
// must include the protocol header that defines it. This one is held in s_worldCityAliveMater,
// spelled without the second s.
struct Packet_S2C_WorldCityAliveMaster;
struct Packet_S2C_WorldCityArmyCreate;
struct Packet_S2C_WorldCityArmyDismiss;
struct Packet_S2C_WorldCityArmyInfo;
struct Packet_S2C_WorldCityAssizesCritical;
struct Packet_S2C_WorldCityBaseInfo;
// Held in s_worldBattleApplyRes, whose name lacks the word City. The packet declared next goes
// into s_worldCityBattleApplyInfo, so the two are easily mixed up.
struct Packet_S2C_WorldCityBattleApply;
struct Packet_S2C_WorldCityBattleApplyInfo;
struct Packet_S2C_WorldCityBattleAttackWall;
struct Packet_S2C_WorldCityBattleFieldInfo;
struct Packet_S2C_WorldCityBattleOrderBuy;
struct Packet_S2C_WorldCityBattleOver;
// Held in a map by an i32 key, so packets with different keys stand side by side. Looking up a
// missing key with [] would add an empty packet; use find to ask whether one is there.
struct Packet_S2C_WorldCityBattlePlayer;
struct Packet_S2C_WorldCityBattlePlayerAlternate;
struct Packet_S2C_WorldCityBattleResult;
struct Packet_S2C_WorldCityBattleScourge;
struct Packet_S2C_WorldCityBattleStartCurTime;
struct Packet_S2C_WorldCityBetrayalMaster;
struct Packet_S2C_WorldCityCountDown;
struct Packet_S2C_WorldCityDispatchKillCD;
struct Packet_S2C_WorldCityEnter;
struct Packet_S2C_WorldCityErrInfo;
struct Packet_S2C_WorldCityInfo;
struct Packet_S2C_WorldCityIsStart;
struct Packet_S2C_WorldCityList;
struct Packet_S2C_WorldCityMasterChoose;
struct Packet_S2C_WorldCityMasterLost;
struct Packet_S2C_WorldCityMsg;
struct Packet_S2C_WorldCityOver;
// Its row names masterId as the one field to be set to 0. A new field that needs the same
// treatment must be added inside the parentheses of `only`.
struct Packet_S2C_WorldCityPlayerInfo;
struct Packet_S2C_WorldCityPlotList;
// The rule in its row is a chained assignment, which runs from right to left: masterId becomes 0
// first, then seconds takes that result. Both fields end at 0 and the rule mentions no other
// field.
struct Packet_S2C_WorldCityPrepare;
// Held in s_wordCityRankList, spelled without the l of world; a search for the usual prefix misses
// it.
struct Packet_S2C_WorldCityRankList;
struct Packet_S2C_WorldCityReserveArmyCreate;
struct Packet_S2C_WorldCityReserveArmyEdit;
// Held in s_worldCityReserveArmyInfo, although the packet is called a list. The packets for
// creating and editing a reserve army have members of their own.
struct Packet_S2C_WorldCityReserveArmyList;
struct Packet_S2C_WorldCityRewardGain;
// One type serves three members, s_worldCityTYReward, s_worldCityLHReward and s_worldCitySLReward.
// Each row has its own rule that sets rewardType to -1, so a change to that marker must be made in
// all three rows. Code that uses rewardType as an index has to rule out -1 first.
struct Packet_S2C_WorldCityRewardIndex;
struct Packet_S2C_WorldCityScourgeInfo;
struct Packet_S2C_WorldCityUpdateMasterPower;
struct Packet_S2C_WorldCityUsePlot;
// Kept by value in the vector s_worldCityBattleReports. Adding a report can move the others in
// memory, so no pointer or reference to one may be held across an insertion.
struct WorldCityBattleReport;
// A plain record, held in s_cityInfo. It is not the packet of almost the same name, which is held
// in s_worldCityInfo.
struct WorldCityInfo;
// Held in s_worldCityLeaveMsg as one vector for each i32 key, so the messages under a key stay in
// the order in which they were added.
struct WorldCityMsgInfo;
}  // namespace Protocol

// clang-format off
#define WORLD_CITY_MEMBERS(M) \
  M(s_isWordCityFirstPlay,            {},   kept,  u8) \
  M(s_isMyChangeLeaveMsg,             {},   kept,  u8) \
  M(s_isMasterLost,                   {},   kept,  u8) \
  M(s_isHasBattle,                    {},   kept,  u8) \
  M(s_worldCityIsShowMsg,             true, kept,  u8) \
  M(s_worldBattlePlayerStep,          {},   kept,  i32) \
  M(m_cityBattleSceneEnterLvl,        {},   fresh, i32) \
  M(s_SuddenResAddExp,                {},   kept,  i32) \
  M(s_worldCityPlayerInfo,            {},   only(it.masterId = 0), Protocol::Packet_S2C_WorldCityPlayerInfo) \
  M(s_worldCityMasterChoose,          {},   kept,  Protocol::Packet_S2C_WorldCityMasterChoose) \
  M(s_worldCityUpdateMasterPower,     {},   kept,  Protocol::Packet_S2C_WorldCityUpdateMasterPower) \
  M(s_worldCityAliveMater,            {},   kept,  Protocol::Packet_S2C_WorldCityAliveMaster) \
  M(s_worldCityCountDown,             {},   kept,  Protocol::Packet_S2C_WorldCityCountDown) \
  M(s_worldCityList,                  {},   kept,  Protocol::Packet_S2C_WorldCityList) \
  M(s_worldCityBaseInfo,              {},   kept,  Protocol::Packet_S2C_WorldCityBaseInfo) \
  M(s_worldCityArmyInfo,              {},   kept,  Protocol::Packet_S2C_WorldCityArmyInfo) \
  M(s_worldCityReserveArmyInfo,       {},   kept,  Protocol::Packet_S2C_WorldCityReserveArmyList) \
  M(s_worldCityFightBattleFieldInfo,  {},   kept,  Protocol::Packet_S2C_WorldCityBattleFieldInfo) \
  M(s_worldCityPlotlist,              {},   kept,  Protocol::Packet_S2C_WorldCityPlotList) \
  M(s_worldCityInfo,                  {},   kept,  Protocol::Packet_S2C_WorldCityInfo) \
  M(s_worldCityBattleApplyInfo,       {},   kept,  Protocol::Packet_S2C_WorldCityBattleApplyInfo) \
  M(s_worldCityEnter,                 {},   kept,  Protocol::Packet_S2C_WorldCityEnter) \
  M(s_worldCityMsg,                   {},   kept,  Protocol::Packet_S2C_WorldCityMsg) \
  M(s_worldBattleApplyRes,            {},   kept,  Protocol::Packet_S2C_WorldCityBattleApply) \
  M(s_worldCityArmyDismiss,           {},   kept,  Protocol::Packet_S2C_WorldCityArmyDismiss) \
  M(s_wordCityRankList,               {},   kept,  Protocol::Packet_S2C_WorldCityRankList) \
  M(s_worldCityBattleStartCurTime,    {},   kept,  Protocol::Packet_S2C_WorldCityBattleStartCurTime) \
  M(s_worldCityBattlePlayerAlternate, {},   kept,  Protocol::Packet_S2C_WorldCityBattlePlayerAlternate) \
  M(s_worldCityBattleResult,          {},   kept,  Protocol::Packet_S2C_WorldCityBattleResult) \
  M(s_worldCityBattleOver,            {},   kept,  Protocol::Packet_S2C_WorldCityBattleOver) \
  M(s_worldCityBattleAttackWall,      {},   kept,  Protocol::Packet_S2C_WorldCityBattleAttackWall) \
  M(s_worldCityArmyCreate,            {},   kept,  Protocol::Packet_S2C_WorldCityArmyCreate) \
  M(s_worldCityReserveArmyCreate,     {},   kept,  Protocol::Packet_S2C_WorldCityReserveArmyCreate) \
  M(s_worldCityDispatchKillCD,        {},   kept,  Protocol::Packet_S2C_WorldCityDispatchKillCD) \
  M(s_worldCityUsePlot,               {},   kept,  Protocol::Packet_S2C_WorldCityUsePlot) \
  M(s_worldCityAssizesCritical,       {},   kept,  Protocol::Packet_S2C_WorldCityAssizesCritical) \
  M(s_worldCityBattleOrderBuy,        {},   kept,  Protocol::Packet_S2C_WorldCityBattleOrderBuy) \
  M(s_worldCityBetrayalMaster,        {},   kept,  Protocol::Packet_S2C_WorldCityBetrayalMaster) \
  M(s_worldCityMasterLost,            {},   kept,  Protocol::Packet_S2C_WorldCityMasterLost) \
  M(s_worldCityReserveArmyEdit,       {},   kept,  Protocol::Packet_S2C_WorldCityReserveArmyEdit) \
  M(s_worldCityPrepare,               {},   only(it.seconds = it.masterId = 0), \
    Protocol::Packet_S2C_WorldCityPrepare) \
  M(s_worldCityIsStart,               {},   kept,  Protocol::Packet_S2C_WorldCityIsStart) \
  M(s_worldCityOver,                  {},   kept,  Protocol::Packet_S2C_WorldCityOver) \
  M(s_worldCityTYReward,              {},   only(it.rewardType = -1), Protocol::Packet_S2C_WorldCityRewardIndex) \
  M(s_worldCityLHReward,              {},   only(it.rewardType = -1), Protocol::Packet_S2C_WorldCityRewardIndex) \
  M(s_worldCitySLReward,              {},   only(it.rewardType = -1), Protocol::Packet_S2C_WorldCityRewardIndex) \
  M(s_worldCityRewardGain,            {},   kept,  Protocol::Packet_S2C_WorldCityRewardGain) \
  M(s_worldCityErrInfo,               {},   kept,  Protocol::Packet_S2C_WorldCityErrInfo) \
  M(s_worldCityScourgeInfo,           {},   kept,  Protocol::Packet_S2C_WorldCityScourgeInfo) \
  M(s_worldCityBattleScourge,         {},   kept,  Protocol::Packet_S2C_WorldCityBattleScourge) \
  M(s_worldCityBattleReports,         {},   kept,  std::vector<Protocol::WorldCityBattleReport>) \
  M(s_worldCityBattlePlayer,          {},   kept,  std::map<i32, Protocol::Packet_S2C_WorldCityBattlePlayer>) \
  M(s_worldCityLeaveMsg,              {},   kept,  std::map<i32, std::vector<Protocol::WorldCityMsgInfo>>) \
  M(s_cityInfo,                       {},   kept,  Protocol::WorldCityInfo)
// clang-format on

// The war for the cities of the world.
struct WorldCityStore {
  // The only row marked `fresh` is m_cityBattleSceneEnterLvl. An assignment inside `only(...)` is
  // shielded by its parentheses, so it stays one macro argument even if it gains a comma; the type
  // has no such shield and therefore comes last.
  WORLD_CITY_MEMBERS(DECLARE_MEMBER)
};
