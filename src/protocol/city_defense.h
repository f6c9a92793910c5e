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

// 3127: The sign-up was answered.
struct Packet_S2C_CityDefenseBattlePlayerAttendResponse : Answer<Packet_S2C_CityDefenseBattlePlayerAttendResponse> {
  u16 valueA{};
  u8 valueB{};
  Str<60> text;
  void wire(auto& io) { io(valueA, valueB, text); }
};

// 3128: Somebody joined the queue.
struct Packet_S2C_CityDefenseBattlePlayerAttendNotice : Answer<Packet_S2C_CityDefenseBattlePlayerAttendNotice> {
  u16 valueA{};
  u8 valueB{};
  u64 playerId{};
  Str<36> playerName;
  Str<48> serverName;
  void wire(auto& io) { io(valueA, valueB, playerId, playerName, serverName); }
};

// 3130: Somebody left the queue.
struct Packet_S2C_CityDefenseBattlePlayerQuitNotice : Answer<Packet_S2C_CityDefenseBattlePlayerQuitNotice> {
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(playerId, serverName); }
};

// 3131: A request was refused.
struct Packet_S2C_CityDefenseBattleErrorMessage : Answer<Packet_S2C_CityDefenseBattleErrorMessage> {
  u8 code{};
  void wire(auto& io) { io(code); }
};

// 3132: The line-up, which starts a battle.
struct Packet_S2C_CityDefenseBattleFormation : Answer<Packet_S2C_CityDefenseBattleFormation> {
  u8 side{};
  u32 battleId{};
  std::vector<Player> players;
  void wire(auto& io) { io(side, battleId, list8(players, 20)); }
};

// 3133: A move was answered.
struct Packet_S2C_CityDefenseBattleMoveResponse : Answer<Packet_S2C_CityDefenseBattleMoveResponse> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3134: A fighter moved.
struct Packet_S2C_CityDefenseBattlePlayerMoved : Answer<Packet_S2C_CityDefenseBattlePlayerMoved> {
  u64 playerId{};
  Str<48> serverName;
  u32 x{};
  u32 y{};
  void wire(auto& io) { io(playerId, serverName, x, y); }
};

// 3135: A fight of the player.
struct Packet_S2C_CityDefenseBattleFightResult : Answer<Packet_S2C_CityDefenseBattleFightResult> {
  u64 playerId{};
  Str<48> serverName;
  u8 result{};  // 3: the attacker won, 4: he lost, 5: a draw
  u8 kind{};    // 1 if the player attacked
  u64 reportId{};
  void wire(auto& io) { io(playerId, serverName, result, kind, reportId); }
};

// 3136: An attack on a gate was answered.
struct Packet_S2C_CityDefenseBattleMoveToGateResponse : Answer<Packet_S2C_CityDefenseBattleMoveToGateResponse> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3137: A gate was hit.
struct Packet_S2C_CityDefenseBattleGateUpdated : Answer<Packet_S2C_CityDefenseBattleGateUpdated> {
  u32 gateId{};
  u32 health{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(gateId, health, playerId, serverName); }
};

// 3138: An attack on the enemy camp was answered.
struct Packet_S2C_CityDefenseBattleMoveToEnemyCampResponse
    : Answer<Packet_S2C_CityDefenseBattleMoveToEnemyCampResponse> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3139: A camp was hit.
struct Packet_S2C_CityDefenseBattleCampUpdated : Answer<Packet_S2C_CityDefenseBattleCampUpdated> {
  u8 side{};
  u32 health{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(side, health, playerId, serverName); }
};

