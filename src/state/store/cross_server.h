/*
 * Declares the state of four cross-server features in one struct: the world boss, the corps
 * battles, the plunder war and the instances. CROSS_SERVER_MEMBERS lists the members and
 * DECLARE_MEMBER turns each row into a declaration. Nearly all rows are kept, so a value from an
 * earlier round stays readable until code overwrites it. Two packets start from a function's
 * result instead of an empty value, one row resets two chosen fields, and one address has a rule
 * of its own.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// Held in s_crossServerCorpsOpenStu. The type speaks only of an activity, but in this struct it is
// tied to the corps battle.
struct Packet_S2C_ActivityDay;
// Held in s_crossServerCorpsInfoStu. Without the Stu the name is s_crossServerCorpsInfo, a
// different member of another type.
struct Packet_S2C_ActivityInfo;
// Result and ResultNotice are two types with a member each, so code that handles one has not
// updated the other.
struct Packet_S2C_CrossInstanceBattleResult;
struct Packet_S2C_CrossInstanceBattleResultNotice;
// The packet has its own member, and the personal, team and special rewards are three further maps
// from a string to an i32. Nothing in the table fills those maps from the packet. They are kept,
// so entries of an earlier battle remain until erased, and reading a missing key with operator[]
// adds it with 0.
struct Packet_S2C_CrossInstanceBattleReward;
// Separate from the world boss packet of the same ending. Its row opens the table, apart from the
// other instance rows, which come near the end.
struct Packet_S2C_CrossInstanceBuyTimes;
struct Packet_S2C_CrossInstanceEnterError;
// Its rule is a pair of statements: enterReady becomes 0 and matchResult becomes -1, while fields
// it does not name are left alone. The -1 keeps a cleared result apart from a result of 0. The two
// statements are parted by a semicolon inside the parentheses of only(), so they still form one
// macro argument.
struct Packet_S2C_CrossInstanceInfo;
struct Packet_S2C_CrossInstanceLookup;
struct Packet_S2C_CrossInstanceMatching;
struct Packet_S2C_CrossInstancePlayerInfo;
// Collected in a vector, as are the players of all corps. The single s_crossServerCorpsInfo uses
// the type without All, so the two are not interchangeable.
struct Packet_S2C_CrossServerAllCorpsInfo;
struct Packet_S2C_CrossServerAllCorpsPlayerInfo;
struct Packet_S2C_CrossServerCorpsBattleChallenger;
struct Packet_S2C_CrossServerCorpsBattleDownTime;
// Also a vector, s_crossServerCorpsBattlePlayerInfo, whereas s_crossServerCorpsPlayerInfo is one
// packet of a type without Battle in its name.
struct Packet_S2C_CrossServerCorpsBattlePlayerInfo;
struct Packet_S2C_CrossServerCorpsBattleRank;
struct Packet_S2C_CrossServerCorpsBattleResult;
// Starts from noCorpsRewardYet() rather than {}, so a blank packet is not the mark of a reward
// that has not come. That function must be visible wherever the starting values are expanded. The
// row is kept, so the table does not bring this starting value back once a reward is stored.
struct Packet_S2C_CrossServerCorpsBattleReward;
struct Packet_S2C_CrossServerCorpsBattleTitle;
struct Packet_S2C_CrossServerCorpsCdInfo;
struct Packet_S2C_CrossServerCorpsDiss;
struct Packet_S2C_CrossServerCorpsInfo;
// One packet in s_crossServerCorpsMatchInfo, while MatchList below is the element type of a
// vector. Despite its name, each MatchList packet is one entry of that vector.
struct Packet_S2C_CrossServerCorpsMatchInfo;
struct Packet_S2C_CrossServerCorpsMatchList;
struct Packet_S2C_CrossServerCorpsOther;
struct Packet_S2C_CrossServerCorpsPlayerInfo;
struct Packet_S2C_CrossServerCorpsPlayerLeave;
// A player's state has a member separate from PlayerInfo and PlayerLeave. Storing a leave packet
// changes neither of the others, so the code that handles it must bring them in line.
struct Packet_S2C_CrossServerCorpsPlayerState;
struct Packet_S2C_CrossServerCorpsRecord;
struct Packet_S2C_CrossServerPlunderWarApplyRes;
// The plunder war has three outcome types with similar names: BattleRes, FightResult and
// PlunderRes. Each has its own member, named after the type, so take the ending from the packet at
// hand.
struct Packet_S2C_CrossServerPlunderWarBattleRes;
struct Packet_S2C_CrossServerPlunderWarBattleStart;
struct Packet_S2C_CrossServerPlunderWarCancelApply;
struct Packet_S2C_CrossServerPlunderWarChangeReward;
struct Packet_S2C_CrossServerPlunderWarFightResult;
struct Packet_S2C_CrossServerPlunderWarFrozenPlayer;
struct Packet_S2C_CrossServerPlunderWarGetServerTimer;
struct Packet_S2C_CrossServerPlunderWarJoinBattle;
struct Packet_S2C_CrossServerPlunderWarLoadBattleRank;
struct Packet_S2C_CrossServerPlunderWarLoadChallengeNum;
struct Packet_S2C_CrossServerPlunderWarLoadPlunderTimes;
struct Packet_S2C_CrossServerPlunderWarLoadWarHistory;
// Held in s_crossServerPlunderWarWeekCreditRank, without the Load that the type has. The battle
// rank keeps the Load in both names.
struct Packet_S2C_CrossServerPlunderWarLoadWeekCreditRank;
struct Packet_S2C_CrossServerPlunderWarNewJoinPlayer;
struct Packet_S2C_CrossServerPlunderWarPlunderRes;
struct Packet_S2C_CrossServerPlunderWarReachEndPlayers;
struct Packet_S2C_CrossServerPlunderWarReleaseSkill;
// ResState and ResUpdate are stored side by side. An update does not alter the stored state unless
// the code that receives it does so.
struct Packet_S2C_CrossServerPlunderWarResState;
struct Packet_S2C_CrossServerPlunderWarResUpdate;
// Its row runs over two physical lines. The backslash after kept joins them, and with nothing
// behind it but the line end; a space there can break the joining on some compilers.
struct Packet_S2C_CrossServerPlunderWarResourceAttention;
struct Packet_S2C_CrossServerPlunderWarSendAllPlayer;
// Move list, wait list and all players are three separate snapshots. A player who passes from one
// to another has to be updated in each by the handling code.
struct Packet_S2C_CrossServerPlunderWarSendMoveList;
struct Packet_S2C_CrossServerPlunderWarSendSkillPlayer;
struct Packet_S2C_CrossServerPlunderWarSendWaitList;
struct Packet_S2C_CrossServerPlunderWarSendWeekReward;
// Not to be mixed up with Status in the next declaration: State starts empty, Status from a
// function.
struct Packet_S2C_CrossServerPlunderWarState;
// Starts from noPlunderStatusYet(), which lets code tell a status that has not arrived from one
// whose fields happen to be zero. Anything that tests for the missing status should agree with
// what that function returns. As the row is kept, the marker is gone after the first stored
// status.
struct Packet_S2C_CrossServerPlunderWarStatus;
struct Packet_S2C_CrossServerPlunderWarSynCredit;
struct Packet_S2C_CrossServerPlunderWarTakeReward;
struct Packet_S2C_CrossServerPlunderWarUpdateName;
struct Packet_S2C_CrossServerWorldBossAchieveReward;
// The i32 s_WorldBossIsAotuBattle is a separate member with its own spelling. It starts at 0 and
// is not changed by storing this packet.
struct Packet_S2C_CrossServerWorldBossAutoAttack;
struct Packet_S2C_CrossServerWorldBossBattle;
struct Packet_S2C_CrossServerWorldBossBuyTimes;
struct Packet_S2C_CrossServerWorldBossInfo;
struct Packet_S2C_CrossServerWorldBossPlayerInfo;
struct Packet_S2C_CrossServerWorldBossRankInfo;
// Unlike the plunder war status, this one starts from {}, so the packet alone may not show whether
// a status has come in.
struct Packet_S2C_CrossServerWorldBossStatus;
}  // namespace Protocol

// clang-format off
#define CROSS_SERVER_MEMBERS(M) \
  M(s_crossInstanceBuyTimes,          {},   kept,  Protocol::Packet_S2C_CrossInstanceBuyTimes) \
  M(s_crossServerWorldBossNeedShowTip, true, kept,  u8) \
  M(s_WorldBossIsAotuBattle,          {},   kept,  i32) \
  M(s_crossServerWorldBossStatus,     {},   kept,  Protocol::Packet_S2C_CrossServerWorldBossStatus) \
  M(s_crossServerWorldBossInfo,       {},   kept,  Protocol::Packet_S2C_CrossServerWorldBossInfo) \
  M(s_crossServerWorldBossBattle,     {},   kept,  Protocol::Packet_S2C_CrossServerWorldBossBattle) \
  M(s_crossServerWorldBossRankInfo,   {},   kept,  Protocol::Packet_S2C_CrossServerWorldBossRankInfo) \
  M(s_crossServerWorldBossPlayerInfo, {},   kept,  Protocol::Packet_S2C_CrossServerWorldBossPlayerInfo) \
  M(s_crossServerWorldBossBuyTimes,   {},   kept,  Protocol::Packet_S2C_CrossServerWorldBossBuyTimes) \
  M(s_crossServerWorldBossAutoAttack, {},   kept,  Protocol::Packet_S2C_CrossServerWorldBossAutoAttack) \
  M(s_crossServerWorldBossAchieveReward, {},   kept,  Protocol::Packet_S2C_CrossServerWorldBossAchieveReward) \
  M(s_crossServerCorpsPlayerState,    {},   kept,  Protocol::Packet_S2C_CrossServerCorpsPlayerState) \
  M(s_crossServerCorpsInfo,           {},   kept,  Protocol::Packet_S2C_CrossServerCorpsInfo) \
  M(s_crossServerCorpsDiss,           {},   kept,  Protocol::Packet_S2C_CrossServerCorpsDiss) \
  M(s_crossServerCorpsRecord,         {},   kept,  Protocol::Packet_S2C_CrossServerCorpsRecord) \
  M(s_crossServerCorpsPlayerInfo,     {},   kept,  Protocol::Packet_S2C_CrossServerCorpsPlayerInfo) \
  M(s_crossServerCorpsPlayerLeave,    {},   kept,  Protocol::Packet_S2C_CrossServerCorpsPlayerLeave) \
  M(s_crossServerCorpsMatchInfo,      {},   kept,  Protocol::Packet_S2C_CrossServerCorpsMatchInfo) \
  M(s_crossServerCorpsBattleTitle,    {},   kept,  Protocol::Packet_S2C_CrossServerCorpsBattleTitle) \
  M(s_crossServerCorpsBattleChallenger, {},   kept,  Protocol::Packet_S2C_CrossServerCorpsBattleChallenger) \
  M(s_crossServerCorpsBattleResult,   {},   kept,  Protocol::Packet_S2C_CrossServerCorpsBattleResult) \
  M(s_crossServerCorpsBattleRank,     {},   kept,  Protocol::Packet_S2C_CrossServerCorpsBattleRank) \
  M(s_crossServerCorpsCdInfo,         {},   kept,  Protocol::Packet_S2C_CrossServerCorpsCdInfo) \
  M(s_crossServerCorpsBattleDownTime, {},   kept,  Protocol::Packet_S2C_CrossServerCorpsBattleDownTime) \
  M(s_crossServerCorpsBattleReward,   noCorpsRewardYet(), kept, Protocol::Packet_S2C_CrossServerCorpsBattleReward) \
  M(s_crossServerCorpsOther,          {},   kept,  Protocol::Packet_S2C_CrossServerCorpsOther) \
  M(s_crossServerAllCorpsInfo,        {},   kept,  std::vector<Protocol::Packet_S2C_CrossServerAllCorpsInfo>) \
  M(s_crossServerAllCorpsPlayerInfo,  {},   kept,  std::vector<Protocol::Packet_S2C_CrossServerAllCorpsPlayerInfo>) \
  M(s_crossServerCorpsMatchList,      {},   kept,  std::vector<Protocol::Packet_S2C_CrossServerCorpsMatchList>) \
  M(s_crossServerCorpsBattlePlayerInfo, {},   kept,  \
    std::vector<Protocol::Packet_S2C_CrossServerCorpsBattlePlayerInfo>) \
  M(s_crossServerPlunderNeedShowTip,  true, kept,  u8) \
  M(s_crossServerPlunderWarApplyRes,  {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarApplyRes) \
  M(s_crossServerPlunderWarSendAllPlayer, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarSendAllPlayer) \
  M(s_crossServerPlunderWarSendWaitList, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarSendWaitList) \
  M(s_crossServerPlunderWarSendMoveList, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarSendMoveList) \
  M(s_crossServerPlunderWarBattleRes, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarBattleRes) \
  M(s_crossServerPlunderWarPlunderRes, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarPlunderRes) \
  M(s_crossServerPlunderWarResourceAttention, {},   kept,  \
    Protocol::Packet_S2C_CrossServerPlunderWarResourceAttention) \
  M(s_crossServerPlunderWarStatus,    noPlunderStatusYet(), kept, \
    Protocol::Packet_S2C_CrossServerPlunderWarStatus) \
  M(s_crossServerPlunderWarJoinBattle, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarJoinBattle) \
  M(s_crossServerPlunderWarReleaseSkill, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarReleaseSkill) \
  M(s_crossServerPlunderWarLoadBattleRank, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarLoadBattleRank) \
  M(s_crossServerPlunderWarFightResult, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarFightResult) \
  M(s_crossServerPlunderWarChangeReward, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarChangeReward) \
  M(s_crossServerPlunderWarLoadChallengeNum, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarLoadChallengeNum) \
  M(s_crossServerPlunderWarLoadWarHistory, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarLoadWarHistory) \
  M(s_crossServerPlunderWarCancelApply, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarCancelApply) \
  M(s_crossServerPlunderWarWeekCreditRank, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarLoadWeekCreditRank) \
  M(s_crossServerPlunderWarSendWeekReward, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarSendWeekReward) \
  M(s_crossServerPlunderWarState,     {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarState) \
  M(s_crossServerPlunderWarNewJoinPlayer, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarNewJoinPlayer) \
  M(s_crossServerPlunderWarLoadPlunderTimes, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarLoadPlunderTimes) \
  M(s_crossServerPlunderWarTakeReward, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarTakeReward) \
  M(s_crossServerPlunderWarSynCredit, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarSynCredit) \
  M(s_crossServerPlunderWarGetServerTimer, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarGetServerTimer) \
  M(s_crossServerPlunderWarReachEndPlayers, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarReachEndPlayers) \
  M(s_crossServerPlunderWarBattleStart, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarBattleStart) \
  M(s_crossServerPlunderWarSendSkillPlayer, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarSendSkillPlayer) \
  M(s_crossServerPlunderWarUpdateName, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarUpdateName) \
  M(s_crossServerPlunderWarResUpdate, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarResUpdate) \
  M(s_crossServerPlunderWarResState,  {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarResState) \
  M(s_crossServerPlunderWarFrozenPlayer, {},   kept,  Protocol::Packet_S2C_CrossServerPlunderWarFrozenPlayer) \
  M(s_crossInstanceMatching,          {},   kept,  Protocol::Packet_S2C_CrossInstanceMatching) \
  M(s_crossInstancePlayerInfo,        {},   kept,  Protocol::Packet_S2C_CrossInstancePlayerInfo) \
  M(s_crossInstanceInfo,              {},   only(it.enterReady = 0; it.matchResult = -1), \
    Protocol::Packet_S2C_CrossInstanceInfo) \
  M(s_crossInstanceEnterError,        {},   kept,  Protocol::Packet_S2C_CrossInstanceEnterError) \
  M(s_crossInstanceLookup,            {},   kept,  Protocol::Packet_S2C_CrossInstanceLookup) \
  M(s_crossInstanceBattleResult,      {},   kept,  Protocol::Packet_S2C_CrossInstanceBattleResult) \
  M(s_crossInstanceBattleResultNotice, {},   kept,  Protocol::Packet_S2C_CrossInstanceBattleResultNotice) \
  M(s_crossInstanceBattleReward,      {},   kept,  Protocol::Packet_S2C_CrossInstanceBattleReward) \
  M(s_crossInstancePersonalReward,    {},   kept,  std::map<std::string, i32>) \
  M(s_crossInstanceTeamReward,        {},   kept,  std::map<std::string, i32>) \
  M(s_crossInstanceSpecialReward,     {},   kept,  std::map<std::string, i32>) \
  M(gameServerCorpsBattleAddress,     {},   lasts, std::string) \
  M(s_crossServerCorpsOpenStu,        {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_crossServerCorpsInfoStu,        {},   kept,  Protocol::Packet_S2C_ActivityInfo)
// clang-format on

// World boss, guild war, plunder war and stages across servers.
struct CrossServerStore {
  // gameServerCorpsBattleAddress is the only row with the rule lasts, a token distinct from kept,
  // so do not merge the two without checking how each is expanded. The two NeedShowTip flags start
  // as true, stored as 1 in a u8; being kept, a flag set to 0 once the tip was shown is not raised
  // again by the table. A row added at the end needs a backslash on the row before it, or the
  // table stops early and the new row becomes stray code.
  CROSS_SERVER_MEMBERS(DECLARE_MEMBER)
};
