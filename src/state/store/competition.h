/*
 * Declares the state of two contests, the tournament and the competition, in one struct built from
 * the COMPETITION_MEMBERS table. Each row starts from an empty value and carries the rule kept, so
 * the table itself never asks for anything here to be emptied. Single packets sit beside four
 * vectors of packets, and code that refills a vector has to clear it first or the old entries stay
 * in front of the new ones. The status type is nested in the struct, unlike the packet types,
 * which live in Protocol.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// The capital T belongs to the name, and the s_tournamentCancelMatch row spells it the same way.
// C++ is case-sensitive, so a change here alone would declare another type and leave the row
// without one.
struct PackeT_S2C_TournamentCancelMatch;
// Gathered in the vector s_competitionBattleRecords, while the End packet has a single member of
// its own. Cheer history and fight players are split in the same way, but fight history is one
// plain packet.
struct Packet_S2C_CompetitionBattleRecord;
struct Packet_S2C_CompetitionBattleRecordEnd;
struct Packet_S2C_CompetitionCheerHistory;
struct Packet_S2C_CompetitionCheerHistoryEnd;
struct Packet_S2C_CompetitionCheerRes;
struct Packet_S2C_CompetitionCloseSignup;
struct Packet_S2C_CompetitionConfig;
struct Packet_S2C_CompetitionFightHistory;
struct Packet_S2C_CompetitionFightPair;
struct Packet_S2C_CompetitionFightPlayers;
struct Packet_S2C_CompetitionFightPlayersEnd;
// Held as a vector although s_competitionFightRes reads like a single result. It starts empty, so
// test for that before calling front() or back().
struct Packet_S2C_CompetitionFightRes;
struct Packet_S2C_CompetitionInspireRes;
struct Packet_S2C_CompetitionOpenSignup;
struct Packet_S2C_CompetitionOpponentNotice;
struct Packet_S2C_CompetitionRobAttackSideNotice;
struct Packet_S2C_CompetitionSaveRes;
// Held whole in s_competitionServerTime. The i32 s_competitionFixServerTimeDelta is a separate
// member that starts at 0, and nothing in the table updates one from the other.
struct Packet_S2C_CompetitionServerTime;
struct Packet_S2C_CompetitionSignupNum;
struct Packet_S2C_CompetitionSignupRes;
struct Packet_S2C_TournamentBattleResult;
struct Packet_S2C_TournamentEnterMatch;
// The type ends in Infors and its member in Infos, so a search for one spelling misses the other.
struct Packet_S2C_TournamentIntegralInfors;
struct Packet_S2C_TournamentIntegralNotify;
struct Packet_S2C_TournamentLoad;
struct Packet_S2C_TournamentLoadLog;
// Unlike the competition lists, this has one plain member between those for Begin and End.
// Assigning a second packet to it replaces the first.
struct Packet_S2C_TournamentLoadRank;
struct Packet_S2C_TournamentLoadRankBegin;
struct Packet_S2C_TournamentLoadRankEnd;
struct Packet_S2C_TournamentMatchNotify;
// Held in s_tournamentBattleResultNotify, which drops the My; s_tournamentBattleResult belongs to
// the other result type above.
struct Packet_S2C_TournamentMyBattleResultNotify;
struct Packet_S2C_TournamentReadyNotify;
struct Packet_S2C_TournamentSaveFormation;
struct Packet_S2C_TournamentStateNotify;
// Packt, without the e, is the name used by the s_tournamentUpdateFormation row too, so both
// places must change together.
struct Packt_S2C_TournamentUpdateFormation;
}  // namespace Protocol

// clang-format off
#define COMPETITION_MEMBERS(M) \
  M(s_tournamentLoadLog,              {},   kept,  Protocol::Packet_S2C_TournamentLoadLog) \
  M(s_tournamentLoadRankEnd,          {},   kept,  Protocol::Packet_S2C_TournamentLoadRankEnd) \
  M(s_tournamentLoadRank,             {},   kept,  Protocol::Packet_S2C_TournamentLoadRank) \
  M(s_tournamentLoadRankBegin,        {},   kept,  Protocol::Packet_S2C_TournamentLoadRankBegin) \
  M(s_tournamentCancelMatch,          {},   kept,  Protocol::PackeT_S2C_TournamentCancelMatch) \
  M(s_tournamentSaveFormation,        {},   kept,  Protocol::Packet_S2C_TournamentSaveFormation) \
  M(s_tournamentUpdateFormation,      {},   kept,  Protocol::Packt_S2C_TournamentUpdateFormation) \
  M(s_tournamentBattleResultNotify,   {},   kept,  Protocol::Packet_S2C_TournamentMyBattleResultNotify) \
  M(s_tournamentBattleResult,         {},   kept,  Protocol::Packet_S2C_TournamentBattleResult) \
  M(s_tournamentMatchNotify,          {},   kept,  Protocol::Packet_S2C_TournamentMatchNotify) \
  M(s_tournamentEnterMatch,           {},   kept,  Protocol::Packet_S2C_TournamentEnterMatch) \
  M(s_tournamentLoad,                 {},   kept,  Protocol::Packet_S2C_TournamentLoad) \
  M(s_tournamentStateNotify,          {},   kept,  Protocol::Packet_S2C_TournamentStateNotify) \
  M(s_tournamentReadyNotify,          {},   kept,  Protocol::Packet_S2C_TournamentReadyNotify) \
  M(s_tournamentIntegralNotify,       {},   kept,  Protocol::Packet_S2C_TournamentIntegralNotify) \
  M(s_tournamentIntegralInfos,        {},   kept,  Protocol::Packet_S2C_TournamentIntegralInfors) \
  M(s_competitionFixServerTimeDelta,  {},   kept,  i32) \
  M(s_competitionOpenSignup,          {},   kept,  Protocol::Packet_S2C_CompetitionOpenSignup) \
  M(s_competitionCloseSignup,         {},   kept,  Protocol::Packet_S2C_CompetitionCloseSignup) \
  M(s_competitionSignupRes,           {},   kept,  Protocol::Packet_S2C_CompetitionSignupRes) \
  M(s_competitionInspireRes,          {},   kept,  Protocol::Packet_S2C_CompetitionInspireRes) \
  M(s_competitionSaveRes,             {},   kept,  Protocol::Packet_S2C_CompetitionSaveRes) \
  M(s_competitionOpponentNotice,      {},   kept,  Protocol::Packet_S2C_CompetitionOpponentNotice) \
  M(s_competitionRobAttackSideNotice, {},   kept,  Protocol::Packet_S2C_CompetitionRobAttackSideNotice) \
  M(s_competitionCheerRes,            {},   kept,  Protocol::Packet_S2C_CompetitionCheerRes) \
  M(s_competitionFightPair,           {},   kept,  Protocol::Packet_S2C_CompetitionFightPair) \
  M(s_competitionFightPlayersEnd,     {},   kept,  Protocol::Packet_S2C_CompetitionFightPlayersEnd) \
  M(s_competitionFightHistory,        {},   kept,  Protocol::Packet_S2C_CompetitionFightHistory) \
  M(s_competitionCheerHistoryEnd,     {},   kept,  Protocol::Packet_S2C_CompetitionCheerHistoryEnd) \
  M(s_competitionSignupNum,           {},   kept,  Protocol::Packet_S2C_CompetitionSignupNum) \
  M(s_competitionServerTime,          {},   kept,  Protocol::Packet_S2C_CompetitionServerTime) \
  M(s_competitionConfig,              {},   kept,  Protocol::Packet_S2C_CompetitionConfig) \
  M(s_competitionBattleRecordsEnd,    {},   kept,  Protocol::Packet_S2C_CompetitionBattleRecordEnd) \
  M(s_competitionFightRes,            {},   kept,  std::vector<Protocol::Packet_S2C_CompetitionFightRes>) \
  M(s_competitionFightPlayers,        {},   kept,  std::vector<Protocol::Packet_S2C_CompetitionFightPlayers>) \
  M(s_competitionCheerHistory,        {},   kept,  std::vector<Protocol::Packet_S2C_CompetitionCheerHistory>) \
  M(s_competitionBattleRecords,       {},   kept,  std::vector<Protocol::Packet_S2C_CompetitionBattleRecord>) \
  M(s_competitionStatus,              {},   kept,  CompetitionStatus)
// clang-format on

// The tournament and the competition.
struct CompetitionStore {
  // Declared ahead of the table because its last row uses the bare name CompetitionStatus, which
  // is looked up inside the struct. The body has to be defined elsewhere as
  // CompetitionStore::CompetitionStatus.
  struct CompetitionStatus;
  // CompetitionStatus is still incomplete at this point, so DECLARE_MEMBER has to produce a form
  // that permits that, such as a static member or a reference. An ordinary data member held by
  // value would not compile.
  COMPETITION_MEMBERS(DECLARE_MEMBER)
};
