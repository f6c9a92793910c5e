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

struct Packet_S2C_CompetitionSignupRes : Answer<Packet_S2C_CompetitionSignupRes, 3499> {
  u8 signedUp{};
  void wire(auto& io) { io(signedUp); }
};

struct Packet_S2C_CompetitionSaveRes : Answer<Packet_S2C_CompetitionSaveRes, 3501> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

struct Packet_S2C_CompetitionRobAttackSideNotice : Answer<Packet_S2C_CompetitionRobAttackSideNotice, 3503> {
  u64 playerId{};
  EntrantServer server;
  void wire(auto& io) { io(playerId, server); }
};

struct Packet_S2C_CompetitionCheerRes : Answer<Packet_S2C_CompetitionCheerRes, 3504> {
  u32 roundBits{};
  void wire(auto& io) { io(roundBits); }
};

struct Packet_S2C_CompetitionFightRes : Answer<Packet_S2C_CompetitionFightRes, 3505> {
  EntrantName name;
  u8 value{};
  void wire(auto& io) { io(name, value); }
};

struct Packet_S2C_CompetitionFightPair : Answer<Packet_S2C_CompetitionFightPair, 3506> {
  PlayerDetail first;
  PlayerDetail second;
  std::vector<u64> reportIds;  // one a round
  void wire(auto& io) { io(first, second, list16(reportIds)); }
};

struct Packet_S2C_CompetitionFightPlayers : Answer<Packet_S2C_CompetitionFightPlayers, 3507> {
  std::vector<SimplePlayerData> players;
  void wire(auto& io) { io(list16(players)); }
};

struct Packet_S2C_CompetitionFightPlayersEnd : Answer<Packet_S2C_CompetitionFightPlayersEnd, 3508> {};

struct Packet_S2C_CompetitionStatus : Answer<Packet_S2C_CompetitionStatus, 3509> {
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

struct Packet_S2C_CompetitionFightHistory : Answer<Packet_S2C_CompetitionFightHistory, 3510> {
  std::vector<FightRecord> records;
  void wire(auto& io) { io(list8(records)); }
};

struct Packet_S2C_CompetitionCheerHistory : Answer<Packet_S2C_CompetitionCheerHistory, 3511> {
  std::vector<CheerRecord> records;
  void wire(auto& io) { io(list8(records)); }
};

struct Packet_S2C_CompetitionCheerHistoryEnd : Answer<Packet_S2C_CompetitionCheerHistoryEnd, 3512> {};

struct Packet_S2C_CompetitionSignupNum : Answer<Packet_S2C_CompetitionSignupNum, 3513> {
  std::array<u32, 3> counts{};  // by zone
  void wire(auto& io) { io(counts); }
};

struct Packet_S2C_CompetitionServerTime : Answer<Packet_S2C_CompetitionServerTime, 3514> {
  u32 competitionTime{};
  void wire(auto& io) { io(competitionTime); }
};

struct Packet_S2C_CompetitionBattleRecord : Answer<Packet_S2C_CompetitionBattleRecord, 3516> {
  std::vector<BattleRecord> records;
  void wire(auto& io) {
    io(sized<u16>(rest(records)));
    std::erase_if(records, [](const BattleRecord& record) { return !record.whole; });
  }
};

struct Packet_S2C_CompetitionBattleRecordEnd : Answer<Packet_S2C_CompetitionBattleRecordEnd, 3517> {};

struct Packet_S2C_CompetitionExchange : Answer<Packet_S2C_CompetitionExchange, 3518> {
  u32 kind{};  // 69 the integral shop, else the point shop
  u32 groupKey{};
  u32 index{};
  u32 value{};
  void wire(auto& io) { io(kind, groupKey, index, value); }
};

struct Packet_S2C_CompetitionConfigJson : Answer<Packet_S2C_CompetitionConfigJson, 3519> {
  i32 piece{};  // -1 = the last
  std::string text;
  void wire(auto& io) { io(piece, text); }
};

struct Packet_S2C_CompetitionPointsInfo : Answer<Packet_S2C_CompetitionPointsInfo, 3521> {
  u32 integral{};  // won across servers
  u32 points{};    // won on the own server
  void wire(auto& io) { io(integral, points); }
};

struct Packet_S2C_CompetitionLike : Answer<Packet_S2C_CompetitionLike, 3522> {
  u32 side{};
  u32 likes{};
  u32 rewardType{};
  u32 rewardCount{};
  u32 rewardId{};
  u64 playerId{};
  EntrantServer server;
  void wire(auto& io) { io(side, likes, rewardType, rewardCount, rewardId, playerId, server); }
};

struct Packet_S2C_CompetitionExchangeInfo : Answer<Packet_S2C_CompetitionExchangeInfo, 3523> {
  u32 value{};
  u32 rank{};  // the player's, 0 for none; only a real server can confirm that it is not the value before
  std::vector<ItemExchangeInfo> goods;
  void wire(auto& io) { io(value, rank, list16(goods)); }
};

struct Packet_S2C_CompetitionChallenge : Answer<Packet_S2C_CompetitionChallenge, 3524> {
  u32 result{};  // not 0 = won
  u64 reportId{};
  u64 playerId{};
  EntrantServer server;
  void wire(auto& io) { io(result, reportId, playerId, server); }
};

struct Packet_S2C_CompetitionChallengeInfo : Answer<Packet_S2C_CompetitionChallengeInfo, 3525> {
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

struct Packet_S2C_CompetitionChallengeID : Answer<Packet_S2C_CompetitionChallengeID, 3526> {
  u32 likesFirst{};
  u32 likesSecond{};
  std::vector<CompetitionFighterInfo> beaten;
  void wire(auto& io) { io(likesFirst, likesSecond, list16(beaten)); }
};

struct Packet_S2C_CompetitionChallengeInfos : Answer<Packet_S2C_CompetitionChallengeInfos, 3527> {
  std::vector<HeroStoryPlayerData> heroes;
  void wire(auto& io) { io(list16(heroes)); }
};

struct Packet_S2C_CompetitionAutoSignUpInfo : Answer<Packet_S2C_CompetitionAutoSignUpInfo, 3528> {
  u8 on{};
  void wire(auto& io) { io(on); }
};

struct Packet_S2C_CompetitionAutoSignUpAck : Answer<Packet_S2C_CompetitionAutoSignUpAck, 3529> {
  u8 on{};
  void wire(auto& io) { io(on); }
};

struct Packet_S2C_CrossBattle_ItemInfo : Answer<Packet_S2C_CrossBattle_ItemInfo, 4127> {
  std::vector<SuperGeneralItemInfo> goods;
  void wire(auto& io) { io(list16(goods)); }
};

}  // namespace Protocol
