/*
 * Keeps two sets of state side by side, one for the challenge cup and one for the king's cup, with
 * betting, waiting times, players and the battles of each round. Rounds from 32 down to 2 are
 * vectors, while the final is a single battle. A player is found by name in two steps: the
 * position map turns the name into a place, and the player map turns the place into the record.
 * Marks can differ between a row and its king's counterpart, so do not carry one over to the other
 * unchecked.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// Serves for both cups and for all rounds; the member that holds a battle says which cup and round
// it belongs to, apart from anything in the packet itself.
struct ChallengeBattleInfo;
struct ChallengerInfo;
struct ChipChallengeInfo;
struct Packet_S2C_AutoChipMoneyState;
struct Packet_S2C_ChipMoney;
struct Packet_S2C_DareChallenger;
struct Packet_S2C_EnterChallengeCup;
struct Packet_S2C_GetChallengeCupReward;
struct Packet_S2C_JoinChallengeCup;
struct Packet_S2C_RequestTop64;
}  // namespace Protocol

// clang-format off
#define CHALLENGE_CUP_MEMBERS(M) \
  M(isOutChallenge,              {},   kept,  u8) \
  M(isOutKingChallenge,          {},   kept,  u8) \
  M(isAutoRemind,                {},   kept,  u8) /* remind of the cup */ \
  M(isRemided,                   {},   kept,  u8) \
  M(hasKingReport,               {},   kept,  u8) \
  M(isFirstInKingReport,         {},   kept,  u8) \
  M(challengeChipStat,           {},   kept,  u8) /* phase of the betting */ \
  M(challengeKingChipStat,       {},   kept,  u8) \
  M(nativeCupBattle,             {},   fresh, u8) /* a bit a round */ \
  M(nativeKingCupBattle,         {},   fresh, u8) \
  M(isSeeReport,                 true, kept,  u8) \
  M(kingReportType,              -1,   kept,  i8) \
  M(kingCupStatus,               3,    fresh, i8) \
  M(challengeKingDarePos,        -1,   kept,  i8) \
  M(challengeDarePos,            -1,   kept,  i8) \
  M(challengeDareTime,           {},   fresh, i32) \
  M(challengeDareTimeStamp,      {},   kept,  i32) \
  M(challengeKingDareTime,       {},   fresh, i32) \
  M(challengeKingDareTimeStamp,  {},   kept,  i32) \
  M(challengeCupInfo,            {},   only(it.chips.clear()), Protocol::Packet_S2C_EnterChallengeCup) \
  M(challengeJoin,               {},   kept,  Protocol::Packet_S2C_JoinChallengeCup) \
  M(chipMoney,                   {},   kept,  Protocol::Packet_S2C_ChipMoney) \
  M(challengeDareChallenger,     {},   kept,  Protocol::Packet_S2C_DareChallenger) \
  M(challengeDareKingChallenger, {},   kept,  Protocol::Packet_S2C_DareChallenger) \
  M(challengeCupReward,          {},   kept,  Protocol::Packet_S2C_GetChallengeCupReward) \
  M(challengeCupKingReward,      {},   kept,  Protocol::Packet_S2C_GetChallengeCupReward) \
  M(g_autoChipMoneyState,        {},   kept,  Protocol::Packet_S2C_AutoChipMoneyState) \
  M(challengeTop64,              {},   only(it.entries.clear()), Protocol::Packet_S2C_RequestTop64) \
  M(challengeKingTop64,          {},   only(it.entries.clear()), Protocol::Packet_S2C_RequestTop64) \
  M(challengeCdTime,             {},   kept,  std::map<i32, i32>) \
  M(challengeKingCdTime,         {},   fresh, std::map<i32, i32>) \
  M(challengeCdTimeStamp,        {},   kept,  std::map<i32, i32>) \
  M(challengeKingCdTimeStamp,    {},   fresh, std::map<i32, i32>) \
  M(challengeBattles32,          {},   fresh, std::vector<Protocol::ChallengeBattleInfo>) \
  M(challengeBattles16,          {},   fresh, std::vector<Protocol::ChallengeBattleInfo>) \
  M(challengeBattles8,           {},   fresh, std::vector<Protocol::ChallengeBattleInfo>) \
  M(challengeBattles4,           {},   fresh, std::vector<Protocol::ChallengeBattleInfo>) \
  M(challengeBattles2,           {},   fresh, std::vector<Protocol::ChallengeBattleInfo>) \
  M(challengeKingBattles32,      {},   fresh, std::vector<Protocol::ChallengeBattleInfo>) \
  M(challengeKingBattles16,      {},   fresh, std::vector<Protocol::ChallengeBattleInfo>) \
  M(challengeKingBattles8,       {},   fresh, std::vector<Protocol::ChallengeBattleInfo>) \
  M(challengeKingBattles4,       {},   fresh, std::vector<Protocol::ChallengeBattleInfo>) \
  M(challengeKingBattles2,       {},   fresh, std::vector<Protocol::ChallengeBattleInfo>) \
  M(challengePlayers,            {},   freed, std::map<i32, Protocol::ChallengerInfo*>) /* by place */ \
  M(challengeKingPlayers,        {},   freed, std::map<i32, Protocol::ChallengerInfo*>) \
  M(challengePlayerPos,          {},   fresh, std::map<std::string, i32>) /* place by name */ \
  M(challengeKingPlayerPos,      {},   fresh, std::map<std::string, i32>) \
  M(challengeChipPlayers,        {},   fresh, std::map<std::string, Protocol::ChipChallengeInfo>) \
  M(challengeKingChipPlayers,    {},   fresh, std::map<std::string, Protocol::ChipChallengeInfo>) \
  M(kingreportId,                {},   kept,  i64) \
  M(challengeBattles1,           {},   only(it.level = 0), Protocol::ChallengeBattleInfo) /* the final */ \
  M(challengeKingBattles1,       {},   only(it.level = 0), Protocol::ChallengeBattleInfo) /* the final */
// clang-format on

// The challenge cup and the king's cup.
struct ChallengeCupStore {
  // A name that the position map puts at 12 leads to challengePlayers at key 12, so the two maps
  // have to be filled and emptied together. The player maps are marked freed because they hold raw
  // pointers. The final has no vector to empty, so its reset sets level to 0 and leaves its other
  // fields as they were. Dare positions start at -1, which keeps place 0 distinct from no place.
  // kingCupStatus starts at 3, so zero is not its resting value. The native flags use a bit a
  // round, and the six rounds kept here fit in their u8.
  CHALLENGE_CUP_MEMBERS(DECLARE_MEMBER)
};
