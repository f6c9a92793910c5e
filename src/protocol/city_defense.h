#pragma once

// The city defence battle. Players of several servers meet here, so a server name goes with every id and name.

#include <bit>

#include "protocol/wire.h"

namespace Protocol {

// A fighter of the line-up.
struct Player {
  u64 playerId{};
  Str<36> playerName;
  u8 x{};
  u8 y{};
  Str<48> serverName;
  u8 side{};
  u8 shape{};  // 1 to 5, which sets his wait after a move
  void wire(auto& io) { io(playerId, playerName, x, y, serverName, side, shape); }
};

// A player in the queue.
struct CityDefenseWaitingPlayer {
  u64 playerId{};
  Str<48> serverName;
  Str<36> playerName;
  void wire(auto& io) { io(playerId, serverName, playerName); }
};

// A fighter's row on the situation page.
struct CityDefenseSituationEntry {
  u64 playerId{};
  Str<48> serverName;
  std::vector<u8> items;
  // Five statistics, of which only their captions tell the meaning.
  std::array<u32, 2> totals{};
  std::array<i16, 2> counts{};
  u8 smallCount{};
  void wire(auto& io) { io(playerId, serverName, list8(items, 7), totals, counts, smallCount); }
};

// What a gate has left.
struct CityDefenseHealth {
  u8 gateId{};
  u32 health{};
  void wire(auto& io) { io(gateId, health); }
};

// Whether a robber still stands.
struct CityDefenseRobber {
  u8 robberId{};
  u8 alive{};
  void wire(auto& io) { io(robberId, alive); }
};

// A row of the all-time rank.
struct CityDefenseTotalRankEntry {
  u64 credit{};
  Str<36> playerName;
  u8 country{};
  void wire(auto& io) { io(credit, playerName, country); }
};

// A row of the week's rank.
struct CityDefenseWeekRankEntry {
  u32 credit{};
  Str<36> playerName;
  u8 country{};
  void wire(auto& io) { io(credit, playerName, country); }
};

// The sign-up was answered.
struct Packet_S2C_CityDefenseBattlePlayerAttendResponse
    : Answer<Packet_S2C_CityDefenseBattlePlayerAttendResponse, 3127> {
  u16 valueA{};
  u8 valueB{};
  Str<60> text;
  void wire(auto& io) { io(valueA, valueB, text); }
};

// Somebody joined the queue.
struct Packet_S2C_CityDefenseBattlePlayerAttendNotice : Answer<Packet_S2C_CityDefenseBattlePlayerAttendNotice, 3128> {
  u16 valueA{};
  u8 valueB{};
  u64 playerId{};
  Str<36> playerName;
  Str<48> serverName;
  void wire(auto& io) { io(valueA, valueB, playerId, playerName, serverName); }
};

// Somebody left the queue.
struct Packet_S2C_CityDefenseBattlePlayerQuitNotice : Answer<Packet_S2C_CityDefenseBattlePlayerQuitNotice, 3130> {
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(playerId, serverName); }
};

// A request was refused.
struct Packet_S2C_CityDefenseBattleErrorMessage : Answer<Packet_S2C_CityDefenseBattleErrorMessage, 3131> {
  u8 code{};
  void wire(auto& io) { io(code); }
};

// The line-up, which starts a battle.
struct Packet_S2C_CityDefenseBattleFormation : Answer<Packet_S2C_CityDefenseBattleFormation, 3132> {
  u8 side{};
  u32 battleId{};
  std::vector<Player> players;
  void wire(auto& io) { io(side, battleId, list8(players, 20)); }
};

// A move was answered.
struct Packet_S2C_CityDefenseBattleMoveResponse : Answer<Packet_S2C_CityDefenseBattleMoveResponse, 3133> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// A fighter moved.
struct Packet_S2C_CityDefenseBattlePlayerMoved : Answer<Packet_S2C_CityDefenseBattlePlayerMoved, 3134> {
  u64 playerId{};
  Str<48> serverName;
  u32 x{};
  u32 y{};
  void wire(auto& io) { io(playerId, serverName, x, y); }
};

