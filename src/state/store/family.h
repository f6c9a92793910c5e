#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct Packet_S2C_BosomFriendBindGeneral;
struct Packet_S2C_BosomFriendBindGeneralNum;
struct Packet_S2C_BosomFriendDearWith;
struct Packet_S2C_BosomFriendFamousInfo;
struct Packet_S2C_BosomFriendInfo;
struct Packet_S2C_BosomFriendMarry;
struct Packet_S2C_BosomFriendMarryPromise;
struct Packet_S2C_BosomFriendNpcInfo;
struct Packet_S2C_BosomFriendNpcReward;
struct Packet_S2C_BosomFriendPersonalInfo;
struct Packet_S2C_BosomFriendRedFamousInfo;
struct Packet_S2C_BosomFriendSendWelcome;
struct Packet_S2C_BosomFriendSetWelcome;
struct Packet_S2C_BosomFriendSysInfo;
struct Packet_S2C_BosomFriendTalk;
struct Packet_S2C_BosomFriendWifeReset;
struct Packet_S2C_GeneralSchoolAwakeInfo;
struct Packet_S2C_GeneralSchoolAwakeTrain;
struct Packet_S2C_GeneralSchoolChildCreate;
struct Packet_S2C_GeneralSchoolChildHead;
struct Packet_S2C_GeneralSchoolChildInfo;
struct Packet_S2C_GeneralSchoolChildName;
struct Packet_S2C_GeneralSchoolChildOldInfo;
struct Packet_S2C_GeneralSchoolChildRename;
struct Packet_S2C_GeneralSchoolChildren;
struct Packet_S2C_GeneralSchoolProjectInfo;
struct Packet_S2C_GeneralSchoolProjectTrain;
struct Packet_S2C_GeneralSchoolRebuild;
}  // namespace Protocol

// clang-format off
#define FAMILY_MEMBERS(M) \
  M(g_autoTalking,               {},   kept,  u8) \
  M(g_autoTalkingCount,          {},   kept,  i32) \
  M(s_happyLevelUp,              {},   kept,  u8) \
  M(s_refreshFriendPersonalInfo, {},   fresh, u8) \
  M(isEndLoadShareNodeInfo,      {},   kept,  u8) \
  M(isShareNodeWeibo,            {},   kept,  u8) \
  M(isFirstLoadShareNode,        true, fresh, u8) \
  M(isFirstLoginBeaty,           {},   kept,  i32) \
  M(isHasNewChild,               {},   kept,  i32) \
  M(oneKeyFindStatus,            {},   fresh, i32) \
  M(oneKeyFindTimes,             {},   fresh, i32) \
  M(oneKeyTrainStatus,           {},   fresh, i32) \
  M(oneKeyTrainTimes,            {},   fresh, i32) \
  M(g_isShowbosomFriendInfo,     {},   kept,  i32) \
  M(isPregnancy,                 {},   kept,  i32) \
  M(upForceFlag,                 {},   kept,  i32) \
  M(bosomFriendInfo,             {},   kept,  Protocol::Packet_S2C_BosomFriendInfo) \
  M(bosomFriendSysInfo,          {},   kept,  Protocol::Packet_S2C_BosomFriendSysInfo) \
  M(bosomFriendNpcInfo,          {},   kept,  Protocol::Packet_S2C_BosomFriendNpcInfo) \
  M(bosomFriendPersonalInfo,     {},   kept,  Protocol::Packet_S2C_BosomFriendPersonalInfo) \
  M(bosomFriendTalk,             {},   kept,  Protocol::Packet_S2C_BosomFriendTalk) \
  M(bosomFriendNpcReward,        {},   kept,  Protocol::Packet_S2C_BosomFriendNpcReward) \
  M(bosomFriendFamousInfo,       {},   kept,  Protocol::Packet_S2C_BosomFriendFamousInfo) \
  M(bosomFriendDearWith,         {},   kept,  Protocol::Packet_S2C_BosomFriendDearWith) \
  M(generalSchoolChildren,       {},   kept,  Protocol::Packet_S2C_GeneralSchoolChildren) \
  M(generalSchoolProjectInfo,    {},   kept,  Protocol::Packet_S2C_GeneralSchoolProjectInfo) \
  M(preGeneralSchoolProjectInfo, {},   kept,  Protocol::Packet_S2C_GeneralSchoolProjectInfo) \
  M(generalSchoolProjectTrain,   {},   kept,  Protocol::Packet_S2C_GeneralSchoolProjectTrain) \
  M(generalSchollChildInfo,      {},   kept,  Protocol::Packet_S2C_GeneralSchoolChildInfo) \
  M(generalSchoolRebuild,        {},   kept,  Protocol::Packet_S2C_GeneralSchoolRebuild) \
  M(bosomFriendMarryPromise,     {},   kept,  Protocol::Packet_S2C_BosomFriendMarryPromise) \
  M(bosomFriendMarry,            {},   kept,  Protocol::Packet_S2C_BosomFriendMarry) \
  M(generalSchoolChildCreate,    {},   kept,  Protocol::Packet_S2C_GeneralSchoolChildCreate) \
  M(generalSchoolChildHead,      {},   kept,  Protocol::Packet_S2C_GeneralSchoolChildHead) \
  M(generalSchoolChildOldInfo,   {},   kept,  Protocol::Packet_S2C_GeneralSchoolChildOldInfo) \
  M(generalSchoolChildRename,    {},   kept,  Protocol::Packet_S2C_GeneralSchoolChildRename) \
  M(generalSchoolChildName,      {},   kept,  Protocol::Packet_S2C_GeneralSchoolChildName) \
  M(generalSchoolAwakeInfo,      {},   kept,  Protocol::Packet_S2C_GeneralSchoolAwakeInfo) \
  M(generalSchoolAwakeTrain,     {},   kept,  Protocol::Packet_S2C_GeneralSchoolAwakeTrain) \
  M(g_idAndLel,                  {},   kept,  std::map<std::string, i32>) \
  M(g_idAndExp,                  {},   kept,  std::map<std::string, i32>) \
  M(oneKeyIds,                   {},   fresh, std::vector<i32>) \
  M(oneKeyNeedtoTalkids,         {},   fresh, std::vector<i32>) \
  M(s_NpcIdAndHappyLv,           {},   kept,  std::map<i32, i32>) \
  M(s_idBosomFriendPersonalInfo, {},   fresh, std::map<i32, Protocol::Packet_S2C_BosomFriendPersonalInfo>) \
  M(shareNodeMap,                {},   kept,  std::map<i32, i32>) \
  M(s_bosomFriendBindGeneral,    {},   kept,  Protocol::Packet_S2C_BosomFriendBindGeneral) \
  M(s_bosomFriendBindGeneralNum, {},   kept,  Protocol::Packet_S2C_BosomFriendBindGeneralNum) \
  M(s_bosomFriendRedFamousInfo,  {},   kept,  Protocol::Packet_S2C_BosomFriendRedFamousInfo) \
  M(s_bosomFriendSendWelcome,    {},   kept,  Protocol::Packet_S2C_BosomFriendSendWelcome) \
  M(s_bosomFriendSetWelcome,     {},   kept,  Protocol::Packet_S2C_BosomFriendSetWelcome) \
  M(s_bosomFriendWifeReset,      {},   kept,  Protocol::Packet_S2C_BosomFriendWifeReset)
// clang-format on

// Beauties and children.
struct FamilyStore {
  FAMILY_MEMBERS(DECLARE_MEMBER)
};
