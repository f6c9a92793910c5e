/*
 * Declares the state of the city defence battle as one struct whose members come from a macro
 * table. Each row of CITY_DEFENSE_MEMBERS gives a name, a starting value, a reset rule and a type,
 * and the struct hands DECLARE_MEMBER to the table to turn rows into declarations. Since the row
 * macro is a parameter, other code can expand the same rows for another purpose and stay in step
 * with the struct. A new member therefore needs one row, plus a forward declaration if its type is
 * new here.
 */
#pragma once

#include "state/store/rows.h"

// Stands outside Protocol because the s_cityBattleMoveCDTimes row names it without a prefix. The
// type has a small t in CDtimes and the member a capital one, so the two spellings are not
// interchangeable.
struct CityBattleCDtimes;

namespace Protocol {
// A declaration without a body is enough to name a type in the table. Code that reads a field,
// copies a packet or takes its size needs the full definition as well.
struct Packet_S2C_CityDefenseBattleChallengeNum;
struct Packet_S2C_CityDefenseBattleChangeRewardRes;
struct Packet_S2C_CityDefenseBattleChangeShapeRes;
struct Packet_S2C_CityDefenseBattleCreditCoinUpdated;
struct Packet_S2C_CityDefenseBattleDrawRewardOnce;
struct Packet_S2C_CityDefenseBattleEndWinningStreak;
// Held in s_cityBattleExEtchSuc, while the resource exchange below goes to
// s_cityBattleResourceRes; neither member name contains the word Exchange.
struct Packet_S2C_CityDefenseBattleExchangeEtchedRes;
struct Packet_S2C_CityDefenseBattleExchangeResourceRes;
struct Packet_S2C_CityDefenseBattleField;
// Backs two rows: s_cityBattleFightRes holds one result and s_cityBattleMyBattles a list of them.
// They are separate members, so writing the first adds nothing to the list.
struct Packet_S2C_CityDefenseBattleFightResult;
struct Packet_S2C_CityDefenseBattleFinalResult;
struct Packet_S2C_CityDefenseBattleFormation;
struct Packet_S2C_CityDefenseBattleGateUpdated;
struct Packet_S2C_CityDefenseBattleMoveResponse;
struct Packet_S2C_CityDefenseBattleMoveToEnemyCampResponse;
struct Packet_S2C_CityDefenseBattleMoveToGateResponse;
// Held in s_cityBattleFightRobberRes, so the member says fight where the type says move. It is
// unrelated in type to s_cityBattleFightRes.
struct Packet_S2C_CityDefenseBattleMoveToRobberResponse;
struct Packet_S2C_CityDefenseBattleNameChange;
struct Packet_S2C_CityDefenseBattleReturnCampResponse;
struct Packet_S2C_CityDefenseBattleRobberStatus;
struct Packet_S2C_CityDefenseBattleShowCredit;
struct Packet_S2C_CityDefenseBattleSignupStatus;
struct Packet_S2C_CityDefenseBattleSituation;
// State and Status are two types with two members, s_cityDefenseBattleState and
// s_cityDefenseBattleStatus. Check the ending when picking one.
struct Packet_S2C_CityDefenseBattleState;
struct Packet_S2C_CityDefenseBattleStatus;
struct Packet_S2C_CityDefenseBattleTakeRewardRes;
struct Packet_S2C_CityDefenseBattleTotalCreditRank;
// Its row is the one in this table whose rule is not kept: it clears players and names no other
// field. Where that rule is expanded, the full type must be known and players must have a clear().
struct Packet_S2C_CityDefenseBattleWaitList;
struct Packet_S2C_CityDefenseBattleWeekCreditRank;
struct Packet_S2C_CityDefenseBattleWinningStreak;
struct Packet_S2C_CityGetSkinGift;
struct Packet_S2C_CitySkinAdd;
struct Packet_S2C_CitySkinInfo;
}  // namespace Protocol

