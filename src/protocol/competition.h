#pragma once

// Answers of the competition, a knockout of 32 players, and of the hero show that follows it.

#include "protocol/wire.h"

namespace Protocol {

// A text of at most N - 1 bytes in a field of N. Requests about a player send the length back as it came.
template <size_t N>
struct CompetitionText : std::string {
  using std::string::string;
  using std::string::operator=;
  i16 wireLength{};
  void wire(Wire& io) {
    i16 length = io.writing() ? static_cast<i16>(std::min(size(), N - 1)) : wireLength;
    io(length, chars<N>(*this));
    if (io.reading()) resize(std::min({size(), N - 1, size_t{static_cast<u16>(length)}}));
    if (!io.writing()) wireLength = io.reading() ? length : static_cast<i16>(size());
  }
};
using EntrantName = CompetitionText<36>;
using EntrantServer = CompetitionText<48>;

// One entrant of the bracket.
struct SimplePlayerData : Record<SimplePlayerData> {
  EntrantName name;
  EntrantServer server;
  u64 playerId{};
  u32 valueA{};
  u32 valueB{};
  u32 position{};  // 1 to 32
  i32 fightRef{};  // negative: no fight to replay
  u8 outStage{};   // where he was knocked out, 0 = still in
  u8 value1{};
  u8 value2{};
  void wire(auto& io) { io(name, server, playerId, valueA, valueB, position, fightRef, outStage, value1, value2); }
};

// One side of a duel.
struct PlayerDetail : Record<PlayerDetail> {
  EntrantName name;
  EntrantServer server;
  u64 playerId{};
  u16 level{};
  u8 camp{};
  u32 power{};
  u16 wins{};
  u16 losses{};
  i16 resultStage{};
  u8 roundsWon{};  // a bit a round, the latest lowest
  u8 roundsPlayed{};
  u8 robCount{};
  u8 value1{};
  u8 isAttacker{};
  i16 cheerCount{};  // negative: cannot be cheered
  u8 value2{};
  void wire(auto& io) {
    io(name, server, playerId, level, camp, power, wins, losses, resultStage, roundsWon, roundsPlayed, robCount, value1,
       isAttacker, cheerCount, value2);
  }
};

struct FightGame : Record<FightGame> {
  u8 result{};     // 3 won, 4 lost, 5 otherwise, 7 still to come
  i64 reportId{};  // 0 = empty, -1 = no report
  void wire(auto& io) { io(result, reportId); }
};

// One match of the player's own.
struct FightRecord : Record<FightRecord> {
  u8 stage{};
  EntrantName name;
  EntrantServer server;
  u32 value{};
  std::array<FightGame, 5> games{};
  void wire(auto& io) { io(stage, name, server, value, games); }
};

struct CheerRecord : Record<CheerRecord> {
  u8 stage{};
  u8 roundBits{};  // bit r - 1: cheered in round r
  u64 playerId{};
  EntrantName name;
  EntrantServer server;
  u8 result{};  // 2 he won, 1 he lost
  void wire(auto& io) { io(stage, roundBits, playerId, name, server, result); }
};

// One line of the battle list. Without a second name the first player had no opponent.
struct BattleRecord : Record<BattleRecord> {
  u8 stage{};
  u8 round{};
  u8 flag{};
  u8 firstCountry{};
  u8 secondCountry{};
  std::string firstName;
  std::string firstServer;
  std::string secondName;
  std::string secondServer;
  u64 reportId{};
  bool whole{true};  // false if the bytes ended inside it
  void wire(Wire& io) {
    io(stage, round, flag, firstCountry, secondCountry, firstName, firstServer, secondName, secondServer);
    if (io.reading()) whole = io.left() >= sizeof reportId;
    io(reportId);
  }
};

// A hero whom the player has beaten.
struct CompetitionFighterInfo : Record<CompetitionFighterInfo> {
  EntrantServer server;
  u64 playerId{};
  void wire(auto& io) { io(server, playerId); }
};

struct HeroStoryPlayerData : Record<HeroStoryPlayerData> {
  EntrantName name;
  EntrantServer server;
  u64 playerId{};
  u32 headKind{};  // below 3 headId is a general, else a lord's head
  u32 headId{};
  u8 group{};  // 0 champion, 1 runner-up, then the last 4, 8 and 16
  void wire(auto& io) { io(name, server, playerId, headKind, headId, group); }
};

struct FormationGenaralLoc : Record<FormationGenaralLoc> {
  u8 place{};  // 1 to 9
  u32 generalId{};
  u32 value{};
  void wire(auto& io) { io(place, generalId, value); }
};

struct SuperGeneralItemInfo : Record<SuperGeneralItemInfo> {
  u32 id{};
  u32 value{};
  void wire(auto& io) { io(id, value); }
};

struct ItemExchangeInfo : Record<ItemExchangeInfo> {
  u32 groupKey{};
  u32 index{};
  u32 exchanged{};
  void wire(auto& io) { io(groupKey, index, exchanged); }
};

// 3499
struct Packet_S2C_CompetitionSignupRes : Answer<Packet_S2C_CompetitionSignupRes> {
  u8 signedUp{};
  void wire(auto& io) { io(signedUp); }
};

// 3501
struct Packet_S2C_CompetitionSaveRes : Answer<Packet_S2C_CompetitionSaveRes> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3503
struct Packet_S2C_CompetitionRobAttackSideNotice : Answer<Packet_S2C_CompetitionRobAttackSideNotice> {
  u64 playerId{};
  EntrantServer server;
  void wire(auto& io) { io(playerId, server); }
};

// 3504
struct Packet_S2C_CompetitionCheerRes : Answer<Packet_S2C_CompetitionCheerRes> {
  u32 roundBits{};
  void wire(auto& io) { io(roundBits); }
};

// 3505
struct Packet_S2C_CompetitionFightRes : Answer<Packet_S2C_CompetitionFightRes> {
  EntrantName name;
  u8 value{};
  void wire(auto& io) { io(name, value); }
};

// 3506
struct Packet_S2C_CompetitionFightPair : Answer<Packet_S2C_CompetitionFightPair> {
  PlayerDetail first;
  PlayerDetail second;
  std::vector<u64> reportIds;  // one a round
  void wire(auto& io) { io(first, second, list16(reportIds)); }
};

// 3507
struct Packet_S2C_CompetitionFightPlayers : Answer<Packet_S2C_CompetitionFightPlayers> {
  std::vector<SimplePlayerData> players;
  void wire(auto& io) { io(list16(players)); }
};

// 3508
struct Packet_S2C_CompetitionFightPlayersEnd : Answer<Packet_S2C_CompetitionFightPlayersEnd> {};

// 3509
struct Packet_S2C_CompetitionStatus : Answer<Packet_S2C_CompetitionStatus> {
  u8 isLocal{};
  u8 stage{};
  u8 statusFlag{};
  u32 scheduleTime{};  // when this stage began
  u32 openTime{};
  u32 closeTime{};
  u8 signedUp{};
  CompetitionText<60> reportHost;
  void wire(auto& io) { io(isLocal, stage, statusFlag, scheduleTime, openTime, closeTime, signedUp, reportHost); }
};

// 3510
struct Packet_S2C_CompetitionFightHistory : Answer<Packet_S2C_CompetitionFightHistory> {
  std::vector<FightRecord> records;
  void wire(auto& io) { io(list8(records)); }
};

// 3511
struct Packet_S2C_CompetitionCheerHistory : Answer<Packet_S2C_CompetitionCheerHistory> {
  std::vector<CheerRecord> records;
  void wire(auto& io) { io(list8(records)); }
};

// 3512
struct Packet_S2C_CompetitionCheerHistoryEnd : Answer<Packet_S2C_CompetitionCheerHistoryEnd> {};

// 3513
struct Packet_S2C_CompetitionSignupNum : Answer<Packet_S2C_CompetitionSignupNum> {
  std::array<u32, 3> counts{};  // by zone
  void wire(auto& io) { io(counts); }
};

// 3514
struct Packet_S2C_CompetitionServerTime : Answer<Packet_S2C_CompetitionServerTime> {
  u32 competitionTime{};
  void wire(auto& io) { io(competitionTime); }
};

// 3516
struct Packet_S2C_CompetitionBattleRecord : Answer<Packet_S2C_CompetitionBattleRecord> {
  std::vector<BattleRecord> records;
  void wire(auto& io) {
    io(sized<u16>(rest(records)));
    std::erase_if(records, [](const BattleRecord& record) { return !record.whole; });
  }
};

// 3517
struct Packet_S2C_CompetitionBattleRecordEnd : Answer<Packet_S2C_CompetitionBattleRecordEnd> {};

// 3518
struct Packet_S2C_CompetitionExchange : Answer<Packet_S2C_CompetitionExchange> {
  u32 kind{};  // 69 the integral shop, else the point shop
  u32 groupKey{};
  u32 index{};
  u32 value{};
  void wire(auto& io) { io(kind, groupKey, index, value); }
};

// 3519
struct Packet_S2C_CompetitionConfigJson : Answer<Packet_S2C_CompetitionConfigJson> {
  i32 piece{};  // -1 = the last
  std::string text;
  void wire(auto& io) { io(piece, text); }
};

// 3521
struct Packet_S2C_CompetitionPointsInfo : Answer<Packet_S2C_CompetitionPointsInfo> {
  u32 integral{};  // won across servers
  u32 points{};    // won on the own server
  void wire(auto& io) { io(integral, points); }
};

// 3522
struct Packet_S2C_CompetitionLike : Answer<Packet_S2C_CompetitionLike> {
  u32 side{};
  u32 likes{};
  u32 rewardType{};
  u32 rewardCount{};
  u32 rewardId{};
  u64 playerId{};
  EntrantServer server;
  void wire(auto& io) { io(side, likes, rewardType, rewardCount, rewardId, playerId, server); }
};

// 3523
struct Packet_S2C_CompetitionExchangeInfo : Answer<Packet_S2C_CompetitionExchangeInfo> {
  u32 value{};
  u32 rank{};  // the player's, 0 for none; only a real server can confirm that it is not the value before
  std::vector<ItemExchangeInfo> goods;
  void wire(auto& io) { io(value, rank, list16(goods)); }
};

// 3524
struct Packet_S2C_CompetitionChallenge : Answer<Packet_S2C_CompetitionChallenge> {
  u32 result{};  // not 0 = won
  u64 reportId{};
  u64 playerId{};
  EntrantServer server;
  void wire(auto& io) { io(result, reportId, playerId, server); }
};

// 3525
struct Packet_S2C_CompetitionChallengeInfo : Answer<Packet_S2C_CompetitionChallengeInfo> {
  EntrantServer server;
  u64 playerId{};
  u32 level{};
  u32 power{};
  u8 liked{};
  u8 goldLiked{};
  u8 bonus{};  // in tens of percent
  u8 beaten{};
  u32 likes{};
  u32 formationId{};
  std::vector<FormationGenaralLoc> generals;
  void wire(auto& io) {
    io(server, playerId, level, power, liked, goldLiked, bonus, beaten, likes, formationId, list8(generals));
  }
};

// 3526
struct Packet_S2C_CompetitionChallengeID : Answer<Packet_S2C_CompetitionChallengeID> {
  u32 likesFirst{};
  u32 likesSecond{};
  std::vector<CompetitionFighterInfo> beaten;
  void wire(auto& io) { io(likesFirst, likesSecond, list16(beaten)); }
};

// 3527
struct Packet_S2C_CompetitionChallengeInfos : Answer<Packet_S2C_CompetitionChallengeInfos> {
  std::vector<HeroStoryPlayerData> heroes;
  void wire(auto& io) { io(list16(heroes)); }
};

// 3528
struct Packet_S2C_CompetitionAutoSignUpInfo : Answer<Packet_S2C_CompetitionAutoSignUpInfo> {
  u8 on{};
  void wire(auto& io) { io(on); }
};

// 3529
struct Packet_S2C_CompetitionAutoSignUpAck : Answer<Packet_S2C_CompetitionAutoSignUpAck> {
  u8 on{};
  void wire(auto& io) { io(on); }
};

// 4127
struct Packet_S2C_CrossBattle_ItemInfo : Answer<Packet_S2C_CrossBattle_ItemInfo> {
  std::vector<SuperGeneralItemInfo> goods;
  void wire(auto& io) { io(list16(goods)); }
};

}  // namespace Protocol