// A fight of the player.
struct Packet_S2C_CityDefenseBattleFightResult : Answer<Packet_S2C_CityDefenseBattleFightResult, 3135> {
  u64 playerId{};
  Str<48> serverName;
  u8 result{};  // 3: the attacker won, 4: he lost, 5: a draw
  u8 kind{};    // 1 if the player attacked
  u64 reportId{};
  void wire(auto& io) { io(playerId, serverName, result, kind, reportId); }
};

// An attack on a gate was answered.
struct Packet_S2C_CityDefenseBattleMoveToGateResponse : Answer<Packet_S2C_CityDefenseBattleMoveToGateResponse, 3136> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// A gate was hit.
struct Packet_S2C_CityDefenseBattleGateUpdated : Answer<Packet_S2C_CityDefenseBattleGateUpdated, 3137> {
  u32 gateId{};
  u32 health{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(gateId, health, playerId, serverName); }
};

// An attack on the enemy camp was answered.
struct Packet_S2C_CityDefenseBattleMoveToEnemyCampResponse
    : Answer<Packet_S2C_CityDefenseBattleMoveToEnemyCampResponse, 3138> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// A camp was hit.
struct Packet_S2C_CityDefenseBattleCampUpdated : Answer<Packet_S2C_CityDefenseBattleCampUpdated, 3139> {
  u8 side{};
  u32 health{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(side, health, playerId, serverName); }
};

// An attack on a robber was answered.
struct Packet_S2C_CityDefenseBattleMoveToRobberResponse
    : Answer<Packet_S2C_CityDefenseBattleMoveToRobberResponse, 3140> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// The battle is over.
struct Packet_S2C_CityDefenseBattleFinalResult : Answer<Packet_S2C_CityDefenseBattleFinalResult, 3141> {
  u32 score1{};
  u32 score2{};
  u8 outcome{};  // 0: side 1 won, 1: a draw, 2: side 2 won
  u32 credit{};
  u8 rank{};
  u16 reward{};
  u32 kills{};
  u32 coins{};
  void wire(auto& io) { io(score1, score2, outcome, credit, rank, reward, kills, coins); }
};

// The situation page.
struct Packet_S2C_CityDefenseBattleSituation : Answer<Packet_S2C_CityDefenseBattleSituation, 3142> {
  using PlayerData = CityDefenseSituationEntry;
  std::vector<CityDefenseSituationEntry> players;
  void wire(auto& io) { io(list8(players, 20)); }
};

// 3143, 3144, 3145: Equipment was bought, upgraded or sold.
struct Packet_S2C_CityDefenseBattleEquipRes : Answer<Packet_S2C_CityDefenseBattleEquipRes, 3143> {
  u8 result{};
  u8 itemId{};
  void wire(auto& io) { io(result, itemId); }
};
struct Packet_S2C_CityDefenseBattleSellEquipRes : Packet_S2C_CityDefenseBattleEquipRes {
  static constexpr u32 kId = 3145;
};
struct Packet_S2C_CityDefenseBattleUpgradeEquipRes : Packet_S2C_CityDefenseBattleEquipRes {
  static constexpr u32 kId = 3144;
};

// The way back to camp was answered.
struct Packet_S2C_CityDefenseBattleReturnCampResponse : Answer<Packet_S2C_CityDefenseBattleReturnCampResponse, 3146> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// A change of shape was answered.
struct Packet_S2C_CityDefenseBattleChangeShapeRes : Answer<Packet_S2C_CityDefenseBattleChangeShapeRes, 3147> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// A fighter changed his shape.
struct Packet_S2C_CityDefenseBattleShapeChanged : Answer<Packet_S2C_CityDefenseBattleShapeChanged, 3148> {
  u64 playerId{};
  Str<48> serverName;
  u8 shape{};
  void wire(auto& io) { io(playerId, serverName, shape); }
};

