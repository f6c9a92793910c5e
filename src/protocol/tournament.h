#pragma once

// The matchmade tournament.

#include "protocol/wire.h"

namespace Protocol {

// A row of the rank list.
struct TournamentPlayer {
  i16 rank{};
  u32 rankValue{};
  Str<30> serverCode;
  Str<48> server;
  u64 playerId{};
  Str<36> name;
  u16 level{};
  u16 country{};
  u32 power{};
  void wire(auto& io) { io(rank, rankValue, serverCode, server, playerId, name, level, country, power); }
};

// A general who fought in a match.
struct TournamentResultGeneral {
  u32 generalId{};
  u32 skinId{};
  u16 position{};
  void wire(auto& io) { io(generalId, skinId, position); }
};

// One side of a finished match.
struct TournamentPlayerResult {
  u64 playerId{};
  Str<36> name;
  Str<30> serverCode;
  Str<48> server;
  std::array<u32, 4> values{};  // level, power, rank, and one that is not shown
  std::array<TournamentResultGeneral, 5> generals{};
  void wire(auto& io) { io(playerId, name, serverCode, server, values, generals); }
};

// A general of the opponent.
struct TournamentGeneral {
  u32 generalId{};
  u16 generalValue{};
  u16 generalLevel{};
  void wire(auto& io) { io(generalId, generalValue, generalLevel); }
};

// A past match.
struct TournamentLog {
  Str<48> server;
  Str<36> name;  // the opponent
  u16 level{};
  i32 change1{};
  i32 change2{};
  u16 win{};
  u64 battleId{};
  u32 logTime{};
  void wire(auto& io) { io(server, name, level, change1, change2, win, battleId, logTime); }
};

// The player's standing.
struct Packet_S2C_TournamentLoad : Answer<Packet_S2C_TournamentLoad, 8002> {
  u32 loadValue1{};
  u32 endTime{};  // server time
  i16 rank{};
  u32 rankValue{};
  u32 integral{};
  u32 limitCount{};
  u32 matchCount0{};
  u32 matchCount1{};
  std::vector<u32> claimedMatchIdents;
  void wire(auto& io) {
    io(loadValue1, endTime, rank, rankValue, integral, limitCount, matchCount0, matchCount1,
       list16(claimedMatchIdents));
  }
};

// The search for an opponent began.
struct Packet_S2C_TournamentEnterMatch : Answer<Packet_S2C_TournamentEnterMatch, 8004> {
  u8 result{};
  u32 enterValue{};
  void wire(auto& io) { io(result, enterValue); }
};

// An opponent was found.
struct Packet_S2C_TournamentMatchNotify : Answer<Packet_S2C_TournamentMatchNotify, 8006> {
  u16 matchValue1{};
  u16 matchValue2{};
  Str<30> serverName;
  Str<48> guildName;
  u64 playerId{};
  Str<36> playerName;
  u16 level{};
  u16 matchValue3{};
  u32 matchValue4{};
  u16 matchValue5{};
  u32 matchValue6{};
  u32 matchValue7{};
  std::vector<TournamentGeneral> generals;
  void wire(auto& io) {
    io(matchValue1, matchValue2, serverName, guildName, playerId, playerName, level, matchValue3, matchValue4,
       matchValue5, matchValue6, matchValue7, list16(generals));
  }
};

// A finished match.
struct Packet_S2C_TournamentBattleResult : Answer<Packet_S2C_TournamentBattleResult, 8008> {
  u16 resultCode{};
  TournamentPlayerResult resultA;
  TournamentPlayerResult resultB;
  u64 battleId{};
  Str<60> reportHost;
  void wire(auto& io) { io(resultCode, resultA, resultB, battleId, reportHost); }
};

// What the match changed for the player.
struct Packet_S2C_TournamentMyBattleResultNotify : Answer<Packet_S2C_TournamentMyBattleResultNotify, 8010> {
  u32 notifyValue1{};
  u32 notifyValue2{};
  u32 matchCount0{};
  u32 matchCount1{};
  void wire(auto& io) { io(notifyValue1, notifyValue2, matchCount0, matchCount1); }
};

// The formation was changed.
struct Packt_S2C_TournamentUpdateFormation : Answer<Packt_S2C_TournamentUpdateFormation, 8012> {
  u16 result{};
  void wire(auto& io) { io(result); }
};

// The search was called off.
struct PackeT_S2C_TournamentCancelMatch : Answer<PackeT_S2C_TournamentCancelMatch, 8014> {
  u16 result{};
  void wire(auto& io) { io(result); }
};

// The formation was saved.
struct Packet_S2C_TournamentSaveFormation : Answer<Packet_S2C_TournamentSaveFormation, 8016> {
  u16 result{};
  void wire(auto& io) { io(result); }
};

// Opens the rank list.
struct Packet_S2C_TournamentLoadRankBegin : Answer<Packet_S2C_TournamentLoadRankBegin, 8018> {};

// A page of the rank list. The store gathers all pages in one.
struct Packet_S2C_TournamentLoadRank : Answer<Packet_S2C_TournamentLoadRank, 8020> {
  u16 count{};  // as announced, which may be more than the players held
  std::vector<TournamentPlayer> players;
  void wire(auto& io) { io(count, items(players, count, 10)); }
};

// Closes the rank list with the player's own place.
struct Packet_S2C_TournamentLoadRankEnd : Answer<Packet_S2C_TournamentLoadRankEnd, 8022> {
  i16 rank{};
  u32 power{};
  void wire(auto& io) { io(rank, power); }
};

// The player's past matches.
struct Packet_S2C_TournamentLoadLog : Answer<Packet_S2C_TournamentLoadLog, 8024> {
  Str<60> reportHost;
  std::vector<TournamentLog> logs;
  void wire(auto& io) { io(reportHost, list16(logs)); }
};

// The tournament changed its state.
struct Packet_S2C_TournamentStateNotify : Answer<Packet_S2C_TournamentStateNotify, 8026> {
  u32 state{};
  void wire(auto& io) { io(state); }
};

// A reward for matches was claimed.
struct Packet_S2C_TournamentReadyNotify : Answer<Packet_S2C_TournamentReadyNotify, 8028> {
  u32 ident{};
  void wire(auto& io) { io(ident); }
};

// A reward for the score was claimed.
struct Packet_S2C_TournamentIntegralNotify : Answer<Packet_S2C_TournamentIntegralNotify, 8030> {
  u32 integral{};
  void wire(auto& io) { io(integral); }
};

// The score limits whose rewards have been claimed.
struct Packet_S2C_TournamentIntegralInfors : Answer<Packet_S2C_TournamentIntegralInfors, 8032> {
  std::vector<u32> integrals;
  void wire(auto& io) { io(list16(integrals)); }
};

}  // namespace Protocol