// clang-format off
#define CITY_DEFENSE_MEMBERS(M) \
  M(s_cityBattleIsIn,                 {},   kept,  u8) \
  M(s_preCityBattleChangeReward,      {},   kept,  i32) \
  M(s_cityDefenseBattleSignupStatus,  {},   kept,  Protocol::Packet_S2C_CityDefenseBattleSignupStatus) \
  M(s_cityDefenseBattleStatus,        {},   kept,  Protocol::Packet_S2C_CityDefenseBattleStatus) \
  M(s_cityBattleWaitPlayerList,       {},   only(it.players.clear()), \
    Protocol::Packet_S2C_CityDefenseBattleWaitList) \
  M(s_cityBattleFormation,            {},   kept,  Protocol::Packet_S2C_CityDefenseBattleFormation) \
  M(s_cityBattleField,                {},   kept,  Protocol::Packet_S2C_CityDefenseBattleField) \
  M(s_cityBattleMoveResponse,         {},   kept,  Protocol::Packet_S2C_CityDefenseBattleMoveResponse) \
  M(s_cityBattleSituationInfo,        {},   kept,  Protocol::Packet_S2C_CityDefenseBattleSituation) \
  M(s_cityBattleReturnCampRes,        {},   kept,  Protocol::Packet_S2C_CityDefenseBattleReturnCampResponse) \
  M(s_cityBattleChangeShapeRes,       {},   kept,  Protocol::Packet_S2C_CityDefenseBattleChangeShapeRes) \
  M(s_cityBattleFightRes,             {},   kept,  Protocol::Packet_S2C_CityDefenseBattleFightResult) \
  M(s_cityBattleFightRobberRes,       {},   kept,  Protocol::Packet_S2C_CityDefenseBattleMoveToRobberResponse) \
  M(s_cityBattleRobberStatus,         {},   kept,  Protocol::Packet_S2C_CityDefenseBattleRobberStatus) \
  M(s_cityBattleMoveToGateRes,        {},   kept,  Protocol::Packet_S2C_CityDefenseBattleMoveToGateResponse) \
  M(s_cityCoinUpdated,                {},   kept,  Protocol::Packet_S2C_CityDefenseBattleCreditCoinUpdated) \
  M(s_cityBattleMoveCampRes,          {},   kept,  Protocol::Packet_S2C_CityDefenseBattleMoveToEnemyCampResponse) \
  M(s_cityBattleShowCredit,           {},   kept,  Protocol::Packet_S2C_CityDefenseBattleShowCredit) \
  M(s_cityBattleExEtchSuc,            {},   kept,  Protocol::Packet_S2C_CityDefenseBattleExchangeEtchedRes) \
  M(s_cityBattleChallengeNum,         {},   kept,  Protocol::Packet_S2C_CityDefenseBattleChallengeNum) \
  M(s_cityBattleResourceRes,          {},   kept,  Protocol::Packet_S2C_CityDefenseBattleExchangeResourceRes) \
  M(s_cityBattleResult,               {},   kept,  Protocol::Packet_S2C_CityDefenseBattleFinalResult) \
  M(s_winningStreak,                  {},   kept,  Protocol::Packet_S2C_CityDefenseBattleWinningStreak) \
  M(s_endWinningStreak,               {},   kept,  Protocol::Packet_S2C_CityDefenseBattleEndWinningStreak) \
  M(s_cityBattleChangeRewardRes,      {},   kept,  Protocol::Packet_S2C_CityDefenseBattleChangeRewardRes) \
  M(s_cityBattleWeekRank,             {},   kept,  Protocol::Packet_S2C_CityDefenseBattleWeekCreditRank) \
  M(s_cityBattleTotalRank,            {},   kept,  Protocol::Packet_S2C_CityDefenseBattleTotalCreditRank) \
  M(s_cityBattleGateUpdate,           {},   kept,  Protocol::Packet_S2C_CityDefenseBattleGateUpdated) \
  M(s_cityBattleTakeRewardRes,        {},   kept,  Protocol::Packet_S2C_CityDefenseBattleTakeRewardRes) \
  M(s_citySkinInfo,                   {},   kept,  Protocol::Packet_S2C_CitySkinInfo) \
  M(s_cityGetSkinGift,                {},   kept,  Protocol::Packet_S2C_CityGetSkinGift) \
  M(s_citySkinAdd,                    {},   kept,  Protocol::Packet_S2C_CitySkinAdd) \
  M(s_cityDefenseBattleDrawRewardOnce, {},   kept,  Protocol::Packet_S2C_CityDefenseBattleDrawRewardOnce) \
  M(s_cityDefenseBattleNameChange,    {},   kept,  Protocol::Packet_S2C_CityDefenseBattleNameChange) \
  M(s_cityDefenseBattleState,         {},   kept,  Protocol::Packet_S2C_CityDefenseBattleState) \
  M(s_cityBattleIsRobberAlive,        {},   kept,  std::map<std::string, bool>) \
  M(s_cityBattleHealth,               {},   kept,  std::map<i32, i32>) \
  M(s_cityBattleMyBattles,            {},   kept,  std::list<Protocol::Packet_S2C_CityDefenseBattleFightResult>) \
  M(s_cityBattleMoveCDTimes,          {},   kept,  CityBattleCDtimes)
// clang-format on

// The city defence battle.
struct CityDefenseStore {
  // The two map rows have a bare comma in their type, and the preprocessor splits arguments there:
  // std::map<i32, i32> arrives as two pieces, giving that row five arguments instead of four. The
  // row macro must therefore gather the type as a variable tail, and the type has to stay the last
  // entry of a row.
  CITY_DEFENSE_MEMBERS(DECLARE_MEMBER)
};