// A robber fell or came back.
struct Packet_S2C_CityDefenseBattleRobberStatus : Answer<Packet_S2C_CityDefenseBattleRobberStatus, 3149> {
  u32 robberId{};
  u8 alive{};
  void wire(auto& io) { io(robberId, alive); }
};

// Inspiration was answered.
struct Packet_S2C_CityDefenseBattleInspireResponse : Answer<Packet_S2C_CityDefenseBattleInspireResponse, 3150> {
  u8 result{};
  u8 inspireByPoints{};
  u8 inspireByGold{};
  void wire(auto& io) { io(result, inspireByPoints, inspireByGold); }
};

// Whether a battle runs, and its waits.
struct Packet_S2C_CityDefenseBattleStatus : Answer<Packet_S2C_CityDefenseBattleStatus, 3151> {
  u8 status{};  // 0 while a battle runs for the player, 1 while he may sign up, 2 while closed
  Countdown opensIn;
  Countdown endsIn;
  Countdown signupWait;
  void wire(auto& io) { io(status, opensIn, endsIn, signupWait); }
};

// The all-time rank.
struct Packet_S2C_CityDefenseBattleTotalCreditRank : Answer<Packet_S2C_CityDefenseBattleTotalCreditRank, 3152> {
  std::vector<CityDefenseTotalRankEntry> players;
  u64 ownCredit{};
  u32 ownRank{};
  void wire(auto& io) { io(list8(players, 20), ownCredit, ownRank); }
};

// The whole field.
struct Packet_S2C_CityDefenseBattleField : Answer<Packet_S2C_CityDefenseBattleField, 3153> {
  u32 credit{};
  u32 coin{};
  u8 inspireByPoints{};
  u8 inspireByGold{};
  u32 campHealth1{};
  u32 campHealth2{};
  u32 allianceCredit1{};
  u32 allianceCredit2{};
  std::vector<CityDefenseHealth> healths;
  std::vector<CityDefenseRobber> robbers;
  std::vector<u8> items;  // the equipment bought
  u32 secondsLeft{};
  Stamp receivedAt;
  void wire(auto& io) {
    io(credit, coin, inspireByPoints, inspireByGold, campHealth1, campHealth2, allianceCredit1, allianceCredit2,
       list8(healths, 12), list8(robbers, 12), list8(items, 4), secondsLeft, receivedAt);
  }
};

// The player's credit and coins.
struct Packet_S2C_CityDefenseBattleCreditCoinUpdated : Answer<Packet_S2C_CityDefenseBattleCreditCoinUpdated, 3154> {
  u32 credit{};
  u32 coin{};
  i16 coinsGained{};
  void wire(auto& io) { io(credit, coin, coinsGained); }
};

// One side's credit.
struct Packet_S2C_CityDefenseBattleAllianceCreditUpdated
    : Answer<Packet_S2C_CityDefenseBattleAllianceCreditUpdated, 3155> {
  u8 side{};
  u32 credit{};
  void wire(auto& io) { io(side, credit); }
};

// The credit there is to spend.
struct Packet_S2C_CityDefenseBattleShowCredit : Answer<Packet_S2C_CityDefenseBattleShowCredit, 3156> {
  u32 credit{};
  void wire(auto& io) { io(credit); }
};

// The queue.
struct Packet_S2C_CityDefenseBattleWaitList : Answer<Packet_S2C_CityDefenseBattleWaitList, 3157> {
  using PlayerData = CityDefenseWaitingPlayer;
  std::vector<CityDefenseWaitingPlayer> players;
  void wire(auto& io) { io(list32(players)); }
};

// Credit was exchanged for resources.
struct Packet_S2C_CityDefenseBattleExchangeResourceRes : Answer<Packet_S2C_CityDefenseBattleExchangeResourceRes, 3158> {
  u8 result{};
  u8 resourceId{};
  u32 creditSpent{};
  void wire(auto& io) { io(result, resourceId, creditSpent); }
};

