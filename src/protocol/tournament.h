#pragma once

// The matchmade tournament.

#include "protocol/wire.h"

namespace Protocol {

// A row of the rank list.
struct TournamentPlayer {
  u16 rank{};
  u32 playerValue{};
  Str<30> serverName;
  Str<48> guildName;
  u64 playerId{};
  Str<36> playerName;
  u16 level{};
  u16 playerValue2{};
  u32 score{};
  void wire(auto& io) {
    io(rank, playerValue, serverName, guildName, playerId, playerName, level, playerValue2, score);
  }
};

// A general who fought in a match.
struct TournamentResultGeneral {
  u32 generalId{};
  u32 generalValue{};
  u16 generalLevel{};
  void wire(auto& io) { io(generalId, generalValue, generalLevel); }
};

// One side of a finished match.
struct TournamentPlayerResult {
  u64 playerId{};
  Str<36> playerName;
  Str<30> serverName;
  Str<48> guildName;
  u32 resultValue1{};
  u32 resultValue2{};
  u32 resultValue3{};
  u32 resultValue4{};
  std::array<TournamentResultGeneral, 5> generals{};
  void wire(auto& io) {
    io(playerId, playerName, serverName, guildName, resultValue1, resultValue2, resultValue3, resultValue4, generals);
  }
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
  Str<48> guildName;
  Str<36> playerName;  // the opponent
  u16 logValue1{};
  u32 logValue2{};
  u32 logValue3{};
  u16 logValue4{};
  u64 reportId{};
  u32 logTime{};
  void wire(auto& io) { io(guildName, playerName, logValue1, logValue2, logValue3, logValue4, reportId, logTime); }
};

// 8002: The player's standing.
struct Packet_S2C_TournamentLoad : Answer<Packet_S2C_TournamentLoad> {
  u32 loadValue1{};
  u32 closesAt{};  // server time
  u16 rankNo{};
  u32 fightsLeft{};
  u32 stat2{};
  u32 stat3{};
  u32 stat4{};
  u32 stat5{};
  std::vector<u32> readyIds;
  void wire(auto& io) { io(loadValue1, closesAt, rankNo, fightsLeft, stat2, stat3, stat4, stat5, list16(readyIds)); }
};

// 8004: The search for an opponent began.
struct Packet_S2C_TournamentEnterMatch : Answer<Packet_S2C_TournamentEnterMatch> {
  u8 result{};
  u32 enterValue{};
  void wire(auto& io) { io(result, enterValue); }
};

// 8006: An opponent was found.
struct Packet_S2C_TournamentMatchNotify : Answer<Packet_S2C_TournamentMatchNotify> {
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

// 8008: A finished match.
struct Packet_S2C_TournamentBattleResult : Answer<Packet_S2C_TournamentBattleResult> {
  u16 battleValue{};
  TournamentPlayerResult attacker;
  TournamentPlayerResult defender;
  u64 reportId{};
  Str<60> reportText;
  void wire(auto& io) { io(battleValue, attacker, defender, reportId, reportText); }
};

// 8010: What the match changed for the player.
struct Packet_S2C_TournamentMyBattleResultNotify : Answer<Packet_S2C_TournamentMyBattleResultNotify> {
  u32 notifyValue1{};
  u32 notifyValue2{};
  u32 newStat4{};
  u32 newStat5{};
  void wire(auto& io) { io(notifyValue1, notifyValue2, newStat4, newStat5); }
};

// 8012: The formation was changed.
struct Packt_S2C_TournamentUpdateFormation : Answer<Packt_S2C_TournamentUpdateFormation> {
  u16 result{};
  void wire(auto& io) { io(result); }
};

// 8014: The search was called off.
struct PackeT_S2C_TournamentCancelMatch : Answer<PackeT_S2C_TournamentCancelMatch> {
  u16 result{};
  void wire(auto& io) { io(result); }
};

// 8016: The formation was saved.
struct Packet_S2C_TournamentSaveFormation : Answer<Packet_S2C_TournamentSaveFormation> {
  u16 result{};
  void wire(auto& io) { io(result); }
};

// 8018: Opens the rank list.
struct Packet_S2C_TournamentLoadRankBegin : Answer<Packet_S2C_TournamentLoadRankBegin> {};

// 8020: A page of the rank list. The store gathers all pages in one.
struct Packet_S2C_TournamentLoadRank : Answer<Packet_S2C_TournamentLoadRank> {
  u16 count{};  // as announced, which may be more than the players held
  std::vector<TournamentPlayer> players;
  void wire(auto& io) { io(count, items(players, count, 10)); }
};

// 8022: Closes the rank list with the player's own place.
struct Packet_S2C_TournamentLoadRankEnd : Answer<Packet_S2C_TournamentLoadRankEnd> {
  u16 rankNo{};
  u32 rankEndValue{};
  void wire(auto& io) { io(rankNo, rankEndValue); }
};

// 8024: The player's past matches.
struct Packet_S2C_TournamentLoadLog : Answer<Packet_S2C_TournamentLoadLog> {
  Str<60> logTitle;
  std::vector<TournamentLog> logs;
  void wire(auto& io) { io(logTitle, list16(logs)); }
};

// 8026: The tournament changed its state.
struct Packet_S2C_TournamentStateNotify : Answer<Packet_S2C_TournamentStateNotify> {
  u32 state{};
  void wire(auto& io) { io(state); }
};

// 8028: One more id is ready.
struct Packet_S2C_TournamentReadyNotify : Answer<Packet_S2C_TournamentReadyNotify> {
  u32 readyId{};
  void wire(auto& io) { io(readyId); }
};

// 8030: One more integral was reached.
struct Packet_S2C_TournamentIntegralNotify : Answer<Packet_S2C_TournamentIntegralNotify> {
  u32 integral{};
  void wire(auto& io) { io(integral); }
};

// 8032: All integrals reached.
struct Packet_S2C_TournamentIntegralInfors : Answer<Packet_S2C_TournamentIntegralInfors> {
  std::vector<u32> integrals;
  void wire(auto& io) { io(list16(integrals)); }
};

}  // namespace Protocol
