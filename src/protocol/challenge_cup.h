#pragma once

// The two knock-out cups. cupType is 0 for the challenge cup and 1 for the king cup.

#include "protocol/wire.h"

namespace Protocol {

// One fight of the bracket.
struct ChallengeBattleInfo {
  u8 level{};  // 0 last 32, 1 last 16 ... 4 last 2, 5 the final result
  u8 winnerPos{};
  u8 winnerCountry{};
  Str<36> winnerName;
  u8 loserPos{};  // his top-64 place
  u8 loserCountry{};
  Str<36> loserName;
  u64 reportId{};
  void wire(auto& io) { io(level, winnerPos, winnerCountry, winnerName, loserPos, loserCountry, loserName, reportId); }
};

// The bets on one player in the three betting stages.
struct ChipChallengeInfo {
  Str<36> name;
  u32 amongEight{};
  u32 amongFour{};
  u32 amongTwo{};
  void wire(auto& io) { io(name, amongEight, amongFour, amongTwo); }
};

// The holder of a top-64 place.
struct ChallengerInfo {
  u8 pos{};
  u8 state{};
  Str<36> name;
  void wire(auto& io) { io(pos, state, name); }
};

// How long a place cannot be dared.
struct ChallengerCoolDown {
  u8 value{};
  u32 cdSeconds{};
  void wire(auto& io) { io(value, cdSeconds); }
};

// The state of a cup as its window opens.
struct Packet_S2C_EnterChallengeCup : Answer<Packet_S2C_EnterChallengeCup, 2507> {
  u8 cupType{};
  u8 phase{};  // 0 a new cup, 3 to 5 betting, 255 over
  Countdown untilNextCup;
  Countdown untilNextPhase;
  u8 joinedFlag{};  // 1 while the player holds a place
  Countdown applyTime;
  u8 chippedFlag{};  // 1 once he has bet
  Countdown seconds3;
  u8 rewardFlag{};
  u8 value{};
  Str<36> chipName;  // whom he bet on
  Str<36> championName;
  u32 championWins{};
  u8 ownRank{};
  std::vector<ChipChallengeInfo> chips;
  i64 getRemainApplyTime() const { return applyTime.left(); }
  void wire(auto& io) {
    io(cupType, phase, untilNextCup, untilNextPhase, joinedFlag, applyTime, chippedFlag, seconds3, rewardFlag, value,
       chipName, championName, championWins, ownRank, list16(chips));
  }
};

// The wish for a free place was answered.
struct Packet_S2C_JoinChallengeCup : Answer<Packet_S2C_JoinChallengeCup, 2508> {
  u8 cupType{};
  u8 result{};
  u8 pos{};
  void wire(auto& io) { io(cupType, result, pos); }
};

// A bet was answered.
struct Packet_S2C_ChipMoney : Answer<Packet_S2C_ChipMoney, 2509> {
  u8 valueA{};
  u8 result{};
  void wire(auto& io) { io(valueA, result); }
};

// The cup's reward.
struct Packet_S2C_GetChallengeCupReward : Answer<Packet_S2C_GetChallengeCupReward, 2510> {
  u8 cupType{};
  u8 value1{};
  u8 kind{};
  u8 rank{};
  u32 reward1{};
  u32 reward2{};
  u32 reward3{};
  u32 reward4{};
  u32 reward5{};
  void wire(auto& io) { io(cupType, value1, kind, rank, reward1, reward2, reward3, reward4, reward5); }
};

// A cup enters its next phase.
struct Packet_S2C_ChallengeCupResult : Answer<Packet_S2C_ChallengeCupResult, 2511> {
  u8 cupType{};
  u8 phase{};
  Countdown untilNextCup;
  Countdown untilNextPhase;
  Countdown applyTime;
  Countdown seconds3;
  void wire(auto& io) { io(cupType, phase, untilNextCup, untilNextPhase, applyTime, seconds3); }
};

// A page of bracket fights.
struct Packet_S2C_CupBattleInfo : Answer<Packet_S2C_CupBattleInfo, 2515> {
  u8 cupType{};
  std::vector<ChallengeBattleInfo> battles;
  void wire(auto& io) { io(cupType, block<1800>(battles)); }
};

// Whether the bets have paid.
struct Packet_S2C_ChipInStat : Answer<Packet_S2C_ChipInStat, 2516> {
  u8 valueA{};
  u8 stat{};
  void wire(auto& io) { io(valueA, stat); }
};

// The bets on one player changed.
struct Packet_S2C_ChipInCount : Answer<Packet_S2C_ChipInCount, 2517> {
  u8 cupType{};
  u8 stage{};
  Str<36> challName;
  u32 chipCount{};
  void wire(auto& io) { io(cupType, stage, challName, chipCount); }
};

// The top-64 places.
struct Packet_S2C_RequestTop64 : Answer<Packet_S2C_RequestTop64, 2518> {
  u8 cupType{};
  u8 myPos{};  // 255 for none
  u8 count{};  // challengers, kept current apart from the entries
  std::vector<ChallengerCoolDown> entries;
  void wire(auto& io) { io(cupType, myPos, count, items(entries, count)); }
};

// A dare for a place was fought.
struct Packet_S2C_DareChallenger : Answer<Packet_S2C_DareChallenger, 2519> {
  u8 cupType{};
  u8 lost{};  // with result, both 0 when the player's dare won, both 1 when he lost his place
  u8 result{};
  u64 reportId{};
  u32 dareSeconds{};
  void wire(auto& io) { io(cupType, lost, result, reportId, dareSeconds); }
};

// A place cannot be dared for a while.
struct Packet_S2C_UpdateChallengerCdTime : Answer<Packet_S2C_UpdateChallengerCdTime, 2520> {
  u8 cupType{};
  u8 pos{};
  u32 cdSeconds{};
  void wire(auto& io) { io(cupType, pos, cdSeconds); }
};

// The number of challengers.
struct Packet_S2C_ChallengeCount : Answer<Packet_S2C_ChallengeCount, 2521> {
  u8 cupType{};
  u8 count{};
  void wire(auto& io) { io(cupType, count); }
};

// A page of place holders.
struct Packet_S2C_ChallengeName : Answer<Packet_S2C_ChallengeName, 2523> {
  u8 cupType{};
  std::vector<ChallengerInfo> players;
  void wire(auto& io) { io(cupType, block<1800>(players)); }
};

// The state of automatic betting.
struct Packet_S2C_AutoChipMoneyState : Answer<Packet_S2C_AutoChipMoneyState, 2525> {
  u32 state{};
  u32 valueB{};
  void wire(auto& io) { io(state, valueB); }
};

// Around the battles of a cup.
struct Packet_S2C_CupBattleInfoBegin : Answer<Packet_S2C_CupBattleInfoBegin, 2513> {};

struct Packet_S2C_CupBattleInfoEnd : Answer<Packet_S2C_CupBattleInfoEnd, 2514> {};

// Around the names of the cup's players.
struct Packet_S2C_ChallengeNameBegin : Answer<Packet_S2C_ChallengeNameBegin, 2522> {};

struct Packet_S2C_ChallengeNameEnd : Answer<Packet_S2C_ChallengeNameEnd, 2524> {};

}  // namespace Protocol
