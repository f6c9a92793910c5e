/*
 * Keeps what the client knows of the athletics arena: a slot for each kind of answer, a few flags
 * and times, a map of report ids, and a status of a type that belongs to the store. The rows of
 * ARENA_MEMBERS are expanded in ArenaStore to declare the members and again through ALL_MEMBERS.
 * Only the last row, s_athleticsStatus, is marked fresh; the others are kept, so packets, times
 * and report ids outlive a reset that renews the status.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// Declared by name only, since the struct below just declares static members. To read a field of
// one of these, include the protocol header that defines it as well as this one.
struct Packet_S2C_AthleticsBattleData;
struct Packet_S2C_AthleticsBattleResult;
struct Packet_S2C_AthleticsBattleSaveList;
struct Packet_S2C_AthleticsBuyTimes;
struct Packet_S2C_AthleticsChallengePlayer;
struct Packet_S2C_AthleticsChangePlayer;
struct Packet_S2C_AthleticsCoolDown;
struct Packet_S2C_AthleticsExchangeItem;
struct Packet_S2C_AthleticsGetExchangedGeneral;
struct Packet_S2C_AthleticsGetIntegral;
struct Packet_S2C_AthleticsGetServerTime;
struct Packet_S2C_AthleticsSave;
struct Packet_S2C_AthleticsSelfRank;
struct Packet_S2C_AthleticsViewReward;
struct Packet_S2C_DrawReward;
struct Packet_S2C_GetAthleticsConfig;
struct Packet_S2C_GetAthleticsFightGeneral;
struct Packet_S2C_LoadAthleticsAchievementInfo;
struct Packet_S2C_LoadAthleticsInfo;
struct Packet_S2C_LoadAthleticsRank;
struct Packet_S2C_LoadAthleticsRankPlayerInfo;
struct Packet_S2C_RewardAthleticsAchievement;
}  // namespace Protocol

// clang-format off
#define ARENA_MEMBERS(M) \
  M(s_isAthleticsNeedSave,            {},   kept,  u8) \
  M(s_isAthleticsReportSending,       {},   kept,  u8) \
  M(s_rewardEndTimestamp,             {},   kept,  i32) \
  M(s_athleticsFixServerTimeDelta,    {},   kept,  i32) \
  M(s_athleticsPlayerReportIdNeedShow, {},   kept,  std::string) \
  M(s_getAthleticsConfig,             {},   kept,  Protocol::Packet_S2C_GetAthleticsConfig) \
  M(s_loadAthleticsInfo,              {},   kept,  Protocol::Packet_S2C_LoadAthleticsInfo) \
  M(s_athleticsViewReward,            {},   kept,  Protocol::Packet_S2C_AthleticsViewReward) \
  M(s_athleticsGetServerTime,         {},   kept,  Protocol::Packet_S2C_AthleticsGetServerTime) \
  M(s_athleticsGetIntegral,           {},   kept,  Protocol::Packet_S2C_AthleticsGetIntegral) \
  M(s_athleticsGetExchangedGeneral,   {},   kept,  Protocol::Packet_S2C_AthleticsGetExchangedGeneral) \
  M(s_loadAthleticsRankPlayerInfo,    {},   kept,  Protocol::Packet_S2C_LoadAthleticsRankPlayerInfo) \
  M(s_loadAthleticsRank,              {},   kept,  Protocol::Packet_S2C_LoadAthleticsRank) \
  M(s_athleticsChangePlayer,          {},   kept,  Protocol::Packet_S2C_AthleticsChangePlayer) \
  M(s_athleticsChallengePlayer,       {},   kept,  Protocol::Packet_S2C_AthleticsChallengePlayer) \
  M(s_AthleticsBuyTimes,              {},   kept,  Protocol::Packet_S2C_AthleticsBuyTimes) \
  M(s_athleticsCoolDown,              {},   kept,  Protocol::Packet_S2C_AthleticsCoolDown) \
  M(s_AthleticsBattleData,            {},   kept,  Protocol::Packet_S2C_AthleticsBattleData) \
  M(s_athleticsSave,                  {},   kept,  Protocol::Packet_S2C_AthleticsSave) \
  M(s_drawReward,                     {},   kept,  Protocol::Packet_S2C_DrawReward) \
  M(s_athleticsExchangeItem,          {},   kept,  Protocol::Packet_S2C_AthleticsExchangeItem) \
  M(s_athleticsSelfRank,              {},   kept,  Protocol::Packet_S2C_AthleticsSelfRank) \
  M(s_getAthleticsFightGeneral,       {},   kept,  Protocol::Packet_S2C_GetAthleticsFightGeneral) \
  M(s_athleticsBattleSaveList,        {},   kept,  Protocol::Packet_S2C_AthleticsBattleSaveList) \
  M(s_loadAthleticsAchievementInfo,   {},   kept,  Protocol::Packet_S2C_LoadAthleticsAchievementInfo) \
  M(s_rewardAthleticsAchievement,     {},   kept,  Protocol::Packet_S2C_RewardAthleticsAchievement) \
  M(s_athleticsBattleResult,          {},   kept,  Protocol::Packet_S2C_AthleticsBattleResult) \
  M(s_athleticsReportIdMap,           {},   kept,  std::map<std::string, std::string>) \
  M(s_athleticsStatus,                {},   fresh, AthleticsStatus)
// clang-format on

struct ArenaStore {
  // Has to come before the rows, because the last of them names this type. Declaring it inside the
  // struct makes it ArenaStore::AthleticsStatus, and a struct of the same name at global scope
  // would be another type. The row uses the short name, which is found at once in this scope; a
  // macro that expands the row elsewhere must work where that name can also be found, for instance
  // inside a class derived from this one.
  struct AthleticsStatus;
  // The two strings in s_athleticsReportIdMap add a comma to the type, so this row reaches the
  // macro with five arguments instead of four.
  ARENA_MEMBERS(DECLARE_MEMBER)
};