// A reward was taken.
struct Packet_S2C_CityDefenseBattleTakeRewardRes : Answer<Packet_S2C_CityDefenseBattleTakeRewardRes, 3159> {
  u8 result{};
  u32 firstAmount{};
  u32 secondAmount{};
  void wire(auto& io) { io(result, firstAmount, secondAmount); }
};

// A fighter keeps winning.
struct Packet_S2C_CityDefenseBattleWinningStreak : Answer<Packet_S2C_CityDefenseBattleWinningStreak, 3160> {
  i16 streak{};
  u64 playerId{};
  Str<30> serverName;
  void wire(auto& io) { io(streak, playerId, serverName); }
};

// Credit was exchanged for an etching.
struct Packet_S2C_CityDefenseBattleExchangeEtchedRes : Answer<Packet_S2C_CityDefenseBattleExchangeEtchedRes, 3161> {
  u8 result{};
  u8 valueA{};
  u8 valueB{};
  u32 valueC{};
  void wire(auto& io) { io(result, valueA, valueB, valueC); }
};

// The week's rank.
struct Packet_S2C_CityDefenseBattleWeekCreditRank : Answer<Packet_S2C_CityDefenseBattleWeekCreditRank, 3162> {
  std::vector<CityDefenseWeekRankEntry> players;
  u32 ownCredit{};
  u32 ownRank{};
  void wire(auto& io) { io(list8(players, 20), ownCredit, ownRank); }
};

// A winning streak was ended.
struct Packet_S2C_CityDefenseBattleEndWinningStreak : Answer<Packet_S2C_CityDefenseBattleEndWinningStreak, 3163> {
  i16 streak{};
  u64 playerId{};
  Str<30> serverName;
  u64 otherPlayerId{};
  Str<30> otherServerName;
  void wire(auto& io) { io(streak, playerId, serverName, otherPlayerId, otherServerName); }
};

// The state of the sign-up.
struct Packet_S2C_CityDefenseBattleSignupStatus : Answer<Packet_S2C_CityDefenseBattleSignupStatus, 3164> {
  std::array<u8, 3> players{};  // by tier
  void wire(auto& io) { io(players); }
};

// The battles fought today.
struct Packet_S2C_CityDefenseBattleChallengeNum : Answer<Packet_S2C_CityDefenseBattleChallengeNum, 3165> {
  u8 count{};
  void wire(auto& io) { io(count); }
};

// The reward on offer was changed.
struct Packet_S2C_CityDefenseBattleChangeRewardRes : Answer<Packet_S2C_CityDefenseBattleChangeRewardRes, 3166> {
  u64 multiplierBits{};
  u32 total{};
  double multiplier() const { return std::bit_cast<double>(multiplierBits); }
  void wire(auto& io) { io(multiplierBits, total); }
};

// All rewards were drawn at once.
struct Packet_S2C_CityDefenseBattleDrawRewardOnce : Answer<Packet_S2C_CityDefenseBattleDrawRewardOnce, 3168> {
  u32 battleId{};
  u32 reward{};
  void wire(auto& io) { io(battleId, reward); }
};

// A fighter was renamed.
struct Packet_S2C_CityDefenseBattleNameChange : Answer<Packet_S2C_CityDefenseBattleNameChange, 3169> {
  u64 playerId{};
  Str<30> textA;
  Str<36> textB;
  void wire(auto& io) { io(playerId, textA, textB); }
};

// The event's state and its server.
struct Packet_S2C_CityDefenseBattleState : Answer<Packet_S2C_CityDefenseBattleState, 3170> {
  u8 state{};
  Str<60> reportHost;
  void wire(auto& io) { io(state, reportHost); }
};

struct Packet_S2C_CityDefenseBattlePlayerQuitResponse : Answer<Packet_S2C_CityDefenseBattlePlayerQuitResponse, 3129> {};

}  // namespace Protocol