// 3140: An attack on a robber was answered.
struct Packet_S2C_CityDefenseBattleMoveToRobberResponse : Answer<Packet_S2C_CityDefenseBattleMoveToRobberResponse> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3141: The battle is over.
struct Packet_S2C_CityDefenseBattleFinalResult : Answer<Packet_S2C_CityDefenseBattleFinalResult> {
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

// 3142: The situation page.
struct Packet_S2C_CityDefenseBattleSituation : Answer<Packet_S2C_CityDefenseBattleSituation> {
  using PlayerData = CityDefenseSituationEntry;
  std::vector<CityDefenseSituationEntry> players;
  void wire(auto& io) { io(list8(players, 20)); }
};

// 3143, 3144, 3145: Equipment was bought, upgraded or sold.
struct Packet_S2C_CityDefenseBattleEquipRes : Answer<Packet_S2C_CityDefenseBattleEquipRes> {
  u8 result{};
  u8 itemId{};
  void wire(auto& io) { io(result, itemId); }
};

// 3146: The way back to camp was answered.
struct Packet_S2C_CityDefenseBattleReturnCampResponse : Answer<Packet_S2C_CityDefenseBattleReturnCampResponse> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3147: A change of shape was answered.
struct Packet_S2C_CityDefenseBattleChangeShapeRes : Answer<Packet_S2C_CityDefenseBattleChangeShapeRes> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3148: A fighter changed his shape.
struct Packet_S2C_CityDefenseBattleShapeChanged : Answer<Packet_S2C_CityDefenseBattleShapeChanged> {
  u64 playerId{};
  Str<48> serverName;
  u8 shape{};
  void wire(auto& io) { io(playerId, serverName, shape); }
};

// 3149: A robber fell or came back.
struct Packet_S2C_CityDefenseBattleRobberStatus : Answer<Packet_S2C_CityDefenseBattleRobberStatus> {
  u32 robberId{};
  u8 alive{};
  void wire(auto& io) { io(robberId, alive); }
};

// 3150: Inspiration was answered.
struct Packet_S2C_CityDefenseBattleInspireResponse : Answer<Packet_S2C_CityDefenseBattleInspireResponse> {
  u8 result{};
  u8 inspireByPoints{};
  u8 inspireByGold{};
  void wire(auto& io) { io(result, inspireByPoints, inspireByGold); }
};

// 3151: Whether a battle runs, and its waits.
struct Packet_S2C_CityDefenseBattleStatus : Answer<Packet_S2C_CityDefenseBattleStatus> {
  u8 status{};  // 0 while a battle runs for the player, 1 while he may sign up, 2 while closed
  Countdown opensIn;
  Countdown endsIn;
  Countdown signupWait;
  void wire(auto& io) { io(status, opensIn, endsIn, signupWait); }
};

// 3152: The all-time rank.
struct Packet_S2C_CityDefenseBattleTotalCreditRank : Answer<Packet_S2C_CityDefenseBattleTotalCreditRank> {
  std::vector<CityDefenseTotalRankEntry> players;
  u64 ownCredit{};
  u32 ownRank{};
  void wire(auto& io) { io(list8(players, 20), ownCredit, ownRank); }
};

// 3153: The whole field.
struct Packet_S2C_CityDefenseBattleField : Answer<Packet_S2C_CityDefenseBattleField> {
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

// 3154: The player's credit and coins.
struct Packet_S2C_CityDefenseBattleCreditCoinUpdated : Answer<Packet_S2C_CityDefenseBattleCreditCoinUpdated> {
  u32 credit{};
  u32 coin{};
  i16 coinsGained{};
  void wire(auto& io) { io(credit, coin, coinsGained); }
};

// 3155: One side's credit.
struct Packet_S2C_CityDefenseBattleAllianceCreditUpdated : Answer<Packet_S2C_CityDefenseBattleAllianceCreditUpdated> {
  u8 side{};
  u32 credit{};
  void wire(auto& io) { io(side, credit); }
};

// 3156: The credit there is to spend.
struct Packet_S2C_CityDefenseBattleShowCredit : Answer<Packet_S2C_CityDefenseBattleShowCredit> {
  u32 credit{};
  void wire(auto& io) { io(credit); }
};

// 3157: The queue.
struct Packet_S2C_CityDefenseBattleWaitList : Answer<Packet_S2C_CityDefenseBattleWaitList> {
  using PlayerData = CityDefenseWaitingPlayer;
  std::vector<CityDefenseWaitingPlayer> players;
  void wire(auto& io) { io(list32(players)); }
};

// 3158: Credit was exchanged for resources.
struct Packet_S2C_CityDefenseBattleExchangeResourceRes : Answer<Packet_S2C_CityDefenseBattleExchangeResourceRes> {
  u8 result{};
  u8 resourceId{};
  u32 creditSpent{};
  void wire(auto& io) { io(result, resourceId, creditSpent); }
};

// 3159: A reward was taken.
struct Packet_S2C_CityDefenseBattleTakeRewardRes : Answer<Packet_S2C_CityDefenseBattleTakeRewardRes> {
  u8 result{};
  u32 firstAmount{};
  u32 secondAmount{};
  void wire(auto& io) { io(result, firstAmount, secondAmount); }
};

// 3160: A fighter keeps winning.
struct Packet_S2C_CityDefenseBattleWinningStreak : Answer<Packet_S2C_CityDefenseBattleWinningStreak> {
  i16 streak{};
  u64 playerId{};
  Str<30> serverName;
  void wire(auto& io) { io(streak, playerId, serverName); }
};

// 3161: Credit was exchanged for an etching.
struct Packet_S2C_CityDefenseBattleExchangeEtchedRes : Answer<Packet_S2C_CityDefenseBattleExchangeEtchedRes> {
  u8 result{};
  u8 valueA{};
  u8 valueB{};
  u32 valueC{};
  void wire(auto& io) { io(result, valueA, valueB, valueC); }
};

// 3162: The week's rank.
struct Packet_S2C_CityDefenseBattleWeekCreditRank : Answer<Packet_S2C_CityDefenseBattleWeekCreditRank> {
  std::vector<CityDefenseWeekRankEntry> players;
  u32 ownCredit{};
  u32 ownRank{};
  void wire(auto& io) { io(list8(players, 20), ownCredit, ownRank); }
};

// 3163: A winning streak was ended.
struct Packet_S2C_CityDefenseBattleEndWinningStreak : Answer<Packet_S2C_CityDefenseBattleEndWinningStreak> {
  i16 streak{};
  u64 playerId{};
  Str<30> serverName;
  u64 otherPlayerId{};
  Str<30> otherServerName;
  void wire(auto& io) { io(streak, playerId, serverName, otherPlayerId, otherServerName); }
};

// 3164: The state of the sign-up.
struct Packet_S2C_CityDefenseBattleSignupStatus : Answer<Packet_S2C_CityDefenseBattleSignupStatus> {
  std::array<u8, 3> players{};  // by tier
  void wire(auto& io) { io(players); }
};

// 3165: The battles fought today.
struct Packet_S2C_CityDefenseBattleChallengeNum : Answer<Packet_S2C_CityDefenseBattleChallengeNum> {
  u8 count{};
  void wire(auto& io) { io(count); }
};

// 3166: The reward on offer was changed.
struct Packet_S2C_CityDefenseBattleChangeRewardRes : Answer<Packet_S2C_CityDefenseBattleChangeRewardRes> {
  u64 multiplierBits{};
  u32 total{};
  double multiplier() const { return std::bit_cast<double>(multiplierBits); }
  void wire(auto& io) { io(multiplierBits, total); }
};

// 3168: All rewards were drawn at once.
struct Packet_S2C_CityDefenseBattleDrawRewardOnce : Answer<Packet_S2C_CityDefenseBattleDrawRewardOnce> {
  u32 battleId{};
  u32 reward{};
  void wire(auto& io) { io(battleId, reward); }
};

// 3169: A fighter was renamed.
struct Packet_S2C_CityDefenseBattleNameChange : Answer<Packet_S2C_CityDefenseBattleNameChange> {
  u64 playerId{};
  Str<30> textA;
  Str<36> textB;
  void wire(auto& io) { io(playerId, textA, textB); }
};

// 3170: The event's state and its server.
struct Packet_S2C_CityDefenseBattleState : Answer<Packet_S2C_CityDefenseBattleState> {
  u8 state{};
  Str<60> reportHost;
  void wire(auto& io) { io(state, reportHost); }
};

}  // namespace Protocol
